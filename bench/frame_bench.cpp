#include <benchmark/benchmark.h>

#include "app/application.h"
#include "engine/ui/widgets.h"
#include "frame_timer.h"
#include "support/player.h"

namespace game {
namespace {

using testing_support::Player;
using testing_support::StartingPoint;

class Ticker : public Component {
  void OnUpdate() override { object->position.x += Time().delta; }
};

// 2,000 objects, of which 300 are visible widgets and the rest update. The budget is 1 ms.
void FrameOfManyObjects(benchmark::State& state) {
  const app::Application application({});
  const Ref<Object> canvas = Object::Create("Canvas");
  canvas->AddComponent<Canvas>();
  for (int i = 0; i < 150; ++i) {
    const Ref<Object> chip = Instantiate("Chip", canvas);  // A box and a text.
    chip->GetComponentInChildren<Text>()->SetText(std::to_string(i));
    RectOf(chip)->SetAnchoredPosition({i % 15 * 80 - 560, i / 15 * 60 - 270});
  }
  for (int i = 0; i < 1700; ++i) Object::Create("Ticker")->AddComponent<Ticker>();
  bench::TimeFrames(state, [] { Slot<World>().RunFrame(1.0f / 60); });
}
BENCHMARK(FrameOfManyObjects)->UseManualTime()->Iterations(1200)->Unit(benchmark::kMillisecond);

// A minute of a late game's hospital, left alone and headless, as a journey runs it. The budget is a second.
void IdleMinute(benchmark::State& state) {
  Player player(StartingPoint::LateGame);
  for (auto _ : state) player.Wait(60);
}
BENCHMARK(IdleMinute)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace game
