/*
 * Takes timed missions from Dormant through InList, Processing and CompletedWaitPrize to Killed.
 * passiveMissionStatus holds the state of every mission, while the profile's ListPassiveMissions
 * holds a record with staff, room and start time for those listed; the two are joined by mission
 * id. startPassiveMissionData has to run first, since the other methods look missions up in the
 * map it fills. After that checkForActivation fills the lists, startPassiveMission takes a room
 * and staff, the time checks or a rush complete the mission, and giveListMissionReward frees what
 * it held, pays out and lets new missions in. _usedRooms keeps two missions from sharing a
 * department.
 */
#include "game/missions/passive/passive_mission_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

using namespace mission_support;

namespace {

using State = PassiveMissionStates;

// Joins a design row with the player's saved progress. Only the state comes from the profile;
// narratives, condition and duration are resolved from design data on each start.
std::shared_ptr<PassiveMissionStatus> MakeStatus(const std::string& id, const RowPtr<PassiveMissionEntry>& row) {
  const auto status = std::make_shared<PassiveMissionStatus>();
  status->id = id;
  // A mission with no saved entry keeps the state a new status starts with.
  if (const auto saved = Profile().PassiveMissionStates.Get(id))
    status->passiveMissionState = saved->passiveMissionState;
  status->passiveMissionData = row;
  status->startNarratives = ResolveRows(row->startnarrative, Design().NarrativeDataMap, "Narrative id doesn't exist: ");
  status->endNarratives = ResolveRows(row->endnarrative, Design().NarrativeDataMap, "Narrative id doesn't exist: ");
  // The condition stays null when the row names none or names an unknown one. Later code has to
  // allow for that, as addOneMissionToList and killMissionsBeforeEpisode do.
  if (!row->conditionid.empty()) {
    status->missionCondition = Design().ConditionsDataMap.Get(row->conditionid);
    if (!status->missionCondition) GameLog::LogError("Condition id doesn't exist: " + row->conditionid);
  }
  // The row gives its time in minutes.
  status->cycleTime = TimeSpan::FromMinutes(row->time);
  return status;
}

// An event's hospital lists missions while the event runs, and any other while it is shown.
bool IsListingMissions(const HospitalDataEntry& hospital) {
  if (!hospital.iseventhospital) {
    // With no hospital on screen the view is null, and no ordinary hospital lists missions.
    const View shown = ActiveHospital();
    return shown && shown->hospitalId == hospital.hospitalid;
  }
  const auto events = MissionEventManager::Instance();
  return events->IsAnyEventActive() && events->CurrentEvent && events->CurrentEvent->status->Id == hospital.eventid;
}

// Finds finished departments of the mission's type in its hospital, with minLevel included.
// Whether a department is occupied is not looked at here; getEmptyDepartment filters that.
std::vector<std::shared_ptr<ProfileDepartmentData>> BuiltDepartmentsFor(const PassiveMissionEntry& row, int minLevel) {
  return Where(Profile().GetDepartmentsbyHospital(row.availableinhospitalid), [&](const auto& department) {
    return !department->IsUnderConstruction() && department->Type == row.departmenttype &&
           department->Level >= minLevel;
  });
}

}  // namespace

// maxListMissions is the cap per hospital that checkForActivation fills up to.
void PassiveMissionManager::Describe(Fields& fields) { FIELDS(fields, maxListMissions); }

void PassiveMissionManager::startPassiveMissionData() {
  for (const auto& [id, row] : Design().PassiveMissionDataMap)
    passiveMissionStatus.Add(row->entryid, MakeStatus(id, row));
  // This must follow the loop, because it hands over the completed map.
  Profile().saveNewPassiveMissionData(passiveMissionStatus);

  for (const Record& record : Reversed(Profile().ListPassiveMissions)) {
    // Records whose mission has left the design data or was already claimed are dropped. Those
    // under way get their room and staff marked as taken again; without that, getEmptyDepartment
    // could hand out an occupied room after a restart.
    const Status status = passiveMissionStatus.Get(record->id);
    if (!status || status->passiveMissionState == State::Killed) {
      std::erase(Profile().ListPassiveMissions, record);
      SaveProfile();
    } else if (status->IsUnderWay()) {
      _usedRooms.GetOrAdd(status->passiveMissionData->availableinhospitalid).insert(record->roomNumber);
      MissionStaff::MarkBusy(*record, StaffAssignationType::PassiveMission, false);
    }
  }
}

