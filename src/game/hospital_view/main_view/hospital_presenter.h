#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

class HospitalMainViewController;

// Keeps every owned hospital loaded and shows the active one.
class HospitalPresenter : public SceneController {
 public:
  // Null when no hospital is active.
  static Ref<HospitalMainViewController> GetActiveHospital();
  static Ref<HospitalMainViewController> GetHospital(const std::string& hospitalId);
  static OrderedMap<std::string, Ref<HospitalMainViewController>>& RunningHospitals();
  static void ActivateHospital(const std::string& hospitalId, bool enablePresentation);
  static void ToggleRunningHospitals(bool state);
  static bool InitSequenceReady();
  // Destroys the presenter and forgets every hospital, before a restart.
  static void Reset();
  static Event<>& OnHospitalActivated();
};

}  // namespace game
