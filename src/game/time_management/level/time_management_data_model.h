#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

struct TimeManagementConfig;

// Opens a level of the nursery mini-game.
struct TimeManagementDataModel : SceneModel {
  TimeManagementDataModel() : SceneModel(SceneIndexEnum::TimeManagementMinigameScene) {}

  std::shared_ptr<TimeManagementConfig> config;
  // The key of the saved record and of the analytics.
  std::string missionId;
  // The id of the level definition.
  std::string missionConfigId;
  bool isEvent = false;
  int difficulty = 0;
  int scoreNeeded = 0;
  int scoreInitial = 0;
  int playthroughs = 0;
  int completedCount = 0;
  std::string lastRequestOrder;
  std::vector<std::string> unlockedRecipes;
  std::vector<std::string> unlockedBoosters;
};

}  // namespace game
