/*
 * Gives each kind of store offer its own behaviour on top of a shared base. Initialize stores the
 * offer and then calls the OnInitialize and SetStaticValues hooks, in that order. While the
 * component is enabled, player data updates lead to SetDynamicValues and a purchase of the same
 * offer leads to OnValidEntryPurchase; derived displays override the hooks they need. The hooks
 * read _offer without a null check, so Initialize must have supplied an offer before they run.
 */
#include "game/store/offers/store_offer_info_display.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/adverts/store_ads_offer_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/gacha/gacha_information.h"
#include "game/store/offers/offer_parts.h"
#include "game/store/offers/offer_states.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// A bundle takes precedence, and a package is read only when there is no bundle; with neither, the
// list is empty. Repeats are kept, so a bundle with two soft currency items yields SoftCurrency
// twice and plays its effect twice.
std::vector<MissionRewardType> RewardKindsOf(const StoreOffer& offer) {
  std::vector<MissionRewardType> kinds;
  if (const auto bundle = store::BundleOf(offer)) {
    for (const GameBundleItem& item : bundle->Items)
      kinds.push_back(GameBundleItemExtensions::ToMissionRewardType(item));
  } else if (const auto package = store::PackageOf(offer)) {
    for (const PackageEntity& entity : package->Entities)
      kinds.push_back(PackageItemExtensions::ToMissionRewardType(entity));
  }
  return kinds;
}

// None stands for a reward that has no effect to play; OnValidEntryPurchase tests for it.
AttractorType AttractorOf(MissionRewardType kind) {
  if (kind == MissionRewardType::SoftCurrency) return AttractorType::SoftCurrency;
  if (kind == MissionRewardType::HardCurrency) return AttractorType::HardCurrency;
  return kind == MissionRewardType::Reputation ? AttractorType::Reputation : AttractorType::None;
}

}  // namespace

void StoreOfferInfoDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _infoButtonAnimator);
  METHODS(fields, ShowInfo, ShowPrerequisites, HideInfoButton);
}

void StoreOfferInfoDisplay::OnEnable() {
  // The component can be enabled before Initialize has run, hence the check for an offer.
  Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.Add(this, [this] {
    if (_offer) SetDynamicValues();
  });
  PurchaseStoreEntry::OnEntryPurchase().Add(this, [this](std::shared_ptr<StoreOffer> bought) {
    // Compares the pointers, not the ids: another StoreOffer object for the same entry does not
    // count as this one.
    if (bought == _offer) OnValidEntryPurchase();
  });
}

void StoreOfferInfoDisplay::OnDisable() {
  // Both callbacks capture this, so they must go before the object does. The SDK instance is
  // tested because it may already be gone by now.
  if (const auto sdk = Nexaro::Instance()) sdk->UserDataCallbacks.OnPlayerDataUpdated.RemoveAll(this);
  PurchaseStoreEntry::OnEntryPurchase().RemoveAll(this);
  // The animator starts over, with its panel closed.
  _isInfoDisplayed = false;
}

void StoreOfferInfoDisplay::Initialize(std::shared_ptr<StoreOffer> offer) {
  _offer = std::move(offer);
  OnInitialize();
  SetStaticValues();
}

// A tap during a transition is ignored, which keeps _isInfoDisplayed in step with the panel the
// animator shows. The click is reported on opening only.
void StoreOfferInfoDisplay::ShowInfo() {
  if (!_infoButtonAnimator || _infoButtonAnimator->IsInTransition()) return;
  const bool inHospital = Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView);
  PlaySound(inHospital ? AudioEventsType::ButtonSelectHospital : AudioEventsType::ButtonSelectSurgery);
  _infoButtonAnimator->SetTrigger(_isInfoDisplayed ? "Hide" : "Show");
  _isInfoDisplayed = !_isInfoDisplayed;
  if (_isInfoDisplayed) ReportClick(store::ElementIdsOf(*_offer).information);
}

void StoreOfferInfoDisplay::HideInfoButton() {
  // The trigger is sent only for an open panel, while the flag is cleared in either case.
  if (_isInfoDisplayed && _infoButtonAnimator) _infoButtonAnimator->SetTrigger("Idle");
  _isInfoDisplayed = false;
}

void StoreOfferSoldOutInfoDisplay::Describe(Fields& fields) {
  StoreOfferInfoDisplay::Describe(fields);
  OPTIONAL_FIELDS(fields, _soldOutLock);
}

// Once true, SoldOut stays true: after SetSoldOut(true), a call with false still answers true and
// keeps the lock on.
bool StoreOfferSoldOutInfoDisplay::SetSoldOut(bool soldOut) {
  SoldOut |= soldOut;
  if (SoldOut && _soldOutLock) _soldOutLock->ToggleLock(true);
  return SoldOut;
}

