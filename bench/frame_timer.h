#pragma once

#include <benchmark/benchmark.h>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screen.h"
#include "engine/scene/world.h"

namespace bench {

// Times frames as the window runs them (logic, layout and the draw list) without rasterising, after ten seconds of
// them that fill the caches, and reports the 99th percentile. The benchmark must use manual time.
inline void TimeFrames(benchmark::State& state, const std::function<void()>& runFrame) {
  constexpr int kWarmUpFrames = 600;
  engine::ImageCache images;
  const auto timeFrame = [&] {
    const auto start = std::chrono::steady_clock::now();
    runFrame();
    engine::DrawList list(images, engine::Screen::Width(), engine::Screen::Height());
    engine::DrawFrame(list);
    const auto elapsed = std::chrono::steady_clock::now() - start - images.RasterizingTime();
    images.EndFrame();
    return std::chrono::duration<double>(elapsed).count();
  };
  for (int frame = 0; frame < kWarmUpFrames; ++frame) timeFrame();

  std::vector<double> seconds;
  for (auto _ : state) state.SetIterationTime(seconds.emplace_back(timeFrame()));
  std::ranges::sort(seconds);
  state.counters["p99Milliseconds"] = seconds[seconds.size() * 99 / 100] * 1000;
}

}  // namespace bench
