#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/profile/records/hospital_records.h"

namespace game {

// A content-unlocker room that raises a grind mission at the end of each cycle.
class DailyGrindRoom : public RoomBehaviourBase {
 public:
  void ChangeRoomStatus(GrindRoomState state);
  void StartNewCycle();

  std::string roomNumber;
  int cycleTime = 0;
  int maxTimeWaitMissionStatus = 0;
};

}  // namespace game
