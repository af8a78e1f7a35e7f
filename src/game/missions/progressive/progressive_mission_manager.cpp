/*
 * Runs timed missions that unlock one after another in each hospital. A mission goes from Dormant
 * to InList, then to CompletedWaitPrize or FailedWaitDismiss, and ends as Completed or Failed once
 * the player claims or dismisses it. StartMissionData must come first, since it fills
 * missionStatus, on which the other methods rely. The state is held in missionStatus, in the
 * profile's saved states and in the listed record, and ChangeMissionStatusState keeps the three
 * alike. Activation fills free places in the list, the completion check settles running missions,
 * and EndMission removes the record and saves.
 */
#include "game/missions/progressive/progressive_mission_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

using namespace mission_support;

namespace {

using State = ProgressiveMissionStates;

// Returns the profile's own list by reference, so adding or erasing here changes what gets saved.
std::vector<ProgressiveMissionManager::Record>& Listed() { return Profile().ListProgressiveMissions; }

// The state is copied from the status, so set that first. The returned reference points to the
// record and not into the vector, and stays valid when the vector grows.
ProfileActiveProgressiveMissionData& AddRecord(const ProgressiveMissionStatus& status) {
  auto& record = *Listed().emplace_back(std::make_shared<ProfileActiveProgressiveMissionData>());
  record.id = status.id;
  record.missionState = status.missionState;
  return record;
}

}  // namespace

void ProgressiveMissionManager::Describe(Fields& fields) { FIELDS(fields, maxListMissions); }

// Design rows decide which missions exist; the profile only supplies their state, and a mission
// without a saved one starts as Dormant. Saved states whose row is gone are not loaded.
void ProgressiveMissionManager::StartMissionData() {
  for (const auto& [id, row] : Design().ProgressiveMissionsDataMap) {
    const auto saved = Profile().ProgressiveMissionStates.Get(id);
    const ProgressiveMissionStatus status{id, saved ? saved->missionState : State::Dormant, row};
    if (missionStatus.Add(id, std::make_shared<ProgressiveMissionStatus>(status))) continue;
    GameLog::LogError("[MissionManager] startMissionData(): Could not add missionData " + id +
                      " since id already exists");
  }
  Profile().SaveNewProgressiveMissionData(missionStatus);
  // A reward that waits must stay claimable even if its record was lost.
  for (const auto& [id, status] : missionStatus) {
    // Such a record gets no start time or baseline. It needs none, because the completion check
    // passes over states other than InList. The FindRecord test prevents a second record for the
    // same mission.
    if (status->missionState == State::CompletedWaitPrize && !FindRecord(Listed(), id)) AddRecord(*status);
  }
  // Needs the finished map and list. A mission whose time ran out while the game was closed fails
  // here, before the list is filled again.
  CheckMissionsCompletion(false);
  HospitalPresenter::OnHospitalActivated().AddUnique(this, &ProgressiveMissionManager::CheckNewMissionsActivation);
}

// Status map, list and saved states go together: a record left without its status would be skipped
// by the queries and could not be claimed. StartMissionData has to run again before new missions
// can be listed.
void ProgressiveMissionManager::ResetMissions() {
  missionStatus.Clear();
  Listed().clear();
  Profile().ProgressiveMissionStates.Clear();
}

void ProgressiveMissionManager::ChangeMissionStatusState(ProgressiveMissionStatus& status,
                                                         ProgressiveMissionStates state) {
  status.missionState = state;
  Profile().ChangeProgressiveMissionState(status.id, status);
  // A missing record is normal when a Dormant mission is being listed, since its record is added
  // just after this call.
  if (const Record record = FindRecord(Listed(), status.id)) record->missionState = state;
}

// ---- Listing

bool ProgressiveMissionManager::CheckNewMissionsActivation() {
  // With no hospital on screen, the one opened last is used.
  const View shown = ActiveHospital();
  const std::string hospitalId = shown ? shown->hospitalId : Profile().LatestHospitalOpened;
  if (HospitalHelper::IsEventHospital(hospitalId)) return false;
  const int listed = static_cast<int>(GetInListMissions(hospitalId).size());
  GameLog::LogFormat("Progressive missions in list: {0} for hospital {1} (max {2})", listed, hospitalId,
                     maxListMissions);
  // Records that wait for a claim or a dismissal still take up a place. With a maximum of 2 and
  // one such record, one mission is added, count goes from 1 to 2, and the answer is true. A list
  // that is already full gives false.
  int count = listed;
  while (count < maxListMissions && AddOneMissionToList(hospitalId)) ++count;
  return count > listed;
}

