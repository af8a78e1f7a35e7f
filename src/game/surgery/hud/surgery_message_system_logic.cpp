/*
 * Runs a message through its entry, its showing time and its exit, with one routine at a time in
 * _messageRoutine. QueueMessage only fills a slot, which OnUpdate empties when the present message
 * may go; ShowMessage and CloseMessage act at once and cut off a change still under way. Show and
 * Close keep MessageIsDisplayed in step with the canvas, and the timers in OnUpdate depend on it.
 */
#include "game/surgery/hud/surgery_message_system_logic.h"

#include "engine/animation/animator.h"
#include "engine/graphics/camera.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"

namespace game {
namespace {

// A message may be replaced once it has shown for this long.
constexpr float kShortestShowing = 1.5f;

}  // namespace

void SurgeryMessageSystemLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _messageCanvas, _messageAnimator, _entryAnimationLength, _exitAnimationLength, _characterImage,
         _messageLabel, _operationHudCamera, _qteHudCamera, _loader);
}

void SurgeryMessageSystemLogic::OnCreate() { _messageCanvas->SetEnabled(false); }

void SurgeryMessageSystemLogic::OnUpdate() {
  // A pause stops both the showing time and the waiting message.
  if (_messageIsPaused) return;
  _currentMessageTimer += Time().delta;
  // A message whose time is 0 or less never expires; it stays until it is closed or replaced.
  const bool expired = _currentMessageTime > 0 && _currentMessageTimer >= _currentMessageTime;
  // Without the routine test, an expired message would restart its own exit on each frame and be
  // cut off by CancelRunningChange.
  if (MessageIsDisplayed && expired && !_messageRoutine.IsRunning()) CloseMessage();
  if (_nextMessage && (!MessageIsDisplayed || _currentMessageTimer > kShortestShowing)) {
    // The slot is emptied before the message starts, so the next frame doesn't start it again.
    ShowMessage(*std::exchange(_nextMessage, std::nullopt));
  }
}

void SurgeryMessageSystemLogic::ShowMessage(const std::string& id) {
  CancelRunningChange();
  _messageRoutine = StartRoutine(Show(id));
}

void SurgeryMessageSystemLogic::CloseMessage() {
  CancelRunningChange();
  _messageRoutine = StartRoutine(Close());
}

void SurgeryMessageSystemLogic::ForceCloseMessage() {
  // Left in place, the waiting message would appear as soon as this one had gone.
  _nextMessage.reset();
  CloseMessage();
}

void SurgeryMessageSystemLogic::changeCamera(bool isQte) {
  _messageCanvas->worldCamera = isQte ? _qteHudCamera : _operationHudCamera;
}

// Ends a half-done entry or exit with a hard cut. As the flag is cleared too, a Show that follows
// skips the exit animation, and a Close that follows only logs.
void SurgeryMessageSystemLogic::CancelRunningChange() {
  if (!_messageRoutine.IsRunning()) return;
  GameLog::LogWarning("System message is already processing data!! Cancelling current message!");
  _messageRoutine.Stop();
  _messageCanvas->SetEnabled(false);
  MessageIsDisplayed = false;
  _messageAnimator->SetTrigger("ForceIdle");
}

// The id is taken by value because the routine lives on after ShowMessage and its argument are
// gone.
Routine SurgeryMessageSystemLogic::Show(std::string id) {
  const auto row = Design().SurgeryMessageCommonDataMap.Get(id);
  if (!row) co_return GameLog::LogError("There's no data for message entry: " + id);
  _currentMessageTimer = 0;
  if (MessageIsDisplayed) co_await Close();

  if (row->charactericonabundle == AssetLoaderAsyncOperation::NULL_AB_NAME) {
    _loader->Init(row->charactericonname, row->charactericonabundle, true, AssetType::Picture);
    co_await WaitUntil([this] { return _loader->IsDone; });
    if (const auto picture = _loader->LoadedObject.As<Picture>()) {
      _characterImage->SetPicture(picture);
    } else {
      GameLog::LogError("Missing asset for surgery message!! " + row->charactericonname);
    }
  }
  _messageLabel->SetText(BriefSceneController::TranslateWithNames(row->messagedialogkey));
  _currentMessageTime = row->messageactivetime;
  // The clock starts again here so that the old message's exit and the loading don't use up the
  // new message's time.
  _currentMessageTimer = 0;
  _messageCanvas->SetEnabled(true);
  MessageIsDisplayed = true;
  _messageAnimator->SetTrigger("ShowMessage");
  co_await WaitSeconds(_entryAnimationLength);
}

Routine SurgeryMessageSystemLogic::Close() {
  if (!MessageIsDisplayed) co_return GameLog::Log("_messageIsDisplayed is false!!");
  _messageAnimator->SetTrigger("HideMessage");
  co_await WaitSeconds(_exitAnimationLength);
  _messageCanvas->SetEnabled(false);
  MessageIsDisplayed = false;
}

}  // namespace game
