#pragma once

#include "engine/animation/animator.h"
#include "engine/base/date_time.h"
#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Text;
}

namespace game {

// Shows the logo while the managers load, then opens the intro video or the hospital.
class IntroSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void OnBackTransition() override;

  // Loads the managers unless they exist.
  void OnLogosAnimationEnd();
  // Whether the player has not begun the story yet.
  static bool CanShowFTUEIntro();

 protected:
  void OnCreate() override { OnLogosAnimationEnd(); }

 private:
  Ref<Object> IntroLogos;
};

// Tells the intro that the logo's animation has reached this state.
class IntroLogosBehaviour : public StateBehaviour {
 public:
  void OnStateEnter(Animator& animator, const AnimatorStateInfo& state) override;
};

// Plays the opening film, fades a line of text in and out, and opens the hospital. It cannot be skipped.
class IntroVideoSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override {}

 private:
  void OnVideoError(const std::string& error);
  void OnVideoEnd();
  Routine AfterVideo();

  Ref<Object> _introTextContainer;
  Ref<Text> _introText;
  float _introTextFadeTime = 2;
  float _introTextFadeWaitStartTime = 2;
  float _introTextFadeWaitEndTime = 2;
  DateTime _tutorialStepStartTime;
};

// The neutral scene in which the game waits during a restart.
class IdleSceneController : public SceneController {
 public:
  void OnBackTransition() override;
};

}  // namespace game
