/*
 * Runs the store as a scene that can be opened from a hospital or during a surgery. InitSequence
 * sets StoreModel, on which the later steps rely: its hospitalController marks a store opened from
 * a hospital, its briefController one opened in a surgery. Regaining focus hides the counters that
 * don't belong here and checks for sold-out offers. There are two ways out: OnBackTransition for
 * the back button, and OnBackTransitionFromOffer after a department has been bought, which can
 * also close the screens beneath.
 */
#include "game/store/scene/store_controller.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/store_support.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

void HideOtherCounters() {
  const auto topBar = PlayerTopBarLogic::Instance();
  // The top bar may not exist, and then there is nothing to hide.
  if (!topBar) return;
  topBar->toggleTrainingCardsInfo(false);
  topBar->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  topBar->ToggleResourceItemsInfo(false);
}

}  // namespace

void StoreController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, StoreAnimator, _gameObjectsToDeactivateByMainThread);
  fields.Add("_storeContentLogic", ContentLogic);
  fields.Add("_backButton", BackButton);
}

Routine StoreController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  // The animator stays off until the tabs and the top bar have been set up, and is switched on
  // again near the end of this sequence.
  StoreAnimator->SetEnabled(false);
  StoreModel = std::dynamic_pointer_cast<StoreSceneModel>(model);
  // A null model or one of another type is replaced by a fresh one, so the code below can use
  // StoreModel unchecked. The base class's sceneModel is then pointed at the same object, so both
  // see the same state.
  if (!StoreModel) StoreModel = std::make_shared<StoreSceneModel>();
  sceneModel = StoreModel;
  co_await ContentLogic->Init(StoreModel, this);

  const Ref<HospitalMainViewController> hospital = StoreModel->hospitalController;
  if (hospital) {
    Scenes().ToggleLastSceneCamera(this, false);
    HideOtherCounters();
  } else if (IsInSurgery()) {
    StoreModel->briefController->ManageTopBarHud(true);
    // In a surgery the store borrows the hospital's drag threshold. Both ways out set the one for
    // operations again when there is no hospital.
    InputManager::Instance()->SetDragThresholdForHospital();
  }
  DeactivateObjectsByMainThread();
  if (hospital) PlayerTopBarLogic::Instance()->ButtonOverrideForMainThread();
  StoreAnimator->SetEnabled(true);
  InitializationManager::Instance()->HideServerLoadingOverlay();
  if (hospital && hospital->gridLogic && !MissionManager::Instance()->CheckInListMissionsForCameraFocus())
    hospital->gridLogic->ZoomOutInstantly();
  if (!IsInSurgery()) ContentLogic->FireTabsVodOdoes();
  // Set last, because OnBackTransition does nothing before this, which keeps the player from
  // leaving a store that is only half set up.
  IsInitialized = true;
}

Routine StoreController::OnPostLoading() {
  TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::Store);
  if (!IsInSurgery()) VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::DepartmentContentUnlocker);
  co_await SceneController::OnPostLoading();
}

void StoreController::OnFocus() {
  SceneController::OnFocus();
  HideOtherCounters();
  ContentLogic->RefreshSoldOut();
  // That brings the hospital's counters back, which have no place in a surgery.
  if (IsInSurgery()) StoreModel->briefController->ManageTopBarHud(true);
}

// StoreModel is null until InitSequence has run, and the answer is then false.
bool StoreController::IsInSurgery() const { return StoreModel && StoreModel->briefController; }

void StoreController::PlayUiVfx(Ref<RectTransform> target, AttractorType attractor, bool forceSingleInstance) {
  const auto& attractors = ContentLogic->CurrencyVfxAttractors;
  // A type without an entry in the list still plays its effect, but with a null attractor.
  const auto found = std::ranges::find(attractors, attractor, &UIVfXAttractor::Type);
  VFXManager::Instance()->PlayUIVfx(UIVfXAttractor::AttractorToVFXid(attractor), target->object,
                                    found == attractors.end() ? nullptr : found->Attractor, forceSingleInstance);
}

void StoreController::OnBackTransition() {
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  // The order of these checks matters: an open pop-up leaves the back press to the base class, and
  // a hidden back button asks about leaving the game. Neither case reaches the clean-up below, so
  // the drag threshold, the surgery's top bar and the stored action stay as they are.
  if (PopUps().IsAnyActivePopUp()) return SceneController::OnBackTransition();
  if (!BackButton->IsActiveSelf()) return InitializationManager::DisplayExitGamePopUp();

  const Ref<HospitalMainViewController> hospital = StoreModel->hospitalController;
  if (!hospital) InputManager::Instance()->SetDragThresholdForOperations();
  if (IsInSurgery()) {
    StoreModel->briefController->ManageTopBarHud(false);
    PlayerTopBarLogic::Instance()->StopSpentSequence();
  }
  // The action is taken out of the model before it is called, so it runs only once, even if it
  // leads back into this method.
  const Action onBack = std::exchange(StoreModel->OnBackTransitionAction, {});
  onBack();
  SceneController::OnBackTransition();

  // Without a hospital the method ends with the surgery's sound, so the click report and the
  // hospital's name pop-up below are left out.
  if (!hospital) return PlaySound(AudioEventsType::ButtonSelectSurgery);
  if (!hospital->IsInSelectionState()) {
    ReportClick("STOR_001");
    PlaySound(AudioEventsType::ButtonSelectHospital);
  }
  if (StoreModel->postDisplayHospitalPopup) HospitalInfoLogic::Instance()->OnHospitalNameChangeButton();
}

// Unlike OnBackTransition, this neither waits for IsInitialized nor calls the model's
// OnBackTransitionAction.
void StoreController::OnBackTransitionFromOffer() {
  const Ref<HospitalMainViewController> hospital = StoreModel->hospitalController;
  if (!hospital) InputManager::Instance()->SetDragThresholdForOperations();
  // The room is placed in the hospital, so whatever the store was opened over closes with it.
  const bool coversAnotherScreen = Scenes().GetLastSceneControllerOnScreen() == this &&
                                   Scenes().GetPreviousSceneController() != Scenes().CurrentSceneController;
  if (const auto settings = HospitalInfoLogic::Instance(); settings->IsActive()) settings->OnBackButton();
  HospitalTopBarLogic::Instance()->ResetContainerButton();
  // A store that covers another screen closes together with it. Otherwise only the store goes:
  // directly while another transition is under way, since the ordinary one is not available then,
  // and through the base class when it is.
  if (coversAnotherScreen) {
    Scenes().CloseAllAditiveScenes();
  } else if (!Scenes().IsAvailableForTransition()) {
    Scenes().CloseAdditiveScene(this);  // The guided step that shows where to build is loading already.
  } else {
    SceneController::OnBackTransition();
  }
  if (hospital && !hospital->IsInSelectionState()) PlaySound(AudioEventsType::ButtonSelectHospital);
}

// Runs at the end of the set-up and again whenever SetStoreTabFromType switches tabs. One holder
// may carry several of these components, so each of them is asked.
void StoreController::DeactivateObjectsByMainThread() {
  for (const Ref<Object>& holder : _gameObjectsToDeactivateByMainThread) {
    for (const auto& elements : holder->GetComponents<ElementsToDeactivateByMainThread>()) elements->TryToDeactivate();
  }
}

}  // namespace game
