#pragma once

// The bridge's enumerations and the names of its classes, for headers that only refer to them.

#include "game/content_data/rows/item_enums.h"

namespace game {

class ExtendedEntry;
class ExtendedTab;
class GameBundle;
class GameCurrency;
class GameGacha;
class GameGachaContent;
class GameItem;
class StoreOffer;
struct ConsumableInfo;
struct GachaInfo;
struct Package;
struct PackageEntity;
struct PerkItem;
struct PlayerCurrency;
struct PlayerDataUpdatedData;
struct PlayerItem;
struct Promotion;
struct StoreOfferGachaTooltip;

NAMED_ENUM(GachaRank, GOLD, SILVER, NORMAL, DIAMOND, SPECIAL);

NAMED_ENUM(CampaingType, NormalPRCampaign, SilverPRCampaign, GoldPRCampaign, Max);

// The store screens that show a tab, as bit flags.
NAMED_ENUM(AvailableStores, MAIN_HOSPITAL = 1, BEACH_HOSPITAL = 2, EVENT_HOSPITAL = 4, SURGERY_STORE = 8,
           RESEARCH_STORE = 16, STAFF_DETAILS_STORE = 32, HR_STORE = 64, STAFF_TRAY_STORE = 128,
           STARTER_PACK_STORE = 256, SPECIAL_OFFER = 512);

constexpr AvailableStores operator|(AvailableStores a, AvailableStores b) {
  return static_cast<AvailableStores>(static_cast<int>(a) | static_cast<int>(b));
}

// The kind of an offer. Its name also serves as a store tab's focus id.
NAMED_ENUM(StoreOfferType, Departments = 1, Consumables = 2, Recruitment = 4, Currencies = 8, EventStore = 16,
           Staff = 32, DepartmentUnlock = 64, Ad = 128, Cash = 256);

}  // namespace game
