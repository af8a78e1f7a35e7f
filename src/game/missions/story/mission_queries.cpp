// What other features ask about the story missions and their staff.

#include "engine/base/text.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

using namespace mission_support;

// ---- States and lists

bool MissionManager::isInState(const std::string& id, std::initializer_list<MissionStates> states) const {
  // An id without a status is in no state at all, so each question built on this answers false for
  // it.
  const Status* status = missionStatus.Find(id);
  return status && Holds(states, (*status)->missionState);
}

// A mission that is still Dormant, or has no status, counts as unseen.
bool MissionManager::MissionHasBeenSeen(const std::string& id) const {
  using enum MissionStates;
  return isInState(id, {InList, CompletedWaitPrize, Completed, Killed});
}

// True from the moment the objective is met, whether or not the prize has been collected; a Killed
// mission doesn't count here.
bool MissionManager::MissionHasBeenCompleted(const std::string& id) const {
  return isInState(id, {MissionStates::CompletedWaitPrize, MissionStates::Completed});
}

bool MissionManager::MissionHasBeenKilled(const std::string& id) const {
  return isInState(id, {MissionStates::Killed});
}

// Leaves out CompletedWaitPrize, because there the prize is still waiting. The episode progress
// counts story missions by this test, so widening it would move an episode's progress forward
// before its prizes are taken.
bool MissionManager::MissionHasBeenClaimed(const std::string& id) const {
  return isInState(id, {MissionStates::Completed, MissionStates::Killed});
}

// Asks the profile's records instead of the statuses, so a hidden mission counts as active too.
bool MissionManager::isMissionActive(const std::string& id) const {
  return FindRecord(Profile().ListMissions, id) || FindRecord(Profile().HiddenMissions, id);
}

// Hands out the profile's own list by reference, so whatever a caller adds or removes changes the
// profile.
std::vector<MissionManager::Record>& MissionManager::HiddenMissions() { return Profile().HiddenMissions; }

// Returns a new list, so adding to it or removing from it leaves the profile's list alone. Records
// whose id has no status are dropped, and CheckInListMissionsForCameraFocus relies on that when it
// looks up their statuses.
std::vector<MissionManager::Record> MissionManager::GetInListMissions(const std::string& hospitalId) const {
  return Where(Profile().ListMissions, [&](const Record& record) {
    const Status status = missionStatus.Get(record->id);
    return status && status->missionData->availableinhospitalid == hospitalId;
  });
}

int MissionManager::missionsReadyToClaim(const std::string& hospitalId) const {
  return CountIf(GetInListMissions(hospitalId),
                 [this](const Record& record) { return isInState(record->id, {MissionStates::CompletedWaitPrize}); });
}

float MissionManager::getProgress(const ProfileActiveMissionData& record) const {
  const Status status = missionStatus.Get(record.id);
  if (!status) return 0;
  // A mission waiting for its prize is full whatever its record's objectiveProgress says, so this
  // test has to come before the fraction.
  if (status->missionState == MissionStates::CompletedWaitPrize) return 1;
  return ObjectiveFraction(record.objectiveProgress, *status->missionData);
}

std::string MissionManager::getProgressText(const ProfileActiveMissionData& record) const {
  const Status status = missionStatus.Get(record.id);
  if (!status) return {};
  // A negative progress is shown as 0: a record at -1 with an amount of 5 is passed on as 0 and 5.
  return ProgressText(std::max(record.objectiveProgress, 0), status->missionData->objectiveamount,
                      status->missionState == MissionStates::CompletedWaitPrize);
}

// ---- Narratives and the camera

MissionManager::Status MissionManager::getBestNarrativeMission(Record& record, bool& isEnd) {
  // The search must run before the reset, since a waiting end narrative is its first choice.
  // Clearing it afterwards means that each end narrative is handed out once, while
  // FindBestNarrativeMission alone can be asked repeatedly.
  const Status best = FindBestNarrativeMission(record, isEnd);
  _missionWithEndNarrativeForStart = nullptr;
  return best;
}

