/*
 * Draws a slot for one level, where the state decides the check mark, the highlight and the
 * fading. Init writes the label and the state before it hands the level's row to OnInit, which the
 * surgery slot uses to add a name and a picture. StartAnimation depends on the state stored by
 * then.
 */
#include "game/meta_screens/rank/rank_up_slots.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/widgets.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/store/data_manager.h"

namespace game {

void RankUpSlot::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _checkReference, _levelLabel, _animator, _canvasGroup, _notClaimedAlpha, _selected);
}

void RankUpSlot::Init(RankUpState rankUpState, int level) {
  SetLevelText(level);
  SetState(rankUpState);
}

void RankUpSlot::Init(RankUpState rankUpState, const PlayerLevelEntry& levelData) {
  Init(rankUpState, levelData.level);
  OnInit(levelData);
}

void RankUpSlot::SetLevelText(int level) {
  // Falls back to an English pattern when the translation is missing, so level 7 reads "Level 7".
  _levelLabel->SetText(Format(TryTranslate(levelText).value_or("Level {0}"), level));
}

void RankUpSlot::SetState(RankUpState rankUpState) {
  using enum RankUpState;
  _rankUpState = rankUpState;
  // A slot in the Claiming state starts without its check mark, which StartAnimation reveals.
  _checkReference->SetActive(rankUpState == Claimed);
  if (rankUpState == NotClaimed || rankUpState == NextToBeClaimed) _canvasGroup->alpha = _notClaimedAlpha;
  _selected->SetActive(rankUpState == Claiming || rankUpState == NextToBeClaimed);
}

void RankUpSlot::StartAnimation() {
  if (_rankUpState != RankUpState::Claiming) return;
  _checkReference->SetActive(true);
  _animator->SetEnabled(true);
}

void RankUpSurgerySlot::Describe(Fields& fields) {
  RankUpSlot::Describe(fields);
  FIELDS(fields, _operationIcon, _operationName);
}

void RankUpSurgerySlot::OnInit(const PlayerLevelEntry& levelData) {
  const auto surgery = Design().PlayerLevelSurgeriesDataMap.Get(levelData.surgeryunlocked);
  // A level whose surgery has no row keeps the icon and name it already had.
  if (!surgery) return;
  _operationName->SetTerm(surgery->titlekey);
  LoadPicture(_operationIcon, surgery->imagepath, surgery->imagebundle);
}

}  // namespace game
