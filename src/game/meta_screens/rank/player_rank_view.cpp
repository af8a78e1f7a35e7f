/*
 * Draws the player's level, rank picture and reputation bar, animates changes to them, and turns a
 * level gained by the profile into rewards and a queued pop-up. Init or InitializeBarValues comes
 * first, since drawing dereferences the record they take from the profile. RefreshAppareance then
 * compares that snapshot with the live profile and either redraws at once or animates from the old
 * reputation. Bar tweens run through AnimateBar and UpdateCurrentLevelProgress, and a filled bar
 * continues in OnLevelReached. GainLevelIfEarned works apart from the bar and feeds the queue that
 * CheckForQueuedRankUpPopUp empties.
 */
#include "game/meta_screens/rank/player_rank_view.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/meta_support.h"
#include "game/meta_screens/rank/rank_pop_ups.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/store/economy/reputation_handler.h"

namespace game {

namespace {

void SetBar(const Ref<Slider>& bar, float value) {
  if (bar) bar->SetValue(value);
}

// Reputation 150 against a requirement of 200 gives 0.75. The share is not clamped here, and the
// requirement must not be zero.
float ShareOf(float reputation, const PlayerLevelEntry& level) {
  return reputation / static_cast<float>(level.levelreputationrequirement);
}

}  // namespace

void PlayerRankView::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _useBigLogo, _inTallyScreen, _animationDelay, _smallAnimationLenght, _rankImage, _levelText,
         _levelSlider);
  OPTIONAL_FIELDS(fields, _rankAnimator, _smallRankAnimator, _innerLevelText, _secondaryLevelSlider, _negativeSlider);
  // Added by hand because the field's name has an underscore that the public member lacks.
  fields.Add("_animationLenght", animationLenght);
}

void PlayerRankView::Init(Ref<AssetLoaderAsyncOperation> loader, bool /*useBigIcon*/) {
  _loader = loader ? loader : object->GetOrAddComponent<AssetLoaderAsyncOperation>();
  InitializeBarValues();
}

void PlayerRankView::InitializeBarValues() {
  _currentPlayerRankAndLevel = Profile().PlayerRankAndLevel;
  _currentReputation = ReputationHandler::GetReputation();
  GameLog::LogFormat("Initializing with level and reputation: {0} {1} {2}", _currentPlayerRankAndLevel->Level,
                     _currentPlayerRankAndLevel->Rank, _currentReputation);
}

void PlayerRankView::RefreshAppareance(int newAmount, float delayPreScreen) {
  // The records are compared by pointer, so a view that ShowRecord gave another record never
  // counts as unchanged, even at the same level.
  const bool unchanged = _currentPlayerRankAndLevel == Profile().PlayerRankAndLevel &&
                         _currentReputation == ReputationHandler::GetReputation();
  if (ReputationHandler::PlayerIsAtMaxLevel() || unchanged) {
    SetCurrentPlayerLevelAndRank(0);
  } else {
    AnimatedPlayerProgression(newAmount, delayPreScreen);
  }
}

// The modifier shifts the picture only: with rank 3 and a modifier of 1, the logo of rank 4
// appears beside the record's own level and progress.
void PlayerRankView::SetCurrentPlayerLevelAndRank(int rankModifier) {
  const PlayerRankAndLevel& record = *_currentPlayerRankAndLevel;
  if (const auto rank = Design().PlayerRankDataMap.Get(record.Rank + rankModifier)) {
    const std::string& path = _useBigLogo ? rank->rankbigassetpath : rank->rankassetpath;
    _loader->LoadAssetIntoImage(_rankImage, path, AssetLoaderAsyncOperation::NULL_AB_NAME);
    GameLog::LogFormat("Loading rank asset: {0} {1} {2}", path, record.Rank, rankModifier);
  } else {
    GameLog::LogErrorFormat("There is no rank logo assigned for Rank {0}!", record.Rank + rankModifier);
  }
  _levelText->SetText(meta::Amount(record.Level));

  if (ReputationHandler::PlayerIsAtMaxLevel()) return DrawFull();
  const auto next = NextLevel();
  if (!next) return;
  // When the secondary bar is switched on it receives the value, and the main bar keeps what it
  // last showed.
  const bool useSecondary = _secondaryLevelSlider && _secondaryLevelSlider->IsActiveSelf();
  SetBar(useSecondary ? _secondaryLevelSlider : _levelSlider,
         ShareOf(static_cast<float>(ReputationHandler::GetReputation()), *next));
  UpdateProgressText(next);
}

