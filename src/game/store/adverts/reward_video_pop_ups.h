#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/store/adverts/advert_pop_up_models.h"

namespace engine {
class Slider;
}  // namespace engine

namespace game {

struct GameBoostStatus;

// Offers one rewarded advert, or shows how long it is until the next.
class RewardVideoPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override;
  void OnOutsideTap() override { CloseSelf(); }
  // Shows the odds of the billboard's box.
  void DisplayInformationPopUp();

 protected:
  virtual void RefreshPresentation();
  virtual void ShowRewardVideoAd();
  // Shows at most one of the watch button, the timer and the notice that no advert is loaded.
  void ShowOnly(const Ref<Object>& group);

  RoutineHandle _presentation;

 private:
  void OnAdOpened();
  void OnAdClosed();
  Routine RunCooldownTimer();
  Routine WaitForAdvert();
  TimeSpan Cooldown() const { return _model->GetCooldownCb ? _model->GetCooldownCb() : TimeSpan::Zero(); }

  Ref<Object> _viewVideoGroup, _timerGroup, _noAdAvailableGroup, _noMoreAdsGroup;
  Ref<Text> _timerText;
  std::shared_ptr<RewardVideoPopUpModel> _model;
  std::shared_ptr<StoreOfferGachaTooltip> _gachaTooltip;
  bool _isInColdown = false;
};

// The advert whose reward is a timed boost; while that runs, the pop-up shows it instead.
class VideoAdRewardedGameBoostPopUpController : public RewardVideoPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  virtual bool IsAvailable() const { return !_boostModel->IsAvailable || _boostModel->IsAvailable(); }

 private:
  void RefreshPresentation() override;
  void ShowRewardVideoAd() override;
  void ShowBoost();
  void OnBoostChanged(std::shared_ptr<GameBoostStatus> boost);
  bool IsBoostRunning() const;
  Routine RunBoostTimer();

  Ref<Object> _boostActiveButtonGroup;
  Ref<Text> _boostTimeLabel, _boostEffectLabel;
  Ref<Slider> _boostProgress;
  std::shared_ptr<VideoAdRewardedGameBoostPopUpModel> _boostModel;
  std::shared_ptr<GameBoostStatus> _currentBoost;
  RoutineHandle _boostTimer;
};

// The list of everything that adverts pay for.
class RewardAdsPopupController : public PopUpController {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnWatchGoldenHeartsAd();
  void OnWatchCashAd();
  void OnWatchConsumablesAd();
  void OnWatchBoosterAd();
};

// One row of that list.
class RewardAdElement : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;

  std::string _titleTextKey, _playButtonTextLabelKey;
  Ref<Text> _titleText, _playButtonTextLabel;
};

}  // namespace game
