/*
 * Lists the members of the surgery rows for Fields, in the order in which the header declares
 * them. A member missing from its FIELDS list stays unknown to Fields, so a new column needs both
 * a struct member and a name here.
 */
#include "game/content_data/rows/surgery_rows.h"

namespace game {

void OperationsMainDataEntry::Describe(Fields& fields) {
  // operationtypes is plain text in this row, while the grinding row holds an OperationTypes
  // value. entercameratype follows opblocks by position, so both must keep the same order.
  FIELDS(fields, entryid, description, difficulty, operationtypes, opblocks, entercameratype, exitcameratype, time,
         brieftitle, briefdescription, briefimagepath, briefimageassetbundle);
}

void OperationsOpblocksDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, description, assetname, assetbundlename, partime, startmessageid, endmessageid,
         specialmessages, specialmessagesdescription, qteid, steptoshowqte);
}

void OperationsGrindingDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, description, operationtypes, difficulty, briefdescription, opentriesid);
}

void OperationsForMissionDataEntry::Describe(Fields& fields) {
  FIELDS(fields, missionentryid, description, briefdescription, opentriesid, unlockedcontentimgpath,
         unlockedcontentimgbundle, unlockedcontentdesckey, unlockedcontenttype);
}

void QteDataEntry::Describe(Fields& fields) { FIELDS(fields, entryid, qteelements, startmessage); }

void QteElementsDataEntry::Describe(Fields& fields) { FIELDS(fields, entryid, assetname, assetbundlename); }

void QteConfigEntry::Describe(Fields& fields) { FIELDS(fields, entryid, configvalue); }

void SurgeryMessageCommonEntry::Describe(Fields& fields) {
  FIELDS(fields, messageid, messagedialogkey, charactericonname, charactericonabundle, messageactivetime);
}

// DataManager's EfficiencyConfigurationData maps an action straight to its float, so two rows with
// the same efficiencytypes cannot both be kept there.
void EfficiencyDataEntry::Describe(Fields& fields) { FIELDS(fields, efficiencytypes, efficiencyvalue); }

void DifficultyDataEntry::Describe(Fields& fields) {
  FIELDS(fields, difficultylevel, hashints, startlifepoints, interactionarea, difficultynamekey);
}

}  // namespace game
