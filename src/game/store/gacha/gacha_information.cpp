#include "game/store/gacha/gacha_information.h"

#include "engine/ui/widgets.h"

namespace game {

void TooltipStaffPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("_imagePresenter", ImagePresenter);
  FIELDS(fields, _goldenRank, _silverRank, _normalRank);
}

void TooltipStaffPresenter::Initialize(CustomStaffRank rank) {
  using enum CustomStaffRank;
  _goldenRank->SetActive(rank == GOLD_SMALL || rank == GOLD_BIG);
  _silverRank->SetActive(rank == SILVER_SMALL || rank == SILVER_BIG);
  _normalRank->SetActive(rank == NORMAL_SMALL || rank == NORMAL_BIG);
  if (rank >= NONE) throw std::out_of_range("rank");
}

}  // namespace game
