#pragma once

#include "game/app_core/widgets/panel_switches.h"
#include "game/live_events/rewards/event_rewards_manager.h"

namespace engine {
class ScrollView;
class Text;
}  // namespace engine

namespace game {

class AnimatedSlider;
class MissionRewardHelper;
struct RuntimeEventData;

// One milestone of the latest event: its reward, and whether that is out of reach, waiting or claimed.
class EventMilestoneRewardItem : public Component {
 public:
  void Describe(Fields& fields) override;
  // Reads its reward again.
  void Reload();
  void Initialize(const RuntimeEventReward& reward, Action onRewardClaim);
  void UpdateVisualState();
  void OnInteract();
  void ClaimReward();
  EventRewardState State() const { return state; }

 private:
  void OnStart() override { Reload(); }
  void ShowReward(const RuntimeEventReward& reward);
  void FinishClaim();

  Ref<MissionRewardHelper> rewardHelper;
  // Takes the reward's own object, where the pictures table has one.
  Ref<Object> _objectHolder;
  Ref<Text> _scoreText;
  std::vector<CanvasGroupConfig> notEarnedState, earnedButNotClaimedState, alreadyClaimedState;
  Action onClaimActions;
  int _rewardIndex = 0;
  bool _loadThroughConfig = true;

  EventRewardState state = EventRewardState::NotEarned;
  // The event shown, which is the one to claim through even if it has ended since.
  std::shared_ptr<RuntimeEventData> _event;
  std::string rewardId;
  Action onRewardClaimCb;
  bool _isClaiming = false;
};

// A list of milestone items, which opens on the last one claimed.
class EventRewardListController : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  // The current event, or else the previous one; null, with a warning, without either.
  static std::shared_ptr<RuntimeEventData> EventToShow(const std::string& managerMissingWarning);
  void ScrollToLastClaimed(const RuntimeEventData& event);

 private:
  Ref<ScrollView> _tableView;
};

// The milestones on the start screen, before the player has joined the event.
class EventStartFirstTimeController : public EventRewardListController {
  void OnStart() override;
};

// The event hospital's panel: the score, and the milestones to claim.
class EventMilestoneRewardsController : public EventRewardListController {
 public:
  void Describe(Fields& fields) override;
  void Init();
  void UpdateAllVisualState();
  void AssignOnRewardClaimCb(Action action) { _onRewardClaimCb = std::move(action); }
  void ClaimFirstAvailableReward();
  void ActivateCameraDrag(bool state);

 private:
  void OnStart() override { Init(); }
  void OnEnable() override { UpdateAllVisualState(); }
  std::vector<Ref<EventMilestoneRewardItem>> EventMilestones() const;
  void ShowScore(const RuntimeEventPlayerProgress& progress);

  Ref<Text> _eventPointsEarned, _eventPointsToNextReward, _eventProgresBarValue;
  Ref<AnimatedSlider> _eventProgressBar;
  Template _separatorPrefab;
  Ref<Object> _separatorsContainer;
  bool _eventsReady = false;
  Action _onRewardClaimCb;
};

// A reward's own look in the list of milestones.
class EventRewardBarItemPrefabController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& textToDisplay);

 private:
  Ref<Text> _valueText;
};

}  // namespace game
