/*
 * Runs coroutines that span frames. A RoutineRun keeps a stack of routines awaiting each other,
 * and only the innermost is resumed. Each co_await goes through await_transform, which either
 * records a wait or pushes another level, and then suspends back into Advance. The scheduler calls
 * Step on the runs that are due, once a frame and again at the end of the frame, while a run that
 * finishes steps its waiters directly.
 */
#include "engine/scene/routine.h"

#include "engine/base/log.h"
#include "engine/scene/routine_scheduler.h"
#include "engine/scene/world.h"

namespace engine {

Wait NextFrame() { return {}; }
Wait EndOfFrame() { return {Wait::Kind::EndOfFrame}; }
Wait WaitSeconds(float seconds) { return {Wait::Kind::Seconds, seconds}; }
Wait WaitRealSeconds(float seconds) { return {Wait::Kind::RealSeconds, seconds}; }
Wait WaitUntil(std::function<bool()> condition) { return {Wait::Kind::Until, 0, std::move(condition)}; }
Wait WaitWhile(std::function<bool()> condition) {
  return WaitUntil([condition = std::move(condition)] { return !condition(); });
}

bool RoutineHandle::IsRunning() const { return _run && !_run->ended; }

void RoutineHandle::Stop() const {
  // The copy keeps the run alive while Stop destroys frames, one of which may hold this very
  // handle.
  if (const std::shared_ptr<RoutineRun> run = _run) run->Stop();
}

Routine::Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, {})) {}

Routine& Routine::operator=(Routine&& other) noexcept {
  std::swap(_frame, other._frame);
  return *this;
}

Routine::~Routine() {
  if (!_frame) return;
  // The frame's parameters and locals must go before what they may point into.
  const std::shared_ptr<const void> kept = _frame.promise()._kept;
  // This ends the promise too, which is why its _kept was copied out first; the copy is released
  // on return.
  _frame.destroy();
}

void Routine::Promise::KeepComponent(const Component& component) { _kept = component._self.lock(); }

// The failure ends the whole run: a routine awaiting this one gets no chance to catch it.
void Routine::Promise::unhandled_exception() { _run->failure = std::current_exception(); }

Routine::Promise::Awaiter Routine::Promise::await_transform(Wait wait) {
  if (wait.kind == Wait::Kind::Until && wait.condition()) return {true};
  _run->BeginWait(std::move(wait));
  return {false};
}

Routine::Promise::Awaiter Routine::Promise::await_transform(Routine inner) {
  // No wait is recorded, so Advance goes straight on with the new innermost level in the same
  // frame.
  _run->levels.push_back({std::move(inner)});
  return {false};
}

Routine::Promise::Awaiter Routine::Promise::await_transform(RoutineHandle other) {
  return await_transform(Wait{.kind = Wait::Kind::Routine, .routine = std::move(other)});
}

RoutineHandle StartDetached(Routine routine) {
  const std::shared_ptr<RoutineRun> run = Slot<RoutineScheduler>().Add(std::move(routine), "", "nobody");
  run->Step();
  return RoutineHandle(run);
}

void RoutineRun::BeginWait(Wait next) {
  wait = std::move(next);
  waiting = true;
  waitFrame = Time().frame;
  waitPass = Slot<RoutineScheduler>().endOfFramePass;
  // Marks the outer levels too, so that none of them costs an extra frame when it ends.
  for (Level& level : levels) level.hasWaited = true;
  if (wait.routine.IsRunning()) wait.routine._run->waiters.push_back(weak_from_this());
}

bool RoutineRun::IsDue() const {
  switch (wait.kind) {
    case Wait::Kind::NextFrame: return true;
    case Wait::Kind::EndOfFrame: return false;
    case Wait::Kind::Seconds:
    // The tolerance absorbs what rounding leaves after many subtractions of frame times.
    case Wait::Kind::RealSeconds: return wait.seconds <= 1e-5f;
    case Wait::Kind::Until: return wait.condition();
    case Wait::Kind::Routine:
      // Covers a routine that was stopped or had already ended; one that finishes normally steps
      // its waiters itself, in the same frame.
      return !wait.routine || (wait.routine._run->ended && wait.routine._run->endFrame < Time().frame);
  }
  return true;
}

