#pragma once

#include "engine/audio/audio_mixer.h"
#include "game/app_core/input/camera_definitions.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/surgery/surgery_types.h"

namespace engine {
class Camera;
class LineRenderer;
}  // namespace engine

namespace game {

class OperationActionBase;
class OperationActionController;
class OperationHudLogic;
class SurgeryController;
class WoundBase;
class WoundHelpersLogic;
struct OperationsOpblocksDataEntry;

// One block of an operation. It makes its wound (or its controller of tool actions), moves the camera in and out,
// hands it the touches, and relays what it reports to the HUD.
class OperationStage : public Component {
 public:
  using MoveType = CameraMovementDefinitions::MoveType;

  struct VfxActiveToolsConfig {
    void Describe(Fields& fields) { FIELDS(fields, Tool, vfxForActiveTool); }

    OperationToolEntries Tool = OperationToolEntries::MAX;
    VFXId vfxForActiveTool = VFXId::Unassigned;
  };

  void Describe(Fields& fields) override;

  void registerController(Ref<SurgeryController> controller) { _surgerycontroller = controller; }
  // Starts the block.
  void setInitData(MoveType enterType, MoveType exitType, Ref<LineRenderer> stitchLine);
  void onEndQte();

  // Steps. Any of them may start the block's quick-time event, which sets IsOnQte.
  void setProgressSteps(int count);
  void succeedProgressStep();
  bool isEndStep() const { return _currentStepProgress >= _totalSteps; }
  // The work is done: the camera leaves, and then the block ends.
  void woundReady();
  // Ends the block at once.
  void endOperationStage();
  bool isEndOperationBlock() const;
  void endOperationPauseTimer();
  // From a quick-time event's alert until it has faded out, and once the part's last step is done.
  bool HoldsClock() const { return IsOnQte || _stoppedClock; }

  // Tools. While any tool is needed, picking another is a mistake.
  void ShowSelectToolGlow(OperationToolEntries tool);
  void ResetToolGlows();
  OperationToolEntries getCurrentSelectedTool() const;
  void PlaySfxForActiveTool();
  void StopSfxForActiveTool();
  void SetSpecialSFXState(SpecialSFXState state) { _currentSpecialSfxState = state; }
  void SetVfxForCurrentTool();
  VFXId GetVFXForCurrentTool() const { return _vfxForCurrentTool; }

  // Feedback and messages.
  void ShowGoodFeedback();
  void ShowBadFeedback();
  void ShowWrongToolMessage();
  void ShowCorrectToolMessage(OperationToolEntries button);
  void showMessage(const std::string& id);
  void showSpecialMessage(SpecialMessages number);
  void showStartMessage();
  void showEndMessage();

  // Life and ratings. Damage is subject to the HUD's cooldown, and a touch among the tool buttons is no mistake.
  void InflictLifeDamange();
  void operationMistake(Vec2 fingerPos);
  bool isInMistakeArea(Vec2 fingerPos) const;
  void operationChangeState();
  void addSurgeryAction(int amount);
  void addToolEfficiency(float value);

  // Cameras and HUD.
  void moveLineCameraToMainCamera();
  void setBlackOutAlpha(float alpha);
  Ref<OperationHudLogic> getHudLogic() const;
  Ref<WoundHelpersLogic> getWoundHelper() const;
  Ref<LineRenderer> getLineRenderer() const { return _stitchLine; }
  // Where the guides must be put to lie over a point.
  Vec2 WorldToHud(Vec3 world) const;

  // False while the camera moves, the game is paused or a quick-time event runs.
  bool TakesTouches() const;
  // Forgets the gesture under way, without judging it, and ignores the finger until it is next pressed.
  void DropTouch();
  // One of the two is set once the block has started.
  Ref<WoundBase> ActiveWound() const { return _activeWound; }
  Ref<OperationActionController> ActiveActionController() const { return _activeOpActionController; }

  Template woundPrefab;
  Cameras defaultCamera = Cameras::Camera1;
  float defaultCamSize = 0.54f;
  float defaultCamRotation = 0;
  std::vector<CameraMovementDefinitions> cameraMovements;
  MusicTrack stageMusic;
  AudioClipPtr stageAmbienceMusic;
  std::optional<AudioSnapshot> stageSnapshot;

  RowPtr<OperationsOpblocksDataEntry> stageData;
  std::vector<OperationToolEntries> CurrentNeededTool;
  Ref<Camera> MainCamera;
  // While it is set, touches are dropped.
  bool isCameraMoving = false;
  bool IsOnQte = false;

 protected:
  void OnEnable() override;
  void OnDisable() override { StopListening(); }
  void OnUpdate() override;

 private:
  void EnterWoundBlock(MoveType enterType, MoveType exitType);
  void EnterActionBlock();
  bool HasQte() const;

  std::optional<CameraMovementDefinitions> PrepareMovement(MoveType type) const;
  void startCameraMovement(const std::optional<CameraMovementDefinitions>& move, Action onEnd);
  Routine BeginWhenStarted(Action begin);
  void updateCameraMovement(float dt);
  void moveCamera(Vec3 position, Vec3 target, float rotation, float size);

  void Listen();
  void StopListening();
  // Drops a touch that the system has cancelled, or under which the window has changed its shape.
  void NoticeInterruptions();
  Ref<OperationActionBase> RunningAction() const;
  void onPress(Vec2 fingerPos);
  void onPressing(Vec2 fingerPos);
  void onRelease();

  std::vector<VfxActiveToolsConfig> _toolsVfxConfiguration;

  Ref<SurgeryController> _surgerycontroller;
  Ref<WoundBase> _activeWound;
  Ref<OperationActionController> _activeOpActionController;
  Ref<Camera> _lineCamera;
  Ref<LineRenderer> _stitchLine;

  std::optional<CameraMovementDefinitions> _endCameraMovement;
  std::optional<CameraMovementDefinitions> _movingCameraDefinition;
  float _movingCameraTimer = 0;
  Action onEndCameraMovement;
  bool _useFadeAlpha = false;
  bool _fadeDirEnterStage = false;
  bool _stoppedClock = false;
  bool _touchDropped = false;
  Vec2 _screenSize{0};
  std::optional<int> _resizedInFrame;

  VFXId _vfxForCurrentTool = VFXId::Unassigned;
  AudioEventsType _activeToolSfx = AudioEventsType::None;
  SpecialSFXState _currentSpecialSfxState = SpecialSFXState::None;
  std::set<SpecialMessages> _rightToolMessagesShown;
  int _currentStepProgress = 0;
  int _totalSteps = 0;
  int _stepToShowQte = 0;
  bool _forceToolHighlight = false;
};

}  // namespace game
