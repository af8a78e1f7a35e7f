#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}

namespace game {

class BriefSceneController;

// Counts the patient's life and the surgeon's errors.
class LifeLabelLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  // `lowLifeAction` runs at most once.
  void Init(const BriefSceneController& scene, Action updateAction, Action endAction, Action lowLifeAction);
  // Adds the bonus of hypothermia, once per surgery.
  void RefreshLifePoints(const BriefSceneController& scene);
  // Answers whether life ran out.
  bool damageLife();
  void forceCurrentLife(int life);
  void forceErrorCount(int errors) { _errors = errors; }
  void increaseErrorCount() { ++_errors; }
  void CheckForLowife();
  int getRemainingLife() const { return _currentLife; }
  int getErrors() const { return _errors; }

 private:
  void RefreshLabel();

  Ref<Text> _textLabel;
  Ref<Text> _textLabelShadow;
  int _lifeToReachWarningState = 1;
  Action _updatLifeAction;
  Action _endLifeAction;
  Action _lowLifeAction;
  int _currentLife = 0;
  int _errors = 0;
  bool _hypotermicBonusApplied = false;
};

}  // namespace game
