#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace game {

struct TopUpPopUpModel;

// Trades hard currency for exactly the cash that is missing.
class TopUpPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override { _onAcceptAction(); }

 private:
  void Accept();
  void CloseAndReturn();
  void GoToStoreForHardCurrency();

  Ref<Text> cashText;
  Ref<Text> goldenHeartsText;
  std::shared_ptr<TopUpPopUpModel> _smallPopUpModel;
  bool _executed = false;
};

}  // namespace game
