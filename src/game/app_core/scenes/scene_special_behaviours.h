#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"

namespace game {

// Counts the open screens and pop-ups over which nothing else may open.
class SceneSpecialBehaviours : public Singleton<SceneSpecialBehaviours> {
 public:
  void Describe(Fields& fields) override;

  bool CanAddScene() const { return dontAddScenesActive == 0; }
  void OnSceneAdded(SceneIndexEnum index);
  void OnSceneAdded(PopUpSceneIndex index);
  void OnSceneRemoved(SceneIndexEnum index);
  void OnSceneRemoved(PopUpSceneIndex index);

  std::vector<SceneIndexEnum> dontAddScenesOverThisScenes;
  std::vector<PopUpSceneIndex> dontAddScenesOverThisPopups;

 private:
  int dontAddScenesActive = 0;
};

}  // namespace game
