/*
 * Fills the rows of daily, secondary, grind and progressive missions, and the notice shown while
 * no progressive mission is active. Each Init looks up the design row by the record's id, disables
 * the row if there is none, and otherwise goes through Bind and then a finishing step. Grind and
 * progressive rows share a deadline base whose Refresh first fails an overdue mission, then
 * updates progress, then draws the state until the end has been shown. Secondary rows instead run
 * countdown labels that stop early on completion and refill the list when time runs out.
 */
#include "game/mission_screens/buttons/side_mission_buttons.h"

#include "engine/assets/localization.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/store/adverts/store_ads_offer_logic.h"

namespace game {
namespace {

// A waiting prize overrides whatever the objective would suggest. Grind and progressive rows pass
// false, because ShowState changes their look when they end.
CallToActionType CallToActionOf(const ObjectiveFields& objective, bool waitsForClaim) {
  return waitsForClaim ? CallToActionType::CollectReward
                       : MissionManager::getCallToActionType(objective.objectivefamily, objective.objectiveid,
                                                             objective.objectiveamountdirection);
}

// An index outside the list, negative ones included, falls back to the first text, and an empty
// list gives an empty string. With three texts, index 2 gives the last and index 5 the first.
std::string TextAt(const std::vector<std::string>& texts, int index) {
  return index >= 0 && index < std::ssize(texts) ? texts[index] : texts.empty() ? "" : texts[0];
}

// The title's term of a story or passive mission that is still to be done; empty if it is done or unknown.
std::string TitleIfUnfinished(const std::string& missionId) {
  // Story missions are searched first, and an id found there is not looked for among the passive
  // ones.
  if (const auto story = MissionManager::Instance()->missionStatus.Get(missionId)) {
    const MissionStates state = story->missionState;
    const bool isDone = state == MissionStates::CompletedWaitPrize || state == MissionStates::Completed ||
                        state == MissionStates::Killed;
    return isDone ? "" : story->missionData->missiontitle;
  }
  const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(missionId);
  // An unknown id counts as done, and that test stands first so that a null status is not
  // dereferenced by the later ones or by the return.
  const bool isDone = !passive || passive->passiveMissionState == PassiveMissionStates::CompletedWaitPrize ||
                      passive->passiveMissionState == PassiveMissionStates::Killed;
  return isDone ? "" : passive->passiveMissionData->title;
}

}  // namespace

void DailyMissionEntryButtonLogic::Describe(Fields& fields) {
  MissionEntryButtonBase::Describe(fields);
  FIELDS(fields, _rerollButton);
  METHODS(fields, OnAdsButtonClick);
}

void DailyMissionEntryButtonLogic::Init(const MissionRowPlace& place,
                                        std::shared_ptr<ProfileActiveDailyMissionData> missionData) {
  const auto row = Design().DailyMissionDataMap.Get(missionData->id);
  if (!row) {
    GameLog::LogError("Mission config is missing!");
    return DisableRow();
  }
  _missionData = missionData;
  // The daily row spells its fields differently from the rows that go through From, so they are
  // mapped one by one. Of its descriptions the first is used.
  const ListedMission mission{
      .id = missionData->id,
      .record = missionData,
      .title = row->missionTitle,
      .description = TextAt(row->missionDescription, 0),
      .successDescription = row->successDescription,
      .objective = {row->objectiveFamily, row->objectiveId, row->objectiveAmountType, row->objectiveAmountDirection,
                    row->objectiveAmount},
      .needs = {row->staff, row->staffEnergyRequired, row->staffSkillRequired, row->staffSkillLevelRequired},
      .rewards = {row->missionRewardType, row->missionRewardAmount},
      .difficulty = row->difficulty};
  Bind(mission, place, CallToActionOf(mission.objective, IsWaitingForClaim()));
  FinishSetUpByObjective();
}

void DailyMissionEntryButtonLogic::ShowProgress() {
  SetProgress(DailyMissionManager::Instance()->getProgress(*_missionData),
              DailyMissionManager::Instance()->getProgressText(*_missionData));
  // Set along with the progress, so the reroll offer disappears when an update finds the mission
  // no longer open.
  _rerollButton->SetActive(IsOpen());
}

void DailyMissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _place.screen->StartRoutine(_place.screen->OnDailyMissionButtonClick(_mission.objective.objectiveid,
                                                                       _callToActionType, ListIdx(), _missionData));
}

