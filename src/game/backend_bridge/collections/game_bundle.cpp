/*
 * Turns a catalogue record into a bundle that can be priced, checked against the balances and
 * bought. ReadRecord copies prices and contents as ids, which are looked up in the GameData
 * collections when asked for. A purchase first queues its action and then sends the request;
 * BalanceUpdated runs the action once the backend's update for this bundle arrives.
 */
#include "game/backend_bridge/collections/game_bundle.h"

#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

std::vector<PerkItem> ListOf(const std::shared_ptr<PerkItem>& perkItem) {
  return perkItem ? std::vector{*perkItem} : std::vector<PerkItem>();
}

}  // namespace

std::shared_ptr<GameCurrency> GameBundlePrice::Currency() const { return GameData::Currencies()->Item(CurrencyId); }

std::shared_ptr<GameCurrency> GameBundleItem::Currency() const { return GameData::Currencies()->Item(Id); }

std::shared_ptr<GameItem> GameBundleItem::Item() const { return GameData::Items()->Item(Id); }

std::shared_ptr<GameGacha> GameBundleItem::Gacha() const { return GameData::Gachas()->Item(Id); }

// The wrapper outlives a refill, so both lists are emptied first and a perk applied earlier is
// dropped.
void GameBundle::ReadRecord() {
  _id = Data->Id;
  _name = Data->Name;
  _displayName = Data->displayName;
  _displayDescription = Data->displayDescription;
  AppliedPerk = nullptr;
  Prices.clear();
  for (const auto& price : Data->Prices) Prices.push_back({price.CurrencyId, price.Value});
  Items.clear();
  for (const BundleEntity& entity : Data->Entities) {
    if (const auto type = EnumFromName<GameBundleItemType>(entity.type)) {
      Items.push_back({entity.Id, *type, entity.Amount});
    } else {
      // The unknown content is left out, and the rest of the bundle is kept.
      GameLog::LogErrorFormat("[BACKEND] Bundle {0} has a content of unknown kind {1}", _name, entity.type);
    }
  }
}

void GameBundle::Buy(Text reason, Text location, Text reasonDetails, Text transactionId,
                     const std::shared_ptr<PerkItem>& perkItem, const ResolveAction& OnResolve) {
  // Queued before the request goes out, so an answer finds it waiting. A bundle's payments all
  // have change 0, so an answer goes to the latest one.
  AwaitPayment(OnResolve);
  Nexaro::Instance()->PlayerData.BuyBundle(_id, reason, location, reasonDetails, transactionId, ListOf(perkItem));
}

void GameBundle::BuyAndOpenGacha(Text reason, Text location, Text reasonDetails, Text transactionId,
                                 const std::shared_ptr<PerkItem>& perkItem, const ResolveAction& OnBundleResolve,
                                 const GachaResolveAction& OnGachaResolve) {
  // The lambda runs when the answer arrives, by which time the views' characters may be gone, so
  // it holds its own strings.
  const auto open = [reason = std::string(reason), location = std::string(location),
                     details = std::string(reasonDetails), perks = ListOf(perkItem),
                     OnGachaResolve](const PlayerDataUpdatedData& update) {
    PlayerDataUpdatedDataExtensions::OpenGachaItems(update, reason, location, details, perks, OnGachaResolve);
  };
  // Works on a copy, as the gacha step belongs to this purchase alone.
  ResolveAction onBought = OnBundleResolve;
  onBought.Add(kNoOwner, open);
  Buy(reason, location, reasonDetails, transactionId, perkItem, onBought);
}

bool GameBundle::Buyable() const {
  // Each price must be covered: 100 of one currency and 5 of another need both. An unknown
  // currency makes the bundle unbuyable, while an empty list passes.
  return std::ranges::all_of(Prices, [](const GameBundlePrice& price) {
    const auto currency = price.Currency();
    return currency && currency->CurrentAmount() >= price.Value;
  });
}

void GameBundle::BundlePrice(int& price, CurrencyTypes& currency) const {
  // Set first, so that a bundle without a price still leaves both outputs defined.
  price = 0;
  currency = CurrencyTypes::SoftCurrency;
  const auto promoted = GamePromotions::GetBundlePriceOverride(_id);
  if (!promoted && Prices.empty()) return GameLog::LogErrorFormat("[BACKEND] Bundle {0} has no price", _name);
  const GameBundlePrice charged = promoted ? GameBundlePrice{promoted->id, promoted->amount} : Prices.front();
  const auto chargedCurrency = charged.Currency();
  price = charged.Value;
  // A price in an unknown currency keeps its value but reports Max.
  currency = chargedCurrency ? chargedCurrency->CurrencyType() : CurrencyTypes::Max;
}

}  // namespace game
