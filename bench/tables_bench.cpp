/*
 * Installs by hand the engine parts and components that the tables need, then times parsing and
 * loading them into the single DataManager. Both the set-up and each timed pass run frames of the
 * world until the loading reports that it is done.
 */
#include <benchmark/benchmark.h>

#include "engine/assets/install.h"
#include "engine/audio/install.h"
#include "engine/base/content.h"
#include "engine/graphics/install.h"
#include "engine/ui/install.h"
#include "game/content_data/bundles/asset_bundle_manager.h"
#include "game/content_data/components.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/store/data_manager.h"

namespace game {
namespace {

void RunUntil(const std::function<bool()>& condition) {
  while (!condition()) Slot<World>().RunFrame(1.0f / 60);
}

// Reading and indexing the remote game data and every table asset. The budget is 50 ms.
void LoadAllTables(benchmark::State& state) {
  Slots slots;
  Slot<LogSink>().write = [](LogLevel, std::string_view) {};
  InstallAssets();
  InstallAudio();
  InstallGraphics();
  InstallUi();
  RegisterContentDataComponents(Slot<ComponentRegistry>());
  Instantiate("ContentDataManagers");
  const auto manifest = AssetBundleManager::Initialize();
  RunUntil([&] { return manifest->IsDone(); });
  // Turned into text once, outside the timed loop, so that a pass pays for the parsing but not for
  // the merging.
  const std::string remote = Slot<Content>().MergeJson("backend")["config"]["GameData"].Dump();

  DataManager& data = *DataManager::Instance();
  for ([[maybe_unused]] auto iteration : state) {
    data.LoadGameData(FromJson<JSONGameData::GameData>(Json::Parse(remote)));
    // After the first pass this is still true; without the reset the wait below could end before
    // the tables are loaded again.
    data.IsDataReady = false;
    data.Init();
    RunUntil([&] { return data.IsDataReady; });
  }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
