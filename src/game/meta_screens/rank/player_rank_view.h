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

// The player's level and rank, with the bar that fills as reputation is gained. It also turns a level that the profile
// gains into its rewards and the pop-up that announces it.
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
  // Draws this record in place of the profile's own.
  void ShowRecord(std::shared_ptr<PlayerRankAndLevel> record) { _currentPlayerRankAndLevel = std::move(record); }

  // Lets the profile gain a level if its reputation suffices, which is then paid and announced, whatever the bar shows.
  void GainLevelIfEarned();
  // Whichever view is asked, the pop-up is queued on the top bar's, whose queue the hospital empties.
  void RequestRankUpPopUp(bool rankedUP, bool fromTallyScreen);
  bool CheckForQueuedRankUpPopUp();
  // Queues the levels that an earlier run gained and did not announce. Only the top bar's view is asked.
  void QueueLevelsOfEarlierRun();
  bool IsRankUpPopupQueued() const { return !_queuedRankUpModels.empty(); }

  // Whether the level after this record's brings a higher rank.
  static bool NextLevelRaisesRank(const PlayerRankAndLevel& record);

  float animationLenght = 1;

 private:
  RowPtr<PlayerLevelEntry> NextLevel() const;
  void DrawFull();
  void AnimatedPlayerProgression(int newAmount, float delayPreScreen);
  void OnLevelReached();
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
  // One for each level.
  std::vector<std::shared_ptr<RankPopUpModel>> _queuedRankUpModels;
  bool _hasQueuedLevelsOfEarlierRun = false;
};

}  // namespace game
