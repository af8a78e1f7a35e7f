#pragma once

// The records that the game reads from the properties of items and shop entries.

#include "game/backend_bridge/bridge_fwd.h"

namespace game {

struct ConsumableInfo {
  void Describe(Fields& fields);

  int Duration = 0;  // Minutes.
  float EffectAmount = 0;
  game::ConsumableType ConsumableType{};
};

// One group of prizes in a gacha's odds.
struct StoreGachaTooltipItem {
  void Describe(Fields& fields);

  std::string GachaItemCollectionID;
  float Percentage = 0;
  bool IsGolden = false;
};

struct StoreOfferGachaTooltip {
  void Describe(Fields& fields);

  std::string TooltipTitleKey;
  std::string TooltipDescKey;
  std::vector<StoreGachaTooltipItem> GachaTooltipItems;
};

struct GachaInfo {
  void Describe(Fields& fields);

  game::GachaRank GachaRank{};
  std::shared_ptr<StoreOfferGachaTooltip> GachaTooltip;
};

// An offer's ribbon and sale percentage.
struct SpecialOfferInfo {
  void Describe(Fields& fields);

  std::string RibbonText;
  int SaleValue = 0;
};

// The dates between which an offer is shown; each day changes at the general value ChangeDayTime.
struct LimitedTimeOffer {
  void Describe(Fields& fields);

  bool IsLimitedTime = false;
  bool ShowLimitedTime = false;
  std::string StartDate;
  std::string EndDate;
};

// What an entry of the event store may say of itself.
struct EventStoreInfo {
  void Describe(Fields& fields);

  std::shared_ptr<game::LimitedTimeOffer> LimitedTimeOffer;
};

// How far the player must have come before an entry is sold.
struct SalePrerequisites {
  // In a hospital a story minimum replaces the level minimum. With neither it is false.
  bool IsValid() const;
  void Describe(Fields& fields);

  int MinimumLevel = 0;
  int MinimumNarrativeThread = 0;
};

}  // namespace game
