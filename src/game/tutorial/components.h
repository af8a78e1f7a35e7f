/*
 * Declares the one call that makes the tutorial's components known to a registry.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterTutorialComponents(engine::ComponentRegistry& registry);

}  // namespace game
