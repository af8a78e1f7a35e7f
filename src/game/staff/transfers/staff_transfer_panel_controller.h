#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"

namespace engine {
class Button;
class Slider;
}  // namespace engine

namespace game {

class StaffSlotController;
class TransferStaffButtonBehaviour;
struct StaffBeingTransferedData;

// One transfer in the panel: its members, its countdown, and the button that rushes or claims it.
class StaffTransferInProgressItemController : public Component {
 public:
  using ClaimAction = Event<Ref<StaffTransferInProgressItemController>>;

  void Describe(Fields& fields) override;

  void Init(std::shared_ptr<StaffBeingTransferedData> transferData, ClaimAction onClaimAction);
  void OnRushButtonPressed();
  // Puts the members into the destination and ends the transfer.
  void ClaimTransferedStaff(bool isForceRush);

  std::shared_ptr<StaffBeingTransferedData> TransferData;

 private:
  void SetupTransferDataDisplay();
  // Answers whether the transfer is still under way.
  bool UpdateRemainingTime();
  Routine CountDown();

  Ref<Text> _remainingTimeText;
  Ref<Text> _fromHospitalName, _toHospitalName;
  std::vector<Ref<StaffSlotController>> _staffSlots;
  Ref<Slider> _timerSlider;
  Ref<Text> _rushCostText;
  Ref<Object> _rushButtonGO, _claimButtonGO;
  ClaimAction _onClaimAction;
};

struct StaffTransferPanelPopUpModel : PopUpModel {
  StaffTransferPanelPopUpModel() : PopUpModel(PopUpSceneIndex::StaffTransferPanelScene) {}
};

// Lists the transfers. Its button to the transfer screen is what holds them to their limit.
class StaffTransferPanelController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  void UpdateElementsByAmounts();
  void OnTransferClaim(Ref<StaffTransferInProgressItemController> claimedTransferInstance);
  void RushFirstTransferForFree();

  Ref<Object> _inProgressItemsContainer;
  Template _inProgressItemPrefab;
  Ref<TransferStaffButtonBehaviour> _goToTransferButton;
  Ref<Button> _goToTransferButtonButton;
  Ref<Text> _amountOfTransfersLabel;
  Ref<Object> _noStaffInTransitGO;
  std::string _amountOfTransfersFormat = "({0}/{1})";
  std::vector<Ref<StaffTransferInProgressItemController>> _transferItemsInstances;
};

}  // namespace game
