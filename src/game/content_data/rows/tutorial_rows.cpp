/*
 * Lists the members of the hint bubble, tutorial and first-time rows for Fields, in the order of
 * the header.
 */
#include "game/content_data/rows/tutorial_rows.h"

namespace game {

void GodVoiceDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, voicetext, canbeclosed, godvoiceplacefamily, godvoiceplaceid, godvoiceplacevalue,
         godvoicedirection, offset, scale, forceclosecondition, nextvoiceonclose, fastclose);
}

void VodOdoDataEntry::Describe(Fields& fields) {
  // The odd spelling of missionrequriementid is the member's own, so a rename must change both
  // places. missionstatusrequired follows that list by position.
  FIELDS(fields, godboxid, missionrequriementid, godboxpath, assetbundlename, godboxlocation, godboxtextkey, isflipped,
         missionstatusrequired, backgroundcolor, isoverlay, availableinhospital, godboxrequirementid, usebiggodbox,
         isEnabled);
}

void TutorialDataEntry::Describe(Fields& fields) { FIELDS(fields, tutorialid, tutorialpath, tutorialtitlekey); }

void FTUEDataEntry::Describe(Fields& fields) {
  FIELDS(fields, stafftoassign, deptroomtouse, constructionremainingtime, departmenttypename);
}

}  // namespace game
