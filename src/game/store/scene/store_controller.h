#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class StoreContentLogic;
struct StoreSceneModel;

// The store screen.
class StoreController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void PlayUiVfx(Ref<RectTransform> target, AttractorType attractor, bool forceSingleInstance) override;
  void OnBackTransition() override;
  void OnFocus() override;
  // Leaves so that a department just chosen can be placed.
  void OnBackTransitionFromOffer();
  // Hides what the first story missions have no use for yet.
  void DeactivateObjectsByMainThread();

  std::shared_ptr<StoreSceneModel> StoreModel;
  Ref<StoreContentLogic> ContentLogic;
  Ref<Object> BackButton;

 private:
  // There the store sells supplies only, and the lessons about its other shelves wait.
  bool IsInSurgery() const;

  Ref<Animator> StoreAnimator;
  std::vector<Ref<Object>> _gameObjectsToDeactivateByMainThread;
};

}  // namespace game
