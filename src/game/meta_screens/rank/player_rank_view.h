#pragma once

#include "engine/animation/tween.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Animator;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
struct PlayerRankAndLevel;
struct RankPopUpModel;

// The player's level and rank, with the bar that fills as reputation is gained. It also pays the rewards of the level
// that it animates into, and queues the pop-up that announces it.
class PlayerRankView : public Component {
 public:
  void Describe(Fields& fields) override;

  // Without a loader the view makes its own.
  void Init(Ref<AssetLoaderAsyncOperation> loader = nullptr, bool useBigIcon = false);
  // Takes the profile's record, and its reputation as the start of the next animation.
  void InitializeBarValues();
  // Animates a change of reputation, or just draws if there was none.
  void RefreshAppareance(int newAmount, float delayPreScreen);
  void SetCurrentPlayerLevelAndRank(int rankModifier);
  // Draws the view and fills the bar from empty.
  void ForceRefreshAppareanceFromStartNextRank();
  void CancelAnimation();
  void ExecuteRankUpIconAnimation();
  void UpdateProgressText(RowPtr<PlayerLevelEntry> playerLevelData);
  void UpdateCurrentLevelProgress(float currentReputation, RowPtr<PlayerLevelEntry> playerLevelData);

  // Whichever view is asked, the pop-up is queued on the top bar's, whose queue the hospital empties.
  void RequestRankUpPopUp(bool rankedUP, bool fromTallyScreen);
  bool CheckForQueuedRankUpPopUp();
  bool IsRankUpPopupQueued() const { return _queuedRankUpModel != nullptr; }

  // Whether the level after this record's brings a higher rank.
  static bool NextLevelRaisesRank(const PlayerRankAndLevel& record);

  float animationLenght = 1;
  // The running animation reaches a new level.
  bool lastRequestDisplayedRankUp = false;

 private:
  RowPtr<PlayerLevelEntry> NextLevel() const;
  void DrawFull();
  void AnimatedPlayerProgression(int newAmount, float delayPreScreen);
  void OnLevelReached(bool rankRose);
  Tween AnimateBar(int from, int to, float delay, RowPtr<PlayerLevelEntry> level);

  bool _useBigLogo = false;
  bool _inTallyScreen = false;
  Ref<Animator> _rankAnimator;
  float _animationDelay = 0;
  Ref<Object> _smallRankAnimator;
  float _smallAnimationLenght = 0.5f;
  Ref<Image> _rankImage;
  Ref<Text> _levelText;
  Ref<Text> _innerLevelText;
  Ref<Slider> _levelSlider;
  Ref<Slider> _secondaryLevelSlider;
  Ref<Slider> _negativeSlider;

  std::shared_ptr<PlayerRankAndLevel> _currentPlayerRankAndLevel;
  int _currentReputation = 0;
  Ref<AssetLoaderAsyncOperation> _loader;
  std::shared_ptr<RankPopUpModel> _queuedRankUpModel;
};

}  // namespace game
