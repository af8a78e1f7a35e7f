/*
 * Declares the call that adds the profile's components to a registry.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterProfileComponents(engine::ComponentRegistry& registry);

}  // namespace game
