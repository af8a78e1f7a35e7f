/*
 * Shows one skin as an item of the skin screen and lets the player select, preview, buy or apply
 * it. Init stores the row and the parent screen, then RefreshDisplay reads the profile into a few
 * amounts and flags from which InternalUIRefresh derives what is visible. Selecting opens either
 * the apply button or the purchase confirmation, depending on ownership. The department variant
 * reuses this display but counts copies placed in rooms, so the same fields carry other meanings
 * there.
 */
#include "game/meta_screens/skins/skin_item_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/meta_screens/meta_support.h"
#include "game/meta_screens/skins/skin_scene_controller.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/lookup/pending_purchases.h"
#include "game/store/purchases/reason_details_handler.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// Used both for the quantity on the labels and for the count recorded in the profile after
// payment, so the two agree.
constexpr int kCopiesPerPurchase = 1;

}  // namespace

void SkinItemController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _skinNameText, _skinImage, _skinImageCurrentColor, _skinImageNormalColor, _alreadyOwnedContainer,
         _skinOwnedText, _currentlyActive, _noMoreSlots, _confirmationApplyObj, _applyButton, _notOwnedContainer,
         _skinPriceText, _currencyImages, _hardCurrencySprite, _softCurrencySprite, _quantityValue, _amountToBuy,
         _skinSelectionButton, _skinConfirmationObj, _skinConfirmationCanBuyBg, _skinConfirmationPriceText,
         _skinConfirmationCannotBuyBg, _notEnoughCurrencyText, _notAvailableContainer, _isHighlighted);
  // A layout may lack these two, so code that uses them has to allow for null.
  OPTIONAL_FIELDS(fields, _skinIconImage, _skinHighlightObj);
  METHODS(fields, OnSkinSelected, OnCancelSkinSelected, OnConfirmBuyTap, OnNotEnoughCurrencyTap, OnPreviewSkinTap,
          OnApplySkinTap);
}

void SkinItemController::Init(RowPtr<SkinDataEntry> skinData, Ref<SkinSceneController> parentController) {
  _skinData = skinData;
  // Has to be set before RefreshDisplay, which reaches the hospital id through the parent.
  _parentController = parentController;
  _departmentSkinId = skinData->skinid;
  _skinNameText->SetTerm(skinData->namelocalizedkey);
  ShowPictures(skinData->iconname, skinData->iconbundle, skinData->materialiconpath, skinData->materialiconbundle);
  RefreshDisplay();
}

// The second picture is loaded only if the layout has a place for it and the row names one.
void SkinItemController::ShowPictures(const std::string& name, const std::string& bundle, const std::string& iconName,
                                      const std::string& iconBundle) {
  LoadPicture(_skinImage, name, bundle);
  if (_skinIconImage && !Extensions::IsNullOrEmptyOrNone(iconName)) LoadPicture(_skinIconImage, iconName, iconBundle);
}

// Safe to repeat after a purchase or a visit to the store, as everything is read afresh.
// InternalUIRefresh resets the containers without regard to the selection, so a selected item has
// its selection applied again afterwards.
void SkinItemController::RefreshDisplay() {
  _ownedAmount = Profile().GetOwnedSkinAmount(_departmentSkinId);
  _isCurrentlyActive =
      Profile().GetHospitalSkinId(_parentController->HospitalController->hospitalId) == _departmentSkinId;
  _maxCapAmount = _skinData->inventorycap;
  _isAvailable = _skinData->showasavailable;
  InternalUIRefresh();
  if (_isSelected) _SelectThisSkin(true);
}

// Exactly one of three containers is on: owned, not owned but available, or not available.
// Ownership wins, so a skin that is no longer offered still shows as owned to a player who has it.
void SkinItemController::InternalUIRefresh() {
  const bool owned = IsOwned();
  _alreadyOwnedContainer->SetActive(owned);
  _notOwnedContainer->SetActive(!owned && _isAvailable);
  _currentlyActive->SetActive(_isCurrentlyActive);
  _skinImage->color = _isCurrentlyActive ? _skinImageCurrentColor : _skinImageNormalColor;
  _skinSelectionButton->interactable = (_isAvailable && !_isCurrentlyActive) || owned;
  _notAvailableContainer->SetActive(!_isAvailable && !owned);
  if (owned) {
    _skinOwnedText->SetText(Format("{0}/{1}", _ownedAmount, _maxCapAmount));
  } else if (_isAvailable && !ShowPrice()) {
    return;
  }
  ShowPart(_skinHighlightObj, _isHighlighted);
}

