/*
 * Reads the currency, item and effect picture tables from JSON dictionaries and answers lookups by
 * type. The three tables live together in one StorePictures slot, which the static getters expose
 * as const references. A missing entry yields null, so callers choose their own fallback.
 */
#include "game/store/economy/store_pictures.h"

#include "engine/base/content.h"
#include "game/app_core/util/extensions.h"

namespace game {

namespace {

template <class T>
T Load(std::string_view name) {
  return FromJson<T>(Slot<Content>().ReadJson(fmt::format("dictionaries/{}.json", name)));
}

struct StorePictures {
  CurrencySpriteConfig currencies = Load<CurrencySpriteConfig>("CurrencySpriteConfig");
  ConsumableTypeIcons items = Load<ConsumableTypeIcons>("ConsumableTypeIcons");
  ConsumableTypeIcons effects = Load<ConsumableTypeIcons>("ConsumableEffectIcons");
};

}  // namespace

const CurrencySpriteConfig& CurrencySpriteConfig::Get() { return Slot<StorePictures>().currencies; }

const CurrencySpriteConfig::SpriteByCurrencyType* CurrencySpriteConfig::GetSpriteConfig(
    CurrencyTypes currencyType) const {
  // The result points into the table's own vector, so it must not outlive the table.
  const auto found = std::ranges::find(_spritesByCurrency, currencyType, &SpriteByCurrencyType::CurrencyType);
  return found == _spritesByCurrency.end() ? nullptr : &*found;
}

PicturePtr CurrencySpriteConfig::GetSprite(CurrencyTypes currencyType) const {
  const SpriteByCurrencyType* config = GetSpriteConfig(currencyType);
  return config ? config->CurrencySprite : nullptr;
}

const ConsumableTypeIcons& ConsumableTypeIcons::Items() { return Slot<StorePictures>().items; }

const ConsumableTypeIcons& ConsumableTypeIcons::Effects() { return Slot<StorePictures>().effects; }

PicturePtr ConsumableTypeIcons::GetSprite(ConsumableType type) const {
  // List order matters: an entry with several flags serves several types and hides later entries
  // for them. A match with an empty picture also ends the search.
  for (const ConsumableTypeIcon& icon : consumableTypeIcons) {
    if (EnumExtensions::HasFlag(icon._consumableType, type)) return icon._sprite;
  }
  return nullptr;
}

}  // namespace game
