#pragma once

#include "game/prelude.h"

namespace game {

// The parts of a hospital that a skin dresses.
NAMED_ENUM(SkinCompositeType, ROOF, WALL, FACADE, ENVIRONMENT, SKY, VENDINGMACHINE, BILLBOARD, UNDERGROUND_LEFT,
           UNDERGROUND_RIGHT);
// The tabs of the department skins.
NAMED_ENUM(DepartmentSkinCategory, PATIENTS, CASH_GENERATOR, CASH_LIMITER);

// A hospital skin.
struct SkinDataEntry {
  std::string skinid;
  std::string namelocalizedkey;
  std::string descriptionlocalizedkey;
  int inventorycap = 0;
  std::string assetpreviewname;
  std::string assetpreviewbundlename;
  bool showasavailable = false;
  std::string iconname;
  std::string iconbundle;
  std::string materialiconpath;
  std::string materialiconbundle;
  std::string availableinhospitalid;
  int cvduplicationreward = 0;  // Paid instead of a skin that is already owned.

  void Describe(Fields& fields);
};

// One part of a hospital skin.
struct SkinCompositionEntry {
  std::string id;
  std::string skinid;
  SkinCompositeType skincompositetype{};
  std::string assetname;
  std::string assetbundlename;
  std::string hospital;
  std::string skin;

  void Describe(Fields& fields);
};

// A department skin.
struct SkinDepartmentEntry {
  std::string departmentskinid;
  std::vector<std::string> departmenttype;  // The DepartmentType names that it fits.
  std::string skinprefix;
  std::string namelocalizedkey;
  std::string descriptionlocalizedkey;
  std::string assetname;
  std::string assetbundlename;
  std::string imageassetname;
  std::string imageassetbundlename;
  std::string iconassetname;
  std::string iconassetbundlename;
  std::string assetvariations;
  bool showasavailable = false;
  DepartmentSkinCategory departmentskincategory{};
  std::string materialiconpath;
  std::string materialiconbundle;
  std::string shortnamelocalizedkey;

  void Describe(Fields& fields);
};

// The decorations of a season. Each array of assets is followed by the parallel array of their bundles.
struct SeasonalDecorationsEntry {
  std::string eventdecorationid;
  std::string eventstartdate;
  std::string eventenddate;
  std::string pathtoresourceassets;
  std::string cameraeffectsnameassetname;
  std::string cameraeffectsassetbundle;
  std::vector<std::string> environmentdecorationassetnames;
  std::vector<std::string> environmentdecorationassetbundles;
  std::vector<std::string> hospitaltiledecorationassetnames;
  std::vector<std::string> hospitaltiledecorationassetbundles;
  std::vector<std::string> roofdecorationassetnames;
  std::vector<std::string> roofdecorationassetbundles;
  std::vector<std::string> departmentcoverdecorationassetname;
  std::vector<std::string> departmentcoverdecorationassetbundle;
  std::vector<std::string> materialchangesourceids;
  std::vector<std::string> materialchangesourcebundle;
  std::vector<std::string> materialchangetargetids;

  void Describe(Fields& fields);
};

}  // namespace game
