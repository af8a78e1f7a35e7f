#include "game/content_data/bundles/hosts.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"

namespace game {

Ref<LoadingScreenLogic> LoadingScreen() {
  const auto initialization = InitializationManager::Instance();
  return initialization ? initialization->LoadingScreenLogic : nullptr;
}

RoutineHandle StartOnTransitionManager(Routine routine) {
  const auto transitions = SceneTransitionManager::Instance();
  return transitions ? transitions->StartRoutine(std::move(routine)) : StartDetached(std::move(routine));
}

}  // namespace game
