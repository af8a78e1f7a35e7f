#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/prelude.h"

namespace engine {
class Camera;
class Canvas;
class RectTransform;
}  // namespace engine

namespace game {

enum class AttractorType;

// Base of every screen's controller. All of a stacked screen's objects must lie under the controller's object, since
// closing destroys only that. SceneTransitionManager runs InitSequence, OnPostLoading and SceneShown when the screen
// opens, OnFocus whenever it is on top again, and OnDispose before it goes.
class SceneController : public Component {
 public:
  // Cameras with this tag are never switched off.
  static constexpr const char* TOP_BAR_CAMERA_TAG = "AlwaysVisibleCamera";

  void Describe(Fields& fields) override;

  // Keeps the model and marks the controller initialised. The first scene of a run gets no model.
  virtual Routine InitSequence(std::shared_ptr<SceneModel> model);
  virtual Routine OnPostLoading();
  virtual void SceneShown() {}
  virtual Routine OnDispose();
  // These fly a reward from a place in the world, or on the interface, to the top bar.
  virtual void PlayWorldUiVfx(Ref<Object> /*target*/, AttractorType /*attractor*/, bool /*forceSingleInstance*/) {}
  virtual void PlayUiVfx(Ref<RectTransform> /*target*/, AttractorType /*attractor*/, bool /*forceSingleInstance*/) {}
  // Closes the current pop-up, else the top stacked screen, else returns to the previous main screen. Bindable.
  virtual void OnBackTransition();
  virtual void OnFocus();
  // Switches the screen's drawing and tap routing while another screen covers it.
  virtual void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {});

  // Whether the back key went down in this frame and is meant for this screen.
  bool CanExecuteBackTransition() const;
  // The model's index, or Max without a model.
  SceneIndexEnum SceneIndex() const { return sceneModel ? sceneModel->sceneIndex : SceneIndexEnum::Max; }

  Ref<Camera> UICameraForScene;
  Ref<Object> VfxPoolForScene;
  std::shared_ptr<SceneModel> sceneModel;
  bool IsInitialized = false;

 protected:
  // Watches the back key; an override calls it.
  void OnUpdate() override;

 private:
  // Cameras or canvases that are switched together. Only the first one ever switched has its state remembered.
  template <class T>
  struct Switchables {
    void GatherIfNeeded(const Component& root);
    bool StateAfterSwitch(const Ref<T>& component, bool current, bool on);

    std::optional<std::vector<Ref<T>>> all;
    Ref<T> remembered;
    bool rememberedState = true;
  };

  Switchables<Camera> _cameras;
  Switchables<Canvas> _canvases;
};

}  // namespace game
