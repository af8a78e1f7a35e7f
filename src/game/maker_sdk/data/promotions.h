#pragma once

#include "game/maker_sdk/data/catalogue.h"

namespace game {

// A bundle or a package that a promotion changes.
struct AffectedEntity {
  GameDataType Type() const { return GameDataTypeOf(type); }
  void Describe(Fields& fields);

  int id = 0;
  std::string type;
};

// Something that a promotion adds to a purchase.
struct ExtraEntity : AffectedEntity {
  void Describe(Fields& fields);

  int amount = 0;
};

// A promotion's price; the id is a currency's.
struct PriceOverride : ExtraEntity {};

// A text, picture or setting that dresses a promoted offer.
struct GameAsset {
  void Describe(Fields& fields);

  std::string name;
  std::string locale;
  std::string position;  // A JSON text.
  std::string type;
  std::string value;
};

struct Promotion {
  // Whether it has neither ended nor sold out.
  bool IsValid() const;
  bool Affects(GameDataType type, int entityId) const;
  void Describe(Fields& fields);

  int id = 0;
  std::string name;
  int amountPurchased = 0;
  int maxPurchase = 0;  // 0 is no limit.
  std::string label;
  int64_t startDate = 0;  // Unix milliseconds.
  int64_t endDate = 0;
  std::vector<AffectedEntity> AffectedEntities;
  std::vector<ExtraEntity> ExtraEntities;
  std::vector<game::PriceOverride> PriceOverride;
  std::vector<GameAsset> GameAssets;
  bool hasSplashscreen = false;
};

// The promotions as they were last received. The lookups give the first match, valid or not.
class PromotionsHelper {
 public:
  // Throws FormatError, changing nothing, if the text is not JSON.
  void Refresh(std::string_view text);

  std::shared_ptr<const Promotion> GetBundlePromotion(int bundleId) const;
  std::shared_ptr<const Promotion> GetPackagePromotion(std::string_view packageId) const;

  std::vector<std::shared_ptr<const Promotion>> Promotions;

 private:
  std::shared_ptr<const Promotion> FirstAffecting(GameDataType type, int id) const;
};

}  // namespace game
