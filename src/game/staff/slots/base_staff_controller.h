#pragma once

#include "game/staff/slots/staff_slot_controller.h"

namespace game {

// A row of staff slots for one task. The slots are made once and bound again for each task shown.
class BaseStaffController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Refreshes the energy of the slots in use.
  void slotsUpdate();
  // The lists are by slot, as the task's design row has them; a stat is a name or "NONE".
  void RefreshStaffRequirements(bool missionInProgress, bool missionFinished, const std::vector<int>& energyRequired,
                                const std::vector<std::string>& staffStat, const std::vector<int>& staffStatLevel,
                                const std::string& hospitalId);
  // Null for an index without a slot.
  Ref<StaffSlotController> GetStaffSlotIndex(int index) const;
  void deactiveCollisions();
  // Whether the member is already in this row.
  bool filterSpecificStaff(int staffId) const;
  // Null empties the slot.
  virtual void onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData);
  virtual void clearAllStaff();

  Action onStaffStatsChange;

 protected:
  void OnCreate() override;
  void OnUpdate() override;

  // The first step of every kind's `init`: makes the slots if need be, and takes the task's needs and staff ids.
  // `staffIds` is the list inside the task's saved record: pass `{record, &record->list}`.
  void BindTask(std::vector<StaffCategory> categories, std::vector<TrainingItemTypes> stats,
                std::shared_ptr<std::vector<int>> staffIds);
  // The slot's number, needs, filter and callback, for a kind to complete and hand to `initForSelection`.
  StaffSlotSetup SetupForSlot(int slot);

  std::vector<Ref<StaffSlotController>> _staffCardsCreated;
  std::vector<StaffCategory> _staffCategoryNeeded;
  std::vector<TrainingItemTypes> _staffStatNeeded;
  int _activeSlots = 0;
  // By slot; -1 for an empty one.
  std::shared_ptr<std::vector<int>> _staffIds;
  bool _awakened = false;

 private:
  // Whom the task will not have and why, or else which rooms the members chosen will leave for it.
  std::string NoteOnStaff() const;

  static constexpr float _updateTime = 1;

  Template _staffCardsPrefab = "StaffSlot";
  Ref<Object> _grid;
  Ref<Text> _staffNote;
  float _updateTimer = 0;
};

}  // namespace game
