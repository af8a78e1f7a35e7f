#include "game/staff/selectors/reward_staff_confirm_hospital_pop_up_controller.h"

#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"

namespace game {

void RewardStaffConfirmHospitalPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _staffInfoCard, _hospitalSelector);
}

void RewardStaffConfirmHospitalPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  PopUpController::Init(model);
  const std::string& typeId = dynamic_cast<const RewardStaffConfirmHospitalPopUpModel&>(*model).staffConfigId;
  const auto owned = StaffHelper::GetProfileStaffData(typeId);
  _staffInfoCard->SetStaffInfo(owned ? owned->StaffID : -1, StaffHelper::GetStaffData(typeId), owned != nullptr);
  _hospitalSelector->Init(typeId, {this, &PopUpController::OnAcceptButton}, {}, ActiveHospitalId());
}

}  // namespace game
