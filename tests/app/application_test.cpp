/*
 * Starts whole applications on temporary folders to check that Quit reports a failed save and that
 * white text stays readable on the palette's colours.
 */
#include "app/application.h"

#include <sys/resource.h>

#include "engine/base/fields.h"
#include "engine/storage/preferences.h"
#include "support/temp_folder.h"

namespace app {
namespace {

// As a share of the strongest light.
double Luminance(engine::Color color) {
  const auto linear = [](double part) {
    return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
  };
  return 0.2126 * linear(color.r) + 0.7152 * linear(color.g) + 0.0722 * linear(color.b);
}

TEST(Application, AQuitSaysWhetherItCouldSave) {
  const testing_support::TempFolder folder;
  const auto quitsWellWithRoomFor = [&](rlim_t bytes) {
    Application application({.dataFolder = folder.Path(), .log = [](engine::LogLevel, std::string_view) {}});
    engine::Preferences::SetString("profile", std::string(1 << 20, 'p'));
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    const rlimit disk{bytes, limit.rlim_max};
    // This caps the size of a written file: the profile of 1 << 20 bytes is too big for 1 << 16
    // and fits in 1 << 24. The hard limit is left alone, so the old soft limit can be restored.
    setrlimit(RLIMIT_FSIZE, &disk);
    const bool saved = application.Quit();
    setrlimit(RLIMIT_FSIZE, &limit);
    return saved;
  };
  EXPECT_FALSE(quitsWellWithRoomFor(1 << 16));
  EXPECT_TRUE(quitsWellWithRoomFor(1 << 24));
}

TEST(Application, SmallWhiteTextReadsOnEveryColourOfButtonsBarsAndTags) {
  const testing_support::TempFolder folder;
  const Application application({.dataFolder = folder.Path(), .log = [](engine::LogLevel, std::string_view) {}});
  for (const char* name :
       {"go", "brand", "info", "warn", "stop", "level", "quiet", "track", "skill", "dedication", "empathy"}) {
    // White has luminance 1, hence 1 + 0.05 above the line; a ratio of 4.5 allows a colour's
    // luminance up to about 0.183.
    const double contrast = 1.05 / (Luminance(engine::Slot<engine::Palette>().colors.At(name)) + 0.05);
    EXPECT_GE(contrast, 4.5) << name;
  }
}

}  // namespace
}  // namespace app
