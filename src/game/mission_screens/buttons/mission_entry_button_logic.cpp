/*
 * Fills the list rows of story and passive missions and the description panel that the selected
 * row shares with the others. Init finds the mission's live status, stores it, hands the row's
 * data to Bind and ends with FinishSetUp; a mission without a status disables its row instead.
 * After that the row keeps no state of its own about the mission but asks the shared status
 * object, so a change made by a manager shows at the next update. Clicks start a routine on the
 * screen, and passive rows then redraw themselves at once, since their state may have moved from
 * open to running.
 */
#include "game/mission_screens/buttons/mission_entry_button_logic.h"

#include "engine/animation/tween.h"
#include "engine/assets/localization.h"
#include "game/app_core/events/global_event_dispatcher.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/story/mission_manager.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// Duration of the tween in Refresh that runs a passive mission's bar from the value last shown up
// to 1.
constexpr float kFillSeconds = 0.15f;

}  // namespace

void MissionEntryButtonLogic::Init(const MissionRowPlace& place,
                                   std::shared_ptr<ProfileActiveMissionData> missionData) {
  // A status can exist without its design data, and both are dereferenced further down, so either
  // gap disables the row. The members are then left unset, which is why checkForLockedState and
  // mustForceToLastPosInList test the status first.
  const auto status = MissionManager::Instance()->missionStatus.Get(missionData->id);
  if (!status || !status->missionData) {
    GameLog::LogErrorFormat("The listed mission {0} has no status", missionData->id);
    return DisableRow();
  }
  // Must be stored before Bind, because its arguments already call IsWaitingForClaim, which
  // dereferences the status.
  _missionStatus = status;
  _missionData = missionData;
  const MissionDataEntry& row = *status->missionData;
  Bind(ListedMission::From(row, missionData), place,
       IsWaitingForClaim()
           ? CallToActionType::CollectReward
           : MissionManager::getCallToActionType(row.objectivefamily, row.objectiveid, row.objectiveamountdirection));

  const auto& keys = Localization::Constants();
  // An episode piece takes precedence over an operation for the colours, but the label below does
  // not test for episode pieces. An operation that is also an episode piece therefore gets the
  // episode look together with the Active label.
  const Look& look = mustForceToLastPosInList() ? Colors().episodePiece
                     : IsOperation()            ? Colors().active
                                                : Colors().objective;
  FinishSetUp(look, IsOperation()                                            ? keys.ActiveKey
                    : MissionManager::isResearchMission(row.objectivefamily) ? keys.ResearchKey
                                                                             : keys.ObjectiveKey);
}

// Counts a mission as finished while its prize waits and after it was killed. The Completed state
// is not included.
bool MissionEntryButtonLogic::GetCurrentMissionFinished() const {
  return IsWaitingForClaim() || _missionStatus->missionState == MissionStates::Killed;
}

// Can be asked of a row whose Init found no status and then answers false, unlike IsOpen and
// IsWaitingForClaim, which need a bound row.
bool MissionEntryButtonLogic::mustForceToLastPosInList() const {
  return _missionStatus && MissionManager::isEpisodePieceMission(_missionStatus->missionData);
}

void MissionEntryButtonLogic::checkForLockedState() {
  if (!_missionStatus) return;
  updateLockedState(MissionManager::Instance()->isMissionBlockedByPlayerLevel(*_missionStatus),
                    _missionStatus->missionData->playerlevelrequired);
}

void MissionEntryButtonLogic::ShowProgress() {
  SetProgress(MissionManager::Instance()->getProgress(*_missionData),
              MissionManager::Instance()->getProgressText(*_missionData));
}

