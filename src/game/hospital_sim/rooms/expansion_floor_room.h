#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

class DepartmentPrerequisiteValidationLogic;

// The offer of the hospital's next floor, and that floor while it is built. It runs no cycle.
class ExpansionFloorRoom : public RoomBehaviourBase {
 public:
  void ShowFloorPrerequisitesScene();
  void OnAcceptBuildingExpansionFloor();

 private:
  Routine OpenPrerequisitesScene();

  std::shared_ptr<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
};

}  // namespace game
