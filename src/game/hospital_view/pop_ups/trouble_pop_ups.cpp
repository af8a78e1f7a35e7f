#include "game/hospital_view/pop_ups/trouble_pop_ups.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/proportional_cost_logic.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using namespace hospital_ui;

namespace {

// The shop entries that are pointed out to a player whose patients are held up.
constexpr std::array kSuggestedEntries{101327, 101340};

}  // namespace

void DepartmentBedsPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _notEnoughCurrencyButton, _capacityLabel, _usedBedsLabel, _nextDischargeTimer, _dischargeCostLabel,
         _dischargeButtonCost, _dischargeCostCalculator, _dischargeConfirmationAcceptText, _closePopUpButtonKey,
         _costImage, _currencySprite);
  METHODS(fields, ShowUpgradeWindow, OnGoToShop);
}

void DepartmentBedsPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::dynamic_pointer_cast<DepartmentBedsPopUpModel>(model);
  const auto ward = _popUpModel->CurrentDepartmentLimiterLogic;
  _titleText->SetText(Translate("DepartmentInfo/Beds_Menu_Title"));
  SetBedsInfo();
  UpdateNextDischargeTime(ward->GetWorkingCycleTimeLeft());
  SetButtonLabel(0, Translate(_dischargeConfirmationAcceptText));
  SetButtonLabel(1, Translate(_closePopUpButtonKey));
  SetButtonLabel(2, "Upgrade");
  _onAcceptAction = {this, &DepartmentBedsPopUpController::OnDischargeNow};
  _onDeclineAction = {this, &DepartmentBedsPopUpController::OnClosePopUpButton};
  _buttonObjects[2]->SetActive(_popUpModel->CalledFromPlayerTab);
  ward->OnResourceAmountUpdated.Add(this, &DepartmentBedsPopUpController::SetBedsInfo);
}

void DepartmentBedsPopUpController::SetBedsInfo() {
  _capacityLabel->SetText(std::to_string(_popUpModel->CurrentDepartmentLimiterLogic->bedsAmount));
  _usedBedsLabel->SetText(std::to_string(_popUpModel->CurrentDepartmentLimiterLogic->patientsInTreatment));
  ResetDischargeCost();
}

void DepartmentBedsPopUpController::ResetDischargeCost() {
  const auto ward = _popUpModel->CurrentDepartmentLimiterLogic;
  const TimeSpan timeLeft = ward->GetWorkingCycleTimeLeft();
  const auto hourly = DepartmentGroupMenuLogic::GetDischargeBundlePrice(DepartmentLogicType::CashLimiter);
  const bool isOffered = timeLeft != TimeSpan::Zero() && hourly.price >= 0;
  _dischargeCostLabel->object->Parent()->SetActive(isOffered);
  ProportionalCostLogic& calculator = *_dischargeCostCalculator;
  if (!isOffered) {
    calculator.StopUpdating();
    UpdateNextDischargeTime(timeLeft);
    _buttonObjects[PopUpButtonIndexes::ACCEPT]->SetActive(false);
    return _notEnoughCurrencyButton->SetActive(false);
  }
  calculator.UpdateCostAction = {this, &DepartmentBedsPopUpController::UpdateDischargeCost};
  calculator.UpdateSecondsAction = {this, &DepartmentBedsPopUpController::UpdateNextDischargeTime};
  calculator.EndAction = {this, &DepartmentBedsPopUpController::SetBedsInfo};
  calculator.Init(ward->GetWorkingCycleTime(), timeLeft, hourly.price, hourly.dischargeCostType);
  UpdateButtons();
}

void DepartmentBedsPopUpController::UpdateDischargeCost(int price, CurrencyTypes currency) {
  _dischargeCost = price;
  _dischargeCostType = currency;
  _dischargeButtonCost->SetText(Constants::GetCultureLocalizedAmount(price));
  _dischargeCostLabel->SetText(_dischargeButtonCost->GetText());
  ShowCurrency(_costImage, _currencySprite, currency);
  UpdateButtons();
}

void DepartmentBedsPopUpController::UpdateNextDischargeTime(TimeSpan timeLeft) {
  Constants::formatTimeAndSetText(_nextDischargeTimer, timeLeft, true);
}

void DepartmentBedsPopUpController::UpdateButtons() {
  const bool canPay = BalanceOf(_dischargeCostType) >= _dischargeCost;
  _buttonObjects[PopUpButtonIndexes::ACCEPT]->SetActive(canPay);
  _notEnoughCurrencyButton->SetActive(!canPay);
}

