#pragma once

#include "game/content_data/rows/mission_fields.h"
#include "game/prelude.h"

namespace game {

// A story mission.
struct MissionDataEntry : ObjectiveFields, StaffRequirementFields, MissionRewardFields {
  std::string entryid;
  std::string missiontitle;
  std::string missiondescription;
  std::string successsubtitle;
  std::string successdescription;
  std::string successtitle;
  bool appearsinlist = false;  // Otherwise it runs hidden.
  bool hasaward = false;
  GroupType grouptype{};
  int priority = 0;  // Lower comes first in the list.
  std::vector<std::string> narrativeids;
  std::vector<std::string> endnarrativeids;
  int repeatetimes = 0;
  int daystorepeat = 0;
  std::string conditionid;
  std::vector<std::string> missionstokillonstart;
  std::vector<std::string> missionstokillonfinish;
  bool congrat = false;
  bool forcenarrative = false;  // The end narratives play at the next start if they were missed.
  std::vector<std::string> godvoiceids;
  std::vector<int> targethospitalroom;  // The camera goes to the first room number above 0.
  bool shownarrativeonce = false;
  MissionGraphic missiongraphic{};
  int difficulty = 0;
  bool ignorecontainer = false;
  std::string endnarrativesnippetid;
  int playerlevelrequired = 0;
  std::string eventtrackingid;
  std::string availableinhospitalid;

  void Describe(Fields& fields);
};

// The tests that must all hold before a mission activates. Lists of ids end at "NONE".
struct ConditionDataEntry {
  std::string entryid;
  std::vector<std::string> conditionfamily;  // ObjectiveFamily names; the next three arrays are parallel to it.
  std::vector<std::string> conditionid;
  std::vector<std::string> conditiondirection;
  std::vector<int> conditionamount;
  std::vector<std::string> missionidssucceed;
  std::vector<std::string> missionidsinprogress;
  int mainnarrativethread = 0;  // The story must have reached this index.
  int containerepisode = 0;     // 0 or less: none.

  void Describe(Fields& fields);
};

// A range of episodes, both ends included.
struct MissionSeasonsEntry {
  std::string entryid;
  std::string title;
  int minimumepisodenumber = 0;
  int maximumepisodenumber = 0;
  std::string episodetitlelocbase;  // Completed with the episode number in two digits.
  std::string imgpathmissionsbanner;
  std::string imgpathmissionsbackground;
  std::string imgpathseasoncompletebanner;

  void Describe(Fields& fields);
};

// The interface elements highlighted one after another to lead the player through a mission.
struct MissionsHighlightDataEntry {
  bool enabled = false;
  std::string missionid;
  std::vector<std::string> highlightsequence;  // The next four arrays are parallel to it.
  std::vector<std::string> specialtarget;
  std::vector<std::string> waittarget;
  std::vector<std::string> specialhighlightcase;
  std::vector<std::string> missionstatusrequired;
  std::vector<std::string> onscenefocus;  // Of this and the following arrays only the first element counts.
  std::vector<std::string> sceneindexenum;
  std::vector<std::string> onpopupfocus;
  std::vector<std::string> popupsceneindex;

  void Describe(Fields& fields);
};

}  // namespace game
