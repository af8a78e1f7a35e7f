/*
 * Backs a development menu whose buttons act on missions, disasters, the asset cache and the
 * tutorial step on screen. OnCreate fills the two step lists, and the range command later reads
 * their selections back as positions. The disaster commands look up the active hospital at the
 * moment of the click and hand the work to the disaster manager or the profile. The commands aimed
 * at the step on screen close the menu first, then wait in a coroutine until the scene manager can
 * make a transition. The speed factor lives in a slot outside the controller, so it can be read
 * with no menu open.
 */
#include "game/app_core/debug/debug_menu_controller.h"

#include "engine/assets/asset_bundle.h"
#include "engine/base/clock.h"
#include "engine/storage/preferences.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/game_initializer.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"

namespace game {
namespace {

struct DebugRuntimeData {
  float speedModifier = 1;
};

Ref<SceneController> FindGodBox() {
  const auto box = Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::VodOdoesScene);
  if (!box) GameLog::Log("Any god box is not currently displayed.");
  return box;
}

void CloseGodBox() {
  if (const auto box = FindGodBox()) Scenes().CloseAdditiveScene(box);
}

// Prefers the step's own interactive element, so the step reacts as it would to its own
// interaction. Only when its canvas has no such element is the step asked to close instead.
void InteractWithGodBox() {
  const auto found = FindGodBox();
  if (!found) return;
  const auto box = found.As<VodOdoSceneController>();
  if (!box) return GameLog::Log("Invalid scene controller type for god box scene.");
  if (const auto element = box->VododoSceneCanvas->GetComponentInChildren<VodOdoElement>())
    return element->OnInteraction();
  box->RequestVododoClose();
}

}  // namespace

float DebugMenuController::SpeedModifier() { return Slot<DebugRuntimeData>().speedModifier; }

void DebugMenuController::SetSpeedModifier(float value) {
  // Zero and negative values become the smallest positive float, so that the factor does not reach
  // 0. For example, -2 is stored as denorm_min, while 0.5 is stored unchanged.
  Slot<DebugRuntimeData>().speedModifier = std::max(value, std::numeric_limits<float>::denorm_min());
}

void DebugMenuController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _firstVodOdoIdToClear, _lastVodOdoIdToClear, _orderOverGodBox);
  METHODS(fields, ReduceProgressMissionTimer, ResetAllDisasters, FailCurrentDisaster, WinCurrentDisaster,
          EndInterDisasterColdown, DeleteAssetBundleCache, DeleteAssetBundleSizeCache, OnVodOdoCloseClick,
          OnVodOdoFakeInteractionClick, OnVodOdoClearSeenDataRange, CloseDebugMenu);
}

// Both lists get their options in EnumValues order. OnVodOdoClearSeenDataRange depends on this,
// because it uses the selected positions as indexes into the same sequence.
void DebugMenuController::OnCreate() {
  std::vector<std::string> steps;
  for (const VodOdoID step : EnumValues<VodOdoID>()) steps.push_back(EnumName(step));
  _firstVodOdoIdToClear->SetOptions(steps);
  _lastVodOdoIdToClear->SetOptions(steps);
  // The order is raised only if a step is already on the stack when the menu is created; otherwise
  // the canvas keeps the order it came with.
  if (Scenes().IsSceneIndexOnAdditiveStack(SceneIndexEnum::VodOdoesScene))
    GetComponent<Canvas>()->sortingOrder = _orderOverGodBox;
}

void DebugMenuController::ReduceProgressMissionTimer() {
  ProgressiveMissionManager::Instance()->ReduceProgressMissionTimer();
}

void DebugMenuController::ResetAllDisasters() {
  if (const std::string id = ActiveHospitalId(); !id.empty()) DisasterManager::Instance()->ResetAllDisasters(id);
}

void DebugMenuController::FailCurrentDisaster() {
  const auto disasters = DisasterManager::Instance();
  if (disasters->currentHospitalDisasters.Get(ActiveHospitalId()))
    disasters->SetCurrentDisasterWaitingForFailureConfirmation();
}

