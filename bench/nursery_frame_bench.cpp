// One frame of the last nursery level while it is being played: logic, layout and the draw list, without painting it.

#include <benchmark/benchmark.h>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screen.h"
#include "support/nurse.h"

namespace {

using namespace engine;
using namespace testing_support;

// Enough to pass the lesson and fill the incubators.
constexpr int kWarmUpTurns = 120;
constexpr int kFramesBetweenTurns = 60;

void NurseryFrame(benchmark::State& state) {
  Player player(StartingPoint::TutorialDone);
  OpenNurseryLevel(player, "mission_10");
  for (int turn = 0; turn < kWarmUpTurns; ++turn) TakeNurseryTurn(player);

  ImageCache images;
  int frame = 0;
  for (auto _ : state) {
    if (++frame % kFramesBetweenTurns == 0) TakeNurseryTurn(player);
    const auto start = std::chrono::steady_clock::now();
    player.Frames(1);
    DrawList list(images, Screen::Width(), Screen::Height());
    DrawFrame(list);
    const auto elapsed = std::chrono::steady_clock::now() - start - images.RasterizingTime();
    images.EndFrame();
    state.SetIterationTime(std::chrono::duration<double>(elapsed).count());
  }
}
BENCHMARK(NurseryFrame)->UseManualTime()->Iterations(1200)->Unit(benchmark::kMillisecond);

}  // namespace
