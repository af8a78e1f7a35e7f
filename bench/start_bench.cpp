#include <benchmark/benchmark.h>

#include "support/player.h"

namespace {

using namespace testing_support;

// From the launch of a late game to its hospital. The budget is 250 ms of processor time.
void StartToHospital(benchmark::State& state) {
  Player player(StartingPoint::LateGame);
  for (auto _ : state) {
    player.KillAndRestart();
    while (player.Scenes().empty() || player.Scenes().front() != "HospitalMainView" || player.IsBusy()) player.Frames();
  }
}
BENCHMARK(StartToHospital)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace
