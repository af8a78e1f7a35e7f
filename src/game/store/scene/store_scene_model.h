#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/item_enums.h"

namespace game {

class BriefSceneController;
class HospitalMainViewController;
enum class AvailableStores;
enum class StoreOfferType;
struct ExtendedEntry;

// Opens the store.
struct StoreSceneModel : SceneModel {
  StoreSceneModel() : SceneModel(SceneIndexEnum::StoreScene) {}

  void SetFocusID(std::string id) { focusID = std::move(id); }
  void SetFocusID(StoreOfferType type);
  void SetStoreTabForCurrencyType(CurrencyTypes currency);

  Ref<HospitalMainViewController> hospitalController;
  Ref<BriefSceneController> briefController;
  // None stands for the store of the active hospital.
  AvailableStores storeToShow{};
  bool postDisplayHospitalPopup = false;
  std::string focusID = "START_TAB_HOSPITAL_STORE";
  std::shared_ptr<ExtendedEntry> offerToFocus;
  std::vector<std::shared_ptr<ExtendedEntry>> offersToFocus;
  bool highlightOfferToFocus = false;
  Action OnBackTransitionAction;
};

}  // namespace game
