#pragma once

#include "engine/base/ordered_map.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/department_enums.h"
#include "game/staff/slots/staff_slot_controller.h"

namespace engine {
class ScrollView;
}  // namespace engine

namespace game {

class SceneController;
class StaffTrayGachaHandler;

// The tray that lists the owned staff for one slot, after the store's recruitment offers. Its entries are built once
// and filtered at each opening.
class StaffTrayManager : public Singleton<StaffTrayManager> {
 public:
  void Describe(Fields& fields) override;

  // Builds the entries once a hospital is active, and leaves the tray closed.
  Routine Init();
  // Offers the members that the slot's set-up admits.
  void showTray(Ref<StaffSlotController> staffSlotTrayCaller, const StaffSlotSetup& request);
  void hideTray();
  bool IsTrayShown() const { return _tray->IsActiveSelf(); }
  void onClickOutsideTray() { hideTray(); }
  void onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData, DepartmentType departmentType);

  void AddStaffToTray(int staffID);
  // Filters again, hiding the busy staff.
  void refreshTray();
  void sortStaff();
  void ReloadTryIcons();
  void UpdateStaffTrayStoreCosts();

  // The first entry in display order, shown or not.
  Ref<StaffSlotController> GetFirstAvailableSlot();
  bool TryGetStaffSlot(const std::string& staffTypeId, Ref<StaffSlotController>& slot);

 private:
  static constexpr float _updateEnergyInfoCycle = 3;

  void OnUpdate() override;

  Routine initializeAllStaff();
  void initializeStaffSlot(const std::shared_ptr<ProfileStaffData>& staff, const StaffDataEntry& row);
  void InitializeStaffTrayStore();
  bool ShowStaffTrayStore() const;
  void filterByCategory(bool skipStaffOnTask);
  void ShowCategory();
  // Lists those who were recruited while the tray was open.
  void AddNewcomers();
  void checkForEnergyInfoUpdate();
  void KeepCallerInView(const Ref<HospitalMainViewController>& hospital);
  void ReportTutorialAssignment(const ProfileStaffData& staff, DepartmentType departmentType);
  Ref<Object> CreateEntry(const Template& source);

  Ref<Object> _tray;
  Template _staffSlotPrefab;
  Template _staffSlotEmptyPrefab;
  int _minMainThreadToShowEmptySlot = 0;
  Ref<Object> _contentAnchor;
  Ref<ScrollView> _contentScrollrect;
  Ref<Object> _loadingContentObj;
  Ref<Object> _nobodyFitsObj;
  Ref<Object> _nobodyTiredObj;
  // For when everybody listed is on a job or travelling.
  Ref<Object> _allBusyObj;
  Ref<Object> _whoRestsObj;
  // The shares of the screen's height between which a calling slot is in view.
  float _safeAreaMinThreshold = 0.3f;
  float _safeAreaMaxThreshold = 0.9f;
  Ref<Text> _staffCategoryLabel;
  Ref<Image> _staffCategoryIcon;

  bool _isInitialized = false;
  OrderedMap<int, Ref<StaffSlotController>> _staffOwnedSlots;
  std::vector<Ref<StaffSlotController>> _staffOwnedSlotsSorted;
  std::vector<Ref<StaffTrayGachaHandler>> _gachaHandlers;
  // What the last caller asked for.
  StaffSlotSetup _request;
  Ref<StaffSlotController> _staffSlotTrayCaller;
  Ref<DepartmentEditStaffLogic> _editLogic;
  Ref<SceneController> _callerScreen;
  bool _blockedGestures = false;
  float _updateEnergyInfoElapsedTime = 0;
  bool firstAssignDone = false;
  bool secondAssignDone = false;
};

// The button of a recruitment entry of the tray, which leads to the store.
class StaffSlotEmptyController : public Component {
 public:
  void Describe(Fields& fields) override;

  void init(Ref<HospitalMainViewController> sceneController) { _sceneController = sceneController; }
  void onButtonPressed();

 private:
  static Routine OpenRecruitment(Ref<HospitalMainViewController> hospital);

  Ref<HospitalMainViewController> _sceneController;
};

}  // namespace game
