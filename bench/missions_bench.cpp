#include <benchmark/benchmark.h>

#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "support/player.h"

namespace game {
namespace {

// One periodic check of a late game's missions. The budget is 1 ms.
void MissionCheckPass(benchmark::State& state) {
  testing_support::Player player(testing_support::StartingPoint::LateGame);
  SecondaryMissionManager::Instance()->checkNewMissionsActivation();
  for ([[maybe_unused]] auto iteration : state) {
    if (!MissionManager::Instance()->TryCheckMissions()) state.SkipWithError("No pass ran");
  }
}
BENCHMARK(MissionCheckPass)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
