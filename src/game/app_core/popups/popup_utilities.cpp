/*
 * Builds a small pop-up's model from plain arguments and gives it to the pop-up manager. The error
 * and warning calls fill in the title and the error flag and pass the rest on to ShowPopup.
 */
#include "game/app_core/popups/popup_utilities.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/content_data/localization/localization.h"

namespace game {

void PopupUtilities::ShowPopup(std::string titleKey, std::string secondaryTitleKey, std::string descriptionKey,
                               std::string confirmKey, std::string cancelKey, Action onAccept, Action onCancel,
                               Action onClose, bool doNotAutoCloseOnButtonClick, bool isError) {
  if (!doNotAutoCloseOnButtonClick) {
    // The accept button closes by itself, but shows only if it has an action.
    onAccept.Add([] {});
    // Decline does not close a pop-up by itself, so the closing is added to the caller's action.
    onCancel.Add(PopUpManager::CloseCurrentAction());
  }

  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = titleKey;
  model->secondaryTitleKey = secondaryTitleKey;
  model->descriptionTextKey = descriptionKey;
  model->buttonAcceptTextKey = confirmKey;
  model->buttonDeniedTextKey = cancelKey;
  // The key decides, not the action, which is no longer empty after the additions above. Without a
  // key the action is dropped, and the controller hides a button that has none.
  if (!confirmKey.empty()) model->onAcceptAction = onAccept;
  if (!cancelKey.empty()) model->onDeclineAction = onCancel;
  // As the force-close action it runs on a request to close, whichever button led there.
  model->onForceCloseAction = onClose;
  model->closeOnAccept = !doNotAutoCloseOnButtonClick;
  model->isError = isError;
  PopUps().ShowPopUp(model);
}

void PopupUtilities::ShowErrorPopup(std::string subtitleKey, std::string descriptionKey, std::string confirmKey,
                                    std::string cancelKey, Action onAccept, Action onCancel, Action onClose,
                                    bool doNotAutoCloseOnButtonClick) {
  ShowPopup(Localization::Constants().WarningKey, subtitleKey, descriptionKey, confirmKey, cancelKey, onAccept,
            onCancel, onClose, doNotAutoCloseOnButtonClick, true);
}

void PopupUtilities::ShowWarningPopup(std::string subtitleKey, std::string descriptionKey, std::string confirmKey,
                                      std::string cancelKey, Action onAccept, Action onCancel, Action onClose,
                                      bool doNotAutoCloseOnButtonClick) {
  // Shares its title with the error pop-up and differs only in the flag.
  ShowPopup(Localization::Constants().WarningKey, subtitleKey, descriptionKey, confirmKey, cancelKey, onAccept,
            onCancel, onClose, doNotAutoCloseOnButtonClick, false);
}

}  // namespace game