// Fills the action part of the panel by precedence: a claim comes first, then showing the place or
// narrative, then starting. The claim branch leaves early, so the highlight sequence, the
// description and the donation offer are only reached by missions that still have something to do.
void MissionEntryButtonLogic::DescribeAction() {
  // Other statistics simply add up as the game is played, so there is nowhere to go.
  if (_mission.objective.objectivefamily == ObjectiveFamily::Statistics &&
      _missionStatus->missionState != MissionStates::Completed) {
    Panel().button->SetActive(_descriptionText->GetText() == "Recruit Staff");
  }
  // A false result ends the method here, before a tutorial is requested or an action is offered.
  if (!ShowDifficulty(IsOperation())) return;
  const auto tutorial = VodOdoManager::Instance();
  tutorial->RequestVodOdoDisplay(VodOdoID::MissionStructureButton, _mission.id);
  if (IsWaitingForClaim()) return OfferClaim();

  if (mustForceToLastPosInList()) tutorial->RequestVodOdoDisplay(VodOdoID::SnippetMissionButton, _mission.id);
  HighlightManager::Instance()->RequestHighlightSequence(_mission.id, 0);
  // A narrative turns the action into Show only for missions that are not operations. An operation
  // with a narrative still offers its start, unless its objective is under construction.
  if (IsObjectiveUnderConstruction() || (_missionStatus->hasShowNarrative && !IsOperation())) {
    SetActionLabel(Localization::Constants().ShowKey);
  } else {
    OfferStart();
  }
  ShowDescription(_mission.description);
  OfferDonation();
}

// The button is set after the routine has been started and is normally switched off, so the same
// click cannot be repeated. A donation mission whose prize is waiting is the exception and stays
// clickable.
void MissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _place.screen->StartRoutine(_place.screen->OnMissionButtonClick(_callToActionType, ListIdx(), _missionData));
  Panel().button->interactable = _mission.objective.objectivefamily == ObjectiveFamily::Donation && IsWaitingForClaim();
}

void PassiveMissionEntryButtonLogic::Init(const MissionRowPlace& place,
                                          std::shared_ptr<ProfileProcessingPassiveMissionData> missionData) {
  const auto status = PassiveMissionManager::Instance()->passiveMissionStatus.Get(missionData->id);
  if (!status || !status->passiveMissionData) {
    GameLog::LogErrorFormat("The listed passive mission {0} has no status", missionData->id);
    return DisableRow();
  }
  _passiveMissionStatus = status;
  _missionData = missionData;
  // Texts and rewards are copied by hand from the passive row after From has filled the rest. As
  // with story rows, the status is already stored, because mustForceToLastPosInList reads it
  // below.
  const PassiveMissionEntry& row = *status->passiveMissionData;
  ListedMission mission = ListedMission::From(row, missionData);
  mission.title = row.title;
  mission.description = row.description;
  mission.successDescription = row.claimdescription;
  // Progress of a passive mission is elapsed time, worked out in ShowProgress, so there is no
  // objective family to count for.
  mission.objective = {.objectivefamily = ObjectiveFamily::None, .objectiveamount = 1};
  mission.rewards = {row.rewardstype, row.rewardsamount};
  Bind(std::move(mission), place, CallToActionType::Manage);
  FinishSetUp(mustForceToLastPosInList() ? Colors().episodePiece : Colors().pasive,
              Localization::Constants().PassiveKey);
}

// Dereferences the status without a check. The state queries in the header all go through here, so
// they may only be used once Init has succeeded.
PassiveMissionStates PassiveMissionEntryButtonLogic::State() const {
  return _passiveMissionStatus->passiveMissionState;
}

bool PassiveMissionEntryButtonLogic::mustForceToLastPosInList() const {
  return _passiveMissionStatus &&
         PassiveMissionManager::isEpisodePieceMission(_passiveMissionStatus->passiveMissionData);
}

void PassiveMissionEntryButtonLogic::checkForLockedState() {
  if (!_passiveMissionStatus) return;
  updateLockedState(PassiveMissionManager::Instance()->isMissionBlockedByPlayerLevel(*_passiveMissionStatus),
                    _passiveMissionStatus->passiveMissionData->playerlevelrequired);
}

