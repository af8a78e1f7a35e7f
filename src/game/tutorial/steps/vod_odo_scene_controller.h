#pragma once

#include <any>

#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class VodOdoElement;

// Opens one guided step.
struct VodOdoSceneModel : SceneModel {
  VodOdoSceneModel() : SceneModel(SceneIndexEnum::VodOdoesScene) {}

  RowPtr<VodOdoDataEntry> VodOdoData;
  // Runs when the element has been placed.
  Action OnOpenAction;
  // Runs once, after the back transition.
  Action OnCloseAction;
  // Closes the step's scene, or the pop-up under it. It is told whether the scene is initialised.
  Event<bool> BackTransition;
  // For the element: a staff record, an int, a string, a Ref<Object> or the perk pages.
  std::any CustomData;
};

// The guide's speech bubble.
class VodOdoDialog : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(const VodOdoDataEntry& row);

  Ref<RectTransform> hintPlace;

 private:
  Ref<Text> _dialogText;
  Ref<Object> _leftAvatar, _rightAvatar;
};

// "Tap to continue". It keeps to the edge of its step's bubble, if there is one, where it covers nothing.
class VodOdoTapHint : public Component {
 private:
  void OnLateUpdate() override;
};

// The modal scene that shows one guided-tutorial step: a tint, the step's element and a speech bubble.
class VodOdoSceneController : public SceneController {
 public:
  static constexpr const char* VODODO_LAYER_NAME = "VodOdoPopUp";

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void SceneShown() override;
  void OnFocus() override;
  Routine OnDispose() override;
  // The back key cannot leave a step.
  void OnBackTransition() override {}

  void RequestVododoClose();

  std::shared_ptr<VodOdoSceneModel> VodOdoModel;
  Ref<Canvas> VododoSceneCanvas;

 private:
  void OnCreate() override;
  Routine LoadElement();
  void SetUpDialog();
  void TryStartFade();
  Routine Fade();

  Ref<AssetLoaderAsyncOperation> _loader;
  Template _dialogObjectPrefab, _bigDialogObjectPrefabNarrow;
  // Where the bubble may stand, by a row's godboxlocation.
  std::vector<Ref<Object>> _pivotPoints;
  Ref<Image> _backgroundCollider;
  Color _bgSourceColor = Color::Clear();
  Color _bgTargetColor = Color::Clear();
  Ref<VodOdoElement> _targetVodOdoInstance;
  bool _isLoaded = false;
};

}  // namespace game
