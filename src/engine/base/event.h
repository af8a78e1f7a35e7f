#pragma once

#include "engine/base/ref.h"

namespace engine {

// The owner of a handler that needs none: it captures only values and shared pointers.
inline constexpr const Tracked* kNoOwner = nullptr;

// What all events share, whatever their arguments.
class EventBase {
 public:
  struct Callable {
    virtual ~Callable() = default;
    virtual void Call(void* const* arguments) = 0;
  };
  using MethodId = std::array<unsigned char, 16>;
  struct Handler {
    Handle owner;
    MethodId method{};
    std::shared_ptr<Callable> callable;
  };

  EventBase();
  EventBase(const EventBase&);
  EventBase& operator=(const EventBase&);
  ~EventBase();

  // Whether a raise would call anything.
  explicit operator bool() const;
  // Removes every handler of this owner, methods and lambdas alike.
  void RemoveAll(const Handle& owner);
  void Clear();

  void AddCallable(const Handle& owner, const MethodId& method, Callable* owned);
  std::span<const Handler> Handlers() const;

 protected:
  template <class Method>
  static MethodId IdOf(Method method) {
    static_assert(sizeof(Method) == sizeof(MethodId));
    MethodId id;
    std::memcpy(id.data(), &method, sizeof id);
    return id;
  }
  void RemoveLast(const Handle& owner, const MethodId& method);
  bool Has(const Handle& owner, const MethodId& method) const;
  void Append(const EventBase& other);
  void RaiseWith(void* const* arguments) const;

 private:
  std::vector<Handler>& Edit();

  // Shared with raises under way and with copies, and copied only when changed while shared.
  std::shared_ptr<std::vector<Handler>> _handlers;
};

// A multicast callback; also the type of a single callback passed or stored by value:
//
//   changed.Add(this, &Shop::Refresh);            model->acceptAction = {this, &Shop::Buy};
//   changed.Add(this, [this](int n) { ... });     Ask({this, [this] { ... }});
//
// A handler takes all of the arguments or none, and goes when its owner is destroyed. Handlers run in order of
// subscription; those present when the raise began run, and an exception ends only its own handler.
template <class... Args>
class Event : public EventBase {
 public:
  Event() = default;
  Event(std::nullptr_t) {}
  template <class Owner, class Function>
  Event(const Owner& owner, Function function) {
    Add(owner, std::move(function));
  }
  // A lambda that captures nothing needs no owner.
  template <class Function>
    requires(std::is_empty_v<Function> && (std::is_invocable_v<Function, Args...> || std::is_invocable_v<Function>))
  Event(Function function) {
    Add(kNoOwner, function);
  }

  // `owner` is a pointer or a Ref; `function` is one of its methods, or a lambda.
  template <class Owner, class Function>
  void Add(const Owner& owner, Function function) {
    if constexpr (std::is_member_function_pointer_v<Function>) {
      AddCallable(owner, IdOf(function), new Method<decltype(&*owner), Function>(&*owner, function));
    } else {
      AddCallable(owner, {}, new Lambda<Function>(std::move(function)));
    }
  }
  // Appends the handlers of another event.
  void Add(const Event& other) { Append(other); }
  // Subscribes at the end, dropping an earlier subscription of the same method.
  template <class Owner, class Function>
  void AddUnique(const Owner& owner, Function method) {
    Remove(owner, method);
    Add(owner, method);
  }
  // Removes one subscription of the method, if there is one.
  template <class Function>
  void Remove(const Handle& owner, Function method) {
    RemoveLast(owner, IdOf(method));
  }
  template <class Function>
  bool Contains(const Handle& owner, Function method) const {
    return Has(owner, IdOf(method));
  }

  // Raises the event; without handlers it does nothing.
  void operator()(Args... arguments) const {
    void* const pointers[] = {const_cast<void*>(static_cast<const void*>(&arguments))..., nullptr};
    RaiseWith(pointers);
  }

 private:
  template <class Function>
  struct Lambda final : Callable {
    explicit Lambda(Function f) : function(std::move(f)) {}
    void Call([[maybe_unused]] void* const* arguments) override {
      if constexpr (std::is_invocable_v<Function&, Args&...>) {
        [&]<size_t... I>(std::index_sequence<I...>) {
          function(*static_cast<std::remove_reference_t<Args>*>(arguments[I])...);
        }(std::index_sequence_for<Args...>());
      } else {
        function();
      }
    }
    Function function;
  };

  template <class Pointer, class Function>
  struct Method final : Callable {
    Method(Pointer o, Function f) : owner(o), function(f) {}
    void Call([[maybe_unused]] void* const* arguments) override {
      if constexpr (std::is_invocable_v<Function, Pointer, Args&...>) {
        [&]<size_t... I>(std::index_sequence<I...>) {
          (owner->*function)(*static_cast<std::remove_reference_t<Args>*>(arguments[I])...);
        }(std::index_sequence_for<Args...>());
      } else {
        (owner->*function)();
      }
    }
    Pointer owner;
    Function function;
  };
};

using Action = Event<>;

}  // namespace engine
