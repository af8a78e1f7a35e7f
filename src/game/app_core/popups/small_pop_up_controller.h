#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace game {

// The generic message pop-up; its model must be a SmallPopUpModel.
class SmallPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override;

 protected:
  Ref<Text> _secondaryTitleLabel;
  Ref<Object> _warningIconsContainer;
  Ref<Object> _normalButtonsContainer;
  Ref<Object> _2ButtonsContainer;
  Ref<Text> _2ButtonsAcceptButtonLabel;
  Ref<Text> _2ButtonsDeclineButtonLabel;
  std::shared_ptr<SmallPopUpModel> _smallPopUpModel;
};

// The message pop-up that neither its accept button, a tap outside nor the back key closes.
class SmallPopUpNotCloseController : public SmallPopUpController {
 public:
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override { _onAcceptAction(); }
  void OnOutsideTap() override {}
};

// Tells the player to update the game, and stays for good.
class GameVersionErrorPopUpController : public SmallPopUpController {
 public:
  GameVersionErrorPopUpController() { CanCloseFromBackTransition = false; }
  void OnAcceptButton() override { RunAcceptOrCloseAction(); }
  void OnOutsideTap() override {}
};

}  // namespace game
