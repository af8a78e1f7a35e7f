/*
 * Prices the next floor of a hospital and keeps its build button up to date. Init fixes the
 * hospital, UpdateStaticValues finds the button and fills in the title, price and currency icon,
 * and CheckDynamicRequirements then sets what changes during play. The last one does nothing until
 * the other two have run, and is repeated when the player's data changes or the hospital enters or
 * leaves a mode. Both read the offer afresh through OfferOf, so no price is cached.
 */
#include "game/hospital_view/rooms/hospital_floor_ui_config.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

constexpr const char* kBuildFloorTitleKey = "DepartmentInfo/Build_New_Floor";

// The floor that a hospital has on offer.
struct FloorOffer {
  int price = 0;
  CurrencyTypes currency{};
  bool prerequisitesDone = false;
};

// Gives no offer if the design data lacks the floor type or the hospital owns no floor yet.
std::optional<FloorOffer> OfferOf(const std::string& hospitalId) {
  const auto row = Design().RoomsTypeDataMap.Get(DepartmentType::EXPANSION_FLOOR);
  // The number of owned floors serves as the instance to check. With 3 owned, the prerequisites
  // are looked up with 3 and the cost with 2. With 0 owned the cost would be asked for -1, which
  // the early return prevents.
  const int instance = Profile().GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, hospitalId);
  if (!row || instance == 0) return std::nullopt;
  DepartmentPrerequisiteValidationLogic validator;
  validator.InitPrerequisitesData(row, instance, hospitalId);
  FloorOffer offer{.prerequisitesDone = validator.AreAllPrerequisitesDone()};
  // Fills in the price and the currency through its last two arguments.
  DepartmentsHelper::GetDepartmentCost(DepartmentType::EXPANSION_FLOOR, instance - 1, hospitalId, offer.price,
                                       offer.currency);
  return offer;
}

}  // namespace

void HospitalFloorUiConfig::Describe(Fields& fields) {
  DepartmentUiConfig::Describe(fields);
  FIELDS(fields, _buildFloorText, _floorPriceText, _currencyIcon, _softCurrencyIcon, _hardCurrencyIcon);
}

void HospitalFloorUiConfig::Init(const std::string& hospitalId) {
  if (!_isInitialized) _hospitalId = hospitalId;
  _isInitialized = true;
}

void HospitalFloorUiConfig::UpdateStaticValues() {
  _buildFloorText->SetText(Translate(kBuildFloorTitleKey));
  // The search includes inactive objects because the group may be hidden at this moment. It comes
  // before the offer is checked, so the button is known even when there is nothing to sell.
  _buildButton = roomUiActiveGroup->GetComponentInChildren<Button>(Search::IncludeInactive);
  const auto offer = OfferOf(_hospitalId);
  if (!offer) return;
  _floorPriceText->SetText(Constants::GetCultureLocalizedAmount(offer->price));
  // Any other currency leaves the icon as it was.
  if (offer->currency == CurrencyTypes::HardCurrency) _currencyIcon->SetPicture(_hardCurrencyIcon);
  if (offer->currency == CurrencyTypes::SoftCurrency) _currencyIcon->SetPicture(_softCurrencyIcon);
  CheckDynamicRequirements();
}

void HospitalFloorUiConfig::CheckDynamicRequirements() {
  // OnEnable can run before Init and UpdateStaticValues, when there is neither a hospital id nor a
  // button.
  if (!_isInitialized || !_buildButton) return;
  const auto offer = OfferOf(_hospitalId);
  // The exact price is enough: a balance of 500 buys a floor for 500, while 499 does not. The test
  // for an offer comes first because the rest reads from it.
  const bool canBuy = offer && offer->prerequisitesDone && BalanceOf(offer->currency) >= offer->price;
  const auto hospital = GetComponentInParent<HospitalMainViewController>();
  // Only the hospital's modes lock the button. A floor that can't be bought yet hides the marks
  // but leaves the button usable.
  _buildButton->interactable = !hospital->selectionStateActivated && !hospital->isInEditMode;
  for (const Ref<Object>& mark : _buildButton->object->Children()) mark->SetActive(canBuy);

  // Otherwise a button that was locked during a mode would stay so until the next purchase.
  hospital->OnToggleEditMode.AddUnique(this, &HospitalFloorUiConfig::CheckDynamicRequirements);
  hospital->OnToggleSelectionMode.AddUnique(this, &HospitalFloorUiConfig::CheckDynamicRequirements);
}

void HospitalFloorUiConfig::OnEnable() {
  Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.AddUnique(this,
                                                                      &HospitalFloorUiConfig::CheckDynamicRequirements);
  // Updates that arrived while the object was disabled were missed, so the state is read again.
  CheckDynamicRequirements();
}

void HospitalFloorUiConfig::OnDisable() { Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.RemoveAll(this); }

}  // namespace game
