/*
 * Declares the call that registers the mission screens' component classes.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterMissionScreensComponents(engine::ComponentRegistry& registry);

}  // namespace game
