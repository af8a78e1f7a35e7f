#pragma once

#include "game/content_data/rows/vod_odo_id.h"
#include "game/prelude.h"

namespace game {

// A hint bubble stands over a room or over an interface element.
NAMED_ENUM(GodVoicePlaceFamily, Departments, Menus);
// The side of a hint bubble's arrow.
NAMED_ENUM(GodVoiceDirection, Up, Down, Right, Left);
// What closes a hint bubble besides its button.
NAMED_ENUM(ForceCloseCondition, NONE, StartConstruct);

// A hint bubble shown while a mission runs.
struct GodVoiceDataEntry {
  std::string entryid;
  std::string voicetext;
  bool canbeclosed = false;
  GodVoicePlaceFamily godvoiceplacefamily{};
  std::string godvoiceplaceid;  // The interface element.
  int godvoiceplacevalue = 0;   // The room number.
  GodVoiceDirection godvoicedirection{};
  std::vector<float> offset;
  std::vector<float> scale;
  ForceCloseCondition forceclosecondition{};
  std::string nextvoiceonclose;
  bool fastclose = false;

  void Describe(Fields& fields);
};

// One step of the guided tutorial.
struct VodOdoDataEntry {
  VodOdoID godboxid{};
  std::vector<std::string> missionrequriementid;  // Ends at "None".
  std::string godboxpath;
  std::string assetbundlename;
  int godboxlocation = 0;
  std::string godboxtextkey;  // "NONE" for no dialog.
  bool isflipped = false;
  std::vector<std::string> missionstatusrequired;  // Per required mission; "Any" or empty for any state.
  std::string backgroundcolor;
  bool isoverlay = false;
  std::string availableinhospital;               // "NONE" for any.
  std::vector<std::string> godboxrequirementid;  // Steps that must have been seen.
  bool usebiggodbox = false;
  bool isEnabled = false;

  void Describe(Fields& fields);
};

// The help page of a screen.
struct TutorialDataEntry {
  TutorialId tutorialid{};
  std::string tutorialpath;
  std::string tutorialtitlekey;

  void Describe(Fields& fields);
};

// A first-time configuration. A new hospital takes its rooms and staff from its own row instead.
struct FTUEDataEntry {
  std::vector<std::string> stafftoassign;
  std::vector<int> deptroomtouse;
  std::vector<float> constructionremainingtime;
  std::vector<std::string> departmenttypename;

  void Describe(Fields& fields);
};

}  // namespace game
