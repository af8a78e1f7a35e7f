#pragma once

#include "game/prelude.h"

namespace game {

// A panel that offers packages of hard currency to a player who cannot pay.
class TimeManagementNotEnoughCurrencyPopup : public Component {
 public:
  void Init(const std::vector<std::string>& packagesId) { Pending("TimeManagementNotEnoughCurrencyPopup::Init"); }
  void Show(Action onClosed, bool hideCurrencyContainer) { Pending("TimeManagementNotEnoughCurrencyPopup::Show"); }
};

}  // namespace game
