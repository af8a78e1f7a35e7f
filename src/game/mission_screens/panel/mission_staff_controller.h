#pragma once

#include "game/staff/slots/base_staff_controller.h"

namespace game {

struct PassiveMissionStatus;
struct ProfileMissionDataBase;

// The staff row of a mission. It keeps the mission's staff bonuses up to date.
class MissionStaffController : public BaseStaffController {
 public:
  // `status` is given for a passive mission only.
  void init(std::vector<StaffCategory> categories, std::vector<TrainingItemTypes> stats,
            std::shared_ptr<ProfileMissionDataBase> missionData, std::shared_ptr<PassiveMissionStatus> status,
            Ref<HospitalMainViewController> hospitalController, Action onStaffUpdateButtonLogic, bool canChangeStaff);
  void onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) override;
  void clearAllStaff() override;
  void setStaffStatsBonuses();
  // Takes the mission's staff out of the departments that they work in.
  void OnMissionStart();

 private:
  std::string HospitalId() const;
  bool IsFree(const ProfileStaffData& member) const;
  std::vector<std::shared_ptr<ProfileStaffData>> Members() const;

  std::shared_ptr<ProfileMissionDataBase> _missionData;
  Ref<HospitalMainViewController> _hospitalController;
};

}  // namespace game
