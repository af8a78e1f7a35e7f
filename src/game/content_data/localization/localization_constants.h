/*
 * Gives common messages a named key, so that code refers to a field while scene data decides which
 * key it stands for. The defaults consist of a category, a slash and a term, with
 * LocalizationPluralSuffix as the exception. They are lookup keys and must be translated before
 * they are shown; the mission formats must first have their "{0}" filled in. Fields that share a
 * default are still independent of each other.
 */
#pragma once

#include "game/prelude.h"

namespace game {

// A plural key is the singular key, "_" and the category's name; One uses the key unchanged.
NAMED_ENUM(Pluralization, Zero, One, Two, Few, Many, Other);

// The keys of the common buttons, messages and errors, reached as Localization::Constants().
struct LocalizationConstants {
  using Pluralization = game::Pluralization;

  // Lets the manager scene replace a key.
  void Describe(Fields& fields);

  // In the mission formats "{0}" stands for the mission's id.
  std::string CancelKey = "General/Message_Cancel";
  // The main title of the pop-up that VideoDownloadManager shows when a video cannot be written;
  // ConfirmKey labels its button.
  std::string WarningKey = "General/Message_Warning";
  std::string LockedKey = "General/Message_Locked";
  std::string StartKey = "General/Message_Start";
  std::string ConfirmKey = "General/Message_Confirm";
  std::string SkipKey = "General/Message_Skip";
  std::string RetryKey = "General/Message_Retry";
  // The term is built differently from RetryKey's. It has to match the key in the translations, so
  // it cannot be tidied here alone.
  std::string RetryingKey = "General/Retrying_message";
  // This term sits under MissionList and not General, so rewording the mission list's button also
  // changes the text wherever this field is used.
  std::string ClaimKey = "MissionList/Mission_Complete_Button";
  std::string CompleteKey = "General/Message_Complete";
  // Field and term have no word in common; what the player reads is the translation stored under
  // this term.
  std::string ShowKey = "General/message_start_in_progress";
  std::string ActiveKey = "General/Message_Active";
  std::string ObjectiveKey = "General/Message_Objective";
  // Not to be confused with CompleteKey: State_Completed and Message_Complete are separate terms,
  // and mixing up the fields still compiles.
  std::string CompletedKey = "General/State_Completed";
  std::string FailedKey = "General/State_Failed";
  std::string LockedRequirementDescKey = "General/Min_Level_Required";
  std::string DonateKey = "General/Message_Donate";
  std::string ResearchKey = "General/Message_Research";
  // The small "m" is part of the key, unlike in the terms around it.
  std::string SocialKey = "General/message_Social";
  std::string ChangeKey = "General/Message_Change";
  std::string PassiveKey = "General/Message_Passive";
  std::string RushKey = "General/Message_Rush";
  std::string CloseKey = "General/Message_Close";
  std::string NextKey = "General/Message_Next";
  std::string FreeKey = "General/Message_Free";
  std::string BuyKey = "General/Buy_Label";
  std::string TmKey = "General/Time_Management";
  std::string PerkUnlocksAtLevel = "General/Upgrade_Perk_Unlocks_At";
  std::string PerkLockedDueNotPreviousPerk = "General/Need_Previous_Perk";
  std::string PerkLevelTitle = "General/Perk_Level_Title";
  std::string SeasonPopUpTitleCompleted = "MissionSeasons/Title_Season_Completed";
  std::string DefaultHospitalNameKey = "General/Hospital_Name_PopUp_Default_Label";
  std::string HospitalNamePopupTitle = "General/Hospital_Name_PopUp_Title";
  // This field and the next speak of a transaction in general, but their defaults are the
  // Invalid_Hc_NotEnough terms, so that wording appears wherever they are used.
  std::string TransactionNotDoneTitleKey = "General/Invalid_Hc_NotEnough_Title";
  std::string TransactionNotDoneDescKey = "General/Invalid_Hc_NotEnough_Desc";
  // The description that belongs to the SC title on the next line. The field's name mentions no
  // currency, but its default is the SC text.
  std::string NotEnoughCurrencyKey = "Store/Message_NotEnoughSCDesc";
  std::string NotEnoughSCTitleKey = "Store/Message_NotEnoughSCTitle";
  std::string NotEnoughHCTitleKey = "Store/Message_NotEnoughHCTitle";
  // A suffix and not a key of its own. It also differs from the scheme described at Pluralization,
  // by which the key "General/X" in the category Many becomes "General/X_Many".
  std::string LocalizationPluralSuffix = "[many]";
  std::string ExitOperationKey = "SurgeryMenus/Menu_Pause_Exit_PopUp_Title";
  std::string ExitSurgeryDescription = "SurgeryMenus/Menu_Pause_Exit_PopUp_Desc";
  // There are two exit descriptions: the one above comes from the pause menu, like the title in
  // ExitOperationKey, and this one from the briefing.
  std::string ExitOperationDescriptionKey = "SurgeryBriefing/Surgery_Exit";
  std::string ConnectionErrorKey = "General/Connection_Error";
  std::string ConnectionErrorSubtitleKey = "General/Connection_Error_Subtitle";
  std::string ConnectionErrorDescriptionKey = "General/Connection_Error_Desc";
  std::string NetworkErrorDescriptionKey = "General/Offer_network_error_desc";
  std::string DepartmentDiagnosticKey = "DepartmentInfo/Diagnostic_Menu_Title";
  std::string BuildKey = "DepartmentInfo/Diagnostic_Menu_Action_Button";
  std::string PatientGeneratorFunctionKey = "DepartmentInfo/Diagnostic_Menu_PG_Function_Desc";
  std::string CashGeneratorFunctionKey = "DepartmentInfo/Diagnostic_Menu_CG_Function_Desc";
  std::string CashGeneratorCapacityKey = "DepartmentInfo/Diagnostic_Menu_CG_Capacity_Desc";
  std::string FullHospitalFunctionKey = "DepartmentInfo/Diagnostic_Full_Hospital_Generic_Desc";
  std::string InitDownloads = "General/Init_Downloads";
  std::string LevelUpCongratulationsKey = "General/LVL_Rank_Up";
  std::string LevelLabel = "General/LVL_Label";
  std::string MaxLevelLabel = "General/Max_Reputation";
  std::string ReputationLabel = "General/Reputation_Label";
  std::string StepDownloadConfig = "General/Step_DownloadConfig";
  std::string StepDownloadAssets = "General/Step_DownloadAssets";
  // The 0 in the term is part of the key, though the two steps above carry no number.
  std::string StepDownloadProfile = "General/Step_0_DownloadProfile";
  std::string UpgradeWarningSubTitle = "DepartmentInfo/Cannot_Build";
  std::string UpgradeWarningDesc = "DepartmentInfo/Upgrade_In_Progress";
  // The custom variant is a full key of its own, not UpgradeWarningDesc with something appended at
  // run time, so the two are replaced separately.
  std::string UpgradeWarningDescriptionCustom = "DepartmentInfo/Upgrade_In_Progress_Custom";
  std::string ConstructAlertSubTitleCustom = "Store/PopUp_Room_Build_Alert_Title_Custom";
  std::string ConstructAlertDescriptionCustom = "Store/PopUp_Room_Build_Alert_Desc_Custom";
  std::string ConstructAlertBuyBuilder = "General/Builder_Consumable_Button";
  std::string ConstructAlertLimitReached = "General/Builder_Limit_Reached";
  // The heading among the purchase errors; the field says subtitle where the term says title. The
  // fields below hold one key for each reason, so a new reason needs a field here and an entry in
  // Describe before a scene can replace it.
  std::string IAPErrorPopUpSubtitle = "Store/IAP_Error_PopUp_Title";
  std::string IAPErrorProductUnavailable = "Store/IAP_Error_Product_Unavailable";
  std::string IAPErrorPurchasingUnavailable = "Store/IAP_Error_Purchasing_Unavailable";
  std::string IAPErrorPurchasePending = "Store/IAP_Error_Existing_Purchase_Pending";
  std::string IAPErrorPaymentDeclined = "Store/IAP_Error_Payment_Declined";
  std::string IAPErrorSignatureInvalid = "Store/IAP_Error_Signature_Invalid";
  std::string IAPErrorUserCancelled = "Store/IAP_Error_User_Cancelled";
  std::string IAPErrorOtherRestart = "Store/IAP_Error_Other_Restart";
  std::string IAPErrorOther = "Store/IAP_Error_Other";
  std::string AssetBundleErrorTitle = "General/AssetBundle_Error_Title";
  std::string AssetBundleErrorDesc = "General/AssetBundle_Error_Desc";
  std::string AppVersionErrorSubtitle = "General/AppVersion_Error_Subtitle";
  std::string AppVersionErrorDesc = "General/AppVersion_Error_Desc";
  std::string AppVersionButtonText = "General/AppVersion_Error_Button";
  std::string ExitGamePopUpTitle = "General/Exit_Game_PopUp_Title";
  std::string ExitGamePopUpDescription = "General/Exit_Game_PopUp_Desc";
  // The key of a format, not the format itself: the pattern is found in the translation and can
  // differ by language. The mission formats below work the other way round, being filled in to
  // make the key.
  std::string CurrencyLocalizationFormat = "General/CurrencyLocalizationFormatString";
  std::string TutorialConfirmationPopUpTitle = "Tutorial/Tutorial_Confirmation_PopUp_Title";
  std::string TutorialConfirmationPopUpDescription = "Tutorial/Tutorial_Confirmation_PopUp_Desc";
  // VideoDownloadManager shows this and the description below after a failed write, whatever the
  // cause of the failure was.
  std::string InsufficientSpaceSubTitle = "General/Insufficient_Space_Error_Title";
  std::string InsufficientSpaceDescription = "General/Insufficient_Space_Error_Desc";
  std::string VideoRewardPopUpTitleKey = "VideoMenus/PopUp_EpisodeReward_Title";
  std::string VideoPopUpRewardAcceptKey = "VideoMenus/PopUp_EpisodeReward_Button_Confirm";
  std::string PatientGenerationRush = "General/Rush_PatientGeneration";
  std::string RushPatientRush = "General/Rush_Patient";
  std::string RushPatientDischarge = "General/Rush_Discharge";
  std::string RushSecondaryCashRush = "General/Rush_SecondaryCash";
  std::string NoMoreGamesAvailableTitle = "General/No_More_Games_Available_Title";
  std::string NoMoreGamesAvailableDescription = "General/No_More_Games_Available_Desc";
  std::string DaySymbol = "General/Days_Symbol";
  std::string HoursSymbol = "General/Hours_Symbol";
  std::string MinutesSymbol = "General/Minutes_Symbol";
  std::string SecondsSymbol = "General/Seconds_Symbol";
  std::string GameCenterMessage = "General/iOS_GoToGameCenter_Desc";
  std::string DepartmentPurchaseConfirmation = "Store/Departments_Purchase_Confirmation";
  std::string ConsumablePurchaseConfirmation = "Store/Consumable_Purchase_Confirmation";
  std::string CurrencyPurchaseConfirmation = "Store/Currencies_Purchase_Confirmation";
  std::string RecruitmentPurchaseConfirmation = "Store/Recruitment_Purchase_Confirmation";
  std::string EventStorePurchaseConfirmation = "Store/Event_Store_Purchase_Confirmation";
  std::string DepartmentUnlockPurchaseConfirmation = "Store/Department_Unlock_Purchase_Confirmation";
  std::string StaffPurchaseConfirmation = "Store/Staff_Purchase_Confirmation";
  // Has the same default as NotEnoughSCTitleKey, just as NotEnoughHC has that of
  // NotEnoughHCTitleKey. A scene that replaces one of a pair must replace the other as well to
  // keep the texts alike.
  std::string NotEnoughSC = "Store/Message_NotEnoughSCTitle";
  std::string NotEnoughHC = "Store/Message_NotEnoughHCTitle";
  std::string NotEnoughET = "Store/Message_NotEnoughETTitle";
  std::string CvKey = "Store/CV";
  std::string DownloadAskKey = "DownloadConfirmation/Ask";
  std::string DownloadOptOutKey = "DownloadConfirmation/OptOut";
  std::string DownloadConfirmKey = "DownloadConfirmation/Confirm";
  // The field says cancel, but the term is Decline; DownloadOptOutKey is a separate choice with
  // its own term.
  std::string DownloadCancelKey = "DownloadConfirmation/Decline";
  std::string HospitalSkin = "SkinsInfo/HospitalSkin";
  // For a mission with the id "M1" this gives the key "MissionList/M1.title", and the description
  // formats give "MissionList/M1.desc" and "MissionList/M1.sucdesc". The result still has to be
  // translated.
  std::string MissionTitleFormat = "MissionList/{0}.title";
  std::string MissionDescriptionFormat = "MissionList/{0}.desc";
  std::string MissionSuccessDescriptionFormat = "MissionList/{0}.sucdesc";
  // By default a completed mission keeps its ordinary title, and only its description changes. The
  // separate field lets a scene give success a title of its own.
  std::string MissionSuccessTitleFormat = "MissionList/{0}.title";
  std::string NextMissionAfterMissionRequirement = "ProgressMissions/NextMissionAfterMissionReq";
  std::string NextMissionAfterLevelRequirement = "ProgressMissions/NextMissionAfterLevelReq";
  std::string ConfirmSwapWorkingStaff = "StaffTray/SwapWorkingStaffConfirmation";
  std::string ConfirmBuyRecruitment = "StaffTray/BuyRecruitmentConfirmation";
};

}  // namespace game
