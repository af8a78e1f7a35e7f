/*
 * Lists the members of the achievement and rate-us rows for a Fields object, three of the rows
 * through FIELDS and the in-game achievement with each key written out.
 */
#include "game/content_data/rows/achievement_rows.h"

namespace game {

void AchievementEntry::Describe(Fields& fields) {
  FIELDS(fields, achievementid, achievementname, triggermission, description, googleplayid, appleid);
}

// The profile stores these rows under the names below. Tables spell them in lower case, which reads the same.
void AchievementsInGameEntry::Describe(Fields& fields) {
  // The objective members come from the ObjectiveFields base but are added here one by one, since
  // ObjectiveFields::Describe is not called. A member added to that base needs its own line here.
  fields.Add("Achievementid", achievementid);
  fields.Add("MISSIONREWARDTYPE", missionrewardtype);
  fields.Add("Missionrewardamount", missionrewardamount);
  fields.Add("OBJECTIVEFAMILY", objectivefamily);
  fields.Add("Objectiveid", objectiveid);
  fields.Add("OBJECTIVEAMOUNTTYPE", objectiveamounttype);
  fields.Add("OBJECTIVEAMOUNTDIRECTION", objectiveamountdirection);
  fields.Add("Objectiveamount", objectiveamount);
  fields.Add("Countinhospitalid", countinhospitalid);
  fields.Add("Additionalparams", additionalparams);
  fields.Add("Dependsonachievementid", dependsonachievementid);
  fields.Add("ACHIEVEMENTRANK", achievementrank);
  fields.Add("Namekey", namekey);
  fields.Add("Desckey", desckey);
}

void AchievementsInGameIconsEntry::Describe(Fields& fields) { FIELDS(fields, baseachievementid, iconpath, iconbundle); }

void RateUsEntry::Describe(Fields& fields) { FIELDS(fields, rateusconfigurationid, configvalue); }

}  // namespace game
