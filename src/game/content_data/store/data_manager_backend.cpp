// The part of the design data that comes from the backend: the remote game data and the catalogue's department items.

#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/names/parser.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/store/table_reading.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// A row whose asset bundle carries this name is left out of the second preload pass below, and
// construction assets are queued under it.
constexpr const char* kBuiltIn = AssetLoaderAsyncOperation::NULL_AB_NAME;
// Stands for "no asset": it is seeded into the set of names already queued, so a row that uses it
// causes no load.
constexpr const char* kMissingAsset = "missingAsset";

// An empty table is logged as a warning and the load goes on, so one missing section of the remote
// data does not stop the others. The key is handed on to IndexRows, here as a pointer to the
// member that identifies a row.
template <class Map, class Row, class Key>
void IndexRemoteRows(Map& map, const RowList<Row>& rows, Key key) {
  if (rows.empty()) GameLog::LogWarning("[DataManager] The remote game data has no " + TypeName(typeid(Row)));
  IndexRows(map, rows, key);
}

// Null if the item lacks the property, or if that is malformed.
template <class Record>
RowPtr<Record> ReadProperty(const Item& item, std::string_view name) {
  const Json& value = item.properties[name];
  try {
    // Only a FormatError is turned into null, so that one malformed item is logged and skipped
    // while its neighbours are still read. Other exceptions pass through to the caller.
    return FromJson<RowPtr<Record>>(value);
  } catch (const FormatError& error) {
    GameTrace::LogError("Coulnd't parse department properties", TypeName(typeid(Record)), value,
                        std::string(error.what()));
    return nullptr;
  }
}

// Tells a price list that is absent from one that is empty.
struct GivenPriceLists {
  void Describe(Fields& fields) { FIELDS(fields, Upgrades, Perks); }

  // Kept as raw Json because IsNull is what tells the two cases apart: a property with "Perks": []
  // counts as given, one with no Perks at all does not.
  Json Upgrades;
  Json Perks;
};

// Adds the costs of each item that gives both price lists, under the item's name. Items without
// the property, or without one of the lists, are passed over without a message here.
void ExtractDepartmentPrices(const std::vector<std::shared_ptr<const Item>>& allDepartmentItems,
                             RowMap<DepartmentCosts>& prices) {
  for (const auto& item : allDepartmentItems) {
    const auto costs = ReadProperty<DepartmentCosts>(*item, "DepartmentCosts");
    if (!costs) continue;
    // The same property is read a second time, since the typed record above no longer shows
    // whether a list was there.
    const auto given = FromJson<GivenPriceLists>(item->properties["DepartmentCosts"]);
    if (given.Upgrades.IsNull() || given.Perks.IsNull()) continue;
    // Add returns false when the name is already taken, which is reported and does not end the
    // loop.
    if (!prices.Add(item->name, costs)) GameTrace::LogError("Duplicate item name entry", item->name);
  }
}

// The row that stands for an unbuilt position of the grid.
RowPtr<DepartmentDataEntry> ControlDepartment(DepartmentType type) {
  // Fields that are not named here keep their defaults. The asset uses the built-in name, so the
  // row points at no separate bundle.
  return std::make_shared<DepartmentDataEntry>(DepartmentDataEntry{
      .departmenttype = type,
      .namelocalizedkey = "missingKey",
      .assetname = "Departments/RoomEmptySpace",
      .onconstructionassetname = kMissingAsset,
      .assetbundlename = kBuiltIn,
      .buildingdelay = {0, 0, 0},
      .slotsneeded = 1,
      .departmentlogictype = DepartmentLogicType::None,
      .logicentryid = "NONE",
      .reputationlimits = {0, 0, 0},
      .salepercentages = {80, 70, 60},
      .staffcategory = StaffCategory::NONE,
      .staffenergyconsumption = {0, 0, 0},
      .staffpopulationassetname = {"NONE"},
      .staffpopulationassetbundlename = kBuiltIn,
      .maxminfloor = {6, 1},
      .assetvariations = {"NONE"},
  });
}

}  // namespace

