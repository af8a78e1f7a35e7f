/*
 * Builds a temporary content folder, installs the scene, asset, graphics and UI parts on it, and
 * drives the loaded scene through simulated frames and pointer input. A test hands its objects to
 * Load, which writes them as a scene and passes it to LoadScene; the helpers then look objects up
 * by name and act on the shared World and Input slots. A scene has to be loaded before an object
 * can be looked up.
 */
#pragma once

#include "engine/assets/install.h"
#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/graphics/install.h"
#include "engine/input/input.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "engine/ui/inspection.h"
#include "engine/ui/install.h"
#include "engine/ui/widgets.h"
#include "support/temp_folder.h"

namespace engine {

// An engine with the real theme and shared templates, and a scene that each test writes. Logged errors fail the test.
class UiTest : public testing::Test, public Tracked {
 protected:
  // Quits the world in the destructor body, while _slots and _folder still exist; members are
  // destroyed after it.
  ~UiTest() override { Slot<World>().Quit(); }

  void Load(std::string_view objects) {
    _folder.Write("scenes/Test.xml", fmt::format("<Scene>{}</Scene>", objects));
    LoadScene("Test");
  }
  void LoadScene(std::string_view name) {
    namespace fs = std::filesystem;
    for (const char* path : {"theme/theme.xml", "templates/shared", "art/shared.svg", "texts/en/gallery.json",
                             "scenes/debug/WidgetGallery.xml"}) {
      const fs::path copy = fs::path(_folder.Path()) / path;
      fs::create_directories(copy.parent_path());
      // The copy throws when a target file is already there, so a test can load one scene per
      // fixture.
      fs::copy(Content().PathOf(path), copy, fs::copy_options::recursive);
    }
    Provide(std::make_shared<Content>(_folder.Path()));
    Slot<LogSink>().write = [](LogLevel level, std::string_view text) {
      if (level >= LogLevel::Error) ADD_FAILURE() << text;
    };
    InstallScenes();
    InstallAssets();
    InstallGraphics();
    InstallUi();
    Slot<World>().LoadScene(name);
    Run(3);
  }

  static void Run(int frames) {
    for (int i = 0; i < frames; ++i) Slot<World>().RunFrame(1.0f / 60);
  }
  static Ref<Object> Named(std::string_view name) { return FindObject(name, Search::IncludeInactive); }
  template <class T>
  static Ref<T> Get(std::string_view name) {
    return Named(name)->GetComponentInChildren<T>(Search::IncludeInactive);
  }
  static Rect Bounds(std::string_view name) { return RectOf(Named(name))->ScreenRect(); }

  static void TapAt(Vec2 point) {
    Slot<Input>().PointerDown(point);
    Slot<Input>().PointerUp(point);
    Run(3);
  }
  static void Tap(std::string_view name) { TapAt(Bounds(name).Center()); }
  // Spreads the move evenly: from x 0 by 30 in 3 frames, the pointer visits 10, 20 and 30 and is
  // released at 30. The cast keeps i / frames from being an integer division that gives 0 until
  // the last step.
  static void Drag(Vec2 from, Vec2 by, int frames) {
    Slot<Input>().PointerDown(from);
    Run(1);
    for (int i = 1; i <= frames; ++i) {
      Slot<Input>().PointerMove(from + by * (static_cast<float>(i) / frames));
      Run(1);
    }
    Slot<Input>().PointerUp(from + by);
    Run(1);
  }

  // Counts the clicks of a button from now on.
  std::shared_ptr<int> CountClicks(std::string_view name) {
    // The counter is shared with the listener, so it stays valid whichever of the two goes first.
    auto clicks = std::make_shared<int>(0);
    Get<Button>(name)->onClick.Add(kNoOwner, [clicks] { ++*clicks; });
    return clicks;
  }

 private:
  // Declared before _slots, so the folder outlives what the slots hold.
  testing_support::TempFolder _folder;
  Slots _slots;
};

MATCHER_P4(IsRect, x, y, width, height, "") {
  *result_listener << fmt::format("it is ({}, {}, {}, {})", arg.x, arg.y, arg.width, arg.height);
  // The four differences count together: two of 0.06 give about 0.085 and pass, two of 0.08 give
  // about 0.113 and fail.
  return glm::distance(Vec4(arg.x, arg.y, arg.width, arg.height), Vec4(x, y, width, height)) < 0.1f;
}

}  // namespace engine
