#pragma once

#include "engine/base/fields.h"

namespace providers {

// A currency, an item or a gacha: something of which a user has a balance.
struct Good {
  enum class Kind { Currency, Item, Gacha };
  struct Draw {
    const Good* good;
    int amount;
    int weight;
  };

  bool IsCurrency() const { return kind == Kind::Currency; }
  // "CURRENCY", "ITEM" or "GACHA".
  std::string_view TypeName() const;

  Kind kind = Kind::Item;
  int id = 0;
  std::string name;
  std::string displayName;
  std::string icon;
  int initialValue = 0;
  int limit = 0;
  std::vector<Draw> draws;
  // Its entry in the catalogue.
  engine::Json record;
};

struct Amount {
  const Good* good;
  int amount;
};
using Amounts = std::vector<Amount>;

// The amounts as the lines of a reply: id, type and amount.
engine::Json ToLines(const Amounts& amounts);

// A bundle, or a real-money package (which has no price here).
struct Product {
  int id = 0;
  std::string name;
  std::string displayName;
  Amounts price;
  Amounts gives;
  engine::Json record;
};

struct Sale {
  int id = 0;
  std::string name;
  std::string label;
  const Product* product = nullptr;
  bool isPackage = false;
  Amounts price;
  Amounts extra;
  int maxPurchase = 0;
  int64_t start = 0;  // Unix milliseconds.
  int64_t end = 0;
  engine::Json record;
};

// What one of the backend's own screens says.
struct Page {
  std::string title;
  std::string text;
  std::string icon;
  const Product* package = nullptr;
  bool onDemand = false;
  // How long it stays away after it has been shown.
  int restHours = 0;
};

// An account that exists before anybody has logged in to it.
struct SeededAccount {
  Amounts balances;
  std::string deviceModel;
};

// Everything authored for the backend, with names resolved; docs/backend.md describes the files.
struct BackendContent {
  static constexpr std::string_view kFolder = "backend";

  // What is faulty is left out and listed in `problems`.
  explicit BackendContent(const engine::Json& source);
  BackendContent(const BackendContent&) = delete;

  // Reads and merges the files. Each setting that two of them give differently adds to `conflicts`.
  static engine::Json ReadFiles(std::vector<std::string>* conflicts = nullptr);

  const Good* FindCurrency(int id) const { return currenciesById.Get(id); }
  // Gachas are items too.
  const Good* FindItem(int id) const { return itemsById.Get(id); }

  engine::OrderedMap<std::string, Good> goods;
  engine::OrderedMap<int, const Good*> currenciesById;
  engine::OrderedMap<int, const Good*> itemsById;
  engine::OrderedMap<std::string, Product> bundles;
  engine::OrderedMap<int, const Product*> bundlesById;
  engine::OrderedMap<std::string, Product> packages;
  std::vector<Sale> promotions;
  engine::OrderedMap<std::string, Page> splashes;
  engine::OrderedMap<std::string, Page> pages;
  std::vector<Amounts> dailyRewards;
  engine::OrderedMap<std::string, Amounts> rewardTokens;
  engine::OrderedMap<std::string, SeededAccount> accounts;
  engine::Json config;
  engine::Json sdkConfig;

  // The texts that the SDK is sent.
  std::string catalogueText;
  std::string packagesText;

  std::vector<std::string> problems;
};

}  // namespace providers
