/*
 * Declares the data needed to offer a rush and the pop-up that sells it. Whoever opens the pop-up
 * fills in the model; Init copies the transfer and the action from it and hands the times and
 * hourly price to the cost calculator. From then on the calculator drives the displayed price and
 * countdown.
 */
#pragma once

#include "engine/base/date_time.h"
#include "engine/graphics/picture.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/item_enums.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

class ProportionalCostLogic;
struct StaffBeingTransferedData;

struct RushStaffTransferPopUpModel : PopUpModel {
  RushStaffTransferPopUpModel() : PopUpModel(PopUpSceneIndex::RushStaffTransferPopUp) {}

  // The price of a full hour, from which the calculator derives the current cost.
  int ValueForRushingPerHour = 0;
  CurrencyTypes ValueForRushingType = CurrencyTypes::HardCurrency;
  int ProcessTotalTime = 0;  // Minutes.
  TimeSpan ProcessRemainingTime;
  // Must be set whenever there is a rush action, because accepting asks the transfer whether it
  // has arrived.
  std::shared_ptr<StaffBeingTransferedData> transfer;
  // Carries out the rush once it has been paid for. If it is empty, accepting does nothing.
  Action OnDoRushAction;
};

// Offers to end a transfer at once, at a price that falls with its countdown.
class RushStaffTransferPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  bool HandleBackButton() override { return true; }

 private:
  bool CanAfford() const;
  void UpdateButtons();
  void UpdateProcessCountdown(TimeSpan timeRemaining);
  void UpdateRushCost(int newCost, CurrencyTypes costType);
  void OnDoRush();

  Ref<Object> _notEnoughCurrencyButton;
  Ref<Text> _countDownTimer;
  Ref<Text> _rushProcessCostLabel, _rushProcessCostLabelOnButton;
  Ref<ProportionalCostLogic> _rushProcessCostCalculator;
  std::string _rushProcessConfirmationAcceptText, _closePopUpButtonKey;
  // Every image here shows the icon of the currency in which the rush is priced.
  std::vector<Ref<Image>> _costImage;
  std::array<PicturePtr, 2> _currencySprite;
  // Makes the rush cost 0 and replaces the price with the text for a free offer.
  bool _isFreeRush = false;

  std::shared_ptr<StaffBeingTransferedData> _transfer;
  // Emptied by the rush, so that it is paid for only once.
  Action _onDoRushAction;
  // The last reported price, and the amount charged on accepting; 0 for a free rush.
  int _rushProcessCost = 0;
  CurrencyTypes _rushProcessCostType = CurrencyTypes::HardCurrency;
};

}  // namespace game
