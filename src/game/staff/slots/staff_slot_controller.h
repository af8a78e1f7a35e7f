#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

class DepartmentEditStaffLogic;
class HospitalMainViewController;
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
  std::string hospitalIdForFilter;
  PicturePtr overridenIcon;
  bool showEmptySlotForRecruitment = true;
};

// A place for one staff member, in a department, a mission, a research node or a transfer.
class StaffSlotController : public Component {
 public:
  enum class SlotState { Occupied, Available, Locked };

  void initForSelection(StaffSlotSetup setup);
  void initForDepartmentLayout(Ref<DepartmentEditStaffLogic> editLogic);
  void initLocked();
  void updateSlot();
  void onClickSlot();
  void deactiveCollision();
  void CheckMissionRequirements(int energyRequired, TrainingItemTypes statRequired, int statLevelRequired,
                                StaffCategory targetCategory, bool missionInProgress, bool missionFinished);

  SlotState State = SlotState::Available;
  std::shared_ptr<ProfileStaffData> currentStaffData;
  RowPtr<StaffDataEntry> currentStaffConfigData;
};

}  // namespace game
