#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

struct SpriteConfig {
  void Describe(Fields& fields) { FIELDS(fields, Sprite, Color); }

  PicturePtr Sprite;
  engine::Color Color;
};

// How the cards of one rank are decorated.
struct StaffDecoConfig {
  void Describe(Fields& fields) { FIELDS(fields, Rank, BackgroundConfig, CircleConfig, SquareConfig, IsSpecial); }

  StaffRank Rank = StaffRank::NONE;
  SpriteConfig BackgroundConfig;
  SpriteConfig CircleConfig;
  SpriteConfig SquareConfig;
  bool IsSpecial = false;
};

// The decorations of the ranks and the icons of the categories.
struct StaffDisplayConfig {
  // The one that all screens use; the template StaffManagers sets it.
  static const StaffDisplayConfig& Common();

  void Describe(Fields& fields) { FIELDS(fields, StaffDecorationsByRank, IconPerStaffCategory); }

  PicturePtr GetStaffIcon(StaffCategory staffCategory) const;
  // Null for a rank without a decoration.
  const StaffDecoConfig* GetConfigByRank(StaffRank rank) const;
  bool IsSpecialDisplay(StaffRank rank) const;
  bool DoesHaveBackgroundSprite(StaffRank rank) const;
  bool DoesHaveCircleSprite(StaffRank rank) const;

  std::vector<StaffDecoConfig> StaffDecorationsByRank;
  std::vector<PicturePtr> IconPerStaffCategory;
};

}  // namespace game