// Returns false only if the id has no bundle, and the caller then stops its refresh. An id that is
// empty or none skips the lookup and keeps the cost and currency already stored.
bool SkinItemController::ShowPrice() {
  if (!Extensions::IsNullOrEmptyOrNone(_departmentSkinId)) {
    const auto bundle = GameData::Bundles()->Find(_departmentSkinId);
    if (!bundle) {
      GameLog::LogError("Value " + _departmentSkinId + " is null in GameData");
      return false;
    }
    bundle->BundlePrice(_cost, _costType);
    for (const auto& label : {_skinPriceText, _skinConfirmationPriceText}) label->SetText(meta::Amount(_cost));
  }
  const bool gems = _costType == CurrencyTypes::HardCurrency;
  for (const auto& image : _currencyImages) image->SetPicture(gems ? _hardCurrencySprite : _softCurrencySprite);
  for (const auto& label : {_quantityValue, _amountToBuy}) label->SetText(store::Quantity(kCopiesPerPurchase));
  ShowAffordability(true);
  // The message about missing currency is needed only when the balance falls short. Its text
  // depends on the currency, and a currency that is neither hard nor soft is logged instead.
  if (CanAfford()) return true;
  if (gems || _costType == CurrencyTypes::SoftCurrency) {
    _notEnoughCurrencyText->SetTerm(gems ? Localization::Constants().NotEnoughHCTitleKey
                                         : "Store/Message_NotEnoughSCTitle");
  } else {
    GameLog::LogErrorFormat("The currency: {0} has no message configured ", _costType);
  }
  return true;
}

// A balance equal to the cost is enough: 300 buys a skin for 300, while 299 does not.
bool SkinItemController::CanAfford() const { return BalanceOf(_costType) >= _cost; }

// At most one of the two backgrounds is on, and passing false turns off both.
void SkinItemController::ShowAffordability(bool shown) {
  _skinConfirmationCanBuyBg->SetActive(shown && CanAfford());
  _skinConfirmationCannotBuyBg->SetActive(shown && !CanAfford());
}

void SkinItemController::ResetOfferInformation() {
  ShowPart(_notAvailableContainer, true);
  ShowPart(_skinConfirmationObj, false);
}

void SkinItemController::SetIsSelected(bool selected) {
  // Stored before the call because _SelectThisSkin returns early, without touching the flag, for a
  // skin that cannot be picked.
  _isSelected = selected;
  _SelectThisSkin(selected);
}

// Does nothing for the skin in use or for one that is neither owned nor available. Otherwise an
// owned skin offers the apply button, and one not owned opens the confirmation with the background
// that fits the balance.
void SkinItemController::_SelectThisSkin(bool selected) {
  const bool owned = IsOwned();
  if ((!owned && !_isAvailable) || _isCurrentlyActive) return;
  _alreadyOwnedContainer->SetActive(owned);
  _notOwnedContainer->SetActive(!owned);
  _confirmationApplyObj->SetActive(selected);
  _applyButton->SetActive(owned);
  _skinConfirmationObj->SetActive(selected && !owned);
  if (!owned) ShowAffordability(selected);
  _isSelected = selected;
}

void SkinItemController::OnSkinSelected() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  _SelectThisSkin(true);
  _parentController->UnselectOtherSkins(this);
}

void SkinItemController::OnCancelSkinSelected() {
  PlaySound(AudioEventsType::ButtonCancel);
  _SelectThisSkin(false);
}

// A skin whose purchase is still waiting ignores further taps, so a double tap starts one
// purchase. The bundle is looked up before Begin, so a missing one does not leave the id marked as
// waiting.
void SkinItemController::OnConfirmBuyTap() {
  if (PendingPurchases::IsWaiting(_departmentSkinId)) return;
  PlaySound(AudioEventsType::ButtonOnPurchase);
  const auto bundle = GameData::Bundles()->Item(_departmentSkinId);
  if (!bundle) return;
  // The skin is the player's once it is paid for, also if the screen has closed by then.
  const auto onPaid = [id = _departmentSkinId, item = Ref(this)] {
    PendingPurchases::End(id);
    Profile().OwnedSkins.Set(id, kCopiesPerPurchase);
    SaveProfile();
    if (item) item->RefreshDisplay();
  };
  // Marked before Buy is called, so that a payment reported at once finds the mark to clear.
  PendingPurchases::Begin(_departmentSkinId);
  bundle->Buy(PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STORE, ReasonDetailsHandler::Fetch(*bundle), {},
              nullptr, {ProfileManager::Instance(), onPaid});
}

void SkinItemController::OnNotEnoughCurrencyTap() {
  // RefreshDisplay goes along as a callback, so that the price and confirmation can be judged
  // against the new balance.
  OpenStoreFor(_costType, ActiveHospital(), {this, &SkinItemController::RefreshDisplay});
}

