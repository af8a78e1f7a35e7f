#pragma once

#include "engine/base/clock.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Picture;
}

namespace game {

class AssetLoaderAsyncOperation;
class BillboardUiConfig;
class DepartmentGridLogic;
class HospitalInfoLogic;
class InputCamera;
class SceneMusicController;
class StaffEnergyRegeneratorManager;
struct HospitalMainViewModel;
struct MissionStatus;
struct ProfileProcessingPassiveMissionData;

// The main scene of one hospital, through which the other features reach its rooms.
class HospitalMainViewController : public SceneController {
 public:
  void Describe(Fields& fields) override;

  // Scene life.
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  // Points the shared interface and services at this hospital, each time the scene opens with it active.
  void Setup();
  Routine OnPostLoading() override;
  void ShowSplashOnDemand();
  void OnFocus() override;
  void OnBackTransition() override;
  Routine OnDispose() override;
  void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;
  void ToggleHospitalCamera(bool enable, bool ignoreUiCamera);
  bool IsSceneCameraEnabled();
  void PlayWorldUiVfx(Ref<Object> target, AttractorType attractor, bool forceSingleInstance) override;
  virtual void PlayHospitalMusic(bool isAfterNarrative);
  void onMissionSeasonChange();
  static void GoToHospital();
  Ref<AssetLoaderAsyncOperation> GetNewAssetLoader();
  Ref<AssetLoaderAsyncOperation> GetAssetLoader() const { return _loader; }

  // Modes. At most one is on, and none outlasts the scene; each toggle answers whether its mode is now on.
  bool IsInAnyMode() const { return selectionStateActivated || isInEditMode || IsShowingSkins(); }
  // In these two modes the hospital is shown without its bars.
  bool IsShowingSkins() const { return isInPreviewMode || isInChooseDepartmentSkinMechanic; }
  void LeaveModes();
  bool SetSelectionState(DepartmentType roomToBuildType);
  void DeactivateSelectionState();
  void CancelConstructionState(bool showFastBuildingPopUp);
  bool IsInSelectionState() const { return selectionStateActivated; }
  void ResetLastSelectedForConstructionRoom() { selectionTargetRoom = DepartmentType::MAX; }
  void InstantConstruction(int gridIndex, DepartmentType type);
  bool ToggleEditMode();
  bool TogglePreviewMode();
  void ClosePreviewMode();
  bool ToggleChooseDepartmentSkinMechanic();
  void CloseDepartmentSkinChooseMechanic();

  // The limit on simultaneous constructions and upgrades.
  bool IsConstructionAvailable(bool includeFloorConstruction);
  bool IsUpgradingAvailable();
  int GetConstructedAmountAndUpdateState(bool includeFloorConstruction);
  int GetCurrentConstructionsAmount(bool includeFloorConstruction);
  int GetCurrentUpgradingsAmount() const { return static_cast<int>(_roomIndexesUnderUpgrading.size()); }
  bool HasDepartmentInConstruction() const { return !_roomIndexesUnderContruction.empty(); }
  bool IsAnyRoomUpgrading() const { return !_roomIndexesUnderUpgrading.empty(); }
  const std::vector<int>& RoomIndexesUnderConstruction() const { return _roomIndexesUnderContruction; }
  const std::vector<int>& RoomIndexesUnderUpgrading() const { return _roomIndexesUnderUpgrading; }
  void SetTargetRoomIndexOnConstruction(int gridIndex) { _roomIndexesUnderContruction.push_back(gridIndex); }
  void SetTargetRoomIndexUpgrading(int gridIndex) { _roomIndexesUnderUpgrading.push_back(gridIndex); }
  void SetTargetRoomIndexAsFinished(int gridIndex);
  void FinishUpgradingInRoomIndex(int gridIndex);
  // An amount of 0 or less asks for a recount.
  void SetBuilderStatus(int constructedAmount);
  // Explains the limit, and offers the extra builder if that would help.
  void ShowBuilderConsumableConditionalPopup(int buildLimit, const std::string& titleKey,
                                             const std::string& secondaryTitleKey, const std::string& descriptionKey);
  // The same pop-up for an upgrade that was refused.
  void ShowUpgradeLimitPopup();
  void InvitePlayerToBuyBuilderConsumable();

  // Queued pop-ups and tutorial steps; a pass shows one at most.
  void HandleQueuedPopups(bool onInitialization, bool onFocusChange);
  // Whether this hospital and all its buttons are on screen, or are about to be; a pop-up over them does not count.
  bool IsInFront() const;
  bool TryShowFreeSpin();
  bool TryShowPositiveLoginPopup();
  bool RequestVodOdoesOnHospitalView();
  bool RequestVodOdoesForMainHospital();
  static bool IsThereAVododoRequested();
  static bool IsAnyPopUpRequestedForLoadingNow();
  static bool IsNotEventHospital();
  static bool IsActiveHospital(const std::string& id);
  static bool IsMainHospital();
  bool IsRankUpPopupQueued();
  bool IsSeasonEndPopupQueued();
  void CheckForQueuedRankUpPopUp(float delay);
  void TriggerSocialHudButtonVodOdo();
  void checkForHospitalTutorial();

