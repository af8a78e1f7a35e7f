#pragma once

#include "engine/scene/object.h"

namespace engine {

// A value inside a component, which can be written for as long as the component exists.
template <class T>
struct Channel {
  void Set(const T& to) const {
    if (owner.Target()) *value = to;
  }

  Handle owner;
  T* value;
  T initial;  // as it was when the channel was made
};

// The colours of the images, texts, sprites and shapes of an object, and of those below it if asked.
std::vector<Channel<Color>> ColorsOf(const Object& object, bool withChildren);

// The alpha of the object's canvas group; without one, those of the colours at and below it.
std::vector<Channel<float>> AlphasOf(const Object& object);

}  // namespace engine
