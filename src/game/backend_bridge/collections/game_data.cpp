/*
 * Fills the collections from the SDK's catalogue and routes each player data update to the
 * wrappers it concerns. FetchUserData builds or refreshes wrappers by id and name; UpdateBalances
 * then walks the update's lines and calls BalanceUpdated on the matching wrapper. The GameData hub
 * holds the collections, starts and stops them together, and reports when they are filled. Its
 * accessors give null without a hub, so code that dereferences them needs the hub to exist.
 */
#include "game/backend_bridge/collections/game_data.h"

#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

const NexaroGameDataHelper& Catalogue() { return Nexaro::Instance()->GameData; }

// Hands one line of an update to its wrapper.
template <class Wrapper, class Line>
void Forward(const GameDataCollectionHandler<Wrapper>& collection, const Line& line, const std::string& reason,
             const PlayerDataUpdatedData& update, const char* updatedTrace, const char* unknownTrace) {
  // An id that the catalogue does not list is traced and otherwise ignored.
  const auto wrapper = collection.Find(line.id);
  GameTrace::Log(wrapper ? updatedTrace : unknownTrace, reason, line.id, line.name, line.delta);
  // A bundle id marks the line as part of a purchase. Its listeners still run, but payments
  // waiting on this wrapper stay queued, because the bundle's own wrapper takes the answer.
  if (wrapper) wrapper->BalanceUpdated(line, update.bundleId != 0);
}

}  // namespace

void GameCurrencies::FetchUserData() { FillWithWrappers(Catalogue().Currencies, &Currency::id, &Currency::name); }

void GameCurrencies::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  for (const PlayerCurrency& line : updatedData.currencies) {
    Forward(*this, line, reason, updatedData, "[BACKEND] Balance updated for Currency",
            "[BACKEND] Received wrong currency id");
  }
}

void GameItems::FetchUserData() {
  // The qualification is needed because the collection has a member called Item, which hides the
  // record type here.
  FillWithWrappers(Catalogue().Items, &game::Item::id, &game::Item::name);
  for (const auto& item : Data())
    GameTrace::Log("[BACKEND] Item amount: ", item->Id(), item->Name(), item->CurrentAmount());
}

void GameItems::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  for (const PlayerItem& line : updatedData.items) {
    Forward(*this, line, reason, updatedData, "[BACKEND] Balance updated for Item", "[BACKEND] Received wrong item id");
  }
}

void GameBundles::FetchUserData() { FillWithWrappers(Catalogue().Bundles, &Bundle::Id, &Bundle::Name); }

void GameBundles::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  // A bundle is handed the whole update instead of one line, so its actions can see everything
  // that was granted. Updates that match no listed bundle end here.
  const auto bundle = Find(updatedData.bundleId);
  if (!bundle) return;
  GameTrace::Log("[BACKEND] Balance updated for Bundle", reason, bundle->Name());
  bundle->BalanceUpdated(updatedData);
}

void GameGachas::FetchUserData() { FillWithWrappers(Catalogue().GetAllGachas(), &game::Item::id, &game::Item::name); }

void GameGachas::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  for (const PlayerItem& line : updatedData.items) {
    // Gachas arrive among the item lines, so the others are skipped before they could be traced as
    // wrong gacha ids. GameItems handles the same line for its own wrapper.
    if (!line.isGacha) continue;
    Forward(*this, line, reason, updatedData, "[BACKEND] Balance updated for Gacha",
            "[BACKEND] Received wrong gacha id");
  }
}

void GameIAPPackages::FetchUserData() {
  // Packages are collected as the SDK's own records, without a wrapper, so the old entries are
  // cleared and the list is rebuilt by hand.
  ClearStructures();
  const PackagesHelper& helper = Nexaro::Instance()->Packages;
  if (!helper.WasReceived()) GameLog::LogError("[GameIAPPackages] PackagesHelper is null. Can't fetch user data.");
  for (const auto& package : helper.Packages) {
    if (package) {
      Collect(package->id, package->packageId, package);
    } else {
      GameLog::LogError(
          "[GameIAPPackages] Can't fetch IAP Packages data because packages helper or its packages collection are "
          "invalid.");
    }
  }
  // Set even when no package was found, so an empty list does not hold back GameData::FetchReady.
  FetchReady = true;
}

void GameData::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _currencies, _items, _bundles, _gachas, _promotions, _iaps);
}

Ref<GameCurrencies> GameData::Currencies() { return Instance() ? Instance()->_currencies : nullptr; }

Ref<GameItems> GameData::Items() { return Instance() ? Instance()->_items : nullptr; }

Ref<GameBundles> GameData::Bundles() { return Instance() ? Instance()->_bundles : nullptr; }

Ref<GameGachas> GameData::Gachas() { return Instance() ? Instance()->_gachas : nullptr; }

Ref<GamePromotions> GameData::Promotions() { return Instance() ? Instance()->_promotions : nullptr; }

Ref<GameIAPPackages> GameData::IAPs() { return Instance() ? Instance()->_iaps : nullptr; }

std::vector<Ref<GameDataCollection>> GameData::Collections() {
  if (!Instance()) return {};
  return {Currencies(), Items(), Bundles(), Gachas(), Promotions(), IAPs()};
}

bool GameData::FetchReady() {
  // Without a hub Collections() is empty, and all_of over nothing is true, hence the separate
  // check. A collection that was not assigned counts as not ready.
  return Instance() && std::ranges::all_of(Collections(), [](const auto& each) { return each && each->FetchReady; });
}

void GameData::StartListening() {
  // The game starts anew, perhaps under an account that has bought other promotions.
  GamePromotions::PromoIdsReachedMaxList().clear();
  // Each collection goes back to not ready here and fills again once user data is available, so
  // FetchReady() turns false until then.
  for (const auto& collection : Collections()) collection->StartListening();
}

void GameData::StopListening() {
  for (const auto& collection : Collections()) collection->StopListening();
}

int BalanceOf(CurrencyTypes currency) {
  const auto account = GameData::Currencies()->Find(currency);
  return account ? account->CurrentAmount() : 0;
}

// Also stores what it reads. If 100 is stored and the SDK's copy already says 70, BalanceOf gives
// 100 before this call and 70 after it.
int FetchBalanceOf(CurrencyTypes currency) {
  const auto account = GameData::Currencies()->Find(currency);
  return account ? account->FetchCurrentBalance() : 0;
}

}  // namespace game
