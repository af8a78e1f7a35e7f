#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class HospitalMainViewController;
struct ProfileResearchNodeData;
struct ResearchNodeStatus;

// Starts, completes and pays the research nodes.
class ResearchNodeManager : public Singleton<ResearchNodeManager> {
 public:
  void StartResearchData();
  void OnPostInitialization();
  void AssignHospitalController(Ref<HospitalMainViewController> controller);
  std::shared_ptr<ProfileResearchNodeData> GetFirstRunningOrWaitingForClaimResearchNode();
  RowPtr<ResearchNodesDataEntry> GetRunningResearchDataOfStaff(int staffID);

  OrderedMap<std::string, std::shared_ptr<ResearchNodeStatus>> researchNodeStatus;
  Ref<HospitalMainViewController> hospitalController;
  // Carries the node id.
  Event<const std::string&> OnResearchNodeClaim;
};

}  // namespace game
