/*
 * Declares the function that registers the hospital view's component types.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterHospitalViewComponents(engine::ComponentRegistry& registry);

}  // namespace game
