#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

class DepartmentGridLogic;
class HospitalInfoLogic;
class StaffEnergyRegeneratorManager;
struct HospitalMainViewModel;
struct MissionStatus;
struct ProfileProcessingPassiveMissionData;

// The main scene of one hospital, through which the other features reach its rooms.
class HospitalMainViewController : public SceneController {
 public:
  static void GoToHospital();
  virtual void PlayHospitalMusic(bool isAfterNarrative);
  void ToggleHospitalCamera(bool enable, bool ignoreUiCamera);
  bool IsSceneCameraEnabled();
  void onMissionSeasonChange();
  void ShowHospitalInfoMenu();
  void DisplayEndNarrative(std::shared_ptr<MissionStatus> status);
  void CheckForQueuedRankUpPopUp(float delay);
  bool IsRankUpPopupQueued();
  bool IsSeasonEndPopupQueued();
  Vec2 getMenuPos(const std::string& stringId);

  // Modes; each toggle answers whether its mode is now on.
  bool ToggleEditMode();
  bool TogglePreviewMode();
  bool ToggleChooseDepartmentSkinMechanic();
  bool SetSelectionState(DepartmentType roomToBuildType);
  void DeactivateSelectionState();
  void CancelConstructionState(bool showFastBuildingPopUp);
  void ResetLastSelectedForConstructionRoom();

  // The limit on simultaneous constructions and upgrades.
  bool IsConstructionAvailable(bool includeFloorConstruction);
  bool IsUpgradingAvailable();
  int GetConstructedAmountAndUpdateState(bool includeFloorConstruction);
  void SetTargetRoomIndexOnConstruction(int gridIndex);
  void SetTargetRoomIndexUpgrading(int gridIndex);
  void SetTargetRoomIndexAsFinished(int gridIndex);
  void FinishUpgradingInRoomIndex(int gridIndex);
  void SetBuilderStatus(int constructedAmount);

  // Rooms.
  bool addStaffToRoom(const std::string& targetHospitalId, int roomNumber, int staffId);
  void RemoveStaffFromDepartment(int roomNumber, int staffId);
  void startPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission);
  void endPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission);
  void FinishCurrentDepartmentProcess();
  void DeselectLastRoom();
  void MoveToSlotInEditMode(Vec3 position);

  std::string hospitalId;
  std::shared_ptr<HospitalMainViewModel> hospitalModel;
  Ref<DepartmentGridLogic> gridLogic;
  Ref<StaffEnergyRegeneratorManager> staffEnergyRegenerator;
  Ref<HospitalInfoLogic> hospitalInfoMenuLogic;
  // The periodic mission check runs only while this is set.
  bool checkMissionsFlag = false;
  // False while the settings menu covers the hospital.
  bool IsHospitalView = true;
  bool isInEditMode = false;
  bool isInPreviewMode = false;
  bool selectionStateActivated = false;
  DepartmentType selectionTargetRoom = DepartmentType::MAX;
  DateTime tutorialStepStartTime;

  Event<bool> OnToggleEditMode;
  Event<bool> OnToggleSelectionMode;
  Event<bool> OnToggleHospitalPreviewMode;
};

}  // namespace game
