/*
 * Turns the current mission of the running staff training event into one live status, _mission,
 * and carries it from its listing to the claim. Each progress update of the event creates, keeps
 * or drops that status, and its states are mirrored in the event's profile data so that a restart
 * can resume it. Common missions are measured through MissionManager, while timed ones run against
 * a saved start time. Both then wait for their prize until CloseListMission pays it and moves the
 * event on. Staff are blocked while a mission processes or waits for its prize.
 */
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/extensions.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/event_calls_to_action.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/surgery/flow/operation_main_view_model.h"

namespace game {

using namespace live;

namespace {

using Manager = StaffTrainingEventMissionManager;
using MissionType = AnalyticsManager::MissionTypeIdentifier;

enum PopupPriority { EventReward, IntuitiveMissionInfo };

// A start time before this year counts as never set.
constexpr int kEarliestStartYear = 2000;
constexpr const char* kLogPrefix = "[StaffTrainingEvent] ";

void LogError(const std::string& text) { GameLog::LogError(kLogPrefix + text); }
void LogWarning(const std::string& text) { GameLog::LogWarning(kLogPrefix + text); }

// A first id of NONE means that there are no narratives. An unknown id is logged but keeps its
// place as a null entry, so readers of the list must expect nulls.
std::vector<RowPtr<NarrativeDataEntry>> NarrativesOf(const std::vector<std::string>& ids) {
  std::vector<RowPtr<NarrativeDataEntry>> rows;
  if (ids.empty() || ids.front() == "NONE") return rows;
  for (const std::string& id : ids) {
    rows.push_back(Design().StaffTrainingEventNarrativesDataById.Get(id));
    if (!rows.back()) GameLog::Log("Narrative id doesn't exist: " + id);
  }
  return rows;
}

StaffAssignationType GetStaffAssignationType(const StaffTrainingEvent::MissionStatus& status) {
  return status.IsPassiveMission() ? StaffAssignationType::PassiveStaffTrainingEventMission
                                   : StaffAssignationType::StaffTrainingEventMission;
}

// These objectives count from zero, so what they measure is cleared when their mission first starts.
void ResetCounters(const Manager::Row& row, ProfileActiveMissionData& record) {
  // A real start time shows that the counters were cleared before. Clearing them again after a
  // restart would wipe out the player's progress.
  if (record.startedTime.Year() >= kEarliestStartYear) return;
  if (row.objectiveFamily == ObjectiveFamily::Statistics) {
    record.startedTime = TimeManager::Now();
    for (const auto item : {ConsumableType::EnergyNormal, ConsumableType::EnergySilver, ConsumableType::EnergyGold}) {
      Profile().GetConsumableDescriptor(item)->spent = 0;
    }
  } else if (row.objectiveFamily == ObjectiveFamily::CyclesPerDepartment) {
    record.startedTime = TimeManager::Now();
    // Clears the department of that name and the one with the BEACH_ prefix. A name that is no
    // DepartmentType is passed over.
    for (const std::string& name : {row.objectiveId, "BEACH_" + row.objectiveId}) {
      if (const auto type = EnumFromText<DepartmentType>(name)) Profile().CyclesStatistic.Set(*type, 0);
    }
  }
}

void Operate(const StaffTrainingEvent::MissionStatus& status) {
  const std::string& configId = status.missionData->objectiveMissionConfigId;
  const auto& rows = Design().OperationsForMissionsDataMap;
  // The config named by the row takes precedence; the mission's own id is the fallback, and only
  // if both fail is the surgery given up.
  const auto operations = rows.Get(configId, rows.Get(status.id));
  if (!operations) {
    return LogError("Critical error. Couldn't find operation config with id " + configId +
                    " (objective mission id) or " + status.id + " (event mission id).");
  }
  const auto model = EventCallsToAction::SurgeryFor(*status.GetMissionDataEntry(), *operations);
  model->missionTypeIdentifier = MissionType::StaffTrainingEvent;
  Scenes().LoadSceneAsync(model->sceneIndex, model);
}

void PlayNurseryLevel(const StaffTrainingEvent::MissionStatus& status) {
  const Manager::Row& row = *status.missionData;
  const bool isDone = status.IsInState(MissionStates::Completed) || status.IsKilled();
  // One playthrough is enough for a level to count. A score counts only once the mission is
  // completed or killed: with no playthroughs and a score of 120, the answer is false before that
  // and true afterwards.
  const auto hasMet = [isDone](const std::string& level) {
    return Profile().GetTimeManagementPlaythroughts(level) > 0 ||
           (isDone && Profile().GetTimeManagementScore(level) > 0);
  };
  const std::string& level = row.objectiveMissionConfigId.empty() ? row.id : row.objectiveMissionConfigId;
  EventCallsToAction::PlayNurseryLevel(row.id, level, row.difficulty, row.objectiveAmount, hasMet, kLogPrefix);
}

}  // namespace

// The surgery and hospital helpers work on the common mission fields, so the training row is
// copied into them. Each call builds a new entry, and changing it leaves the row untouched.
std::shared_ptr<MissionDataEntry> StaffTrainingEvent::MissionStatus::GetMissionDataEntry() const {
  const StaffTrainingEventMissionDataEntry& row = *missionData;
  const auto entry = std::make_shared<MissionDataEntry>(
      MissionDataEntry{{row.objectiveFamily, row.objectiveId, row.objectiveAmountType, row.objectiveAmountDirection,
                        row.objectiveAmount},
                       {row.staff, row.staffEnergyRequired, row.staffSkillRequired, row.staffSkillLevelRequired},
                       {row.missionRewardType, row.missionRewardAmount}});
  entry->entryid = row.id;
  entry->missiontitle = row.missionTitle;
  entry->missiondescription = row.missionDescription;
  entry->successdescription = row.successDescription;
  entry->narrativeids = row.startNarrative;
  entry->endnarrativeids = row.endNarrative;
  entry->eventtrackingid = row.eventTrackingId;
  entry->missiongraphic = row.missionGraphic;
  entry->difficulty = row.difficulty;
  entry->endnarrativesnippetid = "NONE";
  return entry;
}

Routine Manager::InitializeWhenReady() {
  co_await WaitUntil(
      [] { return StaffTrainingEventManager::Instance() && StaffTrainingEventManager::Instance()->IsInitialized; });
  StaffTrainingEventManager::Instance()->onEventBegin.Add(this, &Manager::StartProcessingEvent);
  StaffTrainingEventManager::Instance()->onEventEnd.Add(this, &Manager::StopProcessingEvent);
  // An event may have begun before the handlers were added, so the current one is taken up
  // directly.
  ReloadActiveEvents();
  IsInitialized = true;
}

// Stopping first removes the handler from the old event. Without that, taking up the same event
// again would add it a second time.
void Manager::ReloadActiveEvents() {
  StopProcessingEvent();
  if (const auto event = StaffTrainingEventManager::Instance()->currentEvent) StartProcessingEvent(event);
}

// Clears only the profile data, and does not save it. The live status is replaced at the next
// progress update, where the missing records make AddOrUpdateActiveEventMission build the mission
// afresh.
void Manager::ResetCurrentMissionProgress(const StaffTrainingEventStatus& event) {
  auto& record = *event.profileData;
  record.currentMissionId.reset();
  record.currentStepMissionState = MissionStates::Dormant;
  record.currentStepPassiveMissionState = PassiveMissionStates::Dormant;
  record.currentActiveMissionData = nullptr;
  record.currentPassiveMissionData = nullptr;
}

// Rebuilds the live status from the saved record without clearing that record.
void Manager::ResetMissions() {
  ReloadActiveEvents();
  SaveProfile();
}

void Manager::StartProcessingEvent(std::shared_ptr<StaffTrainingEventStatus> event) {
  _event = std::move(event);
  _event->onProgressUpdated.Add(this, &Manager::OnEventProgressUpdated);
  OnEventProgressUpdated();
}

void Manager::StopProcessingEvent() {
  if (_event) _event->onProgressUpdated.RemoveAll(this);
  _event = nullptr;
  RemoveActiveEventMission();
}

void Manager::OnEventProgressUpdated() {
  if (_event && _event->CanPlayCurrentMission()) {
    AddOrUpdateActiveEventMission();
  } else {
    RemoveActiveEventMission();
  }
}

void Manager::RemoveActiveEventMission() {
  // Has to come while _mission is still set. Otherwise ReleaseStaff would return early and leave
  // _isStaffBlocked true, and the next mission's staff would not be blocked.
  ReleaseStaff();
  _mission = nullptr;
}

// Brings the live status in line with the event: builds it if needed, steps past a mission already
// paid for, lists a dormant one, settles the staff and finally tests the objective. The row is
// used without a null test, so callers must have checked CanPlayCurrentMission.
void Manager::AddOrUpdateActiveEventMission() {
  const RowPtr<Row> row = _event->CurrentMissionData();
  const StaffTrainingEventProfileData& record = *_event->profileData;
  // Without a saved record the status is left over from an earlier turn of the same mission.
  if (!_mission || _mission->id != row->id || (!record.currentActiveMissionData && !record.currentPassiveMissionData)) {
    RemoveActiveEventMission();
    CreateMission(row);
  }
  // The game was closed between a claim's payout and the step forward.
  if (_mission->IsKilled() && !_event->IsOver()) return _event->CurrentMissionCompleted();
  if (_mission->IsDormant()) ListMission();
  // A mission that waits for its prize holds its staff too, also when it was just restored from
  // the profile. Repeated updates are harmless, as _isStaffBlocked lets only the first call
  // through.
  if (_mission->IsCompletedWaitPrize() || _mission->IsProcessing()) {
    BlockStaff();
  } else {
    ReleaseStaff();
  }
  // The objective may already be met by the time the mission is listed.
  CheckMissionsCompletion();
}

void Manager::CreateMission(const RowPtr<Row>& row) {
  StaffTrainingEventProfileData& record = *_event->profileData;
  const bool isTimed = row->objectiveFamily == ObjectiveFamily::TimedEvent;
  // A saved record of the matching kind marks the mission as resumed. The records must therefore
  // be cleared between missions, as ResetCurrentMissionProgress does, or a new mission would take
  // over the progress of the last one.
  const bool isResumed =
      isTimed ? record.currentPassiveMissionData != nullptr : record.currentActiveMissionData != nullptr;
  if (isTimed) {
    if (!isResumed) record.currentPassiveMissionData = std::make_shared<ProfileProcessingPassiveMissionData>();
    _mission = std::make_shared<StaffTrainingEvent::PassiveMissionStatus>();
    _mission->SetProfileMissionData(record.currentPassiveMissionData);
    // For a timed mission the objective amount is a length in minutes: 90 gives a cycle of an hour
    // and a half.
    _mission->SetCycleTime(TimeSpan::FromMinutes(row->objectiveAmount));
  } else {
    if (!isResumed) record.currentActiveMissionData = std::make_shared<ProfileActiveMissionData>();
    _mission = std::make_shared<StaffTrainingEvent::CommonMissionStatus>();
    _mission->SetProfileMissionData(record.currentActiveMissionData);
  }
  // The saved record carries the id as well, because rushPassiveMission compares it with the live
  // mission.
  _mission->id = _mission->ProfileMissionData()->id = row->id;
  _mission->eventId = _event->EventId();
  _mission->missionData = row;
  _mission->startNarratives = NarrativesOf(row->startNarrative);
  _mission->endNarratives = NarrativesOf(row->endNarrative);

  // What was paid for, or paid out, stays so after a restart.
  if (isResumed && (record.currentStepMissionState == MissionStates::CompletedWaitPrize ||
                    record.currentStepMissionState == MissionStates::Killed)) {
    _mission->SetBoth(record.currentStepMissionState, record.currentStepPassiveMissionState);
  } else if (isResumed) {
    // Only the state is restored. StartPassiveMission would set startTime to now and make a timed
    // mission wait all over again.
    _mission->SetState(PassiveMissionStates::Processing);
  } else if (isTimed) {
    // Comes last, because the start compares id and eventId with the current mission and blocks
    // the staff of _mission.
    StartPassiveMission(_mission);
  }
}

void Manager::ListMission() {
  // Done before SetStates, whose save then covers the cleared counters and the new start time.
  if (_mission->profileData) ResetCounters(*_mission->missionData, *_mission->profileData);
  SetStates(_mission, MissionStates::InList, PassiveMissionStates::InList);
  AnalyticsManager::GameMissionStarted(_mission->id, _mission->missionData->eventTrackingId, MissionType::Main,
                                       ObjectiveFamily::None, {});
}

// Keeps the status and the profile in step. Both kinds of state are written whichever kind the
// mission is, because CreateMission restores them as a pair.
void Manager::SetStates(const Status& status, MissionStates common, PassiveMissionStates passive) {
  status->SetBoth(common, passive);
  _event->profileData->currentStepMissionState = common;
  _event->profileData->currentStepPassiveMissionState = passive;
  SaveProfile();
}

// The flag pairs one Occupy with one Release, however often the progress updates call these two
// methods.
void Manager::BlockStaff() {
  if (!_mission || _isStaffBlocked) return;
  _isStaffBlocked = true;
  MissionStaff::Occupy(*_mission->ProfileMissionData(), GetStaffAssignationType(*_mission), ActiveHospital());
}

void Manager::ReleaseStaff() {
  if (!_mission || !_isStaffBlocked) return;
  _isStaffBlocked = false;
  MissionStaff::Release(*_mission->ProfileMissionData(), GetStaffAssignationType(*_mission), ActiveHospital());
}

Manager::Status Manager::GetCurrentMissionStatus(const std::string& eventId) const {
  return _mission && _mission->eventId == eventId ? _mission : nullptr;
}

std::vector<Manager::Status> Manager::GetActiveMissions() const {
  return _mission ? std::vector{_mission} : std::vector<Status>();
}

Manager::Status Manager::GetMissionStatus(const std::string& eventId, const std::string& missionId) const {
  return _mission && _mission->id == missionId ? GetCurrentMissionStatus(eventId) : nullptr;
}

// Only a timed mission can match. PassiveMissionManager tells whether the staff member is assigned
// at all, and the record then tells whether it is to this mission.
Manager::Status Manager::GetMissionStatusForStaff(int staffId) const {
  if (!_mission || !_mission->IsPassiveMission() ||
      !PassiveMissionManager::Instance()->isStaffAssignedToPassiveMission(staffId))
    return nullptr;
  return Holds(_mission->ProfileMissionData()->staffIds, staffId) ? _mission : nullptr;
}

RowPtr<Manager::Row> Manager::GetEventMissionDataOfStaff(int staffId) const {
  const Status status = GetMissionStatusForStaff(staffId);
  return status ? status->missionData : nullptr;
}

bool Manager::MissionIsActiveAndIncomplete(const std::string& eventId, const std::string& missionId) const {
  const Status status = GetMissionStatus(eventId, missionId);
  return status && !status->IsFinished();
}

CallToActionType Manager::GetCallToActionType(const Row& row) {
  return MissionManager::getCallToActionType(row.objectiveFamily, row.objectiveId, row.objectiveAmountDirection);
}

// The event hospital's constant is resolved through the current mission event, and any other id is
// used as it stands. A row without an id takes the event hospital while its view is found, or else
// the active hospital. The answer may be empty.
std::string Manager::GetHospitalId(const Row& row) {
  if (row.hospitalId == Constants::EVENT_HOSPITAL_ID) return StaffTrainingEventUtilities::TryGetEventHospitalId();
  if (!row.hospitalId.empty()) return row.hospitalId;
  if (StaffTrainingEventUtilities::TryGetEventHospitalViewController())
    return StaffTrainingEventUtilities::TryGetEventHospitalId();
  const auto active = ActiveHospital();
  return active ? active->hospitalId : "";
}

// A row without a hospital id may get null silently, while a named hospital that can't be found is
// also logged.
Ref<HospitalMainViewController> Manager::GetHospitalViewController(const Row& row) {
  if (row.hospitalId.empty()) return StaffTrainingEventUtilities::TryGetActiveHospitalViewController();
  const bool isEventHospital = row.hospitalId == Constants::EVENT_HOSPITAL_ID;
  const auto view = isEventHospital ? StaffTrainingEventUtilities::TryGetEventHospitalViewController()
                                    : HospitalPresenter::RunningHospitals().Get(row.hospitalId);
  if (!view)
    LogError(isEventHospital ? "Event hospital is currently unavailable!"
                             : "Invalid hospital id " + row.hospitalId + ".");
  return view;
}

Ref<HospitalMainViewController> Manager::GetHospitalViewController(const Status& status) {
  return GetHospitalViewController(*status->missionData);
}

Ref<HospitalMainViewController> Manager::GetHospitalViewController(const std::string& eventId,
                                                                   const std::string& missionId) const {
  const Status status = GetMissionStatus(eventId, missionId);
  return status ? GetHospitalViewController(status) : nullptr;
}

// A dormant mission gives 0 and a finished one 1, whatever the record says. A status without
// profileData stays at 0 until it is finished.
float Manager::getProgress(const Status& status) {
  if (!status || status->IsDormant()) return 0;
  if (status->IsFinished()) return 1;
  const int amount = status->missionData->objectiveAmount;
  return status->profileData ? Fraction(status->profileData->objectiveProgress, amount) : 0;
}

std::string Manager::getProgressText(const Status& status) {
  if (!status) return "0/0";
  const int amount = status->missionData->objectiveAmount;
  // Progress is read only in the InList state. With an amount of 5 and a progress of 3, the text
  // is 3/5 while listed, 5/5 when finished and 0/5 otherwise.
  const int progress = status->IsInState(MissionStates::InList) ? status->profileData->objectiveProgress : 0;
  return fmt::format("{}/{}", status->IsFinished() ? amount : progress, amount);
}

// Processing missions are left to updatePassiveMissionData. True means that the objective was
// found to be met by this call; a mission finished earlier gives false.
bool Manager::CheckMissionsCompletion() {
  const Status status = _mission;
  if (!status || status->IsFinished() || status->IsProcessing()) return false;
  const Row& row = *status->missionData;
  bool save = false;
  bool isMet = false;
  if (const auto timed = status->PassiveRecord()) {
    // The last moment counts: a cycle of 60 minutes begun at 10:00 is met at 11:00 sharp.
    isMet = TimeManager::Now() - timed->startTime >= status->CycleTime();
  } else {
    const std::string& measured = row.objectiveFamily == ObjectiveFamily::TimeManagement ? row.id : row.objectiveId;
    isMet = MissionManager::Instance()->checkCompletition(
        row.id, std::nullopt, row.objectiveFamily, measured, row.objectiveAmountType, row.objectiveAmountDirection,
        row.objectiveAmount, status->profileData->initialAmount, status->profileData->objectiveProgress, save);
  }
  if (isMet) CompleteListMission(status);
  // Stands apart from isMet, because the check may ask for a save while the objective is still
  // open.
  if (save) SaveProfile();
  return isMet;
}

// Callers may hold a status after the event has moved on, and such a mismatch is answered with a
// silent false. An event without any current mission is logged as well.
bool Manager::IsCurrentMission(const StaffTrainingEvent::MissionStatus& status) const {
  if (!_event || _event->EventId() != status.eventId) return false;
  const auto current = _event->CurrentMissionData();
  if (!current)
    LogError("Can't complete current mission. Any mission is not currently available for event " + status.eventId);
  return current && current->id == status.id;
}

// Objectives, timers, rushes and donations all finish a mission through here. Nothing is paid yet:
// the staff stay blocked, and the mission waits for its claim.
void Manager::CompleteListMission(const Status& status) {
  if (!IsCurrentMission(*status)) return;
  if (!_event->CanPlayCurrentMission())
    return LogError("This should not happen. Can't play mission " + status->id + " for event " + status->eventId);
  if (status->IsCompletedWaitPrize()) return LogWarning("Mission is already completed.");
  if (status->IsKilled()) return LogError("Mission is killed.");
  BlockStaff();
  SetStates(status, MissionStates::CompletedWaitPrize, PassiveMissionStates::CompletedWaitPrize);
}

void Manager::ClaimMissionReward(Status status) {
  if (status->IsCompletedWaitPrize()) CloseListMission(status);
}

// The status is taken by value so that it outlives _mission, which may be replaced while
// CurrentMissionCompleted runs.
void Manager::CloseListMission(Status status) {
  if (status->IsKilled()) return LogWarning("Mission is already closed.");
  if (!IsCurrentMission(*status)) return;
  const Row& row = *status->missionData;
  AnalyticsManager::GameMissionClaim(row.id, row.eventTrackingId, GroupType::StaffTrainingEvent, row.missionRewardType,
                                     row.missionRewardAmount, MissionType::StaffTrainingEvent, true,
                                     row.objectiveFamily, row.objectiveId);
  MissionManager::Instance()->giveRewards(
      row.missionRewardType, row.missionRewardAmount, status->ProfileMissionData()->totalStaffSkillBonusFactor,
      Format("staffTrainingEventMission_{0}", row.id), StaffTrainingEvent::Constants::REASON_EVENT_MISSION_REWARD);
  // Has to precede the step forward, since ReleaseStaff works on _mission, which may be the next
  // mission by then.
  ReleaseStaff();
  // Killed is saved after the payout and before the step forward. If the game stops in between,
  // AddOrUpdateActiveEventMission finds the killed mission and moves on without paying again.
  SetStates(status, MissionStates::Killed, PassiveMissionStates::Killed);
  _event->CurrentMissionCompleted();
}

// Reached from CreateMission for a new timed mission and from the player's call to action. If a
// precondition fails, the status and its start time stay as they were.
void Manager::StartPassiveMission(const Status& status) {
  if (!IsServerTimeKnown()) return LogError("Current server time is unknown.");
  if (!_event || !_event->CanPlayCurrentMission() || !IsCurrentMission(*status) || !status->PassiveRecord()) return;
  status->SetState(PassiveMissionStates::Processing);
  status->PassiveRecord()->startTime = TimeManager::Now();
  BlockStaff();
  // Written directly, because SetStates would change the common state too.
  _event->profileData->currentStepPassiveMissionState = PassiveMissionStates::Processing;
  _event->profileData->currentMissionId = status->id;
  Profile().changeMissionState(status->eventId, status->id, *status);
  _event->SaveData();
}

// Finishes a timed mission from the same reading that fills the caller's two times, so asking for
// the remaining time can change the mission's state.
void Manager::updatePassiveMissionData(const Status& status, TimeSpan& timePassed, TimeSpan& timeTotal) {
  if (status->ReadTimes(timePassed, timeTotal)) CompleteListMission(status);
}

// Finishes the mission whatever time is left. No price is charged here, so that is up to the
// caller.
void Manager::rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record) {
  if (!_mission || _mission->id != record->id)
    return LogError("Can't find active mission status for mission " + record->id + ".");
  CompleteListMission(_mission);
}

