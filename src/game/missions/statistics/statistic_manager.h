#pragma once

#include "game/content_data/rows/item_enums.h"

namespace game {

NAMED_ENUM(StatisticValues, HardCurrencyAcquired, HardCurrencySpent, SoftCurrencyAcquired, SoftCurrencySpent,
           Reputation, TotalBeds, UsedBeds, RushConstructions, RushUpgrades, AverageEfficiency, TotalOperations,
           FailedOperations, TotalStaff, TotalDepartments, EmptyDepartments, TotalWings, RecruitPurchased,
           PatientsDischarged, TotalItems, ItemHypothermyCollected, ItemHypothermySpent, ItemInsuranceCollected,
           ItemInsuranceSpent, ItemCampaignCollected, ItemCampaignSpent, TotalConstructionDepartments, TotalUpgrades,
           TrainingUsed, TotalOperationsGrind, TotalOperationsNotGrind, TotalDepartmentsBought, TotalOperationsSucceed,
           TotalDepartmentsFilled, CashFromDepartments, StaffAtFullEnergy, ReputationCollected,
           ItemEnergyNormalCollected, ItemEnergyNormalSpent, ItemEnergySilverCollected, ItemEnergySilverSpent,
           ItemEnergyGoldCollected, ItemEnergyGoldSpent, SocialLogin, InviteFriend, StaffTransfer,
           TotalMissionsCompleted, MissionsCompleted, PassiveMissionsCompleted, RegenerateStaffFullEnergy,
           GrindMissionsCompleted, SecondaryMissionsCompleted, EnergyItemsCollected, EnergyItemsSpent,
           EpisodesCompleted, SeasonsCompleted, Score, Max);

// Reads the named statistics that objectives and achievements measure.
class StatisticManager {
 public:
  // An empty hospital id gives the player-wide value.
  static int getIdValue(StatisticValues type, const std::string& hospitalId);
  static int getIdValue(const std::string& id, const std::string& hospitalId);
  static ConsumableType getConsumableTypeForStatisticValue(StatisticValues type);
};

}  // namespace game
