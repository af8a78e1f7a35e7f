#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"

namespace game {
namespace {

TEST(DepartmentGrid, IndexesRunFromTheTopLeftAndRoomNumbersFromTheBottom) {
  for (const auto& [index, room] : {std::pair{0, 301}, {5, 202}, {11, 104}}) {
    EXPECT_EQ(DepartmentGridLogic::GetRoomNumberFromGrid(index, 12, 4), room);
    EXPECT_EQ(DepartmentGridLogic::GetGridFromRoomNumber(room, 12, 4), index);
    EXPECT_EQ(DepartmentGridLogic::GetGridFromRoomNumber(room, 16, 4), index + 4) << "under a new floor";
  }
}

TEST(DepartmentKinds, ARoomIsLikeItsBeachTwinOnly) {
  using enum DepartmentType;
  const std::tuple<DepartmentType, DepartmentType, bool> cases[] = {
      {WARD, BEACH_WARD, true}, {BEACH_WARD, WARD, true}, {EMPTY, EMPTY, true},
      {WARD, BEACH_MRI, false}, {NONE, NONE, false},      {PLASTIC_SURGERY_ROOM, PLASTIC_SURGERY_ROOM, false}};
  for (const auto& [a, b, alike] : cases) EXPECT_EQ(DepartmentsHelper::IsLikeType(a, b), alike) << EnumName(a);
}

TEST(UsedStaff, TheFirstMarkHoldsUntilItsOwnTaskRemovesIt) {
  Slots slots;
  UsedStaffManager marks;
  EXPECT_TRUE(marks.Add(3, StaffAssignationType::ActiveMission, "MI002"));
  EXPECT_FALSE(marks.Add(3, StaffAssignationType::ResearchNode, "N1"));
  EXPECT_FALSE(marks.Remove(3, StaffAssignationType::ResearchNode));
  EXPECT_EQ(marks.GetStaffAsignationData(3).id, "MI002");
  EXPECT_TRUE(marks.Remove(3, StaffAssignationType::ActiveMission));
  EXPECT_FALSE(marks.IsBusy(3));
}

}  // namespace
}  // namespace game
