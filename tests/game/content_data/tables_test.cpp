#include "engine/base/text.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/content_fixture.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/store/table_check.h"
#include "game/content_data/store/table_sources.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

class TablesTest : public ContentFixture {
 protected:
  TablesTest() : ContentFixture(Files::Own) {
    for (const TableSource& table : TableSources()) {
      folder.Write(fmt::format("AssetBundles/{}/{}/lists.json", table.bundle, table.asset), "{}");
    }
  }

  void Table(std::string_view file, std::string_view json) {
    folder.Write(fmt::format("AssetBundles/basicconfiguration/{}.json", file), json);
  }
  static void Remote(std::string_view json) {
    Data().LoadGameData(FromJson<JSONGameData::GameData>(Json::Parse(json)));
  }
  // As the full content download does.
  static void Reload() {
    AssetBundleManager::Instance()->UnloadAllAB();
    Await(AssetBundleManager::Initialize());
    LoadTables();
  }
};

TEST_F(TablesTest, FilesMergeInOrderAndBadRowsAreSkipped) {
  Table("MissionsData/b", R"({"MissionDataEntries": [
    {"entryid": "first", "priority": 9}, {"priority": 1}, {"entryid": "bad", "grouptype": "Nonsense"}, 7, {"ENTRYID": "last"}]})");
  Table("MissionsData/a", R"({"MissionDataEntries": [
    {"defaults": {"priority": 3, "staff": "NURSE DOCTOR"},
     "rows": [{"entryid": "first"}, {"defaults": {"priority": 4}, "rows": [{"entryid": "inner", "staff": []}]}]}]})");
  Table("MissionsData/broken", "{ oops");
  Start();
  LoadTables();

  const auto& missions = Data().MissionDataMap;
  ASSERT_THAT(missions.Keys(), ElementsAre("first", "inner", "last"));
  EXPECT_EQ(missions.At("first")->priority, 3);
  EXPECT_THAT(missions.At("first")->staff, ElementsAre("NURSE", "DOCTOR"));
  EXPECT_EQ(missions.At("inner")->priority, 4);
  EXPECT_THAT(missions.At("inner")->staff, IsEmpty());
  EXPECT_EQ(missions.At("last")->priority, 0);
  for (const char* line : {"a mission with a duplicated key = first", "a mission with a null entryId.",
                           "b.json, row bad", "broken.json"}) {
    EXPECT_THAT(log, Contains(HasSubstr(line)));
  }
}

TEST_F(TablesTest, EachTableKeepsTheRowsThatItsRuleAdmits) {
  Table("GrindMissionsData/a", R"({"GrindMissionsDataEntries": [{"entryid": "g"}, {}, {"entryid": "g"}]})");
  Table("MissionsHighlightData/a",
        R"({"MissionsHighlightDataEntries": [{"missionid": "off"}, {"missionid": "on", "enabled": true}]})");
  Table("TutorialData/a", R"({"VodOdoDataEntries": [{"godboxid": 72, "isEnabled": true}, {"godboxid": "HROpen"}]})");
  Table("MissionsData/a", R"({"NarrativeDataEntries": [{"entryid": "n", "screentext": "story"}]})");
  Table("LoopedEventData/a", R"({
    "EventNarrativeDataEntries": [{"entryid": "n", "screentext": "event"}],
    "EventDepartmentDataEntries": [{"eventid": "E", "departmentId": "d", "evonumber": 2}, {"eventid": "E", "departmentId": "d"}],
    "EventMissionDataEntries": [{"eventid": "E", "entryid": "m", "objectivefamily": "TimeManagement", "objectiveamount": 5}]})");
  Start();
  LoadTables();

  EXPECT_EQ(Data().GrindMissionDataMap.size(), 1u);
  EXPECT_EQ(Data().GrindMissionData.size(), 3u);
  EXPECT_THAT(Data().HighlightDataMap.Keys(), ElementsAre("on"));
  EXPECT_THAT(Data().VododoDataMap.Keys(), ElementsAre(VodOdoID::BuyWardIntro));
  EXPECT_THAT(Data().NarrativeDataMap.At("n")->screentext, ElementsAre("event"));
  EXPECT_EQ(Data().EventDepartmentsDataMap.At("E").At("d").at(0)->evonumber, 2);
  EXPECT_EQ(Data().EventMissionDataMap.At("E").At("m")->objectiveamount, 5);
  EXPECT_THAT(log, Contains("Can't overwrite objective amount for mission m, no such mission in ZELT config"));
}

