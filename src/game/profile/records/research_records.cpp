/*
 * Lists the saved members of research nodes and topics; a node's staff list is padded to three
 * slots on loading.
 */
#include "game/profile/records/research_records.h"

namespace game {

void ProfileResearchNodeData::Describe(Fields& fields) {
  FIELDS(fields, id);
  DescribeStaffSlots(fields, staffIds, kStaffSlots);
  FIELDS(fields, nodeState, lastNodeRewardClaimed);
}

void ProfileResearchTopicData::Describe(Fields& fields) {
  FIELDS(fields, id, currentCompletedPath, treeLevel, state, timesActive, hasBeenReset);
}

}  // namespace game
