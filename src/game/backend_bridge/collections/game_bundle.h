#pragma once

#include "game/backend_bridge/collections/game_gacha.h"

namespace game {

NAMED_ENUM(GameBundleItemType, ITEM, CURRENCY, GACHA);

struct GameBundlePrice {
  std::shared_ptr<GameCurrency> Currency() const;

  int CurrencyId = 0;
  int Value = 0;
};

// One content of a bundle. Of the three lookups only the one that suits its type finds anything.
struct GameBundleItem {
  std::shared_ptr<GameCurrency> Currency() const;
  std::shared_ptr<GameItem> Item() const;
  std::shared_ptr<GameGacha> Gacha() const;

  int Id = 0;
  GameBundleItemType Type = GameBundleItemType::ITEM;
  int Amount = 0;
};

// Something to buy with the game's currencies. The backend takes the price and grants the contents in one step.
class GameBundle : public BaseGameData<Bundle, PlayerDataUpdatedData> {
 public:
  using Text = std::string_view;

  // An empty detail or transaction id means none, as does a null perk item.
  void Buy(Text reason, Text location, Text reasonDetails = {}, Text transactionId = {},
           const std::shared_ptr<PerkItem>& perkItem = nullptr, const ResolveAction& OnResolve = {});
  // Then opens the gachas that the purchase granted; OnGachaResolve runs once for each.
  void BuyAndOpenGacha(Text reason, Text location, Text reasonDetails = {}, Text transactionId = {},
                       const std::shared_ptr<PerkItem>& perkItem = nullptr, const ResolveAction& OnBundleResolve = {},
                       const GachaResolveAction& OnGachaResolve = {});

  // Whether the balances cover every listed price, promotions aside.
  bool Buyable() const;
  // What is shown and charged: a valid promotion's price, otherwise the first listed one, otherwise 0.
  void BundlePrice(int& price, CurrencyTypes& currency) const;

  std::vector<GameBundlePrice> Prices;
  std::vector<GameBundleItem> Items;
  // Set by the store before a purchase.
  std::shared_ptr<PerkItem> AppliedPerk;

 private:
  void ReadRecord() override;
};

}  // namespace game
