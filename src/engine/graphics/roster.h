#pragma once

#include "engine/base/ref.h"
#include "engine/base/slot.h"

namespace engine {

// The enabled components of one kind, in the order they were enabled.
template <class T>
class Roster {
 public:
  static const std::vector<Ref<T>>& All() { return Slot<Roster>().members_; }
  static void Join(T* member) { Slot<Roster>().members_.push_back(member); }
  static void Leave(T* member) {
    // The roster may be gone before the objects when a run ends.
    if (Roster* roster = FindSlot<Roster>()) std::erase(roster->members_, member);
  }

 private:
  std::vector<Ref<T>> members_;
};

}  // namespace engine
