/*
 * Runs a store entry that pays currency for watching a rewarded advert. Init sets the reward and
 * asks for an advert, and the controller's load events then choose between the unlocked, locked
 * and no-advert panels. A click tests the connection before the advert is shown; its closing pays
 * the reward, records the viewing in the profile and parks the entry until the next load event.
 * OfferState gates clicks, and together with _isVideoAvailable it decides whether the countdown in
 * OnUpdate runs. The asker kept by RewardedAdvert ties the opened and closed events to one entry.
 */
#include "game/store/adverts/store_ads_offer_logic.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// Replaces the locked description set in OnEnable once the profile reports no viewing left; the
// next OnEnable puts the first text back.
constexpr const char* kCooldownKey = "Store/hardCurrency_ads_offer_cooldown";

// One slot serves all askers, so a newer request made with an advert ready replaces the earlier
// asker.
struct LastAdvert {
  Handle asker;
};

}  // namespace

void RewardedAdvert::Show(const Handle& asker) {
  const auto adverts = ApplovinSdkController::Instance();
  // Stored before the show call, so that an opened event raised during that call already finds its
  // asker.
  if (adverts->IsRewardAdAvailable()) Slot<LastAdvert>().asker = asker;
  adverts->ShowRewardedAd();
}

bool RewardedAdvert::WasAskedBy(const Tracked* asker) { return Slot<LastAdvert>().asker.Target() == asker; }

void RewardedAdvert::Begin() {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  AudioManager::Instance()->ToggleAudio(true);
}

void RewardedAdvert::End() {
  // With the asker cleared, a repeated closed event matches no entry, and AdFinished cannot pay
  // twice for one showing.
  Slot<LastAdvert>().asker = {};
  AudioManager::Instance()->ToggleAudio(false);
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

std::string StoreAdsOfferLogic::TimerText(TimeSpan remaining) {
  // Hours come from the whole tick count because an hours component would wrap at 24: 1 day, 2
  // hours, 5 minutes and 9 seconds gives 26:05:09.
  return Format("{0:D2}:{1:D2}:{2:D2}", remaining.Ticks() / kTicksPerHour, remaining.Minutes(), remaining.Seconds());
}

void StoreAdsOfferLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _offerNameText, _offerDescriptionText, _offerPriceText, _quantityValue, _offerLockedTitleText,
         _offerLockedDescText, _offerLockedTimerText, _offerLockedObj, _offerUnlockedObj, _offerInColdownObj,
         _noAdAvailableObj, _infoButtonAnimator, _isHighlighted);
  OPTIONAL_FIELDS(fields, _offerHighlightObj);
  METHODS(fields, OnOfferClick, OnInfoButtonPressed);
}

// Each instance hears the same controller events. Loading and failing concern all entries, while
// AdOpened and AdFinished must first ask whether the advert was theirs.
void StoreAdsOfferLogic::OnCreate() {
  const auto adverts = ApplovinSdkController::Instance();
  adverts->OnRewardedAdLoaded.Add(this, &StoreAdsOfferLogic::OnAdAvailable);
  adverts->OnRewardedAdFailedToLoad.Add(this, &StoreAdsOfferLogic::OnAdNotAvailable);
  adverts->OnRewardedAdOpened.Add(this, &StoreAdsOfferLogic::AdOpened);
  adverts->OnRewardedAdClosed.Add(this, &StoreAdsOfferLogic::AdFinished);
}

void StoreAdsOfferLogic::OnEnable() {
  ShowOnly(_offerInColdownObj);
  // This state refuses clicks and keeps OnUpdate idle until a load event arrives.
  OfferState = StoreOfferState::NotAvailable;
  // Makes the first press of the info button send Show.
  _isInfoDisplayed = false;
  _offerNameText->SetTerm("Store/hardCurrency_ads_offer_title");
  _offerLockedTitleText->SetTerm("Store/hardCurrency_ads_offer_disable_title");
  _offerLockedDescText->SetTerm("Store/hardCurrency_ads_offer_disable_desc");
  _offerLockedTimerText->SetText("");
}

void StoreAdsOfferLogic::Init(int rewardAmount, CurrencyTypes rewardCurrency) {
  _rewardAmount = rewardAmount;
  _rewardCurrency = rewardCurrency;
  _quantityValue->SetText(store::Quantity(rewardAmount));
  _offerDescriptionText->SetText(Replace(Translate("Store/hardCurrency_ads_offer_desc"), "{0}",
                                         Constants::GetCultureLocalizedAmount(rewardAmount)));
  _offerPriceText->SetTerm("Store/hardCurrency_ads_offer_cost");
  Profile().CurrentVideoCountLog();
  // Requested last, because a load event leads to ReadAvailability, which needs the currency set
  // above.
  ApplovinSdkController::Instance()->RequestRewardedAd();
}

void StoreAdsOfferLogic::ShowOnly(const Ref<Object>& state) {
  for (const auto& each : {_offerLockedObj, _offerUnlockedObj, _offerInColdownObj, _noAdAvailableObj})
    each->SetActive(each == state);
}

