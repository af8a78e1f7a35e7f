#pragma once

#include "game/prelude.h"

namespace game {

// The single design values that features look up in DataManager::GeneralDataMap.
NAMED_ENUM(GeneralDataEntriesId, MissionCapForSurgeryFeedback, MainMissionForInstantRoomContruction,
           OpRoomFreeConstructionMissionIdx, WardFreeConstructionMissionIdx, ExamRoomFreeConstructionMissionIdx,
           PlayerConstructionLimit, PlayerUpgradeLimit, DepartmentAnimatedStaffMaxAmount, DepartmentMaxUpgradeLevel,
           DepartmentCancelBuildReturnPercentage, DepartmentCancelUpgradeReturnPercentage, TrainingCardApplicationCost,
           FTUEFirstConstructionSlotIdx, FTUESecondConstructionSlotIdx, FTUEThirdConstructionSlotIdx,
           OperationMinHdrToReachWarningState, MainMissionHidingAttentionIcon, MainMissionForVideoAdInShop,
           FTUECharacterNameNarrativeIDx, FTUEHospitalNameNarrativeIDx, DelayBetweenFacebookLikePopup,
           CashRewardForSharing, ShareLimitPerDay, MistakePointsMultiplier, LifePointsMultiplier, TimePointsMultiplier,
           DefaultGrindingOpDifficulty, FreeRushPassiveMissionId, MissionToEnableDepartmentDiagnosticButton,
           ShareEnablingMission, NarrativeCapForToolGlow, MissionToGlowTaskButton, PointsToReputationMultiplier,
           MinToNextOperationSecondaryMission, MissionNeededToShowSecondaryMissions, SplashScreenMissionId,
           DelayBetweenWhatsComingUpPopup, LocalizationVersion, OperationMaxDifficultyToShowToolNames,
           MissionToDisableStaffTrayFilter, MissionToActiveAllAlerts, MissionToShowDailyBonus,
           MissionNeededToShowStarterPack, PlayerLevelToDisplayBillboard, ChangeDayTime, PopupOfferStartDate,
           PopupOfferLengthInDays, PlayerLevelToDisplayPopupOffer, ShowSpecialOffer, EnableTreeLevelUp,
           EnableTreeLockByPath, EnableResearchReplayability, MaxExpansionFloors, NewOpsTimesToForceHighlights,
           PlayerLevelToDisplayBreakRoomBoostVideoAd, SecondaryMissionIdForSocialLoginVododo,
           SecondaryMissionIdForInviteFriendVododo, CloseAllAdditiveScenesAfterReward, EnableFinishNowMission,
           LevelToUnlockUpgradeButton, PlayerLevelToDisplaySplashScreen, DefaultMaxStaffTransfers,
           FirstStaffTransferMissionId, FTUESecondHospitalNameNarrativeIDx, RotatingSplashScreenTriggers,
           RequestSplashScreensOnHospitalFocus, MinDownloadABAsk, EventStoreOfferIdForFree, StaffTrayGachaID,
           BreakRoomFreeConstructionMissionIdx, AchievementsActivateAfterMissionId, NextNarrative,
           MissionRequiredForSplashScreens, FTUEBuyWardSlotIndex, TutorialTapToContinueDeadTime, FTUEMigrationSafeLevel,
           TopUpFormulaValue, Max);

}  // namespace game
