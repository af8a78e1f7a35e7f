/*
 * Keeps the profile's list of daily missions filled with two kinds, operations and management
 * tasks, and takes each mission from listing to reward. startDailyMissionData has to run first,
 * since it loads the rows that the other methods look up by record id. checkNewMissionsActivation
 * tops the list up, checkMissionsCompletion turns met missions into claimable ones, and
 * giveListMissionReward removes a claimed mission, pays it and counts it for the weekly challenge.
 * The records live in the profile, so changes to the list last once the profile is saved.
 */
#include "game/missions/daily/daily_mission_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/shared/side_missions.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

using namespace mission_support;

namespace {

constexpr int kMissionsOfEachKind = 2;
// 720 minutes are 12 hours.
constexpr float kMinutesAfterClaim = 720;
// Daily missions have no kind of their own in the busy registry.
constexpr auto kBusyAs = StaffAssignationType::SecondaryMission;

// Returns a reference, so pushing to it or erasing from it changes the profile's own list.
std::vector<DailyMissionManager::Record>& Listed() { return Profile().ListDailyMissions; }

ObjectiveFields ObjectiveOf(const DailyMissionDataEntry& row) {
  return {row.objectiveFamily, row.objectiveId, row.objectiveAmountType, row.objectiveAmountDirection,
          row.objectiveAmount};
}

bool IsClaimable(const ProfileActiveDailyMissionData& record) {
  return record.missionState == MissionStates::CompletedWaitPrize;
}

}  // namespace

void DailyMissionManager::startDailyMissionData() {
  _dailyMissionsData = Design().DailyMissionsDataById;
  loadWeeklyChallenge();
  // Must come before the list is used: countListed, candidates and checkMissionsCompletion fetch
  // the row of each record with At and do not test for a missing one.
  DropRecordsWithoutRow(Listed(), _dailyMissionsData);
  // Staff are occupied when a mission becomes claimable, so after loading just the claimable
  // records mark theirs as busy again.
  for (const Record& record : Reversed(Listed())) {
    if (IsClaimable(*record)) MissionStaff::MarkBusy(*record, kBusyAs);
  }
  // The setting acts as a switch here: any value but zero gives the 720-minute wait, and zero
  // gives none.
  _timeBetweenOperations = MinutesBetweenOperations() ? kMinutesAfterClaim : 0;
}

bool DailyMissionManager::canShowDailyMissions() { return PlayerLevel() >= kUnlockLevel && IsUnlockMissionDone(); }

// ---- Drawing missions

DailyMissionManager::Kind DailyMissionManager::KindOf(const DailyMissionDataEntry& row) {
  return MissionManager::isOperationMission(row.objectiveFamily) ? Kind::Operation : Kind::Management;
}

int DailyMissionManager::countListed(Kind kind) const {
  // Counts claimable missions too, so a finished mission keeps its place until it is claimed.
  return CountIf(Listed(), [&](const Record& record) { return KindOf(*_dailyMissionsData.At(record->id)) == kind; });
}

void DailyMissionManager::checkNewMissionsActivation() {
  // Without a hospital on screen, or before daily missions are unlocked, the weekly challenge is
  // not started either.
  if (!HospitalController || !canShowDailyMissions()) return;
  // Both results are stored before they are tested. Calling topUp inside the condition would skip
  // the management missions whenever an operation was added.
  const bool addedOperation = topUp(Kind::Operation);
  const bool addedManagement = topUp(Kind::Management);
  if (addedOperation || addedManagement) SaveProfile();
  StartWeeklyChallenge();
}

// Answers whether it added a mission.
bool DailyMissionManager::topUp(Kind kind) {
  // The wait runs from the last claim. With a wait of 720, a claim at 08:00 blocks new missions up
  // to and including 20:00. Both kinds share this one time.
  if ((TimeManager::Now() - Profile().getAddNewMissionsTime()).TotalMinutes() <= _timeBetweenOperations) return false;
  // The loop below ends at two missions of the kind, or earlier when addOneMissionToList finds
  // nothing to add. With one listed it adds one, with two it adds none.
  bool added = false;
  while (countListed(kind) < kMissionsOfEachKind && addOneMissionToList(kind)) added = true;
  return added;
}

