#pragma once

#include "engine/base/ordered_map.h"
#include "engine/graphics/picture.h"
#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class HospitalSelectorBehaviour;
class StaffSlotController;
class VodOdoChainedBehaviour;
struct ProfileStaffData;

// The screen on which the player picks two hospitals and some staff, and pays for their journey.
class StaffTransferSceneController : public SceneController {
 public:
  static std::vector<std::string> GetOtherHospitals(const std::string& excludedHospital);

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;

  void OnFromHospitalSelected(const std::string& selectedHospitalId);
  void OnToHospitalSelected(const std::string& selectedHospitalId);
  bool ShouldExcludeThisStaff(int staffId) const;
  // Null empties the slot.
  void OnStaffSelected(int slotIndex, std::shared_ptr<ProfileStaffData> staffData);
  void CleanUpStaffSelection();

  void OnConfirmTransferButtonPressed() { Confirm(); }
  // Confirms from a tutorial step, which still lies over the screen.
  void InvokeConfirmTransferCoroutine();
  void OnGetMoreCashButtonPressed();
  void OnBackButton();

  // Staff type ids.
  std::vector<std::string> GetSelectedStaffIds() const;
  int GetTotalTransferDuration() const;
  int GetTotalCashCost() const;
  bool HasEnoughCash() const;
  bool AreTwoDifferentHospitalsSelected() const;
  bool IsAnyStaffSelected() const { return !_selectedStaffDict.empty(); }

 private:
  void InitStaffSlots();
  void UpdateTransferCosts();
  void UpdateConfirmButton();
  bool CanConfirm() const;
  // Answers whether the transfer was started.
  bool Confirm();
  Routine ConfirmTransferCoroutine();

  Ref<Text> _fromHospitalName, _toHospitalName;
  Ref<HospitalSelectorBehaviour> _fromHospitalSelector, _toHospitalSelector;
  Ref<Object> _staffSelectorGrid;
  Template _staffSlotPrefab;
  int _allowedStaffTransferAmount = 3;
  PicturePtr _staffSelectorIcon;
  Ref<Text> _timeText, _costText;
  Ref<Button> _confirmButton, _getMoreCashButton;
  Ref<VodOdoChainedBehaviour> _vodOdoChain;

  std::string _origin, _destination;
  std::vector<Ref<StaffSlotController>> _staffSlotInstances;
  // By slot number.
  OrderedMap<int, std::shared_ptr<ProfileStaffData>> _selectedStaffDict;
  bool _confirmed = false;
};

}  // namespace game
