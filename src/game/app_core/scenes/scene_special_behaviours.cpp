/*
 * Counts the open screens and pop-ups that appear in two configured lists; both kinds share one
 * counter, and nothing may be added until it is back at zero. Each added call needs one removed
 * call with the same index, and the lists must not change in between, or the count no longer
 * returns to zero.
 */
#include "game/app_core/scenes/scene_special_behaviours.h"

#include "game/app_core/util/extensions.h"

namespace game {

void SceneSpecialBehaviours::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, dontAddScenesOverThisScenes, dontAddScenesOverThisPopups);
}

void SceneSpecialBehaviours::OnSceneAdded(SceneIndexEnum index) {
  if (Holds(dontAddScenesOverThisScenes, index)) ++dontAddScenesActive;
}

void SceneSpecialBehaviours::OnSceneAdded(PopUpSceneIndex index) {
  if (Holds(dontAddScenesOverThisPopups, index)) ++dontAddScenesActive;
}

void SceneSpecialBehaviours::OnSceneRemoved(SceneIndexEnum index) {
  if (Holds(dontAddScenesOverThisScenes, index)) --dontAddScenesActive;
}

void SceneSpecialBehaviours::OnSceneRemoved(PopUpSceneIndex index) {
  if (Holds(dontAddScenesOverThisPopups, index)) --dontAddScenesActive;
}

}  // namespace game
