#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/prelude.h"

namespace game {

// A kind of room: its place on the grid, its assets and its construction times.
struct DepartmentDataEntry {
  DepartmentType departmenttype{};
  std::string namelocalizedkey;
  std::string assetname;
  std::string onconstructionassetname;  // Built in, or "missingAsset".
  std::string assetbundlename;
  std::vector<float> buildingdelay;  // Seconds for the n-th room at index n - 1; further rooms use the last.
  int slotsneeded = 0;
  DepartmentLogicType departmentlogictype{};
  std::string logicentryid;           // A row of the table of `departmentlogictype`.
  std::vector<int> reputationlimits;  // Player level for the n-th room; its length caps the rooms of this kind.
  std::vector<float> salepercentages;
  StaffCategory staffcategory{};
  std::vector<float> staffenergyconsumption;  // Per cycle, by level.
  std::vector<std::string> staffpopulationassetname;
  std::string staffpopulationassetbundlename;
  std::vector<int> maxminfloor;              // Highest floor, then lowest.
  bool forcetoborderstoconstruct = false;    // A wide room starts only at a multiple of its width.
  std::vector<std::string> assetvariations;  // Ends at "NONE".
  bool initiallylocked = false;
  std::string defaultskinid;

  void Describe(Fields& fields);
};

// What the rows of the staffed logic kinds share. Arrays hold one value per level, level 1 first.
struct DepartmentLogicFields {
  std::string entryid;
  int maxlevel = 0;
  std::vector<int> staffslots;
  std::vector<float> upgradedelayssecs;  // The upgrade that leaves the level.

  void Describe(Fields& fields);
};

// The levels of a room that brings in patients.
struct PatientGeneratorEntry : DepartmentLogicFields {
  std::vector<float> patientlapsesecs;
  std::vector<int> patientcapacity;

  void Describe(Fields& fields);
};

// The levels of a room that earns cash.
struct CashGeneratorEntry : DepartmentLogicFields {
  std::vector<float> patientlapsesecs;
  int cashgenerated = 0;                // Per cycle, at every level.
  std::vector<int> accumulationcycles;  // Cycles before the room must be collected.

  void Describe(Fields& fields);
};

// The levels of a ward.
struct CashLimiterEntry : DepartmentLogicFields {
  std::vector<float> patientlapsesecs;
  std::vector<int> bedsamount;

  void Describe(Fields& fields);
};

// The levels of a break room.
struct EnergyRegeneratorEntry : DepartmentLogicFields {
  std::vector<float> stafflapsesecs;

  void Describe(Fields& fields);
};

// The levels of a room that offers grind missions.
struct ContentUnlockerEntry : DepartmentLogicFields {
  std::vector<float> alertgenerationlapsesecs;
  std::vector<float> missionwaitlapsesecs;

  void Describe(Fields& fields);
};

// The levels of a research room, whose staff slots come from the running node.
struct ResearchDepartmentEntry {
  std::string entryid;
  int maxlevel = 0;
  std::vector<int> upgradedelayssecs;

  void Describe(Fields& fields);
};

// Another look for a room on certain floors and columns.
struct DepartmentAssetVariationsEntry {
  std::string entryid;
  std::string assetname;
  std::vector<int> maxminfloor;
  DepartmentPlaceToUse departmentplacetouse{};

  void Describe(Fields& fields);
};

// The texts and how-it-works steps of a kind of room.
struct DepartmentDescriptionEntry {
  DepartmentType departmenttype{};
  std::string departmentname;
  std::string departmentdescription;
  int stepcount = 0;
  std::vector<std::string> stepdesckeys;
  std::vector<std::string> stepimagename;
  std::string stepimagebundle;

  void Describe(Fields& fields);
};

// The icon of a logic kind.
struct DepartmentLogicTypeIconEntry {
  DepartmentLogicType departmentlogictype{};
  std::string iconpath;
  std::string iconbundle;

  void Describe(Fields& fields);
};

// What a hospital must have before it builds the n-th room of a kind.
struct DepartmentPrerequisitesEntry {
  std::string prerequisiteid;                    // Such as "WARD_INSTANCE_02".
  std::vector<std::string> departmentsrequired;  // Ends at "NONE".
  std::vector<int> departmentslevelrequired;     // At 0 or less the amount counts instead.
  std::vector<int> departmentsamountrequired;
  std::vector<std::string> staffrequired;  // Ends at "NONE".
  std::vector<int> staffamountrequired;

  void Describe(Fields& fields);
};

// The hospitals in which a kind of room can be built.
struct DepartmentsAvailabilityEntry {
  DepartmentType departmenttype{};
  std::vector<std::string> availableinhospitalids;

  void Describe(Fields& fields);
};

// A price in one currency.
struct PriceAmount {
  std::string Currency;
  int Price = 0;

  // The currency that `Currency` names.
  CurrencyTypes CurrencyType() const;
  void Describe(Fields& fields);
};

// The price of each upgrade and each perk level of one department item of the catalogue.
struct DepartmentCosts {
  std::vector<PriceAmount> Upgrades;
  std::vector<PriceAmount> Perks;

  void Describe(Fields& fields);
};

}  // namespace game
