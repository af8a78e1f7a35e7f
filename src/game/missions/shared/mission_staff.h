#pragma once

#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/prelude.h"

namespace game {

class HospitalMainViewController;
struct ProfileMissionDataBase;
struct ProfileStaffData;

// What missions of every kind do with the staff in a record's slots. A view that is gone is skipped.
struct MissionStaff {
  using View = Ref<HospitalMainViewController>;

  // The ids in the filled slots.
  static std::vector<int> Assigned(const ProfileMissionDataBase& record);

  // A slot's energy after the hospital's perk.
  static int EnergyNeeded(int required, const std::string& hospitalId);
  // Takes each slot's energy under the perk of the given hospital, or else of the member's own. Answers whether any
  // slot was filled.
  static bool SpendEnergy(const ProfileMissionDataBase& record, const std::vector<int>& energyRequired,
                          const std::optional<std::string>& perkHospitalId = std::nullopt);
  // Takes energy from one member, who begins to regain it if idle.
  static void Tire(ProfileStaffData& staff, int energy);

  static void MarkBusy(const ProfileMissionDataBase& record, StaffAssignationType type, bool reportToSlot = true);
  // Marks the staff busy and withdraws them.
  static void Occupy(const ProfileMissionDataBase& record, StaffAssignationType type, const View& view,
                     bool reportToSlot = true);
  static void Release(const ProfileMissionDataBase& record, StaffAssignationType type, const View& view);

  // Takes a member out of the department they work in, in whichever hospital, and stops their idle regeneration.
  static void Withdraw(int staffId, const View& view);
  // Only an idle member rests: one who is merely named in a slot may be at work elsewhere.
  static void ResumeRegeneration(int staffId, const View& view);
};

}  // namespace game
