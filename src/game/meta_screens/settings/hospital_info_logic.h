#pragma once

#include "game/app_core/singleton.h"

namespace game {

class HospitalMainViewController;

// The settings side menu.
class HospitalInfoLogic : public Singleton<HospitalInfoLogic> {
 public:
  void Init(Ref<HospitalMainViewController> view);
  void showMenu();
  bool IsActive();
  void OnBackButton();
  void OnHospitalNameChangeButton();
  void DisplayHospitalNameChange(const std::string& hospitalId);
};

}  // namespace game
