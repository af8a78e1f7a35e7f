/*
 * Hands a routine to the scene-transition manager, or starts it detached when there is no manager
 * to carry it.
 */
#include "game/content_data/bundles/hosts.h"

#include "game/app_core/scenes/scene_transition_manager.h"

namespace game {

RoutineHandle StartOnTransitionManager(Routine routine) {
  const auto transitions = SceneTransitionManager::Instance();
  return transitions ? transitions->StartRoutine(std::move(routine)) : StartDetached(std::move(routine));
}

}  // namespace game
