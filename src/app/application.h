#pragma once

#include "engine/base/date_time.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace app {

// How one run of the game is set up.
struct Settings {
  std::string dataFolder;  // Empty keeps everything in memory.
  bool development = false;
  // Receives the whole log, whatever the configuration.
  std::function<void(engine::LogLevel, std::string_view)> log;
  // For a run that can be repeated exactly.
  std::optional<uint64_t> seed;
  std::optional<engine::DateTime> simulatedTime;
};

// One run of the game: the engine, the local providers and the game's components, put together. It has no window of
// its own. Throws std::runtime_error, with a sentence for the player, if the content or the data folder is unusable.
class Application {
 public:
  explicit Application(const Settings& settings);

  // Asks for the first scene.
  void Start();
  // Lets the game save, and writes the storage; false if that failed. Destroying the application without this is like
  // killing the process.
  bool Quit();

 private:
  engine::Slots _slots;
};

}  // namespace app
