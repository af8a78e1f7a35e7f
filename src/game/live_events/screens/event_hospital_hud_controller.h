#pragma once

#include "game/app_core/singleton.h"

namespace game {

// The interface around the event hospital.
class EventHospitalHUDController : public Singleton<EventHospitalHUDController> {
 public:
  void Show() { Pending("EventHospitalHUDController::Show"); }
};

}  // namespace game
