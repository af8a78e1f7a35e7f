#pragma once

#include "game/maker_sdk/data/catalogue.h"

namespace game {

struct UserDataCallbackAction;

struct PlayerCurrency : Currency {
  void Describe(Fields& fields);

  int currentBalance = 0;
  int delta = 0;
  int overflow = 0;
};

struct PlayerItem : Item {
  void Describe(Fields& fields);

  int amount = 0;
  int delta = 0;
  int value = 0;
  int overflow = 0;
};

struct UniquePlayerItem : Item {
  void Describe(Fields& fields);

  std::string uniqueId;
  int amount = 0;
  int delta = 0;
  std::string status;
  Json uniqueProperties;
};

struct PerkPriceReduction {
  void Describe(Fields& fields);

  int currencyId = 0;
  int discountValue = 0;
};

struct PerkAddition {
  void Describe(Fields& fields);

  int id = 0;
  std::string type;
  int additionValue = 0;
};

struct PerkGachaWeight {
  void Describe(Fields& fields);

  int id = 0;
  std::string type;
  int weight = 0;
};

// Advantages that the backend applies to one purchase or opening.
struct PerkItem {
  PerkItem() = default;
  explicit PerkItem(std::string perkName) : name(std::move(perkName)) {}
  void Describe(Fields& fields);

  std::string name;
  std::vector<PerkPriceReduction> priceReductions;
  std::vector<PerkAddition> additions;
  std::vector<PerkGachaWeight> gachaWeights;
};

// What one change of the wallet or inventory touched.
struct PlayerDataUpdatedData {
  void Describe(Fields& fields);

  std::string reason;
  int bundleId = 0;
  int gachaId = 0;
  int gachaPostion = 0;
  std::vector<PerkItem> perkItems;
  std::vector<PlayerItem> items;
  std::vector<UniquePlayerItem> uniqueItems;
  std::vector<PlayerCurrency> currencies;
  std::vector<std::string> claimedContainers;
  std::vector<std::string> claimedMissions;
};

// The player's balances as last received. In its requests an empty detail or transaction id means none.
struct Wallet {
  // -1 for a currency that the wallet does not list.
  int GetCurrencyBalance(int currencyId) const;
  void Add(int currencyId, int amount, std::string_view reason, std::string_view location,
           std::string_view reasonDetails = {}, std::string_view transactionId = {},
           const UserDataCallbackAction* action = nullptr) const;
  void Subtract(int currencyId, int amount, std::string_view reason, std::string_view location,
                std::string_view reasonDetails = {}, std::string_view transactionId = {},
                const UserDataCallbackAction* action = nullptr) const;
  void Describe(Fields& fields);

  std::vector<PlayerCurrency> Currencies;
  int64_t offset = 0;
  std::string logic;
};

// The player's items as last received.
struct Inventory {
  bool InventoryHasItem(int itemId) const { return GetItemAmount(itemId) > 0; }
  // -1 for an item that the inventory does not list.
  int GetItemAmount(int itemId) const;
  void Add(int itemId, int amount, std::string_view reason, std::string_view location,
           std::string_view reasonDetails = {}, std::string_view transactionId = {},
           const UserDataCallbackAction* action = nullptr) const;
  void Subtract(int itemId, int amount, std::string_view reason, std::string_view location,
                std::string_view reasonDetails = {}, std::string_view transactionId = {},
                const UserDataCallbackAction* action = nullptr) const;
  void Describe(Fields& fields);

  std::vector<PlayerItem> Items;
  std::vector<UniquePlayerItem> UniqueItems;
  int64_t offset = 0;
  std::string logic;
};

struct PlayerDataHelper {
  // Replaces both copies, or neither if a text is empty. Throws FormatError, changing nothing, if one is unreadable.
  void Refresh(std::string_view walletText, std::string_view inventoryText);
  void BuyBundle(int bundleId, std::string_view reason, std::string_view location, std::string_view reasonDetails = {},
                 std::string_view transactionId = {}, const std::vector<PerkItem>& perkItems = {},
                 const UserDataCallbackAction* action = nullptr) const;
  void Describe(Fields& fields);

  game::Wallet Wallet;
  game::Inventory Inventory;
};

}  // namespace game
