#pragma once

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/desktop/desktop.h"
#include "engine/graphics/install.h"
#include "engine/scene/world.h"
#include "support/temp_folder.h"

namespace engine {

// A world with the graphics installed, over a content folder of its own.
class GraphicsFixture : public testing::Test {
 protected:
  GraphicsFixture() {
    Provide(std::make_shared<Content>(folder.Path()));
    Slot<LogSink>().write = [this](LogLevel, std::string_view text) { log.emplace_back(text); };
    InstallGraphics();
  }
  void TearDown() override { EXPECT_THAT(log, testing::IsEmpty()); }

  void Load(std::string_view objects) {
    folder.Write("scenes/Test.xml", fmt::format("<Scene>{}</Scene>", objects));
    Slot<World>().LoadScene("Test");
    Frames(2);
  }
  static void Frames(int count) {
    while (count-- > 0) Slot<World>().RunFrame(1.0f / 60);
  }
  template <class T>
  static Ref<T> Named(std::string_view name) {
    return FindObject(name, Search::IncludeInactive)->GetComponent<T>();
  }

  testing_support::TempFolder folder;
  std::vector<std::string> log;
  Slots slots;
};

// The pixel at (x, y) from the bottom left as "#rgb", each part rounded to 0, 8 or f; "clear" if it is transparent.
inline std::string HueAt(const Bitmap& bitmap, int x, int y) {
  const Pixel pixel = bitmap.At(x, bitmap.height - 1 - y);
  auto level = [](int part) { return part < 48 ? '0' : part > 208 ? 'f' : '8'; };
  return pixel.a < 16 ? "clear" : std::string{'#', level(pixel.r), level(pixel.g), level(pixel.b)};
}

MATCHER_P(IsNear, expected, "") { return glm::distance(arg, expected) < 1e-3f * (1 + glm::length(expected)); }

}  // namespace engine
