/*
 * Holds the rules of the content check: which fields of a row must be unique, name an existing id,
 * point at an asset or agree in length. kRules is a constant table by row type name, and its words
 * share a vocabulary of kinds: the key of one row type declares ids of a kind, and the references
 * of another ask for them. RequiredIdRules adds ids that must exist, EnumerationNames gives the
 * values of the kinds that are enumerations, and KindOfGeneralValue picks the kind where it
 * depends on the row's id. Nothing here reads a table or keeps state.
 */
#include "game/content_data/store/table_rules.h"

#include "engine/base/text.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/rows/item_enums.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/profile/records/mission_records.h"

namespace game {
namespace {

// Shared by every row that pays a reward list or needs staff.
#define STAFF " staff=StaffCategory staffskillrequired=TrainingItemTypes "
// The spaces at both ends of these macros keep words apart when neighbouring literals are joined;
// without them the last word of one would run into the first of the next. Two macros in a row
// leave two spaces, so whoever splits a list has to skip empty words. This one stands in for STAFF
// in rows that spell the field staffSkillRequired, such as DailyMissionDataEntry.
#define STAFF_CAMEL " staff=StaffCategory staffSkillRequired=TrainingItemTypes "
// Fits only rows that have all three fields under these lower-case names. DailyMissionDataEntry
// and StaffTrainingEventMissionDataEntry write their own words, because their names are in camel
// case.
#define MISSION_TEXTS " missiontitle=text missiondescription=text successdescription=text "
// Covers only the values of the types. That the amounts match them in number is a separate rule in
// the row's `parallel` member; EventRewardsByTierDataEntry uses this macro without one, so no
// length rule holds for it.
#define MISSION_REWARDS " missionrewardtype=MissionRewardType "
// Three separate fields rather than one array, so each needs its own word. Their values must be
// ids that OperationsMainDataEntry declares, the one row type whose key has the kind `operation`.
#define OPERATIONS " operationid1st=operation operationid2nd=operation operationid3rd=operation briefdescription=text "
// Shared by ConditionDataEntry and EventConditionDataEntry, whose own ids stay apart as
// `condition` and `eventCondition`: the conditionid of an event mission has to name the second
// kind, that of a main mission the first. The mission lists are wider, since several row types
// declare `mission`, daily and event missions among them.
#define CONDITION                                                                                     \
  " conditionfamily=ObjectiveFamily conditiondirection=ConditionDirection missionidssucceed=mission " \
  "missionidsinprogress=mission "

// A row with two types and the amounts 10 and 20 fits this rule; with 10 alone it does not. The
// constant serves only where it is the whole `parallel` value, because a string_view cannot be
// joined to a literal as the macros are. SecondaryMissionDataEntry therefore repeats the text: it
// has a second group after a space, and the two groups may differ in length from each other.
constexpr std::string_view kMissionRewards = "missionrewardtype|missionrewardamount";

// clang-format off
constexpr RowRule kRules[] = {
    {"DepartmentDataEntry", "departmenttype",
     "namelocalizedkey=text logicentryid=logic assetvariations=variation defaultskinid=departmentSkin",
     "assetname@assetbundlename onconstructionassetname@ staffpopulationassetname@staffpopulationassetbundlename"},
    {"PatientGeneratorEntry", "entryid logic"},
    {"CashGeneratorEntry", "entryid logic"},
    {"CashLimiterEntry", "entryid logic"},
    {"EnergyRegeneratorEntry", "entryid logic"},
    {"ContentUnlockerEntry", "entryid logic"},
    {"ResearchDepartmentEntry", "entryid logic"},
    {"DepartmentAssetVariationsEntry", "entryid variation", "", "assetname@"},
    {"DepartmentDescriptionEntry", "departmenttype", "departmentname=text departmentdescription=text stepdesckeys=text",
     "stepimagename@stepimagebundle", "stepdesckeys|stepimagename"},
    {"DepartmentLogicTypeIconEntry", "departmentlogictype", "", "iconpath@iconbundle"},
    {"DepartmentsAvailabilityEntry", "departmenttype", "availableinhospitalids=hospital"},
    {"DepartmentPrerequisitesEntry", "", "departmentsrequired=DepartmentType staffrequired=StaffCategory"},
    {"PerkEntry", "departmentperksids", "namelocalizedkey=text descriptionlocalizedkey=text",
     "iconassetpath@iconassetbundle"},
    {"HospitalDataEntry", "hospitalid hospital",
     "namelocalizedkey=text stafftoassign=staff departmenttypename=DepartmentType defaultskinid=skin "
     "missiontounlock=mission narrativeids=narrative", "", "deptroomtouse|departmenttypename"},
    {"HospitalLogoDataEntry", "logoid", "", "stringvalue@"},
    {"WorldmapUnlockDataEntry", "", "missiontounlock=mission"},

    {"MissionDataEntry", "entryid mission",
     MISSION_TEXTS MISSION_REWARDS STAFF "narrativeids=narrative endnarrativeids=narrative conditionid=condition "
     "missionstokillonstart=mission missionstokillonfinish=mission godvoiceids=hint endnarrativesnippetid=snippet "
     "availableinhospitalid=hospital", "", kMissionRewards},
    {"ConditionDataEntry", "entryid condition", CONDITION},
    {"MissionSeasonsEntry", "entryid", "title=text",
     "imgpathmissionsbanner@ imgpathmissionsbackground@ imgpathseasoncompletebanner@"},
    {"MissionsHighlightDataEntry", "missionid",
     "missionid=mission waittarget=DepartmentType specialhighlightcase=SpecialHighlightCase "
     "sceneindexenum=SceneIndexEnum popupsceneindex=PopUpSceneIndex"},
    {"PassiveMissionEntry", "entryid mission",
     STAFF "title=text description=text claimdescription=text rewardstype=MissionRewardType startnarrative=narrative "
     "endnarrative=narrative conditionid=condition endnarrativesnippetid=snippet availableinhospitalid=hospital",
     "", "rewardstype|rewardsamount"},
    {"SecondaryMissionDataEntry", "entryid mission",
     MISSION_TEXTS MISSION_REWARDS STAFF OPERATIONS "missionidsprecondition=mission availableinhospitalid=hospital", "",
     "missionrewardtype|missionrewardamount missiontitle|missiondescription|successdescription"},
    {"SecondaryMissionConfigEntry", "minlevel"},
    {"GrindMissionsDataEntry", "entryid mission",
     MISSION_TEXTS MISSION_REWARDS STAFF OPERATIONS "roomidrequire=DepartmentType availableinhospitalid=hospital", "",
     kMissionRewards},
    {"ProgressiveMissionDataEntry", "entryid mission",
     MISSION_REWARDS "missionidrequired=mission availableinhospitalid=hospital", "", kMissionRewards},
    {"DailyMissionDataEntry", "id mission",
     STAFF_CAMEL "missionTitle=text missionDescription=text successDescription=text hospitalId=hospital "
     "missionRewardType=MissionRewardType", "", "missionRewardType|missionRewardAmount"},
    {"DisasterDataEntry", "id disaster",
     "missionids=mission rewardtypes=MissionRewardType titlekey=text descriptionkey=text failuredescriptionkey=text "
     "innarrative=disasterNarrative outsuccessnarrative=disasterNarrative outfailurenarrative=disasterNarrative "
     "availableinhospitalid=hospital", "", "rewardtypes|rewardamounts"},
    {"DisasterMissionDataEntry", "entryid mission", MISSION_TEXTS MISSION_REWARDS STAFF, "", kMissionRewards},
    {"GeneralDisasterDataEntry", "disastergeneraldataentriesid disasterValue"},

    {"NarrativeDataEntry", "entryid narrative", "screentext=text"},
    {"EventNarrativeDataEntry", "entryid narrative", "screentext=text"},
    {"DisasterNarrativeDataEntry", "entryid disasterNarrative", "screentext=text"},
    {"NarrativeCharactersAssetsEntry", "narrativecharacters", "namelocalizedkey=text",
     "happymoodasset@ normalmoodasset@ sadmoodasset@ angrymoodasset@ surprisedmoodasset@ darkmoodasset@ "
     "depressedmoodasset@"},
    {"GodVoiceDataEntry", "entryid hint", "voicetext=text nextvoiceonclose=hint"},
    {"VodOdoDataEntry", "godboxid",
     "missionrequriementid=mission godboxtextkey=text availableinhospital=hospital godboxrequirementid=VodOdoID",
     "godboxpath@assetbundlename"},
    {"TutorialDataEntry", "tutorialid", "tutorialtitlekey=text", "tutorialpath@"},

    {"EventScheduleDataEntry", "id event", "narrativeids=narrative missionidtostart=mission"},
    {"EventRewardsByTierDataEntry", "eventid+id",
     MISSION_REWARDS "eventid=event titleid=text descriptionid=text rewardinstanceidonduplicate=reward rewardhospital=hospital"},
    {"EventDepartmentDataEntry", "eventid+evonumber+departmentId eventDepartment", "eventid=event namelocalizedkey=text",
     "assetname@assetbundlename staffpopulationassetname@staffpopulationassetbundlename"},
    {"EventMissionDataEntry", "eventid+entryid mission",
     MISSION_TEXTS MISSION_REWARDS STAFF "eventid=event departmentid=eventDepartment conditionid=eventCondition", "",
     kMissionRewards},
    {"EventConditionDataEntry", "entryid eventCondition", CONDITION "conditionhintkey=text"},
    {"StaffTrainingEventDataEntry", "id", "titleKey=text stepIds=trainingStep introNarrativeIds=narrative"},
    {"StaffTrainingEventStepDataEntry", "id trainingStep", "staffName=staff missionIds=mission"},
    {"StaffTrainingEventMissionDataEntry", "id mission",
     STAFF_CAMEL "missionTitle=text missionDescription=text successDescription=text startNarrative=narrative "
     "endNarrative=narrative missionRewardType=MissionRewardType", "", "missionRewardType|missionRewardAmount"},

    {"StaffDataEntry", "stafftypeid staff", "namelocalizedkey=text",
     "photoassetname@photoassetabpackage efficiencyiconassetname@efficiencyiconabpackage "
     "staffcollectioniconname@staffcollectioniconabpackage"},
    {"StaffEnergyEntry", "energyconfigurationid energyValue"},
    {"StaffTrainingConfigEntry", "stafftrainingconfigid"},
    {"TrainingCardEntry", "trainingcardid trainingCard", "", "imageasset@imagebundle"},
    {"StaffTransferCostEntry", "staffrank"},
    {"HRGeneralDataEntry", "hrgeneraldata hiringValue"},

    {"OperationsMainDataEntry", "entryid operation",
     "operationtypes=OperationTypes opblocks=block entercameratype=SurgeryMoveType exitcameratype=SurgeryMoveType brieftitle=text briefdescription=text",
     "briefimagepath@briefimageassetbundle", "opblocks|entercameratype|exitcameratype"},
    {"OperationsOpblocksDataEntry", "entryid block",
     "startmessageid=message endmessageid=message specialmessages=message qteid=qte", "assetname@assetbundlename"},
    {"OperationsGrindingDataEntry", "entryid", "briefdescription=text opentriesid=operation"},
    {"OperationsForMissionDataEntry", "missionentryid",
     "briefdescription=text opentriesid=operation unlockedcontentdesckey=text",
     "unlockedcontentimgpath@unlockedcontentimgbundle",
     "unlockedcontentimgpath|unlockedcontentimgbundle|unlockedcontentdesckey|unlockedcontenttype"},
    {"QteDataEntry", "entryid qte", "qteelements=qteElement startmessage=message"},
    {"QteElementsDataEntry", "entryid qteElement", "", "assetname@assetbundlename"},
    {"QteConfigEntry", "entryid qteValue"},
    {"SurgeryMessageCommonEntry", "messageid message", "messagedialogkey=text", "charactericonname@charactericonabundle"},
    {"EfficiencyDataEntry", "efficiencytypes efficiency"},
    {"DifficultyDataEntry", "difficultylevel", "difficultynamekey=text"},

    {"ResearchTopicDataEntry", "entryid topic", "title=text rootnodeid=node endnodeids=node rewardtypes=MissionRewardType", "",
     "rewardtypes|rewardamounts departmenttypeunlock|departmentlevelunlock"},
    {"ResearchNodesDataEntry", "entryid node",
     STAFF "title=text description=text nodedependencyid=node boostid=boost topicid=topic "
     "nodebranchconfiguration=NodeBranchConfiguration"},
    {"TreeLevelScaleDataEntry", "treelevel treeLevel"},
    {"GameBoostsDataEntry", "entryid boost", "name=text desc=text boosttypedesc=text"},

    {"SkinDataEntry", "skinid skin", "namelocalizedkey=text descriptionlocalizedkey=text availableinhospitalid=hospital",
     "iconname@iconbundle materialiconpath@materialiconbundle"},
    {"SkinCompositionEntry", "id", "skinid=skin hospital=hospital", "assetname@assetbundlename"},
    {"SkinDepartmentEntry", "departmentskinid departmentSkin",
     "departmenttype=DepartmentType namelocalizedkey=text descriptionlocalizedkey=text shortnamelocalizedkey=text",
     "assetname@assetbundlename imageassetname@imageassetbundlename iconassetname@iconassetbundlename "
     "materialiconpath@materialiconbundle"},
    {"SeasonalDecorationsEntry", "eventdecorationid", "",
     "cameraeffectsnameassetname@cameraeffectsassetbundle "
     "environmentdecorationassetnames@environmentdecorationassetbundles "
     "hospitaltiledecorationassetnames@hospitaltiledecorationassetbundles "
     "roofdecorationassetnames@roofdecorationassetbundles "
     "departmentcoverdecorationassetname@departmentcoverdecorationassetbundle "
     "materialchangesourceids@materialchangesourcebundle",
     "environmentdecorationassetnames|environmentdecorationassetbundles "
     "hospitaltiledecorationassetnames|hospitaltiledecorationassetbundles "
     "roofdecorationassetnames|roofdecorationassetbundles "
     "departmentcoverdecorationassetname|departmentcoverdecorationassetbundle "
     "materialchangesourceids|materialchangesourcebundle|materialchangetargetids"},
    {"MovieEpisodesDataEntry", "movieepisodeid episode", "episodepostertitlelockey=text", "episodeassetpath@"},
    {"MovieEpisodeSnippetsDataEntry", "movieepisodesnippetid snippet"},
    {"MovieEpisodesRewardsEntry", "rewardinstanceid episodePiece", "movieepisodeid=episode"},

    {"RewardInstancesEntry", "rewardid reward", "itemtypeenumarray=ItemTypeEnum", "",
     "itemidarray|itemtypeenumarray|amountarray"},
    {"GachaItemCollectionEntry", "gachaitemcollectionid boxContent", "stafftoshow=staff", "itemimagepaths@"},
    {"FriendInviteRewardsEntry", "friendinviterewardsid", "rewardtypes=MissionRewardType", "", "rewardtypes|rewardamounts"},
    {"AchievementEntry", "achievementid", "triggermission=mission"},
    {"AchievementsInGameEntry", "achievementid achievement",
     "countinhospitalid=hospital dependsonachievementid=achievement namekey=text desckey=text"},
    {"AchievementsInGameIconsEntry", "baseachievementid", "baseachievementid=achievement", "iconpath@iconbundle"},
    {"RateUsEntry", "rateusconfigurationid rateUsValue"},
    {"PlayerLevelEntry", "level", "rewardtypes=MissionRewardType surgeryunlocked=levelSurgery", "", "rewardtypes|rewards"},
    {"PlayerRankEntry", "rankid", "", "rankassetpath@ rankbigassetpath@"},
    {"PlayerLevelSurgeryEntry", "surgeryid levelSurgery", "titlekey=text", "imagepath@imagebundle"},
    {"PositiveLoginAdsData", "hospitalId", "hospitalId=hospital"},
    {"SplashScreensEntry", "splashscreenid"},
    {"GeneralDataEntry", "generaldataentriesid generalValue", "generaldataentriesid=GeneralDataEntriesId"},
    {"AudioConfigurationEntry", "audioeventstype sound", "", "audioassetname@assetbundlename"},
    {"AudioABConfigurationEntry", "", "", "audioassetentry@assetbundlename"},
    {"ABPackagesEntry", "packageid", "askdescriptionidoverride=text optoutdescriptionidoverride=text"},
};
// clang-format on

// Rows hold enumerations as numbers. `first` skips the values below it.
template <class E>
std::vector<std::string> NumbersOf(size_t first = 0) {
  std::vector<std::string> numbers;
  // An enumerator with the value 3 becomes the text "3", not its name.
  for (const E value : EnumValues<E>()) numbers.push_back(std::to_string(static_cast<int>(value)));
  // The cut goes by position in EnumValues, not by the number itself: with the values 0, 1, 2 and
  // `first` 1, "1" and "2" remain. It matches skipping the lower values only while the enumeration
  // starts at 0 and rises without gaps. `first` must not exceed the count of values, or the range
  // to erase would run past the end.
  numbers.erase(numbers.begin(), numbers.begin() + static_cast<std::ptrdiff_t>(first));
  return numbers;
}

// Maps the type name of each given enumeration to the set of its value names. The keys come from
// the enumeration's own table, so a reference in kRules has to use that same name as its kind.
template <class... E>
OrderedMap<std::string, std::set<std::string>> NamesOf() {
  OrderedMap<std::string, std::set<std::string>> names;
  // E() is a throwaway value whose type selects the table. The loop keeps addresses, so
  // EnumTableOf has to return a reference to a table that outlives the call.
  for (const EnumTable* table : {&EnumTableOf(E())...}) {
    // The set is created with the first name, so an enumeration without entries gets no key at all
    // rather than an empty set.
    for (const auto& entry : table->entries) names.GetOrAdd(table->typeName).emplace(entry.name);
  }
  return names;
}

}  // namespace

// The span and the views in it point at constants, so callers may keep them for the whole run. As
// an example of a rule, EventMissionDataEntry has the key "eventid+entryid mission": two rows may
// share an entryid as long as their eventid differs, and the ids count as missions. A key without
// a kind, such as "minlevel", only has to be unique, and an empty one, as in
// WorldmapUnlockDataEntry, asks for nothing. A new kind must be spelled alike in the key that
// declares it and in the references that use it.
std::span<const RowRule> RowRules() { return kRules; }

// Built anew on each call, since the numbers are worked out from the enumerations; a value added
// to one of those becomes a required id without a change here. One kind may trigger several rules:
// a single `staff` id calls for two energy values and for "HROpen". Where both kinds are the same,
// as with `generalValue`, the first id of the kind makes the listed ones compulsory, while a
// content set without that kind passes.
std::vector<RequiredIds> RequiredIdRules() {
  // The kinds in the second place are those that keys in kRules declare, for instance `treeLevel`
  // by TreeLevelScaleDataEntry. `sound` leaves out the first AudioEventsType, so no row is
  // demanded for it.
  return {
      {"generalValue", "generalValue", {"MainMissionHidingAttentionIcon"}},
      {"sound", "sound", NumbersOf<AudioEventsType>(1)},
      {"staff", "energyValue", {"EnergyToRestoreOnCycle", "EnergyRestoreCycleSecs"}},
      {"staff", "hiringValue", {"HROpen"}},
      {"operation", "efficiency", NumbersOf<EfficiencyTypes>()},
      {"qte",
       "qteValue",
       {"QteCircleClickTimeEasy", "QteCircleClickTimeMedium", "QteCircleClickTimeHard", "QteCircleReductionTimeEasy",
        "QteCircleReductionTimeMedium", "QteCircleReductionTimeHard", "QteSliderTimeEasy", "QteSliderTimeMedium",
        "QteSliderTimeHard", "QteSliderDeltaAnimationSpeed", "QteSliderGoBackAnimationSpeed",
        "QteSliderInactivityTime"}},
      {"topic", "treeLevel", {"9999", "10000"}},
      {"disaster", "disasterValue", NumbersOf<DisasterGeneralDataEntriesId>()},
      {"rateUsValue", "rateUsValue", NumbersOf<RateUsConfigurationId>()},
  };
}

// Needs an entry for every enumeration that kRules uses as a kind, such as StaffCategory in STAFF.
// When a rule starts to refer to another enumeration, add it here too, or there are no names to
// hold the field's values against.
OrderedMap<std::string, std::set<std::string>> EnumerationNames() {
  // The list is wider than the references in kRules: CurrencyTypes and StaffRank, for example, are
  // no kind there. Enumerations whose ids are required as numbers, such as EfficiencyTypes, are
  // not in it.
  return NamesOf<ConditionDirection, ConditionTypes, ConsumableType, CurrencyTypes, DepartmentLogicType, DepartmentType,
                 DonationTypes, GeneralDataEntriesId, ItemTypeEnum, MissionRewardType, MissionStates,
                 MultiParameterStatisticValues, NodeBranchConfiguration, ObjectiveFamily, OperationTypes,
                 PassiveMissionStates, PopUpSceneIndex, ResearchResourceType, SceneIndexEnum, SpecialHighlightCase,
                 SpecialTypes, StaffCategory, StaffRank, StatisticValues, SurgeryMoveType, TrainingItemTypes,
                 VodOdoID>();
}

// General values share one row type, so kRules cannot give their text a fixed kind; it is told
// from the wording of the id instead. The tests run from the narrowest to the widest, and the
// first that fits decides. A new id that happens to contain one of these words gets that kind as
// well.
std::string_view KindOfGeneralValue(std::string_view id) {
  // Has to come first: the id contains "Mission" and would otherwise be taken for a mission. The
  // spelling is part of the id and must stay as it is.
  if (id == "MainMissionForInstantRoomContruction") return "DepartmentType";
  // Ahead of the mission test, so that an id with both words counts as a narrative.
  if (Contains(id, "Narrative")) return "narrative";
  // The conditional takes the whole chain of tests as its condition.
  // "MainMissionHidingAttentionIcon" gives "mission" through its middle, while an id that ends in
  // "SlotIdx" needs no such word. Anything else, an empty id included, gives the empty kind, which
  // means that the text names no id.
  return Contains(id, "Mission") || id.ends_with("SlotIdx") || id.ends_with("AfterReward") ? "mission" : "";
}

}  // namespace game
