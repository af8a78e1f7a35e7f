#pragma once

#include "game/prelude.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class HospitalMainViewController;
class SkinCompositeLoader;

// Starts the billboard of each newly loaded hospital skin.
class BillboardSkinManager : public Component {
 public:
  void Describe(Fields& fields) override;

  void StartBillboard();

 private:
  void OnEnable() override;
  void OnDisable() override;

  Ref<SkinCompositeLoader> _skinCompositeLoader;
};

// The sign that offers a free recruitment box for watching an advert.
class BillboardUiConfig : public Component {
 public:
  void Describe(Fields& fields) override;

  void Setup(Ref<HospitalMainViewController> hospitalController);
  // Shows or hides it by the player's level. This stops the refresh; StartPresentationUpdate starts it again.
  void RefreshBillboard();
  void StartPresentationUpdate();
  void RefreshPresentation();
  void OnBillboardClick();
  void EnableInteractiveItems(bool enable);

 private:
  void OnEnable() override { FollowModes(); }
  void OnDisable() override;
  void FollowModes();
  Routine UpdateTimer();
  void ShowOnly(const Ref<Object>& group);
  void OnPreviewMode(bool active) { EnableInteractiveItems(!active); }
  void OnDepartmentSkinChooseMechanic() { EnableInteractiveItems(false); }
  void OnCancelDepartmentSkinChooseMechanic() { EnableInteractiveItems(true); }

  Ref<Object> _activeBillboardUiGroup;
  Ref<Object> _inColdownBillboardUiGroup;
  Ref<Object> _noMoreAdsBillboardUiGroup;
  Ref<Text> _adColdownText;
  Ref<Button> _button;
  std::string _noAdAvailable;
  int _playerLevelToDisplayBillboard = 0;
  Ref<HospitalMainViewController> _sceneController;
  // Shared with the backend's answer, which may outlive this skin.
  std::shared_ptr<int> _rewardsGiven = std::make_shared<int>(0);
};

}  // namespace game
