#pragma once

#include "engine/graphics/picture.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/item_enums.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

// Shows one currency's balance, counting toward each new one and flashing what was spent.
class CurrencyTopBarValueGetterBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;
  void OnDisable() override;
  void OnBalanceChanged(const PlayerCurrency& change);
  void ShowAmount(int amount);
  Routine FlashSpent(int amount);

  CurrencyTypes _currency = CurrencyTypes::SoftCurrency;
  Ref<Text> _value;
  Ref<Text> _spendText;
  float _tallyAnimationDuration = 1;
  float _spendAnimationLength = 1;
  int _shownAmount = 0;
};

// Shows the price of a backend bundle.
class ZeltPriceLoader : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;

  std::string _zeltItemKey;
  Ref<Image> _costSprite;
  Ref<Text> _costText;
  // For hard currency, and for any other.
  std::array<PicturePtr, 2> _currencySprite;
};

}  // namespace game
