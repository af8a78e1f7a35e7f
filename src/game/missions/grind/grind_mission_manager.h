#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

class DailyGrindRoom;
struct ProfileActiveGrindMissionData;

// Runs the missions that the grind rooms raise.
class GrindMissionManager : public Singleton<GrindMissionManager> {
 public:
  void starGrindMissionData();
  void onTryRestoreData();
  // Answers the running mission of the room's number, if there is one.
  std::shared_ptr<ProfileActiveGrindMissionData> onRegisterGrindRoom(Ref<DailyGrindRoom> room,
                                                                     const std::string& hospitalId);
  void RemoveGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId);
  Ref<DailyGrindRoom> GetGrindRoom(const std::string& hospitalId, const std::string& roomNumber);
  void NewMission(DepartmentType departmentType, int secMaxTime, Ref<DailyGrindRoom> room,
                  const std::string& roomNumber);
  void onMissionDismissed(std::shared_ptr<ProfileActiveGrindMissionData> record);
  bool checkMissionsCompletion();
  std::vector<std::shared_ptr<ProfileActiveGrindMissionData>> GetInListMissions(const std::string& hospitalId);
  int missionsReadyToClaim(const std::string& hospitalId);
  float getProgress(const ProfileActiveGrindMissionData& record);

  // The running missions by room number.
  OrderedMap<std::string, std::shared_ptr<ProfileActiveGrindMissionData>> InListRoomByMissionData;
};

}  // namespace game
