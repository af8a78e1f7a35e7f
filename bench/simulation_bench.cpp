// Five hours of catch-up for two full, staffed hospitals, against the same number of calls to handlers that do nothing.

#include <benchmark/benchmark.h>

#include "full_hospitals.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/rooms/cash_generator_room.h"
#include "game/profile/profile_manager.h"
#include "support/player.h"
#include "support/shortcuts.h"

namespace {

using namespace game;
using namespace testing_support;

constexpr int kRooms = 2 * kFloors * kRoomsPerFloor;
constexpr int kSteps = 18'008;

// Everybody is rested and every till is empty, as when the player has just left.
void TendHospitals() {
  // Energy comes back first, so that the departments then work out their efficiency from rested
  // staff.
  for (const auto& staff : Profile().StaffOwned) staff->EnergyCurrentFloat = staff->EnergyMaximumFloat;
  for (const auto& room : FindObjectsOfType<CashGeneratorRoomBase>()) room->ClearGatheredCash();
  for (const auto& department : FindObjectsOfType<DepartmentObjectLogic>()) department->UpdateStaffEfficiency();
}

// The yardstick for the catch-up: 48 rooms times 18,008 steps makes 864,384 calls through an Event
// to a handler that stores the time. The rooms are declared before the event, so they still exist
// when it is destroyed.
double SecondsOfBareCalls() {
  struct Room : Tracked {
    void Step(DateTime time, bool) { seen = time; }
    DateTime seen;
  };
  std::array<Room, kRooms> rooms;
  Event<DateTime, bool> step;
  for (Room& room : rooms) step.Add(&room, &Room::Step);
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < kSteps; ++i) step(DateTime(i), true);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void FiveHourCatchUp(benchmark::State& state) {
  Player player(StartingPoint::TutorialDone);
  FillHospital("MAIN_HOSPITAL", "");
  FillHospital("BEACH_HOSPITAL", "BEACH_");
  ReopenHospital(player);
  const auto rooms = FindObjectsOfType<RoomBehaviourBase>().size();
  // With fewer rooms the ratio below would compare against too many bare calls, so the run is
  // refused.
  if (rooms != kRooms) return state.SkipWithError("The hospitals are not full");

  const auto clock = HospitalSimulationManager::Instance();
  const int dischargedBefore = Profile().PatientsDischarged;
  double seconds = 0;
  for (auto _ : state) {
    TendHospitals();
    const auto start = std::chrono::steady_clock::now();
    // Counts from the simulation's own time, so each iteration covers the five hours after the
    // previous one. The tending above stays outside the timed stretch.
    clock->AdvanceTo(clock->CurrentSimulationTime + TimeSpan(5, 0, 0));
    const double elapsed = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    state.SetIterationTime(elapsed);
    seconds += elapsed;
  }
  const auto runs = static_cast<double>(state.iterations());
  state.counters["discharges"] = (Profile().PatientsDischarged - dischargedBefore) / runs;
  // The mean time of one catch-up over that of the bare calls: 200 ms against 4 ms would give 50.
  state.counters["timesBareCalls"] = seconds / runs / SecondsOfBareCalls();
}
BENCHMARK(FiveHourCatchUp)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
