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
  bench::FrameTimer timer;
  for (auto _ : state) timer.Time([] { Slot<World>().RunFrame(1.0f / 60); });
  timer.Report(state);
}
BENCHMARK(FrameOfManyObjects)->Unit(benchmark::kMillisecond);

// The budget is 2 ms at the 99th percentile.
void FrameOfLateGameHospital(benchmark::State& state) {
  Player player(StartingPoint::LateGame);
  player.Zoom(-20);
  bench::FrameTimer timer;
  for (auto _ : state) timer.Time([&] { player.Frames(); });
  timer.Report(state);
}
BENCHMARK(FrameOfLateGameHospital)->Unit(benchmark::kMillisecond)->Iterations(3600);

// From nothing in memory to the hospital, with the frames of the logos and the loading screen. The budget is 250 ms.
void StartToHospital(benchmark::State& state) {
  Player player(StartingPoint::TutorialDone);
  for (auto _ : state) {
    player.Restart();
    player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView" && !player.IsBusy(); }, "the hospital");
  }
}
BENCHMARK(StartToHospital)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
