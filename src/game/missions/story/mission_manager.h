#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/maker_sdk/data/packages.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/story/mission_status.h"

namespace game {

class HospitalMainViewController;
struct MissionSeasonEndPopUpModel;
struct StoreRecruitmentSceneModel;

// Owns the story missions, and offers the objective, reward and staff services that every mission kind uses.
class MissionManager : public Singleton<MissionManager> {
 public:
  using Record = std::shared_ptr<ProfileActiveMissionData>;
  using Status = std::shared_ptr<MissionStatus>;

  void Describe(Fields& fields) override;

  // ---- Loading and the periodic check

  // Builds the statuses from the design data and the profile, and starts the check.
  void startMissionData();
  void ResetMissions() { missionStatus.Clear(); }
  // One pass over the missions of every kind that is measured; false when none could run.
  bool TryCheckMissions();
  void updateGodVoices();
  // Answers whether a listed mission was met.
  bool checkMissionsCompletion(bool fromStartGame);
  // A locked mission starts counting when the player reaches its level.
  void checkMissionActivationByPlayerLevel(int currentLevel);
  bool isMissionBlockedByPlayerLevel(const MissionStatus& status) const;

  // ---- Objectives. Without a hospital id a value is the whole player's.

  static int getDataValue(ObjectiveFamily family, const std::string& id, const std::optional<std::string>& hospitalId,
                          const std::vector<std::string>& additionalParams = {});
  // The objective test of every mission kind. It moves the baseline and the progress, and may ask for a save.
  bool checkCompletition(const std::string& missionId, const std::optional<std::string>& hospitalId,
                         ObjectiveFamily family, const std::string& objectiveId, ObjectiveAmountType amountType,
                         ObjectiveAmountDirection direction, int amount, int& initialAmount, int& objectiveProgress,
                         bool& forceSave);
  bool checkCompletion(const MissionStatus& status, int& initialAmount, int& objectiveProgress, bool& forceSave);
  // Whether the player won a surgery for this very mission.
  static bool isValidOperationMissionCompletition(const std::string& missionId);
  bool checkCondition(const std::string& missionId, const std::string& hospitalId,
                      RowPtr<ConditionDataEntry> condition);

  // ---- Activation and claims. The activations answer whether a mission started.

  static bool canBeActived(const MissionStatus& status);
  void checkNewMissionsActivation(bool checkAgainAfterChange);
  bool checkUnlistedForActivation(const std::string& hospitalId, bool checkAgainAfterChange);
  bool checkListedForActivation(const std::string& hospitalId, bool checkAgainAfterChange);
  // Treats a listed mission as met.
  void forceCompleteListMission(const std::string& missionId);
  // The player's claim. A record that was already claimed pays nothing.
  void giveListMissionReward(Record record, Action afterRewardAction);
  void killMissions(const std::vector<std::string>& ids);
  // With nothing left to do in the hospital, pays the first hidden mission so that the story goes on.
  static void KillActiveHiddenMissionsWhenNoAvailableMissions(const std::string& hospitalId);

  // For development tools.
  void resetMissionData();
  void KillMissionsBeforeNarrative(int thread);
  void killMissionsBeforeEpisode(int episode);
  void forceAddMissions() { activateInOwnedHospitals(); }

  // ---- Seasons and episodes

  // Moves every hospital past its finished episodes.
  void updateSeasonEpisodeProgress();
  static RowPtr<MissionSeasonsEntry> getSeasonContainerForEpisode(int episode);
  bool hasSeasonMissionsForCurrentEpisode(const std::string& hospitalId) const;
  bool hasReachedSeasonEpisodeContentEnd(const std::string& hospitalId) const;
  bool IsSeasonEndPopupQueued() const { return _queuedSeasonEndModel != nullptr; }
  // Shows the queued pop-up, and answers whether there was one.
  bool checkForQueuedSeasonEndPopUp();

  // ---- Rewards

