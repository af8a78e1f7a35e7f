/*
 * Declares the interface drawn over a hospital room: the groups, bars and buttons of the room
 * itself, and a separate timer component for the passive mission that runs in it.
 * DepartmentUiConfig holds that timer through roomPassiveMissionGroup. The widgets are public
 * references, so a derived class such as HospitalFloorUiConfig can work on them directly. The skin
 * methods form a small dialogue: a skin is offered, a room is selected, and the choice is then
 * confirmed or cancelled, with the skin's id kept in a private field.
 */
#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class DepartmentEditStaffLogic;
class DepartmentEfficiencyLogic;
class DepartmentObjectLogic;
class StaffBoostHUDHandler;
class TimeLabelLogic;
struct ProfileProcessingPassiveMissionData;

// The timer of the passive mission that runs in a room.
class DepartmentPassiveMissionUiLogic : public Component {
 public:
  using Mission = std::shared_ptr<ProfileProcessingPassiveMissionData>;

  void Describe(Fields& fields) override;

  void startPassiveMission(Mission passiveMission);
  void showPassiveMissionInfo(Mission passiveMission);
  // For the event hospital, which has no simulation to drive the timer.
  void StartEventPassiveMission(Mission passiveMission, Action onUpdate, Action onEnd);

 private:
  // A countdown ends when the object is switched off. This class declares no OnEnable that would
  // resume it, so the timer has to be started again afterwards.
  void OnDisable() override { StopAllRoutines(); }
  // The arguments are taken by value because a coroutine outlives the call that starts it. Its own
  // shared pointer keeps the mission alive between the steps.
  Routine PassiveTimerUpdate(Mission passiveMission, Action onUpdate, Action onEnd);

  Ref<Text> _timer;
  Ref<Slider> _timerBar;
  Ref<Object> _readyGroup;
  bool _isFromEvent = false;
  bool _passiveMissionCompleted = false;
};

// The bars, icons and buttons over a room. Its department decides which groups show.
class DepartmentUiConfig : public Component {
 public:
  // What a grind room shows in one of its states.
  struct DepartmentAlertsConfig {
    void Describe(Fields& fields);

    // A plain number, like the argument of onChangeRoomAlertState, rather than the enum itself.
    int alertState = 0;
    std::vector<Ref<Object>> objectsToEnableOnState;
    std::vector<Ref<Object>> objectsToDisableOnState;
    Ref<Text> cycleTimeTextForAlert;
    std::string cycleTimeTextKey;
  };

  void Describe(Fields& fields) override;

  void OnCollectCashButtonClick();
  void OnAttentionButtonClick();
  void OnStatusButtonClick();
  void OnFreeSeatClick();
  void OnPassiveMissionButtonClick();
  void OnDailyGrindButtonClick();

  void onToggleEditMode(bool editModeEnabled);
  void onToggleStaffStatsBoosts(TrainingItemTypes stat, float totalBoost, bool show);
  void hideAllStaffStatsBoosts() { ToggleShowAllStaffStatsBoosts(false); }
  void ToggleShowAllStaffStatsBoosts(bool show);
  void HighlightActiveBoost(bool boostActive, bool recentlyStarted);
  void SetBoostCycleBar(bool boostActive, bool recentlyStarted);
  // Takes a GrindRoomState's number.
  void onChangeRoomAlertState(int newState);

  // Choosing the room that receives a skin.
  void SubscribeToDepartmentSkinEvents();
  // The parameters match those of SkinDepartmentsNotifier's choose event: first the type of room,
  // then the skin's id.
  void OnDepartmentSkinChooseMechanic(DepartmentType selectedType, const std::string& departmentSkinId);
  void OnCancelDepartmentSkinChooseMechanic();
  void SetRoomAsSelectedForDepartmentSkinApply();
  // Neither confirming nor cancelling takes a skin id, so both depend on what was stored when the
  // choice began.
  void OnConfirmApplySelectedDepartmentSkin();
  void OnCancelApplySelectedDepartmentSkin();

  Ref<DepartmentObjectLogic> departmentObjectLogic;

  Ref<Object> patientPathUIContainer;
  // On a floor that is for sale, HospitalFloorUiConfig looks for its build button inside this
  // group, even while the group is inactive. Moving the button elsewhere would leave that class
  // without one.
  Ref<Object> roomUiActiveGroup;
  // The part of the active group that tells of a full till.
  Ref<Object> roomUiFullGroup;
  Ref<Object> roomUiBuildingGroup;
  Ref<TimeLabelLogic> buildingLabelTimeLogic;
  Ref<Object> roomUiWarningGroup;
  Ref<Image> roomUiWarningIcon;
  Ref<Object> roomUiStatusGroup;
  Ref<Image> roomUiStatusIcon;
  Ref<Object> roomUiCycleGroup;
  Ref<Text> cycleTimeText;
  Ref<Slider> cycleTimeSlider;
  Ref<Image> cycleIcon;
  Ref<DepartmentPassiveMissionUiLogic> roomPassiveMissionGroup;
  Ref<Object> roomEditGroup;
  Ref<DepartmentEfficiencyLogic> efficiencyLogic;
  Ref<Object> roomUiActiveCollectedGroup;
  Ref<Text> roomUiActiveCollectedValue;
  Ref<DepartmentEditStaffLogic> editStaffLogic;
  PicturePtr warningCapacityTexture;
  PicturePtr cyclePatientTexture;
  PicturePtr cycleMoneyTexture;
  PicturePtr cycleBedsTexture;
  PicturePtr cycleEnergyTexture;
  PicturePtr cycleContentUnlockerTexture;
  PicturePtr cycleResearch;
  PicturePtr boostCyclePatientTexture;
  PicturePtr boostCycleBedsTexture;
  PicturePtr boostCycleEnergyTexture;

 private:
  void ShowBoostIcon(GameBoostType kind, bool boostActive);
  void ShowBarColours(bool videoBoost);
  Routine HandleDelayedGameBoostRecentlyUnlockedState(bool show);

  Ref<Object> _staffBoostContainer;
  Ref<StaffBoostHUDHandler> _staffBoostSkillHandler;
  Ref<StaffBoostHUDHandler> _staffBoostEmpathyHandler;
  Ref<Object> _onBoostActiveGo;
  Ref<Object> _onBoostRecentlyStartedGo;
  float _showBoostRecentlyStartedDelay = 2;
  Ref<Image> _progressBarBG;
  Ref<Image> _progressBarFill;
  // The bar has two looks, each made of a fill colour and a background picture. Change the two
  // parts of a look together.
  Color _standardBarFill;
  PicturePtr _standardBarSliderBG;
  Color _videoBoostBarFill;
  PicturePtr _videoBoostBarSliderBG;
  std::vector<DepartmentAlertsConfig> _departmentAlertsConfig;
  Ref<Object> _departmentSkinHUDContainer;
  Ref<Object> _departmentSkinConfirmButtons;
  // An owned copy, because the choose event passes the id only by reference and the player
  // confirms at some later time.
  std::string _departmentSkinIdToApply;
};

}  // namespace game
