/*
 * Ties player levels, ranks and unlocked surgeries to their table columns.
 */
#include "game/content_data/rows/player_level_rows.h"

namespace game {

void PlayerLevelEntry::Describe(Fields& fields) {
  // Requirements are steps, not totals: with 100 for level 2 and 150 for level 3, going from level
  // 1 to 3 takes 250.
  FIELDS(fields, level, levelreputationrequirement, rewardtypes, rewards, refillstaff, surgeryunlocked);
}

void PlayerRankEntry::Describe(Fields& fields) {
  FIELDS(fields, rankid, ranklevelrequirement, ranknamekey, rankassetpath, rankbigassetpath);
}

void PlayerLevelSurgeryEntry::Describe(Fields& fields) { FIELDS(fields, surgeryid, titlekey, imagepath, imagebundle); }

}  // namespace game