// Goes through the missions in map order and looks only at the first Dormant one of this hospital:
// it is listed if its requirements are met, and otherwise nothing is.
bool ProgressiveMissionManager::AddOneMissionToList(const std::string& hospitalId) {
  for (const auto& [id, status] : missionStatus) {
    const ProgressiveMissionDataEntry& row = *status->missionData;
    if (row.availableinhospitalid != hospitalId || !CanBeActivated(*status)) continue;
    // The chain never skips ahead.
    if (!MissionMeetRequirements(id)) break;
    // Must come before AddRecord, which copies the state into the new record.
    ChangeMissionStatusState(*status, State::InList);
    auto& record = AddRecord(*status);
    // The clock starts when the mission is listed, not when the player first sees it.
    record.startTime = TimeManager::Now();
    record.initialAmount = Baseline(row, hospitalId);
    GameLog::LogFormat("Yey! Added a new progressive mission with EntryId {0}. Should finish in {1} minutes", id,
                       row.minutestocomplete);
    ShowMissionCount(ActiveHospital());
    AnalyticsManager::ProgressMissionStart(row.objectiveid);
    return true;
  }
  GameLog::Log("Nooo! No progressive mission to add at this moment :'(");
  return false;
}

// Checks the player's level first, then the mission that must come before. That one may be a story
// mission, completed or killed, or a passive mission.
bool ProgressiveMissionManager::MissionMeetRequirements(const std::string& id) const {
  const auto status = missionStatus.Get(id);
  if (!status) {
    GameLog::LogErrorFormat("Progressive mission with id {0} could not be found when checking requirements.", id);
    return false;
  }
  if (IsMissionBlockedByPlayerLevel(*status)) return false;
  const auto row = Design().ProgressiveMissionsDataMap.Get(id);
  if (!row) {
    GameLog::LogErrorFormat("Couldn't find progressive mission data with entry id {0}. Ignoring.", id);
    return false;
  }
  const std::string& required = row->missionidrequired;
  const bool completed = MissionManager::Instance()->MissionHasBeenCompleted(required);
  const bool killed = MissionManager::Instance()->MissionHasBeenKilled(required);
  GameLog::LogFormat("Progressive mission {0} requires mission {1} completed? {2}, killed? {3}", id, required,
                     completed, killed);
  if (completed || killed) {
    GameLog::LogFormat("Progressive mission {0} requires mission {1} meet requirements! Show it!", id, required);
    return true;
  }
  // Neither answer from the story missions was yes, so the id is tried as a passive mission. One
  // whose prize still waits is enough; it need not be claimed.
  const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(required);
  return passive && passive->IsClaimableOrClaimed();
}

// Restarts the count of Local objectives at the level that unlocks them, so earlier play does not
// count. The level must match exactly: a mission for level 5 restarts on a call with 5 and not
// with 6, so each level reached needs its own call. PlayerLevel() must already be raised by then,
// or the mission still counts as blocked.
void ProgressiveMissionManager::CheckMissionActivationByPlayerLevel(int level) {
  for (const Record& record : Listed()) {
    if (!IsMissionInState(record->id, State::InList) || IsMissionBlockedByPlayerLevel(record->id)) continue;
    const ProgressiveMissionDataEntry& row = *missionStatus.At(record->id)->missionData;
    const bool unlocksNow = row.playerlevelrequired != 0 && row.playerlevelrequired == level;
    if (!unlocksNow || row.objectiveamounttype != ObjectiveAmountType::Local) continue;
    record->initialAmount = Baseline(row, row.availableinhospitalid);
    record->objectiveProgress = 0;
  }
}

// ---- Completion and claim

