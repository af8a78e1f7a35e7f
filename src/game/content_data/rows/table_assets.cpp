/*
 * Lists for Fields the members of two families of data: the table assets in `tables` and the
 * sections of the game data in `JSONGameData`. Some struct names, such as StaffData, occur in both
 * namespaces with different members, so check the namespace before changing a list. In `tables`
 * the names are row lists; in `JSONGameData` the sections end in GameData, which gathers them. The
 * bodies stand here because this is where all_rows.h is included, while the tables header takes
 * just rows_fwd.h.
 */
#include "game/content_data/rows/table_assets.h"

#include "game/content_data/rows/all_rows.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/rows/row_reading.h"

namespace game {
namespace tables {

void DepartmentsData::Describe(Fields& fields) {
  // A new list in the struct must be added here too, or Fields does not learn of it.
  FIELDS(fields, DepartmentDataEntries, PatientGeneratorEntries, CashGeneratorEntries, ResearchDepartmentEntries,
         CashLimiterEntries, EnergyRegeneratorEntries, ContentUnlockerEntries, DepartmentAssetVariationsEntries,
         DepartmentDescriptionEntries, DepartmentLogicTypeIconEntries);
}

void StaffData::Describe(Fields& fields) {
  // Transfer costs also have a list in JSONGameData::StaffData, so a change to their shape may
  // concern both.
  FIELDS(fields, StaffDataEntries, StaffTransferCostEntries, StaffEnergyEntries, StaffTrainingConfigEntries);
}

void SeasonalDecorationsData::Describe(Fields& fields) { FIELDS(fields, SeasonalDecorationsEntries); }

void MissionsData::Describe(Fields& fields) {
  // NarrativeDataEntries has the same row type as STEventNarrativeDataEntries of the staff
  // training events. A change to that row affects both assets.
  FIELDS(fields, MissionDataEntries, NarrativeDataEntries, ConditionDataEntries, GodVoiceDataEntries,
         NarrativeCharactersAssetsEntries);
}

void SecondaryMissionsData::Describe(Fields& fields) { FIELDS(fields, SecondaryMissionDataEntries); }

void SecondaryMissionsConfigData::Describe(Fields& fields) { FIELDS(fields, SecondaryMissionConfigEntries); }

void DailyMissionsData::Describe(Fields& fields) { FIELDS(fields, DailyMissionDataEntries); }

void GrindMissionsData::Describe(Fields& fields) { FIELDS(fields, GrindMissionsDataEntries); }

// Despite the general name of the struct, its one list holds passive missions.
void NewMissionData::Describe(Fields& fields) { FIELDS(fields, PassiveMissionEntries); }

void MissionSeasonsData::Describe(Fields& fields) { FIELDS(fields, MissionSeasonsEntries); }

void MissionsHighlightData::Describe(Fields& fields) { FIELDS(fields, MissionsHighlightDataEntries); }

void SurgeryMessagesData::Describe(Fields& fields) { FIELDS(fields, SurgeryMessageCommonEntries); }

void OperationsData::Describe(Fields& fields) {
  // Blocks are a list of their own instead of being nested in the operations; an operation holds
  // its opblocks as texts.
  FIELDS(fields, OperationsMainDataEntries, OperationsGrindingDataEntries, OperationsForMissionDataEntries,
         OperationsOpblocksDataEntries);
}

void QteData::Describe(Fields& fields) { FIELDS(fields, QteDataEntries, QteElementsDataEntries, QteConfigEntries); }

void EfficiencyData::Describe(Fields& fields) { FIELDS(fields, EfficiencyDataEntries); }

void AudioConfigurationData::Describe(Fields& fields) {
  FIELDS(fields, AudioConfigurationEntries, AudioABConfigurationEntries);
}

void PlayerLevelData::Describe(Fields& fields) {
  FIELDS(fields, PlayerRankEntries, PlayerLevelEntries, PlayerLevelSurgeryEntries);
}

void SocialData::Describe(Fields& fields) { FIELDS(fields, AchievementEntries, RateUsEntries); }

void TutorialData::Describe(Fields& fields) { FIELDS(fields, TutorialDataEntries, VodOdoDataEntries); }

void FTUEData::Describe(Fields& fields) { FIELDS(fields, FTUEDataEntries); }

void MovieEpisodesData::Describe(Fields& fields) {
  FIELDS(fields, MovieEpisodesDataEntries, MovieEpisodeSnippetsDataEntries, MovieEpisodesRewardsEntries);
}

void ResearchData::Describe(Fields& fields) {
  FIELDS(fields, ResearchTopicDataEntries, ResearchNodesDataEntries, TreeLevelScaleDataEntries);
}

void GameBoostsData::Describe(Fields& fields) { FIELDS(fields, GameBoostsDataEntries); }

// Also serves tables::MissionEventData, which derives from LoopedEventData and declares no
// Describe of its own. A list added here therefore reaches both assets.
void LoopedEventData::Describe(Fields& fields) {
  FIELDS(fields, EventScheduleDataEntries, EventNarrativeDataEntries, EventRewardsByTierDataEntries,
         EventDepartmentDataEntries, EventMissionDataEntries, EventConditionDataEntries);
}

void ABPackagesData::Describe(Fields& fields) { FIELDS(fields, ABPackagesEntries); }

void StaffTrainingEventData::Describe(Fields& fields) {
  // The last three lists have shorter names than their row types. FIELDS takes the member names,
  // so these must match the struct and not the row type.
  FIELDS(fields, StaffTrainingEventDataEntries, STEventStepDataEntries, STEventMissionDataEntries,
         STEventNarrativeDataEntries);
}

}  // namespace tables

namespace JSONGameData {

void DepartmentsData::Describe(Fields& fields) { FIELDS(fields, departmentEntriesData, departmentLogicTypeIconsData); }

void GachaAndRewardsData::Describe(Fields& fields) {
  FIELDS(fields, rewardInstancesEntriesData, trainingCardsEntriesData, friendInviteRewardsEntriesData,
         gachaItemCollectionEntriesData);
}

void GeneralConfigData::Describe(Fields& fields) {
  // Difficulty entries belong to this section; no struct in `tables` has a list of
  // DifficultyDataEntry.
  FIELDS(fields, generalEntriesData, hospitalLogoEntriesData, difficultyEntriesData);
}

// Unrelated to tables::MissionEventData apart from the name: this one has a single schedule list,
// the other inherits the six lists of LoopedEventData.
void MissionEventData::Describe(Fields& fields) { FIELDS(fields, eventScheduleEntriesData); }

void StaffData::Describe(Fields& fields) { FIELDS(fields, staffTransferCostEntriesData); }

void SkinsData::Describe(Fields& fields) {
  FIELDS(fields, skinDataEntriesData, skinCompositionEntriesData, skinDepartmentEntriesData);
}

void DisasterConfigData::Describe(Fields& fields) {
  FIELDS(fields, disasterEntriesData, disasterMissionEntriesData, disasterNarrativeEntriesData,
         generalDisasterEntriesData);
}

void PerksData::Describe(Fields& fields) { FIELDS(fields, perkEntriesData); }

void HospitalsData::Describe(Fields& fields) {
  FIELDS(fields, hospitalDataEntriesData, worldMapUnlockData, departmentsAvailabilityData);
}

void HRData::Describe(Fields& fields) { FIELDS(fields, hrGeneralData); }

void SplashScreensData::Describe(Fields& fields) { FIELDS(fields, splashScreensData); }

void ProgressiveMissionsData::Describe(Fields& fields) { FIELDS(fields, progressiveMissionDataEntriesData); }

void AchievementsInGameData::Describe(Fields& fields) {
  FIELDS(fields, achievementsInGameEntriesData, achievementsInGameIconsData);
}

void PositiveLoginData::Describe(Fields& fields) { FIELDS(fields, positiveLoginAdsData, positiveLoginShopData); }

// Names the fourteen sections described above, as the root that DataManager::LoadGameData
// receives. A new section needs its own Describe as well as a name here.
void GameData::Describe(Fields& fields) {
  FIELDS(fields, departmentsData, gachaAndRewardsData, generalConfigData, missionEventData, staffData, skinsData,
         disasterConfigData, perksData, hospitalsData, hrData, splashScreensData, progressiveMissionsData,
         achievementsInGameData, positiveLoginData);
}

}  // namespace JSONGameData
}  // namespace game
