#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/hospital_sim/departments/department_state.h"

namespace game {

class AssetLoaderAsyncOperation;
class DepartmentGridLogic;
class DepartmentObjectLogic;
class HospitalFloor;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;

// One slot of the hospital grid. It loads and swaps the room object that stands in it, and forwards to its department.
class DepartmentContainerLogic : public Component {
 public:
  using PassiveMissionPtr = std::shared_ptr<ProfileProcessingPassiveMissionData>;

  void Describe(Fields& fields) override;
  // Loads the first room object.
  Routine Init(Ref<DepartmentGridLogic> grid, int index, DepartmentType type);

  // Of loads that overlap, the one asked for last wins.
  void ChangeRoomToType(DepartmentType targetRoomType, bool isNewRoom, bool fromHospitalSceneInit);
  void ChangeRoomToEmpty() { ChangeRoomToType(DepartmentType::EMPTY, true, true); }
  void ChangeRoomToCovered() { ChangeRoomToType(DepartmentType::COVERED, false, true); }
  Routine SelectionChangeRoomRoutine(DepartmentType targetRoomType, bool isNewRoom, bool fromHospitalSceneInit);
  // The room's asset, or its variation for this place.
  std::string GetAssetName(const DepartmentDataEntry& row) const;
  void DestroyCurrentRoomObject();
  Ref<AssetLoaderAsyncOperation> GetNewAssetLoader();

  int RoomNumber() const;
  DepartmentType GetCurrentRoomType() const;
  DepartmentState GetCurrentRoomState() const;
  StaffCategory GetCurrentRoomRequiredStaff() const;
  int GetCurrentRoomLevel() const;
  float GetDepartmentEfficiency() const;

  // Selection. The first chooses this slot as the place to build.
  void SetCurrentRoomAsSelected();
  void SetRoomAsSelected();
  void DeselectRoom();
  bool IsDepartmentSelected() const;
  void ToggleSelectionMode(bool activate);
  void OnRoomDoubleClick(Vec3 buttonPosition);
  void ToggleEditMode(bool enable);
  void TogglePreviewMode(bool enable);

  // Buys the department that the hospital view has chosen, and starts building it here.
  void SelectAndBuildRoom();
  void StopRoomConstruction();
  bool CancelRoomConstruction();
  // Pays for an upgrade and starts it. The caller has checked the balance.
  void UpgradeRoom(bool isPerkUpgrade);
  void SpendUpgradeCurrency(DepartmentType deptType, int instanceNumber, int levelIndex, bool isPerkUpgrade);
  bool CanDepartmentBeUpgraded() const;
  bool CanDepartmentBePerkUpgraded() const;
  void StopRoomUpgrading();
  bool CancelUpgrading();
  void OnUpgradeFinished();
  void GetCostsToRushCurrentProcess(int& price, CurrencyTypes& currencyType) const;
  float GetCurrentProcessTotalTime() const;
  TimeSpan GetCurrentProcessRemainingTime() const;

  bool CanAddCharacterToRoom() const;
  bool AddCharacterToRoom(int staffId);
  void RemoveStaffToDepartment(int staffId);
  bool IsStaffAssignedToDepartment(int staffId) const;
  std::vector<int> GetStaffAssignedToSelectedRoom() const;
  void UpdateStaffEfficiency();
  void refreshCurrentStaffStatsBonusFactor();
  void onStaffTrain();
  void startPassiveMission(PassiveMissionPtr mission);
  void endPassiveMission(PassiveMissionPtr mission);

  Ref<DepartmentGridLogic> gridLogic;
  Ref<HospitalFloor> hospitalFloorContainer;
  Ref<DepartmentObjectLogic> currentDepartment;
  // Shifts when a floor is added; the room number does not.
  int gridIndex = -1;
  bool assetReady = false;
  // The department was destroyed, or began a level upgrade.
  Event<> OnDepartmentCanceled;

 private:
  void OnCreate() override;
  const std::string& HospitalId() const;
  Routine LoadRoom(int load, DepartmentType type, bool isNewRoom, bool fromHospitalSceneInit);
  bool IsStillBeingBuilt(const DepartmentDataEntry& row) const;
  void ShowRoom(Ref<Object> roomObject, const DepartmentDataEntry& row, bool isNewRoom, bool isOnConstruction,
                Ref<Object> site);
  void ResetConstructionChoice();
  void OnDepatmentCanceled() { OnDepartmentCanceled(); }
  void OnNewHospitalFloorAdded(const std::string& hospitalId, int prevDeptSlots, int prevDeptsByRow);
  void OnDepartmentPreview(bool toggle, const std::string& departmentSkinIdToPreview, const std::string& hospitalId);
  void EndSkinPreview();
  Routine PreviewSkin(std::string skinId);

  Ref<AssetLoaderAsyncOperation> _loader;
  // Outlives its removal from the profile, until the next load.
  std::shared_ptr<ProfileDepartmentData> _roomProfileData;
  Ref<Object> _currentRoomObject;
  // Loads are numbered as they are asked for.
  int _latestLoad = 0;
  int _finishedLoad = 0;
  bool _loaderWasUsed = false;
  // Where the camera stood, while this is the room that shows a skin preview.
  std::optional<Vec3> _prePreviewCameraPos;
};

// The accept and cancel buttons of a covered slot that was chosen for building.
class DepartmentConstructionSelection : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<DepartmentContainerLogic> container);
  // Hiding them also deselects the slot.
  void ToggleConfirmationButtons(bool enable);
  void OnAccept();
  void OnCancel();

  Ref<Object> ConstructionConfirmation;

 private:
  Ref<DepartmentContainerLogic> _container;
};

}  // namespace game
