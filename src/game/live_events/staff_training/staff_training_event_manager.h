#pragma once

#include "game/app_core/singleton.h"

namespace game {

struct StaffTrainingEventStatus;

// Schedules the staff training events.
class StaffTrainingEventManager : public Singleton<StaffTrainingEventManager> {
 public:
  bool IsAnyEventActive();

  std::shared_ptr<StaffTrainingEventStatus> currentEvent;
};

}  // namespace game
