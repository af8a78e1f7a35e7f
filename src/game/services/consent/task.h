#pragma once

#include "game/prelude.h"

namespace game {

// Work with a result, which a routine can await through its shared pointer.
template <class T>
struct Task : AsyncOperation {
  void Finish(T value) {
    result = std::move(value);
    AsyncOperation::Finish();
  }

  T result{};
};

}  // namespace game
