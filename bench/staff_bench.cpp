#include <benchmark/benchmark.h>

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "support/player.h"

namespace game {
namespace {

// From the request until the screen takes taps, with the table padded to 60 staff types.
void OpenStaffCollection(benchmark::State& state) {
  testing_support::Player player(testing_support::StartingPoint::TutorialDone);
  auto& rows = Design().StaffConfigurationDataMap;
  while (rows.size() < 63) {  // Three work in the other hospital.
    const auto copy = std::make_shared<StaffDataEntry>(*rows.Get("Nurse_Grace"));
    copy->stafftypeid += std::to_string(rows.size());
    rows.Set(copy->stafftypeid, copy);
  }

  for (auto _ : state) {
    const RoutineHandle opening = Scenes().AddSceneAsync(std::make_shared<StaffCollectionSceneModel>());
    while (opening.IsRunning()) player.Frames();
    state.PauseTiming();
    testing_support::ReachHospital(player);
    state.ResumeTiming();
  }
}
BENCHMARK(OpenStaffCollection)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
