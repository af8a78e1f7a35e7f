/*
 * Turns the taps on the screen before an operation part into calls on the scene controller, each
 * with its sound or analytics event. Init must come first, because the handlers use the controller
 * it stores. The hypothermia switch is opened by UpdateConsumablesAmount while there is stock, and
 * SetConsumableInUse reads it, spends the item and locks it.
 */
#include "game/surgery/screens/brief_screen_logic.h"

#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/surgery/flow/brief_scene_controller.h"

namespace game {

void BriefScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, ButtonSelectionInLength, FadeBackground, _consumableHypothermyToggle, _consumableHypothermyText,
         _consumableHypothermyFeedbackObj, _HypotermyConsumableVFX, _storeButton, _backButton);
  METHODS(fields, OnPressOperation1, OnPressOperation2, OnPressOperation3, OnBackButton, OnStoreButtonClick,
          ToggleHypothermy);
}

void BriefScreenLogic::Init(Ref<BriefSceneController> controller, bool needsStaffEnergy) {
  _sceneController = controller;
  _needsStaffEnergy = needsStaffEnergy;
  FadeBackground->SetActive(false);
}

// Buttons count from 0 here, so the first operation is button 0.
void BriefScreenLogic::Select(int button, const char* elementId) {
  _sceneController->selectOperation(button);
  AnalyticsManager::UIElementClicked(elementId);
}

void BriefScreenLogic::OnBackButton() {
  // Ignores the press while a scene change is under way.
  if (!Scenes().IsAvailableForTransition()) return;
  // With no staff energy at stake there is nothing to warn about, so this takes the path of a
  // confirmed exit, including its sound and analytics event.
  if (!_needsStaffEnergy) return OnExitConfirmation();
  const auto& keys = Localization::Constants();
  const auto model = std::make_shared<SmallPopUpModel>();
  model->showWarningIcons = true;
  model->titleTextKey = keys.WarningKey;
  model->secondaryTitleKey = keys.ExitOperationKey;
  model->descriptionTextKey = keys.ExitOperationDescriptionKey;
  model->buttonAcceptTextKey = keys.ConfirmKey;
  model->buttonDeniedTextKey = keys.CancelKey;
  model->onAcceptAction = {this, &BriefScreenLogic::OnExitConfirmation};
  model->onDeclineAction = {this, &BriefScreenLogic::OnExitDecline};
  PopUps().ShowPopUp(model);
}

// Reached from the pop-up's accept button or directly from OnBackButton.
void BriefScreenLogic::OnExitConfirmation() {
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  _sceneController->OnGoToHospital();
  AnalyticsManager::UIElementClicked("BRIE_001");
}

void BriefScreenLogic::OnExitDecline() {
  PlaySound(AudioEventsType::ButtonCancel);
  PopUps().CloseCurrentPopUp();
}

void BriefScreenLogic::OnStoreButtonClick() {
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  const auto model = std::make_shared<StoreSceneModel>();
  model->storeToShow = AvailableStores::SURGERY_STORE;
  // Hands the store this scene's controller, since the store is added on top of the scene and does
  // not replace it.
  model->briefController = _sceneController;
  // The tab to open is named by a fixed prefix followed by the store's enum name.
  model->SetFocusID(Constants::START_TAB + EnumName(model->storeToShow));
  Scenes().AddSceneAsync(SceneIndexEnum::StoreScene, model);
  AnalyticsManager::UIElementClicked("BRIE_002");
}

bool BriefScreenLogic::hypothermyOn() const { return _consumableHypothermyToggle->IsOn(); }

void BriefScreenLogic::ToggleHypothermy(bool isOn) {
  // Only switching on is recorded, while the controller, the sound and the effect follow both
  // directions.
  if (isOn) AnalyticsManager::UIElementClicked("BRIE_006");
  _sceneController->ManageHypotermy(isOn);
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  _HypotermyConsumableVFX->SetActive(isOn);
}

void BriefScreenLogic::UpdateConsumablesAmount() {
  const int amount = ConsumableManager::Instance()->GetHypothermyItemAmount();
  _consumableHypothermyText->SetText(std::to_string(amount));
  // With no items left the switch cannot be touched. It does not change whether the switch is on.
  _consumableHypothermyToggle->interactable = amount > 0;
}

// Spends an item only if the type is hypothermia and the switch is on. In either case the store
// button goes and the switch locks, so the choice is final for this part.
bool BriefScreenLogic::SetConsumableInUse(ConsumableType type) {
  const bool use = type == ConsumableType::Hypothermy && hypothermyOn();
  if (use) {
    _consumableHypothermyFeedbackObj->SetActive(true);
    // The label takes the number that spending the item returns, so no separate refresh is needed.
    _consumableHypothermyText->SetText(
        std::to_string(ConsumableManager::Instance()->SetConsumableUse(type, Constants::ZELT_SURGERY)));
  }
  _storeButton->SetActive(false);
  LockHypothermyState();
  return use;
}

// The switch keeps its position, so hypothermyOn still answers correctly. A later
// UpdateConsumablesAmount with stock left unlocks it again.
void BriefScreenLogic::LockHypothermyState() { _consumableHypothermyToggle->interactable = false; }

void BriefScreenLogic::SetConsumableButtonsActivation(bool active) {
  // Works on the parent, so whatever sits beside the switch is shown or hidden with it.
  _consumableHypothermyToggle->object->Parent()->SetActive(active);
}

void BriefScreenLogic::HideStoreAndBackButtons() {
  _storeButton->SetActive(false);
  _backButton->SetActive(false);
}

}  // namespace game
