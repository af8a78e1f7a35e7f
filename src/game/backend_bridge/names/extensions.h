#pragma once

// What the wrappers and their contents are, in the game's own kinds. Max or None stands for no kind.

#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/item_properties.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

struct GameItemExtensions {
  static ItemTypeEnum ToItemTypeEnum(const GameItem& item);
  static MissionRewardType ToMissionRewardType(const GameItem& item);
  // Null if the item lacks the property or, with an error logged, if it is unreadable.
  static std::shared_ptr<game::ConsumableInfo> ConsumableInfo(const GameItem& item);
  static std::shared_ptr<game::GachaInfo> GachaInfo(const GameItem& item);
};

struct GameGachaExtensions {
  static ItemTypeEnum ToItemType(const GameGachaContent& content);
  // The contents that are items.
  static std::vector<std::shared_ptr<GameItem>> ContentItems(const GameGacha& gacha);
  static std::vector<ItemTypeEnum> ContentItemTypes(const GameGacha& gacha);
  static std::shared_ptr<game::GachaInfo> GachaInfo(const GameItem& item) {
    return GameItemExtensions::GachaInfo(item);
  }
};

struct GameBundleItemExtensions {
  static ItemTypeEnum ToItemType(const GameBundleItem& item);
  static MissionRewardType ToMissionRewardType(const GameBundleItem& item);
};

struct PackageItemExtensions {
  static ItemTypeEnum ToItemTypeEnum(const PackageEntity& item);
  static MissionRewardType ToMissionRewardType(const PackageEntity& packageItem);
};

// A price less a share of it, to the nearest whole number with halves to the even one.
int Reduced(int price, float reduction);

struct GameBundleExtensions {
  // The first content of that kind.
  static std::optional<GameBundleItem> ItemOfType(const GameBundle& bundle, GameBundleItemType kind);
  static int ItemOfTypeCount(const GameBundle& bundle, GameBundleItemType kind);
  static std::vector<ItemTypeEnum> ContentItemTypes(const GameBundle& bundle);

  // What to send with a purchase under a perk of a hospital (empty for all); null if that would change nothing.
  static std::shared_ptr<PerkItem> GetBundlePerkItem(const GameBundle& bundle, const std::string& hospitalId,
                                                     GamePerks perkId, const std::string& perkItemName);
  static std::shared_ptr<PerkItem> BuildPerkItem(const GameBundle& bundle, const std::string& name, int currencyId,
                                                 int realPrice, float lowerCostPerkPercentage, int extraItemsAmount,
                                                 float chanceFindGoldStaffMember);
  // The price after a perk; answers whether the perk reduces it.
  static bool BundlePrice(const GameBundle& bundle, int& price, CurrencyTypes& currency, GamePerks applyPerk);
};

}  // namespace game
