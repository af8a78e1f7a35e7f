// How objectives and start conditions are measured.

#include "game/app_core/util/constants.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/statistics/statistics.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

using namespace mission_support;

namespace {

// The mission with this id has no measured objective; checkCompletion answers for it straight from
// a login flag in the profile.
constexpr std::string_view kSocialLoginMission = "FB001";

// A mission that is found nowhere blocks nothing.
bool WarnNotFound(const std::string& id) {
  GameLog::LogWarning("Mission or passive mission id: " + id + " not found");
  // The answer is true for both callers, so a misspelt id in a condition row lets the mission
  // through and leaves only a log line, instead of locking it for good.
  return true;
}

// The id may belong to a story, passive or event mission, so the three stores are asked in that
// order and the first one that knows it decides. A passive mission counts only once it is Killed,
// which happens when its reward is claimed; one still waiting for its prize has not succeeded yet.
bool HasSucceeded(const MissionManager& story, const std::string& id) {
  if (story.missionStatus.Contains(id)) return story.MissionHasBeenClaimed(id);
  if (const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(id)) {
    return passive->passiveMissionState == PassiveMissionStates::Killed;
  }
  if (const auto state = MissionEventMissionManager::Instance()->StateOfMission(id)) {
    return state == MissionStates::Completed || state == MissionStates::Killed;
  }
  return WarnNotFound(id);
}

bool IsInProgress(const MissionManager& story, const std::string& id) {
  if (const auto status = story.missionStatus.Get(id)) {
    using enum MissionStates;
    const MissionStates state = status->missionState;
    // A finished story mission whose prize is unclaimed still counts as in progress, and so does
    // one that is active but hidden.
    return state == InList || state == ActiveHidden || state == CompletedWaitPrize;
  }
  if (const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(id)) {
    using enum PassiveMissionStates;
    return passive->passiveMissionState == InList || passive->passiveMissionState == CompletedWaitPrize;
  }
  return WarnNotFound(id);
}

// The family, direction, id and amount columns are parallel lists: entry i of each together forms
// one test. All tests must hold, and a row without tests passes.
bool ValueTestsHold(const ConditionDataEntry& condition, const std::string& hospitalId) {
  const auto families = UpToNone(condition.conditionfamily);
  for (int i = 0; i < std::ssize(families); ++i) {
    const auto family = Constants::ParseEnum<ObjectiveFamily>(families[i]);
    const auto direction = Constants::ParseEnum<ConditionDirection>(ItemOr(condition.conditiondirection, i));
    const int value = MissionManager::getDataValue(family, ItemOr(condition.conditionid, i), hospitalId);
    const int amount = ItemOr(condition.conditionamount, i);
    // Both bounds include the amount itself. With an amount of 5, Over passes at 5 and fails at 4,
    // while the other direction passes at 5 and fails at 6.
    if (direction == ConditionDirection::Over ? value < amount : value > amount) return false;
  }
  return true;
}

}  // namespace

// Single point where an objective or condition is turned into a number; the family decides which
// statistic is asked and what the id refers to. Start conditions and completion checks both come
// through here, so a changed case affects both.
int MissionManager::getDataValue(ObjectiveFamily family, const std::string& id,
                                 const std::optional<std::string>& hospitalId,
                                 const std::vector<std::string>& additionalParams) {
  using Family = ObjectiveFamily;
  using namespace Statistics;
  const std::string hospital = hospitalId.value_or("");
  // clang-format off
  switch (family) {
    // The caller's hospital is not passed on for this family; HospitalStatistics makes the same
    // call with it.
    case Family::Statistics: return StatisticManager::getIdValue(id, "");
    case Family::HospitalStatistics: return StatisticManager::getIdValue(id, hospital);
    case Family::Multiparameter: return MultiParameterStatisticManager::getIdValue(id, hospital, additionalParams);
    case Family::Items: return ItemStatistics::GetItemsCurrentAmount(id);
    case Family::Departments:
    case Family::DepartmentsFinish: return DepartmentStatistics::GetDepartmentOfTypeBuilded(id);
    case Family::DepartmentsLogic: return DepartmentStatistics::GetDepartmentsLogicValue(id);
    case Family::DepartmentsBought: return DepartmentStatistics::GetDepartmentsBoughtValue(id);
    case Family::DepartmentsFilled: return DepartmentStatistics::GetDepartmentsFilledValue(id);
    case Family::DepartmentsUpgraded: return DepartmentStatistics::GetDepartmentsUpgraded(id);
    case Family::CyclesPerDepartment: return DepartmentStatistics::GetCyclesPerDepartment(id, hospital);
    case Family::CyclesPerDepartmentLogic: return DepartmentStatistics::GetCyclesPerDepartmentLogic(id);
    case Family::StaffAssignOnDepartment: return DepartmentStatistics::GetStaffAssignedCounterInDepartment(id);
    case Family::StaffAssignOnDepartmentLogic: return DepartmentStatistics::GetStaffAssignedCounterInDepartmentLogic(id);
    case Family::Staff: return StaffStatistics::GetStaffOwnedOfType(id);
    case Family::StaffInBreakRoom: return StaffStatistics::GetStaffInBreakRoom(id);
    case Family::StaffTransfer: return StaffStatistics::GetStaffTransferValue(id);
    case Family::Surgeries: return OperetionStatistics::CalculateTotalOperationsOfType(id);
    case Family::SurgeriesNotGrind: return OperetionStatistics::CalculateTotalOperationsNoGrindOfType(id);
    case Family::SurgeriesSucceed: return OperetionStatistics::CalculateTotalSucceedOperationsOfType(id);
    // The two mission state counts receive the optional itself, so they can still tell a missing
    // hospital from an empty one.
    case Family::MissionStates: return MissionsStatistics::CountMissionStatesValue(id, hospitalId);
    case Family::AllMissionStates: return MissionsStatistics::CountAllMissionStatesValue(id, hospitalId);
    case Family::Special: return ProgressionStatistics::SpecialMissionsConditions(id);
    case Family::Conditions: return ProgressionStatistics::LastOperationCondition(id);
    case Family::Episodes: return ProgressionStatistics::WatchedMovieEpisode(id);
    case Family::Narratives: return ProgressionStatistics::HasShownMissionNarrative(id);
    case Family::ResearchPercent: return ResearchStatistics::ResearchPercent(id);
    case Family::ResearchTreeLevel: return ResearchStatistics::ResearchTreeLevel(id);
    case Family::ResearchActive: return ResearchStatistics::ResearchActive(id);
    case Family::TimeManagement: return Profile().GetTimeManagementScore(id);
    // A family without a case measures 0. A Global objective counting up to 3 would then stay
    // unmet, while one counting down to 3 would be met at once, because 0 <= 3.
    default: return 0;
  }
  // clang-format on
}

