#pragma once

#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

struct Item;

inline namespace Naming {

// The backend names that the game builds.
struct Conventions {
  static constexpr std::string_view ResearchPrefix = "Research_";

  static std::string ResearchItemId(ResearchResourceType researchType);
  // The bundle that takes a stat to the next level, such as Dedication_SILVER_3.
  static std::string TrainingLevelUpId(TrainingItemTypes TrainingType, StaffRank rank, int currentLevel);
};

struct Conversions {
  // Max, with a warning, for a name of no known kind.
  static ItemTypeEnum GetItemType(const Item& itemData);
};

struct Utilitary {
  // The key of a consumable's name; empty, but for the plural suffix, for one that has none.
  static std::string GetConsumableName(ConsumableType type, bool usePluralization = false, int amount = 1);
};

}  // namespace Naming
}  // namespace game