void DailyMissionEntryButtonLogic::OnAdsButtonClick() {
  const auto adverts = ApplovinSdkController::Instance();
  if (!_mission.record || !adverts->IsRewardAdAvailable()) return;
  // Subscribes before the advert is shown, so its closing cannot be missed. Adding uniquely keeps
  // repeated presses from causing several rerolls.
  adverts->OnRewardedAdClosed.AddUnique(this, &DailyMissionEntryButtonLogic::RerollMission);
  RewardedAdvert::Show(this);
}

void DailyMissionEntryButtonLogic::RerollMission() {
  // Unsubscribes before anything else, so that one press leads to at most one reroll, even if the
  // closed advert turns out to be another row's.
  ApplovinSdkController::Instance()->OnRewardedAdClosed.Remove(this, &DailyMissionEntryButtonLogic::RerollMission);
  // This row's advert may have failed to show, and the one that closed been another's.
  if (!RewardedAdvert::WasAskedBy(this)) return;
  // The manager is changed first, because the list is then refilled from its missions.
  DailyMissionManager::Instance()->forceCompleteListMission(_mission.id);
  _place.screen->UpdateDailyMissionsList();
}

void SecondaryMissionEntryButtonLogic::Describe(Fields& fields) {
  MissionEntryButtonBase::Describe(fields);
  FIELDS(fields, _timeLeftText);
}

void SecondaryMissionEntryButtonLogic::Init(const MissionRowPlace& place,
                                            std::shared_ptr<ProfileActiveSecondaryMissionData> missionData) {
  const auto row = Design().SecondaryMissionDataMap.Get(missionData->id);
  if (!row) return DisableRow();
  _missionData = missionData;
  ListedMission mission = ListedMission::From(*row, missionData);
  // One number stored in the record picks the title, the description and the success text, so the
  // three belong together and stay the same when the row is built again. Each list applies the
  // fallback of TextAt by itself.
  mission.title = TextAt(row->missiontitle, missionData->textToUseNumber);
  mission.description = TextAt(row->missiondescription, missionData->textToUseNumber);
  mission.successDescription = TextAt(row->successdescription, missionData->textToUseNumber);
  Bind(std::move(mission), place, CallToActionOf(*row, IsWaitingForClaim()));
  FinishSetUpByObjective();

  // Ends a countdown the label may still have from an earlier Init. Without this, a mission that
  // has no timer could keep the old one running.
  _timeLeftText->Finish(true);
  _timeLeftText->SetActive(IsRacingTheClock());
  if (!IsRacingTheClock()) return;
  // The end refills the list, which must not happen while it is being filled.
  _timeLeftText->Init(DateTime::FromFileTimeUtc(missionData->startDate),
                      DateTime::FromFileTimeUtc(missionData->endDate),
                      {this, &SecondaryMissionEntryButtonLogic::OnSecondaryTimerTick},
                      {this, [this] { CallLater(0, [this] { OnSecondaryTimerOut(); }); }});
}

// The single test for a running countdown, used by the row's label, the panel's timer and both
// timer callbacks. A mission whose prize waits no longer races, even if its end date is still
// ahead.
bool SecondaryMissionEntryButtonLogic::IsRacingTheClock() const {
  return _missionData->runningTimer && !IsWaitingForClaim() && _missionData->missionState != MissionStates::Completed;
}

void SecondaryMissionEntryButtonLogic::ShowProgress() {
  const auto manager = SecondaryMissionManager::Instance();
  SetProgress(manager->getProgress(*_missionData), manager->getProgressText(*_missionData));
}

void SecondaryMissionEntryButtonLogic::setRewardsAndTimesWithBonuses() {
  // The panel's timer gets the same two dates as the row's label, so both show the same time left.
  // Its parent is switched on here and off again in OnSecondaryTimerTick.
  if (_isShowingDescription && IsRacingTheClock()) {
    Panel().secondaryTimer->object->Parent()->SetActive(true);
    Panel().secondaryTimer->Init(DateTime::FromFileTimeUtc(_missionData->startDate),
                                 DateTime::FromFileTimeUtc(_missionData->endDate));
  }
  MissionEntryButtonBase::setRewardsAndTimesWithBonuses();
}

// Watches for a mission that is completed before its time is up. While the race goes on it does
// nothing; afterwards it stops and hides the row's label and, if this row is described, the
// panel's timer too.
void SecondaryMissionEntryButtonLogic::OnSecondaryTimerTick() {
  if (IsRacingTheClock()) return;
  _timeLeftText->Finish(true);
  _timeLeftText->SetActive(false);
  if (!_isShowingDescription) return;
  Panel().secondaryTimer->Finish(true);
  Panel().secondaryTimer->object->Parent()->SetActive(false);
}

