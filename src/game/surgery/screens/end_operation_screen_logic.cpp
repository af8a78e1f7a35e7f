/*
 * Shows the result banner after an operation part and then hands control back to the scene
 * controller. A delayed call and the continue button both lead to Continue, and whichever comes
 * first closes the banner.
 */
#include "game/surgery/screens/end_operation_screen_logic.h"

#include "engine/ui/widgets.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"

namespace game {

void EndOperationScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, endOperationScreenCanvas, EndOperationScreenGO, operationTitle, _screenTitle, _screenTitleReward,
         _nextScreenDelay);
  METHODS(fields, OnContinueButton);
}

void EndOperationScreenLogic::Init(Ref<BriefSceneController> controller) {
  ToggleScreen(false);
  _sceneController = controller;
}

void EndOperationScreenLogic::ToggleScreen(bool on) {
  endOperationScreenCanvas->SetEnabled(on);
  EndOperationScreenGO->SetActive(on);
  if (on) _screenTitle->SetText(BriefSceneController::TranslateWithNames(_screenTitleReward));
}

void EndOperationScreenLogic::ShowEndOperationScreen(const OperationsMainDataEntry& operationData, bool playerWon,
                                                     bool wasSurgeryCompleted) {
  operationTitle->SetTerm(operationData.brieftitle);
  _playerWon = playerWon;
  // The music changes only for a completed surgery that has a clip for its result. Otherwise the
  // current music plays on.
  const AudioClipPtr& music = playerWon ? _sceneController->FinishedSurgeryMusic : _sceneController->FailedSurgeryMusic;
  if (wasSurgeryCompleted && music) {
    AudioManager::Instance()->StopCurrentMusic(false);
    AudioManager::Instance()->PlayMusic(music, false, true, false);
  }
  ToggleScreen(true);
  CallLater(_nextScreenDelay, [this] { Continue(); });
}

// The strings are taken by value because the routine outlives the call, and references to the
// caller's temporaries would dangle.
Routine EndOperationScreenLogic::SetOpImage(Ref<AssetLoaderAsyncOperation> loader, Ref<Image> image, std::string path,
                                            std::string bundle) {
  co_await loader->DoLoadAssetIntoImage(image, path, bundle);
}

void EndOperationScreenLogic::OnContinueButton() {
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  Continue();
  AnalyticsManager::UIElementClicked(_playerWon ? "SUCC_001" : "FAIL_001");
}

void EndOperationScreenLogic::Continue() {
  // Lets only the first of the button and the timer finish the part. A second call would finish it
  // twice.
  if (!IsShown()) return;
  // A tap after 1 second leaves 2 of the default 3 on the timer. If it were not cancelled, it
  // could close the next banner early.
  CancelDelayedCalls();
  ToggleScreen(false);
  _sceneController->finishOperationPart(false);
}

}  // namespace game
