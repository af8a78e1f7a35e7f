#pragma once

#include "engine/graphics/picture.h"
#include "engine/scene/template.h"
#include "game/content_data/rows/remote_config_rows.h"

namespace engine {
class Image;
class RectTransform;
class Text;
}  // namespace engine

namespace game {

struct RewardIconsMap {
  // The picture that the reward names, or else that of its type.
  static PicturePtr Get(const SpinReward& reward);
};

// One reward of a symbol.
class SpinReelSymbolRewardSlot : public Component {
 public:
  static std::string AmountText(const SpinReward& reward);
  static bool IsCountable(MissionRewardType type);

  void Describe(Fields& fields) override;
  void Setup(const SpinReward& reward);

 private:
  Ref<Image> _icon;
  Ref<Text> _text;
};

// One set of rewards on the reel.
class SpinReelSymbol : public Component {
 public:
  void Describe(Fields& fields) override;
  void Setup(const RewardSet& set);

  Ref<Object> Container;

 private:
  Template _rewardPrefab;
};

// An endless upright strip of symbols. Offsets and speeds are in symbols; at offset n, set n is in the middle.
class SpinReel : public Component {
 public:
  void Describe(Fields& fields) override;
  void Setup(const SpinRewardsPreset& preset, const std::optional<SpinAnimationConfig>& animation);
  void StartSpin();
  // Names the set to stop on, unless one is known already.
  void CompleteSpin(int rewardIndex);
  // The rewards of the symbol nearest the middle.
  Ref<Object> CenterRewardGroup() const;

  Event<> onSpinBegin, onSpinEnd;

 private:
  void SetOffset(float offset);
  void Tick();
  void SetBlur(float speedFraction);
  Routine Spin();
  Routine Simulate(float speed, float acceleration, float duration);
  Routine Jerk(float duration, float distance);
  Routine RunTo(float offset);
  int Count() const { return static_cast<int>(_differentSymbolsCount); }

  Ref<RectTransform> _window;
  Ref<RectTransform> _container;
  Template _symbolPrefab;
  float _symbolSize = 100;

  SpinAnimationConfig _animationConfig;
  std::vector<Ref<SpinReelSymbol>> _symbols;
  size_t _differentSymbolsCount = 0;
  // How many symbols lie below the one that offset 0 puts in the middle.
  int _leadingSymbols = 0;
  float _offset = 0;
  std::optional<int> _targetRewardIndex;
  bool _spinInProgress = false;
  float _lastSpinTickSfxTime = 0;
  float _spinTickSfxInterval = 0.1f;
};

}  // namespace game