// Hard and soft currency have separate viewing limits in the profile. Another currency leaves the
// flag as it was.
void StoreAdsOfferLogic::ReadAvailability() {
  const std::string hospitalId = ActiveHospitalId();
  if (_rewardCurrency == CurrencyTypes::HardCurrency) _isVideoAvailable = Profile().IsVideoAdAvailable(hospitalId);
  if (_rewardCurrency == CurrencyTypes::SoftCurrency) _isVideoAvailable = Profile().IsVideoCashAdAvailable(hospitalId);
  if (!_isVideoAvailable) _offerLockedDescText->SetTerm(kCooldownKey);
}

// Works from the flag, so ReadAvailability has to run first for the panel to match the profile.
void StoreAdsOfferLogic::ShowAvailability() {
  OfferState = _isVideoAvailable ? StoreOfferState::Buyable : StoreOfferState::StockCapReached;
  ShowOnly(_isVideoAvailable ? _offerUnlockedObj : _offerLockedObj);
  if (_isVideoAvailable) ShowPart(_offerHighlightObj, _isHighlighted);
}

void StoreAdsOfferLogic::OnAdAvailable() {
  ReadAvailability();
  ShowAvailability();
}

void StoreAdsOfferLogic::OnAdNotAvailable() {
  // The flag from the profile is left alone, since this state is enough to stop both clicks and
  // the countdown.
  OfferState = StoreOfferState::NotAvailable;
  ShowOnly(_noAdAvailableObj);
}

void StoreAdsOfferLogic::OnUpdate() {
  if (OfferState == StoreOfferState::NotAvailable || _isVideoAvailable) return;
  const std::string hospitalId = ActiveHospitalId();
  // The ticks of this DateTime are a length of time left, not a date, hence the conversion to
  // TimeSpan: 90 seconds left reads 00:01:30. At zero ticks the profile is asked again, which can
  // unlock the entry without a new load event.
  const DateTime cooldown = _rewardCurrency == CurrencyTypes::SoftCurrency
                                ? Profile().GetCashVideoAdsCooldown(hospitalId)
                                : Profile().GetVideoAdsCooldown(hospitalId);
  if (cooldown.Ticks() != 0) return _offerLockedTimerText->SetText(TimerText(TimeSpan(cooldown.Ticks())));
  // With a limit of 0 there is no cool-down, and still no advert.
  OnAdAvailable();
}

void StoreAdsOfferLogic::OnOfferClick() {
  if (OfferState != StoreOfferState::Buyable) {
    return GameLog::LogFormat("The ad is not available to watch at this moment. Current state: {0}.", OfferState);
  }
  CoroutineUtils::Start(CheckConnectionAndShow());
}

Routine StoreAdsOfferLogic::CheckConnectionAndShow() {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  co_await WebRequestManager::Instance()->connectionTest();
  if (WebRequestManager::Instance()->ServerIsOffline) {
    const auto model = std::make_shared<InternetNotConnectedPopUpModel>();
    model->onDeclineAction = PopUpManager::CloseCurrentAction();
    PopUps().ShowPopUp(model);
  } else if (IsAlive()) {
    // The entry may have been destroyed while the connection test was awaited, so it is used only
    // after the IsAlive check.
    RewardedAdvert::Show(this);
  }
  // Reached whether the server is offline, the advert was requested or the entry is gone, so the
  // overlay does not stay up.
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

void StoreAdsOfferLogic::AdOpened() {
  if (RewardedAdvert::WasAskedBy(this)) RewardedAdvert::Begin();
}

void StoreAdsOfferLogic::AdFinished() {
  if (!RewardedAdvert::WasAskedBy(this)) return;
  RewardedAdvert::End();
  Profile().CurrentVideoCountLog();
  // Set before the reward is paid, so that the entry takes no further click until another advert
  // has loaded.
  OfferState = StoreOfferState::NotAvailable;
  ShowOnly(_offerInColdownObj);
  GameData::Currencies()
      ->Item(_rewardCurrency)
      ->Balance(_rewardAmount, PlayerDataUpdateReasons::Collection, Constants::ZELT_STORE,
                Constants::REASON_REWARD_VIDEO);
  // The viewing is counted under the currency it paid, which keeps the two limits independent.
  if (_rewardCurrency == CurrencyTypes::HardCurrency) Profile().SaveVideoAdsInstance(ActiveHospitalId());
  if (_rewardCurrency == CurrencyTypes::SoftCurrency) Profile().SaveCashVideoAdsInstance(ActiveHospitalId());
  // Must follow the saving above to see the new count. The cool-down panel stays up, as only the
  // flag and the locked text change here.
  ReadAvailability();
}

void StoreAdsOfferLogic::OnInfoButtonPressed() {
  // A press during the animation is dropped, which keeps the flag in step with what the animator
  // shows.
  if (_infoButtonAnimator->IsInTransition()) return;
  _infoButtonAnimator->SetTrigger(_isInfoDisplayed ? "Hide" : "Show");
  _isInfoDisplayed = !_isInfoDisplayed;
  // The flag has just been flipped, so opening is reported and closing is not.
  if (_isInfoDisplayed) ReportClick("STCR_003");
}

}  // namespace game
