#pragma once

#include "game/content_data/rows/all_rows.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/story.h"

namespace game {

using testing_support::Journey;
using testing_support::StartingPoint;

inline constexpr const char* kMain = "MAIN_HOSPITAL";
inline constexpr const char* kCash = "SoftCurrency";

inline MissionManager& Story() { return *MissionManager::Instance(); }

inline int StaffId(const std::string& type) { return Profile().GetStaffProfileDataByType(type)->StaffID; }

// Restarts the game with the story claimed up to this mission.
inline void JumpPast(Journey& player, const std::string& missionId) {
  testing_support::FinishStoryThrough(missionId);
  ReopenHospital(player);
}

// Records a surgery as the score screen does.
inline void Operate(const std::string& missionId, const std::string& type, bool failed = false) {
  Profile().addSurgeryData(std::make_shared<ProfileSurgeryData>(
      ProfileSurgeryData{.missionId = missionId, .type = *EnumFromName<OperationTypes>(type), .failed = failed}));
}

}  // namespace game
