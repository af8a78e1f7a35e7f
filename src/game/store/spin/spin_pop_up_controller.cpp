/*
 * Shows the wheel's pop-up, its row of cycle counters and the HUD button, all fed by the state
 * that SpinManager keeps. A spin passes from StartSpin through the reel's animation to OnSpinEnd,
 * where the manager pays it, and then through the reward's animation to OnRewardAnimationComplete.
 * That last step either offers an advert or, after an advert's spin, closes the pop-up. The advert
 * path joins the same chain at StartSpin, with _rewardAdwatched choosing how the spin is paid.
 */
#include "game/store/spin/spin_pop_up_controller.h"

#include "engine/animation/animator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/popup_utilities.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/dictionaries.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/store/adverts/store_ads_offer_logic.h"
#include "game/store/spin/spin_reel.h"
#include "game/store/spin/ui_particles.h"

namespace game {

void SpinCounter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _icon, _spinNumberLabel, _stateIncomplete, _stateComplete);
}

// A preset whose icon finds no picture hides the image and still shows its number.
void SpinCounter::Setup(const SpinRewardsPreset& preset, int spinNumber, bool completed) {
  _icon->SetPicture(SpritesByName().Get(preset.icon));
  _icon->SetActive(_icon->GetPicture() != nullptr);
  _spinNumberLabel->SetText(std::to_string(spinNumber));
  SetCompleted(completed);
}

void SpinCounter::SetCompleted(bool completed) {
  _stateComplete->SetActive(completed);
  _stateIncomplete->SetActive(!completed);
}

void SpinHudButton::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _button, _timerContainer, _readyToSpinContainer, _timerLabel, _readyToSpinLabel);
}

void SpinHudButton::OnCreate() { _readyToSpinLabel->SetTerm("spin/hud_button/ready_to_spin"); }

void SpinHudButton::Refresh() {
  const auto wheel = SpinManager::Instance();
  const bool visible = wheel && wheel->isReady && wheel->isUnlocked && wheel->TimeToNextSpinIsKnown();
  _button->SetActive(visible);
  _button->interactable = visible && wheel->canSpin;
  if (!visible) return;
  _readyToSpinContainer->SetActive(wheel->canSpin);
  _timerContainer->SetActive(!wheel->canSpin);
  // TimeToNextSpinIsKnown also answers true for an open spin without a clock reading, so the span
  // is read just while the wheel is locked, when both clock and config are present.
  if (!wheel->canSpin) Constants::formatTimeAndSetText(_timerLabel, wheel->TimeToNextSpin());
}

void SpinPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _stateInitializing, _stateReady, _description, _rewardAdDescription, _timerContainer, _closeButton,
         _spinButton, _rewardSpinButton, _spinCounterPrefab, _spinCountersContainer, _rewardContainer, _timerLabel,
         _reel, _rewardParticles, _animator);
  METHODS(fields, OnCloseButton, StartSpin, OnRewardSpinButton, OnRewardAnimationComplete, ClosePopup);
}

void SpinPopUpController::Init(std::shared_ptr<PopUpModel> /*model*/) {
  const auto wheel = SpinManager::Instance();
  wheel->onIsReadyChange.Add(this, &SpinPopUpController::Refresh);
  wheel->onCanSpinChange.Add(this, &SpinPopUpController::Refresh);
  ApplovinSdkController::Instance()->OnRewardedAdClosed.Add(this, &SpinPopUpController::OnAdvertClosed);
  _reel->onSpinEnd.Add(this, &SpinPopUpController::OnSpinEnd);
  // The events report later changes alone, so the present state has to be drawn once by hand.
  Refresh();
}

void SpinPopUpController::OnPopupFocus(bool hasFocus) {
  _animator->SetEnabled(hasFocus);
  if (_mainCanvas) _mainCanvas->SetEnabled(hasFocus);
}

// Narrower than the manager's canSpin, which can still be true while the reel turns, because the
// spin is paid at its end. The two local flags stop a second free spin in that gap.
bool SpinPopUpController::CanSpin() const {
  const auto wheel = SpinManager::Instance();
  return wheel && wheel->canSpin && !_spinPerformed && !_rewardAdwatched;
}

void SpinPopUpController::Refresh() {
  const bool ready = SpinManager::Instance()->isReady;
  _stateInitializing->SetActive(!ready);
  _stateReady->SetActive(ready);
  // Rebuilds while nothing is drawn yet or a free spin is open. During a spin CanSpin is false, so
  // an event from the manager leaves the moving reel and its drawn reward alone.
  if (ready && (!_nextSpinData || CanSpin())) {
    Setup();
    _description->SetActive(true);
    _rewardAdDescription->SetActive(false);
  }
  RefreshButtons();
  RefreshTimer();
}

void SpinPopUpController::RefreshButtons() {
  _closeButton->interactable = !_isBusy;
  _spinButton->interactable = CanSpin();
  _spinButton->SetActive(!_spinPerformed);
  // Each refresh hides the advert's button; OnRewardAnimationComplete is the one place that shows
  // it.
  _rewardSpinButton->SetActive(false);
  _animator->SetBool("AnimateArrows", CanSpin() || _spinPerformed);
}

