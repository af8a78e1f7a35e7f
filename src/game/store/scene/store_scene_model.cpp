#include "game/store/scene/store_scene_model.h"

#include "game/backend_bridge/store/game_store.h"

namespace game {

StoreSceneModel::StoreSceneModel()
    : SceneModel(SceneIndexEnum::StoreScene), storeToShow(GameStore::GetActiveHospitalStore()) {}

void StoreSceneModel::SetStoreTabForCurrencyType(CurrencyTypes currency) {
  if (currency != CurrencyTypes::HardCurrency && currency != CurrencyTypes::SoftCurrency) {
    return SetFocusID(StoreOfferType::Currencies);
  }
  SetFocusID(currency);
  offerToFocus = GameStore::GetCurrencyEntryToFocus(currency);
}

}  // namespace game
