/*
 * Lists the fields under which research trees, their nodes, the scaling of replayed trees and
 * timed boosts are read from JSON and written back.
 */
#include "game/content_data/rows/research_rows.h"

namespace game {

void ResearchTopicDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, title, playerlevelunlock, departmenttypeunlock, departmentlevelunlock, rootnodeid, endnodeids,
         rewardtypes, rewardamounts);
}

// This Describe hides the inherited one, so without the explicit call the staff requirements would
// be left out.
void ResearchNodesDataEntry::Describe(Fields& fields) {
  StaffRequirementFields::Describe(fields);
  FIELDS(fields, entryid, title, description, nodedependencyid, currencycost, resourceamountrequired, reputationreward,
         boostid, nodebranchconfiguration, topicid);
}

// The token rows, treelevel 9999 and 10000, are read like ordinary ones, so code that walks the
// table must tell them apart.
void TreeLevelScaleDataEntry::Describe(Fields& fields) {
  FIELDS(fields, treelevel, staffenergy, staffskilllevel, currencycost, resourceamountrequired, reputationreward,
         gameboosttype, gameboostpercent, gameboosttime);
}

void GameBoostsDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, name, desc, boosttypedesc, gameboosttype, timespan, effectmultiplier, boosttier);
}

}  // namespace game
