/*
 * A scene model is turned into a visible step here: the row's element is loaded and placed, the
 * bubble is added, and the background fades to the row's colour. InitSequence and OnPostLoading
 * each do their share, and the fade starts from whichever ends last. RequestVododoClose is the
 * regular way out and takes the close action from the model as it runs it. OnDispose relies on
 * that: an action that is still there means that the scene was closed some other way.
 */
#include "game/tutorial/steps/vod_odo_scene_controller.h"

#include "engine/assets/localization.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

constexpr float kFadeSeconds = 0.3f;

}  // namespace

void VodOdoDialog::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _dialogText, _leftAvatar, _rightAvatar, hintPlace);
}

void VodOdoDialog::Initialize(const VodOdoDataEntry& row) {
  _dialogText->SetText(Constants::ParsePlayerAndHospitalName(ActiveHospitalId(), Translate(row.godboxtextkey)));
  _leftAvatar->SetActive(!row.isflipped);
  _rightAvatar->SetActive(row.isflipped);
}

// The step and its bubble are looked up on each late update, so the hint may exist before the
// bubble does. Until there is one, the hint stays where it is.
void VodOdoTapHint::OnLateUpdate() {
  const auto step = object->GetComponentInParent<VodOdoSceneController>();
  if (const auto bubble = step ? step->GetComponentInChildren<VodOdoDialog>() : nullptr)
    RectOf(object)->CenterOnScreenPoint(bubble->hintPlace->ScreenRect().Center());
}

void VodOdoSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _loader, _dialogObjectPrefab, _bigDialogObjectPrefabNarrow, _pivotPoints, _backgroundCollider,
         _bgSourceColor, VododoSceneCanvas);
}

void VodOdoSceneController::OnCreate() {
  // Without a model there is no tint to fade to yet, so the collider must not show a colour of its
  // own.
  if (!sceneModel) _backgroundCollider->color = Color::Clear();
}

Routine VodOdoSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = model;
  VodOdoModel = std::static_pointer_cast<VodOdoSceneModel>(model);
  // A colour that cannot be parsed becomes a clear one, and for a target with no alpha
  // TryStartFade starts nothing.
  _bgTargetColor = Color::Parse(VodOdoModel->VodOdoData->backgroundcolor).value_or(Color::Clear());
  co_await StartRoutine(LoadElement());
  InitializationManager::Instance()->HideServerLoadingOverlay();
  IsInitialized = true;
  TryStartFade();
  // Nothing else would ever close a step without an element.
  if (!_targetVodOdoInstance) {
    HideLoadingScreen();
    // IsInitialized is already set, so this request also closes the scene itself. It runs the
    // close action as well, so what follows the step still happens although the step could not be
    // shown.
    StartRoutine(tutorial::AfterTransitions([this] { RequestVododoClose(); }));
  }
}

Routine VodOdoSceneController::LoadElement() {
  const RowPtr<VodOdoDataEntry> row = VodOdoModel->VodOdoData;
  _loader->Init(row->godboxpath, row->assetbundlename, true, AssetType::Template);
  co_await WaitUntil([this] { return _loader->IsDone; });
  const auto source = _loader->LoadedObject.As<Template>();
  if (!source) {
    GameLog::LogError("The godbox prefab: " + row->godboxpath + " Couldn't be loaded!");
    co_return;
  }

  const Ref<Object> instance = Instantiate(*source, VododoSceneCanvas->object);
  const auto element = instance->GetComponent<VodOdoElement>();
  if (!element) {
    GameLog::LogError("Vododo: " + row->godboxpath + " doesn't have a VodOdoElement script or doesn't exist!");
    co_return;
  }
  RectOf(instance)->SetOffsets({}, {});
  element->Initialize(this);
  // Set only after both checks have passed. InitSequence takes a null here as the sign that the
  // step has to close itself.
  _targetVodOdoInstance = element;
  instance->SetLayerRecursively(VODODO_LAYER_NAME);
  SetUpDialog();
  // Comes last, so the action finds the element and the bubble in place. It does not run for an
  // element that failed to load.
  VodOdoModel->OnOpenAction();
}

