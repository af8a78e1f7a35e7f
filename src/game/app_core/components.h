/*
 * Declares the function that registers the app core's component types.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterAppCoreComponents(engine::ComponentRegistry& registry);

}  // namespace game
