/*
 * Drives the single mission row on an event's mission screen: it picks the label, progress and
 * panel state from the mission's status and turns a click into a start, a rush or a claim. SetUp
 * must run first, because it stores the status that the rest reads. Derived classes supply the
 * progress, times, energy and the actions themselves through virtual methods. The status object is
 * shared, so a change made elsewhere shows at the next Refresh.
 */
#include "game/live_events/missions/event_mission_button_base.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/live_events/event_support.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"
#include "game/missions/story/mission_manager.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/tutorial/highlights/highlight_manager.h"

namespace game {

using namespace live;

std::shared_ptr<RushPassiveMissionPopUpModel> EventMissionButtonBase::RushOffer(
    std::shared_ptr<ProfileProcessingPassiveMissionData> record, TimeSpan timePassed, TimeSpan timeTotal,
    Ref<HospitalMainViewController> hospital) {
  const auto model = RushPassiveMissionPopUpModel::For(std::move(record), timePassed, timeTotal);
  if (!model) return nullptr;
  model->popUpIndex = PopUpSceneIndex::EventRushPassiveMissionPopUp;
  model->sceneController = hospital;
  model->onDeclineAction = [] {
    PlaySound(AudioEventsType::ButtonCancel);
    PopUps().CloseCurrentPopUp();
  };
  return model;
}

void EventMissionButtonBase::HandleTopBarIcons(const ObjectiveFields& objective) {
  const auto topBar = PlayerTopBarLogic::Instance();
  if (!topBar) return GameLog::LogError("There is no player top bar to show the mission's resources");
  const auto resource = EnumFromName<ResearchResourceType>(objective.objectiveid, true);
  if (objective.objectivefamily == ObjectiveFamily::Donation && resource) topBar->ShowResourceItemStatus(*resource);
  topBar->toggleTrainingCardsInfo(false);
  topBar->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  topBar->ToggleHospitalInfo(false);
}

void EventMissionButtonBase::SetUp(std::shared_ptr<EventMissionStatusBase> status, ListedMission mission,
                                   const MissionRowPlace& place, CallToActionType type) {
  // The status goes in before Bind, as IsWaitingForClaim and the other state queries read it.
  _status = std::move(status);
  // A locked mission may have no record yet; its staff row is hidden then.
  if (!mission.record) mission.record = std::make_shared<ProfileActiveMissionData>();
  SetActive(true);
  // A mission waiting for its claim gets CollectReward in place of the caller's type, which is
  // what OnEventMissionButtonClick looks for before it claims.
  Bind(std::move(mission), place, IsWaitingForClaim() ? CallToActionType::CollectReward : type);
  const auto& keys = Localization::Constants();
  if (IsOperation()) {
    FinishSetUp(Colors().active, keys.ActiveKey);
  } else {
    FinishSetUp(Colors().objective, MissionManager::isResearchMission(_mission.objective.objectivefamily)
                                        ? keys.ResearchKey
                                        : keys.ObjectiveKey);
  }
  Refresh();
}

void EventMissionButtonBase::OnSelect() {
  if (!_status || _status->IsKilled()) return;
  _isShowingDescription = false;
  MissionEntryButtonBase::OnSelect();
  Refresh();
}

void EventMissionButtonBase::Refresh() {
  // Progress comes first because ReadTimes may finish the mission, and the base refresh must see
  // the state after that.
  if (_status->IsProcessing()) ShowProgress();
  MissionEntryButtonBase::Refresh();
  if (_isShowingDescription && IsWaitingForClaim()) Panel().timeGroup->SetActive(false);
}

void EventMissionButtonBase::ShowProgress() {
  if (!_status->IsPassiveMission()) {
    const int amount = _mission.objective.objectiveamount;
    const float share = Clamp01(Progress());
    // A donation is all or nothing.
    const bool isCounted = _mission.objective.objectivefamily != ObjectiveFamily::Donation;
    // Halves round to the even number: half of 5 is 2.5 and shows as "2/5", half of 7 is 3.5 and
    // shows as "4/7".
    return SetProgress(
        share, isCounted ? fmt::format("{}/{}", RoundHalfEvenToInt(share * static_cast<float>(amount)), amount) : "");
  }
  TimeSpan passed, total;
  ReadTimes(passed, total);
  const std::string left = Constants::formatTime(total - passed, true);
  // A total of zero fills the bar instead of dividing by zero; 30 of 120 seconds give 0.25.
  // ReadTimes may just have ended the mission, so the state is asked again, and a finished one
  // shows no time left.
  SetProgress(total > TimeSpan::Zero() ? static_cast<float>(passed.TotalSeconds() / total.TotalSeconds()) : 1,
              _status->IsProcessing() ? left : "");
  if (_isShowingDescription) Panel().timeText->SetText(left);
}

void EventMissionButtonBase::setRewardsAndTimesWithBonuses() {
  if (!_isShowingDescription) return;
  if (_status->IsPassiveMission() && !IsWaitingForClaim()) {
    Panel().staffBoostTimeHandler->set(_mission.record->totalEmpathySkillBonusFactor);
    ShowProgress();
  }
  MissionEntryButtonBase::setRewardsAndTimesWithBonuses();
}

void EventMissionButtonBase::UpdateMissionRequirementStatus(bool updateDescription) {
  if (!_status) return;
  const ObjectiveFields& objective = _mission.objective;
  const bool isFinished = GetCurrentMissionFinished();
  const bool isRunning = _status->IsProcessing();
  // A finished or running mission passes as staffed, so its button stays usable for a claim or a
  // rush even when HasStaff would now say no.
  const bool hasStaff = isFinished || isRunning || HasStaff();
  if (updateDescription && _isShowingDescription) {
    const bool isAllowed = hasStaff && !_status->IsDormant() && !_status->IsKilled();
    Panel().button->interactable = isAllowed;
    Panel().SetMissionRequirementStatus(hasStaff, true, isRunning, isFinished, _mission.needs, PerkHospitalId());
    if (isAllowed && !isFinished)
      Panel().HandleResearchStartedStatus(objective.objectivefamily, objective.objectiveid, HospitalId());
  }

  // An open mission shows either the bar or the in-progress mark. One that still needs staff shows
  // the requirements and no bar, but a TimeManagement mission shows both. A surgery has no bar in
  // any state.
  const bool needsStaff = !isFinished && !isRunning && !StaffCategoryNeeded.empty();
  const bool isScored = objective.objectivefamily == ObjectiveFamily::TimeManagement;
  const bool showsBar = !_status->IsDormant() && !IsOperation() && (!needsStaff || isScored);
  _requirementsGroup->Initialize(hasStaff, true, false);
  _requirementsGroup->SetActive(needsStaff && !_status->IsDormant());
  _slider->SetActive(showsBar);
  _inProgress->SetActive(IsOpen() && !showsBar);
}

void EventMissionButtonBase::DescribeAction() {
  if (!ShowDifficulty(IsOperation())) return;
  // A claim ends here, so it gets neither the tutorial highlight nor the donation offer that
  // follow for a start or a rush.
  if (IsWaitingForClaim()) return OfferClaim();
  Panel().timeGroup->SetActive(_status->IsPassiveMission());
  if (_status->IsProcessing()) {
    SetActionLabel(Localization::Constants().RushKey);
    Announce("TaskDescriptionRush");
  } else if (IsObjectiveUnderConstruction()) {
    SetActionLabel(Localization::Constants().ShowKey);
  } else {
    OfferStart();
  }
  HighlightManager::Instance()->RequestHighlightSequence(_mission.id, 0);
  ShowDescription(_mission.description);
  OfferDonation();
}

void EventMissionButtonBase::onDescriptionClick() {
  StartRoutine(OnEventMissionButtonClick(_callToActionType));
  // The button stays off after a click until UpdateMissionRequirementStatus sets it again; only a
  // donation that is ready to claim can be clicked again at once.
  Panel().button->interactable = _mission.objective.objectivefamily == ObjectiveFamily::Donation && IsWaitingForClaim();
}

Routine EventMissionButtonBase::OnEventMissionButtonClick(CallToActionType type) {
  if (_ignoreButtonClick) co_return;
  // Claim and the energy animation suspend this coroutine, so the flag stays set across the waits.
  // Without it a second click meanwhile could claim or spend energy again.
  _ignoreButtonClick = true;
  if (_status->IsKilled()) {
    GameLog::LogWarningFormat("Unable to Re-complete mission with id: {0}", _mission.id);
    co_return;
  }
  if (type == CallToActionType::CollectReward) {
    co_await Claim();
  } else if (_status->IsProcessing()) {
    TimeSpan passed, total;
    ReadTimes(passed, total);
    Rush(passed, total);
  } else {
    // Energy is spent only for an open mission, and a false UseEnergy skips just the animation.
    // The state is checked again afterwards, since it can change during the wait.
    if (IsOpen() && UseEnergy()) co_await Panel().ShowSpentEnergy();
    if (IsOpen()) {
      StartMission(type);
    } else {
      GameLog::LogWarningFormat("Trying to start an invalid mission: {0}, with state: {1} and CallToAction: {2}",
                                _mission.id, _status->GetStateName(), type);
    }
  }
  _ignoreButtonClick = false;
}

Routine EventMissionButtonBase::AnimateRewards() {
  // While this is set, EventMissionSceneController neither closes from its update nor answers the
  // back button, so it has to be cleared once the animation ends.
  _animatingRewards = true;
  co_await Panel().animateRewards();
  _animatingRewards = false;
  Panel().removeDescription();
}

}  // namespace game
