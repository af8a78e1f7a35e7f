/*
 * Each frame, shows the tool object whose name equals the selected tool's enum name and moves it
 * to the pointer, but only while the stage takes touches and the pointer is in the mistake area.
 */
#include "game/surgery/hud/tool_in_hand.h"

#include "engine/animation/animator.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/operation_hud_logic.h"

namespace game {

void ToolInHand::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _hud, _animator, _tools);
}

void ToolInHand::OnLateUpdate() {
  const Input& input = Slot<Input>();
  const Ref<OperationStage> stage = _hud->CurrentStage();
  // The stage may be null, so it is tested first; line order matters, as the tool is read from it
  // only when this holds.
  const bool isOverPatient = stage && stage->TakesTouches() && _hud->isInMistakeArea(input.PointerPosition());
  const std::string held = isOverPatient ? EnumName(stage->getCurrentSelectedTool()) : "";
  for (const Ref<Object>& tool : _tools) tool->SetActive(tool->name == held);
  // Off the patient, position and "Working" keep their last values.
  if (!isOverPatient) return;
  RectOf(object)->SetAnchoredPosition(_hud->ScreenToHud(input.PointerPosition()));
  _animator->SetBool("Working", input.TouchCount() > 0);
}

}  // namespace game
