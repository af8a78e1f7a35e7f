#pragma once

#include "game/time_management/stations/station.h"

namespace game::nursery {

// An endless source of one item, which may take time to refill.
class PassiveMachine : public Machine, public ITimedMachine {
 public:
  static constexpr const char* WAITING_STATE = "Waiting";

  void Describe(Fields& fields) override;
  Resource AvailableResource() const override { return resourceAvaiable ? producedResource : Resource::NONE; }
  void OnLevelStarted() override;
  void InstantFinishWorking() override;
  std::optional<Vec2> GetTimerPoint() const override;
  bool tryPickResource(Resource carried);
  void ForceRefill();
  void ForceResourceOnFinalPosition();

  Resource producedResource = Resource::NONE;
  Event<Machine&> onProduceStarted, onProduceCompleted;
  Event<Machine&, float> onProduceProgress;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void notifySuccess() override;
  void StartProducing(bool animated);

  Ref<Object> timerPosition;
  Ref<SpriteRenderer> producedResourceView;
  Ref<ResourcesIcons> resourceSprites;
  Vec3 forceFinalResoucePosition{0};
  bool isStarted = false;
  float timeToProduce = 0;
};

// Turns one item into another by its recipes.
class ActiveMachine : public Machine, public ITimedMachine, public IResourceBurningMachine {
 public:
  struct ResourcesOutcome {
    void Describe(Fields& fields) { FIELDS(fields, input, output); }

    Resource input = Resource::NONE, output = Resource::NONE;
  };

  void Describe(Fields& fields) override;
  Resource AvailableResource() const override { return busy || isLocked ? Resource::NONE : producedResource; }
  bool CanPutResource(Resource item) const override { return producedResource == Resource::NONE && RecipeFor(item); }
  void InstantFinishWorking() override;
  std::optional<Vec2> GetTimerPoint() const override;
  bool BurningResourcesEnabled() const override { return burningResourcesEnabled; }
  void SetBurningResourcesEnabled(bool enabled) override;

  bool tryPickResource();
  // Chooses the recipe; the work starts when the nurse has put the item in.
  bool tryProcessResource(Resource item);
  // The same, for a machine that holds a finished item.
  bool CanSwapResources(Resource item);
  bool IsOnProducedResourcesList(Resource item) const;
  PicturePtr GetResourceIcon(Resource item) const { return resourceSprites->GetResourceIcon(item); }
  bool IsBusy() const { return busy; }

  float burnTime = 10;
  // The items that this level has not unlocked.
  std::vector<Resource> blockedResources;
  Event<Machine&> onWorkStarted, onWorkCompleted, onBurnCompleted;
  Event<Machine&, float> onWorkProgress, onBurnProgress;
  // With whether the item can really burn.
  Event<Machine&, bool> onBurnStarted;

 private:
  void OnStart() override;
  void OnUpdate() override;
  void notifySuccess() override;
  // Null also while the machine is busy or locked.
  const ResourcesOutcome* RecipeFor(Resource item) const;
  void StartProccessing();
  void UpdateWork();
  void UpdateBurning();
  void UpdateView(bool playAnimation = false);
  void TriggerUseAnimations(bool hadItem);

  std::vector<ResourcesOutcome> resources;
  bool burnsResources = false;
  bool dontShowOnReady = false;
  Ref<SpriteRenderer> producedResourceView, producedResourceOnAnimation, sourceResourceOnAnimation;
  Ref<ResourcesIcons> resourceSprites;
  Ref<Object> timerPosition;
  bool useDifferentTutorialArrowPositionWhenResourceReady = false;
  Vec2 tutorialArrowPositionNoProducedResource{0}, tutorialArrowPositionProducedResourceReady{0};

  float processingTimeLeft = 0, burnTimeLeft = 0;
  bool burnTimerRunning = false;
  bool willSwapItems = false;
  bool busy = false;
  bool burningResourcesEnabled = true;
  Resource producedResource = Resource::NONE, processingTo = Resource::NONE;
};

// Starts the stations, and plays the machine sound while any of them works.
class MachineManager : public Component {
 public:
  void Init(const std::vector<Ref<Station>>& levelStations);
  void SetLevelStarted();
  bool IsSoundPlaying() const { return !activeMachinesProcessing.empty(); }

 private:
  void OnWorkStarted(Machine& machine);
  void OnWorkStopped(Machine& machine);

  std::vector<Ref<Station>> stations;
  std::vector<Ref<Machine>> activeMachinesProcessing;
};

}  // namespace game::nursery
