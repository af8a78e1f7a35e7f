#pragma once

#include <benchmark/benchmark.h>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screen.h"
#include "engine/scene/world.h"

namespace bench {

// Times frames as the window would run them, up to but without rasterising, and reports the 99th percentile.
class FrameTimer {
 public:
  // Makes the pictures that are on screen now, which a running game already has.
  FrameTimer() {
    engine::Slot<engine::World>().RunFrame(0);
    Draw();
  }

  void Time(const std::function<void()>& frame) {
    const auto start = std::chrono::steady_clock::now();
    frame();
    Draw();
    milliseconds_.push_back(
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }

  void Report(benchmark::State& state) {
    std::ranges::sort(milliseconds_);
    state.counters["p99_ms"] = milliseconds_.at(milliseconds_.size() * 99 / 100);
  }

 private:
  void Draw() {
    engine::DrawList list(images_, engine::Screen::Width(), engine::Screen::Height());
    engine::DrawFrame(list);
    images_.EndFrame();
  }

  engine::ImageCache images_;
  std::vector<double> milliseconds_;
};

}  // namespace bench