// The baseline and progress are the caller's stored values and are updated in place, so the caller
// has to keep them from one check to the next.
bool MissionManager::checkCompletion(const MissionStatus& status, int& initialAmount, int& objectiveProgress,
                                     bool& forceSave) {
  // This returns before the mission row is read and leaves the three output arguments as they
  // were.
  if (status.id == kSocialLoginMission) return Profile().FirstFacebookLogin;
  const MissionDataEntry& row = *status.missionData;
  // A nursery score is stored under its mission's id.
  const std::string& objectiveId = row.objectivefamily == ObjectiveFamily::TimeManagement ? status.id : row.objectiveid;
  return checkCompletition(status.id, row.availableinhospitalid, row.objectivefamily, objectiveId,
                           row.objectiveamounttype, row.objectiveamountdirection, row.objectiveamount, initialAmount,
                           objectiveProgress, forceSave);
}

// Global objectives compare the current value with the amount; the others count the change since
// initialAmount. forceSave is only ever raised here, so the caller must set it to false
// beforehand.
bool MissionManager::checkCompletition(const std::string& missionId, const std::optional<std::string>& hospitalId,
                                       ObjectiveFamily family, const std::string& objectiveId,
                                       ObjectiveAmountType amountType, ObjectiveAmountDirection direction, int amount,
                                       int& initialAmount, int& objectiveProgress, bool& forceSave) {
  const int value = getDataValue(family, objectiveId, hospitalId);
  // The sign lets a falling value count as positive progress: from a baseline of 10 down to 7, (7
  // - 10) * -1 gives 3.
  const int sign = direction == ObjectiveAmountDirection::Down ? -1 : 1;
  bool met = false;
  if (amountType == ObjectiveAmountType::Global) {
    objectiveProgress = value;
    // For a Down objective the amount is a ceiling, so progress holds the raw value and the goal
    // is reached when it has dropped to the amount or below.
    met = sign > 0 ? value >= amount : value <= amount;
  } else {
    const int progress = SaturatingMultiply(SaturatingSubtract(value, initialAmount), sign);
    // Progress normally never shrinks. CyclesPerDepartment is the exception: its progress follows
    // the value down as well, and its baseline stays put.
    if (family == ObjectiveFamily::CyclesPerDepartment || progress >= objectiveProgress) {
      objectiveProgress = progress;
    } else {
      // The value fell back: the progress is kept, and counts on from where the value is now.
      initialAmount = SaturatingSubtract(value, SaturatingMultiply(objectiveProgress, sign));
      // With a baseline of 10 and progress 5, a value that drops to 12 would give only 2, so the
      // baseline moves to 7 and a later 13 counts as 6. The moved baseline belongs with the kept
      // progress, hence the request to save.
      forceSave = true;
    }
    met = objectiveProgress >= amount;
  }

  // For operation missions reaching the amount is not enough: a successful surgery made for this
  // very mission must be among the last ones. Otherwise counting restarts from the current value,
  // and a relative objective needs its full amount again.
  if (met && isOperationMission(family) && !isValidOperationMissionCompletition(missionId)) {
    initialAmount = value;
    objectiveProgress = 0;
    return false;
  }
  return met;
}

// An empty surgery list gives false, as does one holding only failed surgeries or surgeries of
// other missions.
bool MissionManager::isValidOperationMissionCompletition(const std::string& missionId) {
  return std::ranges::any_of(Profile().LastSurgeries,
                             [&](const auto& surgery) { return surgery->missionId == missionId && !surgery->failed; });
}

bool MissionManager::checkCondition(const std::string& missionId, const std::string& hospitalId,
                                    RowPtr<ConditionDataEntry> condition) {
  // A missing condition row blocks the mission, unlike an unknown mission id inside a row, which
  // blocks nothing. Callers may therefore rely on a non-null condition after a true result.
  if (!condition) {
    GameLog::LogError("Mission without condition to start: " + missionId);
    return false;
  }
  // The checks stop at the first failure, so statistics are read only when the narrative thread
  // and the mission lists already agree. The thread bound is inclusive: a condition at 12 opens
  // when the hospital reaches 12.
  return ProfileManager::Instance()->GetMainNarrativeThread(hospitalId) >= condition->mainnarrativethread &&
         std::ranges::all_of(UpToNone(condition->missionidssucceed),
                             [&](const std::string& id) { return HasSucceeded(*this, id); }) &&
         std::ranges::all_of(UpToNone(condition->missionidsinprogress),
                             [&](const std::string& id) { return IsInProgress(*this, id); }) &&
         ValueTestsHold(*condition, hospitalId);
}

}  // namespace game
