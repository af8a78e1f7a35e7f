/*
 * Offers single calls that show a message with up to two buttons, in a general, an error and a
 * warning form.
 */
#pragma once

#include "game/prelude.h"

namespace game {

// Shows the generic message pop-up in one call. A button whose key is empty is left out.
struct PopupUtilities {
  // With doNotAutoCloseOnButtonClick set, a button needs both a key and an action to appear, and
  // its action must do the closing.
  static void ShowPopup(std::string titleKey, std::string secondaryTitleKey, std::string descriptionKey,
                        std::string confirmKey, std::string cancelKey = "", Action onAccept = {}, Action onCancel = {},
                        Action onClose = {}, bool doNotAutoCloseOnButtonClick = false, bool isError = false);
  static void ShowErrorPopup(std::string subtitleKey, std::string descriptionKey, std::string confirmKey,
                             std::string cancelKey = "", Action onAccept = {}, Action onCancel = {},
                             Action onClose = {}, bool doNotAutoCloseOnButtonClick = false);
  // Unlike the error form, this one is not marked as an error.
  static void ShowWarningPopup(std::string subtitleKey, std::string descriptionKey, std::string confirmKey,
                               std::string cancelKey = "", Action onAccept = {}, Action onCancel = {},
                               Action onClose = {}, bool doNotAutoCloseOnButtonClick = false);
};

}  // namespace game
