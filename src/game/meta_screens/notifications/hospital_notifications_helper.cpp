/*
 * Works out what waits in a hospital by asking the mission managers, the departments and the
 * patient path. Four yes-or-no checks form the base; one method counts them and another turns them
 * into a list for the balloon's pictures. Nothing is stored, so each call asks the managers again,
 * and their instances must exist by then.
 */
#include "game/meta_screens/notifications/hospital_notifications_helper.h"

#include "game/app_core/util/game_log.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"

namespace game {

// Looks through story, passive and secondary missions in turn and stops at the first one that
// waits for its prize. Which kind it was goes only to the log.
bool HospitalNotificationsHelper::HasMissionReward(const std::string& hospitalId) {
  const auto found = [&](std::string_view kind) {
    GameLog::LogFormat("{1} HasMissionReward ({0}): Yes! Q('v 'Q)", hospitalId, kind);
    return true;
  };
  const auto story = MissionManager::Instance();
  for (const auto& mission : story->GetInListMissions(hospitalId)) {
    // Story and passive missions keep their state in a separate map by mission id, while secondary
    // missions carry it themselves.
    if (story->missionStatus.At(mission->id)->missionState == MissionStates::CompletedWaitPrize) return found("normal");
  }
  const auto passive = PassiveMissionManager::Instance();
  for (const auto& mission : passive->GetInListMissions(hospitalId)) {
    if (passive->passiveMissionStatus.At(mission->id)->passiveMissionState == PassiveMissionStates::CompletedWaitPrize)
      return found("passive");
  }
  for (const auto& mission : SecondaryMissionManager::Instance()->GetInListMissions(hospitalId)) {
    if (mission->missionState == MissionStates::CompletedWaitPrize) return found("secondary");
  }
  GameLog::LogFormat("HasMissionReward ({0}): No T^T", hospitalId);
  return false;
}

// Runs in two passes over one fetched list: a mission that is finished or failed is enough by
// itself, and only without one do the rooms matter.
bool HospitalNotificationsHelper::HasEmergencySurgery(const std::string& hospitalId) {
  const auto missions = GrindMissionManager::Instance()->GetInListMissions(hospitalId);
  for (const auto& mission : missions) {
    if (mission->missionState == MissionStates::CompletedWaitPrize ||
        mission->missionState == MissionStates::FailedGrind)
      return true;
  }
  // The first room that waits decides.
  for (const auto& department : DepartmentsHelper::GetAllProfileDepartmentsData(hospitalId)) {
    using enum GrindRoomState;
    const auto state = DepartmentsHelper::GetGrindRoomState(*department);
    if (state != WaitMissionToFinsh && state != LockedFail && state != LockedCompleted) continue;
    // Returns even when the answer is no: if room 2 waits without a mission and room 5 waits with
    // one, the result is false.
    return std::ranges::any_of(missions,
                               [&](const auto& mission) { return mission->roomNumber == department->RoomNumber; });
  }
  return false;
}

bool HospitalNotificationsHelper::HasProgressMission(const std::string& hospitalId) {
  return ProgressiveMissionManager::Instance()->IsAnyProgressiveMissionRunning(hospitalId);
}

bool HospitalNotificationsHelper::HasPatientPathWarning(const std::string& hospitalId) {
  return PatientPathHelper::HasPatientPathWarning(hospitalId);
}

// Each bool adds 0 or 1, so the result runs from 0 to 4, and all four checks are made. A mission
// reward with two path warnings counts as 2, though GetAllNotifications lists three entries.
int HospitalNotificationsHelper::GetAmountOfNotifications(const std::string& hospitalId) {
  return HasMissionReward(hospitalId) + HasEmergencySurgery(hospitalId) + HasProgressMission(hospitalId) +
         HasPatientPathWarning(hospitalId);
}

// An empty id is turned away before any manager is asked, which covers a balloon that has no
// hospital yet.
bool HospitalNotificationsHelper::IsThereAnyNotificationToShow(const std::string& hospitalId) {
  return !hospitalId.empty() && GetAmountOfNotifications(hospitalId) > 0;
}

// The order here becomes the order of the balloon's pictures, since GetIcons keeps the first
// appearance of each.
std::vector<HospitalNotification> HospitalNotificationsHelper::GetAllNotifications(const std::string& hospitalId) {
  std::vector<HospitalNotification> all;
  if (HasMissionReward(hospitalId)) all.emplace_back(HospitalNotificationTypes::MissionReward);
  if (HasEmergencySurgery(hospitalId)) all.emplace_back(HospitalNotificationTypes::EmergencySurgery);
  if (HasProgressMission(hospitalId)) all.emplace_back(HospitalNotificationTypes::ProgressMission);
  if (HasPatientPathWarning(hospitalId)) {
    // Each warning goes in as itself instead of as PatientPathWarning, so that GetIcon can look
    // for its special picture.
    for (const auto warning : PatientPathHelper::GetPatientPathWarnings(hospitalId)) all.emplace_back(warning);
  }
  return all;
}

}  // namespace game
