#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Camera;
class Canvas;
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;

// Shows what the team says, one message at a time. Only the newest waiting message is kept.
class SurgeryMessageSystemLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void QueueMessage(const std::string& messageIdEntry) { _nextMessage = messageIdEntry; }
  void ShowMessage(const std::string& id);
  void CloseMessage();
  // Also drops the waiting message.
  void ForceCloseMessage();
  void PauseMessage() { _messageIsPaused = true; }
  void ResumeMessage() { _messageIsPaused = false; }
  // Messages show with the HUD whose camera this chooses.
  void changeCamera(bool isQte);

  bool MessageIsDisplayed = false;

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void CancelRunningChange();
  Routine Show(std::string id);
  Routine Close();

  Ref<Canvas> _messageCanvas;
  Ref<Animator> _messageAnimator;
  float _entryAnimationLength = 0.3f;
  float _exitAnimationLength = 0.2f;
  Ref<Image> _characterImage;
  Ref<Text> _messageLabel;
  Ref<Camera> _operationHudCamera;
  Ref<Camera> _qteHudCamera;
  Ref<AssetLoaderAsyncOperation> _loader;

  float _currentMessageTime = 0;
  float _currentMessageTimer = 0;
  RoutineHandle _messageRoutine;
  std::optional<std::string> _nextMessage;
  bool _messageIsPaused = false;
};

}  // namespace game
