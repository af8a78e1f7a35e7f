#pragma once

#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/mission_enums.h"

namespace game {

struct StoreRecruitmentSceneModel;

// Tells what the backend's item names mean to the game. On a miss each output holds its value for "none".
struct Parser {
  // Reads a department instance such as MAIN_OPERATING_ROOM_2.
  static bool MatchesDepartmentInfo(std::string_view name, std::string& hospitalId, DepartmentType& departmentType,
                                    int& instanceNumber);
  static bool MatchesDepartmentName(std::string_view name);
  static bool MatchesItemTypeEnum(std::string_view itemName, ItemTypeEnum& itemType);
  static bool MatchesMissioRewardType(std::string_view itemName, MissionRewardType& rewardType);
  static bool MatchesConsumableInfo(std::string_view name, ConsumableType& consumableType);

  static std::string ToJSON(const PlayerDataUpdatedData& updatedData);
  // The reveal of what an update granted, gachas aside.
  static std::shared_ptr<StoreRecruitmentSceneModel> ToGachaModel(const PlayerDataUpdatedData& updatedData);
  // Null for a gacha and for an item that was not gained.
  static std::shared_ptr<StoreRecruitmentSceneModel> ToGachaModel(const PlayerItem& item);
};

}  // namespace game
