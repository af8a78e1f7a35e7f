#pragma once

#include "game/prelude.h"

namespace engine {
class Image;
class Text;
class Toggle;
}  // namespace engine

namespace game {

class BriefSceneController;
enum class ConsumableType;

// The choices before each part: which part, whether to use hypothermia, the store, or the way back.
class BriefScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<BriefSceneController> controller, bool needsStaffEnergy);
  void OnPressOperation1() { Select(0, "BRIE_003"); }
  void OnPressOperation2() { Select(1, "BRIE_004"); }
  void OnPressOperation3() { Select(2, "BRIE_005"); }
  // Asks first if leaving would waste the staff's energy.
  void OnBackButton();
  void OnExitConfirmation();
  void OnExitDecline();
  void OnStoreButtonClick();
  void ToggleHypothermy(bool isOn);

  void UpdateConsumablesAmount();
  // Answers whether an item was used.
  bool SetConsumableInUse(ConsumableType type);
  void LockHypothermyState();
  void SetConsumableButtonsActivation(bool active);
  void HideStoreAndBackButtons();
  bool hypothermyOn() const;
  bool IsBackButtonShown() const { return _backButton->IsActiveInHierarchy(); }

  // Seconds that a chosen button animates before the fade.
  float ButtonSelectionInLength = 0.4f;
  Ref<Image> FadeBackground;

 private:
  void Select(int button, const char* elementId);

  Ref<BriefSceneController> _sceneController;
  Ref<Toggle> _consumableHypothermyToggle;
  Ref<Text> _consumableHypothermyText;
  Ref<Object> _consumableHypothermyFeedbackObj;
  Ref<Object> _HypotermyConsumableVFX;
  Ref<Object> _storeButton;
  Ref<Object> _backButton;
  bool _needsStaffEnergy = false;
};

}  // namespace game
