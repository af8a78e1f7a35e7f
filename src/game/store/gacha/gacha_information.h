#pragma once

#include "game/prelude.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

// A staff member's picture with the badge of the rank.
class TooltipStaffPresenter : public Component {
 public:
  NAMED_MEMBER_ENUM(CustomStaffRank, GOLD_SMALL, GOLD_BIG, SILVER_SMALL, SILVER_BIG, NORMAL_SMALL, NORMAL_BIG, DIAMOND_SMALL, DIAMOND_BIG, NONE);

  void Describe(Fields& fields) override;
  // Throws for NONE.
  void Initialize(CustomStaffRank rank);

  Ref<Image> ImagePresenter;

 private:
  Ref<Object> _goldenRank;
  Ref<Object> _silverRank;
  Ref<Object> _normalRank;
};

}  // namespace game