TEST_F(TablesTest, AReloadRefillsKeepsOrLeavesEachMap) {
  Table("GameBoostsData/a", R"({"GameBoostsDataEntries": [{"entryid": "old", "timespan": 5}]})");
  Table("StaffTrainingEventData/a", R"({"StaffTrainingEventDataEntries": [{"id": "a", "duration": 1}]})");
  Table("QteData/a", R"({"QteConfigEntries": [{"entryid": "q", "configvalue": 2}]})");
  Start();
  Remote(R"({"hospitalsData": {"hospitalDataEntriesData": [{"hospitalid": "MAIN_HOSPITAL"}]}})");
  LoadTables();
  const auto held = Data().BoostsDataMap.At("old");

  Table("GameBoostsData/a", R"({"GameBoostsDataEntries": [{"entryid": "new"}]})");
  Table("StaffTrainingEventData/a", R"({"StaffTrainingEventDataEntries": [{"id": "a", "duration": 2}, {"id": "b"}]})");
  std::filesystem::remove_all(folder.Path() + "/AssetBundles/basicconfiguration/QteData");
  Reload();

  EXPECT_THAT(Data().BoostsDataMap.Keys(), ElementsAre("new"));
  EXPECT_EQ(held->timespan, 5);
  EXPECT_THAT(Data().StaffTrainingEventDataByEventId.Keys(), ElementsAre("a", "b"));
  EXPECT_EQ(Data().StaffTrainingEventDataByEventId.At("a")->duration, 1);
  EXPECT_EQ(Data().QteConfigMap.Get("q"), 2);
  EXPECT_THAT(log, Contains("Data Postprocess error for bundle: QteData"));
  EXPECT_EQ(Data().getDefaultHospitalId(), "MAIN_HOSPITAL");
  Frames(1);
  EXPECT_EQ(FindObject("_asyncLoaderContainer")->RawComponents().size(), 0u);
}

TEST_F(TablesTest, ARowNamingAMissingBundleDoesNotHangTheStart) {
  Table("OperationsData/a",
        R"({"OperationsOpblocksDataEntries": [{"entryid": "o", "assetname": "x", "assetbundlename": "gone"}]})");
  Start();
  LoadTables();
  EXPECT_THAT(log, Contains(HasSubstr("Failed downloading bundle gone")));
}

