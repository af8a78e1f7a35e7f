/*
 * Declares the department information pop-up and its break room variant. The base class runs the
 * whole sequence from Init and leaves three protected virtual methods open: two for works in
 * progress and one for normal work. The variant overrides these three, adds its own scene fields,
 * and refreshes its rows in OnUpdate. Both share the model and the status label, which are
 * protected for that reason.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/content_data/rows/department_enums.h"
#include "game/hospital_sim/flow/patient_path_helper.h"

namespace game {

class StaffBoostHUDHandler;
class StaffSlotController;
class TimeLabelLogic;
struct DepartmentInfoPopUpModel;
struct ProfileStaffData;

// Tells what a department is doing, its work figures and its perk.
class DepartmentInfoPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

  // Static because it needs only its arguments and the global boost state, so it can be used
  // without an open pop-up.
  static std::string getDepartmentWorkStatus(RoomDiagnosticWarning warning, DepartmentLogicType kind);
  void OnGoToShop();
  void OnUpgradeButton();

 protected:
  // These two start the countdown and answer the status text.
  virtual std::string setOnConstructionDescription();
  virtual std::string setOnUpgradeDescription();
  // Called only when the room is not closed for works. An override that serves a scene without the
  // optional fields must not call this version.
  virtual void setWorkCycleDescription(DepartmentLogicType kind);
  // Shows the room's bonus on its cycle time, highlighted when it is not `plainBonus`.
  void ShowCycleBonus(float plainBonus);

  // Set at the start of Init and read by nearly every step after it, so the virtual methods can
  // rely on it.
  std::shared_ptr<DepartmentInfoPopUpModel> _popUpModel;
  Ref<Text> _departmentStatus;

 private:
  void OnButtonAccept();
  void setInfoDescriptionForDepartment(DepartmentLogicType kind);
  void setInfoForResearchDepartmentType();
  void setDepartmentPerkInfo(DepartmentType type);
  void StartCountdown(int64_t startFileTime, float seconds);

  Ref<Image> _roomPicture;
  Ref<Text> _departmentName;
  Ref<Object> _activeInfoContainer;
  // A text with the pool's caption, not a container; its parent is what gets shown or hidden.
  Ref<Text> _extraInfoContainer;
  Ref<Text> _extraInfoCurrentValue;
  Ref<Text> _extraInfoTotalValue;
  Ref<Text> _staffValue;
  Ref<Object> _earningContainer;
  Ref<Text> _earningTitle;
  Ref<Text> _earningValue;
  Ref<Object> _dischargingContainer;
  Ref<Text> _dischargingValue;
  Ref<Object> _attractingContainer;
  Ref<Text> _attractingValue;
  Ref<Object> _onPendingProcessInfoContainer;
  Ref<TimeLabelLogic> _onPendingProcessTimerValue;
  Ref<Object> _energyConsumptionContainer;
  Ref<Text> _energyConsumptionValue;
  Ref<Object> _boostTypeContainer;
  Ref<Text> _boostTypeText;
  Ref<Object> _boostPercentage;
  Ref<Text> _boostPercentageText;
  Ref<Object> _boostTimeRemaining;
  Ref<TimeLabelLogic> _boostTimeRemainingText;
  Ref<StaffBoostHUDHandler> _earningsBoostReward;
  // Can hold several badges, which all receive the same bonus and highlight.
  std::vector<Ref<StaffBoostHUDHandler>> _cycleTimeBoostReward;
  Ref<Object> _departmentPerkContainer;
  Ref<Text> _perkTypeTitle;
  Ref<Text> _perkAmount;
};

// The same for a break room, with a row for each of its staff slots.
class DepartmentInfoRegeneratorPopUpController : public DepartmentInfoPopUpController {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnUpdate() override;
  std::string setOnConstructionDescription() override;
  std::string setOnUpgradeDescription() override;
  void setWorkCycleDescription(DepartmentLogicType kind) override;
  void HideWorkCycleLabels();
  void ShowRestingStaff(int row);
  void ShowFreeRow(int row);
  void ShowEnergy(int row);
  // An empty slot for no staff member.
  void InitSlot(int row, std::shared_ptr<ProfileStaffData> staff);

  Ref<Object> _energyTitle;
  Ref<Object> _timeRemainingTitle;
  // This list and the four after it are matched by index: one index is one row of the scene. The
  // number of names sets how many rows are filled, so the others need at least as many entries.
  std::vector<Ref<Text>> _staffName;
  std::vector<Ref<Text>> _staffEnergy;
  std::vector<Ref<Text>> _staffTimeRemaining;
  std::vector<Ref<TimeLabelLogic>> _staffTimeRemainingLogic;
  std::vector<Ref<StaffSlotController>> _staffSlotController;
  // Has an entry for each resting member, in row order without gaps, and may be shorter than the
  // lists above. Indexes beyond its end are free or locked rows.
  std::vector<std::shared_ptr<ProfileStaffData>> _staffAssignedToDept;
};

}  // namespace game
