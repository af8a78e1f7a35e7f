/*
 * Builds a small profile environment for tests: a simulated clock, a log sink that collects
 * errors, the managers, and a few design rows. The constructor sets up clock and log first, then
 * the managers, then the rows. The Own helpers append records straight to the profile and return
 * shared pointers to them, so a test can adjust a record after adding it. Logged errors do not
 * fail a test by themselves; it has to look at errors.
 */
#pragma once

#include <fstream>

#include "engine/base/build_info.h"
#include "engine/base/clock.h"
#include "engine/storage/preferences.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

inline const std::string kMain = "MAIN_HOSPITAL";
inline const std::string kBeach = "BEACH_HOSPITAL";

// A file that cannot be opened gives an empty string, not an error.
inline std::string ReadSave(const std::string& name) {
  std::ifstream file(std::string(SourceFolder()) + "/tests/game/profile/saves/" + name);
  return {std::istreambuf_iterator<char>(file), {}};
}

// Stores each member of an object as a preference of its own.
inline void StorePreferences(const Json& values) {
  for (const auto& [key, value] : values.Members()) {
    if (value.IsString()) {
      Preferences::SetString(key, value.Text());
    } else {
      // Anything that is not a string is stored as an integer.
      Preferences::SetInt(key, value.AsInt());
    }
  }
}

// The profile with a few design rows of its own, and no backend or screens.
class ProfileTest : public testing::Test {
 protected:
  // Holds the configuration without running the start-up.
  class ConfigurationOnly : public InitializationManager {
    void OnCreate() override {}
  };

  ProfileTest() {
    Slot<LogSink>().write = [this](LogLevel level, std::string_view text) {
      if (level >= LogLevel::Error) errors.emplace_back(text);
    };
    // Set before the managers are created, so they start on the simulated time.
    Slot<Clock>().Simulate(DateTime(2027, 3, 10, 10));
    const Ref<Object> managers = Object::Create("Managers");
    managers->AddComponent<TimeManager>();
    // The configuration is shared, not copied, so a test can still change its values after
    // construction.
    managers->AddComponent<ConfigurationOnly>()->VorluConfig = config;
    design = managers->AddComponent<DataManager>();
    manager = managers->AddComponent<ProfileManager>();
    // A zero span moves nothing but gives TimeManager its first server time.
    Advance({});

    design->HospitalEntriesData.Set(
        kMain, Row<HospitalDataEntry>({.hospitalid = kMain, .defaultskinid = "CITY", .defaultdimensions = {12, 4}}));
    design->HospitalEntriesData.Set(
        kBeach, Row<HospitalDataEntry>({.hospitalid = kBeach, .defaultskinid = "SAND", .defaultdimensions = {16, 4}}));
    for (const DepartmentType type : {DepartmentType::RECEPTION, DepartmentType::WARD, DepartmentType::PHARMACY}) {
      design->RoomsTypeDataMap.Set(type, Row<DepartmentDataEntry>({.departmenttype = type}));
    }
    design->StaffConfigurationDataMap.Set(
        "Nurse_Barry",
        Row<StaffDataEntry>({.stafftypeid = "Nurse_Barry", .staffrank = StaffRank::NONE, .energybase = 100}));
  }

  template <class T>
  static std::shared_ptr<T> Row(T row) {
    return std::make_shared<T>(std::move(row));
  }

  // Moves the device's clock and the server's together.
  static void Advance(TimeSpan span) {
    Slot<Clock>().Advance(span);
    // Read after the clock has moved; the other way round, the server time would lag behind by the
    // span.
    TimeManager::Instance()->setTimeFromServer(Slot<Clock>().UtcNow());
  }

  static std::shared_ptr<ProfileHospitalData> OwnHospital(const std::string& id) {
    return Profile().HospitalsOwned.emplace_back(std::make_shared<ProfileHospitalData>(id, 16, "L01", id));
  }

  static std::shared_ptr<ProfileDepartmentData> OwnDepartment(int room, DepartmentType type,
                                                              std::vector<int> staff = {}) {
    // The record is always filed under the main hospital, and a room number already in use is not
    // rejected. The manager is not told about it.
    auto department = std::make_shared<ProfileDepartmentData>(kMain, room, type);
    department->StaffData = std::move(staff);
    return Profile().DepartmentsOwned.emplace_back(department);
  }

  // Declared first, so it is built before the constructor body fills the slots and destroyed after
  // the references to the managers.
  Slots slots;
  std::vector<std::string> errors;
  std::shared_ptr<VorluGameConfig> config = std::make_shared<VorluGameConfig>();
  Ref<DataManager> design;
  Ref<ProfileManager> manager;
};

}  // namespace game
