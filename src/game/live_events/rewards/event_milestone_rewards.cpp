/*
 * Draws the milestones of the latest event and claims them on a tap. An item finds its reward by
 * position in the event's EventRewards, copies its id and state, and shows one of three looks. A
 * claim runs the item's callback and actions at once, then pays through the event after a delay.
 * Reload has to come before a claim, since it sets the event to pay through. The panel controller
 * redraws when the event signals a change, and both lists open at the last claimed milestone.
 */
#include "game/live_events/rewards/event_milestone_rewards.h"

#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "game/app_core/widgets/animated_controls.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/event_support.h"
#include "game/live_events/screens/event_time_and_progress_controller.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/mission_screens/rewards/mission_reward_helper.h"

namespace game {

using namespace live;

namespace {

constexpr float kClaimSeconds = 0.5f;

// What is written in place of the amount; empty for most rewards.
std::string LabelOf(const RuntimeEventReward& reward) {
  switch (reward.Type()) {
    case MissionRewardType::DepartmentSkin: {
      // For a skin, missionrewardamount holds the id of a skin row, whereas for DepartmentUnlock
      // below it names the department itself. A skin that lists several departments is labelled
      // with the first.
      const auto skin = Design().SkinDepartmentDataMap.Get(reward.missionrewardamount);
      if (!skin || skin->departmenttype.empty()) return "";
      return Constants::GetDepartmentLocalizedNameByCategory(
          Constants::ParseEnum<DepartmentType>(skin->departmenttype.front()));
    }
    case MissionRewardType::HospitalSkin: return Translate(Localization::Constants().HospitalSkin);
    case MissionRewardType::DepartmentUnlock:
      return Constants::GetDepartmentLocalizedNameByCategory(
          Constants::ParseEnum<DepartmentType>(reward.missionrewardamount));
    default: return "";
  }
}

}  // namespace

void EventMilestoneRewardItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, rewardHelper, _objectHolder, _scoreText, notEarnedState, earnedButNotClaimedState, alreadyClaimedState,
         onClaimActions, _rewardIndex, _loadThroughConfig);
  METHODS(fields, OnInteract);
}

void EventMilestoneRewardItem::Reload() {
  _event = Events().LatestEvent();
  if (!_event) return GameLog::LogError("No event data found!...");
  const auto& rewards = _event->rewardsManager->EventRewards;
  // Called for both outcomes, so an item hidden by a short list comes back when a later one is
  // longer. With four rewards, items 0 to 3 show and index 4 is switched off.
  SetActive(_rewardIndex < rewards.Count());
  if (_rewardIndex >= rewards.Count()) return;
  const RuntimeEventReward& reward = *rewards[_rewardIndex];
  if (_loadThroughConfig) return Initialize(reward, {});
  rewardId = reward.id;
  state = reward.state;
  UpdateVisualState();
}

void EventMilestoneRewardItem::Initialize(const RuntimeEventReward& reward, Action onRewardClaim) {
  rewardId = reward.id;
  onRewardClaimCb = std::move(onRewardClaim);
  state = reward.state;
  _scoreText->SetText(Constants::GetCultureLocalizedAmount(reward.score));
  ShowReward(reward);
  UpdateVisualState();
}

// Shows either the reward's own prefab or rewardHelper with a sprite. The holder is emptied first
// because Reload runs repeatedly: without that, each pass would add another prefab beside the last
// one.
void EventMilestoneRewardItem::ShowReward(const RuntimeEventReward& reward) {
  const MissionRewardType type = reward.Type();
  const int amount = reward.Amount();
  const Template ownLook = MissionRewardConfig::GetPrefabForEventBarRewardId(reward.id);
  rewardHelper->SetActive(!ownLook);
  _objectHolder->DestroyChildren();
  if (ownLook) {
    const auto look = Instantiate(ownLook, _objectHolder)->GetComponent<EventRewardBarItemPrefabController>();
    if (look && amount != -1) look->Init(Constants::GetCultureLocalizedAmount(amount));
    return;
  }
  const bool isDuration =
      type == MissionRewardType::ConsumableInsurance || type == MissionRewardType::ConsumableCampaign;
  rewardHelper->showReward(MissionRewardConfig::GetSpriteForRewardType(type, reward.missionrewardamount), amount,
                           isDuration, false, LabelOf(reward), type);
}

void EventMilestoneRewardItem::UpdateVisualState() {
  // Indexed by the numeric value of EventRewardState, so the order has to match that enum:
  // NotClaimed is 1 and picks earnedButNotClaimedState. All groups go off before the chosen ones
  // go on, so a group listed under two states still ends up visible.
  const std::array looks{&notEarnedState, &earnedButNotClaimedState, &alreadyClaimedState};
  for (const auto* look : looks) {
    for (const CanvasGroupConfig& group : *look) group.SetActive(false);
  }
  for (const CanvasGroupConfig& group : *looks.at(static_cast<size_t>(state))) group.SetActive(true);
}

void EventMilestoneRewardItem::OnInteract() {
  if (state == EventRewardState::NotClaimed) ClaimReward();
}

// Starts a claim without looking at the state, which OnInteract and ClaimFirstAvailableReward
// check first. _isClaiming is raised before the callbacks run, so a second call during them or
// during the delay does nothing.
void EventMilestoneRewardItem::ClaimReward() {
  if (_isClaiming) return;
  _isClaiming = true;
  onRewardClaimCb();
  onClaimActions();
  CallLater(kClaimSeconds, [this] { FinishClaim(); });
}

