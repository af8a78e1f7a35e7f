#include "game/store/offers/offer_parts.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/store/economy/store_pictures.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/store_support.h"

namespace game {

void EntryLabel::Initialize(std::shared_ptr<StoreOffer> offer, GamePerks /*perk*/) {
  if (const auto entry = offer ? offer->Entry() : nullptr) Initialize(*entry);
}

void EntryLabel::Initialize(const ExtendedEntry& entry) { store::WriteTerm(GetComponent<Text>(), entry.Label); }

void EntrySpecialOfferDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _ribbonContainer, _ribbonText, _saleContainer, _saleText);
}

void EntrySpecialOfferDisplay::Initialize(std::shared_ptr<StoreOffer> offer, GamePerks /*perk*/) {
  SetFromEntrySpecialOffer(offer ? offer->SpecialOffer.get() : nullptr);
}

void EntrySpecialOfferDisplay::SetFromEntrySpecialOffer(const SpecialOfferInfo* info) {
  const bool hasRibbon = info && !Extensions::IsNullOrEmptyOrNone(info->RibbonText);
  ShowPart(_ribbonContainer, hasRibbon);
  ShowPart(_saleContainer, info && info->SaleValue != 0);
  if (hasRibbon) store::WriteTerm(_ribbonText, info->RibbonText);
  if (info) WriteLabel(_saleText, Format("{0}%", info->SaleValue));
}

void StoreOfferDisplayInitializer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _perkBonusGradients);
}

void StoreOfferDisplayInitializer::Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk) {
  if (const auto bundle = store::BundleOf(*offer)) return Initialize(*bundle, perk);
  if (const auto package = store::PackageOf(*offer)) Initialize(package);
}

void StoreOfferDisplayInitializer::ShowPerkBonus(bool shown) {
  for (const auto& gradient : _perkBonusGradients) gradient->SetEnabled(shown);
}

void OfferPriceDisplay::Describe(Fields& fields) {
  StoreOfferDisplayInitializer::Describe(fields);
  FIELDS(fields, _prices, _currencySprites);
}

void OfferPriceDisplay::Initialize(const GameBundle& bundle, GamePerks perk) {
  ShowPerkBonus(GameBundleExtensions::BundlePrice(bundle, Cost, Currency, perk));
  const std::string price =
      Cost > 0 ? Constants::GetCultureLocalizedAmount(Cost) : Translate(Localization::Constants().FreeKey);
  for (const auto& label : _prices) WriteLabel(label, price);
  for (const auto& image : _currencySprites) {
    image->SetPicture(CurrencySpriteConfig::Get().GetSprite(Currency));
    image->SetActive(true);
  }
}

void OfferPriceDisplay::Initialize(std::shared_ptr<const Package> package) {
  if (!package) return;
  _package = std::move(package);
  ShowPackagePrice();
  if (const auto purchases = IAPManager::Instance()) {
    purchases->OnIsInitializedStateChange.AddUnique(this, &OfferPriceDisplay::ShowPackagePrice);
  }
}

void OfferPriceDisplay::ShowPackagePrice() {
  const auto purchases = IAPManager::Instance();
  const auto product = purchases ? purchases->GetProductInformationByID(_package->packageId) : std::nullopt;
  for (const auto& label : _prices)
    WriteLabel(label, product ? product->localizedPriceString : Translate("Store/NotAvailable"));
  for (const auto& image : _currencySprites) image->SetActive(false);
}

void OfferAmountDisplay::Describe(Fields& fields) {
  StoreOfferDisplayInitializer::Describe(fields);
  FIELDS(fields, _amountTexts);
}

void OfferAmountDisplay::Initialize(const GameBundle& bundle, GamePerks /*perk*/) {
  if (!bundle.Items.empty()) SetAmount(bundle.Items.front().Amount);
}

void OfferAmountDisplay::Initialize(std::shared_ptr<const Package> package) {
  if (!package || package->Entities.empty()) return;
  SetAmount(GamePromotions::GetPackageItemPromotionAmount(package->packageId, package->Entities.front()));
}

void OfferAmountDisplay::SetAmount(int amount) {
  Amount = amount;
  AmountText = Constants::GetCultureLocalizedAmount(amount);
  for (const auto& label : _amountTexts) WriteLabel(label, store::Quantity(amount));
  ShowPerkBonus(false);
}

void StockDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _stockLimitContainer, _stockLimitText);
}

bool StockDisplay::Initialize(const StoreOffer& offer, bool showStockLabel) {
  if (!offer.StockOffer || !offer.StockOffer->IsLimitedStock) return false;
  _stockOffer = offer.StockOffer;
  UpdateStock(false, offer);
  ShowPart(_stockLimitContainer, showStockLabel);
  return true;
}

void StockDisplay::UpdateStock(bool countPurchase, const StoreOffer& offer) {
  if (!_stockOffer) return;
  if (countPurchase) {
    _stockOffer->Purchase(&offer);
  } else if (const DateTime* end = Profile().StockTimeStamp.Find(_stockOffer->UniqueId);
             end && TimeManager::Now() >= *end) {
    Profile().ResetStockAmountByOfferId(_stockOffer->UniqueId);
  }
  _currentStock = _stockOffer->StockLeft();
  WriteLabel(_stockLimitText, Format(Translate(c_stockLimit), _currentStock));
}

void LimitedTimeDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _timeLimitContainer, timeLabelLogic);
}

bool LimitedTimeDisplay::Initialize(DateTime start, DateTime end, Action onFinish) {
  _onTimerFinish = onFinish;
  ShowTimer();
  timeLabelLogic->Init(start, end, {}, {this, &LimitedTimeDisplay::OnTimeOut});
  return true;
}

bool LimitedTimeDisplay::Initialize(const StoreOffer& offer, Action onFinish) {
  const auto& window = offer.LimitedTimeOffer;
  if (!window || !window->IsLimitedTime) return false;
  const auto start = store::DayChangeOn(window->StartDate);
  const auto end = store::DayChangeOn(window->EndDate);
  if (!start || !end) {
    GameLog::LogErrorFormat("Unreadable dates of a limited offer: {0} to {1}", window->StartDate, window->EndDate);
    return false;
  }
  Initialize(*start, *end, onFinish);
  _timeLimitContainer->SetActive(window->ShowLimitedTime);
  return true;
}

void LimitedTimeDisplay::HideTimer() { _timeLimitContainer->SetActive(false); }

void LimitedTimeDisplay::ShowTimer() { _timeLimitContainer->SetActive(true); }

void LimitedTimeDisplay::OnTimeOut() {
  TimedOut = true;
  _onTimerFinish();
}

void DurationAndEffectAmountDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _descriptionDurationText, _descriptionDurationContainer, _descriptionEffectAmountText,
                  _descriptionEffectAmountContainer, _effectImg);
}

void DurationAndEffectAmountDisplay::Initialize(const StoreOffer& offer) {
  const auto& info = offer.ConsumableOffer;
  if (!info) return;
  if (info->Duration > 0) {
    WriteLabel(_descriptionDurationText, store::MinutesText(info->Duration));
    return ShowPart(_descriptionDurationContainer);
  }
  if (info->EffectAmount > 0) {
    WriteLabel(_descriptionEffectAmountText, ShortestText(info->EffectAmount));
    ShowPart(_descriptionEffectAmountContainer);
  } else {
    ShowPart(_descriptionDurationContainer, false);
    ShowPart(_descriptionEffectAmountContainer, false);
  }
  if (!_effectImg) return;
  _effectImg->SetPicture(ConsumableTypeIcons::Effects().GetSprite(info->ConsumableType));
  _effectImg->SetActive(_effectImg->GetPicture() != nullptr);
}

void DepartmentLogicTypeDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _departmentsSprites);
}

void DepartmentLogicTypeDisplay::Initialize(DepartmentLogicType logicType) {
  std::string name, bundle;
  DepartmentsHelper::GetDepartmentTypeLogicIcon(logicType, name, bundle);
  for (const auto& image : _departmentsSprites) LoadPicture(image, name, bundle);
}

void DepartmentCapDisplay::Initialize(DepartmentType type, const std::string& hospitalId) {
  const auto row = Design().RoomsTypeDataMap.Get(type);
  if (!row) return;
  WriteLabel(GetComponent<Text>(),
             Format("{0}/{1}", Profile().GetOwnedRoomAmount(type, hospitalId), row->reputationlimits.size()));
}

}  // namespace game
