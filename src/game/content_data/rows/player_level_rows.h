#pragma once

#include "game/prelude.h"

namespace game {

// A player level and the rewards for reaching it.
struct PlayerLevelEntry {
  int level = 0;
  int levelreputationrequirement = 0;  // From the level below.
  std::vector<std::string> rewardtypes;
  std::vector<std::string> rewards;
  bool refillstaff = false;
  std::string surgeryunlocked;

  void Describe(Fields& fields);
};

// A rank and the player level from which it applies.
struct PlayerRankEntry {
  int rankid = 0;
  int ranklevelrequirement = 0;
  std::string ranknamekey;
  std::string rankassetpath;
  std::string rankbigassetpath;

  void Describe(Fields& fields);
};

// A surgery that the rank-up screen shows as unlocked.
struct PlayerLevelSurgeryEntry {
  std::string surgeryid;
  std::string titlekey;
  std::string imagepath;
  std::string imagebundle;

  void Describe(Fields& fields);
};

// A player's rank id and level.
struct PlayerRankAndLevel {
  int Level = 1;
  int Rank = 1;

  void Clear() { *this = {}; }
  void Describe(Fields& fields) { FIELDS(fields, Level, Rank); }
};

}  // namespace game
