#pragma once

#include "engine/base/ref.h"

namespace engine {

class Component;
struct RoutineRun;

// A started routine, which can be stopped or waited for.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  RoutineHandle(std::nullptr_t) {}
  explicit RoutineHandle(std::shared_ptr<RoutineRun> run) : _run(std::move(run)) {}

  bool IsRunning() const;
  // Whether the handle was ever given a routine; it stays true after the routine has ended.
  explicit operator bool() const { return _run != nullptr; }
  void Stop() const;

 private:
  friend struct RoutineRun;
  friend class Component;
  std::shared_ptr<RoutineRun> _run;
};

// What a routine can `co_await`, beside another Routine, a RoutineHandle and a shared pointer to anything with
// IsDone().
struct Wait {
  enum class Kind { NextFrame, EndOfFrame, Seconds, RealSeconds, Until, Routine };
  Kind kind = Kind::NextFrame;
  float seconds = 0;
  std::function<bool()> condition = nullptr;
  RoutineHandle routine = nullptr;
};

Wait NextFrame();
Wait EndOfFrame();
// Waits at least a frame, even for 0 seconds.
Wait WaitSeconds(float seconds);
Wait WaitRealSeconds(float seconds);
// These test once a frame, and do not wait at all if the condition already allows going on.
Wait WaitUntil(std::function<bool()> condition);
Wait WaitWhile(std::function<bool()> condition);

// A step that spans frames. It does nothing until it is started (Component::StartRoutine) or awaited; an awaited one
// runs inside its caller, and costs one frame if it ends without ever waiting.
//
// A routine takes its arguments by value. It is never a lambda: it is a free function, or a method of a Component
// (whose memory it keeps), of a class with shared_from_this (which it keeps) or of a Tracked (with which it ends).
class [[nodiscard]] Routine {
 public:
  class Promise {
   public:
    Promise() = default;
    template <class First, class... Rest>
    explicit Promise(First& first, Rest&...) {
      if constexpr (std::is_base_of_v<Component, First>) {
        KeepComponent(first);
      } else if constexpr (requires { first.weak_from_this(); }) {
        _kept = first.weak_from_this().lock();
      } else if constexpr (std::is_base_of_v<Tracked, First>) {
        _owner = &first;
      }
    }

    Routine get_return_object() { return Routine(std::coroutine_handle<Promise>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    struct Awaiter {
      bool await_ready() const noexcept { return ready; }
      void await_suspend(std::coroutine_handle<>) const noexcept {}
      void await_resume() const noexcept {}
      bool ready;
    };
    Awaiter await_transform(Wait wait);
    Awaiter await_transform(Routine inner);
    Awaiter await_transform(RoutineHandle other);
    template <class Operation>
    Awaiter await_transform(std::shared_ptr<Operation> operation) {
      return await_transform(WaitUntil([operation] { return !operation || operation->IsDone(); }));
    }

   private:
    friend class Routine;
    friend struct RoutineRun;
    void KeepComponent(const Component& component);

    RoutineRun* _run = nullptr;
    std::shared_ptr<const void> _kept;
    Handle _owner;
  };

  // A routine that does nothing.
  Routine() = default;
  Routine(Routine&& other) noexcept;
  Routine& operator=(Routine&& other) noexcept;
  ~Routine();

 private:
  friend struct RoutineRun;
  explicit Routine(std::coroutine_handle<Promise> frame) : _frame(frame) {}

  std::coroutine_handle<Promise> _frame;
};

// Starts a routine that belongs to no object and runs until it ends or is stopped.
RoutineHandle StartDetached(Routine routine);

template <class T, class Plain = std::remove_cvref_t<T>>
concept KeptByValue = !std::is_reference_v<T> && !std::is_same_v<Plain, std::string_view>;

template <class T, class Plain = std::remove_cvref_t<T>>
concept RoutineReceiver =
    KeptByValue<T> || std::is_base_of_v<Tracked, Plain> || requires(Plain& receiver) { receiver.weak_from_this(); };

}  // namespace engine

template <>
struct std::coroutine_traits<engine::Routine> {
  using promise_type = engine::Routine::Promise;
};

template <class First, class... Rest>
struct std::coroutine_traits<engine::Routine, First, Rest...> {
  static_assert(engine::RoutineReceiver<First> && (engine::KeptByValue<Rest> && ...),
                "A routine outlives its call: take arguments by value, and do not make it a lambda or a "
                "method of a class that is neither Tracked nor shared");
  using promise_type = engine::Routine::Promise;
};
