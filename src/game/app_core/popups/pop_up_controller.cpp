/*
 * Carries the common life of a pop-up: it registers with the manager when created, takes texts and
 * actions from a model in Init, and turns button events into those actions. Registration comes
 * first and gives the pop-up its draw order and focus. Closing goes back through the manager,
 * which calls OnForcedClose before it destroys the object. Canvas, labels and buttons may be
 * missing from a scene, and the steps that use them check for that.
 */
#include "game/app_core/popups/pop_up_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"

namespace game {
namespace {

// An empty key gives empty text and is not looked up.
std::string TextOf(const std::string& key) { return key.empty() ? "" : Translate(key); }

}  // namespace

void PopUpController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, popUpIndex, _buttonObjects, _buttonTextLabels);
  OPTIONAL_FIELDS(fields, _mainCanvas, _titleText, _descriptionText);
  fields.Add("_canCloseFromBackTransition", CanCloseFromBackTransition);
  METHODS(fields, OnAcceptButton, OnDeclineButton, OnPassButton, OnOutsideTap, CloseSelf);
}

void PopUpController::OnCreate() { RegisterWithManager(false); }

void PopUpController::RegisterWithManager(bool setAsHighPriority) {
  // The canvas is needed before registering, because the manager sets the sort order at once and
  // SetSortOrder does nothing without one.
  if (!_mainCanvas) _mainCanvas = GetComponentInChildren<Canvas>(Search::IncludeInactive);
  GameLog::Log("Registering popup: " + object->name);
  PopUps().SetPopUpController(this, setAsHighPriority);
  if (_mainCanvas) _canvasGroup = _mainCanvas->object->GetOrAddComponent<CanvasGroup>();
}

void PopUpController::Init(std::shared_ptr<PopUpModel> model) {
  popUpIndex = model->popUpIndex;
  if (_titleText) _titleText->SetText(TextOf(model->titleTextKey));
  if (_descriptionText) _descriptionText->SetText(FormatList(TextOf(model->descriptionTextKey), model->descParam));
  ConfigureButton(PopUpButtonIndexes::ACCEPT, model->onAcceptAction, model->buttonAcceptTextKey);
  ConfigureButton(PopUpButtonIndexes::DECLINE, model->onDeclineAction, model->buttonDeniedTextKey);
  ConfigureButton(PopUpButtonIndexes::PASS, model->onPassAction, model->buttonPassTextKey);
  // An empty action in the model leaves the present one in place, here and for force-close.
  if (model->onCloseAction) _onCloseAction = model->onCloseAction;
  if (model->onForceCloseAction) _onForceCloseAction = model->onForceCloseAction;
}

// ACCEPT, DECLINE and PASS are 0, 1 and 2, the order of the array below. A larger index with an
// action makes at() throw, while without an action it is ignored.
void PopUpController::ConfigureButton(size_t index, const Action& action, const std::string& textKey) {
  if (!textKey.empty()) SetButtonLabel(index, Translate(textKey));
  if (action) {
    *std::array{&_onAcceptAction, &_onDeclineAction, &_onPassAction}.at(index) = action;
  } else if (index < _buttonObjects.size() && _buttonObjects[index]) {
    _buttonObjects[index]->SetActive(false);
  }
}

void PopUpController::SetButtonLabel(size_t index, std::string text) {
  if (index < _buttonTextLabels.size() && _buttonTextLabels[index]) _buttonTextLabels[index]->SetText(std::move(text));
}

void PopUpController::CloseSelf() { PopUps().ClosePopup(this, false); }

void PopUpController::RunAcceptOrCloseAction() {
  // The close action is only a fallback: when both are set, accept runs its own and skips it.
  if (_onAcceptAction) return _onAcceptAction();
  _onCloseAction();
}

void PopUpController::OnAcceptButton() {
  RunAcceptOrCloseAction();
  CloseSelf();
}

void PopUpController::OnDeclineButton() { _onDeclineAction(); }

void PopUpController::OnPassButton() { _onPassAction(); }

void PopUpController::OnOutsideTap() {
  if (_onDeclineAction) return _onDeclineAction();
  _onCloseAction();
  CloseSelf();
}

bool PopUpController::OnForcedClose() {
  _onForceCloseAction();
  // False lets the manager go on with the close.
  return false;
}

void PopUpController::ToggleInteraction(bool interactable) {
  if (!_canvasGroup) return Log("No CanvasGroup assigned");
  _canvasGroup->interactable = interactable;
  _canvasGroup->blocksRaycasts = interactable;
}

void PopUpController::SetAlpha(float alpha) {
  if (!_canvasGroup) return Log("No CanvasGroup assigned");
  _canvasGroup->alpha = alpha;
}

void PopUpController::ToggleActionButtons(bool interactable) {
  for (const Ref<Object>& holder : _buttonObjects) {
    // Empty places and objects without a Button are skipped.
    if (const auto button = holder ? holder->GetComponent<Button>() : nullptr) button->interactable = interactable;
  }
}

void PopUpController::SetSortOrder(int order) {
  if (_mainCanvas) _mainCanvas->sortingOrder = order;
}

void PopUpController::Log(std::string_view text) const { GameLog::LogFormat("[{0}] - {1}", object->name, text); }

void PopUpNotCloseController::Init(std::shared_ptr<PopUpModel> model) {
  // The manager's Close then turns down requests that come from a back transition; other requests
  // still go through.
  CanCloseFromBackTransition = false;
  PopUpController::Init(std::move(model));
}

}  // namespace game
