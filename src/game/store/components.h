/*
 * Declares the one call that registers the store's component types.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterStoreComponents(engine::ComponentRegistry& registry);

}  // namespace game
