#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

// The poster of an episode, uncovered piece by piece.
class EpisodeInfoCard : public Component {
 public:
  // Makes the episode's own card under a parent; null, with an error logged, if it has no template.
  static Ref<EpisodeInfoCard> Create(const MovieEpisodesDataEntry& episode, Ref<Object> parent);

  void Describe(Fields& fields) override;
  void setEpisodeInfo(const MovieEpisodesDataEntry& episode, Event<const std::string&> onEpisodeButtonPressed);
  // A card without an episode.
  void setEpisodeInfo(const std::string& titleKey);
  void setEpisodeInfoForRewardPopUp(const std::string& episodeId, float timeToWaitPieceAnimation);
  void setEpisodeName(const std::string& key);
  void setEpisodeLockedState(bool state) { _lockedGameObj->SetActive(state); }
  void setEpisodeButtonState(bool state) { _episodeSelectedButton->SetActive(state); }
  void setEpisodePiecesProgress();
  bool mustShowUnlockParticleAnimation() const;
  // Uncovers the old pieces at once and the new ones after the wait.
  void showPiecesProgress(float timeToWaitPieceAnimation, bool showAnimationOnEpisodeUnlock);
  void OnEpisodeSelected() { OnEpisodeSelectedAction(_episodeId); }

  Event<const std::string&> OnEpisodeSelectedAction;

 private:
  void Uncover(int pieces);
  Routine UncoverNewPieces(float wait, bool showAnimationOnEpisodeUnlock);

  Ref<Text> _title;
  Ref<Animator> _animator;
  Ref<Object> _lockedPiecesContainer;
  Ref<Object> _unlockedParticlesContainer;
  Ref<Object> _lockedGameObj;
  Ref<Object> _episodeSelectedButton;
  std::vector<Ref<Object>> _piecesImgs;

  std::string _episodeId;
  int _lastPiecesCollected = 0;
  int _currentPiecesCollected = 0;
  bool _unlockedFullEpisode = false;
};

}  // namespace game
