#pragma once

#include "engine/animation/animator.h"
#include "engine/base/date_time.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"

namespace game {

class ButtonVodOdoController;
class HospitalMainViewController;
class MissionCallToActionSpriteConfig;
class MissionNarrrativeSceneController;

// One narrative row on stage: a character on one side of a background, and the lines still to be said. The triggers
// "Left" and "Right" turn the view to that side.
class NarrativeObjectLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetData(RowPtr<NarrativeDataEntry> row);
  Routine LoadCharacter();
  void PlayAnimation();

  // Both answer an empty key when no line is left.
  std::string GetNextLocalizationKey();
  std::string GetLastLocalizationKey();
  bool IsAnyDialogLeft() const { return _currentLocKeyIndex < _localizationKeysArray.size(); }
  const std::string& GetCharacterLocKeyName() const { return _characterNameLocKey; }
  const NarrativeDataEntry& Data() const { return *_currentData; }

 private:
  Ref<Animator> _animController;
  Ref<Image> _leftCharImage, _rightCharImage, _leftFaceImage, _rightFaceImage;
  RowPtr<NarrativeDataEntry> _currentData;
  std::vector<std::string> _localizationKeysArray;
  size_t _currentLocKeyIndex = 0;
  std::string _characterNameLocKey;
};

// The dialogue box and its buttons.
class NarrativeUiLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<MissionNarrrativeSceneController> controller, std::shared_ptr<MissionNarrativeSceneModel> model);
  void LoadingScreenOff();
  void ChangeDialogText(const std::string& key, const std::string& nameKey);
  // The next button while something is left to say, and then the final one.
  void RefreshButtons();

  void OnNextNarrativeButton();
  void OnRequestTextSkip();
  void OnCallToActionButton(bool fromSkip);
  void TriggerSkipConfirmation();

 private:
  // Shows the whole line if it is still being written, and answers whether it was.
  bool CompleteLine();

  Ref<Object> _dialogContentObj, _nextDialogButton, _callToActionButton, _loadingObject, _fadeInObject, _skipButton;
  Ref<Text> _dialogLabelText, _characterNameText;
  Ref<Image> _callToActionImage;
  Ref<MissionCallToActionSpriteConfig> _callToActionImageGroup;
  Ref<ButtonVodOdoController> _vodOdoButton;
  Ref<Animator> _confirmButtonAnimator;
  float _animatedTextDuration = 1;
  float _confirmationTime = 3;

  Ref<MissionNarrrativeSceneController> _sceneController;
  std::shared_ptr<MissionNarrativeSceneModel> _model;
  std::string _latestLabelContent;
};

// Plays story dialogue, and then what the story leads to.
class MissionNarrrativeSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;
  void OnBackTransition() override;

  void ActivateNextNarrativeElement();
  void ForwardToLastNarrative();
  bool IsAnyNarrativeLeft() const;
  void CallToActionLogic();
  // The player has moved on, and the scene is about to go.
  bool HasEnded() const { return _hasEnded; }

 private:
  void OnDestroy() override;
  void PutHospitalAway();
  Routine BuildRows();
  void ShowElement(int index, bool atLastLine);
  void SendNarrativeTime() const;
  void SendTutorialStep(const char* stepIdx, const char* stepName, const char* previousIdx,
                        const char* previousName) const;
  void AskForPlayerName();
  void AskForHospitalName();
  void OnPlayerAdvanceNarrative();

  Ref<Object> _narrativeContainer;
  Ref<NarrativeUiLogic> _uiLogic;
  // Goes to the state "Left" or "Right" with each speaker.
  Ref<Animator> _speakerSide;
  float _timePerSlideNoRush = 2;
  float _timePerSlideIdle = 60;
  std::string _playerNameTitleText, _playerNameAcceptText, _defaultPlayerNameText, _playerHospitalTitleText,
      _playerHospitalAcceptText;

  std::shared_ptr<MissionNarrativeSceneModel> _narrativeModel;
  std::vector<Ref<NarrativeObjectLogic>> _narrativeDataObjects;
  int _narrativeCurrentIdx = -1;
  Ref<NarrativeObjectLogic> _currentNarrativeLogic;
  Ref<HospitalMainViewController> _hospitalController;
  DateTime _narrativeStartTime;
  DateTime _tutorialStepStartTime;
  int _totalSlides = 0;
  bool _hasEnded = false;
};

}  // namespace game
