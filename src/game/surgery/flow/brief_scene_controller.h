#pragma once

#include "engine/audio/audio_source.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/surgery/surgery_types.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class BriefScreenLogic;
class ElementsToDeactivateByMainThread;
class EndOperationScreenLogic;
class OperationHudLogic;
class OperationQteHudLogic;
class PauseScreenLogic;
class ScoreScreenLogic;
class SurgeryController;
class SurgeryMessageSystemLogic;
class UnlockRewardScreenLogic;
struct OperationMainViewModel;
struct PackageEntity;

// The surgery scene: a brief from which up to three parts are played, with one life counter and one countdown, and
// then the score.
class BriefSceneController : public SceneController {
 public:
  // One of the brief's part buttons.
  struct OperationScreens {
    void Describe(Fields& fields);

    Ref<Object> operationButton;
    Ref<Object> buttonsSelectionObject;
    Ref<Text> buttonTitle;
    Ref<Image> buttonImage;
    Ref<Object> buttonsFinish;
    Ref<Object> buttonsHighlight;
  };
  // Something that shows at some difficulties only.
  struct DifficultyImage {
    void Describe(Fields& fields) { FIELDS(fields, target, targetDifficulties); }

    Ref<Object> target;
    std::vector<int> targetDifficulties;
  };

  // The story step of the active hospital.
  static int MainThread();
  // A text with the names of the player and the first hospital filled in.
  static std::string TranslateWithNames(std::string_view term);

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;
  void OnBackTransition() override;
  void OnFocus() override;

  // Starts the part of the left (0), middle (1) or right (2) button.
  void selectOperation(int number);
  void ManageHypotermy(bool state);
  void ManageTopBarHud(bool show);
  void ShowEndOperationScreen();
  void ShowFailOperationScreen();
  // Back to the brief, or on to the score.
  void finishOperationPart(bool exitedOperation);
  void OnTryToExitOperation();
  void ShowUnlockRewardsScreen();
  void OnGoToHospital();

  void pauseOperation();
  void resumeOperation();
  // Counts down to the start or resumption of a quick-time event.
  void showCountdown();
  void forceEndCountdown();
  void resumeQteFast();

  void OnLiveLow();
  void PlayWarningMusic();
  // False if it has not been started yet.
  bool TryReplayWarningMusic();
  void PlayBriefSceneMusic();

  bool IsToolUnavailable(OperationToolEntries tool) const;
  int getDifficulty() const;
  OperationTypes GetOperationType() const;
  const std::string& GetOperationEntryId() const;
  bool inEndScreens() const;

  Ref<OperationHudLogic> HudLogic;
  Ref<OperationQteHudLogic> QteHud;
  Ref<Object> QteContainer;
  Ref<SurgeryMessageSystemLogic> SurgeryMessageLogic;
  Ref<Camera> operationCamera;
  Ref<Camera> linesCamera;
  float QteAlertTime = 3;
  float QteFadeTime = 1;
  AudioClipPtr QteMusic;
  AudioClipPtr FinishedSurgeryMusic;
  AudioClipPtr FailedSurgeryMusic;

  // The part that runs, or ran last.
  Ref<SurgeryController> operationController;
  RowPtr<DifficultyDataEntry> DifficultyData;
  int SurgeryLifePoints = 0;
  // Seconds, summed over the parts.
  float operationTime = 0;
  float parTime = 0;
  bool OperationWon = false;
  bool IsHypothermicActive = false;
  bool IsPlayingWarningMusic = false;
  bool IsPaused = false;

 protected:
  void OnAppPause(bool paused) override;

 private:
  // Setting up (brief_scene_setup.cpp).
  bool FindDifficulty();
  void ChooseParts();
  RowPtr<OperationsGrindingDataEntry> ChooseFreePlaySurgery();
  Routine BuildParts();
  Routine loadOperations();
  void FinishSetUp();
  void ReadConsumableEffects();
  void OnVorluIAPRequestPurchase(const std::string& skuId, const std::string& campaignName);
  static void OnIAPPurcharseSuccess(const std::string& skuId, const std::vector<PackageEntity>& packageItems);

  // The brief and the parts (brief_scene_controller.cpp).
  Routine SelectedOperationRoutine(int index);
  OperationScreens& ButtonOfPart(size_t index) { return _operationScreens[_operationScreensOrdered[index]]; }
  bool IsBeginner() const;
  bool IsInsidePart() const;
  void ShowDescription(size_t index);
  void ShowLifeAndTime(int life, float seconds);
  void ShowPartResult(const Ref<EndOperationScreenLogic>& screen, bool won);
  void ClosePart();
  void ConfirmExit();
  void AskToCloseApplication();
  void OnConnectionError();
  Routine showCountdownRoutine();

  // The result (brief_scene_score.cpp).
  void ShowScoreScreen(bool win);

  Ref<BriefScreenLogic> _briefScreen;
  Ref<PauseScreenLogic> _pauseScreen;
  Ref<EndOperationScreenLogic> _endScreen;
  Ref<EndOperationScreenLogic> _failScreen;
  Ref<ScoreScreenLogic> _scoreScreen;
  Ref<UnlockRewardScreenLogic> _unlockRewardScreen;
  Ref<AssetLoaderAsyncOperation> _loader;
  Template lineHelper;
  std::vector<OperationScreens> _operationScreens;
  Ref<Animator> _buttonsAnimator;
  Ref<Object> _briefTitle;
  Ref<Object> _descriptionDialogue;
  Ref<Text> _descriptionText;
  Ref<Text> _lifeText;
  Ref<Text> _timeText;
  Ref<Text> _difficultyText;
  std::vector<DifficultyImage> _difficultyImages;
  Ref<Animator> _countdownCanvas;
  float _countdownTime = 3;
  MusicTrack _briefMusic;
  MusicTrack _warningMusic;
  std::vector<AudioEventAreaType> _audioAreas;
  std::string _closeAppTitleKey, _closeAppSecondaryTitleKey, _closeAppDescriptionKey, _closeAppConfirmKey,
      _closeAppDenyKey;
  std::vector<Ref<ElementsToDeactivateByMainThread>> _elementsToDeactivate;

  std::shared_ptr<OperationMainViewModel> _model;
  std::vector<RowPtr<OperationsMainDataEntry>> _operations;
  std::vector<Ref<SurgeryController>> _surgeryControlers;
  // For each part, which of the three buttons it uses.
  std::vector<int> _operationScreensOrdered;
  std::vector<std::string> _descriptions;
  size_t _finishOperations = 0;
  int _selectedOperation = -1;
  int _surgeryDifficulty = 0;
  bool _firstOperation = true;
  bool _requiresSpecificOperations = false;
  bool _insuranceActive = false;
  bool _campaignActive = false;
  bool _ragequit = false;
  bool _isInSelectedOperationTransition = false;
  RoutineHandle _countdownRoutine;
  Ref<Camera> _switchedOffHospitalCamera;
};

}  // namespace game