// Lets the manager supply the elapsed and total time, then turns them into the share of the bar.
// With 30 of 120 seconds passed the bar stands at 0.25 and the panel shows the remaining 90
// seconds.
void PassiveMissionEntryButtonLogic::ShowProgress() {
  TimeSpan passed, total;
  PassiveMissionManager::Instance()->updatePassiveMissionData(_missionData, passed, total);
  // A total of zero or less counts as done, which also keeps the division below from having a zero
  // divisor.
  const bool isDone = GetCurrentMissionFinished() || total <= TimeSpan::Zero();
  SetProgress(isDone ? 1 : static_cast<float>(passed.TotalSeconds() / total.TotalSeconds()), "");
  _inProgress->SetActive(GetCurrentMissionInProgresss());
  // The panel belongs to whichever row is described, so a row writes its time there only while it
  // is that row.
  if (_isShowingDescription)
    Panel().timeText->SetText(Constants::formatTime(total - passed, GetCurrentMissionInProgresss()));
}

void PassiveMissionEntryButtonLogic::Refresh() {
  // Read before anything below redraws the bar, so the closing tween starts from the value the
  // player last saw.
  const float shown = _slider->Value();
  if (GetCurrentMissionInProgresss()) ShowProgress();
  // Staff and departments can change while the panel is open, so an open mission has its
  // requirements checked again on each refresh.
  if (IsOpen() && _isShowingDescription) UpdateMissionRequirementStatus(true);
  // Past this point comes only the change to a waiting prize, and only if the row does not show
  // its completion yet. Otherwise the tween would start again on every refresh.
  if (!IsWaitingForClaim() || _showsCompletion) return;
  ShowCompleted(Colors().complete);
  if (_isShowingDescription) Panel().timeGroup->SetActive(false);
  Tween::Value(this, shown, 1.0f, kFillSeconds, [this](float share) { _slider->SetValue(share); });
}

// Works out which requirements are met and shows them on the row and, if asked and if this row is
// described, on the panel. An unbound row has no record and is skipped.
void PassiveMissionEntryButtonLogic::UpdateMissionRequirementStatus(bool updateDescription) {
  if (!_mission.record) return;
  const auto manager = PassiveMissionManager::Instance();
  // Runs before the flags are taken, since completing a mission changes the state they are
  // computed from.
  manager->checkMissionsCompletion();
  // Only an open mission can lack staff or a room. Once it has started both count as present, so
  // its own occupied department raises no warning and the button stays usable for rushing or
  // claiming.
  const bool hasStaff = !IsOpen() || HasStaff();
  const bool hasRoom = !IsOpen() || manager->hasEmptyDepartment(*_passiveMissionStatus->passiveMissionData);
  const bool isUnderWay = GetCurrentMissionInProgresss() || GetCurrentMissionFinished();
  _requirementsGroup->Initialize(hasStaff, hasRoom, true);
  // Requirements and progress bar exclude each other. A level-locked mission that is not under way
  // shows neither.
  _requirementsGroup->SetActive(!isUnderWay && !_isLockedByLevel);
  _slider->SetActive(isUnderWay);
  if (!updateDescription || !_isShowingDescription) return;

  Panel().roomName->color = hasRoom ? Colors().textNormalColor : Colors().textWarningColor;
  Panel().button->interactable = hasStaff && hasRoom && !_isLockedByLevel;
  Panel().SetMissionRequirementStatus(hasStaff, hasRoom, GetCurrentMissionInProgresss(), GetCurrentMissionFinished(),
                                      _mission.needs, HospitalId());
  // Restricted to a row and a panel that are both visible, so that hidden rows do not send events
  // about departments.
  if (!hasRoom && !_isLockedByLevel && IsActiveInHierarchy() && Panel().IsActiveInHierarchy())
    ReportMissingDepartment();
}

