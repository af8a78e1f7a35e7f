// One frame of two full hospitals, of which one is shown: logic, layout and the draw list, without painting it.

#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include "frame_timer.h"
#include "full_hospitals.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "support/player.h"
#include "support/shortcuts.h"

namespace {

using namespace game;
using namespace testing_support;

void FullHospitalFrame(benchmark::State& state) {
  Player player(StartingPoint::TutorialDone);
  FillHospital("MAIN_HOSPITAL", "");
  FillHospital("BEACH_HOSPITAL", "BEACH_");
  ReopenHospital(player);
  ActiveHospital()->gridLogic->ZoomToWholeHospital();

  bench::TimeFrames(state, [&] { player.Frames(); });
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  state.counters["peakMegabytes"] = static_cast<double>(usage.ru_maxrss) / 1024;
}
BENCHMARK(FullHospitalFrame)->UseManualTime()->Iterations(1200)->Unit(benchmark::kMillisecond);

}  // namespace
