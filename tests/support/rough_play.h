#pragma once

// What the endurance tests share. They run briefly by default; tools/soak sets these variables to run them at length.

#include "support/director.h"
#include "support/story_saves.h"

namespace testing_support {

inline int Setting(const char* name, int usual) {
  const char* text = std::getenv(name);
  return text ? std::stoi(text) : usual;
}

inline uint64_t Seed() { return Setting("CURAVALE_SEED", 1); }

// The saves that the campaign left in CURAVALE_SAVES; without that, the first missions are played into `spare`.
inline std::vector<StorySave> StorySaves(const TempFolder& spare) {
  if (const char* folder = std::getenv("CURAVALE_SAVES")) return StorySavesIn(folder);
  Player player;
  KeepStorySaves(player, spare.Path());
  AnswerFirstQuestions(player);
  Director(player).PlayThrough("MI002");
  return StorySavesIn(spare.Path());
}

}  // namespace testing_support
