#pragma once

#include "game/surgery/actions/operation_action_base.h"

namespace engine {
class Animator;
class Camera;
}  // namespace engine

namespace game {

class NewTrayController;

// Runs the tool actions of one block, one after another.
class OperationActionController : public Component {
 public:
  struct OpActionsConfig {
    void Describe(Fields& fields) { FIELDS(fields, opActionConfig, endAnimation, startMessage, endMessage); }

    Ref<OperationActionBase> opActionConfig;
    std::string endAnimation;
    std::string startMessage;
    std::string endMessage;
  };

  void Describe(Fields& fields) override;

  void registerStage(Ref<OperationStage> stage) { _operationstage = stage; }
  void AwakeActions();
  void onPress(Vec2 fingerPos);
  void onPressing(Vec2 fingerPos);
  void onRelease();
  SpecialMessages getMistakeMessage();
  SpecialMessages getWrongToolMessage();
  SpecialMessages getCorrectToolMessage(OperationToolEntries buttonType);
  // Called by the running action when it is complete.
  void endOpAction();
  void onEndQte() { PlayEndAnimation(); }

  // A copy of the tray under `parent`, switched off. Null, with an error logged, if the block has no tray.
  Ref<NewTrayController> InstantiateTray(Ref<Object> parent) const;
  // None between two actions.
  Ref<OperationActionBase> RunningAction() const { return _currentOpActionsConfig; }

  Ref<Camera> mainCamera;
  Ref<Animator> animator;
  std::string startAnimation;
  std::vector<OpActionsConfig> operationActionsConfig;
  // The tray that the pick actions copy.
  Ref<NewTrayController> trayController;

 protected:
  void OnStart() override;
  void OnLateUpdate() override;

 private:
  enum class Fade { None, In, Out };

  void startOpAction(size_t index);
  void PlayEndAnimation();
  Routine PlayAnimation(std::string state, Fade fade, Action onEnd);

  size_t _currentOpAction = 0;
  Ref<OperationActionBase> _currentOpActionsConfig;
  Ref<OperationStage> _operationstage;
};

}  // namespace game
