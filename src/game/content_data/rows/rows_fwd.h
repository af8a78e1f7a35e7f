/*
 * Declares the row types by name alone, so that code which only passes rows around need not
 * include their definitions. A std::shared_ptr to an incomplete type can be held, copied and
 * released, so RowPtr and RowList work with these names; creating a row or touching its fields
 * needs the row's own header. RowList is a type of its own rather than an alias of the vector,
 * which lets row_reading.h give it a codec that appends. RowPtr adds const, so whoever looks a row
 * up cannot change the shared one through it.
 */
#pragma once

#include "game/prelude.h"

namespace game {

// The names are in byte order, capitals before small letters, which is why FTUEDataEntry stands
// before FriendInviteRewardsEntry.
struct ABPackagesEntry;
struct AchievementEntry;
struct AchievementsInGameEntry;
struct AchievementsInGameIconsEntry;
struct AudioABConfigurationEntry;
struct AudioConfigurationEntry;
struct CashGeneratorEntry;
struct CashLimiterEntry;
struct ConditionDataEntry;
struct ContentUnlockerEntry;
struct DailyMissionConfigData;
struct DailyMissionDataEntry;
struct DepartmentAssetVariationsEntry;
struct DepartmentCosts;
struct DepartmentDataEntry;
struct DepartmentDescriptionEntry;
struct DepartmentLogicTypeIconEntry;
struct DepartmentPrerequisitesEntry;
struct DepartmentsAvailabilityEntry;
struct DifficultyDataEntry;
struct DisasterDataEntry;
struct DisasterMissionDataEntry;
struct DisasterNarrativeDataEntry;
struct EfficiencyDataEntry;
struct EnergyRegeneratorEntry;
struct EventConditionDataEntry;
struct EventDepartmentDataEntry;
struct EventMissionDataEntry;
struct EventNarrativeDataEntry;
struct EventRewardsByTierDataEntry;
struct EventScheduleDataEntry;
struct FTUEDataEntry;
struct FriendInviteRewardsEntry;
struct GachaItemCollectionEntry;
struct GameBoostsDataEntry;
struct GeneralDataEntry;
struct GeneralDisasterDataEntry;
struct GodVoiceDataEntry;
struct GrindMissionsDataEntry;
struct HRGeneralDataEntry;
struct HospitalDataEntry;
struct HospitalLogoDataEntry;
struct MissionDataEntry;
struct MissionSeasonsEntry;
struct MissionsHighlightDataEntry;
struct MovieEpisodeSnippetsDataEntry;
struct MovieEpisodesDataEntry;
struct MovieEpisodesRewardsEntry;
struct NarrativeCharactersAssetsEntry;
struct NarrativeDataEntry;
struct OperationsForMissionDataEntry;
struct OperationsGrindingDataEntry;
struct OperationsMainDataEntry;
struct OperationsOpblocksDataEntry;
struct PassiveMissionEntry;
struct PatientGeneratorEntry;
struct PerkEntry;
struct PlayerLevelEntry;
struct PlayerLevelSurgeryEntry;
struct PlayerRankAndLevel;
struct PlayerRankEntry;
struct PositiveLoginAdsData;
struct PositiveLoginShopData;
struct PriceAmount;
struct ProgressiveMissionDataEntry;
struct QteConfigEntry;
struct QteDataEntry;
struct QteElementsDataEntry;
struct RateUsEntry;
struct ResearchDepartmentEntry;
struct ResearchNodesDataEntry;
struct ResearchTopicDataEntry;
struct RewardInstancesEntry;
struct SeasonalDecorationsEntry;
struct SecondaryMissionConfigEntry;
struct SecondaryMissionDataEntry;
struct SkinCompositionEntry;
struct SkinDataEntry;
struct SkinDepartmentEntry;
struct SplashScreensEntry;
struct StaffDataEntry;
struct StaffEnergyEntry;
// The level of such a row follows from its position and reading appends, so the order in which
// files are merged matters.
struct StaffTrainingConfigEntry;
// An event refers to its steps through stepIds, and a step to its missions through missionIds.
struct StaffTrainingEventDataEntry;
struct StaffTrainingEventMissionDataEntry;
struct StaffTrainingEventStepDataEntry;
struct StaffTransferCostEntry;
struct SurgeryMessageCommonEntry;
struct TrainingCardEntry;
struct TreeLevelScaleDataEntry;
struct TutorialDataEntry;
struct VodOdoDataEntry;
struct WorldmapUnlockDataEntry;

// A design row, shared between its table and whoever looked it up.
template <class Row>
using RowPtr = std::shared_ptr<const Row>;

// The rows of one list of a table, as read from its files or from the backend.
template <class Row>
struct RowList : std::vector<std::shared_ptr<Row>> {};

}  // namespace game