bool ProgressiveMissionManager::CheckMissionsCompletion(bool) {
  bool changed = false;
  bool forceSave = false;
  for (const Record& record : Reversed(Listed())) {
    // A mission in state InList has a status, which makes the At below valid.
    if (!IsMissionInState(record->id, State::InList) || IsMissionBlockedByPlayerLevel(record->id)) continue;
    ProgressiveMissionStatus& status = *missionStatus.At(record->id);
    const ProgressiveMissionDataEntry& row = *status.missionData;
    // Time is tested before the objective, so a goal reached too late still fails. With 30 minutes
    // allowed, 29 go on to the objective test and exactly 30 fail.
    if ((TimeManager::Now() - record->startTime).TotalMinutes() >= row.minutestocomplete) {
      FailListMission(status, record->objectiveProgress);
      changed = true;
    } else if (IsMet(row.entryid, row.availableinhospitalid, row, record->initialAmount, record->objectiveProgress,
                     forceSave)) {
      CompleteListMission(status);
      changed = true;
    }
  }
  if (changed) ShowReadyToClaim(ActiveHospital());
  return changed;
}

// The last figure reported is what was still lacking: an amount of 10 with progress 7 gives 3. The
// record stays listed until FailMissionClaim.
void ProgressiveMissionManager::FailListMission(ProgressiveMissionStatus& status, int objectiveProgress) {
  ChangeMissionStatusState(status, State::FailedWaitDismiss);
  const ProgressiveMissionDataEntry& row = *status.missionData;
  AnalyticsManager::ProgressMissionFailed(row.objectiveid, row.objectiveamount,
                                          row.objectiveamount - objectiveProgress);
}

void ProgressiveMissionManager::CompleteListMission(ProgressiveMissionStatus& status) {
  ChangeMissionStatusState(status, State::CompletedWaitPrize);
  ReportAchievement(status.id);
  AnalyticsManager::ProgressMissionCompleted(status.missionData->objectiveid, status.missionData->objectiveamount);
}

void ProgressiveMissionManager::CompleteMissionClaim(const std::string& id) {
  // Stops a second payout: the first claim moves the mission to Completed, so a repeated call ends
  // here.
  if (!IsMissionInState(id, State::CompletedWaitPrize)) return;
  ProgressiveMissionStatus& status = *missionStatus.At(id);
  const ProgressiveMissionDataEntry& row = *status.missionData;
  // The reward comes before EndMission, so that the save made there follows both the reward and
  // the new state.
  MissionManager::Instance()->giveRewards(row.missionrewardtype, row.missionrewardamount, 0,
                                          AnalyticsManager::progressMissionToLevel(row.objectiveid),
                                          Constants::REASON_REWARD_PROGRESS_MISSION);
  EndMission(status, State::Completed);
}

void ProgressiveMissionManager::FailMissionClaim(const std::string& id) {
  if (const auto status = missionStatus.Get(id)) EndMission(*status, State::Failed);
}

// The state changes while the record is still listed, then the record goes, and the save comes
// last to include both. The status lives in missionStatus, so the reference outlasts the erased
// record.
void ProgressiveMissionManager::EndMission(ProgressiveMissionStatus& status, ProgressiveMissionStates state) {
  ChangeMissionStatusState(status, state);
  std::erase_if(Listed(), [&](const Record& record) { return record->id == status.id; });
  SaveProfile();
}

// ---- Queries

std::vector<ProgressiveMissionManager::Record> ProgressiveMissionManager::GetInListMissions(
    const std::string& hospitalId) const {
  // Records without a known mission are left out, and so take no place when the list is filled.
  return Where(Listed(), [&](const Record& record) {
    const auto status = missionStatus.Get(record->id);
    return status && status->missionData->availableinhospitalid == hospitalId;
  });
}

int ProgressiveMissionManager::MissionsReadyToClaim(const std::string& hospitalId) const {
  return CountIf(GetInListMissions(hospitalId),
                 [this](const Record& record) { return IsMissionInState(record->id, State::CompletedWaitPrize); });
}

float ProgressiveMissionManager::GetProgress(const ProfileActiveProgressiveMissionData& record) const {
  const auto status = missionStatus.Get(record.id);
  if (!status) return 0;
  // A mission that waits for its prize shows as full, whatever progress its record holds.
  return status->missionState == State::CompletedWaitPrize
             ? 1
             : ObjectiveFraction(record.objectiveProgress, *status->missionData);
}

