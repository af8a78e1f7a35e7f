/*
 * Declares the function that registers the wound classes with a component registry.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterWoundComponents(engine::ComponentRegistry& registry);

}  // namespace game
