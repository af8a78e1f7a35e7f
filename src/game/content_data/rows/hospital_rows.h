#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/prelude.h"

namespace game {

// A hospital: how it is unlocked and what it starts with. The table's first row is the default hospital.
struct HospitalDataEntry {
  std::string hospitalid;
  std::string namelocalizedkey;
  std::string desclocalizedkey;
  std::string hospitalworldmapimage;
  bool iseventhospital = false;
  std::string eventid;  // Rewritten when the looped event schedule is built.
  bool enabled = false;
  std::string iconassetname;
  std::string iconassetbundle;
  std::vector<std::string> stafftoassign;  // This and the next three arrays are parallel.
  std::vector<int> deptroomtouse;
  std::vector<int> constructionremainingtime;
  std::vector<std::string> departmenttypename;
  int leveltounlock = 0;
  std::string defaultskinid;
  std::string missiontounlock;
  int historicorder = 0;
  std::vector<std::string> narrativeids;
  std::vector<int> defaultdimensions;  // Slots in all, then slots per floor.

  void Describe(Fields& fields);
};

// A logo that the player may choose.
struct HospitalLogoDataEntry {
  std::string logoid;
  std::string stringvalue;  // A built-in picture.

  void Describe(Fields& fields);
};

// What opens the world map.
struct WorldmapUnlockDataEntry {
  int leveltounlock = 0;        // Negative for no level.
  std::string missiontounlock;  // "NONE" for no mission.

  void Describe(Fields& fields);
};

// The perk that a kind of department carries.
struct PerkEntry {
  GamePerks departmentperksids{};
  DepartmentType departmenttype{};
  std::string namelocalizedkey;
  std::string descriptionlocalizedkey;
  std::string iconassetpath;
  std::string iconassetbundle;
  std::vector<float> perkvalues;   // The bonus of perk level L at index L - 1.
  std::vector<int> upgradingtime;  // Seconds from perk level L at index L.
  std::vector<int> departmentlevelrequirement;

  void Describe(Fields& fields);
};

}  // namespace game
