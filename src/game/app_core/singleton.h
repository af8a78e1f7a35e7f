#pragma once

#include "game/prelude.h"

namespace game {

// Which component is the one instance of a manager type.
class SingletonRegistration {
 public:
  Tracked* Find(Caster caster, const std::type_info& type);
  void Register(Tracked* component, const std::type_info& type);
  void Unregister(const Tracked* component, const std::type_info& type);

  bool applicationIsQuitting = false;

 private:
  Handle _instance;
  // A search that found nothing is not repeated until the scenes change.
  std::optional<uint64_t> _searchedAtVersion;
};

// Base of the managers: one registered instance of T, reached through Instance(). A manager overrides OnAwake and
// BeforeOnDestroy. One that overrides OnCreate instead is registered by the first lookup.
template <class T>
class Singleton : public Component {
 public:
  // Null while no active T exists.
  static Ref<T> Instance() { return static_cast<T*>(Registration().Find(&CastTo<T>, typeid(T))); }

 protected:
  virtual void OnAwake() {}
  virtual void BeforeOnDestroy() {}

  void OnCreate() override {
    Registration().Register(this, typeid(T));
    OnAwake();
  }
  void OnDestroy() override {
    BeforeOnDestroy();
    Registration().Unregister(this, typeid(T));
  }
  void OnAppQuit() override { Registration().applicationIsQuitting = true; }

 private:
  struct OwnRegistration : SingletonRegistration {};
  static SingletonRegistration& Registration() { return Slot<OwnRegistration>(); }
};

}  // namespace game
