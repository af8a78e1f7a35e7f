#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"

namespace game {

// The bonuses that departments' perk levels give their hospital.
class PerksHelper {
 public:
  // An empty hospital id gives the sum over all hospitals.
  static float GetPerkBonus(GamePerks type, const std::string& hospitalId);
  // -1 for a department that carries no perk.
  static float GetPerkBonus(DepartmentType type, const std::string& hospitalId);
  static float GetSupplyDiscountLowerPercent(CurrencyTypes costType, const std::string& hospitalId);
  // Empty when the hospital lacks the perk.
  static std::string GetPerkItemNameByPerkId(GamePerks perkId, const std::string& hospitalId);

 private:
  static void RefreshInternalPerksBonus();
  static void AddPerkBonus(GamePerks type, int level, const std::string& hospitalId);
};

}  // namespace game
