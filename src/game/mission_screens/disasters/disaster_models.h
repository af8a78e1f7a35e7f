#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;

// Opens the disaster panel.
struct DisasterSceneModel : SceneModel {
  DisasterSceneModel() : SceneModel(SceneIndexEnum::DisasterMainPanel) {}

  Ref<HospitalMainViewController> sceneController;
};

// Announces a disaster.
struct DisasterPopUpModel : PopUpModel {
  DisasterPopUpModel() : PopUpModel(PopUpSceneIndex::DisasterStartPopUp) {}

  std::string DisasterID;
  std::string HospitalID;
  // The disaster still has preparation time to run.
  bool useRemainingTime = false;
};

// Tells that a disaster's time ran out.
struct DisasterFailPopUpModel : PopUpModel {
  DisasterFailPopUpModel() : PopUpModel(PopUpSceneIndex::DisasterFailPopUp) {}

  std::string DisasterID;
  std::string HospitalID;
};

}  // namespace game
