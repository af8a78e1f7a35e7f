#include "game/content_data/rows/hospital_rows.h"

#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/rows/staff_rows.h"

namespace game {

CurrencyTypes PriceAmount::CurrencyType() const {
  return EnumFromText<CurrencyTypes>(Currency).value_or(CurrencyTypes::SoftCurrency);
}

void HospitalDataEntry::Describe(Fields& fields) {
  FIELDS(fields, hospitalid, namelocalizedkey, desclocalizedkey, hospitalworldmapimage, iseventhospital, eventid,
         enabled, iconassetname, iconassetbundle, stafftoassign, deptroomtouse, constructionremainingtime,
         departmenttypename, leveltounlock, defaultskinid, missiontounlock, historicorder, narrativeids,
         defaultdimensions);
}

void HospitalLogoDataEntry::Describe(Fields& fields) { FIELDS(fields, logoid, stringvalue); }

void WorldmapUnlockDataEntry::Describe(Fields& fields) { FIELDS(fields, leveltounlock, missiontounlock); }

void PerkEntry::Describe(Fields& fields) {
  FIELDS(fields, departmentperksids, departmenttype, namelocalizedkey, descriptionlocalizedkey, iconassetpath,
         iconassetbundle, perkvalues, upgradingtime, departmentlevelrequirement);
}

void DepartmentDataEntry::Describe(Fields& fields) {
  FIELDS(fields, departmenttype, namelocalizedkey, assetname, onconstructionassetname, assetbundlename, buildingdelay,
         slotsneeded, departmentlogictype, logicentryid, reputationlimits, salepercentages, staffcategory,
         staffenergyconsumption, staffpopulationassetname, staffpopulationassetbundlename, maxminfloor,
         forcetoborderstoconstruct, assetvariations, initiallylocked, defaultskinid);
}

void DepartmentLogicFields::Describe(Fields& fields) {
  FIELDS(fields, entryid, maxlevel, staffslots, upgradedelayssecs);
}

void PatientGeneratorEntry::Describe(Fields& fields) {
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

void StaffDataEntry::Describe(Fields& fields) {
  FIELDS(fields, stafftypeid, namelocalizedkey, photoassetname, photoassetabpackage, staffcategory, departmenttype,
         efficiency, staffrank, photoalmamaterassetname, photorarityassetname, skill, empathy, dedication, energybase,
         efficiencyiconassetname, efficiencyiconabpackage, staffcollectioniconname, staffcollectioniconabpackage);
}

void StaffEnergyEntry::Describe(Fields& fields) { FIELDS(fields, energyconfigurationid, energyconfigurationamount); }

void StaffTrainingConfigEntry::Describe(Fields& fields) {
  FIELDS(fields, stafftrainingconfigid, staffrank, trainingitemtypes, level, pointsrequired, boostgiven);
}

void TrainingCardEntry::Describe(Fields& fields) {
  FIELDS(fields, trainingcardid, trainingitemtypes, staffrank, amount, imageasset, imagebundle, duplicateexclusive);
}

void StaffTransferCostEntry::Describe(Fields& fields) { FIELDS(fields, staffrank, softcurrencycost, timeperstaff); }

void HRGeneralDataEntry::Describe(Fields& fields) { FIELDS(fields, hrgeneraldata, hrparams, description); }

void SkinDataEntry::Describe(Fields& fields) {
  FIELDS(fields, skinid, namelocalizedkey, descriptionlocalizedkey, inventorycap, assetpreviewname,
         assetpreviewbundlename, showasavailable, iconname, iconbundle, materialiconpath, materialiconbundle,
         availableinhospitalid, cvduplicationreward);
}

void SkinCompositionEntry::Describe(Fields& fields) {
  FIELDS(fields, id, skinid, skincompositetype, assetname, assetbundlename, hospital, skin);
}

void SkinDepartmentEntry::Describe(Fields& fields) {
  FIELDS(fields, departmentskinid, departmenttype, skinprefix, namelocalizedkey, descriptionlocalizedkey, assetname,
         assetbundlename, imageassetname, imageassetbundlename, iconassetname, iconassetbundlename, assetvariations,
         showasavailable, departmentskincategory, materialiconpath, materialiconbundle, shortnamelocalizedkey);
}

void SeasonalDecorationsEntry::Describe(Fields& fields) {
  FIELDS(fields, eventdecorationid, eventstartdate, eventenddate, pathtoresourceassets, cameraeffectsnameassetname,
         cameraeffectsassetbundle, environmentdecorationassetnames, environmentdecorationassetbundles,
         hospitaltiledecorationassetnames, hospitaltiledecorationassetbundles, roofdecorationassetnames,
         roofdecorationassetbundles, departmentcoverdecorationassetname, departmentcoverdecorationassetbundle,
         materialchangesourceids, materialchangesourcebundle, materialchangetargetids);
}

void ResearchTopicDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, title, playerlevelunlock, departmenttypeunlock, departmentlevelunlock, rootnodeid, endnodeids,
         rewardtypes, rewardamounts);
}

void ResearchNodesDataEntry::Describe(Fields& fields) {
  StaffRequirementFields::Describe(fields);
  FIELDS(fields, entryid, title, description, nodedependencyid, currencycost, resourceamountrequired, reputationreward,
         boostid, nodebranchconfiguration, topicid);
}

void TreeLevelScaleDataEntry::Describe(Fields& fields) {
  FIELDS(fields, treelevel, staffenergy, staffskilllevel, currencycost, resourceamountrequired, reputationreward,
         gameboosttype, gameboostpercent, gameboosttime);
}

void GameBoostsDataEntry::Describe(Fields& fields) {
  FIELDS(fields, entryid, name, desc, boosttypedesc, gameboosttype, timespan, effectmultiplier, boosttier);
}

}  // namespace game
