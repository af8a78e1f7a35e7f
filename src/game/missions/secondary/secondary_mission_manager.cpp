/*
 * Keeps a short list of side tasks in the player's profile, drawn at random from the design table
 * and refilled as tasks are claimed or run out. startSecondaryMissionData must run first, since it
 * loads the table and removes records without a row, on which the later lookups rely. Tasks come
 * in two kinds, operations and management, each with its own target number and its own rule
 * against repetition. A completion check moves a task from listed to waiting for its prize or
 * drops it when its time is up, and a claim removes it, pays through MissionManager and tops the
 * list up again.
 */
#include "game/missions/secondary/secondary_mission_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/shared/side_missions.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

using namespace mission_support;

namespace {

constexpr auto kAnalyticsKind = AnalyticsManager::MissionTypeIdentifier::Secondary;
// Marking, occupying, releasing and querying staff must all use this same value, or a member would
// stay busy after the task is gone.
constexpr auto kBusyAs = StaffAssignationType::SecondaryMission;

// Answers the profile's own list by reference, so changes made through it are part of the next
// save.
std::vector<SecondaryMissionManager::Record>& Listed() { return Profile().ListSecondaryMissions; }

// How many tasks of each kind the player's level offers.
SecondaryMissionConfigEntry AmountsInForce() {
  SecondaryMissionConfigEntry inForce;
  for (const auto& row : Design().SecondaryMissionConfig) {
    // Stops at the first row above the player's level, so the rows must be sorted by rising
    // minlevel. With rows for levels 1, 5 and 10, a player at level 7 gets the row for 5.
    if (row->minlevel > PlayerLevel()) break;
    inForce = *row;
  }
  return inForce;
}

bool IsClaimable(const ProfileActiveSecondaryMissionData& record) {
  return record.missionState == MissionStates::CompletedWaitPrize;
}

}  // namespace

void SecondaryMissionManager::startSecondaryMissionData() {
  _secondaryMissionsData = Design().SecondaryMissionDataMap;
  if (_secondaryMissionsData.empty()) GameLog::LogWarning("There are no secondary missions to draw from");
  // Starts at the largest integer, so an empty table leaves the unlock level out of reach and
  // canShowSecondaryMissions false.
  MinMissionUnlockLevel = kMaxInt;
  for (const auto& [id, row] : _secondaryMissionsData) {
    MinMissionUnlockLevel = std::min(MinMissionUnlockLevel, row->unlocklevel);
  }
  // Has to come before any use of the list, since countListed, the completion check and the claim
  // look rows up with At and expect to find them.
  DropRecordsWithoutRow(Listed(), _secondaryMissionsData);
  for (const Record& record : Listed()) {
    // Staff stay occupied from completion until the task is removed. That has to be restored for
    // tasks still waiting for their claim when the data is loaded.
    if (IsClaimable(*record)) MissionStaff::MarkBusy(*record, kBusyAs, false);
  }
  _timeBetweenOperations = MinutesBetweenOperations().value_or(0);
}

bool SecondaryMissionManager::canShowSecondaryMissions() const {
  return PlayerLevel() >= MinMissionUnlockLevel && IsUnlockMissionDone();
}

// ---- Drawing tasks

SecondaryMissionManager::Kind SecondaryMissionManager::KindOf(const SecondaryMissionDataEntry& row) {
  return MissionManager::isOperationMission(row.objectivefamily) ? Kind::Operation : Kind::Management;
}

int SecondaryMissionManager::countListed(Kind kind) const {
  return CountIf(Listed(),
                 [&](const Record& record) { return KindOf(*_secondaryMissionsData.At(record->id)) == kind; });
}

void SecondaryMissionManager::checkNewMissionsActivation() {
  if (!HospitalController || !canShowSecondaryMissions()) return;
  // Two separate statements, because joining the calls with || would skip the management tasks
  // whenever an operation was added.
  const bool addedOperation = topUp(Kind::Operation);
  const bool addedManagement = topUp(Kind::Management);
  if (addedOperation || addedManagement) SaveProfile();
}

// Answers whether it added a task.
bool SecondaryMissionManager::topUp(Kind kind) {
  const TimeSpan sinceLastOperation = TimeManager::Now() - Profile().getLastOperationSecondaryMissionTime();
  // Only operations have a waiting time, and the limit itself still counts as waiting: with 30
  // minutes set, nothing is added at exactly 30.
  if (kind == Kind::Operation && sinceLastOperation.TotalMinutes() <= _timeBetweenOperations) return false;
  const SecondaryMissionConfigEntry amounts = AmountsInForce();
  const int wanted = kind == Kind::Operation ? amounts.operationmissionsamount : amounts.managementmissionsamount;
  // The loop below ends when the target is reached or when a draw fails, so an empty pool cannot
  // keep it running.
  bool added = false;
  while (countListed(kind) < wanted && addOneMissionToList(kind)) added = true;
  return added;
}