void PassiveMissionManager::onInitHospitalController(Ref<HospitalMainViewController> controller) {
  // The controller is kept because later changes to the mission count and ready-to-claim notices
  // are shown through it.
  hospitalController = controller;
  for (const Record& record : GetInListMissions(controller->hospitalId)) {
    // GetInListMissions returns only records that have a status, so At finds one. Room number 0
    // means no department was assigned, and there is nothing to show in the view.
    if (passiveMissionStatus.At(record->id)->IsUnderWay() && record->roomNumber != 0) {
      controller->startPassiveMission(record);
    }
  }
}

// Sets the state in memory first and then passes the status to the profile, which is where
// MakeStatus reads it back on the next start. A state set without this call would not reach the
// profile.
void PassiveMissionManager::changeState(PassiveMissionStatus& status, PassiveMissionStates state) {
  status.passiveMissionState = state;
  Profile().changePassiveMissionState(status.id, status);
}

// ---- Listing

bool PassiveMissionManager::checkForActivation() {
  bool added = false;
  for (const auto& [key, hospital] : Design().HospitalEntriesData) {
    if (!IsListingMissions(*hospital)) continue;
    // The list is counted anew on each round, because addOneMissionToList appends to it. Running
    // and unclaimed missions keep their slots: with a cap of 3 and one mission running, at most
    // two are added. Filling stops early when no mission qualifies.
    const std::string& id = hospital->hospitalid;
    while (std::ssize(GetInListMissions(id)) < maxListMissions && addOneMissionToList(id)) added = true;
  }
  return added;
}

// Lists one mission for the hospital, or returns false if none qualifies. Candidates are the
// hospital's current episode missions plus those whose condition belongs to no episode.
bool PassiveMissionManager::addOneMissionToList(const std::string& hospitalId) {
  // This is a copy, so the filtering below leaves currentEpisodeMissions untouched.
  std::vector<Status> waiting = currentEpisodeMissions.Get(hospitalId);
  for (const auto& [id, status] : passiveMissionStatus) {
    // Episodes of 0 or less mean outside any episode. A mission without a condition is not picked
    // up here.
    const bool isOutsideEpisodes = status->missionCondition && status->missionCondition->containerepisode <= 0;
    if (isOutsideEpisodes && status->passiveMissionData->availableinhospitalid == hospitalId) waiting.push_back(status);
  }
  // The state is tested first, so conditions are evaluated only for dormant missions.
  // checkCondition rejects a null condition, which is why the selection below can dereference
  // missionCondition.
  std::erase_if(waiting, [&](const Status& status) {
    return status->passiveMissionState != State::Dormant ||
           !MissionManager::Instance()->checkCondition(status->id, hospitalId, status->missionCondition);
  });
  // max_element on an empty list would return the end iterator, which must not be dereferenced.
  if (waiting.empty()) return false;

  // The furthest narrative thread wins. Among equals the first is taken: threads 4, 9 and 9 yield
  // the first 9, so an episode mission beats an outside one on a tie.
  const Status latest = *std::ranges::max_element(
      waiting, {}, [](const Status& status) { return status->missionCondition->mainnarrativethread; });
  // Leaving Dormant here keeps the next round of checkForActivation from choosing the same mission
  // again.
  changeState(*latest, State::InList);
  const auto record = std::make_shared<ProfileProcessingPassiveMissionData>();
  // Only the id is set now; startPassiveMission fills in the start time and room.
  record->id = latest->id;
  Profile().ListPassiveMissions.push_back(record);
  ShowMissionCount(hospitalController);
  AnalyticsManager::GameMissionStarted(latest->id, latest->passiveMissionData->eventtrackingid,
                                       AnalyticsManager::MissionTypeIdentifier::Main, ObjectiveFamily::None, {});
  return true;
}

bool PassiveMissionManager::isMissionInList(const std::string& id) const {
  return FindRecord(Profile().ListPassiveMissions, id) != nullptr;
}

