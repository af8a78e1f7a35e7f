#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterResearchComponents(engine::ComponentRegistry& registry);

}  // namespace game
