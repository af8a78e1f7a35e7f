#include "game/content_data/rows/achievement_rows.h"

namespace game {

void AchievementEntry::Describe(Fields& fields) {
  FIELDS(fields, achievementid, achievementname, triggermission, description, googleplayid, appleid);
}

void AchievementsInGameEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  FIELDS(fields, achievementid, missionrewardtype, missionrewardamount, countinhospitalid, additionalparams,
         dependsonachievementid, achievementrank, namekey, desckey);
}

void AchievementsInGameIconsEntry::Describe(Fields& fields) { FIELDS(fields, baseachievementid, iconpath, iconbundle); }

void RateUsEntry::Describe(Fields& fields) { FIELDS(fields, rateusconfigurationid, configvalue); }

}  // namespace game
