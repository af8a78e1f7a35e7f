#include "game/surgery/components.h"

#include "game/surgery/flow/brief_scene_controller.h"

namespace game {

void RegisterSurgeryComponents(ComponentRegistry& registry) { registry.AddAll<BriefSceneController>(); }

}  // namespace game
