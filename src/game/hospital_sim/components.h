/*
 * Declares the one call that registers the hospital simulation's components.
 */
#pragma once

#include "engine/scene/component_registry.h"

namespace game {

void RegisterHospitalSimComponents(engine::ComponentRegistry& registry);

}  // namespace game
