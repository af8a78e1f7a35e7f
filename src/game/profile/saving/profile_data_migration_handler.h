#pragma once

#include "engine/base/version.h"
#include "game/prelude.h"

namespace game {

// Moves the data of older versions into the current members of the live profile.
class ProfileDataMigrationHandler {
 public:
  static void RunMigrations();

  // The first and the last step run at every load and only fill in what is missing.
  static void GlobalMigration();
  static void RunPostMigration();
  // Each of these runs only for data older than its version, which it then stamps on the data.
  static void RunMigration1_22_4();
  static void RunMigration1_22_6();
  static void RunMigration1_26_0();
  static void RunMigration1_27_3();

  // Data without a version, or with one that cannot be read, counts as current.
  static Version ProfileDataVersion();
  static Version CurrentGameVersion();
  // Whether the running game is newer than the version.
  static bool CanRunMigration(const Version& version);
  static bool CanRunMigration(std::string_view version);
};

}  // namespace game
