#pragma once

#include "game/prelude.h"

namespace game {

namespace Conditions {
class ConditionFactory;
class ICondition;
}  // namespace Conditions
namespace JSONGameData {
struct GameData;
}
struct DailyMissionConfigData;
struct LoopedEventSystemData;
struct SpinConfig;
struct StaffEventConfigData;
struct TimeManagementConfig;

NAMED_ENUM(ServerEnvironments, DEV, STAGING, PROD1, PROD2, MAX);

// The member of the configuration text that holds an environment's settings; empty for MAX.
std::string_view EnvironmentKey(ServerEnvironments environment);

struct ServerEnvironmentUrl {
  void Describe(Fields& fields) { FIELDS(fields, environment, url); }

  ServerEnvironments environment = ServerEnvironments::DEV;
  std::string url;
};

// A tutorial step that conditions lock and unlock.
struct ConditionalTutorialConfig {
  void Describe(Fields& fields);

  std::string id;
  std::shared_ptr<Conditions::ICondition> lockCondition;
  std::shared_ptr<Conditions::ICondition> unlockCondition;
  std::string trigger;
  int priority = 0;
};

// The settings that the backend can change without a new build. A missing object is null.
struct VorluGameConfig {
  // Reads one environment out of the text of all; null if it is not there. Throws FormatError naming a bad member.
  static std::shared_ptr<VorluGameConfig> Read(std::string_view allConfigs, ServerEnvironments environment,
                                               Conditions::ConditionFactory& conditions);
  void Describe(Fields& fields);

  std::shared_ptr<JSONGameData::GameData> GameData;
  std::vector<std::string> startupSplashScreens;
  // The most adverts of each kind, and the hours that they are counted over.
  int maxCashAds = 0;
  int cashAdsHourLapse = 0;
  int maxAds = 0;
  int hourLapse = 0;
  int maxGachaAds = 0;
  int gachaHourLapse = 0;
  int maxBreakRoomAds = 0;
  int breakRoomAdsHourLapse = 0;
  int hardCurrencyAmount = 0;
  // In seconds.
  int splashScreenDelay = 0;
  std::string abVersion;
  std::string minGameVersion;
  std::shared_ptr<TimeManagementConfig> timeManagementData;
  std::shared_ptr<SpinConfig> spinConfig;
  std::shared_ptr<StaffEventConfigData> staffEventConfigData;
  std::shared_ptr<LoopedEventSystemData> loopedEventSystemData;
  std::shared_ptr<DailyMissionConfigData> dailyMissionConfigData;
  std::vector<ConditionalTutorialConfig> tutorialConfigs;
};

}  // namespace game
