#pragma once

#include "engine/base/ref.h"
#include "engine/base/slot.h"

namespace engine {

// The enabled components of one kind, in the order they were enabled.
template <class T>
class Roster {
 public:
  static const std::vector<Ref<T>>& All() { return Slot<Roster>()._members; }
  static void Join(T* member) { Slot<Roster>()._members.push_back(member); }
  static void Leave(T* member) {
    // The roster may be gone before the objects when a run ends.
    if (Roster* roster = FindSlot<Roster>()) std::erase(roster->_members, member);
  }

 private:
  std::vector<Ref<T>> _members;
};

}  // namespace engine
