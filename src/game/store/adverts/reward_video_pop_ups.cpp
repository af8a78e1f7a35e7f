/*
 * Runs the pop-ups that reward the player for watching an advert. The base controller moves
 * between a cool-down timer, a notice that no advert is loaded and the watch button, and
 * _presentation holds the routine that drives the current one. Accepting asks RewardedAdvert for
 * the advert, and its opened and closed events call the model's callbacks. The boost variant puts
 * the progress of a running boost in place of those states. The list pop-up plays nothing itself
 * and only leads to other places.
 */
#include "game/store/adverts/reward_video_pop_ups.h"

#include "engine/ui/slider.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/item_properties.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_view/adverts/billboard_ui_config.h"
#include "game/hospital_view/adverts/vending_machine_ui_config.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/store/adverts/store_ads_offer_logic.h"
#include "game/store/gacha/gacha_information.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

namespace {

// Follows the bundle to its first item and on to that item's gacha information. A gap at any step
// gives null, which DisplayInformationPopUp handles.
std::shared_ptr<StoreOfferGachaTooltip> BillboardTooltip() {
  const auto bundle = GameData::Bundles()->Find("BillboardGacha");
  const auto box = bundle && !bundle->Items.empty() ? GameData::Items()->Find(bundle->Items.front().Id) : nullptr;
  const auto info = box ? GameItemExtensions::GachaInfo(*box) : nullptr;
  return info ? info->GachaTooltip : nullptr;
}

}  // namespace

void RewardVideoPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _viewVideoGroup, _timerGroup, _noAdAvailableGroup, _noMoreAdsGroup, _timerText);
  METHODS(fields, DisplayInformationPopUp);
}

// The subscriptions end with the pop-up, however it closes.
void RewardVideoPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _model = std::static_pointer_cast<RewardVideoPopUpModel>(model);
  const auto adverts = ApplovinSdkController::Instance();
  adverts->OnRewardedAdLoaded.Add(this, [this] {
    GameLog::Log("Video Ad Available!");
    _noMoreAdsGroup->SetActive(false);
  });
  adverts->OnRewardedAdFailedToLoad.Add(this, [this] {
    GameLog::LogWarning("Video Ad Not Available!");
    _noMoreAdsGroup->SetActive(true);
  });
  adverts->OnRewardedAdOpened.Add(this, &RewardVideoPopUpController::OnAdOpened);
  adverts->OnRewardedAdClosed.Add(this, &RewardVideoPopUpController::OnAdClosed);
  // This call is virtual, so a derived class must have its own state ready before it calls this
  // Init.
  RefreshPresentation();
  _gachaTooltip = BillboardTooltip();
}

void RewardVideoPopUpController::RefreshPresentation() {
  _isInColdown = Cooldown() != TimeSpan::Zero();
  // The old routine is stopped first, so that two of them never switch the groups in turn.
  _presentation.Stop();
  _presentation = StartRoutine(_isInColdown ? RunCooldownTimer() : WaitForAdvert());
}

void RewardVideoPopUpController::ShowOnly(const Ref<Object>& group) {
  // Passing null hides all three. The _noMoreAdsGroup is left out because the load events control
  // it.
  for (const auto& each : {_viewVideoGroup, _timerGroup, _noAdAvailableGroup}) each->SetActive(each == group);
}

Routine RewardVideoPopUpController::RunCooldownTimer() {
  // The time left is asked for again each second rather than counted down here, so changes made by
  // the opener show up. The loop ends only on exactly zero, which the callback must return once
  // the wait is over.
  for (TimeSpan left = Cooldown(); left != TimeSpan::Zero(); left = Cooldown()) {
    ShowOnly(_timerGroup);
    Constants::formatTimeAndSetText(_timerText, left);
    co_await WaitSeconds(1);
  }
  RefreshPresentation();
}

Routine RewardVideoPopUpController::WaitForAdvert() {
  ShowOnly(_noAdAvailableGroup);
  co_await WaitUntil([] { return ApplovinSdkController::Instance()->IsRewardAdAvailable(); });
  ShowOnly(_viewVideoGroup);
}

void RewardVideoPopUpController::OnAcceptButton() {
  // Availability is checked again, since the advert may have gone after the button appeared.
  if (!_isInColdown && ApplovinSdkController::Instance()->IsRewardAdAvailable()) ShowRewardVideoAd();
}

void RewardVideoPopUpController::ShowRewardVideoAd() { RewardedAdvert::Show(this); }

void RewardVideoPopUpController::OnAdOpened() {
  // The events reach every subscribed pop-up, and only the one that asked for the advert may act
  // on them.
  if (!RewardedAdvert::WasAskedBy(this)) return;
  RewardedAdvert::Begin();
  _model->OnAdStartCb();
  // Takes the watch button away while the advert runs, so it can't be pressed again.
  ShowOnly(_noAdAvailableGroup);
}

void RewardVideoPopUpController::OnAdClosed() {
  if (!RewardedAdvert::WasAskedBy(this)) return;
  RewardedAdvert::End();
  CloseSelf();
  _model->OnAdFinishCb();
}

