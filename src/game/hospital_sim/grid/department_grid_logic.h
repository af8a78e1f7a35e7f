#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/general_data_entries_id.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/hospital_sim/departments/department_state.h"

namespace game {

class DepartmentContainerLogic;
class DepartmentObjectLogic;
class HospitalFloor;
class HospitalMainViewController;
class InputCamera;
class PopUpModel;
class SmallPopUpModel;
struct HospitalDimensions;
struct HospitalMainViewModel;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;

// The floors and room slots of one hospital, and the one room that is selected. Grid indexes run from the top left,
// floor by floor; a room number is floor * 100 + position, both from 1 at the bottom left.
class DepartmentGridLogic : public Component {
 public:
  using Departments = std::vector<Ref<DepartmentObjectLogic>>;
  using PassiveMissionPtr = std::shared_ptr<ProfileProcessingPassiveMissionData>;

  void Describe(Fields& fields) override;
  void SetHospitalController(Ref<HospitalMainViewController> controller) { hospital = controller; }
  // Puts the saved departments in their slots, and ends when every room stands.
  Routine Init(Ref<HospitalMainViewController> controller, std::shared_ptr<HospitalMainViewModel> hospitalModel);
  // Starts a slot's first load.
  void StartSlot(int gridIndex, DepartmentType type);
  void AddHospitalFloor(Ref<HospitalFloor> hospitalFloor, bool addDepartments, bool extendHospital);
  void ExtendHospital(int extraRooms);
  void CompleteHospitalExpansionConstructionFloor(Ref<HospitalFloor> hospitalFloorContainer);
  void DestroyAllDepartments();

  // ---- Geometry.
  static int GetFloorFromGrid(int gridIndex, int deptSlots, int deptsByRow);
  static int GetFloorFromGrid(const std::string& hospitalId, int gridIndex);
  static int GetPosInFloorFromGrid(int gridIndex, int deptSlots, int deptsByRow);
  static int GetRoomNumberFromGrid(int gridIndex, int deptSlots, int deptsByRow);
  static int GetGridFromRoomNumber(int roomNumber, int deptSlots, int deptsByRow);
  static int GetRoomNumberFromFloorAndSlotIndex(const std::string& hospitalId, int floor, int slotIndex);
  int DepartmentsSlots() const;
  int DepartmentsByRow() const;
  int HospitalFloorCount() const { return DepartmentsSlots() / DepartmentsByRow(); }
  int GetFloorFromGrid(int gridIndex) const;
  int GetPosInFloorFromGrid(int gridIndex) const;
  int GetRoomNumberFromGrid(int gridIndex) const;
  int GetGridFromRoomNumber(int roomNumber) const;

  // ---- Selection.
  void OnRoomSelection(int gridIndex);
  // Selects a room and shows its menu without a tap.
  void SelectRoom(int gridIndex);
  // Deselects the selected room, and answers whether that was another than `gridIndex`.
  bool OnRoomDeselection(int gridIndex);
  void DeselectLastRoom();
  bool IsDepartmentSelected(int gridIndex) const { return gridIndex == currentSelectedIndex; }
  void ForceOnAttentionButtonClick(int idx);
  DepartmentType GetCurrentDepartmentType() const;
  int GetCurrentDepartmentLevel() const;
  StaffCategory GetRequiredStaffForCurrentDepartment() const;
  float GetCurrentDepartmentEfficiency() const;

  // ---- Building, cancelling and rushing (department_grid_building.cpp).
  bool IsConstructionPossible(int slots, const DepartmentDataEntry& data) const;
  // True when the room may NOT stand on that slot's floor.
  bool CheckFloorAvailability(int wingIdx, int gridIdx, const DepartmentDataEntry& roomData) const;
  // Marks the slots where the room can be built; a filter that is not empty allows only its grid indexes.
  void ToggleSelectionState(bool activate, RowPtr<DepartmentDataEntry> data = nullptr,
                            const std::vector<int>& gridIdxFilter = {});
  // If the hospital view's chosen department cannot be paid for, offers the missing currency and answers true.
  bool OfferWhatTheRoomLacks();
  // Buys the hospital view's chosen department and creates its records; false if it is not for sale.
  bool SetRoomAsConfirmedForBuilding(int gridIndex);
  // The record of a room that starts at this slot, which is answered, and an EMPTY one for each further slot.
  std::shared_ptr<ProfileDepartmentData> CreateRoomRecords(int gridIndex, const DepartmentDataEntry& row);
  void InstantContructionForRoom(int idx);
  // These two reload a slot as covered, and as empty.
  void ResetTargetRoom(int roomIndex);
  void CleanTargetRoom(int roomIndex);
  // These two ask about the selected room.
  void CancelCurrentDepartmentProcess();
  void FinishCurrentDepartmentProcess();
  void OnCancelConstructionConfirmed();
  void OnCancelUpgradeConfirmed();
  void OnFinishConstructionConfirmed();
  void OnFinishUpgradeConfirmed();
  void StopTargetRoomConstruction(int idx);
  void StopTargetRoomUpgrading(int idx);
  void UpdateBuilderStatus();