// VorluConfig is dereferenced at once, so it must be set before this is called. If its GameData is
// null, the error is logged with the bundle version and the tables stay as they were.
void DataManager::LoadDataConfigFromZeltIntoDataManager() {
  const VorluGameConfig& config = *InitializationManager::Instance()->VorluConfig;
  if (config.GameData) return LoadGameData(*config.GameData);
  GameLog::LogErrorFormat("Unable to retrieve valid GameData from ZELT [Using AbVersion: {0}]. GameData is null",
                          config.abVersion);
}

void DataManager::LoadGameData(const JSONGameData::GameData& data) {
  const auto& general = data.generalConfigData;
  for (const auto& row : general.generalEntriesData) {
    // The id arrives as text and must become an enum before it can be a key, so these rows are not
    // indexed through a member pointer like the rest. A row with an unknown name is passed over.
    const auto id = EnumFromName<GeneralDataEntriesId>(row->generaldataentriesid);
    if (id) AddOnce<GeneralDataEntry>(GeneralDataMap, *id, row);
  }
  IndexRemoteRows(HospitalLogoDataMap, general.hospitalLogoEntriesData, &HospitalLogoDataEntry::logoid);
  IndexRemoteRows(DifficultyDataMap, general.difficultyEntriesData, &DifficultyDataEntry::difficultylevel);

  const auto& disasters = data.disasterConfigData;
  IndexRemoteRows(DisasterConfigDataMap, disasters.disasterEntriesData, &DisasterDataEntry::id);
  IndexRemoteRows(DisasterMissionDataMap, disasters.disasterMissionEntriesData, &DisasterMissionDataEntry::entryid);
  IndexRemoteRows(DisasterNarrativeDataMap, disasters.disasterNarrativeEntriesData, &NarrativeDataEntry::entryid);
  IndexRemoteRows(GeneralDisasterConfigDataMap, disasters.generalDisasterEntriesData,
                  &GeneralDisasterDataEntry::disastergeneraldataentriesid);

  IndexRemoteRows(HRGeneralDataMap, data.hrData.hrGeneralData, &HRGeneralDataEntry::hrgeneraldata);
  IndexRemoteRows(SplashScreensDataMap, data.splashScreensData.splashScreensData, &SplashScreensEntry::splashscreenid);
  IndexRemoteRows(ProgressiveMissionsDataMap, data.progressiveMissionsData.progressiveMissionDataEntriesData,
                  &ProgressiveMissionDataEntry::entryid);

  const auto& rewards = data.gachaAndRewardsData;
  IndexRemoteRows(RewardInstancesData, rewards.rewardInstancesEntriesData, &RewardInstancesEntry::rewardid);
  IndexRemoteRows(TrainingConfigData, rewards.trainingCardsEntriesData, &TrainingCardEntry::trainingcardid);
  IndexRemoteRows(GachaItemCollectionData, rewards.gachaItemCollectionEntriesData,
                  &GachaItemCollectionEntry::gachaitemcollectionid);
  IndexRemoteRows(FriendInviteRewardsDataMap, rewards.friendInviteRewardsEntriesData,
                  &FriendInviteRewardsEntry::friendinviterewardsid);

  IndexRemoteRows(SkinDataDataMap, data.skinsData.skinDataEntriesData, &SkinDataEntry::skinid);
  IndexRemoteRows(SkinCompositionDataMap, data.skinsData.skinCompositionEntriesData, &SkinCompositionEntry::id);
  // Groups the compositions by skin for GetSkinCompositeBySkinIdAndType. This has to follow the
  // indexing of SkinCompositionDataMap, because it walks that map and not the received list.
  for (const auto& [id, row] : SkinCompositionDataMap)
    SkinCompositionBySkinIdDataMap.GetOrAdd(row->skinid).push_back(row);
  IndexRemoteRows(SkinDepartmentDataMap, data.skinsData.skinDepartmentEntriesData,
                  &SkinDepartmentEntry::departmentskinid);
  IndexRemoteRows(PerkEntriesDataMap, data.perksData.perkEntriesData, &PerkEntry::departmentperksids);

  const auto& hospitals = data.hospitalsData;
  IndexRemoteRows(HospitalEntriesData, hospitals.hospitalDataEntriesData, &HospitalDataEntry::hospitalid);
  // Only the first row is used. With an empty list the member keeps the value it had.
  if (!hospitals.worldMapUnlockData.empty()) WorldmapUnlockData = hospitals.worldMapUnlockData.front();
  for (const auto& row : hospitals.departmentsAvailabilityData) {
    // The map holds just the list of hospital ids for a department type, not the whole row.
    AddOnce<DepartmentsAvailabilityEntry>(DepartmentsHospitalAvailability, row->departmenttype,
                                          row->availableinhospitalids);
  }

  IndexRemoteRows(StaffTransferCostConfigDataMap, data.staffData.staffTransferCostEntriesData,
                  &StaffTransferCostEntry::staffrank);
  IndexRemoteRows(EventScheduleDataMap, data.missionEventData.eventScheduleEntriesData, &EventScheduleDataEntry::id);

  const auto& departments = data.departmentsData;
  IndexRemoteRows(RoomsTypeDataMap, departments.departmentEntriesData, &DepartmentDataEntry::departmenttype);
  IndexRemoteRows(DeparmentLogicTypeIconDataMap, departments.departmentLogicTypeIconsData,
                  &DepartmentLogicTypeIconEntry::departmentlogictype);
  // Works from the received rows and not from RoomsTypeDataMap, so the control departments, which
  // are added to that map elsewhere, are not preloaded.
  PreloadDepartmentAssets(departments.departmentEntriesData);

  const auto& achievements = data.achievementsInGameData;
  IndexRemoteRows(AchievementsInGameDataMap, achievements.achievementsInGameEntriesData,
                  &AchievementsInGameEntry::achievementid);
  IndexRemoteRows(AchievementsInGameIconsDataMap, achievements.achievementsInGameIconsData,
                  &AchievementsInGameIconsEntry::baseachievementid);
  IndexRemoteRows(PositiveLoginAdsData, data.positiveLoginData.positiveLoginAdsData,
                  &game::PositiveLoginAdsData::hospitalId);
  PositiveLoginShopData = data.positiveLoginData.positiveLoginShopData;
}

