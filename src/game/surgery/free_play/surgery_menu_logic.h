#pragma once

#include "game/content_data/rows/surgery_enums.h"

namespace engine {
class Animator;
class Button;
class Canvas;
}  // namespace engine

namespace game {

class HospitalMainViewController;
class SurgeryMenuLogic;

// The button of one category of free-play surgery.
class SurgeryButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<SurgeryMenuLogic> menu);
  void ToggleNewSurgeryIcon(bool on) { newSurgeryIcon->SetActive(on); }
  void ToggleLockedState(bool on);
  void OnButtonClick();

 private:
  OperationTypes buttonType = OperationTypes::NONE;
  Ref<Button> button;
  Ref<Object> newSurgeryIcon;
  Ref<Object> lockedIcon;
  Ref<SurgeryMenuLogic> _controller;
};

// The panel over the hospital from which a surgery is started outside any mission.
class SurgeryMenuLogic : public Component {
 public:
  struct buttonsActivationConfig {
    void Describe(Fields& fields) { FIELDS(fields, button, minMainThreadToActive); }

    Ref<SurgeryButtonLogic> button;
    int minMainThreadToActive = 0;
  };

  void Describe(Fields& fields) override;

  // For the hospital's button: sets the panel up and shows it.
  void Open();
  void Init(Ref<HospitalMainViewController> hospital);
  void showSurgeryMenu(bool forceShowAllSurgeries);
  void ToggleMenu(bool enable);
  void OnBackButton();
  void OnButtonClick(OperationTypes buttonType);
  bool IsActive() const;

 protected:
  // Gives the gestures back if the hospital goes while the panel is open.
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void ShowPanel(bool show);

  // The hospital's button, which shows once a category is open.
  Ref<Object> openButton;
  Ref<Canvas> surgeryMenuCanvas;
  Ref<Animator> surgeryMenuAnimator;
  std::vector<buttonsActivationConfig> buttonsConfiguration;
  Ref<HospitalMainViewController> _hospital;
};

}  // namespace game
