// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/rewards/mission_reward_config.h"

namespace game {

// The count is 0 for every hospital id, so a caller sees the same result as for an empty list.
int MissionMainCanvasLogic::getTotalMissionsReadyToClaim(const std::string& hospitalId) {
  // The method's name is passed as text, so renaming the method means changing this string by hand
  // as well.
  Pending("MissionMainCanvasLogic::getTotalMissionsReadyToClaim");
  return 0;
}

int MissionMainCanvasLogic::getCurrentAmountMissionOnSeasonList(const std::string& hospitalId) {
  Pending("MissionMainCanvasLogic::getCurrentAmountMissionOnSeasonList");
  return 0;
}

int MissionMainCanvasLogic::getCurrentAmountMissionsOnTaskList(const std::string& hospitalId) {
  Pending("MissionMainCanvasLogic::getCurrentAmountMissionsOnTaskList");
  return 0;
}

int MissionMainCanvasLogic::getCurrentAmountMissionsOnDailyList(const std::string& hospitalId) {
  Pending("MissionMainCanvasLogic::getCurrentAmountMissionsOnDailyList");
  return 0;
}

// The base fields are not described here, and no field of the class is registered.
void MissionRewardConfig::Describe(Fields& fields) { Pending("MissionRewardConfig::Describe"); }

void MissionRewardConfig::Initialize() { Pending("MissionRewardConfig::Initialize"); }

PicturePtr MissionRewardConfig::GetSpriteForRewardType(MissionRewardType type, const std::string& typeIdentifier,
                                                       int alternativeAssetIndex) {
  Pending("MissionRewardConfig::GetSpriteForRewardType");
  // An empty picture is returned for each reward type, so the result has to be tested before it is
  // used.
  return {};
}

Template MissionRewardConfig::GetPrefabForRewardType(MissionRewardType type) {
  Pending("MissionRewardConfig::GetPrefabForRewardType");
  // This is a default template, whatever the reward type.
  return {};
}

}  // namespace game
