/*
 * Brings the live profile up to the present data layout in one pass over fixed steps.
 * RunMigrations starts with a general step, goes through the versioned steps from the lowest
 * version to the highest, and ends by filling in missing department locks. Each versioned step
 * goes through RunVersionedStep, which compares its version with the one stamped on the profile,
 * calls a worker function and then stamps the new version. The steps share no state except the
 * profile itself and the design data, so what one step writes decides what a later one finds.
 * Changing their order changes the result.
 */
#include "game/profile/saving/profile_data_migration_handler.h"

#include "engine/base/build_info.h"
#include "engine/base/format.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/profile/profile_support.h"

namespace game {

using namespace profile_support;

namespace {

// The data version is read anew for each step, so the stamp of one step counts for the next. Data
// at 1.22.4 skips that step, runs 1.22.6, is stamped 1.22.6 and then goes on to 1.26.0. Running a
// higher version first would make the lower ones refuse.
void RunVersionedStep(const Version& version, void (*work)(LocalProfileData&, const std::string& defaultHospitalId)) {
  const std::string name = version.ToString();
  const Version dataVersion = ProfileDataMigrationHandler::ProfileDataVersion();
  // An equal version counts as done, because the stamp is the version of the last step that ran.
  if (version <= dataVersion) {
    GameLog::Log(fmt::format("Can't run migration {} as player's data version is {}", name, dataVersion.ToString()));
    return;
  }
  GameLog::Log("Running migration " + name + "...");
  work(Profile(), Design().getDefaultHospitalId());
  // The stamp follows the work. If the work throws, the old version remains and the step is tried
  // again on the next run, so a worker should bear being run on half-moved data.
  Profile().LatestGameVersion = name;
  GameLog::Log(fmt::format("Migration {} done.", name));
}

// The ordinary hospitals besides the default one.
std::vector<RowPtr<HospitalDataEntry>> OtherHospitals(const std::string& defaultHospitalId) {
  std::vector<RowPtr<HospitalDataEntry>> rows;
  for (const auto& [id, row] : Design().HospitalEntriesData) {
    if (!row->iseventhospital && row->hospitalid != defaultHospitalId) rows.push_back(row);
  }
  return rows;
}

// Derives the grid size from the design data and the owned extra floors, overwriting what the
// profile held. Event hospitals are left out.
void RecomputeDimensions(LocalProfileData& profile) {
  for (const auto& [id, row] : Design().HospitalEntriesData) {
    // Both entries 0 and 1 are read below, so a shorter list has to be skipped.
    if (row->iseventhospital || row->defaultdimensions.size() < 2) continue;
    HospitalDimensions& dimensions = RecordAt(profile.DimensionsByHospitalId, row->hospitalid);
    dimensions.departmentsByRow = row->defaultdimensions[1];
    // Each extra floor adds one full row. With default dimensions of 12 and 4 and two extra
    // floors, the row is 4 wide and there are 12 + 4 * 2 = 20 slots.
    dimensions.departmentSlots = SaturatingAdd(
        row->defaultdimensions[0],
        SaturatingMultiply(dimensions.departmentsByRow, profile.GetOwnedExtraFloorsAmount(row->hospitalid)));
  }
}

// The number of the first of two free slots side by side, upstairs, where a room of this type may be built.
std::optional<int> FreePairOfSlots(const LocalProfileData& profile, const std::string& hospitalId,
                                   DepartmentType type) {
  const auto dimensions = profile.DimensionsByHospitalId.Get(hospitalId);
  const auto row = Design().RoomsTypeDataMap.Get(type);
  // Without dimensions or a design row nothing can be placed, which the caller treats like a full
  // hospital.
  if (!dimensions || !row) return std::nullopt;
  // A step of 2 tries only odd positions, so pairs line up from the left edge: in a row of 4 it
  // tries 1 and 3, while a step of 1 tries 1, 2 and 3.
  const int step = row->forcetoborderstoconstruct ? 2 : 1;
  // Floor 1 is the ground floor and is passed over. A floor counts only if the slots cover it
  // completely: with 4 per row and 12 slots, floors 2 and 3 are searched.
  for (int floor = 2; floor * dimensions->departmentsByRow <= dimensions->departmentSlots; ++floor) {
    // The position stays below the row width, so its right-hand neighbour is still on the same
    // floor.
    for (int position = 1; position < dimensions->departmentsByRow; position += step) {
      // Room numbers are the floor times 100 plus the position: floor 2, position 3 is room 203.
      const int room = floor * 100 + position;
      if (!profile.FindDepartment(hospitalId, room) && !profile.FindDepartment(hospitalId, room + 1)) return room;
    }
  }
  return std::nullopt;
}

// An emergency room could once be built on the ground floor, where the grid does not load it. One for which there is no
// place yet is moved at a later start.
void MoveEmergencyRoomsUpstairs(LocalProfileData& profile) {
  // Each move is written to the profile at once, so the search for the next room already sees the
  // new place as taken.
  for (const auto& room : profile.DepartmentsOwned) {
    // Integer division gives the floor: 103 / 100 is 1 and 203 / 100 is 2.
    if (room->RoomNumber / 100 != 1 || !DepartmentsHelper::IsLikeType(room->Type, DepartmentType::EMERGENCY_ROOM))
      continue;
    const std::optional<int> place = FreePairOfSlots(profile, room->HospitalId, room->Type);
    if (!place) continue;
    // The right-hand neighbour moves along only if it is an EMPTY department, the room's second
    // half. Rooms 103 and 104 then become 201 and 202; a neighbour of another type stays where it
    // is.
    const auto otherHalf = profile.FindDepartment(room->HospitalId, room->RoomNumber + 1);
    if (otherHalf && otherHalf->Type == DepartmentType::EMPTY) otherHalf->RoomNumber = *place + 1;
    room->RoomNumber = *place;
  }
}

// Visits each per-hospital advert map with the value that the single hospital had for it.
template <class Visit>
void ForEachOldAdvertValue(LocalProfileData& profile, Visit visit) {
  // The pairs differ in type, so the visitor has to be generic. GlobalMigration uses the list to
  // start empty maps, MoveToSeveralHospitals to set the values by hospital.
  visit(profile.VideoAdsCurrentWatchedAmountByHospital, profile.VideoAdsCurrentWatchedAmount);
  visit(profile.VideoAdsWatchedStartLapseTicksByHospital, profile.VideoAdsWatchedStartLapseTicks);
  visit(profile.BillboardAdsStartLapseTicksHospitalByHospital, profile.BillboardAdsStartLapseTicks);
  visit(profile.BillboardVideoAdsCurrentWatchedAmountByHospital, profile.BillboardVideoAdsCurrentWatchedAmount);
  visit(profile.BillboardVideoAdsCooldownEndingByHospital, profile.BillboardVideoAdsCooldownEnding);
}

void MoveToSeveralHospitals(LocalProfileData& profile, const std::string& defaultId) {
  const auto others = OtherHospitals(defaultId);
  // The decltype ties the third parameter to the type of the second, which lets a caller pass {}
  // for a default value.
  const auto setByHospital = [&](auto& map, auto defaultHospitalValue, decltype(defaultHospitalValue) otherValue) {
    map.Set(defaultId, defaultHospitalValue);
    for (const auto& row : others) map.Add(row->hospitalid, otherValue);
  };

  // The first wing becomes the one owned hospital and replaces the list. Without any wing, the
  // list stays as it is.
  if (!profile.HospitalWingsOwned.empty()) {
    const auto hospital = profile.HospitalWingsOwned.front();
    hospital->HospitalId = defaultId;
    hospital->LogoId = profile.HospitalLogo.empty() ? LocalProfileData::kFirstLogoId : profile.HospitalLogo;
    hospital->HospitalName = profile.HospitalName;
    profile.HospitalsOwned = {hospital};
  }
  for (const auto& department : profile.DepartmentsOwned) {
    if (department->HospitalId.empty()) department->HospitalId = defaultId;
  }

  // The old skin is carried over only if no hospital has a current skin yet.
  if (profile.ProfileCurrentSkinId.empty()) profile.SetHospitalSkin(defaultId, profile.CurrentSkinId.value_or(""));
  for (const auto& row : others) {
    if (!row->defaultskinid.empty()) profile.OwnedSkins.Add(row->defaultskinid, 1);
    profile.SetHospitalSkin(row->hospitalid, row->defaultskinid);
  }

  if (profile.DisasterStateByHospital.empty()) profile.DisasterStateByHospital.Set(defaultId, profile.DisasterState);
  // A map that already has entries is kept whole; only an empty one is built from the old single
  // value.
  if (profile.InterDisasterGenerationColdownEndByHospital.empty()) {
    setByHospital(profile.InterDisasterGenerationColdownEndByHospital, profile.InterDisasterGenerationColdownEnd, {});
  }
  if (const auto dimensions = profile.DimensionsByHospitalId.Get(defaultId)) {
    dimensions->departmentsByRow = profile.HospitalDepartmentByRow;
    dimensions->departmentSlots = profile.HospitalDepartmentSlots;
  }
  if (profile.CurrentMissionContainerEpisodeByHospital.empty()) {
    setByHospital(profile.CurrentMissionContainerEpisodeByHospital, profile.CurrentMissionContainerEpisode, 1);
  }
  // GlobalMigration has already put an entry into each of these maps that was empty, so testing
  // for emptiness here would leave the other hospitals without one.
  ForEachOldAdvertValue(profile, [&](auto& map, auto oldValue) { setByHospital(map, oldValue, {}); });
  setByHospital(profile.MainNarrativeThreadByHospital, profile.MainNarrativeThread, 0);
}

void PlaceStaffAndMarkNarratives(LocalProfileData& profile, const std::string& defaultId) {
  for (const auto& member : profile.StaffOwned) {
    // Staff who already have a hospital stay there.
    if (!member->InHospitalId.empty()) continue;
    member->InHospitalId = defaultId;
    GameLog::Log(fmt::format("Migration 1.22.6: Assigning {} to default hospital {}", member->StaffTypeID, defaultId));
  }
  for (const auto& hospital : profile.HospitalsOwned) {
    const auto row = Design().HospitalEntriesData.Get(hospital->HospitalId);
    // A hospital without design data is logged and left unchanged, and the loop goes on with the
    // next one.
    if (!row) {
      GameLog::LogError("Migration 1.22.6: no design data for hospital " + hospital->HospitalId);
    } else if (row->narrativeids.empty()) {
      // With no narrative to show, the hospital counts as having shown it.
      hospital->HasSeenNarrative = true;
    }
  }
}

void MoveDepartmentLocks(LocalProfileData& profile, const std::string& defaultId) {
  // The old locks are handed over before the loop below, which fills in only the types that
  // DepartmentsLocked still lacks.
  for (const auto& [type, locked] : profile.DepartmentLockState) profile.DepartmentLock(type, locked);
  for (const auto& [type, row] : Design().RoomsTypeDataMap) {
    if (profile.DepartmentsLocked.Contains(type)) continue;
    const bool inDefaultHospital = DepartmentsHelper::IsDepartmentAvailableInHospital(type, defaultId);
    // A type available in the default hospital starts open whatever its row says; for the others
    // the row's initiallylocked decides.
    profile.DepartmentLock(type, !inDefaultHospital && row->initiallylocked);
  }
}

// The totals are copied, not shared out: with 10 rushed upgrades and two hospitals, each gets 10.
// The unnamed parameter is there to match the function type that RunVersionedStep takes.
void CopyCountersToHospitals(LocalProfileData& profile, const std::string&) {
  for (const auto& hospital : profile.HospitalsOwned) {
    hospital->RecruitPurchased = profile.RecruitPurchased;
    hospital->RushConstructions = profile.RushConstructions;
    hospital->RushUpgrades = profile.RushUpgrades;
    hospital->PatientsDischarged = profile.PatientsDischarged;
    hospital->TrainingUsed = profile.TrainingUsed;
    hospital->CashFromDepartments = profile.CashFromDepartments;
    hospital->StaffRegenerated = profile.StaffRegenerated;
  }
}

}  // namespace

void ProfileDataMigrationHandler::RunMigrations() {
  GlobalMigration();
  RunMigration1_22_4();
  RunMigration1_22_6();
  RunMigration1_26_0();
  RunMigration1_27_3();
  RunPostMigration();
}

void ProfileDataMigrationHandler::GlobalMigration() {
  LocalProfileData& profile = Profile();
  const std::string defaultId = Design().getDefaultHospitalId();
  profile.MigrateOldDepartmentSkins();
  profile.MigrateOldConsumablesList();

  // The single hospital kept its floors under "0". An entry under the hospital's own id is the newer one.
  if (const auto floors = profile.HospitalExtraFloors.Get("0")) {
    profile.HospitalExtraFloors.Add(defaultId, floors);
    // With the old key gone, later loads pass over this block.
    profile.HospitalExtraFloors.Remove("0");
  }
  // The order matters here. The slot count needs the extra floors under the hospital's own id, and
  // the search for a free place upstairs needs the finished dimensions.
  RecomputeDimensions(profile);
  MoveEmergencyRoomsUpstairs(profile);

  const auto startIfEmpty = [&](auto& map, auto oldValue) {
    if (map.empty()) map.Set(defaultId, oldValue);
  };
  ForEachOldAdvertValue(profile, startIfEmpty);
  // There is no old single value for this map, so it starts with the earliest possible time.
  startIfEmpty(profile.VideoAdsCooldownEndingByHospital, DateTime::MinValue());

  for (const std::string& hospitalId : Design().getHospitalIds()) {
    // Every hospital gets an entry. For the default one the greater step wins, so progress is not
    // turned back: an entry of 3 and an old value of 5 give 5.
    int& step = profile.MainNarrativeThreadByHospital.GetOrAdd(hospitalId);
    if (hospitalId == defaultId) step = std::max(step, profile.MainNarrativeThread);
  }
}

void ProfileDataMigrationHandler::RunMigration1_22_4() { RunVersionedStep({1, 22, 4}, MoveToSeveralHospitals); }

void ProfileDataMigrationHandler::RunMigration1_22_6() { RunVersionedStep({1, 22, 6}, PlaceStaffAndMarkNarratives); }

void ProfileDataMigrationHandler::RunMigration1_26_0() { RunVersionedStep({1, 26, 0}, MoveDepartmentLocks); }

void ProfileDataMigrationHandler::RunMigration1_27_3() { RunVersionedStep({1, 27, 3}, CopyCountersToHospitals); }

void ProfileDataMigrationHandler::RunPostMigration() {
  // Must stay behind the 1.26.0 step. Run earlier, it would enter every type in DepartmentsLocked,
  // and MoveDepartmentLocks would then skip them all in its second loop.
  for (const auto& [type, row] : Design().RoomsTypeDataMap) Profile().DepartmentsLocked.Add(type, row->initiallylocked);
}

// This is more than a query: without a readable version it also calls SaveGameVersion on the
// profile. An empty version does so silently, a garbled one is logged first.
Version ProfileDataMigrationHandler::ProfileDataVersion() {
  LocalProfileData& profile = Profile();
  if (const auto version = Version::Parse(profile.LatestGameVersion)) return *version;
  if (!profile.LatestGameVersion.empty()) {
    GameLog::LogError("The profile's version '" + profile.LatestGameVersion + "' cannot be read; taken as current.");
  }
  profile.SaveGameVersion();
  return CurrentGameVersion();
}

// value() throws if the application's version text cannot be parsed, so that text must be a proper
// version.
Version ProfileDataMigrationHandler::CurrentGameVersion() { return Version::Parse(ApplicationVersion()).value(); }

// The comparison is strict: a game at 1.27.3 answers false for 1.27.3 and true for 1.26.0.
bool ProfileDataMigrationHandler::CanRunMigration(const Version& version) {
  const bool canRun = CurrentGameVersion() > version;
  GameLog::Log(Format("CanRunMigration: CurrentGameVersion {0}, player version {1}? {2}",
                      CurrentGameVersion().ToString(), version.ToString(), canRun));
  return canRun;
}

bool ProfileDataMigrationHandler::CanRunMigration(std::string_view version) {
  // An unreadable text is replaced by the current version, which is not newer than itself, so the
  // answer is false.
  return CanRunMigration(Version::Parse(version).value_or(CurrentGameVersion()));
}

}  // namespace game