void SecondaryMissionEntryButtonLogic::OnSecondaryTimerOut() {
  // Checked anew because this runs through CallLater, and in the meantime the row may have been
  // hidden or the mission completed.
  if (!IsActiveInHierarchy() || !IsRacingTheClock()) return;
  // A claim that is being shown keeps the panel and the list until it is over.
  if (_place.screen->IsAnimatingRewards()) {
    // Tries again after each update interval until the reward animation is over, and the
    // conditions above are tested again every time.
    CallLater(_updateTime, [this] { OnSecondaryTimerOut(); });
    return;
  }
  // The panel is emptied before the list changes, as it still describes this mission. The manager
  // then settles expired missions, so that the reloaded tab shows the new state.
  Panel().removeDescription();
  SecondaryMissionManager::Instance()->checkMissionsCompletion();
  _place.screen->onToggleTabTasks();
}

void SecondaryMissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _place.screen->StartRoutine(_place.screen->OnSecondaryMissionButtonClick(_mission.objective.objectiveid,
                                                                           _callToActionType, ListIdx(), _missionData));
}

void DeadlineMissionEntryButton::Describe(Fields& fields) {
  MissionEntryButtonBase::Describe(fields);
  FIELDS(fields, _timerText);
}

// The order matters: an overdue mission fails first, and the state is then asked again, so
// progress is not updated for one that has just ended. Once the end is on show, ShowState is not
// repeated from here.
void DeadlineMissionEntryButton::Refresh() {
  if (IsOpen() && Deadline() <= TimeManager::Now()) Fail();
  if (IsOpen()) ShowProgress();
  if (!_showsEnd) ShowState();
}

// Draws the countdown or the end on the row and, if it is described, on the panel. Besides
// Refresh, Init and DescribeAction call it directly, so a panel opened after the end still gets
// the final look.
void DeadlineMissionEntryButton::ShowState() {
  const auto& keys = Localization::Constants();
  // Kept as a member because Refresh uses it to stop redrawing.
  _showsEnd = GetCurrentMissionFinished();
  // The remaining time is clamped at zero. A mission still open 5 seconds past its deadline shows
  // zero, not a negative time.
  _timerText->SetText(!_showsEnd
                          ? Constants::formatTime(std::max(Deadline() - TimeManager::Now(), TimeSpan::Zero()), true)
                      : HasFailed() ? Translate(keys.FailedKey)
                                    : Translate(keys.CompletedKey));
  if (_isShowingDescription) {
    const auto [group, text] = PanelTimer();
    group->SetActive(!_showsEnd);
    text->SetText(_timerText->GetText());
    if (_showsEnd) Panel().missionStaffController->SetActive(false);
  }
  if (!_showsEnd) return;
  _newOverlay->SetActive(false);
  // A completed mission is finished with the common completion look; everything below applies to
  // failure alone.
  if (!HasFailed()) return ShowCompleted(EndLook());

  setCallToActionIcon(CallToActionType::CollectFail);
  Paint(EndLook());
  ShowSymbols(false);
  // Must come before the lines below, since it decides on the bar and the button itself. A failed
  // mission then hides the bar and enables the button, so that the player can dismiss it.
  UpdateMissionRequirementStatus(true);
  _slider->SetActive(false);
  if (!_isShowingDescription) return;
  SetActionLabel("MissionList/Mission_Failed_Button");
  ShowDescription(_mission.description);
  if (HidesRewardsOnFailure()) Panel().rewardBox->SetActive(false);
  Panel().button->SetActive(true);
  Panel().button->interactable = true;
}

