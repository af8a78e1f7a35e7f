/*
 * Runs the episode collection scene and the pop-up that shows a newly won piece. The scene creates
 * a card per episode, lets the cards reveal their pieces, and on a card's event marks the episode
 * as watched and loads the video scene. The pop-up shows a single card and can lead on to the
 * collection. Both pass the hospital along in the scene models, so the next scene receives the one
 * the player came from.
 */
#include "game/meta_screens/episodes/episode_collection_scene_controller.h"

#include "engine/animation/animator.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/episode_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/episodes/episode_info_card.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {

void EpisodeCollectionSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _contentLoading, _contentAnchor, _comingSoonEpisodePrefab, _backButtonObj, _sceneAnimator,
         _timeToWaitPieceAnimation);
}

Routine EpisodeCollectionSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  InitializationManager::Instance()->HideServerLoadingOverlay();
  // The loading object covers the time in which the cards are built, and the animator stays off
  // for just as long, so the scene's animation starts with its content in place.
  _contentLoading->SetActive(true);
  _sceneAnimator->SetEnabled(false);
  sceneModel = model;
  // The cast gives null for another kind of model, and the result is used below without a check,
  // so the scene must be opened with an EpisodeCollectionSceneModel.
  _episodeCollectionModel = std::dynamic_pointer_cast<EpisodeCollectionSceneModel>(model);
  InitializeAllEpisodes();
  ApplyStoryGating(*this);
  Scenes().ToggleLastSceneCamera(this, false);
  // Taken by reference, so the fallback to the active hospital is stored in the model, from where
  // OnEpisodePartSelected later hands it to the video scene.
  auto& hospital = _episodeCollectionModel->HospitalController;
  if (!hospital) hospital = ActiveHospital();
  if (hospital && hospital->gridLogic) hospital->gridLogic->ZoomOutInstantly();
  // Needs the cards created above, since it walks the list they were put in.
  initializeEpisodesPieces();
  _contentLoading->SetActive(false);
  _sceneAnimator->SetEnabled(true);
  IsInitialized = true;
}

void EpisodeCollectionSceneController::InitializeAllEpisodes() {
  for (const auto& [id, episode] : Design().MovieEpisodesDataMap) InitializeEpisode(*episode);
  // Created last, after the cards of the real episodes.
  initializeEpisodeComingSoon();
}

void EpisodeCollectionSceneController::InitializeEpisode(const MovieEpisodesDataEntry& episode) {
  const auto card = EpisodeInfoCard::Create(episode, _contentAnchor);
  // Create has already logged the missing card; one episode without a template does not stop the
  // others.
  if (!card) return;
  card->setEpisodeInfo(episode, {this, &EpisodeCollectionSceneController::OnEpisodeButtonPressed});
  _episodeCardsCreated.push_back(card);
}

void EpisodeCollectionSceneController::initializeEpisodeComingSoon() {
  // This card is optional and is not added to _episodeCardsCreated, so it never takes part in the
  // piece progress.
  if (!_comingSoonEpisodePrefab) return;
  Instantiate<EpisodeInfoCard>(_comingSoonEpisodePrefab, _contentAnchor)
      ->setEpisodeInfo("VideoMenus/Episode_ComingSoon");
}

// Only a card whose unlock effect is still to be shown waits before its new pieces appear; the
// others pass 0. The false selects the one-time particles instead of the animation used by the
// pop-up.
void EpisodeCollectionSceneController::initializeEpisodesPieces() {
  for (const auto& card : _episodeCardsCreated)
    card->showPiecesProgress(card->mustShowUnlockParticleAnimation() ? _timeToWaitPieceAnimation : 0, false);
}

Routine EpisodeCollectionSceneController::OnPostLoading() {
  TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::EpisodeCollection);
  // Paired with OnDispose, which activates the input again.
  InputManager::Instance()->DeactivateInput(true);
  co_return;
}