  // Rooms, by room number.
  bool addStaffToRoom(const std::string& targetHospitalId, int roomNumber, int staffId);
  void RemoveStaffFromDepartment(int roomNumber, int staffId);
  void startPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission);
  void endPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission);

  // The selected room.
  DepartmentType GetCurrentDepartmentType();
  int GetCurrentDepartmentLevel();
  StaffCategory GetRequiredStaffForCurrentDepartment();
  void CancelCurrentDepartmentProcess();
  void FinishCurrentDepartmentProcess();
  bool CanAddStaffToCurrentDepartment();
  bool AddStaffToSelectedRoom(int staffId);
  bool IsStaffAssignedToSelectedRoom(int staffId);
  std::vector<int> GetStaffAssignedToSelectedRoom();
  void RemoveStaffFromCurrentDepartment(int staffId);
  float GetCurrentDepartmentEfficiency();
  void ForceOnAttentionButtonClick(int gridIndex);
  void DeselectLastRoom();

  void MoveToSlotInEditMode(Vec3 position);
  void ShowHospitalInfoMenu();
  void DisplayEndNarrative(std::shared_ptr<MissionStatus> status);
  // Where a top-bar element is on the screen, by its GodVoiceMenus name.
  Vec2 getMenuPos(const std::string& stringId);

  std::string hospitalId;
  std::shared_ptr<HospitalMainViewModel> hospitalModel;
  Ref<Camera> mainCameraForScene;
  Ref<InputCamera> inputCameraLogic;
  Ref<DepartmentGridLogic> gridLogic;
  Ref<StaffEnergyRegeneratorManager> staffEnergyRegenerator;
  Ref<HospitalInfoLogic> hospitalInfoMenuLogic;
  // Replaced with each change of the hospital's skin.
  Ref<BillboardUiConfig> billboardUiConfig;
  std::shared_ptr<Picture> MissionSeasonBanner;
  std::shared_ptr<Picture> MissionSeasonBackground;
  int playerUpgradeLimit = 1;
  // The periodic mission check runs only while this is set.
  bool checkMissionsFlag = false;
  // False while the settings menu covers the hospital.
  bool IsHospitalView = true;
  bool isInEditMode = false;
  bool isInPreviewMode = false;
  bool isInChooseDepartmentSkinMechanic = false;
  bool selectionStateActivated = false;
  // A dialogue follows the reveal on screen, so no queued pop-up may come first.
  bool isDialogueDue = false;
  DepartmentType selectionTargetRoom = DepartmentType::MAX;
  DateTime tutorialStepStartTime;
  Event<bool> OnToggleEditMode;
  Event<bool> OnToggleSelectionMode;
  Event<bool> OnToggleHospitalPreviewMode;
  Event<bool> OnToggleSkinChoice;

  TimeSpan LoadingTime() const { return _loadingTimeWatcher.Elapsed(); }

 protected:
  void OnUpdate() override;
  void OnDestroy() override;

  std::vector<AudioEventAreaType> AudioAreasUsedInScene;
  Ref<SceneMusicController> _sceneMusicController;
  Stopwatch _loadingTimeWatcher;

  void HandleGameBoostStatusUpdate() { _zoomOutCameraBecauseOfGameBoostStarted = true; }

 private:
  bool ReadGeneralValues();
  void ShowInitialSplashScreens();
  Routine OpenFollowUp();
  bool OpensAScreenOnArrival() const;
  Routine LoadSeasonImages();
  void OnNewHospitalFloorAdded(const std::string& grownHospitalId, int departmentSlots, int departmentsByRow);

  void ShowConstructionLimitPopup();
  bool IsBuilderOfNoHelp(int buildLimit);
  std::vector<int> TutorialSlotsFor(DepartmentType type);
  bool RequestEnergyTutorialForTiredStaff();
  // Negative, with an error logged, for a room that this hospital does not have.
  int GridIndexOf(int roomNumber);
  static bool CanRequestVodOdo();

  Ref<Object> _hudSkinPreviewMode;
  Ref<Object> _hudDepartmentSkinChooseMechanic;
  Ref<AssetLoaderAsyncOperation> _loader;
  Ref<AssetLoaderAsyncOperation> _seasonBannerLoader;
  Ref<AssetLoaderAsyncOperation> _seasonBackgroundLoader;
  std::vector<int> _roomIndexesUnderContruction;
  std::vector<int> _roomIndexesUnderUpgrading;
  int _playerConstructionLimit = 1;
  std::string _buildAlertTitle;
  std::string _buildAlertDescription;
  std::string _buildSpaceAlertTitle;
  std::string _buildSpaceAlertDescription;
  std::string _buildAlertAcceptText;
  std::string _buildAlertDeclineText;
  std::string _buildAlertWarningText;
  bool _zoomOutCameraBecauseOfGameBoostStarted = false;
};

}  // namespace game
