/*
 * Shows and closes pop-ups through routines that share one loading flag, so loads take turns and a
 * close waits for a running load. Show loads the pop-up's scene; during that load the new
 * controller calls SetPopUpController, which puts it on the stack and gives it the focus, and Show
 * then hands it the model. Close takes it off the stack, destroys its object and lets AfterClose
 * pass the focus to the newest one left. When the stack is empty, input goes back to the world.
 */
#include "game/app_core/popups/pop_up_manager.h"

#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_special_behaviours.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/tutorial/highlights/highlight_manager.h"

namespace game {
namespace {

// The interface works and the world does not.
void AllowInterfaceOnly() {
  // Show has turned input off altogether, so it is turned on first and then limited.
  InputManager::Instance()->ActivateInput();
  InputManager::Instance()->DeactivateInput(true);
}

}  // namespace

void PopUpManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _popUpSortOrderBase, _errorPopUpSortOrderBase);
}

void PopUpManager::OnAwake() { Slot<World>().activeSceneChanged.Add(this, &PopUpManager::OnActiveSceneChanged); }

void PopUpManager::BeforeOnDestroy() { Slot<World>().activeSceneChanged.RemoveAll(this); }

RoutineHandle PopUpManager::AddPopUpAsync(std::shared_ptr<PopUpModel> model) {
  return StartRoutine(Show(std::move(model)));
}

RoutineHandle PopUpManager::ClosePopUpRoutine(Ref<PopUpController> popUp, bool fromBackTransition) {
  return StartRoutine(Close(popUp, fromBackTransition));
}

void PopUpManager::ClosePopUpOf(std::shared_ptr<PopUpModel> model) { StartRoutine(CloseOnceShown(std::move(model))); }

Routine PopUpManager::CloseOnceShown(std::shared_ptr<PopUpModel> model) {
  while (Holds(_requested, model)) co_await NextFrame();
  // Show drops the model from _requested and writes it into the stack entry with no await between,
  // so a pop-up that appeared can be found here. If loading failed, nothing matches and nothing is
  // closed.
  const auto shown = std::ranges::find(_popUpDisplayedStack, model, [](const auto& each) { return each.model.lock(); });
  if (shown != _popUpDisplayedStack.end()) ClosePopup(shown->controller);
}

Action PopUpManager::CloseCurrentAction() {
  return [] { Instance()->CloseCurrentPopUp(); };
}

Routine PopUpManager::Show(std::shared_ptr<PopUpModel> model) {
  if (_isLoading) GameLog::LogWarningFormat("Already loading a popUp! popUp: {0}. Popup enqueued!", CurrentPopUpScene);
  // Listed before the wait, so that ClosePopUpOf can tell a pop-up still to come from one already
  // gone.
  _requested.push_back(model);
  const auto blockers = SceneSpecialBehaviours::Instance();
  while (_isLoading || !blockers->CanAddScene()) co_await NextFrame();

  const PopUpSceneIndex index = model->popUpIndex;
  InputManager::Instance()->DeactivateInput(false);
  // No await lies between the end of the wait and this line, so only one of several waiting
  // routines gets through.
  _isLoading = true;
  CurrentPopUpScene = _loadingIndex = index;
  // Cleared so that the first controller to register counts as this load's pop-up. Later, WasSet
  // tells one that registered and was destroyed from one that never registered.
  _registeredDuringLoad = nullptr;
  const Ref<Scene> sceneBeneath = Slot<World>().ActiveScene();
  const auto load = Slot<World>().LoadScene(EnumName(index), LoadMode::Additive);
  blockers->OnSceneAdded(index);
  co_await load;

  // The frame lets the pop-up's components start; it stays out of sight until it has its texts.
  const Ref<PopUpController> popUp = _registeredDuringLoad;
  if (popUp) {
    popUp->object->hidden = true;
    co_await NextFrame();
  }
  const Ref<Scene> scene = load ? load->scene : nullptr;
  if (scene) co_await Scenes().PrefetchAssetBundles(scene, true, false);
  // The pop-up now belongs to the scene beneath it, so Close needs to destroy only its object.
  if (scene) Slot<World>().MergeScenes(scene, Slot<World>().ActiveScene());

  std::erase(_requested, model);
  if (!popUp) {
    // A pop-up goes with the scene beneath it, whether or not it has appeared.
    const bool wentWithScene = popUp.WasSet() && !sceneBeneath;
    if (!wentWithScene) GameLog::LogErrorFormat("Current popup {0} was destroyed during load process.", index);
    // One that got as far as the stack is counted out when it leaves it.
    if (!popUp.WasSet()) blockers->OnSceneRemoved(index);
    _isLoading = false;
    // AfterClose does nothing while a pop-up is current. This also clears the index of the failed
    // load from CurrentPopUpScene.
    SetCurrent(nullptr);
    // The new scene gives back the input and the focus once it is ready.
    if (wentWithScene && !Scenes().IsAvailableForTransition()) co_return;
    AfterClose();
    // With pop-ups left, AfterClose only moves the focus, so the input turned off for the load is
    // given back here.
    if (IsAnyActivePopUp()) AllowInterfaceOnly();
    co_return;
  }

  for (Displayed& each : _popUpDisplayedStack) {
    // The entry was made during the load, before its model was known; ClosePopUpOf searches by
    // this field.
    if (each.controller == popUp) each.model = model;
  }
  popUp->object->hidden = false;
  // Init can throw, for instance on a model of the wrong type. The lines after it must still run,
  // since a loading flag left on would hold up every later show and close.
  Guarded("PopUpController::Init", [&] { popUp->Init(model); });
  AllowInterfaceOnly();
  _isLoading = false;
  if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightSequence(index, 0);
  if (index == PopUpSceneIndex::RankUpPopUpScene) PlaySound(AudioEventsType::GachaCardReveal);
}

