/*
 * Fills the pop-up's own widgets from its model, then hands the model to the base controller for
 * the rest.
 */
#include "game/services/social/facebook_like_pop_up.h"

#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"

namespace game {

void FacebookLikePopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _secondaryTitleLabel, _warningIconsContainer);
}

void FacebookLikePopUpController::Init(std::shared_ptr<PopUpModel> model) {
  popUpIndex = model->popUpIndex;
  // A model of another type skips the sort order and these widgets, so only the index and the base
  // set-up apply.
  if (const auto like = std::dynamic_pointer_cast<FacebookLikePopUpModel>(model)) {
    PopUps().SetPopUpSortOrder(like->isError);
    _secondaryTitleLabel->SetTerm(like->secondaryTitleKey);
    _secondaryTitleLabel->SetActive(!like->secondaryTitleKey.empty());
    _warningIconsContainer->SetActive(like->showWarningIcons);
  }
  PopUpController::Init(model);
}

}  // namespace game
