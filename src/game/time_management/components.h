/*
 * Declares the call that registers the time-management component types.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterTimeManagementComponents(engine::ComponentRegistry& registry);

}  // namespace game
