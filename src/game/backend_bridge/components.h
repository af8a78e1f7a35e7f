/*
 * Declares the call that registers the backend bridge's component types.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterBackendBridgeComponents(engine::ComponentRegistry& registry);

}  // namespace game