void DebugMenuController::WinCurrentDisaster() { DisasterManager::Instance()->WinCurrentDisaster(ActiveHospitalId()); }

void DebugMenuController::EndInterDisasterColdown() {
  if (const std::string id = ActiveHospitalId(); !id.empty()) Profile().ResetDisasterGenerationColdown(id);
}

// The bundles and the stored version key are removed before the restart, so that the new start
// finds neither of them.
void DebugMenuController::DeleteAssetBundleCache() {
  BundleCache::Clear();
  DeleteAssetBundleSizeCache();
  GameInitializer::Instance()->RestartGame(true);
}

void DebugMenuController::DeleteAssetBundleSizeCache() {
  Preferences::DeleteKey(InitializationManager::kLastBundleVersionKey);
}

void DebugMenuController::OnVodOdoCloseClick() {
  CloseDebugMenu();
  // The routine is static and its lambda captures nothing, so neither depends on this controller,
  // which has just been told to close. The step is looked up when the action runs, not at the
  // click.
  CoroutineUtils::Start(RunWhenSceneTransitionIsAvailableToTransit([] { CloseGodBox(); }));
}

void DebugMenuController::OnVodOdoFakeInteractionClick() {
  CloseDebugMenu();
  CoroutineUtils::Start(RunWhenSceneTransitionIsAvailableToTransit([] { InteractWithGodBox(); }));
}

void DebugMenuController::OnVodOdoClearSeenDataRange() {
  // The two selections may come in either order. With 7 and 3 chosen, first is 3 and last is 7,
  // the lists are set to show 3 and 7, and the five steps 3 to 7 are forgotten. Equal selections
  // clear one step.
  const auto [first, last] = std::minmax({_firstVodOdoIdToClear->Value(), _lastVodOdoIdToClear->Value()});
  _firstVodOdoIdToClear->SetValue(first);
  _lastVodOdoIdToClear->SetValue(last);
  const std::vector<VodOdoID> steps = EnumValues<VodOdoID>();
  for (int i = first; i <= last; ++i) Profile().RemoveVodOdoSeenData(steps[i]);
}

void DebugMenuController::CloseDebugMenu() { Scenes().CloseAdditiveScene(this); }

void DebugMenuController::ShowInfoPopup(std::string title, std::string subtitle, std::string message, bool isError) {
  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = std::move(title);
  model->secondaryTitleKey = std::move(subtitle);
  model->descriptionTextKey = std::move(message);
  model->buttonAcceptTextKey = "OK";
  model->isError = isError;
  // Accept, decline and pass share one action, so the pop-up closes whichever way it is answered.
  model->onAcceptAction = model->onDeclineAction = model->onPassAction = PopUpManager::CloseCurrentAction();
  PopUps().ShowPopUp(model);
}

// A missing scene manager counts as not ready, so the wait goes on until one exists. The action is
// taken by value, which keeps it alive in the coroutine while it is suspended.
Routine DebugMenuController::RunWhenSceneTransitionIsAvailableToTransit(Action action) {
  co_await WaitUntil([] {
    const auto scenes = SceneTransitionManager::Instance();
    return scenes && scenes->IsAvailableForTransition();
  });
  action();
}

// The frame count drops by one after each frame and stops at 0. With a delay of 0 and a count of
// 3, it goes 2, 1, 0 and the action runs after the third frame. A count of 0 or less still waits
// one frame, because the test comes after the wait.
Routine DebugMenuController::RunAfterDelay(float delay, int minFramesCount, Action action) {
  const DateTime start = Slot<Clock>().UtcNow();
  do {
    co_await NextFrame();
    minFramesCount = std::max(minFramesCount - 1, 0);
  } while (minFramesCount > 0 || (Slot<Clock>().UtcNow() - start).Duration().TotalSeconds() < delay);
  action();
}

}  // namespace game
