/*
 * Sells the immediate end of a staff transfer. Init takes the transfer and the rush action from
 * the model and starts a cost calculator, which reports new prices and remaining times back to the
 * pop-up. Each price updates the labels and decides which button is shown. Accepting either
 * charges the player, runs the action and saves, or leads to the store if the balance is too low.
 */
#include "game/staff/transfers/rush_staff_transfer_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/proportional_cost_logic.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/staff_support.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using namespace staff_ui;

void RushStaffTransferPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _notEnoughCurrencyButton, _countDownTimer, _rushProcessCostLabel, _rushProcessCostLabelOnButton,
         _rushProcessCostCalculator, _rushProcessConfirmationAcceptText, _closePopUpButtonKey, _costImage,
         _currencySprite, _isFreeRush);
}

void RushStaffTransferPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // The cast is to a reference, so a model of another type throws std::bad_cast instead of giving
  // a null.
  const auto& rush = dynamic_cast<const RushStaffTransferPopUpModel&>(*model);
  _transfer = rush.transfer;
  _onDoRushAction = rush.OnDoRushAction;
  // The handler is put on the model before the base class is initialised with it.
  model->onAcceptAction = {this, &RushStaffTransferPopUpController::OnDoRush};
  PopUpController::Init(model);
  SetButtonLabel(PopUpButtonIndexes::ACCEPT, Translate(_rushProcessConfirmationAcceptText));
  SetButtonLabel(PopUpButtonIndexes::DECLINE, Translate(_closePopUpButtonKey));
  // Fills in the countdown at once, without waiting for the calculator's first report.
  UpdateProcessCountdown(rush.ProcessRemainingTime);

  // The callbacks are attached before the calculator's Init, so that no report made during or
  // after it is lost.
  _rushProcessCostCalculator->UpdateCostAction = {this, &RushStaffTransferPopUpController::UpdateRushCost};
  _rushProcessCostCalculator->UpdateSecondsAction = {this, &RushStaffTransferPopUpController::UpdateProcessCountdown};
  _rushProcessCostCalculator->EndAction = {this, &PopUpController::CloseSelf};
  _rushProcessCostCalculator->Init(static_cast<float>(rush.ProcessTotalTime), rush.ProcessRemainingTime,
                                   rush.ValueForRushingPerHour, rush.ValueForRushingType);
}

void RushStaffTransferPopUpController::UpdateRushCost(int newCost, CurrencyTypes costType) {
  // With a price of 0, the affordability check and the charge need no special case for a free
  // rush. The calculator keeps running for the countdown.
  _rushProcessCost = _isFreeRush ? 0 : newCost;
  _rushProcessCostType = costType;
  const std::string price =
      _isFreeRush ? Translate("StaffInfo/RushStraffTransfer_FreeOffer") : Constants::GetCultureLocalizedAmount(newCost);
  _rushProcessCostLabel->SetText(price);
  _rushProcessCostLabelOnButton->SetText(price);
  for (const Ref<Image>& image : _costImage) image->SetPicture(CurrencyPicture(_currencySprite, costType));
  UpdateButtons();
}

bool RushStaffTransferPopUpController::CanAfford() const { return BalanceOf(_rushProcessCostType) >= _rushProcessCost; }

// Shows exactly one of the two buttons. It runs with each reported price, as a falling price can
// come within the player's balance.
void RushStaffTransferPopUpController::UpdateButtons() {
  _buttonObjects.at(PopUpButtonIndexes::ACCEPT)->SetActive(CanAfford());
  _notEnoughCurrencyButton->SetActive(!CanAfford());
}

void RushStaffTransferPopUpController::UpdateProcessCountdown(TimeSpan timeRemaining) {
  _countDownTimer->SetText(Constants::formatTime(timeRemaining, true));
}

void RushStaffTransferPopUpController::OnDoRush() {
  // Nothing is left to sell once the rush has been made or the transfer has arrived by itself.
  if (!_onDoRushAction || _transfer->HasArrived()) return;
  // Checked again at the tap, because the balance may have changed since the buttons were last
  // updated.
  if (!CanAfford()) {
    // The transfer panel would lie over the store.
    const auto popUps = PopUpManager::Instance();
    if (const auto panel = popUps->GetPopupControllerOfType(PopUpSceneIndex::StaffTransferPanelScene))
      panel->CloseSelf();
    OpenStoreFor(_rushProcessCostType);
    return AnalyticsManager::UIElementClicked("FIPU_002");
  }
  // Updates stop before the charge, so the price cannot change while it is being paid.
  _rushProcessCostCalculator->StopUpdating();
  GameData::Currencies()
      ->Item(_rushProcessCostType)
      ->Balance(-_rushProcessCost, PlayerDataUpdateReasons::Rush, "UNDEFINED", "Staff Transfer");
  // The action is emptied before it runs, so a second accept from inside the call already stops at
  // the check above.
  std::exchange(_onDoRushAction, {})();
  // Saved last, so that the charge and the effect of the action are stored together.
  SaveProfile();
}

}  // namespace game
