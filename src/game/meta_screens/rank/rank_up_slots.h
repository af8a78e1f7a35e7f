#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Animator;
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace game {

// One level on a track of levels.
class RankUpSlot : public Component {
 public:
  NAMED_MEMBER_ENUM(RankUpState, Claimed, Claiming, NotClaimed, NextToBeClaimed);
  static constexpr const char* levelText = "NextRankUp/Next_Level";

  void Describe(Fields& fields) override;
  void Init(RankUpState rankUpState, int level);
  void Init(RankUpState rankUpState, const PlayerLevelEntry& levelData);
  void SetLevelText(int level);
  void SetState(RankUpState rankUpState);
  void StartAnimation();

 private:
  virtual void OnInit(const PlayerLevelEntry& /*levelData*/) {}

  Ref<Object> _checkReference;
  Ref<Text> _levelLabel;
  Ref<Animator> _animator;
  Ref<CanvasGroup> _canvasGroup;
  float _notClaimedAlpha = 0.5f;
  Ref<Object> _selected;
  RankUpState _rankUpState = RankUpState::Claimed;
};

// A level that only pays rewards.
class RankUpRewardSlot : public RankUpSlot {};

// A level that unlocks a surgery.
class RankUpSurgerySlot : public RankUpSlot {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnInit(const PlayerLevelEntry& levelData) override;

  Ref<Image> _operationIcon;
  Ref<Text> _operationName;
};

}  // namespace game
