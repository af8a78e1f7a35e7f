#pragma once

#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

// Opens the disaster panel.
struct DisasterSceneModel : SceneModel {
  DisasterSceneModel() { sceneIndex = SceneIndexEnum::DisasterMainPanel; }

  Ref<HospitalMainViewController> sceneController;
};

// Announces a disaster.
struct DisasterPopUpModel : PopUpModel {
  DisasterPopUpModel() { popUpSceneIndex = PopUpSceneIndex::DisasterStartPopUp; }

  std::string DisasterID;
  std::string HospitalID;
  // The disaster still has preparation time to run.
  bool useRemainingTime = false;
};

// Tells that a disaster's time ran out.
struct DisasterFailPopUpModel : PopUpModel {
  DisasterFailPopUpModel() { popUpSceneIndex = PopUpSceneIndex::DisasterFailPopUp; }

  std::string DisasterID;
  std::string HospitalID;
};

}  // namespace game
