#pragma once

#include "game/research/nodes/research_node_status.h"
#include "game/staff/slots/base_staff_controller.h"

namespace game {

// The row of a node's staff slots. A choice in a slot is a change of the saved record.
class ResearchStaffController : public BaseStaffController {
 public:
  void Init(std::shared_ptr<ResearchNodeStatus> status, Ref<HospitalMainViewController> hospitalController,
            Action onStaffUpdateButtonLogic, std::shared_ptr<ProfileResearchNodeData> researchData,
            bool canChangeStaff);
  void onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) override;

 private:
  Action _onStaffChanged;
};

}  // namespace game
