#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/prelude.h"

namespace engine {
class Animator;
}

namespace game {

class BriefSceneController;
class OperationQteHudLogic;
class QteElementBase;
class SurgeryController;

NAMED_ENUM(QteStates, FadeIn, Countdown, Playing, FadeOut, Stopped);

// One screen of a quick-time event: a series of timed prompts between two fades.
class QteBlock : public Component {
 public:
  struct QtePart {
    void Describe(Fields& fields);

    Ref<QteElementBase> qte;
    // From this part's start to the next one's, if it does not end before.
    std::vector<float> timePerDifficulty;
    std::vector<Ref<Animator>> endQteAnimator;
    std::vector<std::string> endQteAnimationName;
    // From this part's end to the next one's start.
    float endAnimationTime = 0;
    AudioEventsType endQteSfx = AudioEventsType::None;
    std::string endCorrectMessage;
    std::string endFailedMessage;
    VodOdoID startVodOdo = VodOdoID::None;
  };

  void Describe(Fields& fields) override;

  // The first block of an event begins with a countdown.
  void init(Ref<SurgeryController> controller, Ref<BriefSceneController> scene, bool isFirstQte);
  void pause() { Paused = true; }
  void resume();
  void startPlaying();
  void onTestButtonPress();

  // For the elements.
  void onEndQte(int qteNumber, bool correctClick);
  void InflictLifeDamange();
  void ShowOnTimeFeedback();
  void ShowTooEarlyBadFeedback();
  void ShowTooLateBadFeedback();

  Color circleStartColor;
  Color circleEndColor;
  float circleColorChangeThreshold = 0.66f;
  std::vector<QtePart> qteParts;
  QteStates State = QteStates::FadeIn;
  bool Paused = false;

 protected:
  void OnUpdate() override;

 private:
  void StartNextPart();
  void StartFadeOut();
  Routine FadeIn();
  Routine FadeOut();
  Routine FadeBlackOut(float from, float to);
  Ref<OperationQteHudLogic> Hud() const;

  std::vector<Ref<Animator>> startAnimators, endAnimators;
  std::vector<std::string> startAnimationNames, endAnimationNames;
  AudioEventsType startSfx = AudioEventsType::None, endSfx = AudioEventsType::None;
  std::string startMessage, endMessage;
  float startWaitTime = 2;
  float endWaitTime = 2;
  // 0, 1 or 2.
  int difficulty = 0;

  Ref<SurgeryController> _surgeryController;
  Ref<BriefSceneController> _sceneController;
  bool _isFirstQte = false;
  int _currentQteStep = -1;
  float _timerForNextStep = 0;
  std::vector<Ref<QteElementBase>> _uniqueQte;
};

}  // namespace game
