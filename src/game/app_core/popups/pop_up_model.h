#pragma once

#include "engine/base/format.h"
#include "game/prelude.h"

namespace game {

// The pop-ups. Each is the scene of its name; Max means none.
NAMED_ENUM(PopUpSceneIndex, BasePopUp, EndPointRetryPopUp, RoomInfo, RoomInfoRegenerator, RoomBeds,
           RushConfirmationPopUp, UpgradeConfirmationPopUp, DiagnosticWindow, InternetNotDetectedPopUp,
           StoreRewardPopUpScene, BaseSmallPopUp, PlayerNamePopUp, HospitalNamePopUp, RushPassiveMissionPopUp,
           FacebookLikePopUp, BaseSmallPopUpNotClose, StoreOfferPopUp, RankUpPopUpScene, GameVersionErrorPopUp,
           TutorialConfirmationPopUp, RateUsPopUp, EpisodeRewardPopUp, PurchaseRewardPopUp, SeasonEndsPopUp,
           RewardVideoPopUp, ResourcesOfferPopUp, EventRewardPopUpScene, NextRankUpPopUp, NotEnoughStaminaPopUpScene,
           VideoAdRewardedGameBoostPopUp, CrossDeviceSyncPopUp, EventRewardsInfoPopUp, DisasterStartPopUp,
           DisasterFailPopUp, HospitalInfo, NewSecondHospital, RewardStaffConfirmHospitalPopUp, StaffTransferPanelScene,
           RushStaffTransferPopUp, ChooseHospitalSettingPopUp, WorldMapUnlockedPopUp, HR_HiringPopUp,
           EventRushPassiveMissionPopUp, SpinPopUp, PositiveLoginPopUp, TopUpPopUp, RemoveAdsPopUp, RewardAdsPopUp,
           StaffTrainingEventIntroductionPopUp, WeeklyChallengeRewardPopUpScene, Max);

// What a pop-up shows and what its buttons do. A button without an action is hidden.
class PopUpModel {
 public:
  PopUpModel() = default;
  explicit PopUpModel(PopUpSceneIndex index) : popUpIndex(index) {}
  // A copy has everything but the close action.
  PopUpModel(const PopUpModel& other)
      : popUpIndex(other.popUpIndex),
        titleTextKey(other.titleTextKey),
        descriptionTextKey(other.descriptionTextKey),
        buttonAcceptTextKey(other.buttonAcceptTextKey),
        buttonDeniedTextKey(other.buttonDeniedTextKey),
        buttonPassTextKey(other.buttonPassTextKey),
        onAcceptAction(other.onAcceptAction),
        onDeclineAction(other.onDeclineAction),
        onPassAction(other.onPassAction),
        onForceCloseAction(other.onForceCloseAction),
        descParam(other.descParam) {}
  PopUpModel& operator=(const PopUpModel&) = delete;
  virtual ~PopUpModel() = default;

  PopUpSceneIndex popUpIndex = PopUpSceneIndex::Max;
  std::string titleTextKey;
  // Its text is a format, filled from descParam.
  std::string descriptionTextKey;
  std::string buttonAcceptTextKey;
  std::string buttonDeniedTextKey;
  std::string buttonPassTextKey;
  Action onAcceptAction;
  // Also run by a tap outside. Decline and pass do not close the pop-up unless their actions do.
  Action onDeclineAction;
  Action onPassAction;
  // Run by accept and by a tap outside when their own action is missing.
  Action onCloseAction;
  // Run at the start of every request to close the pop-up.
  Action onForceCloseAction;
  std::vector<FormatArg> descParam;
};

// The generic message pop-up.
class SmallPopUpModel : public PopUpModel {
 public:
  SmallPopUpModel() : PopUpModel(PopUpSceneIndex::BaseSmallPopUp) {}

  std::string secondaryTitleKey;
  // Draws it over ordinary pop-ups.
  bool isError = false;
  bool showWarningIcons = true;
  bool is2ButtonsDisplay = false;
  std::vector<std::string> secondaryTitleParams;
  // Off, the accept button leaves the closing to its action.
  bool closeOnAccept = true;
};

// The message pop-up that only its own actions can close.
class SmallPopUpNotCloseModel : public SmallPopUpModel {
 public:
  SmallPopUpNotCloseModel() { popUpIndex = PopUpSceneIndex::BaseSmallPopUpNotClose; }
};

// The lost-connection pop-up, which retries by itself. The opener gives the decline action.
class InternetNotConnectedPopUpModel : public PopUpModel {
 public:
  InternetNotConnectedPopUpModel() : PopUpModel(PopUpSceneIndex::InternetNotDetectedPopUp) {}

  float reconnectLapse = 5;
  std::string reconnectCountdownMessage;
  // Run once when the connection is back.
  Action onReconnectAction;
};

}  // namespace game