std::vector<PassiveMissionManager::Record> PassiveMissionManager::GetInListMissions(
    const std::string& hospitalId) const {
  // Matches on hospital alone, so running and completed missions are included until they are
  // claimed. Records without a status are skipped.
  return Where(Profile().ListPassiveMissions, [&](const Record& record) {
    const Status status = passiveMissionStatus.Get(record->id);
    return status && status->passiveMissionData->availableinhospitalid == hospitalId;
  });
}

int PassiveMissionManager::missionsReadyToClaim(const std::string& hospitalId) const {
  return CountIf(GetInListMissions(hospitalId), [this](const Record& record) {
    return passiveMissionStatus.At(record->id)->passiveMissionState == State::CompletedWaitPrize;
  });
}

// ---- Requirements

// The free department of the lowest level that will do.
std::shared_ptr<ProfileDepartmentData> PassiveMissionManager::getEmptyDepartment(
    const PassiveMissionEntry& data) const {
  const std::set<int> used = _usedRooms.Get(data.availableinhospitalid);
  const auto free = Where(BuiltDepartmentsFor(data, data.mindepartmentlevel),
                          [&](const auto& department) { return !used.contains(department->RoomNumber); });
  if (free.empty()) return nullptr;
  // With a minimum level of 3 and free departments at 3 and 5, the one at 3 is used, which leaves
  // the better one for a mission that needs it.
  return *std::ranges::min_element(free, {}, [](const auto& department) { return department->Level; });
}

bool PassiveMissionManager::HasDepartmentOfRequiredType(const PassiveMissionEntry& data) {
  // A minimum of 0 drops the mission's own level demand. Like the next method, this can be true
  // while all matching rooms are in use.
  return !BuiltDepartmentsFor(data, 0).empty();
}

bool PassiveMissionManager::HasDepartmentOfRequiredTypeAndLevel(const PassiveMissionEntry& data) {
  return !BuiltDepartmentsFor(data, data.mindepartmentlevel).empty();
}

// Judges the staff ids already stored in the record, so they must be chosen before this is asked.
// An unknown mission gives false.
bool PassiveMissionManager::hasStaff(const ProfileProcessingPassiveMissionData& record) const {
  const Status status = passiveMissionStatus.Get(record.id);
  if (!status) return false;
  const PassiveMissionEntry& row = *status->passiveMissionData;
  return MissionManager::hasStaffAndEnergy(record.staffIds, row.staff, row.staffenergyrequired, row.staffskillrequired,
                                           row.staffskilllevelrequired);
}

bool PassiveMissionManager::canStartPassiveMission(const ProfileProcessingPassiveMissionData& missionData) const {
  // The order matters: hasStaff is false for an unknown id, so At is reached only when a status
  // exists.
  return hasStaff(missionData) && hasEmptyDepartment(*passiveMissionStatus.At(missionData.id)->passiveMissionData);
}

// Active here means listed with staff that meet the requirements; the mission's state is not
// consulted.
bool PassiveMissionManager::isMissionActive(const std::string& id) const {
  const Record record = FindRecord(Profile().ListPassiveMissions, id);
  return record && hasStaff(*record);
}

bool PassiveMissionManager::isMissionBlockedByPlayerLevel(const PassiveMissionStatus& missionStatus) const {
  // The required level itself is enough: with 10 required, level 9 is blocked and level 10 is not.
  return PlayerLevel() < missionStatus.passiveMissionData->playerlevelrequired;
}

// ---- Running

void PassiveMissionManager::startPassiveMission(Record missionData) {
  if (!hasStaff(*missionData)) {
    GameLog::LogWarning("trying to start passive mission without meeting the staff or energy conditions");
    return;
  }
  PassiveMissionStatus& status = *passiveMissionStatus.At(missionData->id);
  // A repeated start ends here, so energy is not spent twice and no second room is taken.
  if (status.passiveMissionState != State::InList) return;
  const PassiveMissionEntry& row = *status.passiveMissionData;
  // The room is found before anything changes, so a failed start leaves the mission in the list as
  // it was.
  const auto department = getEmptyDepartment(row);
  if (!department) {
    GameLog::LogWarning("trying to start passive mission without meeting the department conditions");
    return;
  }

  changeState(status, State::Processing);
  // Start time and room are set before the view is told, because the view is handed this same
  // record.
  missionData->startTime = TimeManager::Now();
  missionData->roomNumber = department->RoomNumber;
  const View view = HospitalPresenter::GetHospital(row.availableinhospitalid);
  // The hospital may have no view at the moment. The mission starts all the same, and
  // onInitHospitalController shows it once that hospital is opened.
  if (view) view->startPassiveMission(missionData);
  _usedRooms.GetOrAdd(row.availableinhospitalid).insert(department->RoomNumber);
  MissionStaff::SpendEnergy(*missionData, row.staffenergyrequired, row.availableinhospitalid);
  MissionStaff::Occupy(*missionData, StaffAssignationType::PassiveMission, view, false);
  // Saved last, after state, room, energy and staff have all been changed.
  SaveProfile();
}

