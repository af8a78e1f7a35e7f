/*
 * Shows one episode as a poster covered by piece images and uncovers as many as the player has
 * collected. A setEpisodeInfo variant first reads the counts from the profile; showPiecesProgress
 * then uncovers the old pieces at once and the new ones after a wait, followed by an effect if the
 * episode is complete.
 */
#include "game/meta_screens/episodes/episode_info_card.h"

#include "engine/animation/animator.h"
#include "engine/assets/asset.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/episode_rows.h"
#include "game/profile/local_profile_data.h"

namespace game {

// Returns null, after logging, when the template cannot be loaded or instantiated, so callers must
// check the result.
Ref<EpisodeInfoCard> EpisodeInfoCard::Create(const MovieEpisodesDataEntry& episode, Ref<Object> parent) {
  const auto source = Resources::Load(episode.episodeassetpath, AssetType::Template).As<Template>();
  const auto card = source ? Instantiate<EpisodeInfoCard>(*source, parent) : nullptr;
  if (!card)
    GameLog::LogErrorFormat("Skipping episode {0}: there is no card {1}.", episode.movieepisodeid,
                            episode.episodeassetpath);
  return card;
}

void EpisodeInfoCard::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _title, _animator, _lockedPiecesContainer, _unlockedParticlesContainer, _lockedGameObj,
         _episodeSelectedButton, _piecesImgs);
  METHODS(fields, OnEpisodeSelected);
}

void EpisodeInfoCard::setEpisodeInfo(const MovieEpisodesDataEntry& episode,
                                     Event<const std::string&> onEpisodeButtonPressed) {
  _episodeId = episode.movieepisodeid;
  setEpisodeName(episode.episodepostertitlelockey);
  OnEpisodeSelectedAction = onEpisodeButtonPressed;
  // Must come before the two calls below, which use the counts it reads. With no pieces the card
  // is locked; with some it is unlocked, but the button works only once the episode is complete.
  setEpisodePiecesProgress();
  setEpisodeLockedState(_currentPiecesCollected <= 0);
  setEpisodeButtonState(_currentPiecesCollected > 0 && _unlockedFullEpisode);
}

void EpisodeInfoCard::setEpisodeInfo(const std::string& titleKey) {
  // A card without an episode: no counts are read and the button stays off.
  _episodeId.clear();
  setEpisodeName(titleKey);
  setEpisodeButtonState(false);
}

// Leaves the button state alone and starts the reveal itself, so the caller need not call
// showPiecesProgress.
void EpisodeInfoCard::setEpisodeInfoForRewardPopUp(const std::string& episodeId, float timeToWaitPieceAnimation) {
  _episodeId = episodeId;
  _title->SetActive(false);
  setEpisodePiecesProgress();
  showPiecesProgress(timeToWaitPieceAnimation, true);
}

void EpisodeInfoCard::setEpisodeName(const std::string& key) { _title->SetTerm(key); }

void EpisodeInfoCard::setEpisodePiecesProgress() {
  _lastPiecesCollected = Profile().getMovieEpisodeLastPiecesCollected(_episodeId);
  _currentPiecesCollected = Profile().getMovieEpisodeTotalPiecesCollected(_episodeId);
  _unlockedFullEpisode = Profile().isMovieEpisodeUnlockedWithPieces(_episodeId);
  _lockedPiecesContainer->SetActive(true);
}

// True until the particles have been shown once for a complete episode.
bool EpisodeInfoCard::mustShowUnlockParticleAnimation() const {
  return _unlockedFullEpisode && !Profile().getMovieEpisodeHasShownUnlockedAnimation(_episodeId);
}

void EpisodeInfoCard::showPiecesProgress(float timeToWaitPieceAnimation, bool showAnimationOnEpisodeUnlock) {
  if (_currentPiecesCollected <= 0) return;
  // With 2 pieces last time and 3 now, images 0 and 1 are hidden immediately and image 2 after the
  // wait.
  Uncover(_lastPiecesCollected);
  StartRoutine(UncoverNewPieces(timeToWaitPieceAnimation, showAnimationOnEpisodeUnlock));
}

void EpisodeInfoCard::Uncover(int pieces) {
  // Stops at the number of images, so a larger count in the profile cannot index past the end.
  for (int i = 0; i < pieces && i < std::ssize(_piecesImgs); ++i) _piecesImgs[i]->hidden = true;
}

Routine EpisodeInfoCard::UncoverNewPieces(float wait, bool showAnimationOnEpisodeUnlock) {
  co_await WaitSeconds(wait);
  // Starts from the first image again; hiding one that is already hidden changes nothing.
  Uncover(_currentPiecesCollected);
  if (!_unlockedFullEpisode) co_return;
  // The pop-up's animation does not set the shown flag, so the collection can still play its
  // particles later.
  if (showAnimationOnEpisodeUnlock) {
    _animator->SetTrigger("isEpisodeCompleted");
  } else if (mustShowUnlockParticleAnimation()) {
    _unlockedParticlesContainer->SetActive(true);
    // Recorded so that the next visit to the collection neither waits nor repeats the effect.
    Profile().setMovieEpisodeHasShownUnlockedAnimation(_episodeId);
  }
}

}  // namespace game