TEST_F(TablesTest, TrainingLevelsGoByPositionAndTheWalkDoesNotStop) {
  Table("StaffData/a",
        R"({"StaffDataEntries": [{"stafftypeid": "ann", "staffrank": "SILVER", "staffcollectioniconabpackage": "None"}],
    "StaffTrainingConfigEntries": [{"defaults": {"staffrank": "SILVER", "level": 9}, "rows": [
      {"stafftrainingconfigid": "s1", "pointsrequired": 10, "boostgiven": 0.5},
      {"stafftrainingconfigid": "e1", "pointsrequired": 10, "trainingitemtypes": "Empathy"},
      {"stafftrainingconfigid": "s2", "pointsrequired": 20}, {"stafftrainingconfigid": "s3", "pointsrequired": 30},
      {"stafftrainingconfigid": "e2", "pointsrequired": 50, "trainingitemtypes": "Empathy"},
      {"stafftrainingconfigid": "e3", "pointsrequired": 1, "trainingitemtypes": "Empathy"}]}]})");
  Start();
  LoadTables();

  using enum TrainingItemTypes;
  const struct {
    TrainingItemTypes stat;
    float points;
    int level;
    float remaining, untilNext;
  } cases[] = {{Skill, 0, 0, 0, 10},
               {Skill, 35, 2, 5, 30},
               {Skill, 60, 3, 0, 30},
               {Empathy, 12, 2, 1, 1},
               {Dedication, 7, 0, 7, 0}};
  for (const auto& each : cases) {
    float remaining = -1;
    float untilNext = -1;
    const int level = Data().getCurrentTrainingStatLevelByStaffType(*Data().StaffConfigurationDataMap.At("ann"),
                                                                    each.stat, each.points, remaining, untilNext);
    EXPECT_EQ(std::tie(level, remaining, untilNext), std::tie(each.level, each.remaining, each.untilNext))
        << each.points;
  }
  EXPECT_EQ(Data().getTotalPointsForMaxStaffTrainingStat(StaffRank::SILVER, Skill), 60);
  EXPECT_EQ(Data().getMaxLevelForRankAndTrainingStat(StaffRank::GOLD, Skill), 0);
  EXPECT_EQ(Data().getTrainingStatBoostForLevel("ann", Skill, 1), 0.5f);
  for (const int level : {0, 4}) EXPECT_EQ(Data().getTrainingStatBoostForLevel("ann", Skill, level), 0);
}

TEST_F(TablesTest, RemoteRowsAreIndexedAndTheFirstOfAKindAnswers) {
  Start();
  EXPECT_EQ(Data().getDefaultHospitalId(), "");
  Remote(R"({
    "generalConfigData": {"generalEntriesData": [
      {"generaldataentriesid": "MaxExpansionFloors", "intvalue": 2}, {"generaldataentriesid": "MaxExpansionFloors", "intvalue": 3},
      {"generaldataentriesid": "playerupgradelimit", "intvalue": 4}]},
    "hospitalsData": {"hospitalDataEntriesData": [{"hospitalid": "Z"}, {"hospitalid": "A", "eventid": "E001"}]},
    "splashScreensData": {"splashScreensData": [{"splashscreenid": "s", "sceneindexenum": "StoreScene"}]},
    "perksData": {"perkEntriesData": [{"departmentperksids": "SupplyDiscount", "departmenttype": "WARD"},
                                      {"departmentperksids": 1, "departmenttype": 4}]},
    "skinsData": {"skinCompositionEntriesData": [{"id": "1", "skinid": "s"}, {"id": "2", "skinid": "s", "skincompositetype": "WALL"},
                                                 {"id": "3", "skinid": "s", "skincompositetype": "WALL"}]}})");

  EXPECT_EQ(Data().GeneralValue(GeneralDataEntriesId::MaxExpansionFloors).intvalue, 2);
  EXPECT_EQ(Data().GeneralValue(GeneralDataEntriesId::PlayerUpgradeLimit).intvalue, 0);
  EXPECT_EQ(Data().getDefaultHospitalId(), "Z");
  EXPECT_EQ(Data().getEventHospitalId("E001"), "A");
  EXPECT_EQ(Data().SplashScreensDataMap.size(), 1u);
  EXPECT_EQ(Data().GetPerkIDforDepartmentType(DepartmentType::WARD), GamePerks::SupplyDiscount);
  EXPECT_EQ(Data().GetPerkIDforDepartmentType(DepartmentType::MRI), GamePerks::None);
  EXPECT_EQ(Data().GetSkinCompositeBySkinIdAndType("s", SkinCompositeType::WALL)->id, "2");
  EXPECT_EQ(Data().GetSkinCompositeBySkinIdAndType("s", SkinCompositeType::SKY), nullptr);
}

