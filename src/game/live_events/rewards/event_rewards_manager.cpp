/*
 * Works out which milestones a score has earned and pays them, each at most once.
 * RuntimeEventPlayerProgress measures the profile's score against the thresholds;
 * EventRewardsManager keeps a milestone as claimed, pending or neither. Initialize has to run
 * before the other calls, since it sets the event and fills the lists. Claims pass through
 * ClaimReward, which switches hospital if needed, pays the reward or its compensation, records the
 * id in the profile and saves. Progress is held twice, in the two id collections and in each
 * reward's state, and both have to change together.
 */
#include "game/live_events/rewards/event_rewards_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/event_support.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/store_support.h"

namespace game {

using namespace live;

namespace {

// While it exists, rewards land in another of the player's hospitals.
class RewardHospital {
 public:
  // Leaves the active hospital alone if the target is unknown or an event hospital, or if no
  // hospital is active. _returnTo then stays empty, which tells the destructor that there is
  // nothing to switch back.
  explicit RewardHospital(const std::string& hospitalId) {
    const auto row = Design().HospitalEntriesData.Get(hospitalId);
    const auto active = ActiveHospital();
    if (!row || row->iseventhospital || !active) return;
    _returnTo = active->hospitalId;
    Activate(hospitalId);
  }
  RewardHospital(const RewardHospital&) = delete;
  ~RewardHospital() {
    if (!_returnTo.empty()) Activate(_returnTo);
  }

 private:
  static void Activate(const std::string& hospitalId) {
    HospitalPresenter::ActivateHospital(hospitalId, false);
    // Rewards are given through MissionManager, so its controller has to follow the switch, both
    // on the way there and on the way back.
    MissionManager::Instance()->hospitalController = ActiveHospital();
  }

