/*
 * Declares the one call that registers the services' component types.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterServicesComponents(engine::ComponentRegistry& registry);

}  // namespace game
