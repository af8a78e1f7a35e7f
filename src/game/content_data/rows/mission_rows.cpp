#include "game/content_data/rows/mission_rows.h"

#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/rows/event_rows.h"
#include "game/content_data/rows/mission_fields.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/rows/staff_training_event_rows.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/content_data/rows/tutorial_rows.h"

namespace game {

void MissionDataEntry::Describe(Fields& fields) {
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
  FIELDS(fields, entryid, conditionfamily, conditionid, conditiondirection, conditionamount, missionidssucceed,
         missionidsinprogress, mainnarrativethread, containerepisode);
}

void MissionSeasonsEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, title, minimumepisodenumber, maximumepisodenumber, episodetitlelocbase, imgpathmissionsbanner,
         imgpathmissionsbackground, imgpathseasoncompletebanner);
}

void MissionsHighlightDataEntry::Describe(Fields& fields) {
  FIELDS(fields, enabled, missionid, highlightsequence, specialtarget, waittarget, specialhighlightcase,
         missionstatusrequired, onscenefocus, sceneindexenum, onpopupfocus, popupsceneindex);
}

void ObjectiveFields::Describe(Fields& fields) {
  FIELDS(fields, objectivefamily, objectiveid, objectiveamounttype, objectiveamountdirection, objectiveamount);
}

void StaffRequirementFields::Describe(Fields& fields) {
  FIELDS(fields, staff, staffenergyrequired, staffskillrequired, staffskilllevelrequired);
}

void MissionRewardFields::Describe(Fields& fields) { FIELDS(fields, missionrewardtype, missionrewardamount); }

void PassiveMissionEntry::Describe(Fields& fields) {
  StaffRequirementFields::Describe(fields);
  FIELDS(fields, entryid, title, description, claimdescription, departmenttype, mindepartmentlevel, time, rewardstype,
         rewardsamount, startnarrative, endnarrative, conditionid, difficulty, ignorecontainer, endnarrativesnippetid,
         playerlevelrequired, eventtrackingid, availableinhospitalid);
}

void SecondaryMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successsubtitle, successdescription, successtitle,
         difficulty, unlocklevel, dropofflevel, operationid1st, operationid2nd, operationid3rd, briefdescription,
         repeatable, missionidsprecondition, availableinhospitalid, timerminutes);
}

void SecondaryMissionConfigEntry::Describe(Fields& fields) {
  FIELDS(fields, minlevel, operationmissionsamount, managementmissionsamount, passivemissionsamount);
}

void GrindMissionsDataEntry::Describe(Fields& fields) {
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successdescription, successtitle, objectiveid, difficulty,
         operationid1st, operationid2nd, operationid3rd, briefdescription, roomidrequire, availableinhospitalid);
}

void ProgressiveMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missionidrequired, playerlevelrequired, minutestocomplete, availableinhospitalid);
}

void DailyMissionDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, objectiveFamily, objectiveId, objectiveAmountType, objectiveAmountDirection, objectiveAmount,
         objectiveMissionConfigId, missionGraphic, missionTitle, missionDescription, successDescription, difficulty,
         staff, staffEnergyRequired, staffSkillRequired, staffSkillLevelRequired, hospitalId, missionRewardType,
         missionRewardAmount, eventTrackingId, startNarrative, endNarrative);
}

void DailyMissionConfigData::Describe(Fields& fields) {
  FIELDS(fields, minLevelRequired, requiredMission, maxMissionPerDay, refreshMissionsHours);
}

void DisasterDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, duration, reputationthreshold, missionids, rewardtypes, rewardamounts, titlekey, descriptionkey,
         successdescriptionkey, failuredescriptionkey, replaycost, innarrative, outsuccessnarrative,
         outfailurenarrative, availableinhospitalid);
}

void DisasterMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successdescription, successtitle, missiongraphic,
         difficulty, eventtrackingid);
}

void GeneralDisasterDataEntry::Describe(Fields& fields) {
  FIELDS(fields, disastergeneraldataentriesid, intvalue, stringvalue, floatvalue);
}

void EventScheduleDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, startdate, enddate, narrativeids, missionidtostart, abvariant, grantedstaffid);
}

void EventRewardsByTierDataEntry::Describe(Fields& fields) {
  FIELDS(fields, eventid, id, score, titleid, descriptionid, missionrewardtype, missionrewardamount,
         rewardinstanceidonduplicate, rewardhospital);
}

void EventDepartmentDataEntry::Describe(Fields& fields) {
  FIELDS(fields, eventid, departmentId, evonumber, missionstonextevo, releasetime, namelocalizedkey, assetname,
         assetbundlename, buildingdelay, staffpopulationassetname, staffpopulationassetbundlename);
}

void EventMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, eventid, departmentid, releasetime, orderid, entryid, missiontitle, missiondescription,
         successdescription, successsubtitle, successtitle, conditionid, missiongraphic, difficulty, eventtrackingid);
}

void EventConditionDataEntry::Describe(Fields& fields) {
  ConditionDataEntry::Describe(fields);
  FIELDS(fields, conditionhintkey);
}

void StaffTrainingEventDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, enabled, priority, minPlayerLevel, requiredMissions, nextMissionCooldown, duration, titleKey,
         stepIds, introNarrativeIds);
}

void StaffTrainingEventStepDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, staffName, nextMissionCooldown, missionIds);
}

void StaffTrainingEventMissionDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, objectiveFamily, objectiveId, objectiveAmountType, objectiveAmountDirection, objectiveAmount,
         objectiveMissionConfigId, missionGraphic, missionTitle, missionDescription, successDescription, difficulty,
         staff, staffEnergyRequired, staffSkillRequired, staffSkillLevelRequired, hospitalId, missionRewardType,
         missionRewardAmount, eventTrackingId, startNarrative, endNarrative);
}

void NarrativeDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, screentext, narrativecharacters, narrativecharactermood, narrativebackgoundtype,
         narrativescenedirection, audioeventstype);
}

void NarrativeCharactersAssetsEntry::Describe(Fields& fields) {
  FIELDS(fields, narrativecharacters, namelocalizedkey, happymoodasset, normalmoodasset, sadmoodasset, angrymoodasset,
         surprisedmoodasset, darkmoodasset, depressedmoodasset);
}

void GodVoiceDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, voicetext, canbeclosed, godvoiceplacefamily, godvoiceplaceid, godvoiceplacevalue,
         godvoicedirection, offset, scale, forceclosecondition, nextvoiceonclose, fastclose);
}

void VodOdoDataEntry::Describe(Fields& fields) {
  FIELDS(fields, godboxid, missionrequriementid, godboxpath, assetbundlename, godboxlocation, godboxtextkey, isflipped,
         missionstatusrequired, backgroundcolor, isoverlay, availableinhospital, godboxrequirementid, usebiggodbox,
         isEnabled);
}

void TutorialDataEntry::Describe(Fields& fields) { FIELDS(fields, tutorialid, tutorialpath, tutorialtitlekey); }

void FTUEDataEntry::Describe(Fields& fields) {
  FIELDS(fields, stafftoassign, deptroomtouse, constructionremainingtime, departmenttypename);
}

void OperationsMainDataEntry::Describe(Fields& fields) {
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

void EfficiencyDataEntry::Describe(Fields& fields) { FIELDS(fields, efficiencytypes, efficiencyvalue); }

void DifficultyDataEntry::Describe(Fields& fields) {
  FIELDS(fields, difficultylevel, hashints, startlifepoints, interactionarea, difficultynamekey);
}

}  // namespace game
