#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/item_enums.h"
#include "game/store/offers/offer_states.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

// Plays rewarded adverts and remembers who asked, since the mediation's events do not say.
struct RewardedAdvert {
  static void Show(const Handle& asker);
  static bool WasAskedBy(const Tracked* asker);
  // Covers and silences the game while the advert plays.
  static void Begin();
  static void End();
};

// The store's offer of currency for watching an advert, a limited number of times in each window.
class StoreAdsOfferLogic : public Component {
 public:
  // Hours, minutes and seconds, with as many hours as there are.
  static std::string TimerText(TimeSpan remaining);

  void Describe(Fields& fields) override;
  void Init(int rewardAmount, CurrencyTypes rewardCurrency);
  void OnOfferClick();
  void OnInfoButtonPressed();

  StoreOfferState OfferState = StoreOfferState::NotAvailable;

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnAdAvailable();
  void OnAdNotAvailable();
  void AdOpened();
  void AdFinished();
  void ReadAvailability();
  void ShowAvailability();
  void ShowOnly(const Ref<Object>& state);
  Routine CheckConnectionAndShow();

  Ref<Text> _offerNameText, _offerDescriptionText, _offerPriceText, _quantityValue;
  Ref<Text> _offerLockedTitleText, _offerLockedDescText, _offerLockedTimerText;
  Ref<Object> _offerLockedObj, _offerUnlockedObj, _offerInColdownObj, _noAdAvailableObj, _offerHighlightObj;
  Ref<Animator> _infoButtonAnimator;
  bool _isHighlighted = false;
  bool _isInfoDisplayed = false;
  bool _isVideoAvailable = false;
  int _rewardAmount = 0;
  CurrencyTypes _rewardCurrency = CurrencyTypes::HardCurrency;
};

}  // namespace game
