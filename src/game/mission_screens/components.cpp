#include "game/mission_screens/components.h"

#include "game/mission_screens/panel/mission_looks.h"
#include "game/mission_screens/rewards/mission_reward_helper.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"

namespace game {

void RegisterMissionScreensComponents(ComponentRegistry& registry) {  registry.AddAll<MissionRewardHelper, MissionCallToActionSpriteConfig>();
 registry.AddAll<MissionMainCanvasLogic>(); }

}  // namespace game