TEST_F(TablesTest, DepartmentItemsOfTheCatalogueGiveCostsAndPrerequisites) {
  Start();
  Remote(R"({"hospitalsData": {"hospitalDataEntriesData": [{"hospitalid": "MAIN_HOSPITAL"}]},
             "departmentsData": {"departmentEntriesData": [{"departmenttype": "EMPTY", "assetname": "own", "assetbundlename": "None"}]}})");
  Nexaro::Instance()->GameData.Items = FromJson<std::vector<std::shared_ptr<const Item>>>(Json::Parse(R"([
    {"name": "MAIN_WARD_1", "properties": {"DepartmentCosts": {"Upgrades": [{"Currency": "HardCurrency", "Price": 7}], "Perks": []}}},
    {"name": "MAIN_WARD_2", "properties": {"DepartmentCosts": {"Upgrades": []}, "PrerequisitesData": {"prerequisiteid": "WARD_INSTANCE_02"}}},
    {"name": "MAIN_WARD_3", "properties": {"DepartmentCosts": {"Upgrades": [{"Price": "dear"}], "Perks": []}}},
    {"name": "Sandwich", "properties": {"DepartmentCosts": {"Upgrades": [], "Perks": []}}}])"));
  LoadTables();

  ASSERT_THAT(Data().DepartmentUpgradeCosts.Keys(), ElementsAre("MAIN_WARD_1"));
  EXPECT_EQ(Data().DepartmentUpgradeCosts.At("MAIN_WARD_1")->Upgrades.at(0).CurrencyType(),
            CurrencyTypes::HardCurrency);
  EXPECT_THAT(Data().DepartmentPrerequisitesDataMap.Keys(), ElementsAre("WARD_INSTANCE_02"));
  EXPECT_THAT(log, Contains(HasSubstr("Coulnd't parse department properties")));
  EXPECT_EQ(Data().RoomsTypeDataMap.At(DepartmentType::EMPTY)->assetname, "own");
  EXPECT_EQ(Data().RoomsTypeDataMap.At(DepartmentType::NONE)->assetname, "Departments/RoomEmptySpace");
}

TEST_F(TablesTest, TheCheckNamesWhatIsWrongWithARow) {
  Table("MissionsData/a", R"({"MissionDataEntries": [
    {"entryid": "m", "prority": 1, "conditionid": "lost", "missiontitle": "No/Text", "staff": "NURSE COOK",
     "missionrewardtype": "SoftCurrency", "narrativeids": "n NONE"}, {"entryid": "m"}],
    "NarrativeDataEntries": [{"entryid": "n"}]})");
  Table("StaffData/a",
        R"({"StaffDataEntries": [{"stafftypeid": "ann", "photoassetname": "face", "photoassetabpackage": "None"}]})");
  Table("ResearchData/a", R"({"ResearchNodesDataEntries": [
      {"entryid": "x", "nodedependencyid": ["y"]}, {"entryid": "y", "nodedependencyid": ["gone", "x"]}]})");
  folder.Write("backend/a.json", R"({"config": {"GameData": {"perksData": {"perkEntries": []}}}})");
  ContentCheck check;
  check.AddCheck(&CheckTables);
  const std::vector<std::string> problems = check.Run();

  for (const char* problem :
       {"a.json, row m: unknown key \"prority\"", "missing condition \"lost\"", "missing text \"No/Text\"",
        "missing StaffCategory \"COOK\"", "differ in length", "entryid repeats", "missing asset \"face\"",
        "\"EnergyRestoreCycleSecs\"", "backend/a.json: unknown key \"perkEntries\"", "missing bundle \"hospital\"",
        "missing node \"gone\"", "row x: the node is its own ancestor"}) {
    EXPECT_THAT(problems, Contains(HasSubstr(problem)));
  }
  EXPECT_THAT(problems, Not(Contains(HasSubstr("missing narrative"))));
}

