/*
 * Decides when a soft currency shortage becomes an offer to pay with hard currency, and builds the
 * pop-up model for it. The bundle overload checks price and balance, then passes the numbers to
 * the second overload, which works out the cost and shows the pop-up. A separate helper shows
 * transaction errors.
 */
#include "game/store/economy/top_up_manager.h"

#include "engine/scene/world.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/store/economy/top_up_pop_up_model.h"
#include "game/store/store_support.h"

namespace game {

bool TopUpManager::ShowTopUp(const GameBundle& bundle, GamePerks perk) {
  const store::Price price = store::PriceOf(bundle, perk);
  const int balance = FetchBalanceOf(CurrencyTypes::SoftCurrency);
  // A balance equal to the price is enough, so 500 against 500 returns false and the purchase can
  // go on.
  if (price.currency != CurrencyTypes::SoftCurrency || balance >= price.amount) return false;
  return ShowTopUp(price.amount, balance, nullptr, true);
}

bool TopUpManager::ShowTopUp(int price, int currentBalance, std::shared_ptr<PopUpModel> prevPopupModel, bool isStore) {
  const auto formula = Design().GeneralDataMap.Get(GeneralDataEntriesId::TopUpFormulaValue);
  if (!formula) {
    GameLog::LogError("No top-up can be offered: the general value TopUpFormulaValue is missing.");
    // True even though no pop-up appears: the cash is still short, so the purchase must not go
    // ahead.
    return true;
  }
  const auto model = std::make_shared<TopUpPopUpModel>();
  model->missingCash = SaturatingSubtract(price, currentBalance);
  model->goldenHearts = HardCurrencyFor(model->missingCash, formula->floatvalue);
  model->prevPopupModel = std::move(prevPopupModel);
  model->isStore = isStore;
  PopUps().ShowPopUp(model);
  return true;
}

int TopUpManager::HardCurrencyFor(int missingCash, float exponent) {
  // Rounding up makes any positive shortage cost at least one. With exponent 1, missing 2500 gives
  // 2.5 and costs 3; with exponent 0.5, missing 4000 gives 2.
  return CeilToInt(std::pow(static_cast<float>(missingCash) / 1000.0f, exponent));
}

void TransactionsHelper::ShowErrorPopUp(const std::string& errorDescriptionKey, bool restartApplicationOnClose) {
  const LocalizationConstants& keys = Localization::Constants();
  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = keys.WarningKey;
  model->secondaryTitleKey = keys.IAPErrorPopUpSubtitle;
  model->descriptionTextKey = errorDescriptionKey;
  model->buttonAcceptTextKey = keys.ConfirmKey;
  model->onAcceptAction = [] {};  // The pop-up closes itself.
  if (restartApplicationOnClose) {
    // Both ways of closing get the quit request, so dismissing the pop-up cannot skip it.
    model->onAcceptAction = model->onForceCloseAction = [] { Slot<World>().RequestQuit(); };
  }
  PopUps().ShowPopUp(model);
}

}  // namespace game
