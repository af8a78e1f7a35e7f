#pragma once

#include "game/app_core/singleton.h"
#include "game/app_core/time/time_source.h"

namespace game {

// Runs actions at moments of server time. Actions are told apart by owner and method: {this, &Spin::Refresh}.
class CalendarScheduler {
 public:
  // A task scheduled from inside a pass waits for the next one.
  void Schedule(Action action, DateTime utcDateTime, const void* tag = nullptr);
  void Unschedule(const Action& action);
  void UnscheduleAllForTarget(const Handle& target);
  void UnscheduleAllForTag(const void* tag);
  void UnscheduleAll();
  // Runs the tasks that are due, earliest first. One that fails is reported, and the others still run.
  void Update();

  Ref<ITimeSource> TimeSource;
  // Told of a task's failure while it is being handled.
  std::function<void(const std::exception&)> ExceptionLogger;

 private:
  struct PreciseTask {
    Action action;
    const void* tag;
    DateTime fireTime;
  };

  void Fire(const Action& action) const;
  void RemoveTasks(const std::function<bool(const PreciseTask&)>& match);

  std::vector<PreciseTask> _tasks;
  std::vector<PreciseTask> _newTasks;
  bool _preciseTaskQueueIsDirty = false;
  bool _processing = false;
};

// Owns the game's scheduler and drives it from the server clock.
class CalendarManager : public Singleton<CalendarManager> {
 public:
  CalendarScheduler Scheduler;

 protected:
  void OnAwake() override;
  void OnUpdate() override { Scheduler.Update(); }
  void BeforeOnDestroy() override;

 private:
  Routine ConnectToClock();
};

}  // namespace game
