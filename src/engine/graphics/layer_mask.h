#pragma once

#include "engine/base/fields.h"
#include "engine/scene/object.h"

namespace engine {

// A set of layers. A scene lists their names; "all" is every layer, and "-Name" takes one out again.
struct LayerMask {
  static LayerMask All() { return {~uint64_t{0}}; }
  static LayerMask Of(Layer layer) { return {layer.Bit(), layer}; }

  bool Contains(Layer layer) const { return (bits & layer.Bit()) != 0; }
  LayerMask With(Layer layer) const { return {bits | layer.Bit(), bits ? first : layer}; }
  LayerMask Without(Layer layer) const { return {bits & ~layer.Bit(), first}; }

  uint64_t bits = 0;
  // The first layer named, for a mask that stands for one layer.
  Layer first;
};

ENGINE_DECLARE_CODEC(LayerMask);

}  // namespace engine
