#include <benchmark/benchmark.h>
#include <malloc.h>

#include "support/player.h"

namespace game {
namespace {

double HeapKilobytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1024;
}

// 500 openings and closings of screens, after 1,000 that fill the caches and the bounded lists. The heap must not grow.
void MemoryOverSceneChanges(benchmark::State& state) {
  testing_support::Player player(testing_support::StartingPoint::LateGame);
  const auto changeScenes = [&] {
    for (int changes = 0; changes < 500; changes += 4) {
      for (const char* button : {"HudMissions", "HudStore"}) {
        player.Tap(button);
        player.WaitFor([&] { return player.Scenes().size() > 1 && !player.IsBusy(); }, button);
        testing_support::ReachHospital(player);
      }
      player.log.clear();
    }
  };
  for (int round = 0; round < 2; ++round) changeScenes();
  const double before = HeapKilobytes();
  for (auto _ : state) changeScenes();
  state.counters["heapKilobytes"] = before;
  state.counters["grownKilobytes"] = HeapKilobytes() - before;
}
BENCHMARK(MemoryOverSceneChanges)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
