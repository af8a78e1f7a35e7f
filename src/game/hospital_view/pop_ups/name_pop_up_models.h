#pragma once

#include "game/app_core/popups/pop_up_model.h"

namespace game {

class HospitalInfoLogic;

// Asks for the player's name.
struct PlayerNamePopUpModel : PopUpModel {
  PlayerNamePopUpModel() : PopUpModel(PopUpSceneIndex::PlayerNamePopUp) {}

  // A localization key.
  std::string DefaultPlayerName;
};

// Asks for a hospital's name and logo.
struct HospitalNamePopUpModel : PopUpModel {
  HospitalNamePopUpModel() : PopUpModel(PopUpSceneIndex::HospitalNamePopUp) {}

  std::string HospitalId;
  std::string DefaultHospitalName;
  // A later, paid change rather than the first naming.
  bool EnableNameChange = false;
};

// Asks which hospital to rename.
struct ChooseHospitalSettingPopUpModel : PopUpModel {
  ChooseHospitalSettingPopUpModel() : PopUpModel(PopUpSceneIndex::ChooseHospitalSettingPopUp) {}

  Ref<HospitalInfoLogic> HospitalInfo;
};

}  // namespace game
