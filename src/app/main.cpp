/*
 * Runs the program in one of two ways, chosen on the command line: it plays the game in a window,
 * or it loads the content without one and prints what is wrong. The options are read straight into
 * the settings from which playing builds its application. Both ways answer with an exit code, and
 * a standard exception that leaves them becomes one line on standard error.
 */
#include <CLI/CLI.hpp>

#include "app/application.h"
#include "engine/base/build_info.h"
#include "engine/base/content.h"
#include "engine/desktop/desktop.h"
#include "engine/desktop/desktop_media.h"
#include "engine/scene/world.h"

namespace {

using namespace engine;

std::string DefaultDataFolder() {
  // A variable that is set but empty counts as unset. With only HOME=/home/me the folder is
  // /home/me/.local/share/curavale.
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/curavale";
  if (const char* home = std::getenv("HOME"); home && *home) return std::string(home) + "/.local/share/curavale";
  throw std::runtime_error("There is no home folder to save in; name a folder with --data-dir.");
}

int CheckContent() {
  // Declared before the application because the log callback refers to it, and so it outlives
  // whatever is logged while the application is destroyed.
  std::vector<std::string> logged;
  const auto keepErrors = [&](LogLevel level, std::string_view text) {
    if (level >= LogLevel::Error) logged.emplace_back(text);
  };
  const app::Application application({.log = keepErrors});
  std::vector<std::string> problems = Slot<ContentCheck>().Run();
  // Loading logs much of what the check reports with a better place, so the log counts only when it alone has news.
  if (problems.empty()) problems = logged;
  for (const std::string& problem : problems) std::cerr << problem << '\n';
  fmt::print("{} problems in the content\n", problems.size());
  return problems.empty() ? EXIT_SUCCESS : EXIT_FAILURE;
}

int Play(app::Settings settings) {
  // Filled in only for playing, so the content check works without a home folder and keeps its
  // storage in memory.
  if (settings.dataFolder.empty()) settings.dataFolder = DefaultDataFolder();
  if (settings.development) settings.log = [](LogLevel, std::string_view text) { std::cerr << text << '\n'; };
  app::Application application(settings);
  // Made after the application, and therefore closed before the application's slots go.
  Window window("Curavale");
  // The slot belongs to the application, so it can be filled only once that exists; it is done
  // before the first scene is asked for.
  Slot<MediaDevices>() = {OpenSoundDevice(), OpenSoundReader, OpenVideoDecoder};
  application.Start();
  World& world = Slot<World>();
  while (!world.IsQuitRequested()) world.RunFrame(window.WaitForNextFrame());
  if (application.Quit()) return EXIT_SUCCESS;
  std::cerr << fmt::format("The latest progress could not be saved in {}.\n", settings.dataFolder);
  return EXIT_FAILURE;
}

}  // namespace

int main(int argc, char** argv) try {
  app::Settings settings;
  bool checkContent = false;
  CLI::App options("Curavale, a hospital-management game.", "curavale");
  options.set_version_flag("--version", fmt::format("Curavale {}", ApplicationVersion()));
  options.add_option("--data-dir", settings.dataFolder, "Where the game is saved (default: $XDG_DATA_HOME/curavale)");
  options.add_flag("--dev", settings.development, "Log to standard error and allow the debug menu");
  options.add_flag("--check-content", checkContent, "Load every scene, template and table, and report what is wrong");
  // Returns from main here for --help, --version or a bad option, before any application is made.
  CLI11_PARSE(options, argc, argv);
  return checkContent ? CheckContent() : Play(settings);
} catch (const std::exception& exception) {
  std::cerr << exception.what() << '\n';
  return EXIT_FAILURE;
}
