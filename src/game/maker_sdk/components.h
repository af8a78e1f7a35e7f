/*
 * Declares the one call that registers the SDK's components.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterMakerSdkComponents(engine::ComponentRegistry& registry);

}  // namespace game
