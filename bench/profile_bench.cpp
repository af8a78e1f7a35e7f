#include <benchmark/benchmark.h>

#include "game/profile/profile_manager.h"
#include "support/player.h"

namespace game {
namespace {

// Tops the profile up to the size it has after months of play, whatever the starting point holds.
void GrowToFullSize(LocalProfileData& profile) {
  const auto fill = [](auto& list, size_t size) {
    using Record = typename std::remove_reference_t<decltype(list)>::value_type::element_type;
    while (list.size() < size) list.push_back(std::make_shared<Record>());
  };
  fill(profile.DepartmentsOwned, 64);
  fill(profile.StaffOwned, 80);
  fill(profile.ListMissions, 20);
  fill(profile.LastSurgeries, 10);
  for (int i = 0; profile.MissionStates.size() < 300; ++i) {
    profile.MissionStates.Add(fmt::format("MISSION_{}", i), std::make_shared<ProfileMissionData>());
  }
  for (int i = 0; profile.ListResearchNodes.size() < 60; ++i) {
    profile.ListResearchNodes.Add(fmt::format("NODE_{}", i), std::make_shared<ProfileResearchNodeData>());
  }
}

// Both copies of a late-game profile; the budget is 2 ms.
void SaveLateGameProfile(benchmark::State& state) {
  testing_support::Player player(testing_support::StartingPoint::LateGame);
  GrowToFullSize(Profile());
  for (auto _ : state) ProfileManager::Instance()->SaveProfile();
  state.counters["bytes"] = static_cast<double>(Profile().ToJson().size());
}
BENCHMARK(SaveLateGameProfile)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