  // Pays one reward. An empty reason stands for the backend's standard one. Only a staff member and an owned hospital
  // skin run the action.
  void giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                  const std::string& rewardLocationId, Action afterRewardAction = {},
                  const std::string& rewardDetailsId = {}, const std::string& rewardReason = {},
                  bool rewardStaffDuplication = true, bool isIapReward = false);
  // Pays the two reward columns of a row, with the bonus on cash. The action runs when the reveal of the last staff
  // member closes, or at once if there is none.
  void giveRewards(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                   float rewardAmountBonusFactor, const std::string& location, const std::string& details,
                   Action afterRewardAction = {});
  void giveReward(const MissionStatus& status, float rewardAmountBonusFactor, Action afterRewardAction);
  void giveReward(const DisasterDataEntry& disaster, float rewardAmountBonusFactor, Action afterRewardAction);
  void giveLevelUpRewards(int playerLevel);
  void GiveResearchTreeLevelUpReward(MissionRewardType type, const std::string& amount, const std::string& topicId,
                                     const std::string& nodeId);
  // The local side of a package that the store has already credited.
  void GiveIAPPackageRewards(const std::vector<PackageEntity>& entities);
  static int ParseRewardAmount(MissionRewardType type, const std::string& text);
  static std::string ParseRewardId(MissionRewardType type, const std::string& text);
  static std::string ParseIAPRewardId(MissionRewardType type, int numericId);
  // The first reputation among the rewards, or 0.
  static int GetMissionReputation(const std::vector<std::string>& types, const std::vector<std::string>& amounts);
  static int GetMissionReputation(const MissionDataEntry& row);
  static Event<MissionRewardType>& OnGrantedReward();

  // Queues a reveal. A null model is made here.
  void SetupRecruitmentScene(Action afterRewardAction, std::shared_ptr<StoreRecruitmentSceneModel> model,
                             RowPtr<StaffDataEntry> duplicatedStaff, RowPtr<RewardInstancesEntry> rewardInstance,
                             int itemGivenIndex = -1, bool wasIap = false);
  // Shows the queued reveals one after another; all their close actions run after the last.
  bool checkForQueuedRecruitmentScene(bool closeAllAdditiveScenes);
  // The next reveal, or null.
  std::shared_ptr<StoreRecruitmentSceneModel> GetQueuedRecruitmentSceneModel() const;
  // No story mission starts while a payment is pending.
  void LockRewardProcessing() { ++_rewardsProcessing; }
  void ReleaseRewardProcessing();
  bool IsRewardProcessingLock() const { return _rewardsProcessing > 0; }

  // ---- Calls to action

  static CallToActionType getCallToActionType(ObjectiveFamily family, const std::string& objectiveId,
                                              ObjectiveAmountDirection direction);
  static CallToActionType getSpecialCallToAction(const std::string& objectiveId);
  void TriggerCallToActionMethod(CallToActionType type, bool fromNarrative, const std::string& objectiveId,
                                 RowPtr<MissionDataEntry> missionData = nullptr, bool disasterMission = false);
  // Takes the amount and answers true, or offers the player what is missing.
  bool donationCallToAction(const std::string& objectiveId, int amount, const std::string& location);
  static void GoToWorldMapAndShowTransferTutorial();
  Routine ShowHospitalExpansionTutorialCoroutine();

  // ---- Staff

  static bool hasStaffAndEnergy(const std::vector<int>& staffIds, const std::vector<std::string>& staff,
                                const std::vector<int>& energyRequired, const std::vector<std::string>& staffStat,
                                const std::vector<int>& staffStatLevel);
  static bool needsStaffEnergy(const std::vector<std::string>& staff, const std::vector<int>& energyRequired);
  static bool needsStaffEnergy(const MissionDataEntry& row);
  bool canStartMission(const ProfileActiveMissionData& record) const;
  // Answers whether any slot held a staff member.
  bool useEnergyForMission(Record record);
  // Whether the member is busy with any task, and with a story mission.
  static bool isStaffAssigned(int staffId);
  static bool isStaffAssignedToMission(int staffId);
  RowPtr<MissionDataEntry> getMissionDataOfStaff(int staffId) const;

  // ---- Queries; an unknown id gives false.

  static std::vector<Record>& HiddenMissions();
  std::vector<Record> GetInListMissions(const std::string& hospitalId) const;
  int missionsReadyToClaim(const std::string& hospitalId) const;
  bool isMissionActive(const std::string& id) const;
  bool MissionHasBeenSeen(const std::string& id) const;
  // Claimable, or claimed with repeats left. A mission that is over for good is killed instead.
  bool MissionHasBeenCompleted(const std::string& id) const;
  bool MissionHasBeenKilled(const std::string& id) const;
  // Claimed, whether or not it may repeat.
  bool MissionHasBeenClaimed(const std::string& id) const;
  float getProgress(const ProfileActiveMissionData& record) const;
  std::string getProgressText(const ProfileActiveMissionData& record) const;
  // The mission whose narrative plays by itself, or null. An end narrative is given out once; finding it keeps it.
  Status getBestNarrativeMission(Record& record, bool& isEnd);
  Status FindBestNarrativeMission(Record& record, bool& isEnd) const;
  void countNarrativeShow(Record record);
  bool CheckInListMissionsForCameraFocus();
  static bool isOperationMission(ObjectiveFamily family);
  static bool isResearchMission(ObjectiveFamily family);
  static bool isSocialMission(StatisticValues statistic);
  static bool isEpisodePieceMission(const RowPtr<MissionDataEntry>& row);
  static bool isHospitalExpansionMission(const RowPtr<MissionDataEntry>& row);
  static bool isResearchTutorialMission(const RowPtr<MissionDataEntry>& row);
  static bool MustCloseAllAfterReward(const std::string& id);

