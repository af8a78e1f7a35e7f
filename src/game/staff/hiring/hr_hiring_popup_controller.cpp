/*
 * Fills the hiring pop-up from its model and leaves the purchase to whoever set the model's event.
 * Init copies the applicant's card, writes the price and offers a choice of hospital when more
 * than one is unlocked. OnTryToBuy then passes the chosen hospital's id to the event; closing the
 * pop-up after a purchase is also up to the subscriber.
 */
#include "game/staff/hiring/hr_hiring_popup_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/button.h"
#include "engine/ui/widgets.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/staff/hiring/hr_staff_info_card.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"

namespace game {

void HRHiringPopupController::TurnBackCurrencies() {
  const auto bar = PlayerTopBarLogic::Instance();
  bar->ToggleTopBarObject(PlayerTopBarButtons::PATIENTS, false);
  bar->ToggleTopBarObject(PlayerTopBarButtons::BEDS, false);
  bar->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, true);
}

void HRHiringPopupController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _costText, _cardContainer, _hospitalSelector, _buyButton);
  METHODS(fields, OnTryToBuy);
}

void HRHiringPopupController::Init(std::shared_ptr<PopUpModel> model) {
  // The model must be an HRHiringPopupModel: the cast gives null for another type, and the lines
  // below read through the result.
  _hrHiringPopUpModel = std::dynamic_pointer_cast<HRHiringPopupModel>(model);
  PopUpController::Init(model);
  _costText->SetText(std::to_string(_hrHiringPopUpModel->cost));
  if (const Ref<Object> card = _hrHiringPopUpModel->cardReference)
    Instantiate<HRStaffInfoCard>(card, _cardContainer)->ShowHiringPopupCard();
  _buyButton->interactable = CanBuy();

  const bool hasChoice = HospitalHelper::GetAmountOfUnlockedHospitals() > 1;
  _hospitalSelector->SetActive(hasChoice);
  if (!hasChoice) return;
  _hospitalSelector->Init(_hrHiringPopUpModel->cardData, {this, &HRHiringPopupController::OnTryToBuy});
  _hospitalSelector->object->SetLayerRecursively(object->layer);
}

bool HRHiringPopupController::CanBuy() const {
  // A balance equal to the cost is enough: 50 CVs pay for a cost of 50.
  return BalanceOf(CurrencyTypes::CvCurrency) >= _hrHiringPopUpModel->cost;
}

void HRHiringPopupController::OnTryToBuy() {
  // Asked again at the tap, since the balance may have changed after Init set the button.
  if (CanBuy()) _hrHiringPopUpModel->OnBuyStaff(_hospitalSelector->GetSelectedHospitalId());
}

void HRHiringPopupController::OnOutsideTap() {
  CloseSelf();
  TurnBackCurrencies();
  PlaySound(AudioEventsType::ButtonCancel);
}

}  // namespace game
