/*
 * Declares the one call that registers the live events' components.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterLiveEventsComponents(engine::ComponentRegistry& registry);

}  // namespace game