void VodOdoSceneController::SetUpDialog() {
  const VodOdoDataEntry& row = *VodOdoModel->VodOdoData;
  if (row.godboxtextkey == "NONE") return;
  // With five pivot points, locations 0 to 4 are valid; 5 or -1 is logged, and the step goes on
  // without a bubble.
  if (row.godboxlocation < 0 || row.godboxlocation >= std::ssize(_pivotPoints)) {
    return GameLog::LogErrorFormat("Trying to use pivot position: {0}, but it hasn't been set up!", row.godboxlocation);
  }
  if (row.isoverlay) VododoSceneCanvas->renderMode = RenderMode::Overlay;

  // An anchor takes the size of its bubble, and so keeps it inside the screen.
  const Ref<Object> anchor = _pivotPoints[row.godboxlocation];
  const auto dialog =
      Instantiate<VodOdoDialog>(row.usebiggodbox ? _bigDialogObjectPrefabNarrow : _dialogObjectPrefab, anchor);
  anchor->Parent()->SetAsLastSibling();
  dialog->Initialize(row);
  // The bubble hangs under an anchor and not under the element, so the layer given to the element
  // does not reach it.
  dialog->object->SetLayerRecursively(VODODO_LAYER_NAME);
}

Routine VodOdoSceneController::OnPostLoading() {
  _isLoaded = true;
  // OnDispose gives the input back.
  InputManager::Instance()->DeactivateInput(true);
  if (_targetVodOdoInstance) _targetVodOdoInstance->OnPostLoading();
  TryStartFade();
  co_return;
}

// Called once at the end of loading the element and once after the scene's own loading. The first
// call finds one flag still unset, so only the second can start the fade.
void VodOdoSceneController::TryStartFade() {
  if (IsInitialized && _isLoaded && _bgTargetColor.a > 0) StartRoutine(Fade());
}

Routine VodOdoSceneController::Fade() {
  co_await EndOfFrame();
  for (float elapsed = 0; elapsed < kFadeSeconds;) {
    co_await NextFrame();
    elapsed += Slot<World>().time.smoothDelta;
    // The share is capped at 1 because the last frame usually overshoots: 0.32 of 0.3 seconds
    // still ends exactly on the target colour.
    _backgroundCollider->color = Mix(_bgSourceColor, _bgTargetColor, std::min(elapsed / kFadeSeconds, 1.0f));
  }
}

void VodOdoSceneController::SceneShown() {
  SceneController::SceneShown();
  if (_targetVodOdoInstance) _targetVodOdoInstance->SceneShown();
}

// A screen has closed beneath the step, which leaves the next one in full view.
void VodOdoSceneController::OnFocus() {
  if (const auto below = Scenes().GetPreviousSceneController()) below->OnFocus();
}

void VodOdoSceneController::RequestVododoClose() {
  // This copy keeps the model alive through the calls below, even if closing the scene lets go of
  // it.
  const auto model = VodOdoModel;
  model->BackTransition(IsInitialized);
  // That may have closed a pop-up or another screen instead, and a step must not stay behind its own follow-up.
  if (IsInitialized && Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::VodOdoesScene) == this)
    Scenes().CloseAdditiveScene(this);
  // A second tap before the scene has gone must not repeat a gift or a purchase.
  std::exchange(model->OnCloseAction, {})();
}

Routine VodOdoSceneController::OnDispose() {
  InputManager::Instance()->ActivateInput();
  // A scene that is closed from outside must not leave its step recorded as open, which would block all others.
  const auto steps = VodOdoManager::Instance();
  if (VodOdoModel && steps) {
    // The check waits for a later call, by which time the scene may be gone, so the lambda holds
    // the model itself. The record is cleared only if the close action was never taken and the
    // manager still names this step; a step that has opened since keeps its record.
    steps->CallLater(0, [steps, model = VodOdoModel] {
      if (model->OnCloseAction && steps->CurrentVodOdoID == model->VodOdoData->godboxid)
        steps->CleanCurrentVodOdoData();
    });
  }
  co_return;
}

}  // namespace game
