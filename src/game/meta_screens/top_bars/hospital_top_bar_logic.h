#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/singleton.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

class ButtonVodOdoController;
class ExtendedEntry;
class HospitalTopBarButtonLogic;
class HospitalTopBarContainerButtonLogic;
class SurgeryMenuLogic;
struct MissionStatus;
struct PackageEntity;
struct ProfileActiveMissionData;

NAMED_ENUM(HospitalTopBarButtons, DEPARTMENTS, NARRATIVE, OPERATIONS, SOCIAL, MISSIONS, SHOP, CANCEL, INFO,
           STAFFCOLLECTION, EPISODECOLLECTION, EDITMODE, SPECIALOFFERIAP, RESEARCH, SKINS, DISASTER, WORLDMAP,
           DAILYBONUS, HR, ACHIEVEMENTS, MAX, STOREPOPUPOFFER, SPIN, STAFF_TRAINING_EVENT, REWARD_ADS);

// The hospital's buttons, which lead to the other screens. Their visibility is worked out anew at every change.
class HospitalTopBarLogic : public Singleton<HospitalTopBarLogic> {
 public:
  void Describe(Fields& fields) override;
  void Init();

  void OnButtonClick(HospitalTopBarButtons button);
  // Does nothing while another pop-up is open or loading.
  void TryShowSinglePopup(std::shared_ptr<PopUpModel> model);

  void OnHospitalFocus(bool isInConstructionSelectionState, bool isInEditMode);
  void onEditModeActivation(bool editModeActive);
  void SetButtonGroupActivation(bool leftGroupActive, bool rightGroupActive, bool middleRightGroupActive,
                                bool forceEnableShopButton);
  void ToggleButton(HospitalTopBarButtons button, bool toggle);
  // The cancel button takes the place of the store's.
  void ToggleCancelButton(bool enableCancel);
  void ToggleStoreButton(bool toggle) { ToggleButton(HospitalTopBarButtons::SHOP, toggle); }
  void ToggleSpecialOfferButton(bool toggle);
  void TogglePopUpOfferButton(bool toggle);
  void refreshSpecialOfferButtonState();
  void RefreshStoreOfferPopupButtonState();
  void RefreshAchievementsButtonDisplay();
  void OverrideButtonsConfigurationForFTUE();
  // True while a narrative is open, when the departments button stands in for the narrative's.
  void SwitchNarrativeButton(bool active);
  bool IsSurgeryMenuOpen() const;
  void ResetContainerButton();

  void updateReadyToClaimIcons(const std::string& hospitalId);
  void SetRewardAvailable(bool state);
  void updateListMissionCount();
  void RefreshDisasterNotification();

  // Whether a narrative plays by itself as the hospital opens. The second takes it in order to play it.
  bool IsNarrativeDue() const;
  bool hasBestNarrative(std::shared_ptr<MissionStatus>& data,
                        std::shared_ptr<ProfileActiveMissionData>& activeMissionDataBN, bool& isEnd);
  Routine DisplayNarrativeScreen(std::shared_ptr<MissionStatus> data,
                                 std::shared_ptr<ProfileActiveMissionData> activeMissionDataBN, bool isEndNarrative);

  void SetStaffTrainingHUDInfo();
  void FireStaffTrainingEventIntroductionPopUp();
  void GoToStaffTrainingEvent();

  // A purchase that one of the backend's own screens asks for.
  void OnVorluIAPRequestPurchase(const std::string& skuId, const std::string& campaignName);
  void OnIAPPackageSuccess(const std::string& skuId, const std::vector<PackageEntity>& packageItems);

  // The first button of that type, or null.
  Ref<HospitalTopBarButtonLogic> FindButton(HospitalTopBarButtons type) const;
  // In the bar's own coordinates.
  Vec2 getMenuPos(GodVoiceMenus type);

  // Every button below the bar, also those that features add.
  std::vector<Ref<HospitalTopBarButtonLogic>> buttons;
  Ref<HospitalTopBarContainerButtonLogic> HamburguerButton;
  Ref<HospitalTopBarButtonLogic> EditModeButton;
  Ref<Object> NarrativeButton;
  std::vector<UIVfXAttractor> CurrencyVfxAttractors;

 private:
  void OnAwake() override;
  void FindStarterPack();
  void CheckMissionsToGlowTaskButton();
  void checkForHighlightsToTrigger();
  void ShowBestNarrative();
  void ToggleEditMode();
  void OnStaffTrainingEventDownloaded();
  Routine ReturnToTrainingIntroduction();

  Ref<Object> _leftButtonsGroup;
  Ref<Object> _middleLeftButtonsGroup;
  Ref<Object> _bottomLeftButtonsGroup;
  Ref<Object> _rightButtonsGroup;
  Ref<Object> _middleRightButtonsGroup;
  Ref<Object> _departmentsButton;
  Ref<Text> _listMissionsNumberText;
  Ref<Object> _listMissionReward;
  Ref<Object> _listMissionNoRewardBG;
  Ref<Object> _taskHighlight;
  Ref<SurgeryMenuLogic> _surgeryMenu;
  Ref<Object> _editModeBackground;
  // Holds the menu button's badge, which comes and goes with the achievements button.
  Ref<Object> _achievementsMark;
  Ref<Object> _disasterMissionPresentIcon;
  Ref<Object> trainingEventButtonGlow;
  Ref<Text> trainingEventTimeLeftText;
  std::string _starterPackProductId;

  int _playerLevelToDisplayPopupOffer = -1;
  std::shared_ptr<ExtendedEntry> _starterPackOffer;
};

}  // namespace game