bool SecondaryMissionManager::addOneMissionToList(Kind kind) {
  const bool isOperation = kind == Kind::Operation;
  const Row row =
      MyExtensions::GetRandom(isOperation ? getGreenlightOperationMissions() : getGreenlightManagementMissions());
  if (!row) {
    GameLog::LogWarningFormat("Empty {0} list for secondary missions, ignore mission creation",
                              isOperation ? "operation" : "management");
    return false;
  }
  const auto record = std::make_shared<ProfileActiveSecondaryMissionData>();
  record->id = row->entryid;
  // The starting value is stored now and handed to IsMet at each completion check, so both must be
  // taken for the same hospital.
  record->initialAmount = Baseline(*row, row->availableinhospitalid);
  record->missionState = MissionStates::InList;
  // A row with no timer minutes makes a task that never runs out, since the completion check looks
  // at endDate only while runningTimer is set.
  if (row->timerminutes > 0) {
    record->runningTimer = true;
    record->startDate = TimeManager::Now().ToFileTimeUtc();
    record->endDate = TimeManager::Now().AddMinutes(row->timerminutes).ToFileTimeUtc();
  }
  // The wording is picked once and kept in the record, so the task reads the same each time it is
  // shown.
  record->textToUseNumber = RandomIndex(row->missiontitle.size());
  if (isOperation) DrawOperations(*record, *row);
  Listed().push_back(record);
  ShowMissionCount(HospitalController);
  AnalyticsManager::GameMissionStarted(row->entryid, "NONE", kAnalyticsKind, row->objectivefamily, row->objectiveid);
  return true;
}

bool SecondaryMissionManager::canAddMission(const SecondaryMissionDataEntry& row) const {
  // The unlock level is included and the drop-off level is not: 5 and 10 admit levels 5 to 9.
  if (PlayerLevel() < row.unlocklevel || PlayerLevel() >= row.dropofflevel) return false;
  // The list is checked as well, because a one-time task enters NonRepeatableMissionsDone only
  // when it is removed.
  if (!row.repeatable && (Holds(Profile().NonRepeatableMissionsDone, row.entryid) || isMissionInList(row.entryid))) {
    return false;
  }
  // Blank entries and a row naming itself are no conditions. All the others must be met.
  return std::ranges::all_of(row.missionidsprecondition, [&](const std::string& id) {
    return Extensions::IsNullOrEmptyOrNone(id) || id == row.entryid || isPreconditionMet(id);
  });
}

bool SecondaryMissionManager::isPreconditionMet(const std::string& id) const {
  // The id may belong to a secondary, story or passive mission, so each table is asked and any of
  // them can refuse. An id found in none counts as met, and a repeatable secondary task does not
  // block.
  const Row task = _secondaryMissionsData.Get(id);
  if (task && !task->repeatable && !Holds(Profile().NonRepeatableMissionsDone, id)) return false;
  const auto story = MissionManager::Instance()->missionStatus.Get(id);
  if (story && story->missionState != MissionStates::Killed) return false;
  const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(id);
  return !passive || passive->passiveMissionState == PassiveMissionStates::Killed;
}

std::vector<SecondaryMissionManager::Row> SecondaryMissionManager::getGreenlightOperationMissions() const {
  const std::string hospitalId = HospitalController ? HospitalController->hospitalId : std::string();
  return Where(_secondaryMissionsData.Values(), [&](const Row& row) {
    return KindOf(*row) == Kind::Operation && canAddMission(*row) && !IsSurgeryTypeTaken(row->objectiveid, hospitalId);
  });
}

std::vector<SecondaryMissionManager::Row> SecondaryMissionManager::getGreenlightManagementMissions() const {
  // Excludes the families claimed recently and those now listed. The set is rebuilt for each draw,
  // so two tasks added in one top-up cannot share a family.
  std::vector<ObjectiveFamily> taken = Profile().LastManagementSecondaryMission;
  for (const Record& record : Listed()) taken.push_back(_secondaryMissionsData.At(record->id)->objectivefamily);
  return Where(_secondaryMissionsData.Values(), [&](const Row& row) {
    return KindOf(*row) == Kind::Management && canAddMission(*row) && !Holds(taken, row->objectivefamily);
  });
}

