#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

class GameBundle;
class PopUpModel;

// Offers missing cash for hard currency.
class TopUpManager : public Singleton<TopUpManager> {
 public:
  // Answers whether cash is short for the bundle, in which case the offer takes the purchase's place.
  bool ShowTopUp(const GameBundle& bundle, GamePerks perk);
  bool ShowTopUp(int price, int currentBalance, std::shared_ptr<PopUpModel> prevPopupModel, bool isStore);

  static int HardCurrencyFor(int missingCash, float exponent);
};

struct TransactionsHelper {
  static void ShowErrorPopUp(const std::string& errorDescriptionKey, bool restartApplicationOnClose);
};

}  // namespace game