std::vector<DailyMissionManager::Row> DailyMissionManager::candidates(Kind kind) const {
  const std::string hospitalId = HospitalController ? HospitalController->hospitalId : std::string();
  // This is a copy, so the families pushed below do not reach the profile's own history.
  std::vector<ObjectiveFamily> taken = Profile().LastManagementSecondaryMission;
  for (const Record& record : Listed()) taken.push_back(_dailyMissionsData.At(record->id)->objectiveFamily);
  return Where(_dailyMissionsData.Values(), [&](const Row& row) {
    if (KindOf(*row) != kind) return false;
    // Operations are kept apart by surgery type within the hospital, management missions by
    // objective family. A family is ruled out if it is in the profile's history or belongs to a
    // mission already listed.
    return kind == Kind::Operation ? !IsSurgeryTypeTaken(row->objectiveId, hospitalId)
                                   : !Holds(taken, row->objectiveFamily);
  });
}

// Ignores both the limit of two and the wait after a claim; topUp checks those. It does not save
// the profile, which is left to the caller.
bool DailyMissionManager::addOneMissionToList(Kind kind) {
  const std::vector<Row> rows = candidates(kind);
  if (rows.empty()) {
    const auto log = kind == Kind::Operation ? GameLog::LogError : GameLog::LogWarning;
    log("Empty operation list for secondary missions, ignore mission creation");
    return false;
  }
  // Missions already listed are taken out before the draw, so the same id is not listed twice. The
  // draw may therefore yield no row even though there were candidates.
  const Row row = MyExtensions::GetRandom(Where(rows, [](const Row& each) { return !FindRecord(Listed(), each->id); }));
  if (row) {
    const auto record = std::make_shared<ProfileActiveDailyMissionData>();
    record->id = row->id;
    // The starting amount is fixed at the moment of listing and handed to IsMet at each later
    // check.
    record->initialAmount = Baseline(ObjectiveOf(*row), row->hospitalId);
    record->missionState = MissionStates::InList;
    Listed().push_back(record);
  }
  ShowMissionCount(HospitalController);
  if (row && kind == Kind::Operation) {
    AnalyticsManager::GameMissionStarted(row->eventTrackingId, "NONE",
                                         AnalyticsManager::MissionTypeIdentifier::DailyGrind, row->objectiveFamily,
                                         row->objectiveId);
  }
  // A false answer ends the loop in topUp, which would otherwise go on without getting closer to
  // its limit.
  return row != nullptr;
}

// ---- Completion and claim

bool DailyMissionManager::checkMissionsCompletion() {
  bool completed = false;
  // IsMet can set this flag, which asks for a save even if no mission was completed.
  bool forceSave = false;
  for (const Record& record : Reversed(Listed())) {
    // A claimable mission has already occupied its staff, so it must not go through completion
    // again.
    if (IsClaimable(*record) || record->missionState == MissionStates::Killed) continue;
    const DailyMissionDataEntry& row = *_dailyMissionsData.At(record->id);
    if (!IsMet(row.id, row.hospitalId, ObjectiveOf(row), record->initialAmount, record->objectiveProgress, forceSave)) {
      continue;
    }
    record->missionState = MissionStates::CompletedWaitPrize;
    MissionStaff::Occupy(*record, kBusyAs, HospitalController);
    completed = true;
  }
  ShowReadyToClaim(HospitalController);
  // topUp stands first because || stops at the first true operand. Placed after completed, it
  // would be skipped in the very pass that completes a mission.
  if (canShowDailyMissions() && (topUp(Kind::Operation) || forceSave || completed)) SaveProfile();
  return completed;
}

// The record is passed by value, which keeps it alive after it leaves the list.
// giveListMissionReward still reads its staff bonus afterwards.
void DailyMissionManager::removeMission(Record record) {
  MissionStaff::Release(*record, kBusyAs, HospitalController);
  std::erase(Listed(), record);
  ShowMissionCount(HospitalController);
}

void DailyMissionManager::giveListMissionReward(Record record) {
  // A record that has left the list is ignored, so a second claim of the same mission pays
  // nothing.
  if (!Holds(Listed(), record)) return;
  const DailyMissionDataEntry& row = *_dailyMissionsData.At(record->id);
  // Restarts the wait that topUp measures, so it has to be stored before
  // checkNewMissionsActivation runs below.
  Profile().SaveAddNewMissionsTime(TimeManager::Now());
  removeMission(record);
  MissionManager::Instance()->giveRewards(row.missionRewardType, row.missionRewardAmount,
                                          record->totalStaffSkillBonusFactor, row.id, Constants::REASON_REWARD_MISSION);
  countWeeklyMission();
  SaveProfile();
  checkNewMissionsActivation();
}