// ---- Completion and claim

bool SecondaryMissionManager::checkMissionsCompletion() {
  bool completed = false;
  bool forceSave = false;
  for (const Record& record : Reversed(Listed())) {
    const SecondaryMissionDataEntry& row = *_secondaryMissionsData.At(record->id);
    // A task waiting for its prize has its timer stopped here and so can no longer expire.
    if (record->missionState == MissionStates::Killed || IsClaimable(*record)) {
      record->runningTimer = false;
    } else if (record->runningTimer && DateTime::FromFileTimeUtc(record->endDate) < TimeManager::Now()) {
      // Expiry is tested before the objective, so a task whose goal is reached only after its end
      // date is dropped without a prize.
      record->missionState = MissionStates::Killed;
      record->runningTimer = false;
      removeMission(record);
    } else if (IsMet(row.entryid, row.availableinhospitalid, row, record->initialAmount, record->objectiveProgress,
                     forceSave)) {
      completeListMission(*record);
      completed = true;
    }
  }
  ShowReadyToClaim(HospitalController);
  // The top-up comes first in the inner condition so that the other flags cannot skip it. Only
  // operations are refilled here, as their waiting time may have passed since the last check.
  if (canShowSecondaryMissions() && (topUp(Kind::Operation) || forceSave || completed)) SaveProfile();
  return completed;
}

void SecondaryMissionManager::completeListMission(ProfileActiveSecondaryMissionData& record) {
  // The task stays listed in this state, with its staff occupied, until giveListMissionReward
  // removes it.
  record.missionState = MissionStates::CompletedWaitPrize;
  MissionStaff::Occupy(record, kBusyAs, HospitalController, false);
}

void SecondaryMissionManager::forceCompleteListMission(const std::string& missionId) {
  // The objective is not consulted, so the stored progress may still be short of its goal.
  for (const Record& record : Reversed(Listed())) {
    if (record->id == missionId) completeListMission(*record);
  }
}

// Taken by value, so the record outlives its removal from the list and its id can still be read
// afterwards.
void SecondaryMissionManager::removeMission(Record record) {
  MissionStaff::Release(*record, kBusyAs, HospitalController);
  std::erase(Listed(), record);
  ShowMissionCount(HospitalController);
  // Expired tasks pass through here as well as claimed ones, so a one-time task that ran out is
  // not offered again.
  if (!_secondaryMissionsData.At(record->id)->repeatable) Profile().NonRepeatableMissionsDone.push_back(record->id);
}

void SecondaryMissionManager::giveListMissionReward(Record missionData) {
  // A second claim of the same record finds it gone from the list and pays nothing.
  if (!Holds(Listed(), missionData)) return;
  const SecondaryMissionDataEntry& row = *_secondaryMissionsData.At(missionData->id);
  // Remembers what was just done so that the next draw differs: operations by time and surgery
  // type, management by family. One-time tasks need no such memory, as they cannot be drawn again.
  if (row.repeatable && KindOf(row) == Kind::Operation) {
    Profile().SaveLastOperationSecondaryMissionValues(TimeManager::Now(), row.objectiveid);
  } else if (row.repeatable) {
    Profile().SaveLastManagementFamily(row.objectivefamily);
  }
  removeMission(missionData);
  AnalyticsManager::GameMissionClaim(row.entryid, "NONE", GroupType::Secondary, row.missionrewardtype,
                                     row.missionrewardamount, kAnalyticsKind, true, row.objectivefamily,
                                     row.objectiveid);
  // Paid after the removal. The bonus can still be read because this method holds its own
  // reference to the record.
  MissionManager::Instance()->giveRewards(row.missionrewardtype, row.missionrewardamount,
                                          missionData->totalStaffSkillBonusFactor, row.entryid,
                                          Constants::REASON_REWARD_MISSION);
  SaveProfile();
  // Runs after the save, once the slot is free, and saves again by itself if it adds a task.
  checkNewMissionsActivation();
}

// ---- Starting a task

bool SecondaryMissionManager::canStartSecondaryMission(const ProfileActiveSecondaryMissionData& missionData) const {
  const Row row = _secondaryMissionsData.Get(missionData.id);
  return row && MissionManager::hasStaffAndEnergy(missionData.staffIds, row->staff, row->staffenergyrequired,
                                                  row->staffskillrequired, row->staffskilllevelrequired);
}