void RewardVideoPopUpController::DisplayInformationPopUp() {
  if (!_gachaTooltip) return GameLog::LogWarning("The billboard's box has no tooltip.");
  const auto& hospital = _model->SceneController;
  Scenes().AddSceneAsync(
      std::make_shared<StoreGachaScrolleableInformationModel>(_gachaTooltip, hospital ? hospital->hospitalId : ""));
}

void VideoAdRewardedGameBoostPopUpController::Describe(Fields& fields) {
  RewardVideoPopUpController::Describe(fields);
  FIELDS(fields, _boostActiveButtonGroup, _boostTimeLabel, _boostEffectLabel, _boostProgress);
}

void VideoAdRewardedGameBoostPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _boostModel = std::static_pointer_cast<VideoAdRewardedGameBoostPopUpModel>(model);
  // Comes before the base Init, which calls RefreshPresentation and through it reads
  // _currentBoost.
  ShowBoost();
  RewardVideoPopUpController::Init(model);
  const auto boosts = GameBoostsManager::Instance();
  boosts->OnGameBoostStart.Add(this, &VideoAdRewardedGameBoostPopUpController::OnBoostChanged);
  boosts->OnGameBoostEnd.Add(this, &VideoAdRewardedGameBoostPopUpController::OnBoostChanged);
}

// A temporary instance doesn't count as running, though ShowBoost still takes its duration and
// effect for the labels.
bool VideoAdRewardedGameBoostPopUpController::IsBoostRunning() const {
  return _currentBoost && !_currentBoost->IsTempInstance() && _currentBoost->IsValid();
}

void VideoAdRewardedGameBoostPopUpController::ShowBoost() {
  _currentBoost =
      GameBoostsManager::Instance()->GetGameBoostById(_boostModel->GameBoostId, _boostModel->GameBoostLevel);
  _boostTimer.Stop();
  _boostProgress->SetActive(IsBoostRunning());
  if (!_currentBoost) return;
  // Shows the full duration. For a running boost, the timer started below replaces it with the
  // time left.
  Constants::formatTimeAndSetText(_boostTimeLabel, TimeSpan::FromMinutes(_currentBoost->localTimeSpan()));
  _boostEffectLabel->SetText(FormatNumber(_currentBoost->localEffectMultiplier(), "P0"));
  if (IsBoostRunning()) _boostTimer = StartRoutine(RunBoostTimer());
}

Routine VideoAdRewardedGameBoostPopUpController::RunBoostTimer() {
  _boostProgress->SetMinValue(0);
  // The slider counts in minutes: for a boost of 30 with 7 minutes 30 seconds left, the value is
  // 7.5 of 30.
  _boostProgress->SetMaxValue(_currentBoost->localTimeSpan());
  // The loop has no end of its own. ShowBoost stops it through _boostTimer when the boost changes.
  while (true) {
    const TimeSpan left = _currentBoost->timeRemaining();
    Constants::formatTimeAndSetText(_boostTimeLabel, left);
    _boostProgress->SetValue(static_cast<float>(left.TotalMinutes()));
    co_await WaitSeconds(1);
  }
}

void VideoAdRewardedGameBoostPopUpController::OnBoostChanged(std::shared_ptr<GameBoostStatus> boost) {
  if (!boost || boost->boostId != _boostModel->GameBoostId) return;
  // This renews _currentBoost, so it must precede the refresh, which chooses by it.
  ShowBoost();
  RefreshPresentation();
}

void VideoAdRewardedGameBoostPopUpController::RefreshPresentation() {
  _boostActiveButtonGroup->SetActive(IsBoostRunning());
  if (!IsBoostRunning()) return RewardVideoPopUpController::RefreshPresentation();
  // Without this stop, the base routine would go on and show its timer or watch button beside the
  // running boost.
  _presentation.Stop();
  ShowOnly(nullptr);
}

void VideoAdRewardedGameBoostPopUpController::ShowRewardVideoAd() {
  // Availability is asked at the press, and a model without that callback counts as available.
  if (IsAvailable()) RewardVideoPopUpController::ShowRewardVideoAd();
}

void RewardAdsPopupController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  METHODS(fields, OnWatchGoldenHeartsAd, OnWatchCashAd, OnWatchConsumablesAd, OnWatchBoosterAd);
}

void RewardAdsPopupController::OnWatchGoldenHeartsAd() {
  OpenStoreFor(CurrencyTypes::HardCurrency);
  CloseSelf();
}

void RewardAdsPopupController::OnWatchCashAd() {
  OpenStoreFor(CurrencyTypes::SoftCurrency);
  CloseSelf();
}

void RewardAdsPopupController::OnWatchConsumablesAd() {
  const auto hospital = ActiveHospital();
  // Without a hospital or its billboard, the tap just closes the list.
  if (hospital && hospital->billboardUiConfig) hospital->billboardUiConfig->OnBillboardClick();
  CloseSelf();
}

void RewardAdsPopupController::OnWatchBoosterAd() {
  if (const auto machine = VendingMachineUiConfig::Instance()) machine->OnVendingMachineClick();
  CloseSelf();
}

void RewardAdElement::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _titleTextKey, _playButtonTextLabelKey, _titleText, _playButtonTextLabel);
}

void RewardAdElement::OnStart() {
  // The keys are fields, so each row brings its own texts to the same code.
  _titleText->SetTerm(_titleTextKey);
  _playButtonTextLabel->SetTerm(_playButtonTextLabelKey);
}

}  // namespace game
