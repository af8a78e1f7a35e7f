/*
 * Declares the scene around the details canvas, with the model it was opened with and a switch
 * that blocks the way back.
 */
#pragma once

#include "engine/animation/animator.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/research/screens/research_scene_models.h"

namespace game {

class CustomSFXController;
class ResearchDetailsMainCanvasLogic;

// The screen of one research node.
class ResearchDetailsSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnFocus() override;
  void OnBackTransition() override;
  Routine OnDispose() override;

  void ToggleTopBarInteractions(bool enable);
  // Works one way: no method here clears the flag, so later back presses are ignored for as long
  // as this scene object lives.
  void DisableBackTransition() { _backTransitionDisabled = true; }

 private:
  Ref<ResearchDetailsMainCanvasLogic> _uiLogic;
  Ref<Animator> _sceneIntroAnimator;
  Ref<CustomSFXController> _onBackTransitionClickSfx;
  std::shared_ptr<ResearchDetailSceneModel> _researchModel;
  bool _backTransitionDisabled = false;
};

}  // namespace game
