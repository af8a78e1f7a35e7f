/*
 * Builds one part of a surgery from its data, then steps through the resulting stages, one active
 * at a time. loadOpblocksRoutine must have filled operationBlocks before Init shows the first, and
 * finishOperationBlock then moves to the next or opens the end screen. A quick-time event runs as
 * a chain: AnnounceQte, a fade to black, the event's elements one after another, then a fade back
 * to the same stage. The two HUDs swap places under the black screen and pass the patient's life
 * between them. InQteAlert and IsPlayingQte mark the alert and the elements.
 */
#include "game/surgery/flow/surgery_controller.h"

#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/operation_qte_hud_logic.h"
#include "game/surgery/hud/surgery_message_system_logic.h"
#include "game/surgery/qte/qte_block.h"

namespace game {
namespace {

// A list shorter than the operation's blocks is logged and gives None, so the block is still
// played. The log counts blocks from 1.
SurgeryController::MoveType MoveTypeAt(const std::vector<std::string>& names, size_t index) {
  if (index < names.size()) return Constants::ParseEnum<SurgeryController::MoveType>(names[index]);
  GameLog::LogErrorFormat("The operation has no camera type for its block {0}", index + 1);
  return SurgeryController::MoveType::None;
}

}  // namespace

// Loading

RowPtr<QteDataEntry> SurgeryController::QteOf(const OperationsOpblocksDataEntry& block) {
  return block.qteid == "None" ? nullptr : Design().QteDataMap.Get(block.qteid);
}

// One loader serves blocks and event elements alike, so each load is awaited before the next Init.
// A block that fails is logged and skipped: it adds nothing to parTime, while operationTime
// remains that of the whole operation.
Routine SurgeryController::loadOpblocksRoutine(RowPtr<OperationsMainDataEntry> operationData,
                                               Ref<BriefSceneController> scene) {
  _sceneController = scene;
  _loader = object->AddComponent<AssetLoaderAsyncOperation>();
  operationTime = static_cast<float>(operationData->time);
  parTime = 0;
  for (size_t i = 0; i < operationData->opblocks.size(); ++i) {
    const auto row = Design().OperationsOpblocksDataMap.Get(operationData->opblocks[i]);
    if (!row) {
      GameLog::LogError("opblock Id not found: " + operationData->opblocks[i]);
      continue;
    }
    if (const auto qte = QteOf(*row)) co_await loadQteRoutine(qte);

    GameLog::Log("Loading opblockData " + row->assetname + " from AB " + row->assetbundlename);
    _loader->Init(row->assetname, row->assetbundlename, true, AssetType::Template);
    co_await WaitUntil([this] { return _loader->IsDone; });
    const Ref<Object> block = InstantiateLoaded(object);
    const Ref<OperationStage> stage = block ? block->GetComponent<OperationStage>() : nullptr;
    if (!stage) {
      GameLog::LogError("Operation prefab " + row->assetname + " doesn't have OperationStage script");
      continue;
    }
    block->SetWorldPosition(Vec3(0));
    stage->stageData = row;
    // The camera types are looked up by the position in the data, not in operationBlocks. If the
    // second of three blocks was skipped, the third becomes operationBlocks[1] but still takes
    // entry 2 of both lists.
    operationBlocks.push_back(
        {stage, MoveTypeAt(operationData->entercameratype, i), MoveTypeAt(operationData->exitcameratype, i)});
    parTime += static_cast<float>(row->partime);
  }
  // Set even if blocks were skipped, so it promises that loading has ended, not that there is
  // something to play.
  loaded = true;
}

Routine SurgeryController::loadQteRoutine(RowPtr<QteDataEntry> qte) {
  for (const std::string& id : qte->qteelements) {
    const auto element = Design().QteElementsDataMap.Get(id);
    // Blocks are kept by element id, so an element that several events share is loaded once and
    // reused.
    if (!element || _qteBlocks.Contains(id)) continue;
    GameLog::Log("Loading Qte block " + element->assetname + " from AB " + element->assetbundlename);
    _loader->Init(element->assetname, element->assetbundlename, true, AssetType::Template);
    co_await WaitUntil([this] { return _loader->IsDone; });
    if (const Ref<Object> block = InstantiateLoaded(_sceneController->QteContainer)) {
      _qteBlocks.Set(id, block->GetComponent<QteBlock>());
    }
  }
}

Ref<Object> SurgeryController::InstantiateLoaded(Ref<Object> parent) const {
  const auto source = _loader->LoadedObject.As<Template>();
  return source ? InstantiateInactive(*source, parent) : nullptr;
}

// Blocks

void SurgeryController::Init(Ref<BriefSceneController> scene) {
  _sceneController = scene;
  HudLogic = scene->HudLogic;
  QteHudLogic = scene->QteHud;
  _currentOperationBlock = 0;
  surgeryActions = 0;
  _sumToolEfficiency = 0;
  _sumToolEfficiencyAmmount = 0;
  IsPlayingQte = InQteAlert = false;
  // showOperationBlock indexes the list without a check, so an empty one must stop here.
  if (operationBlocks.empty()) return GameLog::LogError(object->name + " has no block to play");
  showOperationBlock(0);
}

void SurgeryController::showOperationBlock(size_t index) {
  const OperationBlock& block = operationBlocks[index];
  CurrentOperationStage = block.operationStage;
  // The stage gets its controller before it is enabled and started, so that it can already reach
  // it in both steps.
  CurrentOperationStage->registerController(this);
  CurrentOperationStage->SetActive(true);
  CurrentOperationStage->setInitData(block.enterCameraType, block.exitCameraType, stitchLine);
}

void SurgeryController::finishOperationBlock() {
  ++_currentOperationBlock;
  HudLogic->CleanSelectedButtons();
  // Set directly rather than through changedTool, which would touch the effects of the finished
  // stage. With the tool back at MAX, picking the same tool in the next block counts as a change
  // again.
  _currentTool = OperationToolEntries::MAX;
  if (_currentOperationBlock < operationBlocks.size()) {
    CurrentOperationStage->SetActive(false);
    showOperationBlock(_currentOperationBlock);
    return;
  }
  _sceneController->ShowEndOperationScreen();
  MissionManager::Instance()->SetCurrentMissionsDragToolsUsage();
  MissionManager::Instance()->SetCurrentMissionsToolsUsage();
}

void SurgeryController::changedTool(OperationToolEntries tool) {
  if (_currentTool == tool) return;
  _currentTool = tool;
  // The stage must still report the old tool's effect here; once SetVfxForCurrentTool has run, the
  // effect to stop could no longer be asked for.
  VFXManager::Instance()->StopVFX(CurrentOperationStage->GetVFXForCurrentTool());
  CurrentOperationStage->SetVfxForCurrentTool();
}

float SurgeryController::getToolsEfficiency() const {
  // Reports of 0.5 and 1 give 1.5 / 2 = 0.75. The check avoids dividing by zero.
  return _sumToolEfficiencyAmmount == 0 ? 0 : _sumToolEfficiency / static_cast<float>(_sumToolEfficiencyAmmount);
}

void SurgeryController::addToolEfficiency(float value) {
  _sumToolEfficiency += value;
  ++_sumToolEfficiencyAmmount;
}

Ref<Camera> SurgeryController::getOperationCamera() const { return _sceneController->operationCamera; }

Ref<Camera> SurgeryController::getLinesCamera() const { return _sceneController->linesCamera; }

void SurgeryController::showMessage(const std::string& id) { HudLogic->showMessage(id); }

// Music

void SurgeryController::StartMusic(const OperationStage& stage) {
  const auto audio = AudioManager::Instance();
  // Warning music that is already playing is left alone, but the stage's ambience and snapshot are
  // applied all the same.
  if (!_sceneController->IsPlayingWarningMusic && stage.stageMusic) audio->PlayMusic(stage.stageMusic, true);
  if (stage.stageAmbienceMusic) {
    audio->PlayMusic(stage.stageAmbienceMusic, true, true, false);
  } else {
    audio->StopCurrentAmbience();
  }
  audio->TransitionToSnapshot(stage.stageSnapshot, 0.5f);
}

void SurgeryController::StartNextStageMusic() {
  // Looks one block ahead without moving on, so it has to run before finishOperationBlock raises
  // the index; afterwards it would pick the block after next. On the last block it does nothing.
  if (!isEndOperationBlock()) StartMusic(*operationBlocks[_currentOperationBlock + 1].operationStage);
}

bool SurgeryController::TryReplayWarningMusic() { return _sceneController->TryReplayWarningMusic(); }

// Quick-time events. Their routines run here, since the stage is hidden meanwhile.

bool SurgeryController::IsHalted() const { return _sceneController->IsPaused || _sceneController->inEndScreens(); }

// The current block must have an event, since AnnounceQte reads the row without checking for null.
void SurgeryController::startOpblockQte() { StartRoutine(AnnounceQte(QteOf(*CurrentOperationStage->stageData))); }

Routine SurgeryController::AnnounceQte(RowPtr<QteDataEntry> qte) {
  _activeQteConfig.clear();
  for (const std::string& id : qte->qteelements) {
    // Elements without a loaded block are left out. If none remain, the event still fades to black
    // and StartActiveQteBlock returns straight to the operation.
    if (const Ref<QteBlock> block = _qteBlocks.Get(id)) _activeQteConfig.push_back(block);
  }
  _activeQteStep = 0;
  co_await WaitWhile([this] { return IsHalted(); });

  HudLogic->showMessage(qte->startmessage);
  HudLogic->showQteAlert();
  HudLogic->PauseTimer(true);
  const auto audio = AudioManager::Instance();
  audio->PlaySFX(AudioEventsType::QteAlert);
  audio->StopCurrentMusic(false);
  if (_sceneController->QteMusic) audio->PlayMusic(_sceneController->QteMusic, false, true, true);
  co_await startQteAndFade();
}

Routine SurgeryController::startQteAndFade() {
  InQteAlert = true;
  VFXPoolManager::Instance()->StoreAll();
  co_await WaitSeconds(_sceneController->QteAlertTime);
  const float fadeTime = _sceneController->QteFadeTime;
  // While halted the timer stands still, and the loop cannot end even if the fade is complete.
  // Halted at 0.4 of a 1 second fade, the screen keeps that darkness and goes on from there.
  for (float timer = 0; timer < fadeTime || IsHalted();) {
    if (!IsHalted()) timer += Time().delta;
    HudLogic->setBlackOutAlpha(EaseOutFraction(Clamp01(timer / fadeTime)));
    co_await NextFrame();
  }

  // A fade time of 0 can skip the loop, so full black is set here before the stage and HUD are
  // swapped.
  HudLogic->setBlackOutAlpha(1);
  CurrentOperationStage->SetActive(false);
  HudLogic->SetActive(false);
  QteHudLogic->SetActive(true);
  QteHudLogic->InitLife(_sceneController);
  // Life is handed back when the event ends. The time is not, because the operation's own timer
  // has been paused since AnnounceQte.
  QteHudLogic->TakeLifeFrom(*HudLogic);
  QteHudLogic->setTime(HudLogic->getRemainingTime());
  _sceneController->SurgeryMessageLogic->changeCamera(true);
  HudLogic->hideMessage();
  InQteAlert = false;
  // Must precede StartActiveQteBlock: with no elements that call clears the flag at once, and
  // setting it afterwards would leave it on.
  IsPlayingQte = true;
  StartActiveQteBlock();
}

Ref<QteBlock> SurgeryController::ActiveQteBlock() const {
  // Null before the first event and once the step has passed the last element, which is how the
  // event's end is recognised and why pausing then does nothing.
  return _activeQteStep < _activeQteConfig.size() ? _activeQteConfig[_activeQteStep] : nullptr;
}

void SurgeryController::onFinishQteBlock() {
  // Hidden before the step is raised, because ActiveQteBlock follows the step.
  ActiveQteBlock()->SetActive(false);
  ++_activeQteStep;
  StartActiveQteBlock();
}

// After the last element it returns to the operation instead.
void SurgeryController::StartActiveQteBlock() {
  if (const Ref<QteBlock> block = ActiveQteBlock()) {
    block->SetActive(true);
    block->init(this, _sceneController, _activeQteStep == 0);
    return;
  }
  CurrentOperationStage->SetActive(true);
  HudLogic->SetActive(true);
  HudLogic->hideQteAlert();
  QteHudLogic->SetActive(false);
  _sceneController->SurgeryMessageLogic->changeCamera(false);
  HudLogic->TakeLifeFrom(*QteHudLogic);
  // The swap back happens under full black, which endQteAndFade then clears.
  HudLogic->setBlackOutAlpha(1);
  IsPlayingQte = false;
  StartRoutine(endQteAndFade());
}

Routine SurgeryController::endQteAndFade() {
  const float fadeTime = _sceneController->QteFadeTime;
  // Unlike the fade out, the timer also advances by the frame's delta while halted; clamping keeps
  // the screen clear once it passes the fade time. The stage and the countdown still wait until
  // the halt is over.
  for (float timer = 0; timer < fadeTime || IsHalted(); timer += Time().delta) {
    HudLogic->setBlackOutAlpha(1 - EaseOutFraction(Clamp01(timer / fadeTime)));
    co_await NextFrame();
  }
  HudLogic->setBlackOutAlpha(0);
  // Read before onEndQte, so that it describes the part as the event left it. In the last block
  // with 5 of 5 steps done the countdown stays stopped; with 4 of 5 it resumes.
  const bool partIsDone = isEndOperationBlock() && CurrentOperationStage->isEndStep();
  CurrentOperationStage->onEndQte();
  if (!partIsDone) HudLogic->ResumeTimer();
}

void SurgeryController::pauseQte() {
  if (const auto block = ActiveQteBlock()) block->pause();
}

void SurgeryController::resumeQte() {
  if (const auto block = ActiveQteBlock()) block->resume();
}

bool SurgeryController::isQtePaused() const { return ActiveQteBlock() && ActiveQteBlock()->Paused; }

bool SurgeryController::isOnQteState(QteStates state) const {
  return ActiveQteBlock() && ActiveQteBlock()->State == state;
}

void SurgeryController::pauseQteAlert() {
  if (!InQteAlert) return;
  HudLogic->pauseQteAlert();
  _sceneController->SurgeryMessageLogic->PauseMessage();
}

void SurgeryController::resumeQteAlert() {
  _sceneController->SurgeryMessageLogic->ResumeMessage();
  if (InQteAlert) HudLogic->resumeQteAlert();
}

}  // namespace game
