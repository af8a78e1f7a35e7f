/*
 * Declares the one call that registers the mission managers.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterMissionsComponents(engine::ComponentRegistry& registry);

}  // namespace game
