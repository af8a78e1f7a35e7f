/*
 * Groups the backend's row lists by feature and nests the groups in one root, GameData. A key path
 * follows the members: the hospitals lie under hospitalsData, then hospitalDataEntriesData.
 * Renaming a member therefore changes the key that is looked up, while renaming a type does not.
 * The rows themselves are defined in other headers, which code that looks inside a row has to
 * include.
 */
#pragma once

#include "game/content_data/rows/rows_fwd.h"

// The tables that come from the backend. Member names are the JSON keys; an absent list reads as empty.
namespace game::JSONGameData {

struct DepartmentsData {
  RowList<DepartmentDataEntry> departmentEntriesData;
  RowList<DepartmentLogicTypeIconEntry> departmentLogicTypeIconsData;

  void Describe(Fields& fields);
};

struct GachaAndRewardsData {
  RowList<RewardInstancesEntry> rewardInstancesEntriesData;
  RowList<TrainingCardEntry> trainingCardsEntriesData;
  RowList<FriendInviteRewardsEntry> friendInviteRewardsEntriesData;
  RowList<GachaItemCollectionEntry> gachaItemCollectionEntriesData;

  void Describe(Fields& fields);
};

struct GeneralConfigData {
  // The id of a row decides which of its value fields counts, so a reader must know the id before
  // it picks intvalue, stringvalue or floatvalue.
  RowList<GeneralDataEntry> generalEntriesData;
  RowList<HospitalLogoDataEntry> hospitalLogoEntriesData;
  RowList<DifficultyDataEntry> difficultyEntriesData;

  void Describe(Fields& fields);
};

struct MissionEventData {
  RowList<EventScheduleDataEntry> eventScheduleEntriesData;

  void Describe(Fields& fields);
};

struct StaffData {
  RowList<StaffTransferCostEntry> staffTransferCostEntriesData;

  void Describe(Fields& fields);
};

struct SkinsData {
  RowList<SkinDataEntry> skinDataEntriesData;
  RowList<SkinCompositionEntry> skinCompositionEntriesData;
  RowList<SkinDepartmentEntry> skinDepartmentEntriesData;

  void Describe(Fields& fields);
};

struct DisasterConfigData {
  RowList<DisasterDataEntry> disasterEntriesData;
  RowList<DisasterMissionDataEntry> disasterMissionEntriesData;
  // These rows inherit every column of NarrativeDataEntry, so a change to the story dialogue's
  // columns changes this table too.
  RowList<DisasterNarrativeDataEntry> disasterNarrativeEntriesData;
  RowList<GeneralDisasterDataEntry> generalDisasterEntriesData;

  void Describe(Fields& fields);
};

struct PerksData {
  RowList<PerkEntry> perkEntriesData;

  void Describe(Fields& fields);
};

struct HospitalsData {
  // Row order carries meaning: the first row is the default hospital, so sorting or filtering this
  // list can change the default.
  RowList<HospitalDataEntry> hospitalDataEntriesData;
  // A row can leave out either test, with a negative level or the mission "NONE".
  RowList<WorldmapUnlockDataEntry> worldMapUnlockData;
  RowList<DepartmentsAvailabilityEntry> departmentsAvailabilityData;

  void Describe(Fields& fields);
};

struct HRData {
  RowList<HRGeneralDataEntry> hrGeneralData;

  void Describe(Fields& fields);
};

struct SplashScreensData {
  RowList<SplashScreensEntry> splashScreensData;

  void Describe(Fields& fields);
};

struct ProgressiveMissionsData {
  RowList<ProgressiveMissionDataEntry> progressiveMissionDataEntriesData;

  void Describe(Fields& fields);
};

struct AchievementsInGameData {
  RowList<AchievementsInGameEntry> achievementsInGameEntriesData;
  RowList<AchievementsInGameIconsEntry> achievementsInGameIconsData;

  void Describe(Fields& fields);
};

struct PositiveLoginData {
  RowList<PositiveLoginAdsData> positiveLoginAdsData;
  // A single object and not a list. The pointer starts out null, so test it before use.
  std::shared_ptr<PositiveLoginShopData> positiveLoginShopData;

  void Describe(Fields& fields);
};

// The member "GameData" of the remote configuration.
struct GameData {
  // The keys are the member names and not the type names, which differ in more than the first
  // letter for hrData of type HRData.
  DepartmentsData departmentsData;
  GachaAndRewardsData gachaAndRewardsData;
  GeneralConfigData generalConfigData;
  MissionEventData missionEventData;
  StaffData staffData;
  SkinsData skinsData;
  DisasterConfigData disasterConfigData;
  PerksData perksData;
  HospitalsData hospitalsData;
  HRData hrData;
  SplashScreensData splashScreensData;
  ProgressiveMissionsData progressiveMissionsData;
  AchievementsInGameData achievementsInGameData;
  PositiveLoginData positiveLoginData;

  void Describe(Fields& fields);
};

}  // namespace game::JSONGameData
