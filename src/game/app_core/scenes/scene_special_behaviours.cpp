#include "game/app_core/scenes/scene_special_behaviours.h"

#include "game/app_core/util/extensions.h"

namespace game {

void SceneSpecialBehaviours::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, dontAddScenesOverThisScenes, dontAddScenesOverThisPopups);
}

void SceneSpecialBehaviours::OnSceneAdded(SceneIndexEnum index) {
  if (Extensions::ContainsValue(dontAddScenesOverThisScenes, index)) ++dontAddScenesActive;
}

void SceneSpecialBehaviours::OnSceneAdded(PopUpSceneIndex index) {
  if (Extensions::ContainsValue(dontAddScenesOverThisPopups, index)) ++dontAddScenesActive;
}

void SceneSpecialBehaviours::OnSceneRemoved(SceneIndexEnum index) {
  if (Extensions::ContainsValue(dontAddScenesOverThisScenes, index)) --dontAddScenesActive;
}

void SceneSpecialBehaviours::OnSceneRemoved(PopUpSceneIndex index) {
  if (Extensions::ContainsValue(dontAddScenesOverThisPopups, index)) --dontAddScenesActive;
}

}  // namespace game
