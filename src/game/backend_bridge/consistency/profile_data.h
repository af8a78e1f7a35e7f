#pragma once

namespace game {

// Makes the profile and the backend's inventory agree about the things that both hold. It does not save the profile.
struct ProfileData {
  // Runs the six steps in order; nothing while the profile or the design data is not loaded.
  static void HandleInconsistencies();

  // The inventory decides who is on the staff. Those who stay keep their ids.
  static void CheckForStaff();
  // The inventory decides which skins are owned; a pass adds one at most.
  static void CheckForDepartmentSkins();
  static void ConvertTrainingCardsToTrainingPoints();
  // In these three the profile decides the items' amounts.
  static void CheckForDefaultDepartmentSkins();
  static void CheckForDepartmentInstances();
  static void CheckStaffUniqueness();
};

}  // namespace game