TEST_F(TablesTest, TheCheckRefusesAMissionThatItsEpisodesEndDoesNotWaitFor) {
  Table("MissionsData/a", R"({
    "MissionDataEntries": [{"entryid": "first", "conditionid": "open"}, {"entryid": "side", "conditionid": "outside"},
      {"entryid": "middle", "conditionid": "afterFirst"}, {"entryid": "last", "conditionid": "end"}],
    "ConditionDataEntries": [{"entryid": "open", "containerepisode": 1}, {"entryid": "outside"},
      {"entryid": "afterFirst", "missionidssucceed": "first", "containerepisode": 1},
      {"entryid": "end", "missionidssucceed": "middle awaited", "containerepisode": 1}]})");
  Table("NewMissionData/a", R"({"PassiveMissionEntries": [
    {"entryid": "awaited", "conditionid": "afterFirst"}, {"entryid": "loose", "conditionid": "afterFirst"}]})");
  ContentCheck check;
  check.AddCheck(&CheckTables);
  std::vector<std::string> problems = check.Run();

  std::erase_if(problems, [](const std::string& problem) { return !problem.ends_with("does not wait for it"); });
  EXPECT_THAT(problems, ElementsAre(HasSubstr("row loose: its episode's last mission, last,")));
}

// As the tutorial's, which this folder does not know.
class PointerByName : public Component {
 public:
  void Describe(Fields& fields) override { FIELDS(fields, _names); }

 private:
  std::vector<std::string> _names;
};

