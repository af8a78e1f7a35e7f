/*
 * Offers one function that registers the components of the meta screens.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterMetaScreensComponents(engine::ComponentRegistry& registry);

}  // namespace game