  // ---- The surgery's tool tutorials, which reach the profile at the end of an operation block.

  void RegisterToolUsage(int toolIndex) { _registeredToolUsage.insert(toolIndex); }
  void RegisterDragToolUsage(int toolIndex) { _registeredDragToolUsage.insert(toolIndex); }
  void SetCurrentMissionsToolsUsage();
  void SetCurrentMissionsDragToolsUsage();

  int maxListMissions = 6;
  bool isInitialized = false;
  OrderedMap<std::string, Status> missionStatus;
  // The season of the default hospital.
  RowPtr<MissionSeasonsEntry> currentSeasonData;
  // These four are by hospital id. The mission screen clears the last when it has shown the change.
  OrderedMap<std::string, std::vector<Status>> currentEpisodeMissions;
  OrderedMap<std::string, float> currentSeasonEpisodeProgress;
  OrderedMap<std::string, float> lastSeasonEpisodeProgress;
  OrderedMap<std::string, bool> hasSeasonEpisodeChanged;
  // The active hospital, as of the last pass.
  Ref<HospitalMainViewController> hospitalController;

 protected:
  void BeforeOnDestroy() override { _missionCheckingRoutine.Stop(); }

 private:
  struct Payment;

  Routine MissionCheckingRoutine();
  bool isInState(const std::string& id, std::initializer_list<MissionStates> states) const;
  void changeState(MissionStatus& status, MissionStates state);

  bool mayStart(const MissionStatus& status);
  Record startMission(MissionStatus& status, MissionStates state);
  void onStartMission(const MissionStatus& status);
  bool checkActivationForUnlistedMissions(bool changed, MissionStatus& status);
  bool addOneMissionToList(const std::string& hospitalId);
  std::vector<Status> updateWaitingForListMissions(const std::string& hospitalId);
  bool CheckActivationForListedMissions(const MissionStatus& status);
  void checkAgain(const std::string& hospitalId);
  bool activateInOwnedHospitals();
  void activatePassiveMissionsAndDisasters();
  bool completeListMission(MissionStatus& status, Record record);
  bool completeAndGoOn(const std::vector<Status>& completed, bool fromStartGame);
  void completeMission(Status status, float rewardAmountBonusFactor, bool fromStartGame, Action afterRewardAction);

  void setMaxSeasonEpisodeNumber();
  void updateEpisodeOf(const std::string& hospitalId);
  void generateSeasonEpisodeMissionList(const std::string& hospitalId, int episode);
  void updateSeasonEpisodeCompletionProgress(const std::string& hospitalId);
  void setSeasonEpisodeData(RowPtr<MissionSeasonsEntry> season);

  void payRewards(const std::vector<std::string>& types, const std::vector<std::string>& amounts, float bonusFactor,
                  const std::string& location, const std::string& details, const std::string& staffDetails,
                  Action afterRewardAction);
  void pay(const Payment& payment);
  void payConsumable(const Payment& payment, ConsumableType type);
  void payTrainingCard(const Payment& payment);
  void payStaffPrizes(const Payment& payment, RowPtr<RewardInstancesEntry> prizes);
  void payStaffDuplicate(const Payment& payment, RowPtr<StaffDataEntry> duplicate);
  void payStaffMember(const Payment& payment);
  void payHospitalSkin(const Payment& payment);
  void payDepartmentSkin(const Payment& payment);
  void paySkinItem(const Payment& payment, const std::string& itemName, std::function<void()> recordAsOwned);
  Action releaseThen(const Action& afterRewardAction);
  void showNextReveal(bool closeTopScene);

  void donate(const MissionDataEntry& row, bool disasterMission);

  int _maxSeasonEpisodesNumber = 1;
  std::shared_ptr<MissionSeasonEndPopUpModel> _queuedSeasonEndModel;
  std::set<int> _registeredToolUsage;
  std::set<int> _registeredDragToolUsage;
  Status _missionWithEndNarrativeForStart;
  std::vector<std::shared_ptr<StoreRecruitmentSceneModel>> _queuedRecruitmentScenes;
  RoutineHandle _missionCheckingRoutine;
  int _rewardsProcessing = 0;
};

}  // namespace game
