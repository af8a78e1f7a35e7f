/*
 * Binds the text keys to fields, so that scene data can replace the defaults set in the header.
 * Both FIELDS calls fill the same Fields object, and a key named in neither would keep its default
 * whatever the scene says. The values are lookup keys, so a replacement must be another key and
 * not a text for display.
 */
#include "game/content_data/localization/localization_constants.h"

namespace game {

void LocalizationConstants::Describe(Fields& fields) {
  // Members are listed by their identifiers, so one renamed or removed in the header has to be
  // changed here too, while a newly added one compiles without being listed and is easily
  // forgotten.
  FIELDS(fields, CancelKey, WarningKey, LockedKey, StartKey, ConfirmKey, SkipKey, RetryKey, RetryingKey, ClaimKey,
         CompleteKey, ShowKey, ActiveKey, ObjectiveKey, CompletedKey, FailedKey, LockedRequirementDescKey, DonateKey,
         ResearchKey, SocialKey, ChangeKey, PassiveKey, RushKey, CloseKey, NextKey, FreeKey, BuyKey, TmKey,
         PerkUnlocksAtLevel, PerkLockedDueNotPreviousPerk, PerkLevelTitle, SeasonPopUpTitleCompleted,
         DefaultHospitalNameKey, HospitalNamePopupTitle, TransactionNotDoneTitleKey, TransactionNotDoneDescKey,
         NotEnoughCurrencyKey, NotEnoughSCTitleKey, NotEnoughHCTitleKey, LocalizationPluralSuffix, ExitOperationKey,
         ExitSurgeryDescription, ExitOperationDescriptionKey, ConnectionErrorKey, ConnectionErrorSubtitleKey,
         ConnectionErrorDescriptionKey, NetworkErrorDescriptionKey, DepartmentDiagnosticKey, BuildKey,
         PatientGeneratorFunctionKey, CashGeneratorFunctionKey, CashGeneratorCapacityKey, FullHospitalFunctionKey,
         InitDownloads, LevelUpCongratulationsKey, LevelLabel, MaxLevelLabel, ReputationLabel, StepDownloadConfig,
         StepDownloadAssets, StepDownloadProfile, UpgradeWarningSubTitle, UpgradeWarningDesc,
         UpgradeWarningDescriptionCustom, ConstructAlertSubTitleCustom);
  // The mission formats are bound in this half. A replacement has to keep its "{0}", or all
  // missions would end up with the same key. NotEnoughSC and NotEnoughHC are bound here apart from
  // NotEnoughSCTitleKey and NotEnoughHCTitleKey above, although their defaults agree, so replacing
  // one of a pair does not change the other.
  FIELDS(fields, ConstructAlertDescriptionCustom, ConstructAlertBuyBuilder, ConstructAlertLimitReached,
         IAPErrorPopUpSubtitle, IAPErrorProductUnavailable, IAPErrorPurchasingUnavailable, IAPErrorPurchasePending,
         IAPErrorPaymentDeclined, IAPErrorSignatureInvalid, IAPErrorUserCancelled, IAPErrorOtherRestart, IAPErrorOther,
         AssetBundleErrorTitle, AssetBundleErrorDesc, AppVersionErrorSubtitle, AppVersionErrorDesc,
         AppVersionButtonText, ExitGamePopUpTitle, ExitGamePopUpDescription, CurrencyLocalizationFormat,
         TutorialConfirmationPopUpTitle, TutorialConfirmationPopUpDescription, InsufficientSpaceSubTitle,
         InsufficientSpaceDescription, VideoRewardPopUpTitleKey, VideoPopUpRewardAcceptKey, PatientGenerationRush,
         RushPatientRush, RushPatientDischarge, RushSecondaryCashRush, NoMoreGamesAvailableTitle,
         NoMoreGamesAvailableDescription, DaySymbol, HoursSymbol, MinutesSymbol, SecondsSymbol, GameCenterMessage,
         DepartmentPurchaseConfirmation, ConsumablePurchaseConfirmation, CurrencyPurchaseConfirmation,
         RecruitmentPurchaseConfirmation, EventStorePurchaseConfirmation, DepartmentUnlockPurchaseConfirmation,
         StaffPurchaseConfirmation, NotEnoughSC, NotEnoughHC, NotEnoughET, CvKey, DownloadAskKey, DownloadOptOutKey,
         DownloadConfirmKey, DownloadCancelKey, HospitalSkin, MissionTitleFormat, MissionDescriptionFormat,
         MissionSuccessDescriptionFormat, MissionSuccessTitleFormat, NextMissionAfterMissionRequirement,
         NextMissionAfterLevelRequirement, ConfirmSwapWorkingStaff, ConfirmBuyRecruitment);
}

}  // namespace game
