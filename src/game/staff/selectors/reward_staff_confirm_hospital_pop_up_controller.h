#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"

namespace game {

class HospitalSelectorForStaffBehaviour;
class StaffInfoCard;

struct RewardStaffConfirmHospitalPopUpModel : PopUpModel {
  RewardStaffConfirmHospitalPopUpModel() : PopUpModel(PopUpSceneIndex::RewardStaffConfirmHospitalPopUp) {}

  std::string staffConfigId;
};

// Shows a staff member whom the player was given, and asks where the member is to work.
class RewardStaffConfirmHospitalPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  Ref<StaffInfoCard> _staffInfoCard;
  Ref<HospitalSelectorForStaffBehaviour> _hospitalSelector;
};

}  // namespace game
