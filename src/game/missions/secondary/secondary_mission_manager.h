#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/profile/records/mission_records.h"

namespace game {

class HospitalMainViewController;
enum class VodOdoID;

// Runs the side tasks: surgeries and management objectives drawn at random from a pool.
class SecondaryMissionManager : public Singleton<SecondaryMissionManager> {
 public:
  using Record = std::shared_ptr<ProfileActiveSecondaryMissionData>;
  using Row = RowPtr<SecondaryMissionDataEntry>;

  void startSecondaryMissionData();
  bool canShowSecondaryMissions() const;
  // Tops up both kinds.
  void checkNewMissionsActivation();
  // Removes expired tasks and completes met ones; answers whether any completed.
  bool checkMissionsCompletion();
  void forceCompleteListMission(const std::string& missionId);
  void giveListMissionReward(Record missionData);

  bool canStartSecondaryMission(const ProfileActiveSecondaryMissionData& missionData) const;
  // Answers whether any slot held a staff member.
  bool useEnergyForMission(Record missionData);
  static CallToActionType getCallToActionType(const SecondaryMissionDataEntry& missionData);
  void TriggerCallToActionMethod(CallToActionType type, Record missionData, bool fromNarrative,
                                 const std::string& Objectiveid);
  static bool IsSocialMissionCandidateForVodOdo(VodOdoID missionVododoID, const std::string& missionId);

  bool isMissionInList(const std::string& id) const;
  std::vector<Record> GetInListMissions(const std::string& hospitalId) const;
  int missionsReadyToClaim(const std::string& hospitalId) const;
  float getProgress(const ProfileActiveSecondaryMissionData& record) const;
  std::string getProgressText(const ProfileActiveSecondaryMissionData& record) const;
  static int GetMissionReputation(const SecondaryMissionDataEntry& data);
  static bool needsStaffEnergy(const SecondaryMissionDataEntry& missionData);
  static bool isStaffAssignedToSecondaryMission(int staffId);
  // The task that keeps the member busy, with the index of its text variant.
  Row getSecondaryMissionDataOfStaff(int staffId, int& numberToUse) const;

  // The lowest level at which any task is offered.
  int MinMissionUnlockLevel = 0;
  Ref<HospitalMainViewController> HospitalController;

 private:
  enum class Kind { Operation, Management };

  static Kind KindOf(const SecondaryMissionDataEntry& row);
  int countListed(Kind kind) const;
  bool topUp(Kind kind);
  bool addOneMissionToList(Kind kind);
  bool canAddMission(const SecondaryMissionDataEntry& row) const;
  bool isPreconditionMet(const std::string& id) const;
  std::vector<Row> getGreenlightOperationMissions() const;
  std::vector<Row> getGreenlightManagementMissions() const;
  void completeListMission(ProfileActiveSecondaryMissionData& record);
  void removeMission(Record record);

  OrderedMap<std::string, Row> _secondaryMissionsData;
  // Minutes.
  float _timeBetweenOperations = 0;
};

}  // namespace game