void GrindMissionEntryButtonLogic::Init(const MissionRowPlace& place,
                                        std::shared_ptr<ProfileActiveGrindMissionData> missionData) {
  const auto row = Design().GrindMissionDataMap.Get(missionData->id);
  if (!row) return DisableRow();
  _missionData = missionData;
  ListedMission mission = ListedMission::From(*row, missionData);
  // The objective is fixed here as one successful surgery counted upwards; only its id comes from
  // the design row.
  mission.objective = {.objectivefamily = ObjectiveFamily::SurgeriesSucceed,
                       .objectiveid = row->objectiveid,
                       .objectiveamountdirection = ObjectiveAmountDirection::Up,
                       .objectiveamount = 1};
  Bind(mission, place, CallToActionOf(mission.objective, false));
  FinishSetUp(Colors().active, "");
  // Writes the timer label straight away, so it is filled before the first refresh.
  ShowState();
  // A missing room is only logged and the row stays in the list. Refresh then returns early each
  // time, so such a row neither fails nor locks a room.
  if (!GrindMissionManager::Instance()->GetGrindRoom(HospitalId(), std::to_string(missionData->roomNumber))) {
    GameLog::LogError("[GrindMissionEntryButtonLogic] Error on Init. Could not find " + row->entryid +
                      " in GrindMissionManager.Instance.MissionByRoom");
  }
}

void GrindMissionEntryButtonLogic::Refresh() {
  // The record holds the room number as a number, while the manager looks rooms up by text. The
  // lookup is repeated on each refresh, so no room is kept here.
  const auto room =
      GrindMissionManager::Instance()->GetGrindRoom(HospitalId(), std::to_string(_missionData->roomNumber));
  // While the claim is shown the room has already begun its next cycle.
  if (!room || _place.screen->IsAnimatingRewards()) return;
  // May fail the mission, so the room is locked only afterwards, according to the outcome.
  DeadlineMissionEntryButton::Refresh();
  if (!GetCurrentMissionFinished()) return;
  const GrindRoomState locked = HasFailed() ? GrindRoomState::LockedFail : GrindRoomState::LockedCompleted;
  // Compared first so that the room's status changes once, and not again at every refresh after
  // the end.
  if (room->State() != locked) room->ChangeRoomStatus(locked);
}

void GrindMissionEntryButtonLogic::DescribeAction() {
  if (!ShowDifficulty(false)) return;
  if (IsOpen()) {
    OfferStart();
    ShowDescription(_mission.description);
  }
  // Comes last so that the look of an ended mission overrides what was set up before. For an open
  // one it fills in the panel's timer.
  ShowState();
}

void GrindMissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _place.screen->StartRoutine(_place.screen->OnGrindMissionButtonClick(_mission.objective.objectiveid,
                                                                       _callToActionType, ListIdx(), _missionData));
}

void GrindMissionEntryButtonLogic::GetReward() { GrindMissionManager::Instance()->giveListMissionReward(_missionData); }

void ProgressMissionEntryButtonLogic::Init(const MissionRowPlace& place,
                                           std::shared_ptr<ProfileActiveProgressiveMissionData> missionData) {
  const auto row = Design().ProgressiveMissionsDataMap.Get(missionData->id);
  if (!row) return DisableRow();
  _missionData = missionData;
  ListedMission mission = ListedMission::From(*row, missionData);
  // The texts are not stored in the row. Their localization keys are built by putting the entry id
  // into shared formats.
  mission.title = Format(Localization::Constants().MissionTitleFormat, row->entryid);
  mission.description = Format(Localization::Constants().MissionDescriptionFormat, row->entryid);
  mission.successDescription = Format(Localization::Constants().MissionSuccessDescriptionFormat, row->entryid);
  Bind(std::move(mission), place, CallToActionOf(*row, false));
  FinishSetUp(Colors().progressiveActive, "");
  ShowState();
  GameLog::LogFormat("HEY! NEXT UPCOMING PROGRESS MISSION IS {0}",
                     ProgressiveMissionManager::Instance()->GetNextUpcomingProgressMissionId(HospitalId()));
}

// Asked of the manager on each call and not cached, so a changed end time takes effect at the next
// refresh.
DateTime ProgressMissionEntryButtonLogic::Deadline() const {
  return ProgressiveMissionManager::Instance()->GetMissionEndTime(_mission.id);
}

// The manager decides, since the objective may have been met at the last moment.
void ProgressMissionEntryButtonLogic::Fail() { ProgressiveMissionManager::Instance()->CheckMissionsCompletion(false); }

void ProgressMissionEntryButtonLogic::ShowProgress() {
  SetProgress(ProgressiveMissionManager::Instance()->GetProgress(*_missionData), "");
}

// Progressive missions need neither staff nor a room, so the requirements stay hidden. The bar is
// shown unless the mission failed, and the button can only be pressed once the mission has ended.
void ProgressMissionEntryButtonLogic::UpdateMissionRequirementStatus(bool updateDescription) {
  if (!_mission.record) return;
  _requirementsGroup->SetActive(false);
  _slider->SetActive(!HasFailed());
  if (updateDescription && _isShowingDescription) Panel().button->interactable = GetCurrentMissionFinished();
}