void DepartmentBedsPopUpController::OnDischargeNow() {
  if (_waitingForTransaction) return;
  _waitingForTransaction = true;
  PlaySound(AudioEventsType::ButtonAccept_D);
  ReportClick("BEPU_001");
  _dischargeCostCalculator->StopUpdating();
  OnDischargeNowSuccess();
  _waitingForTransaction = false;
}

void DepartmentBedsPopUpController::OnDischargeNowSuccess() {
  if (BalanceOf(_dischargeCostType) < _dischargeCost) return _dischargeCostCalculator->RestartUpdating();
  PayForRush(_dischargeCostType, _dischargeCost,
             _popUpModel->CurrentDepartmentObjectLogic->GetDepartmentAnalyticEventName(),
             Constants::REASON_RUSH_DISCHARGE);
  _popUpModel->CurrentDepartmentLimiterLogic->OnFinishedState(true);
  SaveProfile();
}

void DepartmentBedsPopUpController::OnClosePopUpButton() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  ReportClick("BEPU_002");
  PopUps().CloseCurrentPopUp();
}

void DepartmentBedsPopUpController::ShowUpgradeWindow() {
  const auto ward = _popUpModel->CurrentDepartmentObjectLogic;
  const bool isBusy = ward->IsClosedForWorks();
  if (ward->CanUpgrade() && !isBusy && DepartmentGroupMenuLogic::TryShowUpgradePopUp(ward)) CloseSelf();
}

void DepartmentBedsPopUpController::OnGoToShop() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  OpenStoreAndReturnTo(_popUpModel, ActiveHospital(), _dischargeCostType);
  CloseSelf();
  ReportClick("BEPU_003");
}

void DepartmentDiagnosticPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _diagnosticIcon);
}

void DepartmentDiagnosticPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::dynamic_pointer_cast<DepartmentDiagnosticPopUpModel>(model);
  const LocalizationConstants& keys = Localization::Constants();
  const auto room = _popUpModel->CurrentDepartmentObjectLogic;
  _titleText->SetText(Translate(keys.DepartmentDiagnosticKey));
  _diagnosticIcon->SetPicture(room->GetLastDiagnosticWarningIcon());
  if (Profile().HasMoreSpaceInHospital(_popUpModel->CurrentDepartmentData->HospitalId)) {
    _descriptionText->SetText(GetDiagnosticDescriptionForDepartment(
        _popUpModel->CurrentDepartmentConfigData->departmentlogictype, room->GetLastDiagnosticWarning()));
    SetButtonLabel(0, Translate(keys.BuildKey));
    SetButtonLabel(1, Translate(keys.CancelKey));
    _onAcceptAction = {this, &DepartmentDiagnosticPopUpController::OnActionButton};
  } else {
    _descriptionText->SetText(Translate(keys.FullHospitalFunctionKey));
    SetButtonLabel(0, Translate(keys.ConfirmKey));
    _buttonObjects[0]->SetActive(true);
    _buttonObjects[1]->SetActive(false);
  }
  _onDeclineAction = [] { Decline("DPDG_001"); };
  _onCloseAction = [] { ReportClick("DPDG_001"); };
}

std::string DepartmentDiagnosticPopUpController::GetDiagnosticDescriptionForDepartment(
    DepartmentLogicType kind, RoomDiagnosticWarning warning) const {
  const LocalizationConstants& keys = Localization::Constants();
  const bool isFunction = warning == RoomDiagnosticWarning::Function;
  if (!isFunction && warning != RoomDiagnosticWarning::Capacity) return "";
  std::string key;
  if (kind == DepartmentLogicType::CashGenerator)
    key = isFunction ? keys.CashGeneratorFunctionKey : keys.CashGeneratorCapacityKey;
  if (kind == DepartmentLogicType::PatientGenerator) key = keys.PatientGeneratorFunctionKey;
  if (key.empty()) return "";
  return Format(Translate(key),
                InColourOf(kind, Translate(_popUpModel->CurrentDepartmentConfigData->namelocalizedkey)));
}

void DepartmentDiagnosticPopUpController::OnActionButton() {
  const auto store = StoreModel(_popUpModel->sceneController);
  store->highlightOfferToFocus = true;
  for (const auto& tab : GameStore::GetActiveHospitalStoreTabs()) {
    if (!tab->HasFocusID(StoreOfferType::Departments)) continue;
    std::ranges::copy_if(tab->ExtendedEntries, std::back_inserter(store->offersToFocus),
                         [](const auto& entry) { return Holds(kSuggestedEntries, entry->Id); });
    break;
  }
  store->SetFocusID(StoreOfferType::Departments);
  OpenStore(store, true);
  ReportClick("DPDG_002");
}

}  // namespace game