void PopUpManager::SetPopUpController(Ref<PopUpController> controller, bool setAsHighPriority) {
  controller->SetSortOrder(NextSortOrder(setAsHighPriority));
  if (_isLoading && !_registeredDuringLoad.WasSet()) {
    // Set before the push and SetCurrent, which both read it.
    controller->popUpIndex = _loadingIndex;
    _registeredDuringLoad = controller;
  }
  _popUpDisplayedStack.push_back({controller, controller->popUpIndex, {}});
  SetCurrent(controller);
  if (const auto input = InputManager::Instance(); input->IsInputActive()) input->DeactivateInput(true);
}

void PopUpManager::SetPopUpSortOrder(bool isError) {
  if (CurrentPopUpController) CurrentPopUpController->SetSortOrder(NextSortOrder(isError));
}

int PopUpManager::NextSortOrder(bool isError) const {
  // With the default bases and two pop-ups on the stack, a new ordinary one gets 20 + 2 = 22 and
  // an error one 45 + 2 = 47. SetPopUpSortOrder counts the current pop-up too, so a lone error
  // gets 46.
  return (isError ? _errorPopUpSortOrderBase : _popUpSortOrderBase) + static_cast<int>(_popUpDisplayedStack.size());
}

void PopUpManager::SetCurrent(Ref<PopUpController> popUp) {
  // A pop-up that already has the focus is not told again. Null always passes, to reset
  // CurrentPopUpScene.
  if (popUp && popUp == CurrentPopUpController) return;
  const Ref<PopUpController> previous = std::exchange(CurrentPopUpController, popUp);
  CurrentPopUpScene = popUp ? popUp->popUpIndex : PopUpSceneIndex::BasePopUp;
  if (previous) previous->OnPopupFocus(false);
  if (popUp) popUp->OnPopupFocus(true);
}

Routine PopUpManager::Close(Ref<PopUpController> popUp, bool fromBackTransition) {
  if (!popUp) {
    GameLog::LogWarning("[PopUpManager] Trying to close _currentPopUp when currently it's actually null!");
    co_return;
  }
  if (fromBackTransition && !popUp->CanCloseFromBackTransition) {
    GameLog::Log("Cannot close current popUp from back transition");
    co_return;
  }
  if (popUp->OnForcedClose()) {
    GameLog::Log("Cannot close current popUp due custom forced close logic running!");
    co_return;
  }
  while (_isLoading) co_await NextFrame();

  // The pop-up may have gone during the wait, or another request may have taken it off already;
  // then there is nothing to destroy.
  if (popUp && TakeOffStack(popUp)) {
    Destroy(popUp->object);
    if (popUp == CurrentPopUpController) SetCurrent(nullptr);
  }
  AfterClose();
}

bool PopUpManager::TakeOffStack(const Ref<PopUpController>& popUp) {
  return std::erase_if(_popUpDisplayedStack, [&](const Displayed& each) {
    if (each.controller != popUp) return false;
    // Balances the OnSceneAdded of Show, using the entry's index because the controller may be
    // destroyed.
    SceneSpecialBehaviours::Instance()->OnSceneRemoved(each.index);
    return true;
  });
}

void PopUpManager::AfterClose() {
  if (CurrentPopUpController) return;
  TakeOffStack(nullptr);  // Every destroyed one.
  if (IsAnyActivePopUp()) return SetCurrent(_popUpDisplayedStack.back().controller);

  if (const auto input = InputManager::Instance(); !input->IsInputActive()) input->ActivateInput();
  Scenes().RequestFocusOnLatestScene();
}

void PopUpManager::OnActiveSceneChanged() {
  // The loop passes a copy of the controller, since a reference into the vector would not survive
  // the erasing.
  GameLog::LogWarning("The scene changed, clearing popup stack");
  while (IsAnyActivePopUp()) TakeOffStack(Ref(_popUpDisplayedStack.back().controller));
  SetCurrent(nullptr);
}

Ref<PopUpController> PopUpManager::GetPopupControllerOfType(PopUpSceneIndex index) const {
  for (auto each = _popUpDisplayedStack.rbegin(); each != _popUpDisplayedStack.rend(); ++each) {
    if (each->controller && each->controller->popUpIndex == index) return each->controller;
  }
  return nullptr;
}

}  // namespace game
