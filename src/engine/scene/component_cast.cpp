#include "engine/scene/component_cast.h"

namespace engine {

bool Accepts(Caster caster, const Component& component) {
  struct Answer {
    Caster caster;
    const std::type_info* type;
    bool accepted;
  };
  // Facts about types, not state of a run: they hold for the whole process.
  constexpr int kIndexBits = 12;
  thread_local Answer answers[1 << kIndexBits];

  const std::type_info* type = &typeid(component);
  const uint64_t key = reinterpret_cast<uintptr_t>(caster) * 31 + reinterpret_cast<uintptr_t>(type);
  Answer& answer = answers[key * 0x9e3779b97f4a7c15 >> (64 - kIndexBits)];
  if (answer.caster != caster || answer.type != type) {
    answer = {caster, type, caster(const_cast<Component*>(&component)) != nullptr};
  }
  return answer.accepted;
}

}  // namespace engine
