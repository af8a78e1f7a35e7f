/*
 * Adds the seven managers that run missions and disasters to the component registry in a single
 * call.
 */
#include "game/missions/components.h"

#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {

void RegisterMissionsComponents(ComponentRegistry& registry) {
  // A new manager needs both its header included above and its type named in this list.
  registry.AddAll<MissionManager, PassiveMissionManager, SecondaryMissionManager, DailyMissionManager,
                  GrindMissionManager, ProgressiveMissionManager, DisasterManager>();
}

}  // namespace game
