#pragma once

#include "engine/scene/component_registry.h"

namespace game {

// Also adds the check of the design tables to the content check.
void RegisterContentDataComponents(engine::ComponentRegistry& registry);

}  // namespace game
