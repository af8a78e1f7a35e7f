#pragma once

#include "game/app_core/singleton.h"

namespace game {

// A host for routines that must outlive the scene that starts them. It lasts as long as the application.
class CoroutineRunner : public Singleton<CoroutineRunner> {
 public:
  // Waits `delay` seconds of game time, then runs the action.
  static Routine DelaySeconds(Action action, float delay);

 protected:
  void OnCreate() override;
};

// Starts and stops routines on the shared runner, which is made at first use.
struct CoroutineUtils {
  static RoutineHandle Start(Routine routine);
  static void Stop(const RoutineHandle& routine) { routine.Stop(); }
};

}  // namespace game
