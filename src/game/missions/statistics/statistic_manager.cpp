/*
 * Answers two questions about a statistic: what its value is now, and which screen the player
 * should be sent to for it. Text ids are parsed to enum values first and then take the same path
 * as calls made with the enum. Consumable counters are found in a small table, and the remaining
 * statistics are passed by a switch to the readers in the Statistics namespace, which work the
 * number out on each call. Statistics that need more than a hospital go through
 * MultiParameterStatisticManager, which takes a list of text parameters and logs those it cannot
 * use.
 */
#include "game/missions/statistics/statistic_manager.h"

#include "engine/base/text.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/statistics/statistics.h"
#include "game/profile/local_profile_data.h"

namespace game {

using namespace Statistics;

namespace {

using Value = StatisticValues;

// The two statistics that count a consumable.
struct ItemCounters {
  // The item whose descriptor holds both counts.
  ConsumableType item;
  // Also decides the call to action: this one leads to the item shop, while the spent one does
  // not.
  Value collected;
  Value spent;
};

// Three methods search this table: the value reader, the lookup of the consumable and the call to
// action. A new consumable therefore needs one row here and no case in the switch. Each statistic
// should appear once, since the searches stop at the first match.
constexpr ItemCounters kItemCounters[] = {
    {ConsumableType::Hypothermy, Value::ItemHypothermyCollected, Value::ItemHypothermySpent},
    {ConsumableType::Insurance, Value::ItemInsuranceCollected, Value::ItemInsuranceSpent},
    {ConsumableType::Campaign, Value::ItemCampaignCollected, Value::ItemCampaignSpent},
    {ConsumableType::EnergyNormal, Value::ItemEnergyNormalCollected, Value::ItemEnergyNormalSpent},
    {ConsumableType::EnergySilver, Value::ItemEnergySilverCollected, Value::ItemEnergySilverSpent},
    {ConsumableType::EnergyGold, Value::ItemEnergyGoldCollected, Value::ItemEnergyGoldSpent}};

// For readers that are asked about one hospital at a time, such as beds, episodes and seasons. The
// others receive the empty id unchanged and give it their own meaning.
std::string OrDefault(const std::string& hospitalId) {
  return hospitalId.empty() ? Design().getDefaultHospitalId() : hospitalId;
}

}  // namespace

int StatisticManager::getIdValue(StatisticValues type, const std::string& hospitalId) {
  // The table is tried before the switch, so the collected and spent statistics of these items
  // need no case below.
  for (const ItemCounters& counters : kItemCounters) {
    if (type == counters.collected) return ItemStatistics::CalculateItemCollected(counters.item);
    if (type == counters.spent) return ItemStatistics::CalculateItemSpent(counters.item);
  }
  // clang-format off
  switch (type) {
    case Value::HardCurrencyAcquired: return CurrencyStatistics::CurrencyAcquired(CurrencyTypes::HardCurrency);
    case Value::HardCurrencySpent: return CurrencyStatistics::CurrencySpent(CurrencyTypes::HardCurrency);
    case Value::SoftCurrencyAcquired: return CurrencyStatistics::CurrencyAcquired(CurrencyTypes::SoftCurrency);
    case Value::SoftCurrencySpent: return CurrencyStatistics::CurrencySpent(CurrencyTypes::SoftCurrency);
    case Value::Reputation: return CurrencyStatistics::GetReputation();
    case Value::ReputationCollected: return CurrencyStatistics::GetReputationCollected();

    // An empty id would not name a hospital whose wards can be listed, so the default hospital
    // stands in for it here and for the used beds.
    case Value::TotalBeds: return HospitalStatistics::CalculateTotalBeds(OrDefault(hospitalId));
    case Value::UsedBeds: return HospitalStatistics::CalculateUsedBeds(OrDefault(hospitalId));
    case Value::RushConstructions: return HospitalStatistics::CalculateRushConstructions(hospitalId);
    case Value::RushUpgrades: return HospitalStatistics::CalculateRushUpgrades(hospitalId);
    case Value::AverageEfficiency: return HospitalStatistics::CalculateAverageEfficiency();
    // Wings are counted as the hospitals owned, whatever hospital id was passed.
    case Value::TotalWings: return HospitalStatistics::CalculateTotalHospitals();
    case Value::PatientsDischarged: return HospitalStatistics::calculateTotalPatientsDischarged(hospitalId);
    case Value::CashFromDepartments: return HospitalStatistics::calculateCashFromDepartments(hospitalId);

    case Value::TotalDepartments: return DepartmentStatistics::CalculateTotalDepartments(hospitalId);
    case Value::EmptyDepartments: return DepartmentStatistics::CalculateEmptyDepartments(hospitalId);
    case Value::TotalConstructionDepartments:
      return DepartmentStatistics::CalculateTotalConstructionDepartments(hospitalId);
    case Value::TotalUpgrades: return DepartmentStatistics::CalculateTotalUpgrades(hospitalId);
    case Value::TotalDepartmentsBought: return DepartmentStatistics::CalculateTotalDepartmentsBought(hospitalId);
    // Passes an empty id, so the hospital asked for has no effect on this figure, unlike on the
    // other department counts around it.
    case Value::TotalDepartmentsFilled: return DepartmentStatistics::CalculateTotalDepartmentsFilled("");

    case Value::TotalOperations: return OperetionStatistics::CalculateTotalOperations();
    case Value::FailedOperations: return OperetionStatistics::CalculateFailedOperations();
    case Value::TotalOperationsGrind: return OperetionStatistics::CalculateTotalOperationsGrind();
    case Value::TotalOperationsNotGrind: return OperetionStatistics::CalculateTotalOperationsNotGrind();
    case Value::TotalOperationsSucceed: return OperetionStatistics::CalculateTotalOperationsSucceed();

    case Value::TotalStaff: return StaffStatistics::CalculateTotalStaff(hospitalId);
    case Value::RecruitPurchased: return StaffStatistics::CalculateRecruitPurchased(hospitalId);
    // The hospital id is not used here either; the count is made with an empty one.
    case Value::StaffAtFullEnergy: return StaffStatistics::CalculateStaffAtFullEnergy("");
    case Value::RegenerateStaffFullEnergy: return StaffStatistics::CalculateStaffRegenerated(hospitalId);
    case Value::StaffTransfer: return Profile().StaffTransferedAmount;

    case Value::TotalItems: return ItemStatistics::CalculateTotalItems();
    case Value::TrainingUsed: return ItemStatistics::CalculateTrainingUsed(hospitalId);
    case Value::EnergyItemsCollected: return ItemStatistics::CalculateEnergyItemsCollected();
    case Value::EnergyItemsSpent: return ItemStatistics::CalculateEnergyItemsSpent();

    case Value::SocialLogin: return SocialStatistics::SocialLogin();
    case Value::InviteFriend: return SocialStatistics::InviteFriend();

    case Value::TotalMissionsCompleted: return MissionsStatistics::TotalMissionsCompleted(hospitalId);
    case Value::MissionsCompleted: return MissionsStatistics::MissionsCompleted(hospitalId);
    case Value::PassiveMissionsCompleted: return MissionsStatistics::PassiveMissionsCompleted(hospitalId);
    case Value::GrindMissionsCompleted: return MissionsStatistics::GrindMissionsCompleted(hospitalId);
    case Value::SecondaryMissionsCompleted: return MissionsStatistics::SecondaryMissionsCompleted(hospitalId);
    // Episode progress is kept per hospital, so an empty id is replaced by the default one before
    // the lookup, as it is for the seasons.
    case Value::EpisodesCompleted: return ProgressionStatistics::EpisodesCompleted(OrDefault(hospitalId));
    case Value::SeasonsCompleted: return ProgressionStatistics::SeasonsCompleted(OrDefault(hospitalId));
    // A value without a case or table row quietly reads as 0. A new statistic has to be added
    // above, or it will look like one without progress.
    default: return 0;
  }
  // clang-format on
}

int StatisticManager::getIdValue(const std::string& id, const std::string& hospitalId) {
  return getIdValue(Constants::ParseEnum<Value>(id), hospitalId);
}

// Max is the answer for a statistic that belongs to no consumable. TrainingUsed is handled apart
// because it has no collected and spent pair and so no row in the table.
ConsumableType StatisticManager::getConsumableTypeForStatisticValue(StatisticValues type) {
  for (const ItemCounters& counters : kItemCounters) {
    if (type == counters.collected || type == counters.spent) return counters.item;
  }
  return type == Value::TrainingUsed ? ConsumableType::TrainingCardBox : ConsumableType::Max;
}

CallToActionType StatisticManager::getCallToActionType(StatisticValues type) {
  using enum StatisticValues;
  // Relies on the order of the enum: HardCurrencyAcquired has to stay the lowest statistic and
  // SecondaryMissionsCompleted the highest. A value added outside that range is logged and gets
  // Max, even if a test for it is written below.
  if (type < HardCurrencyAcquired || type > SecondaryMissionsCompleted) {
    GameLog::Log("call to action for statistic " + EnumName(type) + " not found");
    return CallToActionType::Max;
  }
  // Captures the type so that the groups below read as plain lists. No statistic stands in two of
  // them, so the order of the tests does not change the result.
  const auto isAmong = [type](std::initializer_list<Value> values) { return Holds(values, type); };
  if (type == HardCurrencyAcquired) return CallToActionType::HardCurrencyShop;
  // Grinding has a target of its own, so it is kept out of the group of surgeries further down.
  if (type == TotalOperationsGrind) return CallToActionType::OperateScreen;
  if (type == TrainingUsed) return CallToActionType::StaffCollection;
  if (type == StaffTransfer) return CallToActionType::StaffTransfer;
  if (isAmong({TotalStaff, RecruitPurchased})) return CallToActionType::RecluitmentShop;
  if (isAmong({SocialLogin, InviteFriend})) return CallToActionType::SocialMission;
  if (isAmong({TotalOperations, FailedOperations, TotalOperationsNotGrind, TotalOperationsSucceed})) {
    return CallToActionType::Operate;
  }
  if (isAmong({RushConstructions, RushUpgrades, TotalDepartments, TotalWings, TotalConstructionDepartments,
               TotalDepartmentsBought})) {
    return CallToActionType::BuildShop;
  }
  if (isAmong({TotalMissionsCompleted, MissionsCompleted, PassiveMissionsCompleted, GrindMissionsCompleted,
               SecondaryMissionsCompleted})) {
    return CallToActionType::MissionStates;
  }
  // The search compares the collected column alone. ItemInsuranceCollected leads to the item shop,
  // while ItemInsuranceSpent falls through to Manage.
  if (type == TotalItems || Holds(kItemCounters, type, &ItemCounters::collected)) {
    return CallToActionType::ItemShop;
  }
  // What is left inside the range ends here, among others the beds, the reputation and the soft
  // currency.
  return CallToActionType::Manage;
}

CallToActionType StatisticManager::getCallToActionType(const std::string& id) {
  return getCallToActionType(Constants::ParseEnum<Value>(id));
}

// Counts the entries of the map, not the amounts they may stand for.
int StatisticManager::calculateTotalTrainingCards() { return static_cast<int>(Profile().TrainingItemMap.size()); }

// The hospital parameter is unnamed because neither statistic uses it; it keeps the call in the
// same shape as in StatisticManager.
int MultiParameterStatisticManager::getIdValue(MultiParameterStatisticValues type, const std::string&,
                                               const std::vector<std::string>& aditionalParams) {
  using enum MultiParameterStatisticValues;
  // Max is no statistic, so it gives 0 without the error logged below.
  if (type == Max) return 0;
  // Both statistics need two parameters: staff and room for StaffInRoom, stat and level for
  // StaffLevelReached. With fewer, the call drops to the error below, and this test also protects
  // the two index reads.
  if (aditionalParams.size() >= 2) {
    if (type == StaffInRoom) return StaffStatistics::GetStaffInRoom(aditionalParams[0], aditionalParams[1]);
    // The third parameter may be missing and then counts as "False". With "Skill", "3" and "True",
    // only staff who started below level 3 in that stat are counted. Text that is not a bool
    // leaves this empty, and the call ends in the error.
    const std::optional<bool> trainedOnly = ParseBool(ItemOr(aditionalParams, 2, "False"));
    if (type == StaffLevelReached && trainedOnly) {
      return StaffStatistics::CalculateStaffWithLevel(aditionalParams[0], aditionalParams[1], *trainedOnly);
    }
  }
  // Reached with too few parameters, an unreadable flag or a type that has no branch above. The
  // log shows the parameters as they came, and the 0 returned looks the same as a true count of
  // none.
  GameLog::LogErrorFormat("Multiparameter Statistic {0} failed, bad configuration: {1}", type,
                          Join(aditionalParams, ", "));
  return 0;
}

int MultiParameterStatisticManager::getIdValue(const std::string& id, const std::string& hospitalId,
                                               const std::vector<std::string>& aditionalParams) {
  return getIdValue(Constants::ParseEnum<MultiParameterStatisticValues>(id), hospitalId, aditionalParams);
}

CallToActionType MultiParameterStatisticManager::getCallToActionType(MultiParameterStatisticValues type) {
  using enum MultiParameterStatisticValues;
  // Max means there is no screen to offer. A new statistic must be named here to get one, and
  // nothing is logged if it is not.
  return type == StaffLevelReached || type == StaffInRoom ? CallToActionType::Manage : CallToActionType::Max;
}

CallToActionType MultiParameterStatisticManager::getCallToActionType(const std::string& id) {
  return getCallToActionType(Constants::ParseEnum<MultiParameterStatisticValues>(id));
}

}  // namespace game