void SkinItemController::OnPreviewSkinTap() {
  SkinComponentsNotifier::TriggerSkinPreview(_departmentSkinId, _parentController->HospitalController->hospitalId);
  _parentController->ActivatePreviewModeOnHospital();
}

void SkinItemController::OnApplySkinTap() {
  const std::string& hospitalId = _parentController->HospitalController->hospitalId;
  // Copied before SetHospitalSkin replaces it, since the analytics event reports the old skin
  // beside the new one. The notifier runs after the profile is written, so listeners can read the
  // new skin from there.
  const std::string previous = Profile().GetHospitalSkinId(hospitalId);
  Profile().SetHospitalSkin(hospitalId, _departmentSkinId);
  SkinComponentsNotifier::TriggerSkinChanged(hospitalId);
  AnalyticsManager::EquipEvent("HospitalSkin", _departmentSkinId, previous);
  _parentController->OnBackTransition();
}

// Fills _skinDepartmentData and not _skinData, so the refresh has to be this class's own, which
// reads the department row.
void DepartmentSkinItemController::Init(RowPtr<SkinDepartmentEntry> skinData,
                                        Ref<SkinSceneController> parentController) {
  _skinDepartmentData = skinData;
  _parentController = parentController;
  _departmentSkinId = skinData->departmentskinid;
  _skinNameText->SetTerm(skinData->namelocalizedkey);
  ShowPictures(skinData->imageassetname, skinData->imageassetbundlename, skinData->materialiconpath,
               skinData->materialiconbundle);
  RefreshDisplay();
}

// Here _ownedAmount holds the copies in use and _maxCapAmount the copies owned, so an owned skin's
// label reads 1/3 when one of three copies is placed.
void DepartmentSkinItemController::RefreshDisplay() {
  _ownedAmount = Profile().GetUsedDepartmentSkinAmount(_departmentSkinId);
  _maxCapAmount = Profile().GetOwnedDepartmentSkinAmount(_departmentSkinId);
  _isAvailable = _skinDepartmentData->showasavailable;
  InternalUIRefresh();
}

// Runs the shared refresh first and then overrides parts of it. With 2 of 3 copies used and only 2
// fitting rooms, a copy is free but has nowhere to go, so _noMoreSlots shows. With 3 of 3 used, an
// owned skin shows as currently active instead.
void DepartmentSkinItemController::InternalUIRefresh() {
  SkinItemController::InternalUIRefresh();
  const bool hasFreeCopy = _ownedAmount < _maxCapAmount;
  _noMoreSlots->SetActive(hasFreeCopy && _ownedAmount >= RoomsThatFit());
  _currentlyActive->SetActive(IsOwned() && !hasFreeCopy);
  _availableForPurchase = IsOwned() || !Extensions::IsNullOrEmptyOrNone(_departmentSkinId);
  if (!_availableForPurchase) _notAvailableContainer->SetActive(true);
}

// Adds up the player's rooms over all department types in the row: two rooms of one type and one
// of another give 3.
int DepartmentSkinItemController::RoomsThatFit() const {
  int rooms = 0;
  for (const std::string& name : _skinDepartmentData->departmenttype)
    rooms += Profile().GetOwnedRoomAmount(Constants::ParseEnum<DepartmentType>(name));
  return rooms;
}

// Selecting needs both a free copy and a room to put it in. With 2 of 3 copies used, a tap works
// if 3 rooms fit but is ignored if only 2 do.
void DepartmentSkinItemController::OnSkinSelected() {
  if (_availableForPurchase && _ownedAmount < _maxCapAmount && _ownedAmount < RoomsThatFit())
    SkinItemController::OnSkinSelected();
}

void DepartmentSkinItemController::OnPreviewSkinTap() {
  SkinDepartmentsNotifier::TriggerSkinPreview(_departmentSkinId);
  SkinDepartmentsNotifier::ToggleSkinPreview(true, _departmentSkinId, ActiveHospitalId());
  _parentController->ActivatePreviewModeOnHospital();
}

// Writes nothing to the profile here, as the skin still needs a room. The choice is started for
// each listed type that the active hospital can have, and the other types are skipped.
void DepartmentSkinItemController::OnApplySkinTap() {
  for (const std::string& name : _skinDepartmentData->departmenttype) {
    const auto type = Constants::ParseEnum<DepartmentType>(name);
    if (DepartmentsHelper::IsDepartmentAvailableInHospital(type, ActiveHospitalId()))
      SkinDepartmentsNotifier::TriggerChooseMechanic(type, _departmentSkinId);
  }
}

}  // namespace game
