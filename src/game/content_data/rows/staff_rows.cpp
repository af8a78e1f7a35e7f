/*
 * Lists the JSON fields of staff types and of the settings for their energy, training, transfer
 * and hiring.
 */
#include "game/content_data/rows/staff_rows.h"

namespace game {

void StaffDataEntry::Describe(Fields& fields) {
  FIELDS(fields, stafftypeid, namelocalizedkey, photoassetname, photoassetabpackage, staffcategory, departmenttype,
         efficiency, staffrank, photoalmamaterassetname, photorarityassetname, skill, empathy, dedication, energybase,
         efficiencyiconassetname, efficiencyiconabpackage, staffcollectioniconname, staffcollectioniconabpackage);
}

// Each row is one named setting, so the same float is an amount of energy in one row and a number
// of seconds in another.
void StaffEnergyEntry::Describe(Fields& fields) { FIELDS(fields, energyconfigurationid, energyconfigurationamount); }

// Inserting or moving a row shifts the levels of those after it, whatever their level field says.
void StaffTrainingConfigEntry::Describe(Fields& fields) {
  FIELDS(fields, stafftrainingconfigid, staffrank, trainingitemtypes, level, pointsrequired, boostgiven);
}

void TrainingCardEntry::Describe(Fields& fields) {
  FIELDS(fields, trainingcardid, trainingitemtypes, staffrank, amount, imageasset, imagebundle, duplicateexclusive);
}

void StaffTransferCostEntry::Describe(Fields& fields) { FIELDS(fields, staffrank, softcurrencycost, timeperstaff); }

void HRGeneralDataEntry::Describe(Fields& fields) { FIELDS(fields, hrgeneraldata, hrparams, description); }

}  // namespace game
