/*
 * Declares the single call that registers the staff components.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterStaffComponents(engine::ComponentRegistry& registry);

}  // namespace game