// A waiting end narrative wins, then the first hidden mission with forcenarrative, then the first
// listed one. For an end narrative isEnd is true and record stays null, so callers must not expect
// a record with every status returned.
MissionManager::Status MissionManager::FindBestNarrativeMission(Record& record, bool& isEnd) const {
  record = nullptr;
  isEnd = _missionWithEndNarrativeForStart != nullptr;
  if (isEnd) return _missionWithEndNarrativeForStart;
  for (const auto* records : {&Profile().HiddenMissions, &Profile().ListMissions}) {
    for (const Record& candidate : *records) {
      const Status status = missionStatus.Get(candidate->id);
      if (!status || !status->missionData->forcenarrative) continue;
      record = candidate;
      return status;
    }
  }
  return nullptr;
}

// Accepts the null record that comes with an end narrative and then counts nothing. The flag goes
// into the run-time status and the count into the profile's record, so a record without a status
// is still counted.
void MissionManager::countNarrativeShow(Record record) {
  if (!record) return;
  if (const Status status = missionStatus.Get(record->id)) status->hasShowNarrative = true;
  AddToCounter(record->displayedIterations);
}

bool MissionManager::CheckInListMissionsForCameraFocus() {
  const View shown = ActiveHospital();
  // If no hospital is shown, hospitalController may stay null here, but the next line then returns
  // before it is used.
  if (!hospitalController) hospitalController = shown;
  if (!shown || !shown->gridLogic) return false;
  for (const Record& record : GetInListMissions(hospitalController->hospitalId)) {
    // Only the first target room of a mission is considered. A number of 0 or less moves on to the
    // next mission, and the first mission with a positive room takes the camera and ends the
    // search.
    const int roomNumber = ItemOr(missionStatus.At(record->id)->missionData->targethospitalroom, 0);
    if (roomNumber <= 0) continue;
    shown->gridLogic->SetTargetRoomForCameraPosition(roomNumber, true);
    return true;
  }
  return false;
}

// ---- Kinds of mission

bool MissionManager::isOperationMission(ObjectiveFamily family) {
  return family == ObjectiveFamily::Surgeries || family == ObjectiveFamily::SurgeriesNotGrind ||
         family == ObjectiveFamily::SurgeriesSucceed;
}

bool MissionManager::isResearchMission(ObjectiveFamily family) {
  return family == ObjectiveFamily::ResearchPercent || family == ObjectiveFamily::ResearchTreeLevel ||
         family == ObjectiveFamily::ResearchActive;
}

bool MissionManager::isSocialMission(StatisticValues statistic) {
  return statistic == StatisticValues::SocialLogin || statistic == StatisticValues::InviteFriend;
}

// The reward types form a list, and one EpisodePiece among them is enough. A null row answers
// false, as in the two checks below.
bool MissionManager::isEpisodePieceMission(const RowPtr<MissionDataEntry>& row) {
  return row && Holds(row->missionrewardtype, "EpisodePiece");
}

// These ids are written into the code, so renaming the rows in the content data would make this
// answer false without any error.
bool MissionManager::isHospitalExpansionMission(const RowPtr<MissionDataEntry>& row) {
  return row && (row->entryid == "ExpM01" || row->entryid == "ExpM02");
}

bool MissionManager::isResearchTutorialMission(const RowPtr<MissionDataEntry>& row) {
  return row && row->entryid == "MI068_Research";
}

bool MissionManager::MustCloseAllAfterReward(const std::string& id) {
  const std::string& ids = Design().GeneralValue(GeneralDataEntriesId::CloseAllAdditiveScenesAfterReward).stringvalue;
  // Empty parts are removed, so a text such as "A,B," gives just A and B, and an empty setting
  // matches no mission.
  return Holds(Split(ids, ',', SplitOptions::RemoveEmpty), id);
}

// ---- Tool tutorials

void MissionManager::SetCurrentMissionsToolsUsage() {
  // The exchange empties the member before the first tool is saved, so a second call finds nothing
  // to repeat, and a tool registered during the loop is kept for the next call.
  for (const int tool : std::exchange(_registeredToolUsage, {})) Profile().SetToolUsage(tool);
}

// Works as the method above does, on the separate set of drag tools.
void MissionManager::SetCurrentMissionsDragToolsUsage() {
  for (const int tool : std::exchange(_registeredDragToolUsage, {})) Profile().SetDragToolUsage(tool);
}

