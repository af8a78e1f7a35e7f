#include "game/store/scene/store_scene_model.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/hospital_view/main_view/hospital_presenter.h"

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

void OpenStoreFor(CurrencyTypes currency, Ref<HospitalMainViewController> hospital, Action onBack) {
  const auto model = std::make_shared<StoreSceneModel>();
  model->hospitalController = hospital ? hospital : ActiveHospital();
  model->OnBackTransitionAction = onBack;
  model->SetStoreTabForCurrencyType(currency);
  Scenes().AddSceneAsync(model);
}

}  // namespace game
