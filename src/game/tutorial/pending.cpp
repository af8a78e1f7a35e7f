// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"
#include "game/tutorial/steps/vod_odo_chained_behaviour.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"

namespace game {

bool VodOdoManager::RequestVodOdoDisplay(VodOdoID id, const std::string& entryMission, Action onCloseAction,
                                         Action onOpenAction, std::any customData, bool checkCompleted) {
  Pending("VodOdoManager::RequestVodOdoDisplay");
  return false;
}

bool VodOdoManager::RequestVodOdoDisplayUntilShown(VodOdoID id) {
  Pending("VodOdoManager::RequestVodOdoDisplayUntilShown");
  return false;
}

void VodOdoManager::RequestVodOdoRefresh() { Pending("VodOdoManager::RequestVodOdoRefresh"); }

bool VodOdoManager::CanExecuteVodOdo(VodOdoID id, const std::string& entryMission, RowPtr<VodOdoDataEntry> vodOdoData,
                                     bool checkCompleted) {
  Pending("VodOdoManager::CanExecuteVodOdo");
  return false;
}

void VodOdoManager::DisplayVodOdo(RowPtr<VodOdoDataEntry> row, Action onCloseAction, Action onOpenAction,
                                  std::any customData, bool doNotSetSeenFlag) {
  Pending("VodOdoManager::DisplayVodOdo");
}

void VodOdoSceneController::RequestVododoClose() { Pending("VodOdoSceneController::RequestVododoClose"); }

void VodOdoElement::OnInteraction() { Pending("VodOdoElement::OnInteraction"); }

void HighlightManager::Init() { Pending("HighlightManager::Init"); }

void HighlightManager::RequestHighlightSequence(const std::string& missionID, int initialIndex) {
  Pending("HighlightManager::RequestHighlightSequence");
}

void HighlightManager::RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex) {
  Pending("HighlightManager::RequestHighlightSequence");
}

void HighlightManager::RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex) {
  Pending("HighlightManager::RequestHighlightSequence");
}

void HighlightManager::RequestHighlightInteraction(const std::string& highlightID) {
  Pending("HighlightManager::RequestHighlightInteraction");
}

void HighlightManager::RequestHighlightRefresh() { Pending("HighlightManager::RequestHighlightRefresh"); }

void ButtonHighlightController::Initialize(const std::string& specialTargetID) {
  Pending("ButtonHighlightController::Initialize");
}

void ButtonHighlightController::RequestHighlightInteraction() {
  Pending("ButtonHighlightController::RequestHighlightInteraction");
}

void ButtonHighlightController::RequestHighlightNoStep() {
  Pending("ButtonHighlightController::RequestHighlightNoStep");
}

void ButtonHighlightController::DisableHighlightNoStep() {
  Pending("ButtonHighlightController::DisableHighlightNoStep");
}

void ButtonHighlightController::ToggleHighlight(bool val) { Pending("ButtonHighlightController::ToggleHighlight"); }

void GodVoiceControlerLogic::Init(Ref<HospitalMainViewController> controller) {
  Pending("GodVoiceControlerLogic::Init");
}

void GodVoiceControlerLogic::addGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& godVoices) {
  Pending("GodVoiceControlerLogic::addGodVoices");
}

void GodVoiceControlerLogic::removeGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& godVoices) {
  Pending("GodVoiceControlerLogic::removeGodVoices");
}

void GodVoiceControlerLogic::resetGodVoices() { Pending("GodVoiceControlerLogic::resetGodVoices"); }

void GodVoiceControlerLogic::onHospitalFocus() { Pending("GodVoiceControlerLogic::onHospitalFocus"); }

void GodVoiceControlerLogic::showGodVoices(bool show) { Pending("GodVoiceControlerLogic::showGodVoices"); }

void GodVoiceControlerLogic::checkForceChange(ForceCloseCondition condition) {
  Pending("GodVoiceControlerLogic::checkForceChange");
}

bool TutorialManager::RequestTutorialOnScreenLoad(TutorialId screenEnum) {
  Pending("TutorialManager::RequestTutorialOnScreenLoad");
  return false;
}

void TutorialManager::RequestLatestRequestedTutorial() { Pending("TutorialManager::RequestLatestRequestedTutorial"); }

void ElementsToDeactivateByMainThread::TryToDeactivate() {
  Pending("ElementsToDeactivateByMainThread::TryToDeactivate");
}

void VodOdoChainedBehaviour::ShowVododoChain(Action onAllChainFinished, Action onEachClose,
                                             std::function<std::any()> customDataGetter) {
  Pending("VodOdoChainedBehaviour::ShowVododoChain");
}

}  // namespace game
