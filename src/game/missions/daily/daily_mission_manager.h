#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/profile/records/mission_records.h"

namespace game {

class HospitalMainViewController;

// Runs the daily missions and the weekly challenge that counts them.
class DailyMissionManager : public Singleton<DailyMissionManager> {
 public:
  using Record = std::shared_ptr<ProfileActiveDailyMissionData>;
  using Row = RowPtr<DailyMissionDataEntry>;

  // A reward of the weekly challenge.
  struct WeeklyStep {
    int missionsNeeded;
    int cash;
    int gems;
    const char* milestone;
  };
  static constexpr std::array<WeeklyStep, 3> kWeeklySteps{{{5, 5000, 3, "weeklyChallengeFirstStepPassed"},
                                                           {10, 7500, 5, "weeklyChallengeSecondStepPassed"},
                                                           {15, 10000, 8, "weeklyChallengeThirdStepPassed"}}};
  static constexpr int kMaxWeeklyChallengeMissions = 15;
  static constexpr int kUnlockLevel = 6;
  static constexpr TimeSpan DailyMissionWeeklyDuration{7, 0, 0, 0};

  void startDailyMissionData();
  static bool canShowDailyMissions();
  // Tops up both kinds and starts the weekly challenge.
  void checkNewMissionsActivation();
  bool checkMissionsCompletion();
  void giveListMissionReward(Record record);
  // Replaces the mission with another of its kind, without a reward.
  void forceCompleteListMission(const std::string& missionId);

  // Answers whether any slot held a staff member.
  bool useEnergyForMission(Record record);
  void TriggerCallToActionMethod(CallToActionType type, Record record, bool fromNarrative,
                                 const std::string& objectiveId);

  std::vector<Record> GetInListMissions(const std::string& hospitalId) const;
  int MissionsReadyToClaim(const std::string& hospitalId) const;
  float getProgress(const ProfileActiveDailyMissionData& record) const;
  std::string getProgressText(const ProfileActiveDailyMissionData& record) const;
  static int GetMissionReputation(const DailyMissionDataEntry& row);
  static bool needsStaffEnergy(const DailyMissionDataEntry& row);
  static bool isStaffAssignedToSecondaryMission(int staffId);
  Row getDailyMissionDataOfStaff(int staffId) const;

  // The weekly challenge. Its progress is kept on the device, and its steps count from 1.
  void StartWeeklyChallenge();
  void CheckWeeklyChallengeEnd();
  void ResetWeeklyChallengeProgress();
  DateTime WeeklyEventEndDate() const { return weeklyEventStartTime + DailyMissionWeeklyDuration; }
  TimeSpan WeeklyEventRemainingTime() const;
  bool IsWeeklyChallengeStepPassed(int step) const;
  // Pays the step if it is reached and unpaid.
  void CheckNeedToReceiveWeeklyChallengeReward(int step);
  static void OpenWeeklyRewardScene(int cashValue, int goldenHeartsValue);
  static void ReceiveWeeklyReward(int cashValue, int heartsValue);

  int CompletedMissions = 0;
  bool WeeklyChallengeIsActive = false;
  DateTime weeklyEventStartTime;
  Ref<HospitalMainViewController> HospitalController;

 private:
  enum class Kind { Operation, Management };

  static Kind KindOf(const DailyMissionDataEntry& row);
  int countListed(Kind kind) const;
  bool topUp(Kind kind);
  bool addOneMissionToList(Kind kind);
  std::vector<Row> candidates(Kind kind) const;
  void removeMission(Record record);
  void loadWeeklyChallenge();
  void countWeeklyMission();
  void setWeeklyChallengeActive(bool active);

  OrderedMap<std::string, Row> _dailyMissionsData;
  // Minutes from a claim to the next new missions.
  float _timeBetweenOperations = 0;
};

}  // namespace game
