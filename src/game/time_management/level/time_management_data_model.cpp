/*
 * Builds the data with which a nursery level is opened. BeginPlay reads the saved progress and
 * attaches the remote configuration, and UnlockFromLevels then adds recipes and boosters from the
 * levels the player knows. BeginPlay leaves isEvent, difficulty and scoreNeeded at their defaults,
 * and isEvent must be right before UnlockFromLevels picks its list.
 */
#include "game/time_management/level/time_management_data_model.h"

#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/profile/local_profile_data.h"

namespace game {

std::shared_ptr<TimeManagementDataModel> TimeManagementDataModel::BeginPlay(const std::string& missionId,
                                                                            const std::string& logPrefix) {
  const auto model = std::make_shared<TimeManagementDataModel>();
  model->missionId = model->missionConfigId = missionId;
  model->scoreInitial = Profile().GetTimeManagementScore(missionId);
  model->lastRequestOrder = Profile().GetTimeManagementRequestOrder(missionId);
  model->playthroughs = Profile().IncreaseTimeManagementPlaythroughs(missionId) + 1;
  model->completedCount = Profile().GetTimeManagementFinishedPlaythroughs(missionId);

  const auto remote = InitializationManager::Instance()->VorluConfig;
  model->config = remote ? remote->timeManagementData : nullptr;
  if (!model->config) {
    GameLog::LogError(logPrefix + (remote ? "Time Management config not found when starting time management!"
                                          : "Vorlu config not found when starting time management!"));
    // An empty configuration stands in, because UnlockFromLevels uses config without a null check.
    model->config = std::make_shared<TimeManagementConfig>();
  }
  return model;
}

// Appends without clearing or removing duplicates; the scene controller gathers the names into
// sets. Null entries are skipped.
void TimeManagementDataModel::UnlockFromLevels(const std::function<bool(const std::string&)>& isKnown) {
  for (const auto& level : isEvent ? config->eventMissionData : config->missionData) {
    if (!level || !isKnown(level->id)) continue;
    if (!level->recipe.empty()) unlockedRecipes.push_back(level->recipe);
    if (!level->booster.empty()) unlockedBoosters.push_back(level->booster);
  }
}

}  // namespace game
