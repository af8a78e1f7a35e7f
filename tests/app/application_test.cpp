#include "app/application.h"

#include <sys/resource.h>

#include "engine/storage/preferences.h"
#include "support/temp_folder.h"

namespace app {
namespace {

TEST(Application, AQuitSaysWhetherItCouldSave) {
  const testing_support::TempFolder folder;
  const auto quitsWellWithRoomFor = [&](rlim_t bytes) {
    Application application({.dataFolder = folder.Path(), .log = [](engine::LogLevel, std::string_view) {}});
    engine::Preferences::SetString("profile", std::string(1 << 20, 'p'));
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    const rlimit disk{bytes, limit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &disk);
    const bool saved = application.Quit();
    setrlimit(RLIMIT_FSIZE, &limit);
    return saved;
  };
  EXPECT_FALSE(quitsWellWithRoomFor(1 << 16));
  EXPECT_TRUE(quitsWellWithRoomFor(1 << 24));
}

}  // namespace
}  // namespace app
