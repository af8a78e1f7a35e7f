#pragma once

#include "game/app_core/singleton.h"

namespace game {

class PopUpModel;

// Offers missing cash for hard currency.
class TopUpManager : public Singleton<TopUpManager> {
 public:
  bool ShowTopUp(int price, int currentBalance, std::shared_ptr<PopUpModel> prevPopupModel, bool isStore);
};

}  // namespace game
