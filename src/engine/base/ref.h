#pragma once

namespace engine {

class Tracked;

// A weak handle that knows whether its target still exists.
class Handle {
 public:
  Handle() = default;
  Handle(const Tracked* target);
  Handle(const Handle& other) noexcept;
  Handle& operator=(const Handle& other) noexcept;
  ~Handle();

  // The target, or null once it is gone.
  Tracked* Target() const { return _token ? _token->target : nullptr; }
  // Whether it ever had a target.
  bool WasSet() const { return _token != nullptr; }

 protected:
  [[noreturn]] void ThrowDead(const char* use) const;

 private:
  friend class Tracked;
  struct Token {
    Tracked* target;
    int uses;
  };
  Token* _token = nullptr;
};

// Base of whatever a Ref can point at or an event handler can belong to. A copy has an identity of its own.
class Tracked {
 public:
  Tracked();
  Tracked(const Tracked&) : Tracked() {}
  Tracked& operator=(const Tracked&) { return *this; }
  virtual ~Tracked();

  bool IsAlive() const { return _self.Target() != nullptr; }

 protected:
  // Makes every reference test false now, though the memory may stay a while.
  void EndLife();

 private:
  friend class Handle;
  Handle _self;
};

// Answers the T inside a tracked thing, or null.
using Caster = void* (*)(Tracked*);
template <class T>
void* CastTo(Tracked* tracked) {
  return dynamic_cast<std::remove_const_t<T>*>(tracked);
}

// The way to keep an object or a component: weak, false once the target is destroyed, and throwing when used then.
template <class T>
class Ref : public Handle {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(U* target) : Handle(target), _pointer(target) {}
  template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
  Ref(const Ref<U>& other) : Handle(other), _pointer(other.Get()) {}

  // Refers to `tracked` if it is a T (which may be an interface), otherwise to nothing.
  static Ref From(Tracked* tracked) {
    Ref ref;
    ref._pointer = dynamic_cast<T*>(tracked);
    if (ref._pointer) static_cast<Handle&>(ref) = Handle(tracked);
    return ref;
  }
  template <class U>
  Ref<U> As() const {
    return Ref<U>::From(Target());
  }

  T* Get() const { return Target() ? _pointer : nullptr; }
  T* operator->() const {
    if (!Target()) ThrowDead(__PRETTY_FUNCTION__);
    return _pointer;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return Target() != nullptr; }

  template <class U>
  bool operator==(const Ref<U>& other) const {
    return Target() == other.Target();
  }
  bool operator==(const Tracked* other) const { return Target() == other; }
  // Stays the same after the target is gone, so a Ref can be a map's key.
  size_t Hash() const { return reinterpret_cast<size_t>(_pointer); }

 private:
  T* _pointer = nullptr;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace engine