void PlayerRankView::ForceRefreshAppareanceFromStartNextRank() {
  if (ReputationHandler::PlayerIsAtMaxLevel()) return SetCurrentPlayerLevelAndRank(0);
  const auto next = NextLevel();
  if (!next) return;
  SetCurrentPlayerLevelAndRank(0);
  AnimateBar(0, ReputationHandler::GetReputation(), _animationDelay, next);
}

void PlayerRankView::CancelAnimation() { Tween::CancelAll(this); }

void PlayerRankView::ExecuteRankUpIconAnimation() {
  if (_rankAnimator) _rankAnimator->SetEnabled(true);
}

// The text reads the live reputation, not the tween's value, so it already says 150/200 while the
// bar is still passing 120. A null row stands for "no next level" and gives the same label as the
// maximum level.
void PlayerRankView::UpdateProgressText(RowPtr<PlayerLevelEntry> playerLevelData) {
  if (!_innerLevelText) return;
  if (ReputationHandler::PlayerIsAtMaxLevel() || !playerLevelData) {
    _innerLevelText->SetText(Translate(Localization::Constants().MaxLevelLabel));
  } else {
    _innerLevelText->SetText(
        Format("{0}/{1}", ReputationHandler::GetReputation(), playerLevelData->levelreputationrequirement));
  }
}

// The row is dereferenced before UpdateProgressText can test it, so callers must pass one that
// exists.
void PlayerRankView::UpdateCurrentLevelProgress(float currentReputation, RowPtr<PlayerLevelEntry> playerLevelData) {
  const bool useSecondary = _secondaryLevelSlider && _secondaryLevelSlider->IsActiveInHierarchy();
  SetBar(useSecondary ? _secondaryLevelSlider : _levelSlider, ShareOf(currentReputation, *playerLevelData));
  UpdateProgressText(playerLevelData);
}

void PlayerRankView::GainLevelIfEarned() {
  // Copied by value, because saving may change the record in place and a reference would then
  // compare the new level with itself.
  const PlayerRankAndLevel before = *Profile().PlayerRankAndLevel;
  Profile().savePlayerRankAndLevel();
  const PlayerRankAndLevel& now = *Profile().PlayerRankAndLevel;
  if (now.Level == before.Level) return;
  // Comes before the rewards so that the raised LevelsToAnnounce is part of the profile they save.
  RequestRankUpPopUp(now.Rank > before.Rank, _inTallyScreen);
  MissionManager::Instance()->giveLevelUpRewards(now.Level);  // This saves the profile.
}

void PlayerRankView::RequestRankUpPopUp(bool rankedUP, bool fromTallyScreen) {
  auto model = std::make_shared<RankPopUpModel>();
  model->HasRankUp = rankedUP;
  // A copy, because the player may gain another level before this one is announced.
  model->CurrentPlayerRankAndLevel = std::make_shared<PlayerRankAndLevel>(*_currentPlayerRankAndLevel);
  model->CurrentReputation = _currentReputation;
  model->FromTallyScreen = fromTallyScreen;
  PlayerTopBarLogic::Instance()->playerRank->_queuedRankUpModels.push_back(model);
  // Goes down again only when the pop-up closes, so a level still waiting when the game ends can
  // be queued by the next run.
  AddToCounter(Profile().LevelsToAnnounce);
}

// Rebuilds models for the newest LevelsToAnnounce levels. At level 7 with 2 to announce, the
// differences 0 and 1 pass, so levels 6 and 7 are queued; with 0 nothing is. Call it before this
// run gains a level, because RequestRankUpPopUp raises the same counter and that level would be
// queued twice.
void PlayerRankView::QueueLevelsOfEarlierRun() {
  if (std::exchange(_hasQueuedLevelsOfEarlierRun, true)) return;
  for (const int level : Design().PlayerLevelDataMap.Keys()) {
    if (level > PlayerLevel() || PlayerLevel() - level >= Profile().LevelsToAnnounce) continue;
    auto model = std::make_shared<RankPopUpModel>();
    model->CurrentPlayerRankAndLevel = std::make_shared<PlayerRankAndLevel>(level);
    // Relies on ranks sorted by required level. With ranks starting at levels 1, 5 and 10, level 5
    // ends on the second rank with HasRankUp true; level 6 ends on the same rank with it false.
    for (const auto& rank : Design().PlayerRankDataMap.Values()) {
      if (rank->ranklevelrequirement > level) break;
      model->CurrentPlayerRankAndLevel->Rank = rank->rankid;
      model->HasRankUp = rank->ranklevelrequirement == level;
    }
    _queuedRankUpModels.push_back(model);
  }
}

