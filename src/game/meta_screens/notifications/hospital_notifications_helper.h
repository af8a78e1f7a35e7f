#pragma once

#include "game/hospital_sim/flow/patient_path_helper.h"

namespace game {

NAMED_ENUM(HospitalNotificationTypes, None, PatientPathWarning, MissionReward, EmergencySurgery, ProgressMission);

// A warning stands for a PatientPathWarning notification of that kind.
using HospitalNotification = std::variant<HospitalNotificationTypes, RoomDiagnosticWarning>;

// Tells what waits for the player in a hospital.
class HospitalNotificationsHelper {
 public:
  static bool HasMissionReward(const std::string& hospitalId);
  static bool HasEmergencySurgery(const std::string& hospitalId);
  static bool HasProgressMission(const std::string& hospitalId);
  static bool HasPatientPathWarning(const std::string& hospitalId);
  // How many of those four hold.
  static int GetAmountOfNotifications(const std::string& hospitalId);
  static bool IsThereAnyNotificationToShow(const std::string& hospitalId);
  static std::vector<HospitalNotification> GetAllNotifications(const std::string& hospitalId);
};

}  // namespace game
