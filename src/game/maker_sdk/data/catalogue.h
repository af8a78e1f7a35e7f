#pragma once

#include "game/prelude.h"

namespace game {

// What an id in a bundle, gacha, package, promotion or shop entry refers to.
NAMED_ENUM(GameDataType, UNKNOWN, CURRENCY, ITEM, GACHA, UNIQUEITEM, BUNDLE, PACKAGE, NONE);

// The type of exactly this name; UNKNOWN for any other text.
GameDataType GameDataTypeOf(std::string_view text);

struct Currency {
  // The local path of its picture. When there is none yet, asks for the picture and answers the empty text.
  std::string GetImagePath() const;
  void Describe(Fields& fields);

  int id = 0;
  std::string name;
  int type = 0;
  std::string imageUrl;
  std::string displayName;
  std::string displayDescription;
  int limit = 0;
};

// One thing that a gacha can yield.
struct GachaEntity {
  GameDataType Type() const { return GameDataTypeOf(type); }
  void Describe(Fields& fields);

  int id = 0;
  std::string type;
  int amount = 0;
  int weight = 0;
  int position = 0;
  std::string imageUrl;
};

struct Item {
  void Describe(Fields& fields);

  int id = 0;
  std::string name;
  int type = 0;
  std::string ImageUrl;
  std::string reportingName;
  std::string displayName;
  std::string displayDescription;
  bool isGacha = false;
  std::vector<GachaEntity> entities;
  Json properties;
  int limit = 0;
  bool isUnique = false;
};

struct BundlePrice {
  void Describe(Fields& fields);

  int CurrencyId = 0;
  int Value = 0;
};

struct BundleEntity {
  GameDataType Type() const { return GameDataTypeOf(type); }
  void Describe(Fields& fields);

  int Id = 0;
  std::string type;
  int Amount = 0;
};

// Contents that the backend hands over for a price, in one step.
struct Bundle {
  void Describe(Fields& fields);

  int Id = 0;
  std::string Name;
  std::vector<BundlePrice> Prices;
  std::vector<BundleEntity> Entities;
  std::string imageURL;
  std::string displayName;
  std::string displayDescription;
  Json properties;
};

struct ImageEntry {
  void Describe(Fields& fields);

  std::string Name;
  std::string ImageUrl;
};

// A bundle or a package as the shop lists it.
struct Entry {
  GameDataType Type() const { return GameDataTypeOf(type); }
  void Describe(Fields& fields);

  int Id = 0;
  std::string type;
  std::string Label;
  int Position = 0;
  std::vector<ImageEntry> ImageEntries;
  Json properties;
};

struct Tab {
  void Describe(Fields& fields);

  std::string Name;
  std::vector<Entry> Entries;
  std::vector<ImageEntry> ImageEntries;
  Json properties;
};

struct Shop {
  std::vector<std::shared_ptr<const Tab>> Tabs;
};

// The catalogue as it was last received. Its records are replaced, never changed.
class NexaroGameDataHelper {
 public:
  // Replaces everything from a catalogue text; throws FormatError, changing nothing, if that is no JSON object.
  void Refresh(std::string_view text);
  bool WasReceived() const { return _received; }

  std::shared_ptr<const Currency> GetCurrency(int currencyId) const;
  std::shared_ptr<const Bundle> GetBundle(int bundleId) const;
  std::vector<std::shared_ptr<const Item>> GetAllGachas() const;

  std::vector<std::shared_ptr<const Currency>> Currencies;
  std::vector<std::shared_ptr<const Item>> Items;
  std::vector<std::shared_ptr<const Bundle>> Bundles;
  game::Shop Shop;

 private:
  bool _received = false;
};

}  // namespace game
