#pragma once

#include "engine/scene/template.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/store/spin/spin_manager.h"

namespace engine {
class Animator;
class Button;
class Image;
}  // namespace engine

namespace game {

class SpinReel;
class UIParticles;

// One day of the wheel's cycle.
class SpinCounter : public Component {
 public:
  void Describe(Fields& fields) override;
  void Setup(const SpinRewardsPreset& preset, int spinNumber, bool completed);
  void SetCompleted(bool completed);

 private:
  Ref<Image> _icon;
  Ref<Text> _spinNumberLabel;
  Ref<Object> _stateIncomplete, _stateComplete;
};

// The hospital's button of the wheel, with the time until the next spin. It must lie above the button that it hides.
class SpinHudButton : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnCreate() override;
  void OnEnable() override { Refresh(); }
  void OnUpdate() override { Refresh(); }
  void Refresh();

  Ref<Button> _button;
  Ref<Object> _timerContainer, _readyToSpinContainer;
  Ref<Text> _timerLabel, _readyToSpinLabel;
};

// The wheel: one free spin, and one more for an advert.
class SpinPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnPopupFocus(bool hasFocus) override;
  bool HandleBackButton() override { return true; }

 private:
  void OnUpdate() override { RefreshTimer(); }
  bool CanSpin() const;
  void Refresh();
  void RefreshButtons();
  void RefreshTimer();
  void Setup();
  void OnCloseButton();
  void OnRewardSpinButton();
  void OnAdvertClosed();
  void StartSpin();
  void OnSpinEnd();
  void PlayRewardAnimation();
  // The animator calls these two.
  void OnRewardAnimationComplete();
  void ClosePopup() { CloseSelf(); }

  Ref<Object> _stateInitializing, _stateReady, _description, _rewardAdDescription, _timerContainer;
  Ref<Button> _closeButton, _spinButton, _rewardSpinButton;
  Template _spinCounterPrefab;
  Ref<Object> _spinCountersContainer, _rewardContainer;
  Ref<Text> _timerLabel;
  Ref<SpinReel> _reel;
  Ref<UIParticles> _rewardParticles;
  Ref<Animator> _animator;

  std::vector<Ref<SpinCounter>> _spinCounters;
  std::optional<SpinData> _nextSpinData;
  bool _spinPerformed = false;
  // From the start of a spin to the end of its reward's animation.
  bool _isBusy = false;
  bool _rewardAdwatched = false;
};

}  // namespace game
