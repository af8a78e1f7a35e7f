// One frame of two full hospitals, of which one is shown: logic, layout and the draw list, without painting it.

#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screen.h"
#include "full_hospitals.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "support/player.h"

namespace {

using namespace game;
using namespace testing_support;

constexpr int kWarmUpFrames = 600;

void FullHospitalFrame(benchmark::State& state) {
  Player player(StartingPoint::TutorialDone);
  FillHospital("MAIN_HOSPITAL", "");
  FillHospital("BEACH_HOSPITAL", "BEACH_");
  player.Restart();
  ReachHospital(player);
  HospitalPresenter::GetActiveHospital()->gridLogic->ZoomToWholeHospital();

  ImageCache images;
  const auto timeFrame = [&] {
    const auto start = std::chrono::steady_clock::now();
    player.Frames(1);
    DrawList list(images, Screen::Width(), Screen::Height());
    DrawFrame(list);
    const auto elapsed = std::chrono::steady_clock::now() - start - images.RasterizingTime();
    images.EndFrame();
    return std::chrono::duration<double>(elapsed).count();
  };
  for (int frame = 0; frame < kWarmUpFrames; ++frame) timeFrame();

  std::vector<double> seconds;
  for (auto _ : state) state.SetIterationTime(seconds.emplace_back(timeFrame()));
  std::ranges::sort(seconds);
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  state.counters["p99Milliseconds"] = seconds[seconds.size() * 99 / 100] * 1000;
  state.counters["peakMegabytes"] = static_cast<double>(usage.ru_maxrss) / 1024;
}
BENCHMARK(FullHospitalFrame)->UseManualTime()->Iterations(1200)->Unit(benchmark::kMillisecond);

}  // namespace
