#pragma once

#include "engine/base/event.h"

namespace game {

// Whether two callbacks are the same method of the same owner, or copies of one lambda callback.
inline bool IsSameCallback(const engine::EventBase& a, const engine::EventBase& b) {
  using Handler = engine::EventBase::Handler;
  return std::ranges::equal(a.Handlers(), b.Handlers(), [](const Handler& x, const Handler& y) {
    const bool isMethod = x.method != engine::EventBase::MethodId{};
    return x.callable == y.callable || (isMethod && x.method == y.method && x.owner.Target() == y.owner.Target());
  });
}

}  // namespace game
