#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/item_enums.h"
#include "game/prelude.h"

namespace game {

// The picture and the name of each currency.
class CurrencySpriteConfig {
 public:
  struct SpriteByCurrencyType {
    void Describe(Fields& fields) { FIELDS(fields, CurrencyType, CurrencySprite, CurrencyNameKey); }

    CurrencyTypes CurrencyType = CurrencyTypes::Max;
    PicturePtr CurrencySprite;
    std::string CurrencyNameKey;
  };

  static const CurrencySpriteConfig& Get();
  void Describe(Fields& fields) { FIELDS(fields, _spritesByCurrency); }

  // Each is null for a currency that is not listed.
  const SpriteByCurrencyType* GetSpriteConfig(CurrencyTypes currencyType) const;
  PicturePtr GetSprite(CurrencyTypes currencyType) const;

 private:
  std::vector<SpriteByCurrencyType> _spritesByCurrency;
};

// The picture of each consumable.
class ConsumableTypeIcons {
 public:
  struct ConsumableTypeIcon {
    void Describe(Fields& fields) { FIELDS(fields, _consumableType, _sprite); }

    ConsumableType _consumableType{};
    PicturePtr _sprite;
  };

  // The pictures of the things themselves, and the small ones that stand for their effects.
  static const ConsumableTypeIcons& Items();
  static const ConsumableTypeIcons& Effects();
  void Describe(Fields& fields) { FIELDS(fields, consumableTypeIcons); }

  // The first picture whose flags share a bit with the type; null if none does.
  PicturePtr GetSprite(ConsumableType type) const;

 private:
  std::vector<ConsumableTypeIcon> consumableTypeIcons;
};

}  // namespace game
