/*
 * Runs callbacks once their UTC time has come. Tasks wait in a list that Update sorts when needed
 * and fires from the front, while tasks added by a running callback go to a second list and join
 * afterwards. CalendarManager supplies the clock and the error logger once the time manager
 * exists, and clears everything when it is destroyed.
 */
#include "game/app_core/time/calendar_manager.h"

#include "game/app_core/events/callbacks.h"
#include "game/app_core/time/time_manager.h"

namespace game {

void CalendarScheduler::Schedule(Action action, DateTime utcDateTime, const void* tag) {
  if (!action) throw std::invalid_argument("action");
  (_processing ? _newTasks : _tasks).push_back({std::move(action), tag, utcDateTime});
  _preciseTaskQueueIsDirty = true;
}

void CalendarScheduler::Unschedule(const Action& action) {
  if (action.Handlers().empty()) throw std::invalid_argument("action");
  // Removes every task with this callback, whatever its time or tag.
  RemoveTasks([&](const PreciseTask& task) { return IsSameCallback(task.action, action); });
}

void CalendarScheduler::UnscheduleAllForTarget(const Handle& target) {
  if (!target.WasSet()) throw std::invalid_argument("target");
  // One handler owned by the target is enough to remove the whole task, including its other
  // handlers.
  RemoveTasks([&](const PreciseTask& task) {
    return std::ranges::any_of(task.action.Handlers(), [&](const EventBase::Handler& handler) {
      return handler.owner.WasSet() && handler.owner.Target() == target.Target();
    });
  });
}

void CalendarScheduler::UnscheduleAllForTag(const void* tag) {
  if (!tag) throw std::invalid_argument("tag");
  // Tags are compared by address, so two equal texts at different addresses are different tags.
  RemoveTasks([tag](const PreciseTask& task) { return task.tag == tag; });
}

void CalendarScheduler::UnscheduleAll() {
  _tasks.clear();
  _newTasks.clear();
}

// Covers both lists, so a callback can also cancel a task that was scheduled during the same
// update.
void CalendarScheduler::RemoveTasks(const std::function<bool(const PreciseTask&)>& match) {
  std::erase_if(_tasks, match);
  std::erase_if(_newTasks, match);
}

void CalendarScheduler::Update() {
  // Until the time is known, tasks simply stay queued, and overdue ones fire at the first update
  // after that.
  if (!TimeSource || !TimeSource->IsTimeKnown() || _tasks.empty()) return;
  if (_processing) throw std::logic_error("Processing.");

  _processing = true;
  // A stable sort, so tasks with the same time fire in the order they were scheduled.
  if (_preciseTaskQueueIsDirty) std::ranges::stable_sort(_tasks, {}, &PreciseTask::fireTime);
  _preciseTaskQueueIsDirty = false;
  const DateTime now = TimeSource->GetCurrentTimeUTC();
  // With tasks at 10:00, 10:05 and 10:10 and the clock at 10:05, the first two fire. The front is
  // read afresh each time, because a callback may have removed tasks.
  while (!_tasks.empty() && _tasks.front().fireTime <= now) {
    // Copied and removed before firing, so the callback can clear the list without destroying the
    // action being run.
    const Action action = _tasks.front().action;
    _tasks.erase(_tasks.begin());
    Fire(action);
  }
  // Joined only after the loop, so a task that reschedules itself for the present waits for the
  // next update and cannot loop forever. Schedule has set the dirty flag again, so they are sorted
  // then.
  _tasks.insert(_tasks.end(), _newTasks.begin(), _newTasks.end());
  _newTasks.clear();
  _processing = false;
}

// Raising the action would leave its failure to the engine's log.
void CalendarScheduler::Fire(const Action& action) const {
  for (const EventBase::Handler& handler : action.Handlers()) {
    // Skips a handler whose owner has been destroyed; one that never had an owner still runs.
    if (handler.owner.WasSet() && !handler.owner.Target()) continue;
    // Caught for each handler, so one failure stops neither the other handlers nor the remaining
    // tasks.
    try {
      handler.callable->Call(nullptr);
    } catch (const std::exception& failure) {
      if (ExceptionLogger) ExceptionLogger(failure);
    }
  }
}

void CalendarManager::OnAwake() { StartRoutine(ConnectToClock()); }

Routine CalendarManager::ConnectToClock() {
  co_await WaitUntil([] { return bool(TimeManager::Instance()); });
  Scheduler.ExceptionLogger = [](const std::exception&) { LogCurrentException("a scheduled task"); };
  // Set last, since Update does nothing without a time source; the logger is therefore in place
  // before any task can fire.
  Scheduler.TimeSource = TimeManager::Instance().As<ITimeSource>();
}

void CalendarManager::BeforeOnDestroy() {
  Scheduler.TimeSource = nullptr;
  Scheduler.ExceptionLogger = nullptr;
  Scheduler.UnscheduleAll();
}

}  // namespace game