void StoreOfferAdInfoDisplay::Describe(Fields& fields) {
  StoreOfferInfoDisplay::Describe(fields);
  FIELDS(fields, _storeAdsOfferLogic);
}

void StoreOfferAdInfoDisplay::OnInitialize() {
  const auto bundle = store::BundleOf(*_offer);
  // Only the first item counts as the reward. A missing bundle, an empty one and a first item that
  // is no currency all end in the same error, and the advert logic is then not initialized.
  const auto currency = bundle && !bundle->Items.empty() ? bundle->Items.front().Currency() : nullptr;
  if (!currency) {
    return GameLog::LogErrorFormat("Offer with id {0} requires a bundle defined with its reward as an Item.",
                                   _offer->Entry()->Id);
  }
  _storeAdsOfferLogic->Init(bundle->Items.front().Amount, currency->CurrencyType());
}

void StoreOfferActivableDuringTimeInfoDisplay::Describe(Fields& fields) {
  StoreOfferInfoDisplay::Describe(fields);
  OPTIONAL_FIELDS(fields, _activeDisplay, _limitedTimeDisplay);
}

// An effect can be active without a countdown: if no time remains, IsActiveEffect is still set but
// the timer is hidden.
void StoreOfferActivableDuringTimeInfoDisplay::SetActiveEffect(bool active, TimeSpan remaining) {
  IsActiveEffect = active;
  if (_activeDisplay) _activeDisplay->ToggleActiveEffect(active);
  if (!_limitedTimeDisplay) return;
  if (!active || remaining <= TimeSpan::Zero()) return _limitedTimeDisplay->HideTimer();
  const DateTime now = TimeManager::Now();
  // Start and end come from one reading of the clock, so the span is exactly the remaining time:
  // 30 minutes left at 12:00 gives an end of 12:30. The timer's callback then calls this method
  // with false, which switches the effect off and hides the timer.
  _limitedTimeDisplay->Initialize(now, now + remaining, {this, [this] { SetActiveEffect(false); }});
}

void StoreOfferConsumableInfoDisplay::Describe(Fields& fields) {
  StoreOfferActivableDuringTimeInfoDisplay::Describe(fields);
  OPTIONAL_FIELDS(fields, _durationAndAmountEffectDisplay);
}

void StoreOfferConsumableInfoDisplay::OnInitialize() {
  if (_durationAndAmountEffectDisplay) _durationAndAmountEffectDisplay->Initialize(*_offer);
  CheckIfActiveEffect();
}

// Reached from OnInitialize and again on each player data update. For an offer that is no timed
// consumable it returns early and leaves the active state untouched.
void StoreOfferConsumableInfoDisplay::CheckIfActiveEffect() {
  const auto& info = _offer->ConsumableOffer;
  if (_offer->OfferType != StoreOfferType::Consumables || !info) return;
  if (!ConsumableManager::IsConsumableOfTypeActivableDuringTime(info->ConsumableType)) return;
  const auto consumables = ConsumableManager::Instance();
  SetActiveEffect(consumables->IsInsuranceEffectActive() || consumables->IsCampaignEffectActive(),
                  consumables->GetRemainingTimeForActivableDuringTimeConsumable(info->ConsumableType));
}

void StoreOfferCurrencyInfoDisplay::OnValidEntryPurchase() {
  // Looked up once for all rewards. Without a store screen no effect is played, yet rewards
  // without an attractor are still logged.
  const auto screen = Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::StoreScene);
  for (const MissionRewardType kind : RewardKindsOf(*_offer)) {
    if (AttractorOf(kind) == AttractorType::None) {
      GameLog::Log("Invalid currency type return for offer " + _offer->Entry()->Label);
    } else if (screen) {
      screen->PlayUiVfx(GetComponentInParent<RectTransform>(), AttractorOf(kind), false);
    }
  }
}

// Replaces the animated panel of the base with a separate scene. The sound comes first, so a tap
// is heard even when the offer has no tooltip to show.
void StoreOfferRecruitmentInfoDisplay::ShowInfo() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto tooltip = _offer->GachaOffer ? _offer->GachaOffer->GachaTooltip : nullptr;
  if (!tooltip) return;
  Scenes().AddSceneAsync(std::make_shared<StoreGachaScrolleableInformationModel>(tooltip, ActiveHospitalId()));
  _isInfoDisplayed = !_isInfoDisplayed;
  if (_isInfoDisplayed) ReportClick("STRC_003");
}

}  // namespace game