// Shows the oldest model and drops it from the queue, one for each call, so several gained levels
// are announced in order.
bool PlayerRankView::CheckForQueuedRankUpPopUp() {
  if (_queuedRankUpModels.empty()) return false;
  PopUps().ShowPopUp(_queuedRankUpModels.front());
  _queuedRankUpModels.erase(_queuedRankUpModels.begin());
  return true;
}

bool PlayerRankView::NextLevelRaisesRank(const PlayerRankAndLevel& record) {
  return std::ranges::any_of(Design().PlayerRankDataMap.Values(), [&](const auto& rank) {
    return rank->ranklevelrequirement <= record.Level + 1 && rank->rankid > record.Rank;
  });
}

// Counts from the record being shown, which need not be the profile's, and is null when no row
// follows it.
RowPtr<PlayerLevelEntry> PlayerRankView::NextLevel() const {
  return Design().PlayerLevelDataMap.Get(_currentPlayerRankAndLevel->Level + 1);
}

void PlayerRankView::DrawFull() {
  SetBar(_levelSlider, 1);
  SetBar(_secondaryLevelSlider, 1);
  SetBar(_negativeSlider, 0);
  UpdateProgressText(nullptr);
}

// Starts from the reputation stored by InitializeBarValues and does not update it, so the snapshot
// has to be taken again before the next change is animated.
void PlayerRankView::AnimatedPlayerProgression(int newAmount, float delayPreScreen) {
  const auto next = NextLevel();
  if (!next) return;
  const int start = _currentReputation;
  const int end = SaturatingAdd(start, newAmount);
  const float startShare = ShareOf(static_cast<float>(start), *next);

  if (newAmount < 0) {
    ShowPart(_negativeSlider, true);
    // The negative bar stays at the old share while the other falls, which leaves the loss
    // visible. Going from 120 by -50 with 200 needed, it holds 0.6 while the animated bar drops to
    // 0.35.
    SetBar(_negativeSlider, startShare);
    SetBar(_levelSlider, startShare);
    AnimateBar(start, std::max(end, 0), delayPreScreen, next);
    return;
  }

  if (_secondaryLevelSlider) {
    SetBar(_secondaryLevelSlider, startShare);
    SetBar(_levelSlider, startShare);
  }
  // The bar stops at the requirement and leaves the rest to OnLevelReached: 150 plus 100 with 200
  // needed fills to 200 first, then starts again from zero.
  if (end >= next->levelreputationrequirement) {
    AnimateBar(start, next->levelreputationrequirement, delayPreScreen, next).OnComplete(this, [this] {
      OnLevelReached();
    });
  } else {
    // Switching the secondary bar on makes the tween move that one, while the main bar keeps
    // marking where the gain began.
    ShowPart(_secondaryLevelSlider, true);
    AnimateBar(start, ReputationHandler::GetReputation(), delayPreScreen, next).OnComplete(this, [this] {
      SetCurrentPlayerLevelAndRank(0);
    });
  }
  if (_smallRankAnimator) {
    _smallRankAnimator->SetActive(true);
    CallLater(_smallAnimationLenght, [this] { _smallRankAnimator->SetActive(false); });
  }
}

// By now the profile has usually raised the level, so the bar starts again towards the one after it.
void PlayerRankView::OnLevelReached() {
  SetCurrentPlayerLevelAndRank(0);
  if (const auto next = NextLevel()) {
    // If the secondary bar is the one being animated, the main bar still holds its share from
    // before the level was reached.
    SetBar(_levelSlider, 0);
    AnimateBar(0, ReputationHandler::GetReputation(), _animationDelay, next);
  }
}

Tween PlayerRankView::AnimateBar(int from, int to, float delay, RowPtr<PlayerLevelEntry> level) {
  // The row is captured by value, so the whole tween measures against the level it started with,
  // even if the record moves on meanwhile.
  const auto step = [this, level](float value) { UpdateCurrentLevelProgress(value, level); };
  return Tween::Value(this, static_cast<float>(from), static_cast<float>(to), animationLenght, step).SetDelay(delay);
}

}  // namespace game
