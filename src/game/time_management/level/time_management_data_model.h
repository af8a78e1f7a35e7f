#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

struct TimeManagementConfig;

// Opens a level of the nursery mini-game.
struct TimeManagementDataModel : SceneModel {
  TimeManagementDataModel() : SceneModel(SceneIndexEnum::TimeManagementMinigameScene) {}

  // Counts another play of the mission's level, and fills in its saved progress and the remote configuration.
  static std::shared_ptr<TimeManagementDataModel> BeginPlay(const std::string& missionId,
                                                            const std::string& logPrefix = "");
  // Unlocks the recipes and boosters of the story's levels, or an event's, that the player has come to know.
  void UnlockFromLevels(const std::function<bool(const std::string& levelId)>& isKnown);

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
