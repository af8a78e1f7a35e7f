#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/item_enums.h"
#include "game/missions/passive/passive_mission_status.h"

namespace game {

class HospitalMainViewController;
struct ProfileDepartmentData;

// Runs the missions that keep staff busy in a free department for a time.
class PassiveMissionManager : public Singleton<PassiveMissionManager> {
 public:
  using Record = std::shared_ptr<ProfileProcessingPassiveMissionData>;
  using Status = std::shared_ptr<PassiveMissionStatus>;

  void Describe(Fields& fields) override;

  void startPassiveMissionData();
  // Shows the timers of the hospital's running missions again.
  void onInitHospitalController(Ref<HospitalMainViewController> controller);

  // Fills the list of the shown hospital, and answers whether it added a mission. The caller saves.
  bool checkForActivation();
  bool isMissionInList(const std::string& id) const;
  std::vector<Record> GetInListMissions(const std::string& hospitalId) const;
  int missionsReadyToClaim(const std::string& hospitalId) const;

  void startPassiveMission(Record missionData);
  // Reads the timer, which the staff's empathy shortens, and completes the mission when it is up.
  void updatePassiveMissionData(Record passiveMission, TimeSpan& timePassed, TimeSpan& timeTotal);
  // Completes the missions whose full time has passed.
  bool checkMissionsCompletion();
  // The caller has charged the price.
  void rushPassiveMission(Record passiveMission, int price, CurrencyTypes currencyType);
  void giveListMissionReward(Record missionData);

  bool canStartPassiveMission(const ProfileProcessingPassiveMissionData& missionData) const;
  // Whether the mission is listed and has the staff it needs.
  bool isMissionActive(const std::string& id) const;
  bool isMissionBlockedByPlayerLevel(const PassiveMissionStatus& missionStatus) const;
  // Only built departments of the mission's hospital count.
  bool hasEmptyDepartment(const PassiveMissionEntry& data) const { return getEmptyDepartment(data) != nullptr; }
  static bool HasDepartmentOfRequiredType(const PassiveMissionEntry& data);
  static bool HasDepartmentOfRequiredTypeAndLevel(const PassiveMissionEntry& data);
  static bool isEpisodePieceMission(const RowPtr<PassiveMissionEntry>& missionData);
  // Also true for the passive missions of events.
  static bool isStaffAssignedToPassiveMission(int staffId);
  RowPtr<PassiveMissionEntry> getPassiveMissionDataOfStaff(int staffId) const;

  // For development tools.
  void forceCompleteListMission(const std::string& missionId);
  void killMissions(const std::vector<std::string>& listToKill);
  void killMissionsBeforeEpisode(int episode);
  void resetMissionData();
  void ResetMissions() { passiveMissionStatus.Clear(); }

  int maxListMissions = 2;
  OrderedMap<std::string, Status> passiveMissionStatus;
  // By hospital id; the mission manager fills it.
  OrderedMap<std::string, std::vector<Status>> currentEpisodeMissions;
  Ref<HospitalMainViewController> hospitalController;

 private:
  bool addOneMissionToList(const std::string& hospitalId);
  std::shared_ptr<ProfileDepartmentData> getEmptyDepartment(const PassiveMissionEntry& data) const;
  bool hasStaff(const ProfileProcessingPassiveMissionData& record) const;
  static void changeState(PassiveMissionStatus& status, PassiveMissionStates state);
  static void complete(PassiveMissionStatus& status);

  // The rooms that missions occupy, by hospital id.
  OrderedMap<std::string, std::set<int>> _usedRooms;
};

}  // namespace game
