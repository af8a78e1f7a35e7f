/*
 * Adds up the perk bonuses of each hospital from the departments in the profile. GetPerkBonus
 * rebuilds the whole table at every query, so its answers follow the profile without any notice of
 * changes, at the cost of a pass over all owned departments. The last method builds the item name
 * of a perk instead.
 */
#include "game/hospital_sim/boosts/perks_helper.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

struct PerkTable {
  // Only a hospital with some perk has an entry.
  OrderedMap<std::string, OrderedMap<GamePerks, float>> finalPerksBonusDict;
};

}  // namespace

void PerksHelper::RefreshInternalPerksBonus() {
  Slot<PerkTable>().finalPerksBonusDict.Clear();
  for (const auto& department : Profile().DepartmentsOwned) {
    if (department->PerkLevel <= 0) continue;
    const GamePerks perk = Design().GetPerkIDforDepartmentType(department->Type);
    if (perk != GamePerks::None) AddPerkBonus(perk, department->PerkLevel, department->HospitalId);
  }
}

void PerksHelper::AddPerkBonus(GamePerks type, int level, const std::string& hospitalId) {
  // Departments with the same perk in one hospital add up: 0.05 and 0.1 give 0.15. A bonus added
  // from elsewhere lasts only until the next refresh clears the table.
  const float value = AtLevel(Design().PerkEntriesDataMap.At(type)->perkvalues, level);
  Slot<PerkTable>().finalPerksBonusDict.GetOrAdd(hospitalId).GetOrAdd(type) += value;
}

float PerksHelper::GetPerkBonus(GamePerks type, const std::string& hospitalId) {
  RefreshInternalPerksBonus();
  const auto& table = Slot<PerkTable>().finalPerksBonusDict;
  // An empty id asks for the sum over all hospitals in the table.
  if (hospitalId.empty()) {
    float sum = 0;
    for (const auto& [id, perks] : table) sum += perks.Get(type);
    return sum;
  }
  if (const auto* perks = table.Find(hospitalId)) return perks->Get(type);
  // A catch-up asks at every discharge.
  if (!GameLog::hideNormalLogs())
    GameLog::LogWarning("Trying to access the perk data of a hospital that hasn't been initalized");
  // This is also the plain result for a hospital where no perk has been raised, as it has no
  // entry.
  return 0;
}

float PerksHelper::GetPerkBonus(DepartmentType type, const std::string& hospitalId) {
  const GamePerks perk = Design().GetPerkIDforDepartmentType(type);
  // -1 says that the department type has no perk at all, unlike 0, which is a perk without a
  // bonus.
  return perk == GamePerks::None ? -1 : GetPerkBonus(perk, hospitalId);
}

float PerksHelper::GetSupplyDiscountLowerPercent(CurrencyTypes costType, const std::string& hospitalId) {
  // Prices in hard currency get no discount.
  return costType == CurrencyTypes::HardCurrency ? 0 : GetPerkBonus(GamePerks::SupplyDiscount, hospitalId);
}

std::string PerksHelper::GetPerkItemNameByPerkId(GamePerks perkId, const std::string& hospitalId) {
  const auto row = Design().PerkEntriesDataMap.Get(perkId);
  if (!row) return perkId == GamePerks::FreePurchase ? PlayerDataUpdateReasons::Gift : "";
  const auto departments = DepartmentsHelper::GetOwnedDepartmentsOfType(hospitalId, row->departmenttype);
  // The maximum below is undefined for an empty range, so this has to come first.
  if (departments.empty()) return {};
  // The backend's records know the perk under the number of the next instance.
  const int nextInstance = Profile().GetOwnedRoomAmount(row->departmenttype, hospitalId);
  // The highest level counts: with two rooms at perk levels 1 and 3, the name is that of instance
  // 2 and ends in _PERKLEVEL_3.
  const int perkLevel = std::ranges::max(departments, {}, &ProfileDepartmentData::PerkLevel)->PerkLevel;
  return fmt::format("{}_PERKLEVEL_{}", DepartmentsHelper::GetDepartmentItemName(row->departmenttype, nextInstance),
                     perkLevel);
}

}  // namespace game
