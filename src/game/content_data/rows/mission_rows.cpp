/*
 * Ties missions, their conditions, seasons and highlight sequences to their table columns. A
 * mission row is flat: the columns of its three base structs stand beside its own.
 */
#include "game/content_data/rows/mission_rows.h"

#include "game/app_core/scenes/scene_model.h"

namespace game {

void MissionDataEntry::Describe(Fields& fields) {
  // The base names are required, because this Describe hides the inherited ones and an unqualified
  // call would call itself without end.
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successsubtitle, successdescription, successtitle,
         appearsinlist, hasaward, grouptype, priority, narrativeids, endnarrativeids, repeatetimes, daystorepeat,
         conditionid, missionstokillonstart, missionstokillonfinish, congrat, forcenarrative, godvoiceids,
         targethospitalroom, shownarrativeonce, missiongraphic, difficulty, ignorecontainer, endnarrativesnippetid,
         playerlevelrequired, eventtrackingid, availableinhospitalid);
}

void ConditionDataEntry::Describe(Fields& fields) {
  // Equal indexes of the four condition arrays form one test: Over at index 0 with an amount of 3
  // there asks for at least 3.
  FIELDS(fields, entryid, conditionfamily, conditionid, conditiondirection, conditionamount, missionidssucceed,
         missionidsinprogress, mainnarrativethread, containerepisode);
}

void MissionSeasonsEntry::Describe(Fields& fields) {
  // Both ends count, so a season from 11 to 20 holds ten episodes.
  FIELDS(fields, entryid, title, minimumepisodenumber, maximumepisodenumber, episodetitlelocbase, imgpathmissionsbanner,
         imgpathmissionsbackground, imgpathseasoncompletebanner);
}

void MissionsHighlightDataEntry::Describe(Fields& fields) {
  FIELDS(fields, enabled, missionid, highlightsequence, specialtarget, waittarget, specialhighlightcase,
         missionstatusrequired, onscenefocus, sceneindexenum, onpopupfocus, popupsceneindex);
}

}  // namespace game
