#pragma once

#include "game/app_core/input/camera_definitions.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/surgery/surgery_types.h"

namespace engine {
class Camera;
class LineRenderer;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class BriefSceneController;
class OperationHudLogic;
class OperationQteHudLogic;
class OperationStage;
class QteBlock;
enum class QteStates;

// Plays one part of a surgery: its blocks in order, and the quick-time events that interrupt them.
class SurgeryController : public Component {
 public:
  using MoveType = CameraMovementDefinitions::MoveType;

  struct OperationBlock {
    Ref<OperationStage> operationStage;
    MoveType enterCameraType = MoveType::None;
    MoveType exitCameraType = MoveType::None;
  };

  // The quick-time event of a block; null if it has none.
  static RowPtr<QteDataEntry> QteOf(const OperationsOpblocksDataEntry& block);

  // Makes all blocks, hidden, while the brief is shown.
  Routine loadOpblocksRoutine(RowPtr<OperationsMainDataEntry> operationData, Ref<BriefSceneController> scene);
  // Starts the first block.
  void Init(Ref<BriefSceneController> scene);
  void finishOperationBlock();
  bool isStartOperationBlock() const { return _currentOperationBlock == 0; }
  bool isEndOperationBlock() const { return _currentOperationBlock + 1 >= operationBlocks.size(); }

  void changedTool(OperationToolEntries tool);
  OperationToolEntries getCurrentTool() const { return _currentTool; }
  // The mean of what the wounds reported; 0 if they reported nothing.
  float getToolsEfficiency() const;
  void addToolEfficiency(float value);
  void addSurgeryAction(int amount) { surgeryActions += amount; }

  void StartMusic(const OperationStage& stage);
  void StartNextStageMusic();
  bool TryReplayWarningMusic();

  void startOpblockQte();
  void onFinishQteBlock();
  void pauseQte();
  void resumeQte();
  bool isQtePaused() const;
  bool isOnQteState(QteStates state) const;
  void pauseQteAlert();
  void resumeQteAlert();
  // The block of the event's current element, if any.
  Ref<QteBlock> ActiveQteBlock() const;

  Ref<Camera> getOperationCamera() const;
  Ref<Camera> getLinesCamera() const;
  void showMessage(const std::string& id);

  Ref<LineRenderer> stitchLine;
  std::vector<OperationBlock> operationBlocks;
  Ref<OperationStage> CurrentOperationStage;
  Ref<OperationHudLogic> HudLogic;
  Ref<OperationQteHudLogic> QteHudLogic;
  // Seconds that the part adds to the surgery's countdown, and to its par time.
  float operationTime = 0;
  float parTime = 0;
  bool loaded = false;
  int surgeryActions = 0;
  bool IsPlayingQte = false;
  bool InQteAlert = false;

 private:
  Routine loadQteRoutine(RowPtr<QteDataEntry> qte);
  // A hidden copy of the template that the loader holds; null if it holds none.
  Ref<Object> InstantiateLoaded(Ref<Object> parent) const;
  void showOperationBlock(size_t index);

  // Paused, or lost: a quick-time event neither begins nor hands back.
  bool IsHalted() const;
  Routine AnnounceQte(RowPtr<QteDataEntry> qte);
  Routine startQteAndFade();
  Routine endQteAndFade();
  void StartActiveQteBlock();

  Ref<BriefSceneController> _sceneController;
  Ref<AssetLoaderAsyncOperation> _loader;
  OrderedMap<std::string, Ref<QteBlock>> _qteBlocks;
  OperationToolEntries _currentTool = OperationToolEntries::MAX;
  size_t _currentOperationBlock = 0;
  float _sumToolEfficiency = 0;
  int _sumToolEfficiencyAmmount = 0;
  std::vector<Ref<QteBlock>> _activeQteConfig;
  size_t _activeQteStep = 0;
};

}  // namespace game
