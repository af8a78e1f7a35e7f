/*
 * Writes a time in seconds to a text and a bar, and passes on-time feedback to the feedback logic;
 * life and pausing come from the base class.
 */
#include "game/surgery/hud/operation_qte_hud_logic.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/hud/feedback_logic.h"

namespace game {

void OperationQteHudLogic::Describe(Fields& fields) {
  SurgeryHudBase::Describe(fields);
  FIELDS(fields, _surgeryTimerText);
  OPTIONAL_FIELDS(fields, _surgeryTimerTextShadow);
}

void OperationQteHudLogic::setTime(float seconds) {
  _surgeryTimerText->SetText(Constants::formatTime(TimeSpan::FromSeconds(seconds)));
  if (_surgeryTimerTextShadow) _surgeryTimerTextShadow->SetText(_surgeryTimerText->GetText());
  // InitLife must have run, as it sets the scene. With an operationTime of 60, 15 seconds fill a
  // quarter.
  _timeBar->fillAmount = InverseLerp(0, _sceneController->operationTime, seconds);
}

void OperationQteHudLogic::ShowOnTimeFeedback() { _feedbackLogic->ShowOnTimeFeedback(); }

}  // namespace game
