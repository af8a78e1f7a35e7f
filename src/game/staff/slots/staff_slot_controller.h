#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class DepartmentEditStaffLogic;
class DepartmentObjectLogic;
class HospitalMainViewController;
class StaffInfoCard;
struct ProfileStaffData;

NAMED_ENUM(OccupiedSlotClickType, Default, ContextualMenu, SelectOnTray, ResearchDetail);

// How a staff slot looks and whom its tray offers.
struct StaffSlotSetup {
  int slotNumber = 0;
  StaffCategory staffCategory = StaffCategory::NONE;
  TrainingItemTypes statType = TrainingItemTypes::Max;
  bool hasCollision = true;
  std::shared_ptr<ProfileStaffData> currentStaffData;
  Ref<HospitalMainViewController> hospitalController;
  // Answers true for the staff ids to hide in the tray.
  std::function<bool(int)> filter;
  bool filterStaffOnTask = false;
  bool filterStaffByHospital = true;
  // Receives the slot number and the chosen member, or null when the slot was emptied.
  Event<int, std::shared_ptr<ProfileStaffData>> onSelected;
  OccupiedSlotClickType clickType = OccupiedSlotClickType::ContextualMenu;
  bool useEditModeEnergyHUD = false;
  bool descendingStaffSortOnTray = true;
  bool forTray = false;
  // Empty means the active hospital.
  std::string hospitalIdForFilter;
  PicturePtr overridenIcon;
  bool showEmptySlotForRecruitment = true;
};

// Lists what a mission's slot asks of its member.
class StaffSlotRequirementsController : public Component {
 public:
  void Describe(Fields& fields) override;
  // An energy or level of 0 and the category NONE are not shown.
  void Initialize(int targetEnergy, StaffCategory targetJob, TrainingItemTypes statRequired, int statLevelRequired);

 private:
  Ref<Object> _energyObject;
  Ref<Text> _energyNeccesary;
  Ref<Text> _jobNeccesary;
  Ref<Object> _statNecessaryObject;
  Ref<Image> _statNecessaryImage;
  Ref<Text> _statNecessaryLevel;
  std::array<PicturePtr, 3> _statIcons;
};

// A place for one staff member, in a department, a mission, a research node or a transfer. It only shows and reports:
// its owner decides what a choice means.
class StaffSlotController : public Component {
 public:
  enum class SlotState { Occupied, Available, Locked };

  void Describe(Fields& fields) override;

  void initForSelection(StaffSlotSetup setup);
  void initForDepartmentLayout(Ref<DepartmentEditStaffLogic> editLogic);
  void initLocked() { setState(SlotState::Locked); }
  void setState(SlotState state);
  // Refreshes an occupied slot's energy; owners call it once a second.
  void updateSlot();
  // Makes the slot ignore taps.
  void deactiveCollision();

  void onClickSlot();
  // Called by the tray.
  void selectStaffForSlot(std::shared_ptr<ProfileStaffData> staffData);
  void removeSelection();

  // The menu of an occupied slot.
  void showContextualMenu();
  void hideContextualMenu();
  void removeStaffFromSlot();
  void displayStaffMoreInfoScene();

  void CheckEnergyConsumptionRequirements();
  void CheckEnergyConsumption(float energyConsumption);
  void CheckMissionRequirements(int energyRequired, TrainingItemTypes statRequired, int statLevelRequired,
                                StaffCategory targetCategory, bool missionInProgress, bool missionFinished);
  // In words, why the task will not have the member in this slot; empty if it will.
  const std::string& Shortfall() const { return _shortfall; }
  std::string MemberName() const;

  // For the tray's entries.
  bool IsStaffBusy() const;
  bool IsStaffWorking() const;
  void showStatus();
  // Marks a level below the one needed.
  void showStat(TrainingItemTypes statType, int levelNeeded);

  Ref<StaffInfoCard> GetStaffInfoCard() const { return _occupiedInfo; }

  SlotState State = SlotState::Available;
  std::shared_ptr<ProfileStaffData> currentStaffData;
  RowPtr<StaffDataEntry> currentStaffConfigData;
  Ref<DepartmentEditStaffLogic> EditLogic;
  // What the task asks of the stat that the tray shows; 0 if nothing.
  int StatLevelNeeded = 0;

 private:
  // False for a member without a design row.
  bool FillCard(bool useEditModeEnergyHUD);
  bool IsStaffInTransit() const;
  void onClickAvailableSlot();
  void onClickOccupiedSlot();
  void selectStaffOnTray();

  Ref<Button> _slotButton;
  Ref<Object> _occupied;
  Ref<StaffInfoCard> _occupiedInfo;
  Ref<Object> _busy;
  std::vector<Ref<CanvasGroup>> _busyCanvasGroups;
  // When free, and when busy.
  Vec2 _busyAlphaValues{1, 0.5f};
  Ref<Object> _working;
  Ref<Object> _inTransit;
  Ref<Object> _available;
  Ref<Object> _availableNoCollisionContainer;
  Ref<Object> _contextualMenu;
  Ref<Image> _staffImage;
  Ref<Object> _locked;
  Ref<Object> _selection;
  Ref<StaffSlotRequirementsController> _requirements;
  Ref<Object> _okMarker;
  Ref<ButtonHighlightController> _availableHighlightController;
  Ref<ButtonHighlightController> _occupiedHighlightController;
  Ref<Object> _statObject;
  Ref<Image> _statImage;
  Ref<Text> _statLevel;
  Ref<Object> _statTooLow;
  std::array<PicturePtr, 3> _statIcons;

  StaffSlotSetup _setup;
  Ref<DepartmentObjectLogic> _departmentObject;
  std::string _shortfall;
};

}  // namespace game
