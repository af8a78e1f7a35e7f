#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/maker_sdk/data/packages.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/missions/statistics/statistic_manager.h"

namespace game {

class HospitalMainViewController;
struct MissionStatus;
struct ProfileActiveMissionData;

// Owns the story missions, and offers the objective, reward and staff services that every mission kind uses.
class MissionManager : public Singleton<MissionManager> {
 public:
  void startMissionData();
  void ResetMissions();
  bool TryCheckMissions();
  bool checkMissionsCompletion(bool fromStartGame);
  void checkNewMissionsActivation(bool checkAgainAfterChange);
  bool checkListedForActivation(const std::string& hospitalId, bool checkAgainAfterChange);
  void checkMissionActivationByPlayerLevel(int currentLevel);
  void updateSeasonEpisodeProgress();
  bool checkForQueuedSeasonEndPopUp();
  bool IsSeasonEndPopupQueued();
  void giveListMissionReward(std::shared_ptr<ProfileActiveMissionData> record, Action afterRewardAction);

  // Queries; an unknown id gives false.
  std::vector<std::shared_ptr<ProfileActiveMissionData>> GetInListMissions(const std::string& hospitalId);
  int missionsReadyToClaim(const std::string& hospitalId);
  bool isMissionActive(const std::string& id);
  bool MissionHasBeenSeen(const std::string& id);
  bool MissionHasBeenCompleted(const std::string& id);
  bool MissionHasBeenKilled(const std::string& id);
  float getProgress(const ProfileActiveMissionData& record);
  std::string getProgressText(const ProfileActiveMissionData& record);
  std::shared_ptr<MissionStatus> getBestNarrativeMission(std::shared_ptr<ProfileActiveMissionData>& record,
                                                         bool& isEnd);
  void countNarrativeShow(std::shared_ptr<ProfileActiveMissionData> record);
  bool CheckInListMissionsForCameraFocus();
  static bool isOperationMission(ObjectiveFamily family);
  static bool isResearchMission(ObjectiveFamily family);
  static bool isSocialMission(StatisticValues statistic);

  // Objectives.
  static int getDataValue(ObjectiveFamily family, const std::string& id, const std::string& hospitalId,
                          const std::vector<std::string>& additionalParams = {});
  bool checkCompletition(const std::string& missionId, const std::string& hospitalId, ObjectiveFamily family,
                         const std::string& objectiveId, ObjectiveAmountType amountType,
                         ObjectiveAmountDirection direction, int amount, int& initialAmount, int& objectiveProgress,
                         bool& forceSave);
  bool checkCondition(const std::string& missionId, const std::string& hospitalId,
                      RowPtr<ConditionDataEntry> condition);
  static CallToActionType getCallToActionType(ObjectiveFamily family, const std::string& objectiveId,
                                              ObjectiveAmountDirection direction);
  void TriggerCallToActionMethod(CallToActionType type, bool fromNarrative, const std::string& objectiveId,
                                 RowPtr<MissionDataEntry> missionData, bool disasterMission);
  bool donationCallToAction(const std::string& objectiveId, int amount, const std::string& location);

  // Rewards. An empty reason stands for the backend's standard one.
  void giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                  const std::string& rewardLocationId, Action afterRewardAction = {},
                  const std::string& rewardDetailsId = {}, const std::string& rewardReason = {},
                  bool rewardStaffDuplication = true, bool isIapReward = false);
  void giveLevelUpRewards(int playerLevel);
  void GiveResearchTreeLevelUpReward(MissionRewardType type, int amount, const std::string& topicId,
                                     const std::string& nodeId);
  void GiveIAPPackageRewards(const std::vector<PackageEntity>& entities);
  static int ParseRewardAmount(MissionRewardType type, const std::string& text);
  static std::string ParseRewardId(MissionRewardType type, const std::string& text);
  bool checkForQueuedRecruitmentScene(bool closeAllAdditiveScenes);
  static Event<MissionRewardType>& OnGrantedReward();

  // Staff.
  static bool hasStaffAndEnergy(const std::vector<int>& staffIds, const std::vector<std::string>& staff,
                                const std::vector<int>& energyRequired, const std::vector<std::string>& staffStat,
                                const std::vector<int>& staffStatLevel);
  static bool needsStaffEnergy(const std::vector<std::string>& staff, const std::vector<int>& energyRequired);
  static bool isStaffAssigned(int staffId);
  bool useEnergyForMission(std::shared_ptr<ProfileActiveMissionData> record);
  RowPtr<MissionDataEntry> getMissionDataOfStaff(int staffId);

  // The surgery's tool tutorials.
  void RegisterToolUsage(int toolIndex);
  void RegisterDragToolUsage(int toolIndex);
  void SetCurrentMissionsToolsUsage();
  void SetCurrentMissionsDragToolsUsage();

  int maxListMissions = 6;
  bool isInitialized = false;
  OrderedMap<std::string, std::shared_ptr<MissionStatus>> missionStatus;
  RowPtr<MissionSeasonsEntry> currentSeasonData;
  Ref<HospitalMainViewController> hospitalController;
};

}  // namespace game