// Tells apart why no department is free. If level 3 is needed and the player has that type at
// level 2, the upgrade event is sent; without the type, the missing department event. A suitable
// department that is merely occupied sends nothing.
void PassiveMissionEntryButtonLogic::ReportMissingDepartment() const {
  const PassiveMissionEntry& row = *_passiveMissionStatus->passiveMissionData;
  const auto events = GlobalEventDispatcher::Instance();
  if (!events || PassiveMissionManager::HasDepartmentOfRequiredTypeAndLevel(row)) return;
  events->Dispatch(MissionInfoEvent(PassiveMissionManager::HasDepartmentOfRequiredType(row)
                                        ? MissionInfoEvent::MissingRequiredDepartmentUpgrade
                                        : MissionInfoEvent::MissingRequiredDepartment,
                                    _mission.id));
}

// Selecting the row that is already described, or one that was never bound, does nothing and
// requests no tutorial.
void PassiveMissionEntryButtonLogic::OnSelect() {
  if (_isShowingDescription || !_mission.record) return;
  MissionEntryButtonBase::OnSelect();
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::IntroductionToPassiveMissionA);
}

void PassiveMissionEntryButtonLogic::setStaticDescriptionState(bool isMissionLocked) {
  MissionEntryButtonBase::setStaticDescriptionState(isMissionLocked);
  const PassiveMissionEntry& row = *_passiveMissionStatus->passiveMissionData;
  ShowDescription(_mission.description);
  Panel().roomName->SetText(fmt::format("{} | {} {}",
                                        Constants::GetDepartmentLocalizedNameByCategory(row.departmenttype),
                                        Translate("MissionList/Mission_Room_Level"), row.mindepartmentlevel));
  Panel().roomGroup->SetActive(!isMissionLocked);
  // The time is hidden for a locked mission and also once the prize waits, when there is no time
  // left to show.
  Panel().timeGroup->SetActive(!isMissionLocked && !IsWaitingForClaim());
  Panel().requirementsGroup->SetActive(!isMissionLocked);
}

void PassiveMissionEntryButtonLogic::setRewardsAndTimesWithBonuses() {
  if (!_isShowingDescription) return;
  Panel().staffBoostTimeHandler->set(_missionData->totalEmpathySkillBonusFactor);
  ShowProgress();
  MissionEntryButtonBase::setRewardsAndTimesWithBonuses();
  // Comes last so that nothing in this method sets the buttons after the tutorial override.
  Panel().OverrideButtonsConfigurationForFTUE();
}

// Running is tested first, then the waiting prize; what remains is offered as a start, and only
// that case requests the highlight sequence.
void PassiveMissionEntryButtonLogic::DescribeAction() {
  if (GetCurrentMissionInProgresss()) return OfferRush();
  if (IsWaitingForClaim()) return OfferClaim();
  OfferStart();
  HighlightManager::Instance()->RequestHighlightSequence(_mission.id, 0);
}

void PassiveMissionEntryButtonLogic::OfferRush() const {
  SetActionLabel(Localization::Constants().RushKey);
  Panel().missionStaffController->deactiveCollisions();
  Announce("TaskDescriptionRush");
}

void PassiveMissionEntryButtonLogic::onDescriptionClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // Remembered before the routine starts, because the click may start the mission. Afterwards it
  // is the only way to tell a fresh start from a rush of a mission that was already running.
  const bool wasOpen = IsOpen();
  _place.screen->StartRoutine(_place.screen->OnPassiveMissionButtonClick(_missionData, ListIdx()));
  if (GetCurrentMissionInProgresss()) {
    if (wasOpen) UpdateMissionRequirementStatus(true);
    OfferRush();
    // Has to follow UpdateMissionRequirementStatus, which sets the same flag and would enable the
    // button again. A mission just started with narratives thus keeps its rush button disabled,
    // while one without them can be rushed directly.
    if (wasOpen && !_passiveMissionStatus->startNarratives.empty()) Panel().button->interactable = false;
  }
  // Restarts the row's timer and refreshes now, so the result of the click shows without waiting
  // for the next update.
  _timer = 0;
  Refresh();
}

}  // namespace game
