#pragma once

#include "engine/animation/install.h"
#include "engine/assets/install.h"
#include "engine/audio/install.h"
#include "engine/base/content.h"
#include "engine/graphics/install.h"
#include "engine/ui/install.h"
#include "game/app_core/components.h"
#include "game/content_data/bundles/asset_bundle_manager.h"
#include "game/content_data/components.h"
#include "game/content_data/store/data_manager.h"
#include "support/temp_folder.h"

namespace game {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// The content managers over the game's own content, or over an empty folder that the test fills.
class ContentFixture : public testing::Test {
 protected:
  enum class Files { Shipped, Own };

  explicit ContentFixture(Files files) {
    if (files == Files::Own) {
      for (const char* file : {"templates/managers/ContentDataManagers.xml", "tables/ABPackagesData.json"}) {
        folder.Write(file, *Content().Read(file));
      }
      Provide(std::make_shared<Content>(folder.Path()));
    }
    Slot<LogSink>().write = [this](LogLevel level, std::string_view text) {
      EXPECT_NE(level, LogLevel::Exception) << text;
      log.emplace_back(text);
    };
    InstallAssets();
    InstallAnimation();
    InstallAudio();
    InstallGraphics();
    InstallUi();
    RegisterAppCoreComponents(Slot<ComponentRegistry>());
    RegisterContentDataComponents(Slot<ComponentRegistry>());
  }

  // Makes the managers and reads the manifest; the files must be written by now.
  void Start() {
    managers = Instantiate("ContentDataManagers");
    Await(AssetBundleManager::Initialize());
  }
  static void LoadTables() {
    Data().IsDataReady = false;
    Data().Init();
    Until([] { return Data().IsDataReady; });
  }
  static DataManager& Data() { return *DataManager::Instance(); }

  static void Frames(int count) {
    while (count-- > 0) Slot<World>().RunFrame(1.0f / 60);
  }
  static void Seconds(float seconds) { Frames(static_cast<int>(seconds * 60)); }
  static void Until(const std::function<bool()>& condition) {
    for (int frame = 0; !condition(); ++frame) {
      if (frame == 600) throw std::runtime_error("The wait does not end");
      Frames(1);
    }
  }
  template <class Operation>
  static std::shared_ptr<Operation> Await(std::shared_ptr<Operation> operation) {
    Until([&] { return operation->IsDone(); });
    return operation;
  }
  static void Await(Routine routine) {
    const RoutineHandle handle = StartDetached(std::move(routine));
    Until([&] { return !handle.IsRunning(); });
  }

  testing_support::TempFolder folder;
  std::vector<std::string> log;
  Slots slots;
  Ref<Object> managers;
};

}  // namespace game