TEST_F(TablesTest, TheCheckNamesOnceWhatTheGameWouldPassOver) {
  const struct {
    const char* list;  // "Table/list" of a table asset, or "container.list" of the remote game data.
    const char* rows;
    const char* problem;
  } cases[] = {
      {"StaffData/StaffDataEntries",
       R"({"stafftypeid": "ann", "photoassetname": "cast?who=Nobody", "photoassetabpackage": "None"})",
       "row ann: photoassetname names the missing asset \"cast?who=Nobody\""},
      {"", "", "row ann: stafftypeid names the missing item \"ann\""},
      {"", "", "row ann: efficiency is missing"},
      {"", "", "row ann: energybase is missing"},
      {"OperationsData/OperationsMainDataEntries", R"({"entryid": "stitch"})", "row stitch: time is missing"},

      {"hospitalsData.hospitalDataEntriesData",
       R"({"hospitalid": "town", "defaultdimensions": [12, 4], "deptroomtouse": [401, 304, 101, 201, 202],
           "departmenttypename": "RECEPTION MRI PHARMACY MRI WARD"})",
       "the RECEPTION at 401 is outside the grid"},
      {"", "", "the MRI at 304 is outside the grid"},
      {"", "", "the PHARMACY at 101 may not stand on that floor"},
      {"", "", "the WARD at 202 shares a slot"},
      {"departmentsData.departmentEntriesData", R"({"departmenttype": "MRI", "slotsneeded": 2, "maxminfloor": [2, 9]})",
       "row MRI: maxminfloor must be"},
      {"departmentsData.departmentEntriesData", R"({"departmenttype": "ICU", "maxminfloor": [9]})",
       "row ICU: maxminfloor must be"},
      {"departmentsData.departmentEntriesData", R"({"departmenttype": "BEACH_AMBULANCE_DEPT", "maxminfloor": [2, 1]})",
       "row BEACH_AMBULANCE_DEPT: maxminfloor allows floor 2"},
      {"departmentsData.departmentEntriesData",
       R"({"departmenttype": "WARD", "maxminfloor": [9, 1], "reputationlimits": [1, 5]})",
       "row WARD: maxminfloor allows floor 1"},
      {"hospitalsData.departmentsAvailabilityData", R"({"departmenttype": "WARD", "availableinhospitalids": "town"})",
       "names the missing item \"MAIN_WARD_"},
      {"", "", "missing DepartmentType \"WRAD\""},

      {"MissionsData/MissionDataEntries", R"({"entryid": "bare", "appearsinlist": true})",
       "row bare: conditionid is missing"},
      {"", "", "row bare: missiontitle is missing"},
      {"MissionsData/MissionDataEntries",
       R"({"entryid": "hen", "conditionid": "afterEgg"}, {"entryid": "egg", "conditionid": "afterHen"},
          {"entryid": "chick", "conditionid": "afterEgg"})",
       "waits for itself"},
      {"MissionsData/ConditionDataEntries",
       R"({"entryid": "afterEgg", "missionidssucceed": "egg"}, {"entryid": "afterHen", "missionidsinprogress": "hen"},
          {"entryid": "late", "containerepisode": 3})",
       "row late: no season holds episode 3"},
      {"MissionsData/ConditionDataEntries", R"({"entryid": "c", "conditionfamily": "Staff", "conditionid": "NURCE"})",
       "row c: conditionid names the missing StaffCategory \"NURCE\""},
      {"MissionsData/MissionDataEntries", R"({"entryid": "count", "objectiveid": "PatientsDischargd"})",
       "row count: objectiveid names the missing StatisticValues"},
      {"MissionsHighlightData/MissionsHighlightDataEntries",
       R"({"missionid": "hen", "missionstatusrequired": "InLst"})",
       "missionstatusrequired names the missing MissionStates or PassiveMissionStates \"InLst\""},
      {"MissionSeasonsData/MissionSeasonsEntries",
       R"({"entryid": "s", "episodetitlelocbase": "Chapter_", "minimumepisodenumber": 1, "maximumepisodenumber": 1})",
       "row s: no text \"Chapter_01\""},

      {"gachaAndRewardsData.rewardInstancesEntriesData",
       R"({"rewardid": "r", "itemidarray": "ann bob", "itemtypeenumarray": "StaffCard StaffCard"})",
       "row r: itemidarray names the missing staff"},
      {"NewMissionData/PassiveMissionEntries",
       R"({"entryid": "pay", "rewardstype": "Staff Staff Staff HardCurrency", "rewardsamount": "ann r cy lots"})",
       "row pay: rewardsamount names the missing staff or reward"},
      {"", "", "row pay: the amount \"lots\" of HardCurrency"},

      {"DepartmentsData/DepartmentAssetVariationsEntries", R"({"entryid": "corner", "assetname": "RoomLost"})",
       "row corner: assetname names the missing asset \"RoomLost\""},
      {"SeasonalDecorationsData/SeasonalDecorationsEntries",
       R"({"eventdecorationid": "snow", "roofdecorationassetnames": "Icicle", "roofdecorationassetbundles": "None"})",
       "row snow: roofdecorationassetnames names the missing asset \"Icicle\""},
      {"DepartmentsData/CashGeneratorEntries",
       R"({"entryid": "theatre", "maxlevel": 5, "staffslots": [1, 2], "upgradedelayssecs": [1, 2, 3, 4],
           "patientlapsesecs": [9, 8, 7, 6, 0], "accumulationcycles": [1, 2, 3, 4, 5]})",
       "row theatre: staffslots has values for 2 of 5 levels"},
      {"", "", "row theatre: patientlapsesecs has a cycle that takes no time"},
      {"departmentsData.departmentEntriesData",
       R"({"defaults": {"maxminfloor": [9, 2], "reputationlimits": [1], "staffenergyconsumption": [1, 1, 1, 1, 1]}, "rows": [
           {"departmenttype": "OPERATING_ROOM", "logicentryid": "theatre", "reputationlimits": [1, 99]},
           {"departmenttype": "EXAMINATION_ROOM"}, {"departmenttype": "CLEAN_ROOM"}, {"departmenttype": "BREAK_ROOM"},
           {"departmenttype": "EMERGENCY_ROOM", "initiallylocked": true},
           {"departmenttype": "EXPANSION_FLOOR", "departmentlogictype": "ExpansionFloor"}]})",
       "backend/rooms.json, OPERATING_ROOM_1: no currency \"HardCurency\""},
      {"", "", "backend/rooms.json, OPERATING_ROOM_1: Upgrades has prices for 1 of 5 levels"},
      {"", "", "backend/rooms.json, row CLEAN_ROOM_INSTANCE_01: the room requires itself"},
      {"", "", "backend/rooms.json: the tab Rooms offers CLEAN_ROOM_1 twice"},
      {"MissionsData/MissionDataEntries", R"({"entryid": "nothing", "objectivefamily": "Donation"})",
       "row nothing: objectiveamount is missing"},
      {"MissionsData/MissionDataEntries",
       R"({"defaults": {"objectivefamily": "Departments", "objectiveamounttype": "Global", "objectiveamount": 1}, "rows": [
           {"entryid": "seven", "objectivefamily": "DepartmentsUpgraded", "objectiveid": "OPERATING_ROOM", "objectiveamount": 7},
           {"entryid": "unsold", "objectiveid": "EXAMINATION_ROOM"},
           {"entryid": "never", "objectiveid": "OPERATING_ROOM", "objectiveamount": 2},
           {"entryid": "early", "objectiveid": "BREAK_ROOM"}, {"entryid": "locked", "objectiveid": "EMERGENCY_ROOM"},
           {"entryid": "floor", "objectivefamily": "CyclesPerDepartment", "objectiveid": "EXPANSION_FLOOR"},
           {"entryid": "again", "objectiveid": "WARD", "objectiveamounttype": "Local"}]})",
       "row seven: asks for a OPERATING_ROOM of level 7, and 5 is the highest"},
      {"", "", "row unsold: asks for a room that cannot be built by then: nothing sells EXAMINATION_ROOM_1"},
      {"PlayerLevelData/PlayerLevelEntries", R"({"level": 30})",
       "row never: asks for a room that cannot be built by then: OPERATING_ROOM_2 opens at level 99"},
      {"", "", "row early: asks for a room that cannot be built by then: BREAK_ROOM_1 is sold after 99 missions"},
      {"", "", "row locked: asks for a room that cannot be built by then: no mission that can come before unlocks"},
      {"", "", "row floor: EXPANSION_FLOOR is a floor, where nobody works"},
      {"", "", "row again: a Local count passes over the rooms that stand already"},
      {"ResearchData/ResearchTopicDataEntries",
       R"({"entryid": "topic", "departmenttypeunlock": ["15", "RESERCH_DEPT"]})",
       "row topic: departmenttypeunlock names the missing DepartmentType \"RESERCH_DEPT\""},
      {"gachaAndRewardsData.gachaItemCollectionEntriesData",
       R"({"gachaitemcollectionid": "Nurses", "stafftoshow": "ann"})",
       "backend/box.json, Box: Nurses is shown as 40% likely, and drawn in 25.0%"},
      {"MovieEpisodesData/MovieEpisodeSnippetsDataEntries",
       R"({"movieepisodesnippetid": "clip", "filenamebase": "SN09_"})", "row clip: no video \"SN09_\" below server/"},
      {"", "", "backend/box.json, Rosette: nothing is at content://game/server/rosette.svg"},
      {"", "", "backend/box.json: loopedEventSystemData: an event takes no days"},
      {"MissionsHighlightData/MissionsHighlightDataEntries",
       R"({"missionid": "egg", "highlightsequence": "OldButton"})",
       "row egg: highlightsequence names the missing highlight \"OldButton\""},
      {"", "", "PointAtStore.xml:1: nothing that it could point at has the name \"OldStore\""},
      {"", "", "BasePopUp.xml:3: it lies beside BasePopUp, and would stay when that closes"},
      {"", "", "the nursery's level m1: staticOrdersIds names the missing order \"frist\""},
      {"", "", "SceneIndexEnum: no scene \"StoreScene\""},
      {"", "", "PopUpSceneIndex: no scene \"RoomInfo\""},
  };
  folder.Write("art/cast.svg", R"svg(<svg viewBox="0 0 1 1"><g id="Ann"/><use href="#var(--who,Ann)"/></svg>)svg");
  folder.Write("backend/items.json",
               R"({"items": {"MAIN_WARD_1": {"PrerequisitesData": {"departmentsrequired": "WRAD"}}}})");
  folder.Write("backend/nursery.json", R"({"config": {"timeManagementData": {
    "orderData": [{"id": "first"}], "missionData": [{"id": "m1", "staticOrdersIds": ["first", "frist"]}]}}})");
  folder.Write("backend/rooms.json", R"({
    "items": {
      "OPERATING_ROOM_1": {"DepartmentCosts": {"Upgrades": [{"Currency": "HardCurency", "Price": 50}]}},
      "EMERGENCY_ROOM_1": {"PrerequisitesData": {"prerequisiteid": "EMERGENCY_ROOM_INSTANCE_01",
                           "departmentsrequired": "CLEAN_ROOM", "departmentsamountrequired": [1]}},
      "CLEAN_ROOM_1": {"PrerequisitesData": {"prerequisiteid": "CLEAN_ROOM_INSTANCE_01",
                       "departmentsrequired": "EMERGENCY_ROOM", "departmentsamountrequired": [1]}}},
    "shop": {"Rooms": {"entries": [
      {"bundle": "OPERATING_ROOM_1"}, {"bundle": "OPERATING_ROOM_2"}, {"bundle": "CLEAN_ROOM_1"}, {"bundle": "CLEAN_ROOM_1"},
      {"bundle": "EMERGENCY_ROOM_1"}, {"bundle": "BREAK_ROOM_1", "salePrerequisites": {"MinimumNarrativeThread": 99}}]}}})");
  folder.Write("backend/box.json", R"({
    "gachas": {"Box": {"draws": [["ann", 1, 1], ["bob", 1, 3]],
               "gachaInfo": {"GachaTooltip": {"GachaTooltipItems": [{"GachaItemCollectionID": "Nurses", "Percentage": 40}]}}}},
    "promotions": {"Rosette": {"assets": [{"value": "content://game/server/rosette.svg"}]}},
    "config": {"loopedEventSystemData": {"isActive": true}}})");
  Slot<ComponentRegistry>().Add<PointerByName>("VodOdoPointer");
  folder.Write("templates/PointAtStore.xml",
               R"(<Template><Object name="Store"><VodOdoPointer _names="Store OldStore"/></Object></Template>)");
  folder.Write("scenes/BasePopUp.xml",
               "<Scene>\n<Canvas><PopUpController/></Canvas>\n<Canvas><Text/></Canvas></Scene>");
  for (int number = 10; const auto& [list, rows, problem] : cases) {
    if (const auto names = Split(list, '/'); names.size() == 2)
      Table(fmt::format("{}/{}", names[0], number), fmt::format(R"({{"{}": [{}]}})", names[1], rows));
    if (const auto names = Split(list, '.'); names.size() == 2) {
      folder.Write(fmt::format("backend/{}.json", number),
                   fmt::format(R"({{"config": {{"GameData": {{"{}": {{"{}": [{}]}}}}}}}})", names[0], names[1], rows));
    }
    ++number;
  }
  ContentCheck check;
  check.AddCheck(&CheckTables);
  const std::vector<std::string> problems = check.Run();

  for (const auto& each : cases) EXPECT_THAT(problems, Contains(HasSubstr(each.problem)).Times(1));
  EXPECT_THAT(problems, Not(Contains(HasSubstr("WelcomeOffer"))));
}

// A misspelt field in a rule would otherwise stay hidden until a feature has rows of that type.
TEST_F(TablesTest, EveryRuleOfTheCheckFitsItsRowType) {
  const auto withEmptyRows = [](Json lists) {
    for (auto& [name, list] : lists.Members()) {
      if (list.IsArray()) list.Push(Json::Object());
    }
    return lists;
  };
  const Content shipped;
  for (const std::string& file : shipped.List("AssetBundles/basicconfiguration", "lists.json")) {
    folder.Write(file, withEmptyRows(shipped.ReadJson(file)).Dump());
  }
  Json remote = ToJson(JSONGameData::GameData());
  for (auto& [name, container] : remote.Members()) container = withEmptyRows(container);
  folder.Write("backend/a.json", Json::Object({{"config", Json::Object({{"GameData", remote}})}}).Dump());

  ContentCheck check;
  EXPECT_NO_THROW(CheckTables(check));
}

}  // namespace
}  // namespace game
