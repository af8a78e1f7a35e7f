#pragma once

// The engine's vocabulary, which all game code uses unqualified.

#include "engine/base/fields.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"
#include "engine/scene/object.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"

namespace game {
using namespace engine;
}
