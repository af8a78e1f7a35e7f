/*
 * Fills a hospital through its profile: it adds the upper floors, then walks the slots, builds a
 * room where there is none, raises each to the same level and puts one new nurse in it.
 */
#pragma once

#include "game/profile/profile_manager.h"

namespace game {

constexpr int kFloors = 6;
constexpr int kRoomsPerFloor = 4;

// Gives a hospital all its floors, and a staffed room of the top level in every slot. Restart the game afterwards.
inline void FillHospital(const std::string& hospitalId, std::string_view prefix) {
  constexpr std::array kKinds{"RECEPTION", "OPERATING_ROOM", "WARD", "EXAMINATION_ROOM", "MRI", "WARD", "PHARMACY"};
  const auto profile = ProfileManager::Instance();
  for (int floor = 5; floor <= kFloors; ++floor) {
    Profile().CreateNewHospitalExpansionFloor(hospitalId);
    Profile().FinishHospitalFloorExpansion(hospitalId);
  }
  for (int place = 0; place < kFloors * kRoomsPerFloor; ++place) {
    // Place 0 is room 101, place 5 is 202 and the last, 23, is 604.
    const int room = (place / kRoomsPerFloor + 1) * 100 + place % kRoomsPerFloor + 1;
    if (!profile->GetDepartmentData(hospitalId, room)) {
      // A room missing on the first floor becomes an ambulance room; above it the seven kinds
      // repeat, so place 4 is an MRI and place 7 a RECEPTION. Prefix and kind together must name a
      // DepartmentType, as the result is dereferenced at once.
      const std::string kind = room < 200 ? "AMBULANCE_DEPT" : kKinds[place % kKinds.size()];
      profile->CreateNewDepartmentEntry(hospitalId, room, *EnumFromName<DepartmentType>(std::string(prefix) + kind));
      Profile().FinishConstructionInDepartment(hospitalId, room);
    }
    profile->GetDepartmentData(hospitalId, room)->Level = 5;
    const int id = static_cast<int>(Profile().StaffOwned.size()) + 1;
    Profile().StaffOwned.push_back(std::make_shared<ProfileStaffData>(id, "Nurse_Barry", 0, 0, 0, hospitalId));
    profile->AddStaffToDepartment(hospitalId, room, id);
  }
}

}  // namespace game
