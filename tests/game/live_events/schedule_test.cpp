#include "game/content_data/rows/remote_config_rows.h"
#include "game/live_events/departments/event_department_logic.h"
#include "game/live_events/schedule/looped_schedule.h"

namespace game {
namespace {

// "E001 2024-03-01 2024-03-08", and a mark if the row keeps its own dates.
std::string CycleAt(const LoopedEventSystemData& loop, const char* day) {
  const auto cycle = LoopedCycle::At(loop, DateTime::Parse(day)->AddHours(9));
  if (!cycle) return "none";
  return fmt::format("{} {} {}{}", cycle->BaseId(), cycle->start.ToString("yyyy-MM-dd"),
                     cycle->end.ToString("yyyy-MM-dd"), cycle->applies ? "" : " off");
}

class LoopedSchedule : public testing::Test {
 protected:
  Slots slots;
  LoopedEventSystemData loop{.isActive = true, .eventDays = 7, .downtimeDays = 3, .startDate = "2024-03-01"};
};

TEST_F(LoopedSchedule, CyclesThroughThreeEventsWithPauses) {
  EXPECT_EQ(CycleAt(loop, "2024-02-20"), "E001 2024-03-01 2024-03-08 off");
  EXPECT_EQ(CycleAt(loop, "2024-03-05"), "E001 2024-03-01 2024-03-08");
  EXPECT_EQ(CycleAt(loop, "2024-03-09"), "E002 2024-03-11 2024-03-18 off");
  EXPECT_EQ(CycleAt(loop, "2024-03-12"), "E002 2024-03-11 2024-03-18");
  EXPECT_EQ(CycleAt(loop, "2024-04-01"), "E001 2024-03-31 2024-04-07");
}

TEST_F(LoopedSchedule, ASeasonWinsAndKeepsTheLoopOutOfItsWay) {
  loop.constantEvents = {{"winter", "2024-03-18", "2024-03-25"}, {"spring", "2024-04-12", "2024-04-14"}};
  EXPECT_EQ(CycleAt(loop, "2024-03-05"), "E001 2024-03-01 2024-03-08");
  EXPECT_EQ(CycleAt(loop, "2024-03-12"), "E002 2024-03-11 2024-03-18 off");
  EXPECT_EQ(CycleAt(loop, "2024-03-25"), "E005 2024-03-18 2024-03-25");
  EXPECT_EQ(CycleAt(loop, "2024-04-13"), "E001 2024-04-12 2024-04-14");
}

TEST_F(LoopedSchedule, ABrokenLoopIsOff) {
  loop.downtimeDays = -7;
  EXPECT_EQ(CycleAt(loop, "2024-06-01"), "E001 2024-03-01 2024-03-08 off");
  loop.startDate = "soon";
  EXPECT_EQ(CycleAt(loop, "2024-06-01"), "none");
}

TEST(EventDepartment, NeedsTheRunningTotalOfMissionsForEachLevel) {
  EventDepartmentRuntimeStatus department{std::make_shared<EventDepartmentProfileStatus>()};
  for (const int missions : {2, 3, 0}) {
    department.departmentsData.push_back(
        std::make_shared<EventDepartmentDataEntry>(EventDepartmentDataEntry{.missionstonextevo = missions}));
  }
  EXPECT_EQ(department.missionsToNextEvo(), 2);
  department.profileStatus->currentEvo = 2;
  EXPECT_EQ(department.missionsToNextEvo(), 5);
  department.profileStatus->currentEvo = 3;
  EXPECT_FALSE(department.hasNextEvo());
}

}  // namespace
}  // namespace game