void DailyMissionManager::forceCompleteListMission(const std::string& missionId) {
  for (const Record& record : Reversed(Listed())) {
    if (record->id != missionId) continue;
    removeMission(record);
    // Calls addOneMissionToList directly rather than topUp, so the replacement comes at once,
    // whatever is left of the wait.
    addOneMissionToList(KindOf(*_dailyMissionsData.At(record->id)));
  }
}

// ---- Starting a mission

bool DailyMissionManager::useEnergyForMission(Record record) {
  const Row row = _dailyMissionsData.Get(record->id);
  // Without a row no energy is spent and the answer is false.
  const bool hadStaff = row && MissionStaff::SpendEnergy(*record, row->staffEnergyRequired);
  SaveProfile();
  return hadStaff;
}

void DailyMissionManager::TriggerCallToActionMethod(CallToActionType type, Record record, bool fromNarrative,
                                                    const std::string& objectiveId) {
  // If the tutorial is shown, it takes the place of the usual action.
  if (type == CallToActionType::SocialMission && TryShowSocialLoginTutorial(record->id)) return;
  const Row row = _dailyMissionsData.Get(record->id);
  // Surgeries are opened here because they need this mission's own row. Other actions, and records
  // without a row, go to MissionManager.
  if (type != CallToActionType::Operate || !row) {
    return MissionManager::Instance()->TriggerCallToActionMethod(type, fromNarrative, objectiveId);
  }
  OpenSurgery({.missionId = row->id,
               .kind = AnalyticsManager::MissionTypeIdentifier::Secondary,
               .operationType = objectiveId,
               .difficulty = row->difficulty,
               .reputation = GetMissionReputation(*row),
               .operations = {row->objectiveMissionConfigId},
               .descriptions = row->missionDescription,
               .needsStaffEnergy = needsStaffEnergy(*row)},
              fromNarrative);
}

// ---- Queries

std::vector<DailyMissionManager::Record> DailyMissionManager::GetInListMissions(const std::string& hospitalId) const {
  // The state is not looked at, so claimable missions are included, and MissionsReadyToClaim
  // relies on that.
  return Where(Listed(), [&](const Record& record) {
    const Row row = _dailyMissionsData.Get(record->id);
    return row && row->hospitalId == hospitalId;
  });
}

int DailyMissionManager::MissionsReadyToClaim(const std::string& hospitalId) const {
  return CountIf(GetInListMissions(hospitalId), [](const Record& record) { return IsClaimable(*record); });
}

float DailyMissionManager::getProgress(const ProfileActiveDailyMissionData& record) const {
  const Row row = _dailyMissionsData.Get(record.id);
  if (!row) return 0;
  // A claimable mission counts as full whatever progress its record holds.
  return IsClaimable(record) ? 1 : Fraction(record.objectiveProgress, row->objectiveAmount);
}

std::string DailyMissionManager::getProgressText(const ProfileActiveDailyMissionData& record) const {
  const Row row = _dailyMissionsData.Get(record.id);
  return row ? ProgressText(record.objectiveProgress, row->objectiveAmount, IsClaimable(record)) : std::string();
}

int DailyMissionManager::GetMissionReputation(const DailyMissionDataEntry& row) {
  return MissionManager::GetMissionReputation(row.missionRewardType, row.missionRewardAmount);
}

bool DailyMissionManager::needsStaffEnergy(const DailyMissionDataEntry& row) {
  return MissionManager::needsStaffEnergy(row.staff, row.staffEnergyRequired);
}

bool DailyMissionManager::isStaffAssignedToSecondaryMission(int staffId) {
  return UsedStaffManager::Instance()->IsBusy(staffId, kBusyAs);
}

DailyMissionManager::Row DailyMissionManager::getDailyMissionDataOfStaff(int staffId) const {
  // Daily missions borrow another kind's entry in the busy registry, so a busy answer alone does
  // not prove a daily mission. The search in the daily list decides.
  const Record record = isStaffAssignedToSecondaryMission(staffId) ? FindRecordOfStaff(Listed(), staffId) : nullptr;
  return record ? _dailyMissionsData.Get(record->id) : nullptr;
}

}  // namespace game