// Shared ending for the timer, a rush and the forced completion. Nothing is paid here; the reward
// waits for giveListMissionReward.
void PassiveMissionManager::complete(PassiveMissionStatus& status) {
  changeState(status, State::CompletedWaitPrize);
  ReportAchievement(status.id);
}

// Reports elapsed and total time through the two references and completes the mission when its
// time is up. An unknown mission yields zero for both.
void PassiveMissionManager::updatePassiveMissionData(Record passiveMission, TimeSpan& timePassed, TimeSpan& timeTotal) {
  timePassed = timeTotal = TimeSpan::Zero();
  const Status status = passiveMissionStatus.Get(passiveMission->id);
  if (!status) return;
  const double seconds = status->cycleTime.TotalSeconds();
  // The staff bonus shortens the run by a fraction: 60 minutes are 3600 seconds, and a factor of
  // 0.25 leaves 2700.
  timeTotal = TimeSpan::FromSeconds(seconds - seconds * passiveMission->totalEmpathySkillBonusFactor);
  if (status->passiveMissionState == State::Processing) {
    timePassed = TimeManager::Now() - passiveMission->startTime;
    if (timePassed < timeTotal) return;
    complete(*status);
    ShowReadyToClaim(hospitalController);
  }
  // complete has changed the state by now, so a mission that just finished also lands here and
  // elapsed time is capped: 2750 seconds out of 2700 is reported as 2700. A mission not yet
  // started reports zero elapsed.
  if (status->passiveMissionState == State::CompletedWaitPrize) timePassed = timeTotal;
}

bool PassiveMissionManager::checkMissionsCompletion() {
  bool completed = false;
  for (const Record& record : Reversed(Profile().ListPassiveMissions)) {
    const Status status = passiveMissionStatus.Get(record->id);
    // Only running missions can finish by time, and those above the player's level are passed
    // over.
    if (!status || status->passiveMissionState != State::Processing || isMissionBlockedByPlayerLevel(*status)) continue;
    if ((TimeManager::Now() - record->startTime).TotalMinutes() < status->passiveMissionData->time) continue;
    complete(*status);
    completed = true;
  }
  return completed;
}

// The last two parameters are ignored, so no currency is taken here.
void PassiveMissionManager::rushPassiveMission(Record passiveMission, int, CurrencyTypes) {
  const Status status = passiveMissionStatus.Get(passiveMission->id);
  // A claimed mission must stay Killed; completing it would put it back to waiting for its prize.
  if (!status || status->passiveMissionState == State::Killed) return;
  if (status->passiveMissionState == State::CompletedWaitPrize) {
    GameLog::LogError("Trying to rush completed passive mission");
  }
  complete(*status);
}