Routine EpisodeCollectionSceneController::OnDispose() {
  const auto hospital = ActiveHospital();
  // The flag is cleared on the hospital active at this moment, which need not be the one in the
  // scene model.
  if (hospital && hospital->hospitalModel) hospital->hospitalModel->ShowEpisodeCollectionOnLoad = false;
  InputManager::Instance()->ActivateInput();
  co_return;
}

// The back key has three outcomes. With a visible back button it acts like that button, with sound
// and analytics; with the button hidden it goes to the base class if a pop-up is active, and
// otherwise offers to exit the game.
void EpisodeCollectionSceneController::OnBackTransition() {
  if (_backButtonObj->IsActiveSelf()) {
    PlaySound(AudioEventsType::ButtonSelectHospital);
    SceneController::OnBackTransition();
    AnalyticsManager::UIElementClicked("ECOL_001");
  } else if (PopUps().IsAnyActivePopUp()) {
    SceneController::OnBackTransition();
  } else {
    InitializationManager::DisplayExitGamePopUp();
  }
}

void EpisodeCollectionSceneController::OnFocus() {
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(false);
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  SceneController::OnFocus();
}

void EpisodeCollectionSceneController::OnEpisodeButtonPressed(const std::string& episodeId) {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  OnEpisodePartSelected(episodeId);
}

void EpisodeCollectionSceneController::OnEpisodePartSelected(const std::string& episodeId) {
  // Marked when the episode is chosen, not when the video ends, and saved only the first time, so
  // replays cause no further save.
  if (!Profile().HasWatchedMovieEpisode(episodeId)) {
    Profile().SetMovieEpisodeAsWatched(episodeId);
    SaveProfile();
  }
  const auto model = std::make_shared<VideoSceneModel>();
  model->VideoToPlay = Design().GetVideofilenameFromMovieEpisodeId(episodeId);
  model->episodePartID = episodeId;
  model->HospitalController = _episodeCollectionModel->HospitalController;
  // Read before the load is requested, while the current scene is still the one the player came
  // from.
  model->FromWorldMap = Scenes().IsCurrentSceneIndex(SceneIndexEnum::WorldMap);
  Scenes().LoadSceneAsync(SceneIndexEnum::VideoScene, model);
}

void EpisodeRewardPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _contentAnchor, _timeToWaitPieceAnimation);
}

// Texts and actions go into the model before the base class receives it, so that it finds them
// complete. The card is added afterwards.
void EpisodeRewardPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  model->titleTextKey = Localization::Constants().VideoRewardPopUpTitleKey;
  model->buttonAcceptTextKey = Localization::Constants().VideoPopUpRewardAcceptKey;
  model->buttonDeniedTextKey = Localization::Constants().CloseKey;
  model->onAcceptAction = {this, &EpisodeRewardPopUpController::onAcceptPopUpButton};
  model->onDeclineAction = {this, &EpisodeRewardPopUpController::onClosePopUpButton};
  PopUpController::Init(model);

  // Casting a reference throws on a wrong model type instead of giving null. The id refers into
  // the model, which the parameter keeps alive for the whole method.
  const std::string& id = dynamic_cast<EpisodeRewardPopUpModel&>(*model).EpisodePartId;
  const auto episode = Design().MovieEpisodesDataMap.Get(id);
  // An unknown episode or a missing template leaves the pop-up without a card, but its buttons
  // still work.
  if (const auto card = episode ? EpisodeInfoCard::Create(*episode, _contentAnchor) : nullptr)
    card->setEpisodeInfoForRewardPopUp(id, _timeToWaitPieceAnimation);
  // The very first piece and a finished episode both lead on to the collection.
  if (Profile().isMovieEpisodeUnlockedWithPieces(id) || Profile().getMovieEpisodesAllPiecesCollected() == 1)
    _buttonObjects.at(PopUpButtonIndexes::DECLINE)->SetActive(false);
  // Remembered for the accept button, which passes it to the collection.
  _hospitalController = ActiveHospital();
}

void EpisodeRewardPopUpController::onAcceptPopUpButton() {
  const auto model = std::make_shared<EpisodeCollectionSceneModel>();
  model->HospitalController = _hospitalController;
  Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true, .showServerLoadingOverlay = true});
}

}  // namespace game
