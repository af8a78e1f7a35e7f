/*
 * Declares the episode collection scene and the reward pop-up that can open it. Both place their
 * cards under a content anchor and leave the display of pieces to EpisodeInfoCard.
 */
#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class EpisodeInfoCard;
class HospitalMainViewController;
struct EpisodeCollectionSceneModel;
struct MovieEpisodesDataEntry;

// The episodes with their pieces; a complete one can be watched.
class EpisodeCollectionSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;
  void OnBackTransition() override;
  void OnFocus() override;

 private:
  void InitializeAllEpisodes();
  void InitializeEpisode(const MovieEpisodesDataEntry& episode);
  void initializeEpisodeComingSoon();
  // Call only after InitializeAllEpisodes has filled the card list.
  void initializeEpisodesPieces();
  void OnEpisodeButtonPressed(const std::string& episodeId);
  void OnEpisodePartSelected(const std::string& episodeId);

  Ref<Object> _contentLoading;
  Ref<Object> _contentAnchor;
  Template _comingSoonEpisodePrefab;
  Ref<Object> _backButtonObj;
  Ref<Animator> _sceneAnimator;
  // Seconds before new pieces appear on a card with a pending unlock effect; other cards do not
  // wait.
  float _timeToWaitPieceAnimation = 0.5f;

  // Set in InitSequence and used again when an episode is chosen.
  std::shared_ptr<EpisodeCollectionSceneModel> _episodeCollectionModel;
  // Only cards of real episodes, without the coming soon card.
  std::vector<Ref<EpisodeInfoCard>> _episodeCardsCreated;
};

// Shows a newly won piece on its episode's card.
class EpisodeRewardPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  // Expects an EpisodeRewardPopUpModel with the id of the episode.
  void Init(std::shared_ptr<PopUpModel> model) override;
  void onAcceptPopUpButton();
  void onClosePopUpButton() { CloseSelf(); }

 private:
  Ref<Object> _contentAnchor;
  float _timeToWaitPieceAnimation = 2;
  // The hospital active when the pop-up opened, so accepting does not look it up again.
  Ref<HospitalMainViewController> _hospitalController;
};

}  // namespace game