bool Manager::UseEnergyForMission(const Status& status) {
  const bool spent = MissionStaff::SpendEnergy(*status->ProfileMissionData(), status->missionData->staffEnergyRequired,
                                               GetHospitalId(*status->missionData));
  // Saves even when SpendEnergy answers false.
  SaveProfile();
  return spent;
}

void Manager::TriggerCallToActionMethod(CallToActionType type, Status status, bool fromNarrative) {
  const Row& row = *status->missionData;
  switch (type) {
    case CallToActionType::Operate: return Operate(*status);
    case CallToActionType::Manage: return GuideToHospital(*status->GetMissionDataEntry());
    case CallToActionType::Donation:
      // Only the current mission can take a donation, and only while listed, so a repeated call
      // after completion takes nothing.
      if (status != _mission || !status->IsInList()) return;
      if (MissionManager::Instance()->donationCallToAction(row.objectiveId, row.objectiveAmount, row.id))
        CompleteListMission(status);
      return;
    case CallToActionType::TimedEvent: return StartPassiveMission(status);
    case CallToActionType::TimeManagement: return PlayNurseryLevel(*status);
    default: return MissionManager::Instance()->TriggerCallToActionMethod(type, fromNarrative, row.objectiveId);
  }
}

void Manager::EnqueuePopup(std::shared_ptr<PopUpModel> model, int priority) {
  // While an info popup is queued, a further popup is dropped whatever its priority.
  if (IsEventInfoPopupQueued()) return GameLog::LogWarning("Info popup already in queue.");
  _queuedPopups.Add(std::move(model), priority);
}

// The popup is queued before the event world is left, so it is already waiting when OnQueuedPopup
// is called. That call is made even if the objective has no popup.
void Manager::GuideToHospital(const ObjectiveFields& objective) {
  if (const auto popUp = EventCallsToAction::InfoPopUpFor(objective, true)) EnqueuePopup(popUp, IntuitiveMissionInfo);
  if (Events().IsInEventWorld) Events().ChangeGameWorld(true, true);
  OnQueuedPopup();
}

}  // namespace game
