#pragma once

#include "game/prelude.h"

namespace game {

class StaffPopulationConfig;
struct RuntimeEventData;

// Shows or hides objects by whether a live event runs and whether the player is in its world. For each of the two,
// 1 asks for it, 0.5 ignores it, and any other value asks for its opposite.
class HideShowOnMissionEventState : public Component {
 public:
  void Describe(Fields& fields) override;
  // Starts following the events; unless `initializeOnStart` is set, the scene's loader calls it.
  void Init();
  void CheckConditionsAndShowHideElements();
  virtual bool GetStateToSet(bool isEventActive, bool isInEventWorld) const;
  virtual void UpdateAllElements(bool isEventActive, bool isInEventWorld);

  bool initializeOnStart = false;

 private:
  void OnCreate() override { UpdateAllElements(false, false); }
  void OnEnable() override;
  void OnStart() override;
  Routine InitWhenReady();

  float _onEventActive = 0.5f;
  float _onEventWorld = 0.5f;
  std::vector<Ref<Object>> _containers;
  std::vector<Ref<Component>> _components;
  bool _initialized = false;
};

// The same, but only until the player has been shown round the event world.
class ShowOnMissionEventStateFirstTime : public HideShowOnMissionEventState {
 public:
  bool GetStateToSet(bool isEventActive, bool isInEventWorld) const override;
};

// Runs one of two lists of actions, by whether milestone rewards wait to be claimed.
class EventPendingRewardsChecker : public Component {
 public:
  void Describe(Fields& fields) override;
  bool IsActive() const { return _internalState; }
  bool GetFinalState(bool hasPendingRewards) const;
  // The first runs the actions only on a change, the second always.
  void ForceUpdateState(bool state);
  void InitialCheckCheck(const RuntimeEventData& eventData);

 private:
  void OnCreate() override { _hasNoPendingRewardsActions(); }
  void OnStart() override { StartRoutine(InitWhenReady()); }
  Routine InitWhenReady();
  void Apply(bool state);

  float _onEventWorld = 0.5f;
  Action _hasPendingRewardsActions;
  Action _hasNoPendingRewardsActions;
  bool _internalState = false;
};

// Animates the staff figures below it, which stand where the scene put their parents.
class EventStaffPopulationAnimator : public Component {
  void OnStart() override;
  void OnUpdate() override;

  std::vector<Ref<StaffPopulationConfig>> _animatedStaff;
};

}  // namespace game
