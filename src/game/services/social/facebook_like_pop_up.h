#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace game {

// Invites the player to like the game's page.
struct FacebookLikePopUpModel : PopUpModel {
  FacebookLikePopUpModel() : PopUpModel(PopUpSceneIndex::FacebookLikePopUp) {}

  std::string secondaryTitleKey;
  bool isError = false;
  bool showWarningIcons = true;
};

// The page-like pop-up.
class FacebookLikePopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  Ref<Text> _secondaryTitleLabel;
  Ref<Object> _warningIconsContainer;
};

}  // namespace game
