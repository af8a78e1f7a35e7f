/*
 * Holds the tunable colours, energy limits and decorations that staff cards look up by rank or
 * energy. The public getters for borders, backgrounds and sprites differ only in the decoration
 * part they pass to ColorOf or SpriteOf, which do the lookup.
 */
#pragma once

#include "game/app_core/singleton.h"
#include "game/staff/lookup/staff_display_config.h"

namespace game {

// The colours and energy thresholds of the staff cards and of the rooms' staff icons.
class StaffInfoConfigManager : public Singleton<StaffInfoConfigManager> {
 public:
  void Describe(Fields& fields) override;

  Color GetColorForStaffRank(StaffRank rank) const;
  Color GetEffiencyColorForStaffRank(StaffRank rank) const;
  // The colour of that part of the rank's special decoration, otherwise the rank's own.
  Color GetCircleBorderColorForStaff(StaffRank rank) const { return ColorOf(rank, &StaffDecoConfig::CircleConfig); }
  Color GetSquareBorderColorForStaff(StaffRank rank) const { return ColorOf(rank, &StaffDecoConfig::SquareConfig); }
  Color GetBackgroundColorForStaff(StaffRank rank) const { return ColorOf(rank, &StaffDecoConfig::BackgroundConfig); }
  // Null for a rank without a special decoration.
  PicturePtr GetBorderCircleSpriteForRank(StaffRank rank) const {
    return SpriteOf(rank, &StaffDecoConfig::CircleConfig);
  }
  PicturePtr GetBorderSquareSpriteForRank(StaffRank rank) const {
    return SpriteOf(rank, &StaffDecoConfig::SquareConfig);
  }
  PicturePtr GetBackgroundSpriteForRank(StaffRank rank) const {
    return SpriteOf(rank, &StaffDecoConfig::BackgroundConfig);
  }
  // Looks only in SpecialDisplayConfig, and the result may be null, so callers have to check it.
  const StaffDecoConfig* GetConfigForStaff(StaffRank rank) const { return SpecialDisplayConfig.GetConfigByRank(rank); }

  // Given to the picture of a member the player does not own; the default is a mostly opaque
  // black.
  Color UnavailableStaffColor{0, 0, 0, 0.785f};
  Color RarityNoneColor, RaritySilverColor, RarityGoldColor, RarityDiamondColor, RaritySeasonalColor;
  Color EfficiencyNoneColor, EfficiencySilverColor, EfficiencyGoldColor, EfficiencyDiamondColor,
      EfficiencySeasonalColor;
  Color EnergyHighColor{0, 1, 0, 1};
  Color EnergyMediumColor{1, 235 / 255.0f, 4 / 255.0f, 1};
  Color EnergyLowColor{1, 0, 0, 1};
  // Fractions of the maximum energy, each the lowest value of its state. Keep the high limit above
  // the medium one: the high one is tested first, so with the two swapped the medium colour would
  // not appear.
  float EnergyStateHighMinFactor = 0.66f;
  float EnergyStateMedMinFactor = 0.33f;
  float EnergyStateLowMinFactor = 0;
  Color EnergyEmptyForDepartment{1, 0, 0, 1};
  Color EnergyFullForRegeneratorDepartment{0, 1, 0, 1};
  StaffDisplayConfig DisplayConfig;
  // Also decides, through IsSpecialDisplay, whether a card shows its special rank images or the
  // ordinary ones.
  StaffDisplayConfig SpecialDisplayConfig;

 private:
  Color ColorOf(StaffRank rank, SpriteConfig StaffDecoConfig::* part) const;
  PicturePtr SpriteOf(StaffRank rank, SpriteConfig StaffDecoConfig::* part) const;
};

}  // namespace game
