/*
 * Runs routines on one shared object that survives scene loads and is created by the first Start
 * that finds no runner.
 */
#include "game/app_core/scenes/coroutine_utils.h"

namespace game {

void CoroutineRunner::OnCreate() { KeepAcrossLoads(object); }

Routine CoroutineRunner::DelaySeconds(Action action, float delay) {
  co_await WaitSeconds(delay);
  action();
}

RoutineHandle CoroutineUtils::Start(Routine routine) {
  // While the application quits no runner is created, and the caller gets a null handle.
  if (Slot<World>().IsQuitting()) return nullptr;
  Ref<CoroutineRunner> runner = CoroutineRunner::Instance();
  if (!runner) runner = Object::Create("CoroutineRunner")->AddComponent<CoroutineRunner>();
  return runner->StartRoutine(std::move(routine));
}

}  // namespace game
