#pragma once

#include "support/player.h"

namespace testing_support {

// A saved game from some moment of a play-through.
struct StorySave {
  // Copies it into an empty data folder, and answers the options that go on from there a minute later.
  Player::Options CopyInto(const TempFolder& dataFolder, uint64_t seed = 1) const;

  std::filesystem::path folder;
};

// From now on, keeps in `folder` what quitting would leave just before each guided step, while it shows, and after
// each mission of the story. It takes the player's `afterFrame`.
void KeepStorySaves(Player& player, const std::string& folder);

// Those that were kept there, in the order of play.
std::vector<StorySave> StorySavesIn(const std::string& folder);

}  // namespace testing_support
