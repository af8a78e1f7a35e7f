/*
 * Ties the rows of the hospital, logo, world map and perk tables to their columns. Each Describe
 * hands its members to Fields in one list, and the member names serve as the column names.
 */
#include "game/content_data/rows/hospital_rows.h"

namespace game {

void HospitalDataEntry::Describe(Fields& fields) {
  FIELDS(fields, hospitalid, namelocalizedkey, desclocalizedkey, hospitalworldmapimage, iseventhospital, eventid,
         enabled, iconassetname, iconassetbundle, stafftoassign, deptroomtouse, constructionremainingtime,
         departmenttypename, leveltounlock, defaultskinid, missiontounlock, historicorder, narrativeids,
         defaultdimensions);
}

void HospitalLogoDataEntry::Describe(Fields& fields) { FIELDS(fields, logoid, stringvalue); }

void WorldmapUnlockDataEntry::Describe(Fields& fields) { FIELDS(fields, leveltounlock, missiontounlock); }

void PerkEntry::Describe(Fields& fields) {
  // The two arrays count levels differently: at perk level 1 the bonus is perkvalues[0], but the
  // upgrade to level 2 takes upgradingtime[1] seconds.
  FIELDS(fields, departmentperksids, departmenttype, namelocalizedkey, descriptionlocalizedkey, iconassetpath,
         iconassetbundle, perkvalues, upgradingtime, departmentlevelrequirement);
}

}  // namespace game