void SpinPopUpController::RefreshTimer() {
  const auto wheel = SpinManager::Instance();
  // The countdown stays hidden during a spin as well, and returns once the reward's animation has
  // cleared _spinPerformed.
  const bool shown = wheel && wheel->TimeToNextSpinIsKnown() && !CanSpin() && !_spinPerformed;
  _timerContainer->SetActive(shown);
  if (shown) Constants::formatTimeAndSetText(_timerLabel, wheel->TimeToNextSpin());
}

void SpinPopUpController::Setup() {
  const auto wheel = SpinManager::Instance();
  // The manager keeps its draw until the spin is taken, so repeated calls show the same reward.
  // This copy outlives the payment, and PlayRewardAnimation relies on that.
  _nextSpinData = wheel->GetNextSpinData();
  if (!_nextSpinData) return;
  const SpinConfig& config = *wheel->Config;
  _reel->Setup(_nextSpinData->availableRewardsPreset, config.animationConfig);
  // PlayRewardAnimation moves the won symbol's rewards in here, out of the reel's reach, so they
  // are cleared separately.
  _rewardContainer->DestroyChildren();
  _spinCountersContainer->DestroyChildren();
  _spinCounters.clear();
  for (const int preset : config.rewardPresetIndexForSpinNumber) {
    // Counters are numbered from 1 in the order of the cycle. With spin 3 next, counters 1 and 2
    // are complete and 3 onwards are not.
    const int number = static_cast<int>(_spinCounters.size()) + 1;
    _spinCounters.push_back(Instantiate<SpinCounter>(_spinCounterPrefab, _spinCountersContainer));
    _spinCounters.back()->Setup(config.rewardPresets[preset], number, number < _nextSpinData->spinNumber);
  }
}

void SpinPopUpController::OnCloseButton() {
  // This just starts the closing animation; the pop-up goes when the animator calls ClosePopup.
  if (!_isBusy) _animator->SetTrigger("ClosePopup");
}

// Serves both the free spin and the advert's. _isBusy rejects a second press until the reward's
// animation has ended.
void SpinPopUpController::StartSpin() {
  if (!_nextSpinData || _isBusy) return;
  _isBusy = true;
  _spinPerformed = true;
  RefreshButtons();
  _reel->StartSpin();
  // The result is fixed before the reel moves. The reel reads it when it is about to slow down, so
  // it can be handed over at once.
  _reel->CompleteSpin(_nextSpinData->rewardIndex);
}

void SpinPopUpController::OnSpinEnd() {
  const auto wheel = SpinManager::Instance();
  // The advert's spin must take the path that ignores the cooldown, since the free spin before it
  // may have started one. A refused payment closes the pop-up with a warning and shows no reward.
  if (_rewardAdwatched ? wheel->ConsumeCurrentRewardSpin() : wheel->ConsumeCurrentSpin()) return PlayRewardAnimation();
  CloseSelf();
  const LocalizationConstants& keys = Localization::Constants();
  PopupUtilities::ShowPopup(keys.WarningKey, keys.WarningKey, "spin/errors/spin_consume_fail", keys.ConfirmKey);
}

void SpinPopUpController::PlayRewardAnimation() {
  // Spin numbers start at 1 and the vector at 0, so spin 3 completes the counter at index 2.
  _spinCounters.at(_nextSpinData->spinNumber - 1)->SetCompleted(true);
  _reel->CenterRewardGroup()->SetParent(_rewardContainer);
  std::vector<PicturePtr> icons;
  for (const SpinReward& reward : _nextSpinData->RewardSet().rewards) {
    // Rewards without a picture are left out; if none has one, the particles fall back on their
    // own sprites.
    if (const PicturePtr icon = RewardIconsMap::Get(reward)) icons.push_back(icon);
  }
  _rewardParticles->Explode(icons);
  PlaySound(AudioEventsType::SpinReward);
  _animator->SetTrigger("PlayReawrdAnimation");
}

void SpinPopUpController::OnRewardAnimationComplete() {
  _isBusy = false;
  _closeButton->interactable = true;
  // After the advert's spin there is nothing more to offer, so _spinPerformed stays set and the
  // spin button stays hidden while the pop-up closes.
  if (_rewardAdwatched) return _animator->SetTrigger("ClosePopup");
  _spinPerformed = false;
  if (!ApplovinSdkController::Instance()->IsRewardAdAvailable()) return;
  _description->SetActive(false);
  _rewardAdDescription->SetActive(true);
  _rewardSpinButton->SetActive(true);
}

void SpinPopUpController::OnRewardSpinButton() {
  RewardedAdvert::Show(this);
  // From here CanSpin is false and OnSpinEnd pays by the advert's path. Setup then loads the
  // manager's next spin into the reel, ready for OnAdvertClosed to start it.
  _rewardAdwatched = true;
  Setup();
}

void SpinPopUpController::OnAdvertClosed() {
  // The advert controller is shared, so closing an advert that another screen asked for must not
  // start a spin.
  if (RewardedAdvert::WasAskedBy(this)) StartSpin();
}

}  // namespace game
