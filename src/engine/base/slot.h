#pragma once

namespace engine {

// Owns every piece of class-wide state and every service of one run of the game, so that a process can quit the game
// and start it again. Exactly one exists at a time; its contents are destroyed newest first.
class Slots {
 public:
  Slots();
  ~Slots();
  Slots(const Slots&) = delete;
  Slots& operator=(const Slots&) = delete;

  template <class T>
  static size_t IndexOf() {
    static const size_t index = NextIndex();
    return index;
  }
  static void* Find(size_t index);
  static void Store(size_t index, std::shared_ptr<void> value);
  [[noreturn]] static void ThrowMissing(const std::type_info& type);

 private:
  static size_t NextIndex();

  std::vector<std::shared_ptr<void>> _values;
  std::vector<size_t> _order;
};

// Makes `value` what Slot<T>() answers: how a clock or a provider is injected.
template <class T>
T& Provide(std::shared_ptr<T> value) {
  T& provided = *value;
  Slots::Store(Slots::IndexOf<T>(), std::move(value));
  return provided;
}

// The run's T if it has been made or provided, otherwise null.
template <class T>
T* FindSlot() {
  return static_cast<T*>(Slots::Find(Slots::IndexOf<T>()));
}

// The run's one T, made at first use. A type that cannot be made that way must have been provided.
template <class T>
T& Slot() {
  if (T* found = FindSlot<T>()) return *found;
  if constexpr (std::is_default_constructible_v<T>) {
    return Provide(std::make_shared<T>());
  } else {
    Slots::ThrowMissing(typeid(T));
  }
}

// A type's name as it is written in the source, without its namespaces.
std::string TypeName(const std::type_info& type);

}  // namespace engine
