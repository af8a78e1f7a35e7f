#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace game {

struct NewSecondHospitalPopUpModel;

// Tells the player that the world map is open, and leads there.
class WorldMapUnlockedController : public PopUpController {
 public:
  void OnAcceptButton() override;
};

// Tells the player that another hospital is open, and leads to the map.
class NewSecondHospitalController : public PopUpController {
 public:
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override;

 private:
  std::shared_ptr<NewSecondHospitalPopUpModel> _myModel;
};

}  // namespace game
