#include "game/mission_screens/components.h"

#include "game/mission_screens/main/mission_main_canvas_logic.h"

namespace game {

void RegisterMissionScreensComponents(ComponentRegistry& registry) { registry.AddAll<MissionMainCanvasLogic>(); }

}  // namespace game
