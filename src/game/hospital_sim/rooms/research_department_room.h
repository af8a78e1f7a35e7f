#pragma once

#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

struct ProfileResearchNodeData;

// The room in which research runs. Its cycle mirrors the running node's boost, and it shows the node's staff.
class ResearchDepartmentRoom : public RoomBehaviourBase {
 public:
  // Looks the research up, and answers whether it runs.
  bool IsAnyBoostActive();
  bool CanShowCycleGroup() const {
    return _state == ResearchDepartmentState::Cycling && _cycleLeftTime > TimeSpan::Zero();
  }
  void OnResearchNodeClaim(const std::string& nodeId);
  void SetForWorkingCycle();
  void StartResearchCycle();
  void LinkResearchStaff();
  void EndResearchCycle();

  // The research itself decides, whatever efficiency is given.
  void UpdateEfficiency(float efficiency, int currentLevel) override;
  bool OnCheckBlockCondition() override;
  void OnFinishedState(bool rushed) override;
  void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;

  // As last looked up.
  std::shared_ptr<ProfileResearchNodeData> NodeData;
  std::shared_ptr<ResearchNodeStatus> NodeStatus;
  BoostPtr CurrentBoost;

 private:
  void InitKind() override;
  void OnGameBoostStartHandler(BoostPtr) override { UpdateEfficiency(100, _currentLevel); }
  void OnGameBoostEndHandler(BoostPtr) override { UpdateEfficiency(0, _currentLevel); }
  void SetState(ResearchDepartmentState state);
  bool IsClosedForWorks() const;
  bool IsWaitingForClaim() const;

  ResearchDepartmentState _state = ResearchDepartmentState::StartCycle;
};

}  // namespace game
