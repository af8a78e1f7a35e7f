#pragma once

#include "engine/scene/object.h"

namespace engine {

// Whether the caster accepts the component. The answer is remembered by type, because a walk over a scene asks it of
// every component and a failing dynamic_cast is slow.
bool Accepts(Caster caster, const Component& component);

// A dynamic_cast for such walks.
template <class T>
T* ComponentAs(Component& component) {
  return Accepts(&CastTo<T>, component) ? static_cast<T*>(&component) : nullptr;
}

}  // namespace engine