  // ---- Staff and passive missions.
  bool CanAddStaffToCurrentDepartment() const;
  bool AddStaffToSelectedRoom(int staffId);
  bool AddStaffToRoom(const std::string& hospitalId, int gridIdx, int staffId);
  bool IsStaffAssignedToSelectedRoom(int staffID) const;
  std::vector<int> GetStaffAssignedToSelectedRoom() const;
  void RemoveStaffFromCurrentDepartment(int staffId);
  void RemoveStaffFromDepartment(int gridIdx, int staffId);
  void startPassiveMission(int gridIdx, PassiveMissionPtr passiveMission);
  void endPassiveMission(int gridIdx, PassiveMissionPtr passiveMission);

  // ---- Searches, in grid order.
  // Null, with an error logged, if there is no such slot or it is not loaded.
  Ref<DepartmentObjectLogic> DepartmentAt(int gridIdx) const;
  // Without `strict` the beach twin of the type matches too.
  Ref<DepartmentContainerLogic> GetFirstDepartmentOfType(DepartmentType type, bool strict) const;
  Ref<DepartmentObjectLogic> GetFirstDepartmentOfTypeInConstruction(DepartmentType type) const;
  Departments GetDepartmentsInState(DepartmentState state) const;
  Departments GetDepartmentsInConstruction() const { return GetDepartmentsInState(DepartmentState::OnConstruction); }
  Departments GetAllDepartmentsOfTypeInState(DepartmentType type, DepartmentState state) const;
  Departments GetAllDepartmentsOfTypeInState(DepartmentType type, DepartmentState state,
                                             const std::string& hospitalId) const;
  Departments GetAllDepartmentsOfTypesInState(const std::vector<std::string>& types, DepartmentState state,
                                              const std::string& hospitalId) const;

  // ---- Modes and camera.
  void ToggleEditMode(bool enable);
  void TogglePreviewMode(bool enable);
  Ref<game::InputCamera> InputCamera();
  void ZoomOut();
  void ZoomOutInstantly();
  void ZoomToWholeHospital();
  void ZoomToTargetRoom(Vec3 roomPosition);
  void ZoomOutToTargetRoom(Vec3 roomPosition, bool animated, bool enableInputOnEnd);
  void FindRoomByTypeAndZoom(DepartmentType type);
  void SetTargetRoomForCameraPosition(int roomNumber, bool useZoomOut);
  void SetTargetRoomForCameraPosition(Ref<DepartmentContainerLogic> container, bool useZoomOut);

  bool IsReady = false;
  // -1 for none.
  int currentSelectedIndex = -1;
  std::vector<Ref<DepartmentContainerLogic>> departmentContainerList;
  Ref<HospitalMainViewController> hospital;
  Ref<DepartmentObjectLogic> LastPlacementSelectedForConstruction;
  // Reused for every cancel question.
  std::shared_ptr<SmallPopUpModel> CancelProcessPopUpModel;

 private:
  void OnDestroy() override;
  HospitalDimensions& Dimensions() const;
  bool IsSlot(int gridIdx) const { return gridIdx >= 0 && gridIdx < std::ssize(departmentContainerList); }
  bool IsCovered(int gridIdx) const;
  // Null, with an error that names the operation, if nothing is selected.
  Ref<DepartmentObjectLogic> SelectedDepartment(std::string_view operation) const;

  void PrepareCancelQuestion();
  // Shows a question about a room's works, and withdraws it if they end before it is answered.
  Routine AskWhileWorksLast(std::shared_ptr<PopUpModel> question, Ref<DepartmentObjectLogic> department);
  void InsertSlots(const HospitalFloor& floor, size_t position);
  void StartSavedSlots();
  bool FitsTheGrid(const ProfileDepartmentData& department) const;

  bool CanStartRoomAt(int gridIdx, const DepartmentDataEntry& data) const;
  void checkForTutorialStepEvent(DepartmentType purchasedDepartment, int ownedAmount);
  // The instance number of the room about to be bought, or just cancelled.
  int NextInstance(DepartmentType type) const;
  void RefundConstruction(const DepartmentDataEntry& row, int instance);
  void RefundUpgrade(const std::shared_ptr<ProfileDepartmentData>& record);
  static void ReturnCurrencyOnCanceledProcess(GeneralDataEntriesId returnPercentageRule, int totalProcessCost,
                                              std::string_view reasonDetails, std::string_view location,
                                              std::string_view transanctionId);

  Ref<game::InputCamera> _inputCamera;
  // The top floor first.
  std::vector<Ref<HospitalFloor>> _hospitalFloors;
  std::string _cancelConfirmationGenericTitle = "Building/Cancel_Title";
  std::string _cancelBuildConfirmationTitle = "Building/CancelBuild_Title";
  std::string _cancelBuildConfirmationDescription = "Building/CancelBuild_Description";
  std::string _cancelUpgradeConfirmationTitle = "Building/CancelUpgrade_Title";
  std::string _cancelUpgradeConfirmationDescription = "Building/CancelUpgrade_Description";
  std::string _cancelBuildConfirmationAcceptText = "Building/Cancel_Accept";
  std::string _cancelBuildConfirmationDeclineText = "Building/Cancel_Decline";
  std::string _finishBuildConfirmationTitle = "Building/RushBuild_Title";
  std::string _finishBuildConfirmationDesc = "Building/RushBuild_Description";
  std::string _finishUpgradingConfirmationTitle = "Building/RushUpgrade_Title";
  std::string _finishUpgradingConfirmationDesc = "Building/RushUpgrade_Description";
  std::string _finishBuildConfirmationDeclineText = "Building/Rush_Decline";
};

}  // namespace game
