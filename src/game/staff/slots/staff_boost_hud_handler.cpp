/*
 * Turns a bonus given as a fraction into a whole percentage on a badge, and hides the badge when
 * there is no bonus.
 */
#include "game/staff/slots/staff_boost_hud_handler.h"

#include "engine/base/numbers.h"
#include "game/app_core/widgets/optional_parts.h"

namespace game {

void StaffBoostHUDHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _boostRewardValue, _boostRewardContainer);
  OPTIONAL_FIELDS(fields, _extraBoostHighlightContainer);
}

void StaffBoostHUDHandler::set(float rewardValue) {
  // Written as a negated comparison so that NaN hides the badge too, along with zero and negative
  // values. 0.15 shows as "15%".
  if (!(rewardValue > std::numeric_limits<float>::denorm_min())) return hide();
  _boostRewardContainer->SetActive(true);
  _boostRewardValue->SetText(fmt::format("{}%", RoundHalfEvenToInt(rewardValue * 100)));
}

void StaffBoostHUDHandler::hide() { _boostRewardContainer->SetActive(false); }

void StaffBoostHUDHandler::ShowExtraBoostHighlightContainer(bool state) {
  ShowPart(_extraBoostHighlightContainer, state);
}

}  // namespace game
