#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/content_data/rows/department_enums.h"
#include "game/hospital_sim/flow/patient_path_helper.h"
#include "game/hospital_view/view_support.h"

namespace game {

class ProportionalCostLogic;
struct DepartmentBedsPopUpModel;
struct DepartmentDiagnosticPopUpModel;

// Shows a ward's beds, and discharges its next patient now for a price.
class DepartmentBedsPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  bool OnForcedClose() override { return _waitingForTransaction; }

  void ShowUpgradeWindow();
  void OnGoToShop();

 private:
  void SetBedsInfo();
  void ResetDischargeCost();
  void UpdateDischargeCost(int price, CurrencyTypes currency);
  void UpdateNextDischargeTime(TimeSpan timeLeft);
  void UpdateButtons();
  void OnDischargeNow();
  void OnDischargeNowSuccess();
  void OnClosePopUpButton();

  Ref<Object> _notEnoughCurrencyButton;
  Ref<Text> _capacityLabel;
  Ref<Text> _usedBedsLabel;
  Ref<Text> _nextDischargeTimer;
  Ref<Text> _dischargeCostLabel;
  Ref<Text> _dischargeButtonCost;
  Ref<ProportionalCostLogic> _dischargeCostCalculator;
  std::string _dischargeConfirmationAcceptText;
  std::string _closePopUpButtonKey;
  std::vector<Ref<Image>> _costImage;
  hospital_ui::Pictures _currencySprite;
  std::shared_ptr<DepartmentBedsPopUpModel> _popUpModel;
  int _dischargeCost = 0;
  CurrencyTypes _dischargeCostType{};
  bool _waitingForTransaction = false;
};

// Explains why a room is held up, and leads to the store's departments.
class DepartmentDiagnosticPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  std::string GetDiagnosticDescriptionForDepartment(DepartmentLogicType kind, RoomDiagnosticWarning warning) const;
  void OnActionButton();

  Ref<Image> _diagnosticIcon;
  std::shared_ptr<DepartmentDiagnosticPopUpModel> _popUpModel;
};

}  // namespace game
