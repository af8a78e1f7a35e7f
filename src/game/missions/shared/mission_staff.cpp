/*
 * Keeps three things about mission staff in step: their energy, their busy mark and their idle
 * regeneration. Occupy marks a record's members busy, takes them out of their departments and
 * stops their regeneration; Release clears the mark and lets regeneration resume, but puts nobody
 * back in a department. Energy is a separate step, taken by SpendEnergy through Tire. The busy
 * marks live in UsedStaffManager, and ResumeRegeneration reads them to decide who may rest.
 */
#include "game/missions/shared/mission_staff.h"

#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/shared/mission_support.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {

std::vector<int> MissionStaff::Assigned(const ProfileMissionDataBase& record) {
  // A negative id marks an empty slot; 0 counts as a member.
  return Where(record.staffIds, [](int staffId) { return staffId >= 0; });
}

int MissionStaff::EnergyNeeded(int required, const std::string& hospitalId) {
  const float saved = PerksHelper::GetPerkBonus(GamePerks::LowerMissionEnergy, hospitalId);
  // Halves go to the even neighbour: with a bonus of 0.25, 10 becomes 7.5 and then 8, but 6
  // becomes 4.5 and then 4.
  return RoundHalfEvenToInt((1 - saved) * static_cast<float>(required));
}

bool MissionStaff::SpendEnergy(const ProfileMissionDataBase& record, const std::vector<int>& energyRequired,
                               const std::optional<std::string>& perkHospitalId) {
  for (int slot = 0; slot < std::ssize(record.staffIds); ++slot) {
    if (record.staffIds[slot] < 0) continue;
    const auto staff = Profile().GetStaffProfileDataByID(record.staffIds[slot]);
    // An id without a profile entry costs nothing, yet its slot still counts as filled in the
    // answer below.
    if (!staff) continue;
    Tire(*staff, EnergyNeeded(ItemOr(energyRequired, slot), perkHospitalId.value_or(staff->InHospitalId)));
  }
  return !Assigned(record).empty();
}

void MissionStaff::Tire(ProfileStaffData& staff, int energy) {
  staff.updateEnergy(static_cast<float>(-energy));
  // The regenerator does not list a member who was fully rested.
  ResumeRegeneration(staff.StaffID, ActiveHospital());
}

void MissionStaff::MarkBusy(const ProfileMissionDataBase& record, StaffAssignationType type, bool reportToSlot) {
  for (const int staffId : Assigned(record)) {
    UsedStaffManager::Instance()->Add(staffId, type, record.id, {}, reportToSlot);
  }
}

void MissionStaff::Occupy(const ProfileMissionDataBase& record, StaffAssignationType type, const View& view,
                          bool reportToSlot) {
  MarkBusy(record, type, reportToSlot);
  for (const int staffId : Assigned(record)) Withdraw(staffId, view);
}

void MissionStaff::Release(const ProfileMissionDataBase& record, StaffAssignationType type, const View& view) {
  for (const int staffId : Assigned(record)) {
    // The mark must go first, because ResumeRegeneration returns early for anyone still busy.
    UsedStaffManager::Instance()->Remove(staffId, type);
    ResumeRegeneration(staffId, view);
  }
}

void MissionStaff::Withdraw(int staffId, const View& view) {
  StaffHelper::RemoveFromDepartment(staffId);
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  // Only the regenerator depends on the view; the department is left even when no view exists.
  if (staff && view && view->staffEnergyRegenerator) view->staffEnergyRegenerator->onStaffAssignedToTask(staff);
}

void MissionStaff::ResumeRegeneration(int staffId, const View& view) {
  if (UsedStaffManager::Instance()->IsBusy(staffId)) return;
  if (ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(staffId)) return;
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  if (staff && view && view->staffEnergyRegenerator) view->staffEnergyRegenerator->onStaffUnassignedFromTask(staff);
}

}  // namespace game