  std::string _returnTo;
};

void DrawForDuplicatedStaff(const StaffDataEntry& staff, const std::string& location,
                            std::shared_ptr<EventRewardsPopUpModel> popUp) {
  const auto bundle = StaffHelper::BundleForDuplicatedStaff(staff);
  if (!bundle) return GameLog::LogFormat("Bundle for duplication of staff rank {0} not found.", staff.staffrank);
  if (!Holds(bundle->Items, GameBundleItemType::GACHA, &GameBundleItem::Type)) {
    return GameLog::LogFormat("Gacha for duplication of staff rank {0} not found within bundle {1}.", staff.staffrank,
                              bundle->Name());
  }
  // Holds a share of the pop-up model, so the model stays alive until the draw reports what was
  // won. If no prize comes back, duplicatedItem stays empty and the pop-up shows no drawn card.
  const auto keep = [popUp](const PlayerDataUpdatedData& update, const GameGachaContent& won) {
    if (const auto item = store::FirstPrizeOf(update)) popUp->duplicatedItem = {item->Name(), won.Amount()};
  };
  bundle->BuyAndOpenGacha(PlayerDataUpdateReasons::Collection, location, Constants::REASON_EVENT_REWARD_GIVEN, {},
                          nullptr, {}, {kNoOwner, keep});
}

void PayCompensation(const RewardInstancesEntry& items, const std::string& location,
                     const std::shared_ptr<EventRewardsPopUpModel>& popUp) {
  // Ids and amounts are paired by position, and entries without a partner are dropped: three ids
  // and two amounts make two payments. Each id is read both as the reward's type and as its id.
  for (size_t i = 0; i < std::min(items.itemidarray.size(), items.amountarray.size()); ++i) {
    const std::string& id = items.itemidarray[i];
    const auto type = Constants::ParseEnum<MissionRewardType>(id);
    const auto staff = Design().StaffConfigurationDataMap.Get(id);
    if (type == MissionRewardType::Staff && staff) DrawForDuplicatedStaff(*staff, location, popUp);
    MissionManager::Instance()->giveReward(items.amountarray[i], type, id, location, {},
                                           Constants::REASON_EVENT_REWARD_GIVEN, {}, false);
  }
}

}  // namespace

RuntimeEventPlayerProgress::RuntimeEventPlayerProgress(std::string eventId) : _eventId(std::move(eventId)) {
  for (const auto& [id, tier] : Design().EventRewardsByTierDataMap.Get(BaseIdOf(_eventId)))
    Scores.push_back(tier->score);
  // PointsToNextReward searches this list by bisection and the last entry becomes MaxScore, so
  // both depend on the order.
  std::ranges::sort(Scores);
  if (!Scores.empty()) MaxScore = Scores.back();
}

int64_t RuntimeEventPlayerProgress::Score() const {
  if (const auto record = Profile().ProfileMissionEventData.Get(_eventId)) return record->EventScore;
  GameLog::LogWarningFormat("Unable to retrieve player´s score for event {0}. No data stored for profile", _eventId);
  return 0;
}

void RuntimeEventPlayerProgress::SetScore(int64_t score) {
  if (const auto record = Profile().ProfileMissionEventData.Get(_eventId)) record->EventScore = score;
}

float RuntimeEventPlayerProgress::ProgressPercent() const { return MaxScore > 0 ? Fraction(Score(), MaxScore) : 0; }

int64_t RuntimeEventPlayerProgress::PointsToNextReward() const {
  const int64_t score = Score();
  // Strictly greater, so a milestone just reached no longer counts as the next. With thresholds
  // 100, 250 and 500, a score of 249 gives 1, a score of 250 gives 250, and 500 gives 0.
  const auto next = std::ranges::upper_bound(Scores, score);
  return next == Scores.end() ? 0 : *next - score;
}

MissionRewardType RuntimeEventReward::Type() const {
  return Constants::ParseEnum<MissionRewardType>(missionrewardtype);
}

int RuntimeEventReward::Amount() const { return MissionManager::ParseRewardAmount(Type(), missionrewardamount); }

RowPtr<RewardInstancesEntry> RuntimeEventReward::Compensation() const {
  return Design().RewardInstancesData.Get(rewardinstanceidonduplicate);
}

void EventRewardsManager::Initialize(std::shared_ptr<RuntimeEventStatus> currentEvent,
                                     const RuntimeEventPlayerProgress& playerProgress) {
  _eventStatus = std::move(currentEvent);
  EventRewards.Clear();
  _alreadyClaimedRewards.clear();
  _earnedRewardsButPendingForClaim.clear();

  const auto record = Profile().ProfileMissionEventData.Get(_eventStatus->Id);
  const int64_t score = record ? playerProgress.Score() : 0;
  for (const auto& [id, tier] : Design().EventRewardsByTierDataMap.Get(_eventStatus->baseId)) {
    const auto reward = std::make_shared<RuntimeEventReward>(RuntimeEventReward{*tier});
    // The profile's record of payment goes before the score, so a paid milestone stays Claimed
    // even if the score is below its threshold.
    if (record && Holds(record->EventEarnedRewards, id)) {
      reward->state = EventRewardState::Claimed;
      _alreadyClaimedRewards.insert(id);
    } else if (score >= tier->score) {
      reward->state = EventRewardState::NotClaimed;
      _earnedRewardsButPendingForClaim.push_back(id);
    }
    EventRewards.Add(id, reward);
  }
  EventRewards.Sort([](const Reward& a, const Reward& b) { return a->score < b->score; });
}

bool EventRewardsManager::IsPending(const std::string& rewardId) const {
  return Holds(_earnedRewardsButPendingForClaim, rewardId);
}

// Tells whether the id is in neither collection. The score plays no part here, and an id that
// belongs to no milestone also counts as new.
bool EventRewardsManager::IsNewReward(const std::string& rewardId) const {
  return !IsPending(rewardId) && !_alreadyClaimedRewards.contains(rewardId);
}

void EventRewardsManager::CheckForNewRewards(const RuntimeEventPlayerProgress& playerProgress) {
  for (int index = 0; index < EventRewards.Count(); ++index) {
    const Reward reward = EventRewards[index];
    if (playerProgress.Score() < reward->score || !IsNewReward(reward->id)) continue;
    // List and state are updated before the listeners are told, so a handler can claim the reward
    // at once, and the next check passes over it.
    _earnedRewardsButPendingForClaim.push_back(reward->id);
    reward->state = EventRewardState::NotClaimed;
    AnalyticsManager::EventMilestoneAchieved(_eventStatus->Id, index + 1);
    OnMilestoneReached(reward);
  }
}

int EventRewardsManager::ClaimAllPendingRewards() {
  if (!HasPendingRewards()) GameLog::LogWarning("EventRewardsManager - There is no pending reward to give");
  // Handed over by value, because ClaimReward erases from this list while ClaimAndShow is still
  // walking through its copy.
  return ClaimAndShow(_earnedRewardsButPendingForClaim);
}

bool EventRewardsManager::ClaimRewardAndsShowPopUp(const std::string& rewardId) {
  return IsPending(rewardId) && ClaimAndShow({rewardId}) > 0;
}

int EventRewardsManager::ClaimAndShow(std::vector<std::string> rewardIds) {
  const auto popUp = std::make_shared<EventRewardsPopUpModel>();
  for (const std::string& id : rewardIds) {
    if (ClaimReward(id, popUp)) popUp->rewardsToGive.push_back(EventRewards[id]);
  }
  if (popUp->rewardsToGive.empty()) return 0;
  PopUps().ShowPopUp(popUp);
  OnRewardClaimed(HasPendingRewards());
  return static_cast<int>(popUp->rewardsToGive.size());
}

bool EventRewardsManager::ClaimReward(const std::string& rewardId,
                                      const std::shared_ptr<EventRewardsPopUpModel>& rewardsPopUp) {
  if (!IsPending(rewardId)) {
    GameLog::LogErrorFormat("Unable to give reward with id [{0}] because was not marked as ReadyToClaim", rewardId);
    return false;
  }
  const Reward reward = EventRewards.TryGetValueWithDefaultReturn(rewardId);
  if (!reward) {
    GameLog::LogErrorFormat("Unable to give reward with id [{0}] it was not found as one of the EventRewards.",
                            rewardId);
    return false;
  }
  // Has to be settled before the payment, which can itself make a staff member or department
  // owned. The pop-up later uses the stored answer to tell a duplicate from a fresh reward.
  reward->WasOwnedBeforeClaiming = IsRewardAlreadyOwned(rewardId);
  const bool compensates = reward->WasOwnedBeforeClaiming && !reward->rewardinstanceidonduplicate.empty();
  if (compensates && !reward->Compensation()) {
    GameLog::LogError("Can't give duplicate reward: " + reward->rewardinstanceidonduplicate +
                      " not found in Reward Instances");
    return false;
  }

  // From here on the claim is no longer refused. The id leaves the pending list before anything is
  // paid, so a second claim raised during the payment is turned away at the top.
  std::erase(_earnedRewardsButPendingForClaim, rewardId);
  _alreadyClaimedRewards.insert(rewardId);
  const std::string location = Format("eventMission_{0}_Milestone_{1}", _eventStatus->Id, EventRewards.IndexOf(reward));
  // The guard lives through both branches of this if and switches back at its end, before the
  // claim is recorded and the profile saved.
  if (const RewardHospital hospital(reward->rewardhospital); compensates) {
    PayCompensation(*reward->Compensation(), location, rewardsPopUp);
  } else {
    const MissionRewardType type = reward->Type();
    // Drawn here rather than with the payment, so that the pop-up can show the card.
    const bool isHired = type == MissionRewardType::Staff && reward->WasOwnedBeforeClaiming;
    if (isHired)
      DrawForDuplicatedStaff(*Design().StaffConfigurationDataMap.At(reward->missionrewardamount), location,
                             rewardsPopUp);
    MissionManager::Instance()->giveReward(reward->Amount(), type,
                                           MissionManager::ParseRewardId(type, reward->missionrewardamount), location,
                                           {}, Constants::REASON_EVENT_REWARD_GIVEN, {}, !isHired);
  }
  reward->state = EventRewardState::Claimed;
  if (const auto record = Profile().ProfileMissionEventData.Get(_eventStatus->Id))
    record->EventEarnedRewards.push_back(rewardId);
  SaveProfile();
  return true;
}

EventRewardsManager::Reward EventRewardsManager::FindOrLog(const std::string& rewardId, std::string_view asker) const {
  const Reward reward = EventRewards.TryGetValueWithDefaultReturn(rewardId);
  if (!reward) GameLog::LogErrorFormat("{0} couldn't find EventRewards with id {1}. Returning false.", asker, rewardId);
  return reward;
}

// Staff and department unlocks are the types that can count as owned; for the rest the answer is
// false, so they are paid as they stand. A department is owned when it has no entry in
// DepartmentsLocked.
bool EventRewardsManager::IsRewardAlreadyOwned(const std::string& rewardId) const {
  const Reward reward = FindOrLog(rewardId, "IsRewardAlreadyOwned");
  if (!reward) return false;
  if (reward->Type() == MissionRewardType::Staff)
    return Profile().hasStaffProfileDataByType(reward->missionrewardamount);
  return reward->Type() == MissionRewardType::DepartmentUnlock &&
         !Profile().DepartmentsLocked.Get(Constants::ParseEnum<DepartmentType>(reward->missionrewardamount));
}

// Gives the answer stored at the claim, and false before it. IsRewardAlreadyOwned can't stand in
// for it afterwards, because by then a freshly paid reward may be owned too.
bool EventRewardsManager::WasRewardOwnedBeforeClaiming(const std::string& rewardId) const {
  const Reward reward = FindOrLog(rewardId, "WasRewardOwnedBeforeClaiming");
  return reward && reward->WasOwnedBeforeClaiming;
}

}  // namespace game
