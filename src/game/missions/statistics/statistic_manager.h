#pragma once

#include "game/content_data/rows/item_enums.h"
#include "game/missions/objectives/call_to_action_type.h"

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
  // Max for a statistic that is not about an item.
  static ConsumableType getConsumableTypeForStatisticValue(StatisticValues type);
  // Where the player can make the statistic grow.
  static CallToActionType getCallToActionType(StatisticValues type);
  static CallToActionType getCallToActionType(const std::string& id);
  static int calculateTotalTrainingCards();
};

NAMED_ENUM(MultiParameterStatisticValues, StaffLevelReached, StaffInRoom, Max);

// Reads the statistics that take parameters. They are all player-wide.
class MultiParameterStatisticManager {
 public:
  static int getIdValue(MultiParameterStatisticValues type, const std::string& hospitalId,
                        const std::vector<std::string>& aditionalParams);
  static int getIdValue(const std::string& id, const std::string& hospitalId,
                        const std::vector<std::string>& aditionalParams);
  static CallToActionType getCallToActionType(MultiParameterStatisticValues type);
  static CallToActionType getCallToActionType(const std::string& id);
};

}  // namespace game