bool SecondaryMissionManager::useEnergyForMission(Record missionData) {
  const Row row = _secondaryMissionsData.Get(missionData->id);
  const bool hadStaff = row && MissionStaff::SpendEnergy(*missionData, row->staffenergyrequired);
  // Saves whether or not staff were found; the answer tells the caller which it was.
  SaveProfile();
  return hadStaff;
}

CallToActionType SecondaryMissionManager::getCallToActionType(const SecondaryMissionDataEntry& missionData) {
  return MissionManager::getCallToActionType(missionData.objectivefamily, missionData.objectiveid,
                                             missionData.objectiveamountdirection);
}

void SecondaryMissionManager::TriggerCallToActionMethod(CallToActionType type, Record missionData, bool fromNarrative,
                                                        const std::string& Objectiveid) {
  if (type == CallToActionType::SocialMission && TryShowSocialLoginTutorial(missionData->id)) return;
  const Row row = _secondaryMissionsData.Get(missionData->id);
  // Only an operation with a known row is opened here. All other calls to action go to the story
  // missions' handler, which treats them alike.
  if (type != CallToActionType::Operate || !row) {
    return MissionManager::Instance()->TriggerCallToActionMethod(type, fromNarrative, Objectiveid);
  }
  OpenSurgery({.missionId = row->entryid,
               .kind = kAnalyticsKind,
               .operationType = Objectiveid,
               .difficulty = row->difficulty,
               .reputation = GetMissionReputation(*row),
               .operations = DrawnOperations(*missionData, *row),
               .descriptions = row->briefdescription,
               .needsStaffEnergy = needsStaffEnergy(*row)},
              fromNarrative);
}

bool SecondaryMissionManager::IsSocialMissionCandidateForVodOdo(VodOdoID missionVododoID,
                                                                const std::string& missionId) {
  return IsSocialLoginCandidate(missionVododoID, missionId);
}

// ---- Queries

bool SecondaryMissionManager::isMissionInList(const std::string& id) const {
  return FindRecord(Listed(), id) != nullptr;
}

std::vector<SecondaryMissionManager::Record> SecondaryMissionManager::GetInListMissions(
    const std::string& hospitalId) const {
  return Where(Listed(), [&](const Record& record) {
    const Row row = _secondaryMissionsData.Get(record->id);
    return row && row->availableinhospitalid == hospitalId;
  });
}

int SecondaryMissionManager::missionsReadyToClaim(const std::string& hospitalId) const {
  return CountIf(GetInListMissions(hospitalId), [](const Record& record) { return IsClaimable(*record); });
}

float SecondaryMissionManager::getProgress(const ProfileActiveSecondaryMissionData& record) const {
  const Row row = _secondaryMissionsData.Get(record.id);
  if (!row) return 0;
  // A claimable task counts as full whatever progress is stored. One that was force-completed at 2
  // of 5 shows 1 and not 0.4.
  return IsClaimable(record) ? 1 : Fraction(record.objectiveProgress, row->objectiveamount);
}

std::string SecondaryMissionManager::getProgressText(const ProfileActiveSecondaryMissionData& record) const {
  const Row row = _secondaryMissionsData.Get(record.id);
  return row ? ProgressText(record.objectiveProgress, row->objectiveamount, IsClaimable(record)) : std::string();
}

int SecondaryMissionManager::GetMissionReputation(const SecondaryMissionDataEntry& data) {
  return MissionManager::GetMissionReputation(data.missionrewardtype, data.missionrewardamount);
}

bool SecondaryMissionManager::needsStaffEnergy(const SecondaryMissionDataEntry& missionData) {
  return MissionManager::needsStaffEnergy(missionData.staff, missionData.staffenergyrequired);
}

bool SecondaryMissionManager::isStaffAssignedToSecondaryMission(int staffId) {
  return UsedStaffManager::Instance()->IsBusy(staffId, kBusyAs);
}

SecondaryMissionManager::Row SecondaryMissionManager::getSecondaryMissionDataOfStaff(int staffId,
                                                                                     int& numberToUse) const {
  // The list is searched only if the member is marked busy for this kind of mission. Otherwise the
  // answer is null and numberToUse is set to 0, so the caller never reads an old value.
  const Record record = isStaffAssignedToSecondaryMission(staffId) ? FindRecordOfStaff(Listed(), staffId) : nullptr;
  numberToUse = record ? record->textToUseNumber : 0;
  return record ? _secondaryMissionsData.Get(record->id) : nullptr;
}

}  // namespace game
