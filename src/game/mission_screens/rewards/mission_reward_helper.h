#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/vfx/vfx_id.h"

namespace game {

// Shows one reward, and plays its claim. The template is "MissionRewardItem".
class MissionRewardHelper : public Component {
 public:
  using List = std::vector<Ref<MissionRewardHelper>>;

  // Shows a design row's reward columns in the first items, and hides the rest. Cash is raised by `cashBonusFactor`.
  static void ShowRewards(const List& items, const std::vector<std::string>& types,
                          const std::vector<std::string>& amounts, float cashBonusFactor);
  // The same for a disaster, whose rewards show no durations and no boost.
  static void ShowPlainRewards(const List& items, const std::vector<std::string>& types,
                               const std::vector<std::string>& amounts);
  // Claims the items that are shown, one after another, with all input off; afterwards only gestures are. If the
  // routine is stopped, input comes back on.
  static Routine ClaimAll(List items, float secondsEach, float secondsAfter);
  // Sends the currency's effect from the target to the top bar.
  static void PlayUiVfx(Ref<Object> targetTransform, AttractorType uiAttractorType, bool singleInstance);

  void Describe(Fields& fields) override;
  // A time-based value is in minutes; `rawValue`, if not empty, is shown in place of the value.
  void showReward(PicturePtr rewardIconImage, int value, bool isTimeBasedReward, bool showBoostGradient,
                  const std::string& rawValue, MissionRewardType rewardType);
  void showReward(PicturePtr rewardIconImage, int minValue, int maxValue);
  void claimReward();

 private:
  Ref<Image> rewardIcon;
  Ref<Text> rewardText;
  Ref<Animator> animator;
  Ref<TextGradient> boostGradient;
  MissionRewardType _rewardType = MissionRewardType::Max;
};

}  // namespace game