// Goes below zero once the time is up: started at 10:00 with 30 minutes, it gives minus 10 at
// 10:40. An unlisted or unknown mission gives zero, so zero alone does not prove that a timer ran
// out.
TimeSpan ProgressiveMissionManager::GetMissionTimeRemaining(const std::string& id) const {
  const Record record = FindRecord(Listed(), id);
  const auto status = missionStatus.Get(id);
  if (!record || !status) return TimeSpan::Zero();
  return record->startTime.AddMinutes(status->missionData->minutestocomplete) - TimeManager::Now();
}

DateTime ProgressiveMissionManager::GetMissionEndTime(const std::string& id) const {
  // For a mission without a record this is simply the current time.
  return TimeManager::Now() + GetMissionTimeRemaining(id);
}

bool ProgressiveMissionManager::IsMissionInState(const std::string& id, ProgressiveMissionStates state) const {
  const auto status = missionStatus.Get(id);
  return status && status->missionState == state;
}

bool ProgressiveMissionManager::IsMissionActive(const std::string& id) const {
  return (IsMissionInState(id, State::InList) && IsMissionTimerActive(id)) || IsMissionWaitingDismissOrClaim(id);
}

bool ProgressiveMissionManager::IsMissionWaitingDismissOrClaim(const std::string& id) const {
  return IsMissionInState(id, State::CompletedWaitPrize) || IsMissionInState(id, State::FailedWaitDismiss);
}

// Finds the first Dormant mission of the hospital that is still locked, and passes over those that
// could be listed now. An empty string means that none is locked.
std::string ProgressiveMissionManager::GetNextUpcomingProgressMissionId(const std::string& hospitalId) const {
  for (const auto& [id, status] : missionStatus) {
    const bool waits = status->missionData->availableinhospitalid == hospitalId && CanBeActivated(*status);
    if (waits && !MissionMeetRequirements(id)) return id;
  }
  return {};
}

// Counts only missions still in play, whereas IsAnyProgressiveMissionActive also counts those that
// wait for a claim or dismissal.
bool ProgressiveMissionManager::IsAnyProgressiveMissionRunning(const std::string& hospitalId) const {
  return std::ranges::any_of(GetInListMissions(hospitalId),
                             [this](const Record& record) { return IsMissionInState(record->id, State::InList); });
}

bool ProgressiveMissionManager::IsAnyProgressiveMissionActive(const std::string& hospitalId) const {
  return std::ranges::any_of(GetInListMissions(hospitalId),
                             [this](const Record& record) { return IsMissionActive(record->id); });
}

bool ProgressiveMissionManager::MissionHasBeenSeen(const std::string& id) const {
  return IsMissionInState(id, State::InList) || MissionHasBeenCompleted(id) || MissionHasBeenKilled(id);
}

// Holds from the moment the goal is reached, before the prize is claimed.
bool ProgressiveMissionManager::MissionHasBeenCompleted(const std::string& id) const {
  return IsMissionInState(id, State::Completed) || IsMissionInState(id, State::CompletedWaitPrize);
}

// Killed means over and off the list, with success or without, so a claimed mission is both
// completed and killed.
bool ProgressiveMissionManager::MissionHasBeenKilled(const std::string& id) const {
  return IsMissionInState(id, State::Failed) || IsMissionInState(id, State::Completed);
}

bool ProgressiveMissionManager::MissionHasBeenFailed(const std::string& id) const {
  return IsMissionInState(id, State::Failed) || IsMissionInState(id, State::FailedWaitDismiss);
}

bool ProgressiveMissionManager::CanBeActivated(const ProgressiveMissionStatus& status) {
  return status.missionState == State::Dormant;
}

// The required level itself is enough: level 5 passes a requirement of 5, and 4 does not.
bool ProgressiveMissionManager::IsMissionBlockedByPlayerLevel(const ProgressiveMissionStatus& status) {
  return PlayerLevel() < status.missionData->playerlevelrequired;
}

bool ProgressiveMissionManager::IsMissionBlockedByPlayerLevel(const std::string& id) const {
  const auto status = missionStatus.Get(id);
  // An unknown id counts as blocked, so loops that test this skip it before they call At.
  return !status || IsMissionBlockedByPlayerLevel(*status);
}

}  // namespace game
