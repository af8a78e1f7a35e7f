/*
 * Opens, focuses and closes the screens that lie over a hospital. InitSequence completes the
 * model, initializes the canvas and covers the hospital; OnFocus sets the bars, cameras and input
 * for the screen, and OnDispose brings back the hospital info, its buttons and the input. What is
 * put away in the first two has to be given back in the last, or the hospital is left without it.
 */
#include "game/app_core/input/input_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/panel/mission_description_logic.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {

// The hospital may be null; the bars are put away all the same.
void MissionScreenController::CoverHospital(Ref<HospitalMainViewController> hospital) {
  _hospital = hospital;
  PlayerTopBarLogic::Instance()->ToggleHospitalInfo(false);
  HospitalTopBarLogic::Instance()->SetButtonGroupActivation(false, false, false, false);
  if (hospital) hospital->DeselectLastRoom();
}

// Focus can return after another screen has changed the bars, so they are set again here.
void MissionScreenController::OnFocus() {
  const auto bar = PlayerTopBarLogic::Instance();
  bar->toggleTrainingCardsInfo(false);
  bar->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  bar->ToggleHospitalInfo(false);
  if (_hospital) _hospital->ToggleCamerasOnOff(true, {});
  InputManager::Instance()->DeactivateInput(true);
  SceneController::OnFocus();
}

// While the screen must stay open the request is dropped whole: no sound, no transition and no
// recorded click.
void MissionScreenController::OnBackTransition() {
  if (MustStayOpen()) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  SceneController::OnBackTransition();
  AnalyticsManager::UIElementClicked("MISS_001");
}

Routine MissionScreenController::OnDispose() {
  PlayerTopBarLogic::Instance()->ToggleHospitalInfo(true);
  InputManager::Instance()->ActivateInput();
  HospitalTopBarLogic::Instance()->SetButtonGroupActivation(true, true, true, false);
  co_await SceneController::OnDispose();
}

void MissionMainSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  fields.Add("_uiLogic", UILogic);
}

Routine MissionMainSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  auto missionModel = std::dynamic_pointer_cast<MissionMainSceneModel>(model);
  // A missing model, or one of another type, is replaced by an empty one, which then gets the
  // active hospital.
  if (!missionModel) missionModel = std::make_shared<MissionMainSceneModel>();
  if (!missionModel->sceneController) missionModel->sceneController = ActiveHospital();
  sceneModel = missionModel;
  // The hospital has to be filled in by now, since Init reads its id.
  UILogic->Init(this, missionModel);
  CoverHospital(missionModel->sceneController);
  IsInitialized = true;
}

Routine MissionMainSceneController::OnPostLoading() {
  TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::MissionReel);
  InputManager::Instance()->DeactivateInput(true);
  UILogic->onPostLoadingScene();
  // There is nothing to await, but co_return makes this function a coroutine.
  co_return;
}

void MissionMainSceneController::OnFocus() {
  UILogic->OnScreenFocus();
  MissionScreenController::OnFocus();
}

bool MissionMainSceneController::MustStayOpen() const {
  return UILogic->IsAnimatingRewards() || UILogic->missionDescriptionLogic->IsStarting();
}

}  // namespace game
