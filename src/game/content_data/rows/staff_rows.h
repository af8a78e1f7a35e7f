#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/prelude.h"

namespace game {

// A staff type. Its id is also the backend item that grants it.
struct StaffDataEntry {
  std::string stafftypeid;
  std::string namelocalizedkey;
  std::string photoassetname;
  std::string photoassetabpackage;
  StaffCategory staffcategory{};
  DepartmentType departmenttype{};
  float efficiency = 0;
  StaffRank staffrank{};
  std::string photoalmamaterassetname;
  std::string photorarityassetname;
  float skill = 0;  // Starting training points, as are the next two.
  float empathy = 0;
  float dedication = 0;
  float energybase = 0;
  std::string efficiencyiconassetname;
  std::string efficiencyiconabpackage;
  std::string staffcollectioniconname;
  std::string staffcollectioniconabpackage;

  void Describe(Fields& fields);
};

// A setting of resting staff: "EnergyToRestoreOnCycle" or "EnergyRestoreCycleSecs".
struct StaffEnergyEntry {
  std::string energyconfigurationid;
  float energyconfigurationamount = 0;

  void Describe(Fields& fields);
};

// One training level of one stat for one rank. Its position in the table, not `level`, gives the level.
struct StaffTrainingConfigEntry {
  std::string stafftrainingconfigid;
  StaffRank staffrank{};
  TrainingItemTypes trainingitemtypes{};
  int level = 0;
  int pointsrequired = 0;
  float boostgiven = 0;

  void Describe(Fields& fields);
};

// A number of training cards for one stat.
struct TrainingCardEntry {
  std::string trainingcardid;
  TrainingItemTypes trainingitemtypes{};
  StaffRank staffrank{};
  int amount = 0;
  std::string imageasset;
  std::string imagebundle;
  bool duplicateexclusive = false;

  void Describe(Fields& fields);
};

// What moving one staff member of a rank to another hospital takes.
struct StaffTransferCostEntry {
  StaffRank staffrank{};
  int softcurrencycost = 0;
  int timeperstaff = 0;  // Minutes.

  void Describe(Fields& fields);
};

// A hiring setting. The first parameter of "HROpen" is the mission that opens hiring.
struct HRGeneralDataEntry {
  std::string hrgeneraldata;
  std::vector<std::string> hrparams;
  std::string description;

  void Describe(Fields& fields);
};

}  // namespace game
