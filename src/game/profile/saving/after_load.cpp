// Bringing a record that was just loaded up to date.

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/saving/profile_data_migration_handler.h"

namespace game {

// Migrations come first, so the steps after them see migrated data. The flag is set last and stays
// unset if a step throws.
void LocalProfileData::initAfterLoad() {
  ProfileDataMigrationHandler::RunMigrations();
  RemoveNonExisitingMissions();
  if (DailyShareAmount > 0) CheckFacebookShareStartTimeLapse();
  RecomputeAdvertCooldowns();
  _hasFirstLoad = true;
}

void LocalProfileData::RemoveNonExisitingMissions() {
  const auto removeFrom = [this](auto& missions) {
    // Walks from the back, so erasing an entry shifts only entries already checked. With three
    // missions i takes 2, 1, 0; an empty list gives no round.
    for (size_t i = missions.size(); i-- > 0;) {
      if (CheckIfMissionsDataExist(missions[i]->id)) continue;
      GameLog::LogError("Mission " + missions[i]->id + " does not exist anymore. Will be removed from local profile.");
      missions.erase(missions.begin() + i);
    }
  };
  removeFrom(ListMissions);
  removeFrom(HiddenMissions);
  removeFrom(ListSecondaryMissions);
  removeFrom(ListDailyMissions);
  removeFrom(ListGrindMissions);
  removeFrom(ListPassiveMissions);
}

bool LocalProfileData::CheckIfMissionsDataExist(const std::string& missionId) const {
  // The fold over || stops at the first table that holds the id, so a mission stays if a single
  // table still knows it.
  const auto isInAny = [&](const auto&... tables) { return (tables.Contains(missionId) || ...); };
  const DataManager& data = Design();
  return isInAny(data.MissionDataMap, data.MissionSeasonsDataMap, data.DisasterMissionDataMap, data.EventMissionDataMap,
                 data.GrindMissionDataMap, data.PassiveMissionDataMap, data.ProgressiveMissionsDataMap,
                 data.SecondaryMissionDataMap, data.DailyMissionsDataById);
}

void LocalProfileData::MigrateOldDepartmentSkins() {
  // One owned skin is enough to skip the whole step, which keeps a later load from granting the
  // defaults again.
  if (!OwnedDepartmentSkins.empty()) return;
  for (const auto& department : DepartmentsOwned) {
    GrantDefaultSkin(department, PlayerDataUpdateReasons::ItemBought, "DataMigration");
  }
}

void LocalProfileData::MigrateOldConsumablesList() {
  for (const ConsumableType type : EnumValues<ConsumableType>()) {
    // An entry already in the map wins over the old list.
    if (type == ConsumableType::Max || ConsumablesMap.Contains(type)) continue;
    // The old list was indexed by the kind's bit value.
    const auto index = static_cast<size_t>(type);
    // Kinds past the end of the old list get a fresh descriptor: with 5 old entries, index 5 is
    // the first such.
    ConsumablesMap.Add(
        type, index < ConsumablesList.size() ? ConsumablesList[index] : std::make_shared<ConsumableDescriptor>(type));
  }
}

}  // namespace game