// A method of something that has been freed cannot go on; whoever awaits it does.
void RoutineRun::DropOrphanedLevels() {
  const auto orphan = std::ranges::find_if(levels, [](const Level& level) {
    const Handle* owner = level.routine._frame ? &level.routine._frame.promise()._owner : nullptr;
    return owner && owner->WasSet() && !owner->Target();
  });
  if (orphan == levels.end()) return;
  // With levels A, B, C and the owner of B gone, C goes first, then B, and A carries on. The wait
  // is cleared because it belonged to the innermost level.
  for (auto count = levels.end() - orphan; count > 0; --count) levels.pop_back();
  wait = {};
}

void RoutineRun::Advance() {
  while (!waiting && !ended && !failure) {
    DropOrphanedLevels();
    if (levels.empty()) return;
    // The handle is copied out because resuming may push a level and move the array.
    const std::coroutine_handle<Routine::Promise> frame = levels.back().routine._frame;
    if (frame) {
      frame.promise()._run = this;
      frame.resume();
      if (!frame.done()) continue;
    }
    const bool hasWaited = levels.back().hasWaited;
    levels.pop_back();
    // Without this frame, a caller that loops over a routine which never waits would never give
    // control back.
    if (!hasWaited && !levels.empty()) BeginWait(NextFrame());
  }
}

void RoutineRun::Step() {
  const std::shared_ptr<RoutineRun> self = shared_from_this();
  // While this is set, Stop only marks the run as ended, since a frame cannot be destroyed while
  // it executes. The Stop further down then does the clearing.
  stepping = true;
  if (waiting && wait.kind == Wait::Kind::Until) {
    // The condition is game code too: it may throw, or belong to something that is gone.
    DropOrphanedLevels();
    try {
      waiting = !IsDue();
    } catch (...) {
      failure = std::current_exception();
    }
  } else {
    waiting = false;
  }
  Advance();
  stepping = false;

  if (failure) Guarded("a routine of " + host, [this] { std::rethrow_exception(failure); });
  const bool finished = levels.empty() && !ended && !failure;
  if (finished || ended || failure) Stop();
  if (finished) ResumeWaiters();
}

void RoutineRun::ResumeWaiters() {
  for (const std::weak_ptr<RoutineRun>& each : std::exchange(waiters, {})) {
    const std::shared_ptr<RoutineRun> waiter = each.lock();
    // The waiter may have ended or moved on to another wait since it registered.
    if (waiter && !waiter->ended && !waiter->stepping && waiter->wait.routine._run.get() == this) waiter->Step();
  }
}

void RoutineRun::Stop() {
  if (!ended) endFrame = FindSlot<World>() ? Time().frame : 0;
  ended = true;
  if (stepping) return;  // The step under way reaches its next wait first.
  wait = {};
  while (!levels.empty()) {
    // Inner frames go before the outer ones that they may refer to, each already out of the list
    // when its destructors run.
    const Level innermost = std::move(levels.back());
    levels.pop_back();
  }
}

RoutineScheduler::~RoutineScheduler() { StopAll(); }

std::shared_ptr<RoutineRun> RoutineScheduler::Add(Routine routine, std::string_view name, std::string host) {
  const auto run = _runs.emplace_back(std::make_shared<RoutineRun>());
  run->name = name;
  run->host = std::move(host);
  run->levels.push_back({std::move(routine)});
  return run;
}

void RoutineScheduler::ResumeDue() {
  const FrameTime& time = Time();
  // The count is fixed first, so that routines started during the pass are not visited in it.
  for (size_t i = 0, count = _runs.size(); i < count; ++i) {
    RoutineRun& run = *_runs[i];
    if (run.ended || run.waitFrame >= time.frame) continue;
    // A wait of 0.05 seconds at 0.02 a frame leaves 0.03, 0.01 and then -0.01, so it is due on the
    // third frame.
    run.wait.seconds -= run.wait.kind == Wait::Kind::RealSeconds ? time.unscaledDelta : time.delta;
    // Step tests an Until condition itself, where an exception is caught.
    if (run.wait.kind == Wait::Kind::Until || run.IsDue()) run.Step();
  }
  std::erase_if(_runs, [](const auto& run) { return run->ended; });
}

void RoutineScheduler::ResumeEndOfFrame() {
  ++endOfFramePass;
  for (size_t i = 0, count = _runs.size(); i < count; ++i) {
    RoutineRun& run = *_runs[i];
    // A wait begun at count 4 runs in pass 5. If the routine then waits for the end of the frame
    // again, it records 5 and is left for pass 6.
    if (!run.ended && run.wait.kind == Wait::Kind::EndOfFrame && run.waitPass < endOfFramePass) run.Step();
  }
}

void RoutineScheduler::StopAll() {
  for (const auto& run : std::exchange(_runs, {})) run->Stop();
}

}  // namespace engine
