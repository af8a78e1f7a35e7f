/*
 * Runs the top-up offer from display to exchange. Init shows the two amounts and attaches the
 * accept and decline actions to the model. Accepting either trades the currencies, saves and
 * raises an event, or leads to the hard currency offers when the player has too little. Both
 * declining and a completed trade bring back the pop-up that came before.
 */
#include "game/store/economy/top_up_pop_up_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/events/global_event_dispatcher.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/profile/profile_manager.h"
#include "game/store/economy/crv_player_data_helper.h"
#include "game/store/economy/top_up_pop_up_model.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

void TopUpPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, cashText, goldenHeartsText);
}

void TopUpPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // The cast gives null for another kind of model, and Init then leaves before touching the texts
  // or actions.
  _smallPopUpModel = std::dynamic_pointer_cast<TopUpPopUpModel>(model);
  if (!_smallPopUpModel) return Log("The model is not a TopUpPopUpModel");
  cashText->SetText(std::to_string(_smallPopUpModel->missingCash));
  goldenHeartsText->SetText(std::to_string(_smallPopUpModel->goldenHearts));
  PopUps().SetPopUpSortOrder(false);
  // Both actions go on the model before the base Init receives it.
  model->onAcceptAction = {this, &TopUpPopUpController::Accept};
  model->onDeclineAction = {this, &TopUpPopUpController::CloseAndReturn};
  PopUpController::Init(model);
}

void TopUpPopUpController::Accept() {
  // A second press while the pop-up is closing would otherwise pay twice.
  if (_executed) return;
  _executed = true;
  if (FetchBalanceOf(CurrencyTypes::HardCurrency) < _smallPopUpModel->goldenHearts) {
    GoToStoreForHardCurrency();
    // Nothing has been exchanged on this path, and the earlier pop-up is not shown again, since
    // the player is being sent to the store.
    return CloseSelf();
  }
  const auto change = [](CurrencyTypes currency, int amount) {
    GameData::Currencies()->Item(currency)->Balance(amount, CrvPlayerDataHelper::TopUpPurchase, "TopUpPopup",
                                                    Constants::REASON_TOP_UP);
  };
  // The amounts are signed changes: an offer of 2500 cash for 3 hearts applies -3 and then +2500.
  // The save follows both, and listeners are told after it.
  change(CurrencyTypes::HardCurrency, -_smallPopUpModel->goldenHearts);
  change(CurrencyTypes::SoftCurrency, _smallPopUpModel->missingCash);
  SaveProfile();
  GlobalEventDispatcher::Instance()->Dispatch(std::string(TopUpPopUpModel::TOP_UP_ACCEPTED));
  CloseAndReturn();
}

void TopUpPopUpController::CloseAndReturn() {
  CloseSelf();
  if (_smallPopUpModel->prevPopupModel) PopUps().ShowPopUp(_smallPopUpModel->prevPopupModel);
}

void TopUpPopUpController::GoToStoreForHardCurrency() {
  const auto openStore = Scenes().GetLastSceneControllerOnScreen().As<StoreController>();
  // The store is reused when the offer came from it and it is still on screen; otherwise it is
  // opened anew.
  if (!_smallPopUpModel->isStore || !openStore) return OpenStoreFor(CurrencyTypes::HardCurrency);
  openStore->StoreModel->offerToFocus = GameStore::GetCurrencyEntryToFocus(CurrencyTypes::HardCurrency);
  openStore->ContentLogic->SetStoreTabFromType(CurrencyTypes::HardCurrency);
}

}  // namespace game
