#pragma once

#include "game/prelude.h"

namespace game {

// The lists and tabs of the mission screen.
class MissionMainCanvasLogic : public Component {
 public:
  static int getTotalMissionsReadyToClaim(const std::string& hospitalId);
  static int getCurrentAmountMissionOnSeasonList(const std::string& hospitalId);
  static int getCurrentAmountMissionsOnTaskList(const std::string& hospitalId);
  static int getCurrentAmountMissionsOnDailyList(const std::string& hospitalId);
};

}  // namespace game
