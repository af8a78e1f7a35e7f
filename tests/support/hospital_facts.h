/*
 * Answers questions about the hospital by reading the game's own objects at the moment of the
 * call, so results go stale as the game runs on. Rooms and HospitalId need an active hospital, and
 * the other room and staff lookups build on them. Freshest and MostTired take the two ends of the
 * order that FreeStaff sets up.
 */
#pragma once

// What a player can see of the hospital on screen, read from the game.

#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/lookup/staff_helper.h"

namespace testing_support {

inline std::string HospitalId() { return game::HospitalPresenter::GetActiveHospital()->hospitalId; }

// Looks at the first price alone, so a bundle needs at least one.
inline int PriceOf(const std::string& bundle) { return game::GameData::Bundles()->Item(bundle)->Prices.at(0).Value; }

// Every slot, built or not.
inline std::vector<engine::Ref<game::DepartmentObjectLogic>> Rooms() {
  std::vector<engine::Ref<game::DepartmentObjectLogic>> rooms;
  for (const auto& slot : game::HospitalPresenter::GetActiveHospital()->gridLogic->departmentContainerList) {
    // A slot without a department object is left out, so callers get no null entries from it.
    if (slot->currentDepartment) rooms.push_back(slot->currentDepartment);
  }
  return rooms;
}

// The first match in slot order, or null if there is none.
inline engine::Ref<game::DepartmentObjectLogic> RoomOfType(game::DepartmentType type) {
  for (const auto& room : Rooms()) {
    if (room->departmentType == type) return room;
  }
  return nullptr;
}

// Those of a profession who are on no task, the freshest first.
inline std::vector<std::shared_ptr<game::ProfileStaffData>> FreeStaff(game::StaffCategory category) {
  auto staff = game::StaffHelper::GetOwnedStaff(HospitalId());
  // Works on a local list, so dropping members here leaves the hospital's staff as it is.
  std::erase_if(staff, [&](const auto& member) {
    return member->DesignRow()->staffcategory != category || game::StaffHelper::IsBusy(*member);
  });
  // Being stable, the sort keeps members of equal energy in the order the game lists them.
  std::ranges::stable_sort(staff, std::greater(), &game::ProfileStaffData::EnergyCurrentFloat);
  return staff;
}

inline std::shared_ptr<game::ProfileStaffData> Freshest(game::StaffCategory category) {
  const auto staff = FreeStaff(category);
  return staff.empty() ? nullptr : staff.front();
}

// Null if nobody is free. A single free member is both the freshest and the most tired.
inline std::shared_ptr<game::ProfileStaffData> MostTired(game::StaffCategory category) {
  const auto staff = FreeStaff(category);
  return staff.empty() ? nullptr : staff.back();
}

}  // namespace testing_support
