/*
 * Resolves a staff rank to colours and sprites. The special decoration of the rank comes first;
 * without one, a colour falls back to the plain rank colour and a sprite to null.
 */
#include "game/staff/cards/staff_info_config_manager.h"

namespace game {

void StaffInfoConfigManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, UnavailableStaffColor, RarityNoneColor, RaritySilverColor, RarityGoldColor, RarityDiamondColor,
         RaritySeasonalColor, EfficiencyNoneColor, EfficiencySilverColor, EfficiencyGoldColor, EfficiencyDiamondColor,
         EfficiencySeasonalColor, EnergyHighColor, EnergyMediumColor, EnergyLowColor, EnergyStateHighMinFactor,
         EnergyStateMedMinFactor, EnergyStateLowMinFactor, EnergyEmptyForDepartment, EnergyFullForRegeneratorDepartment,
         DisplayConfig, SpecialDisplayConfig);
}

Color StaffInfoConfigManager::GetColorForStaffRank(StaffRank rank) const {
  // Indexed by the rank's number, so the order must match the enum: 0 gives gold and 2 gives the
  // colour for no rank. A number outside the array, negative ones included, also gets the latter.
  const Color colors[] = {RarityGoldColor, RaritySilverColor, RarityNoneColor, RarityDiamondColor, RaritySeasonalColor};
  const auto index = static_cast<size_t>(rank);
  return index < std::size(colors) ? colors[index] : RarityNoneColor;
}

Color StaffInfoConfigManager::GetEffiencyColorForStaffRank(StaffRank rank) const {
  // Keeps the same rank order as the array in GetColorForStaffRank; change both together.
  const Color colors[] = {EfficiencyGoldColor, EfficiencySilverColor, EfficiencyNoneColor, EfficiencyDiamondColor,
                          EfficiencySeasonalColor};
  const auto index = static_cast<size_t>(rank);
  return index < std::size(colors) ? colors[index] : RarityNoneColor;
}

// The member pointer names which part of the decoration to read, so one lookup serves circle,
// square and background.
Color StaffInfoConfigManager::ColorOf(StaffRank rank, SpriteConfig StaffDecoConfig::* part) const {
  const StaffDecoConfig* config = GetConfigForStaff(rank);
  return config ? (config->*part).Color : GetColorForStaffRank(rank);
}

PicturePtr StaffInfoConfigManager::SpriteOf(StaffRank rank, SpriteConfig StaffDecoConfig::* part) const {
  const StaffDecoConfig* config = GetConfigForStaff(rank);
  return config ? (config->*part).Sprite : nullptr;
}

}  // namespace game
