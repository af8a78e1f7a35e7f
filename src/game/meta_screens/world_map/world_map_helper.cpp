/*
 * Decides when the world map opens to the player and shows two announcements, one for the map and
 * one for the second hospital. Asking whether the map is unlocked first runs the unlock rule and
 * stores the result in the profile, so the question can itself change the saved state. Both pop-up
 * checks go through that question, and each pop-up has a profile flag, set right after it is
 * shown, that keeps it from being shown again.
 */
#include "game/meta_screens/world_map/world_map_helper.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {

bool WorldMapHelper::IsWorldMapUnlocked() {
  if (!ProfileManager::Instance()) return false;
  CheckWorldMapLock();
  return Profile().WorldMapUnlocked;
}

void WorldMapHelper::CheckWorldMapLock() {
  // The unlock is one-way: once the flag is stored the rule is no longer read, so a later change
  // in the data can't lock the map from here.
  if (Profile().WorldMapUnlocked) return;
  const WorldmapUnlockDataEntry& rule = *DataManager::Instance()->WorldmapUnlockData;
  const auto missions = MissionManager::Instance();
  const bool levelMet = PlayerLevel() >= rule.leveltounlock;
  const bool missionMet = rule.missiontounlock == "NONE" || missions->MissionHasBeenCompleted(rule.missiontounlock) ||
                          missions->MissionHasBeenKilled(rule.missiontounlock);
  // With a rule of level 10 and mission "NONE", a player at level 9 with one hospital stays
  // locked, while a second unlocked hospital opens the map at any level.
  Profile().WorldMapUnlocked = (levelMet && missionMet) || HospitalHelper::GetAmountOfUnlockedHospitals() >= 2;
}

bool WorldMapHelper::CheckForWorldMapPopup(bool showIfTrue) {
  // With showIfTrue false nothing is marked as seen, so the pop-up stays available for a later
  // call.
  if (HasSeenWorldMapUnlockPopup() || !IsWorldMapUnlocked() || !showIfTrue) return false;
  PopUps().ShowPopUp(std::make_shared<WorldMapUnlockedPopUpModel>());
  MarkAsSeenWorldMapUnlockPopup();
  return true;
}

bool WorldMapHelper::CheckForSecondHospitalPopup(bool showIfTrue, bool unlockIfTrue) {
  const auto data = DataManager::Instance();
  if (!data || !data->IsDataReady || !IsWorldMapUnlocked()) return false;
  const auto hospital = data->GetHospitalToUnlock(PlayerLevel());
  if (!hospital) return false;
  // Doesn't depend on showIfTrue or on the seen flag, so the hospital is unlocked even when no
  // pop-up follows.
  if (unlockIfTrue) Profile().UnlockHospital(hospital->hospitalid);
  return showIfTrue && ShowSecondHospitalPopUp();
}

bool WorldMapHelper::ShowSecondHospitalPopUp() {
  if (HasSeenSecondHospitalUnlockPopup()) return false;
  PopUps().ShowPopUp(std::make_shared<NewSecondHospitalPopUpModel>());
  MarkAsSeenSecondHospitalUnlockPopup();
  return true;
}

bool WorldMapHelper::HasSeenSecondHospitalUnlockPopup() {
  return ProfileManager::Instance() && Profile().HaveSeenSecondHospitalPopup;
}

void WorldMapHelper::MarkAsSeenSecondHospitalUnlockPopup() {
  if (ProfileManager::Instance()) Profile().HaveSeenSecondHospitalPopup = true;
}

bool WorldMapHelper::HasSeenWorldMapUnlockPopup() {
  return ProfileManager::Instance() && Profile().HasSeenWorldMapUnlockPopup();
}

void WorldMapHelper::MarkAsSeenWorldMapUnlockPopup() {
  if (ProfileManager::Instance()) Profile().SetHasSeenWorldMapUnlockPopup(true);
}

}  // namespace game
