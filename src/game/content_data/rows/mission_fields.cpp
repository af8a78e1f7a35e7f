/*
 * Lists the columns of three field groups that other rows take over by inheritance.
 * MissionDataEntry calls all three functions, so a column added here joins the mission table too.
 */
#include "game/content_data/rows/mission_fields.h"

namespace game {

void ObjectiveFields::Describe(Fields& fields) {
  FIELDS(fields, objectivefamily, objectiveid, objectiveamounttype, objectiveamountdirection, objectiveamount);
}

void StaffRequirementFields::Describe(Fields& fields) {
  FIELDS(fields, staff, staffenergyrequired, staffskillrequired, staffskilllevelrequired);
}

void MissionRewardFields::Describe(Fields& fields) { FIELDS(fields, missionrewardtype, missionrewardamount); }

}  // namespace game