// Queues the construction assets first, each name once, and then the departments' own assets that
// lie in a named bundle. Three rows with the construction assets A, A and missingAsset queue A a
// single time.
void DataManager::PreloadDepartmentAssets(const RowList<DepartmentDataEntry>& departments) {
  std::set<std::string> constructionAssets{kMissingAsset};
  for (const auto& row : departments) {
    // The second part of the result is true only when the name was not in the set before.
    if (constructionAssets.insert(row->onconstructionassetname).second)
      AddPostProcessLoading(row->onconstructionassetname, kBuiltIn);
  }
  for (const auto& row : departments) {
    if (row->assetbundlename != kBuiltIn) AddPostProcessLoading(row->assetname, row->assetbundlename);
  }
}

// Rebuilds the prices and prerequisites from the catalogue. Both maps are cleared first, so
// entries from an earlier run neither linger nor count as duplicates. The catalogue's items must
// have been fetched by then.
void DataManager::LoadDataConfigFromZeltItemsIntoDataManager() {
  DepartmentUpgradeCosts.Clear();
  DepartmentPrerequisitesDataMap.Clear();
  std::vector<std::shared_ptr<const Item>> departmentItems;
  for (const auto& item : Nexaro::Instance()->GameData.Items) {
    // An item needs both properties to read and a name that the parser accepts as a department's.
    if (!item->properties.Members().empty() && Parser::MatchesDepartmentName(item->name)) {
      departmentItems.push_back(item);
    }
  }
  ExtractDepartmentPrices(departmentItems, DepartmentUpgradeCosts);
  for (const auto& item : departmentItems) {
    const auto row = ReadProperty<DepartmentPrerequisitesEntry>(*item, "PrerequisitesData");
    // The key is the id inside the record, not the item's name, so two items with different names
    // can still collide here.
    if (row && !DepartmentPrerequisitesDataMap.Add(row->prerequisiteid, row)) {
      GameTrace::LogError("Duplicated prerequisite id", row->prerequisiteid);
    }
  }
  AddControlDepartments();
}

void DataManager::AddControlDepartments() {
  // The result of Add is ignored: RoomsTypeDataMap is not cleared with the other two maps, so on a
  // second run these types may already be present.
  for (const auto type : {DepartmentType::NONE, DepartmentType::EMPTY})
    RoomsTypeDataMap.Add(type, ControlDepartment(type));
}

}  // namespace game
