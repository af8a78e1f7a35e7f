/*
 * Keeps the life and error counts of a surgery, shows the life on a label and reports changes
 * through the actions given to Init. Each change ends in RefreshLabel, which also runs the update
 * action.
 */
#include "game/surgery/hud/life_label_logic.h"

#include "engine/ui/text.h"
#include "game/app_core/util/constants.h"
#include "game/surgery/flow/brief_scene_controller.h"

namespace game {

void LifeLabelLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _textLabel, _lifeToReachWarningState);
  OPTIONAL_FIELDS(fields, _textLabelShadow);
}

void LifeLabelLogic::Init(const BriefSceneController& scene, Action updateAction, Action endAction,
                          Action lowLifeAction) {
  _updatLifeAction = updateAction;
  _endLifeAction = endAction;
  _lowLifeAction = lowLifeAction;
  _errors = 0;
  // Once the bonus has been added, another Init keeps the current life, though errors return to 0.
  if (!_hypotermicBonusApplied) _currentLife = scene.SurgeryLifePoints;
  RefreshLifePoints(scene);
  RefreshLabel();
}

void LifeLabelLogic::RefreshLifePoints(const BriefSceneController& scene) {
  if (!scene.IsHypothermicActive || _hypotermicBonusApplied) return;
  _currentLife += Constants::ADDITIONAL_LIFES_PER_HYPOTERMY;
  _hypotermicBonusApplied = true;
  RefreshLabel();
}

bool LifeLabelLogic::damageLife() {
  _currentLife = std::max(_currentLife - 1, 0);
  ++_errors;
  if (_currentLife == 0) {
    // Runs before the label is refreshed, so the action already reads 0 from getRemainingLife
    // while the text is still old.
    _endLifeAction();
  } else {
    CheckForLowife();
  }
  RefreshLabel();
  return _currentLife < 1;
}

// Neither clamps the value nor runs the end action, even at 0.
void LifeLabelLogic::forceCurrentLife(int life) {
  _currentLife = life;
  CheckForLowife();
  RefreshLabel();
}

void LifeLabelLogic::CheckForLowife() {
  // The swap empties the stored action before running it, so it can't fire twice.
  if (_currentLife <= _lifeToReachWarningState) std::exchange(_lowLifeAction, {})();
}

void LifeLabelLogic::RefreshLabel() {
  _textLabel->SetText(std::to_string(_currentLife));
  if (_textLabelShadow) _textLabelShadow->SetText(_textLabel->GetText());
  _updatLifeAction();
}

}  // namespace game
