/*
 * Fills the generic message pop-up from its model: the secondary title, the warning icons and one
 * of two button layouts, and then hands over to the base controller. The variant that does not
 * close runs the same set-up first and sets its button labels afterwards. The model given to Init
 * is kept, because pressing accept reads it again to decide whether to close.
 */
#include "game/app_core/popups/small_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"

namespace game {

void SmallPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  OPTIONAL_FIELDS(fields, _secondaryTitleLabel, _warningIconsContainer, _normalButtonsContainer, _2ButtonsContainer,
                  _2ButtonsAcceptButtonLabel, _2ButtonsDeclineButtonLabel);
}

void SmallPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _smallPopUpModel = std::dynamic_pointer_cast<SmallPopUpModel>(model);
  // The cast gives null for a null model as well as for one of another type, so both end here
  // before any widget is touched.
  if (!_smallPopUpModel) throw std::invalid_argument("A message pop-up needs a SmallPopUpModel");
  const SmallPopUpModel& message = *_smallPopUpModel;
  PopUps().SetPopUpSortOrder(message.isError);

  if (_secondaryTitleLabel && message.secondaryTitleKey.empty()) {
    _secondaryTitleLabel->SetActive(false);
  } else if (_secondaryTitleLabel) {
    _secondaryTitleLabel->SetText(FormatList(Translate(message.secondaryTitleKey), message.secondaryTitleParams));
  }
  // This only hides. Icons that are already inactive stay so even when the model asks for them.
  if (_warningIconsContainer && !message.showWarningIcons) _warningIconsContainer->SetActive(false);

  if (_normalButtonsContainer) _normalButtonsContainer->SetActive(!message.is2ButtonsDisplay);
  if (_2ButtonsContainer) _2ButtonsContainer->SetActive(message.is2ButtonsDisplay);
  if (message.is2ButtonsDisplay) {
    // The two-button layout brings its own labels, which take over the accept and decline entries.
    // A label that is not assigned leaves its entry as it was.
    _buttonTextLabels.resize(PopUpButtonIndexes::MAX);
    if (_2ButtonsAcceptButtonLabel) _buttonTextLabels[PopUpButtonIndexes::ACCEPT] = _2ButtonsAcceptButtonLabel;
    if (_2ButtonsDeclineButtonLabel) _buttonTextLabels[PopUpButtonIndexes::DECLINE] = _2ButtonsDeclineButtonLabel;
  }
  PopUpController::Init(std::move(model));
}

void SmallPopUpController::OnAcceptButton() {
  RunAcceptOrCloseAction();
  // The action has already run by now. Without a model the pop-up closes as well; only a model
  // with closeOnAccept off keeps it open.
  if (!_smallPopUpModel || _smallPopUpModel->closeOnAccept) CloseSelf();
}

void SmallPopUpNotCloseController::Init(std::shared_ptr<PopUpModel> model) {
  CanCloseFromBackTransition = false;
  SmallPopUpController::Init(model);
  // The base Init received a copy of the pointer, so the model is still valid here. A key without
  // a translation falls back to the text given.
  SetButtonLabel(PopUpButtonIndexes::ACCEPT, TryTranslate(model->buttonAcceptTextKey).value_or("Yes"));
  SetButtonLabel(PopUpButtonIndexes::DECLINE, TryTranslate(model->buttonDeniedTextKey).value_or("No"));
  SetButtonLabel(PopUpButtonIndexes::PASS, TryTranslate(model->buttonPassTextKey).value_or(""));
}

}  // namespace game
