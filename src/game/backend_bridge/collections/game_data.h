#pragma once

#include "game/app_core/singleton.h"
#include "game/backend_bridge/collections/game_bundle.h"
#include "game/backend_bridge/collections/game_currency.h"
#include "game/backend_bridge/collections/game_promotions.h"

namespace game {

class GameCurrencies : public GameDataCollectionHandler<GameCurrency> {
 public:
  void FetchUserData() override;
  void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) override;
};

// All items, gachas included.
class GameItems : public GameDataCollectionHandler<GameItem> {
 public:
  void FetchUserData() override;
  void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) override;
};

class GameBundles : public GameDataCollectionHandler<GameBundle> {
 public:
  void FetchUserData() override;
  void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) override;
};

// A gacha's wrapper here is another than its wrapper among the items.
class GameGachas : public GameDataCollectionHandler<GameGacha> {
 public:
  void FetchUserData() override;
  void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) override;
};

// The real-money packages; a package's name is its store product id.
class GameIAPPackages : public GameDataCollectionHandler<const Package> {
 public:
  void FetchUserData() override;
};

// The backend's catalogue and the player's balances: `GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)`.
// The collections are null while the hub does not exist.
class GameData : public Singleton<GameData> {
 public:
  static Ref<GameCurrencies> Currencies();
  static Ref<GameItems> Items();
  static Ref<GameBundles> Bundles();
  static Ref<GameGachas> Gachas();
  static Ref<GamePromotions> Promotions();
  static Ref<GameIAPPackages> IAPs();

  // Whether all six are filled.
  static bool FetchReady();
  static void StartListening();
  static void StopListening();

  void Describe(Fields& fields) override;

 private:
  void OnAwake() override { KeepAcrossLoads(object); }
  static std::vector<Ref<GameDataCollection>> Collections();

  Ref<GameCurrencies> _currencies;
  Ref<GameItems> _items;
  Ref<GameBundles> _bundles;
  Ref<GameGachas> _gachas;
  Ref<GamePromotions> _promotions;
  Ref<GameIAPPackages> _iaps;
};

// Both are 0 for a currency that the backend does not know. Fetching reads the SDK's copy again, and so sees an update
// that is still being announced.
int BalanceOf(CurrencyTypes currency);
int FetchBalanceOf(CurrencyTypes currency);

}  // namespace game
