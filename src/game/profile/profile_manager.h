#pragma once

#include "game/app_core/singleton.h"
#include "game/profile/local_profile_data.h"

namespace game {

struct PlayerCurrency;

// Owns the live profile: loads it, saves it, and indexes its departments by room and by staff member.
class ProfileManager : public Singleton<ProfileManager> {
 public:
  using DepartmentPtr = std::shared_ptr<ProfileDepartmentData>;
  using RoomMap = OrderedMap<int, DepartmentPtr>;

  // The preference that holds the local copy.
  static constexpr const char* kLocalSaveKey = "localSave";
  // The preference under which a stored copy is kept that this version cannot read, or not wholly.
  static std::string KeptCopyKey(std::string_view text);

  ProfileManager();
  ~ProfileManager() override;

  std::shared_ptr<game::LocalProfileData> LocalProfileData;  // Never null; a default record until loaded.
  bool IsInitialized = false;
  bool FirstStart = true;
  bool ProfileSave = true;  // Off around account logins, merges and resets.
  OrderedMap<int, DepartmentPtr> StaffUsedByDepartments;
  // Kept here for the grind rooms; not saved.
  OrderedMap<std::string, int> RandomWeightForGrindCycle;
  OrderedMap<std::string, int> RandomValueForGrindCycle;

  void InitializeProfile();
  void OnPostDataManagerReady();
  // Writes the local and the remote copy. A true argument makes it do nothing.
  void SaveProfile(bool ignoreFirstLoad = false);
  // Chooses among the stored copies, makes that one live and brings it up to date.
  void LoadProfile();
  // Sets up a new profile, or rebuilds the maps of an existing one.
  void UpdateProfile();
  // These two make a record live as it was stored, without bringing it up to date.
  void LoadLocalSave();
  void LoadProfile(const std::string& text, bool overrideWithRemote);
  Routine ResetProfile(bool destroyLocal);

  // A copy of the hospital's departments by room number.
  RoomMap GetDepartmentsByHospital(const std::string& hospitalId) const;
  DepartmentPtr GetDepartmentData(const std::string& hospitalId, int roomNumber) const;
  // Answers the new record, which is under construction; null when the room is taken.
  DepartmentPtr CreateNewDepartmentEntry(const std::string& hospitalId, int roomNumber, DepartmentType type);
  void RemoveDepartmentEntry(const std::string& hospitalId, int roomNumber);
  // Hides a record that has no place on the grid until the next load; the profile keeps it.
  void DropFromRoomMap(const std::string& hospitalId, int roomNumber) {
    _departmentsByHospitallMap.GetOrAdd(hospitalId).Remove(roomNumber);
  }
  // Answers whether the member was added: a room that is full or unbuilt refuses, as does a member at work elsewhere.
  bool AddStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId);
  // Answers the slot that the member had, or -1.
  int RemoveStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId);
  void UpdateDepartmentEfficiency(const std::string& hospitalId, int roomNumber, int efficiency);
  bool IsStaffAssignedToAnyDepartment(int staffId) const;
  DepartmentPtr GetDepartmentStaffIsAssignedTo(int staffId) const;
  int GetTotalDepartmentsOfType(const std::string& hospitalId, DepartmentType type) const;
  // Counts the type's beach twin too.
  int GetHighestLevelForDepartmentsOfType(const std::string& hospitalId, DepartmentType type) const;
  int GetTotalStaffOfCategory(StaffCategory category) const;
  // The owned skins that fit the department and have a copy that no other department wears.
  std::vector<std::string> GetAvailableDepartmentSkinIdsForThisDepartment(const DepartmentPtr& department);

  // An empty id means the hospital last opened.
  int GetMainNarrativeThread(const std::string& hospitalId = {}) const;
  void StepMainNarrativeThread(const std::string& hospitalId);
  void JumpToMainNarrativeThread(int value, const std::string& hospitalId);
  void jumpToSeasonEpisode(const std::string& hospitalId, int value);
  void AddRecruitmentPurchase(const std::string& hospitalId = {});
  void AddRushConstruction(const std::string& hospitalId = {});
  void AddRushUpgrade(const std::string& hospitalId = {});
  int BuyEventStoreItem(const std::string& id);
  int GetEventStoreItemAmount(const std::string& id) const;
  bool IsFriendInviteRewardAlreadyClaimed(const std::string& key) const;
  void SetFriendInviteRewardsAsClaimed(const RowPtr<FriendInviteRewardsEntry>& entry);
  void SetProfileForFTUE();

 protected:
  void OnAppPause(bool paused) override;
  void OnAppQuit() override;

 private:
  void SetUpNewProfile();
  void IndexDepartments(const std::string& hospitalId);
  void InitializeMovieEpisodesData();
  void OnSoftCurrencyBalanceChanged(const PlayerCurrency& update);

  // While this is set, storage is not committed without a save, so that wallet and hospital agree after a kill.
  bool _balancesChangedSinceSave = false;
  OrderedMap<std::string, RoomMap> _departmentsByHospitallMap;
};

inline void SaveProfile() { ProfileManager::Instance()->SaveProfile(); }

}  // namespace game
