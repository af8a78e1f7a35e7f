#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/mission_enums.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

// One reward: its picture and its amount. The animator has the triggers "Restart" and "Claim".
class MissionRewardHelper : public Component {
 public:
  void Describe(Fields& fields) override;
  // A duration is given in minutes; `rawValue`, unless empty, stands in place of an amount.
  void showReward(PicturePtr rewardIconImage, int value, bool isTimeBasedReward = false, bool showBoostGradient = false, const std::string& rawValue = {}, MissionRewardType rewardType = MissionRewardType::None);
  void claimReward();

  Ref<Image> rewardIcon;
  Ref<Text> rewardText;
  Ref<Animator> animator;
  Ref<Component> boostGradient;

 private:
  MissionRewardType _rewardType = MissionRewardType::None;
};

}  // namespace game
