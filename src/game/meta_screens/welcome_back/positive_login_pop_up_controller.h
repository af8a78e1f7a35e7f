/*
 * Declares the pop-up for a returning player and the cash panel inside it. The pop-up holds
 * references to a cash, a staff and a mission panel, and to a pop-up for a shortage of currency.
 * The cash panel keeps the hospital's id, its grid and the amounts of money as its own state. Two
 * static lookups share one name: the cash panel's takes a hospital id and yields an advert row,
 * while the pop-up's takes none and yields a shop row.
 */
#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Button;
}  // namespace engine

namespace game {

class DepartmentGridLogic;
class DepartmentObjectLogic;
class LocalizationTextWithLabel;
class MissionStatisticsController;
class StaffStatisticsController;
class TimeManagementNotEnoughCurrencyPopup;

// The cash that the rooms hold, collected in one tap and raised by an advert.
class PositiveLoginCashController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();
  int GetMoneyAmountGenerated() const;
  static RowPtr<PositiveLoginAdsData> GetPositiveLoginDataByHospitalId(const std::string& hospitalId);
  void SwitchCashButtonState(bool loading);
  void RequestAd();
  void WatchAdForBonusCash();
  void OnAdFinished();
  void EnableWatchAdButton();
  void CollectAllCash();
  void CollectBonus();

 private:
  std::vector<Ref<DepartmentObjectLogic>> RoomsWithCash() const;
  void OfferAdvert();
  Routine ClosePopupOnCountUpEnd(float delay);

  Ref<PopUpController> positiveLoginPopup;
  float closeDelay = 1;
  Ref<Text> moneyText;
  Ref<Text> claimButtonText;
  Ref<Object> moneyIcon;
  Ref<Button> watchAdButton;
  Ref<Button> claimCashButton;
  Ref<LocalizationTextWithLabel> cashText;
  Ref<Object> loadingText;

  std::string _hospitalId;
  Ref<DepartmentGridLogic> _gridLogic;
  int _bonusPercent = 0;
  int _moneyAtOpening = 0;
  int _moneyToGet = 0;
};

// Greets a returning player with what waits in the hospital.
class PositiveLoginPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  bool OnForcedClose() override;
  // Needs no open pop-up. The staff panel reads refillDiscount from the row, and offers no refill
  // when the result is null.
  static RowPtr<PositiveLoginShopData> GetPositiveLoginDataByHospitalId();

 private:
  void OfferPackages();

  Ref<PositiveLoginCashController> positiveLoginCashController;
  Ref<StaffStatisticsController> staffStatisticsController;
  Ref<MissionStatisticsController> missionStatisticsController;
  Ref<TimeManagementNotEnoughCurrencyPopup> currencyPopup;
  Ref<LocalizationTextWithLabel> titleText;
};

}  // namespace game
