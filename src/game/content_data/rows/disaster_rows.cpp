/*
 * Describes disasters, their missions and the settings they share to a Fields object.
 */
#include "game/content_data/rows/disaster_rows.h"

namespace game {

void DisasterDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, duration, reputationthreshold, missionids, rewardtypes, rewardamounts, titlekey, descriptionkey,
         successdescriptionkey, failuredescriptionkey, replaycost, innarrative, outsuccessnarrative,
         outfailurenarrative, availableinhospitalid);
}

void DisasterMissionDataEntry::Describe(Fields& fields) {
  // Each of the three bases describes its own members, and the list below adds only those declared
  // in the mission itself. Without one of these calls, that base's members would be missing from
  // the row.
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successdescription, successtitle, missiongraphic,
         difficulty, eventtrackingid);
}

void GeneralDisasterDataEntry::Describe(Fields& fields) {
  FIELDS(fields, disastergeneraldataentriesid, intvalue, stringvalue, floatvalue);
}

}  // namespace game
