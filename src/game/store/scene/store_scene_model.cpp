/*
 * Prepares the model that opens the store and turns a currency into the tab and entry to focus.
 * OpenStoreFor builds the model through StoreModel, adds the back action and then hands it to the
 * scene manager.
 */
#include "game/store/scene/store_scene_model.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/hospital_view/main_view/hospital_presenter.h"

namespace game {

StoreSceneModel::StoreSceneModel()
    : SceneModel(SceneIndexEnum::StoreScene), storeToShow(GameStore::GetActiveHospitalStore()) {}

void StoreSceneModel::SetStoreTabForCurrencyType(CurrencyTypes currency) {
  // Only hard and soft currency are focused by their own name and get an entry to scroll to; the
  // others share the Currencies focus id.
  if (currency != CurrencyTypes::HardCurrency && currency != CurrencyTypes::SoftCurrency) {
    return SetFocusID(StoreOfferType::Currencies);
  }
  SetFocusID(currency);
  offerToFocus = GameStore::GetCurrencyEntryToFocus(currency);
}

std::shared_ptr<StoreSceneModel> StoreModel(Ref<HospitalMainViewController> hospital,
                                            std::optional<CurrencyTypes> currency) {
  auto model = std::make_shared<StoreSceneModel>();
  model->hospitalController = hospital;
  if (currency) model->SetStoreTabForCurrencyType(*currency);
  return model;
}

void OpenStoreFor(CurrencyTypes currency, Ref<HospitalMainViewController> hospital, Action onBack) {
  const auto model = StoreModel(hospital ? hospital : ActiveHospital(), currency);
  model->OnBackTransitionAction = onBack;
  Scenes().AddSceneAsync(model);
}

}  // namespace game
