#pragma once

#include "game/app_core/singleton.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace game {

struct MissionStatus;
struct ProfileActiveMissionData;

NAMED_ENUM(HospitalTopBarButtons, DEPARTMENTS, NARRATIVE, OPERATIONS, SOCIAL, MISSIONS, SHOP, CANCEL, INFO,
           STAFFCOLLECTION, EPISODECOLLECTION, EDITMODE, SPECIALOFFERIAP, RESEARCH, SKINS, DISASTER, WORLDMAP,
           DAILYBONUS, HR, ACHIEVEMENTS, MAX, STOREPOPUPOFFER, SPIN, STAFF_TRAINING_EVENT, REWARD_ADS);

// The hospital's buttons, which lead to the other screens.
class HospitalTopBarLogic : public Singleton<HospitalTopBarLogic> {
 public:
  void Init();
  void OnButtonClick(HospitalTopBarButtons button);
  void OnHospitalFocus(bool isInConstructionSelectionState, bool isInEditMode);
  void onEditModeActivation(bool editModeActive);
  void SetButtonGroupActivation(bool leftGroupActive, bool rightGroupActive, bool middleRightGroupActive,
                                bool forceEnableShopButton);
  void ToggleButton(HospitalTopBarButtons button, bool toggle);
  void ToggleCancelButton(bool enableCancel);
  void ToggleSpecialOfferButton(bool toggle);
  void TogglePopUpOfferButton(bool toggle);
  void refreshSpecialOfferButtonState();
  void SwitchNarrativeButton(bool active);
  void ResetContainerButton();

  void updateReadyToClaimIcons(const std::string& hospitalId);
  void updateListMissionCount();
  void RefreshDisasterNotification();

  bool hasBestNarrative(std::shared_ptr<MissionStatus>& data,
                        std::shared_ptr<ProfileActiveMissionData>& activeMissionDataBN, bool& isEnd);
  Routine DisplayNarrativeScreen(std::shared_ptr<MissionStatus> data,
                                 std::shared_ptr<ProfileActiveMissionData> activeMissionDataBN, bool isEndNarrative);
  Vec2 getMenuPos(GodVoiceMenus type);
};

}  // namespace game
