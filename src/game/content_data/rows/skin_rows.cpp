/*
 * Lists the JSON fields of hospital skins, of their parts, which are separate rows tied to a skin
 * by skinid, of department skins and of seasonal decorations.
 */
#include "game/content_data/rows/skin_rows.h"

namespace game {

void SkinDataEntry::Describe(Fields& fields) {
  FIELDS(fields, skinid, namelocalizedkey, descriptionlocalizedkey, inventorycap, assetpreviewname,
         assetpreviewbundlename, showasavailable, iconname, iconbundle, materialiconpath, materialiconbundle,
         availableinhospitalid, cvduplicationreward);
}

void SkinCompositionEntry::Describe(Fields& fields) {
  FIELDS(fields, id, skinid, skincompositetype, assetname, assetbundlename, hospital, skin);
}

// One row can fit several departments, since departmenttype is a list of names here and not a
// single enum value as in PassiveMissionEntry.
void SkinDepartmentEntry::Describe(Fields& fields) {
  FIELDS(fields, departmentskinid, departmenttype, skinprefix, namelocalizedkey, descriptionlocalizedkey, assetname,
         assetbundlename, imageassetname, imageassetbundlename, iconassetname, iconassetbundlename, assetvariations,
         showasavailable, departmentskincategory, materialiconpath, materialiconbundle, shortnamelocalizedkey);
}

// Element 2 of an asset array belongs with element 2 of the bundle array after it, so the two must
// grow together. No bundle array follows materialchangetargetids.
void SeasonalDecorationsEntry::Describe(Fields& fields) {
  FIELDS(fields, eventdecorationid, eventstartdate, eventenddate, pathtoresourceassets, cameraeffectsnameassetname,
         cameraeffectsassetbundle, environmentdecorationassetnames, environmentdecorationassetbundles,
         hospitaltiledecorationassetnames, hospitaltiledecorationassetbundles, roofdecorationassetnames,
         roofdecorationassetbundles, departmentcoverdecorationassetname, departmentcoverdecorationassetbundle,
         materialchangesourceids, materialchangesourcebundle, materialchangetargetids);
}

}  // namespace game