void PassiveMissionManager::giveListMissionReward(Record missionData) {
  const Status status = passiveMissionStatus.Get(missionData->id);
  // The record must still be in the list. Because it is erased before the payout, claiming the
  // same record twice pays only once.
  if (!status || !Holds(Profile().ListPassiveMissions, missionData)) return;
  const PassiveMissionEntry& row = *status->passiveMissionData;
  const View view = HospitalPresenter::GetHospital(row.availableinhospitalid);
  // A mission completed without ever being started has no room, so there is no view to end and no
  // department to free.
  if (missionData->roomNumber != 0) {
    if (view) view->endPassiveMission(missionData);
    _usedRooms.GetOrAdd(row.availableinhospitalid).erase(missionData->roomNumber);
  }
  MissionStaff::Release(*missionData, StaffAssignationType::PassiveMission, view);
  // missionData is the method's own shared pointer, so the record outlives its removal and its
  // bonus factor can still be read for the reward.
  std::erase(Profile().ListPassiveMissions, missionData);
  ShowMissionCount(hospitalController);

  const auto story = MissionManager::Instance();
  story->giveRewards(row.rewardstype, row.rewardsamount, missionData->totalStaffSkillBonusFactor, status->id,
                     Constants::REASON_REWARD_MISSION);
  // Killed is the state that start conditions accept as succeeded, so it has to be set before the
  // activation calls below.
  changeState(*status, State::Killed);
  AnalyticsManager::GamePassiveClaim(row.entryid, row.eventtrackingid, row.rewardstype, row.rewardsamount);
  SaveProfile();

  story->updateSeasonEpisodeProgress();
  // The erased record has freed a slot and the mission now counts as succeeded, so missions that
  // were waiting for either can be listed.
  checkForActivation();
  story->checkNewMissionsActivation(true);
  DisasterManager::Instance()->RefreshDisasterState(row.availableinhospitalid);
  ProgressiveMissionManager::Instance()->CheckNewMissionsActivation();
}

// ---- Queries

bool PassiveMissionManager::isEpisodePieceMission(const RowPtr<PassiveMissionEntry>& missionData) {
  // A null row gives false.
  return missionData && Holds(missionData->rewardstype, "EpisodePiece");
}

bool PassiveMissionManager::isStaffAssignedToPassiveMission(int staffId) {
  using enum StaffAssignationType;
  const auto& busy = *UsedStaffManager::Instance();
  return busy.IsBusy(staffId, PassiveMission) || busy.IsBusy(staffId, PassiveEventMission) ||
         busy.IsBusy(staffId, PassiveStaffTrainingEventMission);
}

// Returns null when the staff member is not busy with a passive mission, when no listed record
// names them, or when the record's mission has no status.
RowPtr<PassiveMissionEntry> PassiveMissionManager::getPassiveMissionDataOfStaff(int staffId) const {
  if (!isStaffAssignedToPassiveMission(staffId)) return nullptr;
  const Record record = FindRecordOfStaff(Profile().ListPassiveMissions, staffId);
  const Status status = record ? passiveMissionStatus.Get(record->id) : nullptr;
  return status ? status->passiveMissionData : nullptr;
}

// ---- Development tools

void PassiveMissionManager::forceCompleteListMission(const std::string& missionId) {
  // Being listed is required because claiming the reward needs a record in the list.
  if (const Status status = passiveMissionStatus.Get(missionId); status && isMissionInList(missionId))
    complete(*status);
}

// Marks missions as claimed without paying anything, so conditions that need them succeeded will
// pass. Unknown ids are skipped, and a mission that is InList is refused with a warning.
void PassiveMissionManager::killMissions(const std::vector<std::string>& listToKill) {
  for (const std::string& id : UpToNone(listToKill)) {
    const Status status = passiveMissionStatus.Get(id);
    if (!status) continue;
    if (status->passiveMissionState == State::InList) {
      GameLog::LogWarning("Can't kill mission in the active list");
    } else {
      changeState(*status, State::Killed);
    }
  }
}

void PassiveMissionManager::killMissionsBeforeEpisode(int episode) {
  for (const auto& [id, status] : passiveMissionStatus) {
    // Here -1 marks a mission without a condition, which the test below spares. For episode 3,
    // missions of episodes 0, 1 and 2 are killed and those of 3 stay.
    const int own = status->missionCondition ? status->missionCondition->containerepisode : -1;
    // killMissions changes statuses but neither adds nor removes map entries, so the loop over the
    // map stays valid.
    if (own >= 0 && own < episode) killMissions({id});
  }
}

void PassiveMissionManager::resetMissionData() {
  // States are set directly rather than through changeState, because the next line hands the whole
  // map to the profile at once.
  for (const auto& [id, status] : passiveMissionStatus) status->passiveMissionState = State::Dormant;
  Profile().saveOverridePassiveMissionData(passiveMissionStatus);
  Profile().ResetMainNarrativeThread();
  Profile().ListPassiveMissions.clear();
}

}  // namespace game