// ---- Staff

bool MissionManager::hasStaffAndEnergy(const std::vector<int>& staffIds, const std::vector<std::string>& staff,
                                       const std::vector<int>& energyRequired,
                                       const std::vector<std::string>& staffStat,
                                       const std::vector<int>& staffStatLevel) {
  for (int slot = 0; slot < std::ssize(UpToNone(staff)); ++slot) {
    // The lists run in parallel by slot and may be shorter than staff. A slot beyond staffIds
    // reads as kNoStaff, and a negative id fails the whole check.
    const int staffId = ItemOr(staffIds, slot, kNoStaff);
    if (staffId < 0) return false;
    // A record can name a member who is no longer in the profile. This has to be ruled out first,
    // because the member fetched below is used without a null test.
    if (!Profile().HasStaffProfileDataById(staffId)) {
      GameLog::LogErrorFormat("Assigned staff id '{0}' is not more valid.", staffId);
      return false;
    }
    const auto member = Profile().GetStaffProfileDataByID(staffId);
    const int energy = MissionStaff::EnergyNeeded(ItemOr(energyRequired, slot), member->InHospitalId);
    // Exactly enough energy passes: with 10 needed, 10.0 is accepted and 9.5 is not.
    if (member->EnergyCurrentFloat < static_cast<float>(energy)) return false;
    // A slot with no stat, or with "NONE", asks for energy only. It must be skipped before the
    // text is parsed as a training stat.
    const std::string stat = ItemOr(staffStat, slot, "NONE");
    if (stat == "NONE") continue;
    const int level = member->getCurrentLevelForTrainingStat(Constants::ParseEnum<TrainingItemTypes>(stat));
    if (level < ItemOr(staffStatLevel, slot)) return false;
  }
  return true;
}

// Looks at the row's plain numbers and not at who is assigned, so it can be asked before any staff
// is chosen.
bool MissionManager::needsStaffEnergy(const std::vector<std::string>& staff, const std::vector<int>& energyRequired) {
  for (int slot = 0; slot < std::ssize(UpToNone(staff)); ++slot) {
    if (ItemOr(energyRequired, slot) > 0) return true;
  }
  return false;
}

bool MissionManager::needsStaffEnergy(const MissionDataEntry& row) {
  return needsStaffEnergy(row.staff, row.staffenergyrequired);
}

// The assigned ids come from the record and the requirements from the content row. A record
// without a status cannot start.
bool MissionManager::canStartMission(const ProfileActiveMissionData& record) const {
  const Status status = missionStatus.Get(record.id);
  if (!status) return false;
  const MissionDataEntry& row = *status->missionData;
  return hasStaffAndEnergy(record.staffIds, row.staff, row.staffenergyrequired, row.staffskillrequired,
                           row.staffskilllevelrequired);
}

// The record must not be null. The profile is saved even when the mission has no status and no
// energy was spent; the result is what SpendEnergy reported, or false without a status.
bool MissionManager::useEnergyForMission(Record record) {
  const Status status = missionStatus.Get(record->id);
  const bool hadStaff = status && MissionStaff::SpendEnergy(*record, status->missionData->staffenergyrequired);
  SaveProfile();
  return hadStaff;
}

// Counts any kind of assignment, where isStaffAssignedToMission below accepts ActiveMission only.
bool MissionManager::isStaffAssigned(int staffId) { return UsedStaffManager::Instance()->IsBusy(staffId); }

bool MissionManager::isStaffAssignedToMission(int staffId) {
  return UsedStaffManager::Instance()->IsBusy(staffId, StaffAssignationType::ActiveMission);
}

// Only the listed missions are searched, so a member busy on a hidden one gives null, as does a
// record without a status.
RowPtr<MissionDataEntry> MissionManager::getMissionDataOfStaff(int staffId) const {
  if (!isStaffAssignedToMission(staffId)) return nullptr;
  const Record record = FindRecordOfStaff(Profile().ListMissions, staffId);
  const Status status = record ? missionStatus.Get(record->id) : nullptr;
  return status ? status->missionData : nullptr;
}

}  // namespace game
