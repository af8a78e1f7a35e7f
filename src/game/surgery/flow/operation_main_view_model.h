#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/surgery_enums.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/surgery/surgery_types.h"

namespace game {

// Opens the surgery scene.
struct OperationMainViewModel : SceneModel {
  OperationMainViewModel() : SceneModel(SceneIndexEnum::OperationScene) {}

  // Their buttons are hidden.
  std::vector<OperationToolEntries> toolsToDeactivateOnHud;
  // The id under which the surgery is saved and reported: its mission's id.
  std::string operationEntryId;
  AnalyticsManager::MissionTypeIdentifier missionTypeIdentifier = AnalyticsManager::MissionTypeIdentifier::Main;
  // Below 1, the difficulty of the first operation is used.
  int difficulty = 0;
  int reputation = 0;
  OperationTypes operationType{};
  // Empty for a free-play surgery, which the scene chooses.
  std::vector<std::string> requiredOperationsID;
  std::vector<std::string> requiredOperationsDescriptions;
  bool isGrindingSurgery = false;
  bool needsStaffEnergy = false;
  std::vector<std::string> unlockedRewardsImgPath;
  std::vector<std::string> unlockedRewardsImgBundles;
  std::vector<std::string> unlockedRewardsDescLocKey;
  std::vector<std::string> unlockedContentType;
};

}  // namespace game
