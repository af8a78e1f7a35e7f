/*
 * Turns the backend's configuration text into settings for one server environment. Read maps the
 * environment to a key, parses the whole text and decodes only the member under that key, using
 * the field lists that the Describe methods give.
 */
#include "game/app_core/startup/vorlu_game_config.h"

#include "game/app_core/conditions/conditions.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/rows/side_mission_rows.h"

namespace game {

std::string_view EnvironmentKey(ServerEnvironments environment) {
  switch (environment) {
    // Both production environments share one set of settings, so a change under "prod" reaches
    // PROD1 and PROD2 alike.
    case ServerEnvironments::PROD1:
    case ServerEnvironments::PROD2: return "prod";
    case ServerEnvironments::DEV: return "dev";
    case ServerEnvironments::STAGING: return "staging";
    default: return "";
  }
}

void ConditionalTutorialConfig::Describe(Fields& fields) {
  FIELDS(fields, id, lockCondition, unlockCondition, trigger, priority);
}

void VorluGameConfig::Describe(Fields& fields) {
  FIELDS(fields, GameData, startupSplashScreens, maxCashAds, maxAds, cashAdsHourLapse, hourLapse, hardCurrencyAmount,
         maxGachaAds, gachaHourLapse, maxBreakRoomAds, breakRoomAdsHourLapse, splashScreenDelay, abVersion,
         minGameVersion, timeManagementData, spinConfig, staffEventConfigData, loopedEventSystemData,
         dailyMissionConfigData, tutorialConfigs);
}

std::shared_ptr<VorluGameConfig> VorluGameConfig::Read(std::string_view allConfigs, ServerEnvironments environment,
                                                       Conditions::ConditionFactory& conditions) {
  const std::string_view key = EnvironmentKey(environment);
  // An environment without a key, such as MAX, stops here, before anything is parsed.
  if (allConfigs.empty() || key.empty()) return nullptr;

  std::shared_ptr<VorluGameConfig> config;
  // Carries the condition factory through the decoding, which has the tutorials' lock and unlock
  // conditions to read.
  Conditions::ConditionContext context(conditions);
  Codec<decltype(config)>::Read(Json::Parse(allConfigs)[key], config, context);
  return config;
}

}  // namespace game
