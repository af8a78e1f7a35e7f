#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/profile/records/mission_records.h"

namespace game {

class DailyGrindRoom;
class HospitalMainViewController;

// Runs the emergency surgeries that the grind rooms raise. Two rooms may draw the same row, so a mission's room and
// deadline are always those of its own record.
class GrindMissionManager : public Singleton<GrindMissionManager> {
 public:
  using Record = std::shared_ptr<ProfileActiveGrindMissionData>;
  using Row = RowPtr<GrindMissionsDataEntry>;

  void starGrindMissionData();
  // Indexes the saved missions by room.
  void onTryRestoreData();

  // Answers the running mission of the room's number, if there is one.
  Record onRegisterGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId);
  void AddGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId);
  void RemoveGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId);
  Ref<DailyGrindRoom> GetGrindRoom(const std::string& hospitalId, const std::string& roomNumber) const;

  // The waiting time is read from the room.
  void NewMission(DepartmentType departmentType, int secMaxTime, Ref<DailyGrindRoom> room,
                  const std::string& roomNumber);
  bool checkMissionsCompletion();
  void giveListMissionReward(Record record);
  // Ends a failed mission, and lets its room cycle again.
  void onMissionDismissed(Record record);

  // Answers whether any slot held a staff member.
  bool useEnergyForMission(Record record);
  void TriggerCallToActionMethod(CallToActionType type, Record record, bool fromNarrative,
                                 const std::string& objectiveId);

  std::vector<Record> GetInListMissions(const std::string& hospitalId) const;
  int missionsReadyToClaim(const std::string& hospitalId) const;
  float getProgress(const ProfileActiveGrindMissionData& record) const;
  static int GetMissionReputation(const GrindMissionsDataEntry& row);
  static bool needsStaffEnergy(const GrindMissionsDataEntry& row);
  bool isStaffAssignedToGrindMission(int staffId) const { return _usedStaff.contains(staffId); }

  // The running missions by room number.
  OrderedMap<std::string, Record> InListRoomByMissionData;
  OrderedMap<DepartmentType, std::vector<Row>> GrindDataByRoom;
  // By hospital id.
  OrderedMap<std::string, std::vector<Ref<DailyGrindRoom>>> GrindRooms;
  Ref<HospitalMainViewController> HospitalController;

 protected:
  // Repeats the alert sound while any mission runs.
  void OnUpdate() override;

 private:
  void completeListMission(ProfileActiveGrindMissionData& record);
  bool onMissionEnd(Record record, bool succeeded);

  OrderedMap<std::string, Row> _grindMissionsDataMap;
  float _timeSinceLastAlertSfxTrigger = 0;
  float _timeToWaitToTriggerAlertSfx = 0;
  // The staff of claimable missions, who are kept outside the busy registry.
  std::set<int> _usedStaff;
};

}  // namespace game
