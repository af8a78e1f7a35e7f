/*
 * Declares the function that adds the surgery components to a registry.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterSurgeryComponents(engine::ComponentRegistry& registry);

}  // namespace game
