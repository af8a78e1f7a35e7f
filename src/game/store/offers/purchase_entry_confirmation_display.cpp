#include "game/store/offers/purchase_entry_confirmation_display.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/store_support.h"

namespace game {

namespace {

struct ConfirmationEvents {
  Event<Ref<PurchaseEntryConfirmationDisplay>> displayed;
};

std::string TitleKeyOf(StoreOfferType type) {
  const LocalizationConstants& keys = Localization::Constants();
  switch (type) {
    case StoreOfferType::Departments: return keys.DepartmentPurchaseConfirmation;
    case StoreOfferType::Consumables: return keys.ConsumablePurchaseConfirmation;
    case StoreOfferType::Recruitment: return keys.RecruitmentPurchaseConfirmation;
    case StoreOfferType::Currencies: return keys.CurrencyPurchaseConfirmation;
    case StoreOfferType::EventStore: return keys.EventStorePurchaseConfirmation;
    case StoreOfferType::Staff: return keys.StaffPurchaseConfirmation;
    case StoreOfferType::DepartmentUnlock: return keys.DepartmentUnlockPurchaseConfirmation;
    default: return "";
  }
}

std::string ShortageKeyOf(CurrencyTypes currency) {
  const LocalizationConstants& keys = Localization::Constants();
  if (currency == CurrencyTypes::SoftCurrency) return keys.NotEnoughSC;
  if (currency == CurrencyTypes::HardCurrency) return keys.NotEnoughHC;
  if (currency == CurrencyTypes::EventTokens) return keys.NotEnoughET;
  GameLog::LogError("The currency: " + EnumName(currency) + " has no messaged configured ");
  return "";
}

// How much room an offer keeps to the shelf's edge.
constexpr float kAir = 8;

// Moves the shelf just far enough for an offer that its edge cuts to be seen whole, with the question.
void BringIntoView(const Ref<RectTransform>& offer) {
  const auto shelf = offer->object->GetComponentInParent<ScrollView>();
  if (!shelf) return;
  const Rect view = shelf->Viewport()->ScreenRect();
  const Rect own = offer->ScreenRect();
  const float hidden = std::max(own.Max().x + kAir - view.Max().x, 0.0f) + std::min(own.x - kAir - view.x, 0.0f);
  if (hidden == 0) return;
  shelf->StopMovement();
  shelf->SetOffset({std::clamp(shelf->Offset().x + hidden, 0.0f, shelf->Range().x), 0});
}

}  // namespace

void PurchaseEntryConfirmationDisplay::OfferStateActions::Describe(Fields& fields) {
  ToggleStateActions::Describe(fields);
  FIELDS(fields, _purchaseState, _currencyType);
}

Event<Ref<PurchaseEntryConfirmationDisplay>>& PurchaseEntryConfirmationDisplay::OnConfirmationDisplay() {
  return Slot<ConfirmationEvents>().displayed;
}

void PurchaseEntryConfirmationDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _confirmationContainer, _onStateActions);
  OPTIONAL_FIELDS(fields, _offerActionTitleText, _notEnoughCurrencyText);
  METHODS(fields, DisplayConfirmation, HideConfirmation, ToggleDisplay);
}

void PurchaseEntryConfirmationDisplay::OnEnable() {
  OnConfirmationDisplay().Add(this, &PurchaseEntryConfirmationDisplay::OnOtherDisplayed);
}

void PurchaseEntryConfirmationDisplay::OnDisable() { OnConfirmationDisplay().RemoveAll(this); }

void PurchaseEntryConfirmationDisplay::OnOtherDisplayed(Ref<PurchaseEntryConfirmationDisplay> shown) {
  if (shown != this && _confirmationContainer->IsActiveSelf()) HideConfirmation(false);
}

void PurchaseEntryConfirmationDisplay::Initialize(std::shared_ptr<StoreOffer> offer) {
  ToggleDisplay(false);
  _offer = std::move(offer);
  if (const std::string key = TitleKeyOf(_offer->OfferType); !key.empty()) store::WriteTerm(_offerActionTitleText, key);
  const auto bundle = store::BundleOf(*_offer);
  if (!bundle) return;
  GameBundleExtensions::BundlePrice(*bundle, _cost, currencyType, _offer->PerksId);
  if (_notEnoughCurrencyText) {
    if (const std::string key = ShortageKeyOf(currencyType); !key.empty())
      store::WriteTerm(_notEnoughCurrencyText, key);
  }
  CheckPurchaseState();
}

void PurchaseEntryConfirmationDisplay::CheckPurchaseState() {
  _purchaseState = FetchBalanceOf(currencyType) < _cost ? PurchaseState::NotEnoughCash : PurchaseState::Buyable;
}

void PurchaseEntryConfirmationDisplay::DisplayConfirmation() {
  if (!_offer) return;
  if (!store::BundleOf(*_offer)) return PurchaseStoreEntry::ExecutePurchase(_offer);
  ToggleDisplay(false);
  CheckPurchaseState();
  ToggleDisplay(true);
  BringIntoView(RectOf(object));
  OnConfirmationDisplay()(this);
}

void PurchaseEntryConfirmationDisplay::HideConfirmation(bool sendAnalytic) {
  PlaySound(AudioEventsType::ButtonCancel);
  ToggleDisplay(false);
  if (sendAnalytic && _offer) AnalyticsManager::UIElementClicked(store::ElementIdsOf(*_offer).cancel);
}

void PurchaseEntryConfirmationDisplay::ToggleDisplay(bool show) {
  _confirmationContainer->SetActive(show);
  for (const OfferStateActions& actions : _onStateActions) {
    const bool suitsCurrency = actions._currencyType == CurrencyTypes::Max || actions._currencyType == currencyType;
    if (suitsCurrency && actions._purchaseState == _purchaseState) actions.Execute(show);
  }
}

}  // namespace game
