#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"

// The readers behind objectives and conditions. Each computes its value on demand. An `id` is the name of a value of
// the enumeration that the reader is about, and an empty hospital id means the whole player.
namespace game::Statistics {

struct CurrencyStatistics {
  // The balance held now.
  static int CurrencyAcquired(CurrencyTypes currencyType);
  // Only the spending of cash is counted.
  static int CurrencySpent(CurrencyTypes currencyType);
  static int GetReputation();
  static int GetReputationCollected();
};

// Departments of locked hospitals do not count, and a type includes its beach twin. NONE and MAX stand for any type.
struct DepartmentStatistics {
  static int CalculateTotalDepartments(const std::string& hospitalId);
  static int CalculateTotalDepartmentsBought(const std::string& hospitalId);
  static int CalculateTotalDepartmentsFilled(const std::string& hospitalId);
  static int CalculateTotalConstructionDepartments(const std::string& hospitalId);
  static int CalculateEmptyDepartments(const std::string& hospitalId);
  static int CalculateTotalUpgrades(const std::string& hospitalId);
  static bool IsValidDepartmentForStaffAssignment(DepartmentType type);

  static int GetDepartmentOfTypeBuilded(const std::string& id);
  static int GetDepartmentsLogicValue(const std::string& id);
  static int GetDepartmentsBoughtValue(const std::string& id);
  static int GetDepartmentsFilledValue(const std::string& id);
  // The highest level, or -1 without such a department.
  static int GetDepartmentsUpgraded(const std::string& id);
  // The cycle counters are player-wide.
  static int GetCyclesPerDepartment(const std::string& id, const std::string& hospitalId);
  static int GetCyclesPerDepartmentLogic(const std::string& id);
  static int GetStaffAssignedCounterInDepartment(const std::string& roomID);
  static int GetStaffAssignedCounterInDepartmentLogic(const std::string& roomID);
};

struct HospitalStatistics {
  static int CalculateTotalBeds(const std::string& hospitalId);
  static int CalculateUsedBeds(const std::string& hospitalId);
  static int CalculateAverageEfficiency();
  static int CalculateTotalHospitals();
  static int CalculateRushConstructions(const std::string& hospitalId);
  static int CalculateRushUpgrades(const std::string& hospitalId);
  static int calculateTotalPatientsDischarged(const std::string& hospitalId);
  static int calculateCashFromDepartments(const std::string& hospitalId);
};

struct ItemStatistics {
  static int CalculateTotalItems();
  static int CalculateItemCollected(ConsumableType type);
  static int CalculateItemSpent(ConsumableType type);
  static int CalculateEnergyItemsCollected();
  static int CalculateEnergyItemsSpent();
  static int CalculateTrainingUsed(const std::string& hospitalId);
  static int GetItemsCurrentAmount(const std::string& id);
};

struct MissionsStatistics {
  static int MissionsCompleted(const std::string& hospitalId);
  static int PassiveMissionsCompleted(const std::string& hospitalId);
  static int GrindMissionsCompleted(const std::string& hospitalId);
  static int SecondaryMissionsCompleted(const std::string& hospitalId);
  static int TotalMissionsCompleted(const std::string& hospitalId);
  // For these two only an absent id means every hospital. The second adds the passive missions.
  static int CountMissionStatesValue(const std::string& id, const std::optional<std::string>& hospitalId);
  static int CountAllMissionStatesValue(const std::string& id, const std::optional<std::string>& hospitalId);
};

struct OperetionStatistics {
  static int CalculateTotalOperations();
  static int CalculateTotalOperationsGrind();
  static int CalculateTotalOperationsNotGrind();
  static int CalculateTotalOperationsSucceed();
  static int CalculateFailedOperations();
  static int CalculateTotalOperationsOfType(const std::string& id);
  static int CalculateTotalOperationsNoGrindOfType(const std::string& id);
  static int CalculateTotalSucceedOperationsOfType(const std::string& id);
};

struct ProgressionStatistics {
  // The number of the current episode.
  static int EpisodesCompleted(const std::string& hospitalId);
  static int SeasonsCompleted(const std::string& hospitalId);
  // A mission that waits for its claim counts as done.
  static bool IsCurrentEpisodeComplete(const std::string& hospitalId);
  static bool HasShownMissionNarrative(const std::string& id);
  static bool SpecialMissionsConditions(const std::string& id);
  static bool LastOperationCondition(const std::string& id);
  static bool WatchedMovieEpisode(const std::string& id);
};

struct ResearchStatistics {
  static bool ResearchActive(const std::string& id);
  static int ResearchTreeLevel(const std::string& id);
  static int ResearchPercent(const std::string& id);
};

struct SocialStatistics {
  static int SocialLogin();
  static int InviteFriend();
};

struct StaffStatistics {
  static int CalculateTotalStaff(const std::string& hospitalId);
  static int CalculateRecruitPurchased(const std::string& hospitalId);
  static int CalculateStaffRegenerated(const std::string& hospitalId);
  static int CalculateStaffAtFullEnergy(const std::string& hospitalId);
  // The members with a stat at the level; the stat Max adds up all three.
  static int CalculateStaffWithLevel(const std::string& id, const std::string& lvl,
                                     bool ignoreStaffWithHigherBaseLevel);
  // The members of a category who work in departments of a type.
  static int GetStaffInRoom(const std::string& staffID, const std::string& roomID);
  static int GetStaffOwnedOfType(const std::string& id);
  static int GetStaffInBreakRoom(const std::string& id);
  static int GetStaffTransferValue(const std::string& id);
};

}  // namespace game::Statistics
