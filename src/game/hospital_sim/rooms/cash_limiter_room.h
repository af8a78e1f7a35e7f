#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

// A ward: its beds limit how many patients can be in treatment.
class CashLimiterRoom : public RoomBehaviourBase {
 public:
  int bedsAmount = 0;
  int patientsInTreatment = 0;
};

}  // namespace game
