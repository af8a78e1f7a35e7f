#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/item_enums.h"

namespace game {

class BriefSceneController;
class HospitalMainViewController;

// Opens the store.
struct StoreSceneModel : SceneModel {
  StoreSceneModel();

  void SetFocusID(std::string id) { focusID = std::move(id); }
  template <NamedEnum E>
  void SetFocusID(E value) {
    focusID = EnumName(value);
  }
  void SetStoreTabForCurrencyType(CurrencyTypes currency);

  Ref<HospitalMainViewController> hospitalController;
  Ref<BriefSceneController> briefController;
  // The store of the active hospital, unless the opener chooses another.
  AvailableStores storeToShow;
  // Leaving opens the pop-up that names the hospital.
  bool postDisplayHospitalPopup = false;
  // The tab to select.
  std::string focusID = "START_TAB_HOSPITAL_STORE";
  // Scrolled to once.
  std::shared_ptr<ExtendedEntry> offerToFocus;
  // Scrolled to whenever their tab is shown.
  std::vector<std::shared_ptr<ExtendedEntry>> offersToFocus;
  bool highlightOfferToFocus = false;
  Action OnBackTransitionAction;
};

// A model that opens a hospital's store, perhaps on the tab that sells a currency.
std::shared_ptr<StoreSceneModel> StoreModel(Ref<HospitalMainViewController> hospital,
                                            std::optional<CurrencyTypes> currency = {});
// Opens the store on the tab that sells a currency; without a hospital, for the active one.
void OpenStoreFor(CurrencyTypes currency, Ref<HospitalMainViewController> hospital = nullptr, Action onBack = {});

}  // namespace game