void EventMilestoneRewardItem::FinishClaim() {
  _isClaiming = false;
  // The end screen may have paid it meanwhile.
  const auto reward = _event->rewardsManager->EventRewards[rewardId];
  if (reward->state == EventRewardState::NotClaimed) _event->ClaimReward(rewardId);
  // Read back from the reward rather than assumed: if the payment was refused, it is still
  // NotClaimed and the item can be tapped again.
  state = reward->state;
  UpdateVisualState();
}

void EventRewardListController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _tableView);
}

std::shared_ptr<RuntimeEventData> EventRewardListController::EventToShow(const std::string& managerMissingWarning) {
  if (!MissionEventManager::Instance()) {
    GameLog::LogWarning(managerMissingWarning);
    return nullptr;
  }
  if (!Events().CurrentEvent)
    GameLog::LogWarning("There is no info about current event. Trying to show last event data");
  if (!Events().LatestEvent()) GameLog::LogWarning("There is no info about previous event. Unable to continue");
  return Events().LatestEvent();
}

void EventRewardListController::ScrollToLastClaimed(const RuntimeEventData& event) {
  const auto& rewards = event.rewardsManager->EventRewards;
  if (rewards.Count() == 0) return GameLog::Log("Unable to generate event reward items because rewards list is empty");
  // Walks back from the highest milestone and stops at index 0 if none is claimed. With five
  // milestones of which 0 to 2 are claimed it stops at 2, and the list opens at 2 / 5 = 0.4.
  int lastClaimed = rewards.Count() - 1;
  while (lastClaimed > 0 && rewards[lastClaimed]->state != EventRewardState::Claimed) --lastClaimed;
  _tableView->SetHorizontalNormalizedPosition(Fraction(lastClaimed, rewards.Count()));
}

void EventStartFirstTimeController::OnStart() {
  if (const auto event = EventToShow("Unable to initialize EventStartFirstTImeController. EventManager is null"))
    ScrollToLastClaimed(*event);
}

void EventMilestoneRewardsController::Describe(Fields& fields) {
  EventRewardListController::Describe(fields);
  FIELDS(fields, _eventPointsEarned, _eventPointsToNextReward, _eventProgressBar, _separatorPrefab,
         _separatorsContainer);
  OPTIONAL_FIELDS(fields, _eventProgresBarValue);
  METHODS(fields, UpdateAllVisualState, ActivateCameraDrag);
}

void EventMilestoneRewardsController::Init() {
  const auto event = EventToShow("Unable to initialize EventMilestoneRewardsController. EventManager is null");
  // Init also handles three of these signals, and the flag keeps those later runs from subscribing
  // again. Subscribing comes before the exit for a missing event, so a panel opened with nothing
  // to show still fills when an event starts.
  if (MissionEventManager::Instance() && !_eventsReady) {
    _eventsReady = true;
    Events().OnEventStart.Add(this, &EventMilestoneRewardsController::Init);
    Events().OnEventEnd.Add(this, &EventMilestoneRewardsController::Init);
    Events().OnMilestoneReached.Add(this, &EventMilestoneRewardsController::Init);
    Events().OnEventScoreChange.Add(
        this, [this](const std::shared_ptr<RuntimeEventPlayerProgress>& progress) { ShowScore(*progress); });
  }
  if (!event) return;
  ShowScore(*event->playerProgress);
  EventTimeAndProgressController::DrawSeparators(*event->playerProgress, _separatorPrefab, _separatorsContainer);
  UpdateAllVisualState();
  ScrollToLastClaimed(*event);
}

void EventMilestoneRewardsController::ShowScore(const RuntimeEventPlayerProgress& progress) {
  _eventPointsEarned->SetText(std::to_string(progress.Score()));
  _eventPointsToNextReward->SetText(std::to_string(progress.PointsToNextReward()));
  _eventProgressBar->AnimateValue(progress.ProgressPercent());
  WriteLabel(_eventProgresBarValue, Format("{0} / {1}", progress.Score(), progress.MaxScore));
}

std::vector<Ref<EventMilestoneRewardItem>> EventMilestoneRewardsController::EventMilestones() const {
  // Inactive items are included because Reload hides those past the end of the list and has to
  // reach them to show them again.
  return GetComponentsInChildren<EventMilestoneRewardItem>(Search::IncludeInactive);
}

void EventMilestoneRewardsController::UpdateAllVisualState() {
  for (const auto& item : EventMilestones()) item->Reload();
}

// Claims one item per call, in the order of the search. An item stays NotClaimed until its delay
// has run out, so a repeated call within that time lands on the same item and is ignored there.
void EventMilestoneRewardsController::ClaimFirstAvailableReward() {
  for (const auto& item : EventMilestones()) {
    if (item->State() == EventRewardState::NotClaimed) return item->ClaimReward();
  }
}

void EventMilestoneRewardsController::ActivateCameraDrag(bool state) {
  if (state) {
    InputManager::Instance()->ActivateInput();
  } else {
    BlockGestures();
  }
}

void EventRewardBarItemPrefabController::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _valueText);
}

void EventRewardBarItemPrefabController::Init(const std::string& textToDisplay) {
  WriteLabel(_valueText, textToDisplay);
}

}  // namespace game
