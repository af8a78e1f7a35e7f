#pragma once

#include "game/content_data/rows/surgery_enums.h"
#include "game/prelude.h"

namespace game {

// One operation: a part of a surgery, made of blocks.
struct OperationsMainDataEntry {
  std::string entryid;
  std::string description;
  int difficulty = 0;
  std::string operationtypes;
  std::vector<std::string> opblocks;
  std::vector<std::string> entercameratype;  // Per block, a SurgeryMoveType name.
  std::vector<std::string> exitcameratype;
  int time = 0;
  std::string brieftitle;
  std::string briefdescription;
  std::string briefimagepath;
  std::string briefimageassetbundle;

  void Describe(Fields& fields);
};

// One block of wounds.
struct OperationsOpblocksDataEntry {
  std::string entryid;
  std::string description;
  std::string assetname;
  std::string assetbundlename;
  int partime = 0;
  std::string startmessageid;
  std::string endmessageid;
  std::vector<std::string> specialmessages;
  std::vector<std::string> specialmessagesdescription;
  std::string qteid;  // "None" for no quick-time event.
  int steptoshowqte = 0;

  void Describe(Fields& fields);
};

// A surgery of the free-play menu.
struct OperationsGrindingDataEntry {
  std::string entryid;
  std::string description;
  OperationTypes operationtypes{};
  int difficulty = 0;  // Its tier.
  std::vector<std::string> briefdescription;
  std::vector<std::string> opentriesid;

  void Describe(Fields& fields);
};

// The operations of a surgery mission, and the content that it unlocks as four parallel arrays.
struct OperationsForMissionDataEntry {
  std::string missionentryid;
  std::string description;
  std::vector<std::string> briefdescription;
  std::vector<std::string> opentriesid;
  std::vector<std::string> unlockedcontentimgpath;
  std::vector<std::string> unlockedcontentimgbundle;
  std::vector<std::string> unlockedcontentdesckey;
  std::vector<std::string> unlockedcontenttype;

  void Describe(Fields& fields);
};

// A quick-time event: elements played one after another.
struct QteDataEntry {
  std::string entryid;
  std::vector<std::string> qteelements;
  std::string startmessage;

  void Describe(Fields& fields);
};

// The template of one element of a quick-time event.
struct QteElementsDataEntry {
  std::string entryid;
  std::string assetname;
  std::string assetbundlename;

  void Describe(Fields& fields);
};

// A timing shared by the quick-time events.
struct QteConfigEntry {
  std::string entryid;
  float configvalue = 0;

  void Describe(Fields& fields);
};

// Something said during a surgery.
struct SurgeryMessageCommonEntry {
  std::string messageid;
  std::string messagedialogkey;
  std::string charactericonname;
  std::string charactericonabundle;
  float messageactivetime = 0;  // Seconds.

  void Describe(Fields& fields);
};

// The reference time of a tool action.
struct EfficiencyDataEntry {
  EfficiencyTypes efficiencytypes{};
  float efficiencyvalue = 0;

  void Describe(Fields& fields);
};

// A difficulty level of the surgeries.
struct DifficultyDataEntry {
  int difficultylevel = 0;
  bool hashints = false;
  int startlifepoints = 0;
  int interactionarea = 0;
  std::string difficultynamekey;

  void Describe(Fields& fields);
};

}  // namespace game
