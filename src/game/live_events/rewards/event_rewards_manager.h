#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/util/indexed_list.h"
#include "game/content_data/rows/event_rows.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

struct RuntimeEventStatus;

NAMED_ENUM(EventRewardState, NotEarned, NotClaimed, Claimed);

// The player's score in one event, measured against its milestones.
class RuntimeEventPlayerProgress {
 public:
  explicit RuntimeEventPlayerProgress(std::string eventId);

  int64_t Score() const;
  void SetScore(int64_t score);
  // From 0 to 1 and beyond; 0 for an event without milestones.
  float ProgressPercent() const;
  int64_t PointsToNextReward() const;

  int64_t MaxScore = 0;
  // The milestones' thresholds, lowest first.
  std::vector<int64_t> Scores;

 private:
  std::string _eventId;
};

// A milestone, and how far the player is with it.
struct RuntimeEventReward : EventRewardsByTierDataEntry {
  MissionRewardType Type() const;
  int Amount() const;
  // What is paid in its place when it is already owned; null if nothing is.
  RowPtr<RewardInstancesEntry> Compensation() const;

  EventRewardState state = EventRewardState::NotEarned;
  bool WasOwnedBeforeClaiming = false;
};

// Presents milestone rewards that were just paid.
struct EventRewardsPopUpModel : PopUpModel {
  struct Item {
    std::string name;
    int amount = 0;
  };

  EventRewardsPopUpModel() : PopUpModel(PopUpSceneIndex::EventRewardPopUpScene) {}

  // What was drawn in place of a staff member already hired.
  std::optional<Item> duplicatedItem;
  std::vector<std::shared_ptr<RuntimeEventReward>> rewardsToGive;
};

// Marks the milestones of one event as earned, and pays each once.
class EventRewardsManager {
 public:
  using Reward = std::shared_ptr<RuntimeEventReward>;

  void Initialize(std::shared_ptr<RuntimeEventStatus> currentEvent, const RuntimeEventPlayerProgress& playerProgress);
  void CheckForNewRewards(const RuntimeEventPlayerProgress& playerProgress);
  bool HasPendingRewards() const { return !_earnedRewardsButPendingForClaim.empty(); }
  bool IsNewReward(const std::string& rewardId) const;

  // These two end with the rewards pop-up, unless nothing could be paid.
  int ClaimAllPendingRewards();
  bool ClaimRewardAndsShowPopUp(const std::string& rewardId);
  // Answers whether it was paid.
  bool ClaimReward(const std::string& rewardId, const std::shared_ptr<EventRewardsPopUpModel>& rewardsPopUp);

  bool IsRewardAlreadyOwned(const std::string& rewardId) const;
  bool WasRewardOwnedBeforeClaiming(const std::string& rewardId) const;

  // Lowest threshold first.
  IndexedList<Reward> EventRewards;
  Event<Reward> OnMilestoneReached;
  // Carries whether rewards are still pending.
  Event<bool> OnRewardClaimed;

 private:
  bool IsPending(const std::string& rewardId) const;
  int ClaimAndShow(std::vector<std::string> rewardIds);
  Reward FindOrLog(const std::string& rewardId, std::string_view asker) const;

  std::shared_ptr<RuntimeEventStatus> _eventStatus;
  std::set<std::string> _alreadyClaimedRewards;
  // In the order in which they were earned.
  std::vector<std::string> _earnedRewardsButPendingForClaim;
};

}  // namespace game
