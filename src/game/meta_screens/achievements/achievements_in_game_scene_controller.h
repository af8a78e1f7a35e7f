/*
 * Declares the achievement list screen, its item component and the configuration that maps a state
 * to colours and a rank to a background. The scene owns the order of the list and the pause after
 * a claim, while each item draws itself and performs its own claim. They are joined by an event
 * carrying the achievement id, which the scene uses to find the item again.
 */
#pragma once

#include "engine/graphics/picture.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/achievement_rows.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/player_records.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class MissionRewardHelper;

// The colours of an achievement in each state.
struct AchievementInGameColorsConfig {
  // The colours for one state; a state should appear once, as the lookup stops at the first match.
  struct ColorConfig {
    void Describe(Fields& fields) { FIELDS(fields, state, borderColor, titleColor, descriptionColor); }

    AchievementState state{};
    Color borderColor;
    Color titleColor;
    Color descriptionColor;
  };

  void Describe(Fields& fields) { FIELDS(fields, colorsPerState); }
  // Null for a state without an entry.
  const ColorConfig* GetIconConfig(AchievementState state) const;
  const ColorConfig* GetIconConfig(std::string_view stateName) const;

  // Searched in order at each lookup, so the order matters only for duplicates.
  std::vector<ColorConfig> colorsPerState;
};

// The picture behind the icon, by rank.
using AchievementInGameRankConfig = OrderedMap<AchievementRank, PicturePtr>;

// One achievement in the list.
class AchievementInGameItemController : public Component {
 public:
  void Describe(Fields& fields) override;
  // The event is raised with the achievement id after a successful claim, not at every tap.
  void Init(RowPtr<AchievementsInGameEntry> achievementData, Event<const std::string&> onClaimed,
            int rewardIconAlternativeAssetIndex);
  void UpdateVisualState(bool shouldRecalculateState);
  void OnAchievementTap();

  // Set by Init and dereferenced without a check by the other methods.
  RowPtr<AchievementsInGameEntry> AchievementData;

 private:
  void SetupAchievementIcon();
  void ShowReward();

  Ref<Text> _achievementTitle;
  Ref<Text> _achievementDescription;
  Ref<Image> _backgroundTitleImage;
  Ref<Image> _backgroundDescriptionImage;
  Ref<Image> _backgroundBorderImage;
  AchievementInGameColorsConfig _colorsConfig;
  Ref<MissionRewardHelper> rewardHelper;
  Ref<Button> _claimButton;
  Ref<Image> _achievementIcon;
  // Icons that depend on the reward type alone; a type missing here gets its picture from the
  // particular reward.
  OrderedMap<MissionRewardType, PicturePtr> _defaultRewardIcons;
  Ref<Image> _achievementIconBackground;
  AchievementInGameRankConfig _rankConfig;
  Ref<Slider> _achievementProgressSlider;
  Ref<Text> _achievementProgressText;
  // Shown in every state but claimed, so together with the ready group when a reward waits.
  std::vector<Ref<Object>> _unclaimedCanvases;
  std::vector<Ref<Object>> _readyToClaimCanvases;
  std::vector<Ref<Object>> _claimedCanvases;

  Event<const std::string&> _onClaimedAction;
  // Handed on to the reward picture lookup when the type has no default icon.
  int _rewardIconAlternativeAssetIndex = -1;
};

// The list of achievements: those to claim, then the running ones by progress, then the claimed ones.
class AchievementsInGameSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  // Returns at once; the refresh happens later in a routine.
  void OnAchievementClaimed(const std::string& achievementId);

 private:
  void AddItem(const RowPtr<AchievementsInGameEntry>& row, int rewardIconAlternativeAssetIndex);
  void SortDisplayedList();
  Routine ClaimAnimationThenRefresh(std::string achievementId);
  void SetInteractive(bool interactive);
  void OnDestroy() override;

  // Optional. Besides blocking the screen, its interactable flag records whether a claim is in
  // progress.
  Ref<CanvasGroup> _mainCanvasGroup;
  Ref<Object> _achievementsListContainer;
  Template _achievementItemPrefab;
  // Seconds between a claim and the refresh, during which input is off; it has to be long enough
  // for the reward animation to be seen before the item is redrawn.
  float _rewardAnimWaitTime = 1.18f;
  int _rewardIconAlternativeAssetIndex = -1;
  // Items by achievement id. Its order decides between running achievements with equal progress.
  OrderedMap<std::string, Ref<AchievementInGameItemController>> _achievementItemInstances;
};

}  // namespace game