void ProgressMissionEntryButtonLogic::DescribeAction() {
  _place.screen->ShowHideSeasonBackground(false);
  // Hidden first because a running mission offers nothing to press. ShowState brings the button
  // back for a failed one, so it has to follow.
  Panel().button->SetActive(false);
  ShowDescription(_mission.description);
  ShowState();
}

void ProgressMissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // ClaimOrDismiss suspends during the reward animation, and a second click in that time would
  // start another claim of the same mission.
  if (!_ignoreButtonClick) _place.screen->StartRoutine(ClaimOrDismiss());
}

// Settles an ended mission with the manager, then empties the panel and refills the list. A
// failure is dismissed at once, while a completion waits for the reward animation and then lets a
// queued recruitment scene play.
Routine ProgressMissionEntryButtonLogic::ClaimOrDismiss() {
  // Set before the first suspension and cleared only at the end, so clicks are ignored for the
  // whole run.
  _ignoreButtonClick = true;
  if (_callToActionType == CallToActionType::CollectFail) {
    ProgressiveMissionManager::Instance()->FailMissionClaim(_mission.id);
  } else if (_callToActionType == CallToActionType::CollectReward) {
    ProgressiveMissionManager::Instance()->CompleteMissionClaim(_mission.id);
    // The panel and the list are left alone until the animation has finished, since they are
    // changed right after it.
    co_await _place.screen->AnimateRewardsLogic();
    MissionManager::Instance()->checkForQueuedRecruitmentScene(true);
  }
  Panel().removeDescription();
  _place.screen->UpdateListProgressiveMissions();
  _ignoreButtonClick = false;
}

// Chooses the notice's state and passes out the id of the next mission. The id is cleared first,
// so it is filled only when an upcoming mission is found. A missing manager or hospital, the event
// world and event hospitals all count as having no more missions.
ProgressMissionRequirementPresenterState ProgressMissionRequirementPresenter::CurrentState(std::string& nextMissionId) {
  using enum ProgressMissionRequirementPresenterState;
  nextMissionId.clear();
  const auto manager = ProgressiveMissionManager::Instance();
  const auto hospital = ActiveHospital();
  if (!manager || !hospital || InEventWorld() || HospitalHelper::IsEventHospital(hospital->hospitalId)) {
    return NoMoreMissions;
  }
  // An active mission comes before any upcoming one and leads to NoRequirements, the one state
  // that hides the notice.
  if (manager->IsAnyProgressiveMissionActive(hospital->hospitalId)) return NoRequirements;
  nextMissionId = manager->GetNextUpcomingProgressMissionId(hospital->hospitalId);
  return nextMissionId.empty() ? NoMoreMissions : IncomingMission;
}

void ProgressMissionRequirementPresenter::Describe(Fields& fields) {
  FIELDS(fields, _requirementText, _contentContainer, _statesAnimator);
}

void ProgressMissionRequirementPresenter::UpdateRequirement() {
  std::string nextMissionId;
  // Both an incoming mission and the lack of further ones show the container; the animation is
  // chosen by the same flag.
  const bool isShown = CurrentState(nextMissionId) != ProgressMissionRequirementPresenterState::NoRequirements;
  _contentContainer->SetActive(isShown);
  _statesAnimator->Play(isShown ? "NoProgressMission_BG" : "ProgressMission_BG");
  HandleIncomingMission(nextMissionId);
}

// Names what still holds back the next mission, with the required mission taking precedence over
// the level. If a mission and level 12 are needed and the player is at level 10, the mission's
// title is shown until it is done, then level 12. With both met, or without a design row, the text
// stays as it was.
void ProgressMissionRequirementPresenter::HandleIncomingMission(const std::string& nextMissionId) {
  const auto row = Design().ProgressiveMissionsDataMap.Get(nextMissionId);
  if (!row) return;
  if (const std::string title = TitleIfUnfinished(row->missionidrequired); !title.empty()) {
    _requirementText->SetText(
        Format(Translate(Localization::Constants().NextMissionAfterMissionRequirement), Translate(title)));
  } else if (PlayerLevel() < row->playerlevelrequired) {
    _requirementText->SetText(
        Format(Translate(Localization::Constants().NextMissionAfterLevelRequirement), row->playerlevelrequired));
  }
}

}  // namespace game
