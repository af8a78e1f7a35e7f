/*
 * Describes the department rows to a Fields object and turns the currency text of a price into an
 * enum value. The staffed logic rows first run the description they share, then add their own
 * members. The other rows name all their members in one list.
 */
#include "game/content_data/rows/department_rows.h"

namespace game {

// Text that matches no CurrencyTypes value falls back to SoftCurrency, so the caller gets a
// currency rather than an error.
CurrencyTypes PriceAmount::CurrencyType() const {
  return EnumFromText<CurrencyTypes>(Currency).value_or(CurrencyTypes::SoftCurrency);
}

void DepartmentDataEntry::Describe(Fields& fields) {
  FIELDS(fields, departmenttype, namelocalizedkey, assetname, onconstructionassetname, assetbundlename, buildingdelay,
         slotsneeded, departmentlogictype, logicentryid, reputationlimits, salepercentages, staffcategory,
         staffenergyconsumption, staffpopulationassetname, staffpopulationassetbundlename, maxminfloor,
         forcetoborderstoconstruct, assetvariations, initiallylocked, defaultskinid);
}

// This is not virtual, so a call through a DepartmentLogicFields reference covers just these four
// members. The derived rows hide it with their own Describe and call it from there.
void DepartmentLogicFields::Describe(Fields& fields) {
  FIELDS(fields, entryid, maxlevel, staffslots, upgradedelayssecs);
}

void PatientGeneratorEntry::Describe(Fields& fields) {
  // The qualified name matters: a plain Describe(fields) would call this same method again without
  // end.
  DepartmentLogicFields::Describe(fields);
  FIELDS(fields, patientlapsesecs, patientcapacity);
}

void CashGeneratorEntry::Describe(Fields& fields) {
  DepartmentLogicFields::Describe(fields);
  FIELDS(fields, patientlapsesecs, cashgenerated, accumulationcycles);
}

void CashLimiterEntry::Describe(Fields& fields) {
  DepartmentLogicFields::Describe(fields);
  FIELDS(fields, patientlapsesecs, bedsamount);
}

void EnergyRegeneratorEntry::Describe(Fields& fields) {
  DepartmentLogicFields::Describe(fields);
  FIELDS(fields, stafflapsesecs);
}

void ContentUnlockerEntry::Describe(Fields& fields) {
  DepartmentLogicFields::Describe(fields);
  FIELDS(fields, alertgenerationlapsesecs, missionwaitlapsesecs);
}

// This row does not derive from DepartmentLogicFields, so it lists its id, top level and delays
// itself. Its delays are whole numbers, and it has no staff slots.
void ResearchDepartmentEntry::Describe(Fields& fields) { FIELDS(fields, entryid, maxlevel, upgradedelayssecs); }

void DepartmentAssetVariationsEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, assetname, maxminfloor, departmentplacetouse);
}

void DepartmentDescriptionEntry::Describe(Fields& fields) {
  FIELDS(fields, departmenttype, departmentname, departmentdescription, stepcount, stepdesckeys, stepimagename,
         stepimagebundle);
}

void DepartmentLogicTypeIconEntry::Describe(Fields& fields) {
  FIELDS(fields, departmentlogictype, iconpath, iconbundle);
}

void DepartmentPrerequisitesEntry::Describe(Fields& fields) {
  FIELDS(fields, prerequisiteid, departmentsrequired, departmentslevelrequired, departmentsamountrequired,
         staffrequired, staffamountrequired);
}

void DepartmentsAvailabilityEntry::Describe(Fields& fields) { FIELDS(fields, departmenttype, availableinhospitalids); }

void PriceAmount::Describe(Fields& fields) { FIELDS(fields, Currency, Price); }

void DepartmentCosts::Describe(Fields& fields) { FIELDS(fields, Upgrades, Perks); }

}  // namespace game
