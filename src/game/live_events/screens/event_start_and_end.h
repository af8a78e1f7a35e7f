#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

class CustomSFXController;
class EventTimeAndProgressController;
struct RuntimeEventData;

// What the screens that open and close an event share: they tell its story over the hospital.
class EventStorySceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine OnPostLoading() override;
  void OnFocus() override;

 protected:
  void setLocalization();
  void Close();

  Ref<Animator> _introAnimator;
  Ref<CustomSFXController> _closeSfx;
  Ref<Text> _eventTitleText, _eventSubtitleText, _eventHistoryText;
  std::shared_ptr<RuntimeEventData> _eventData;
};

// Invites the player to the current event: with its rewards the first time, and later with the progress so far.
class EventStartSceneController : public EventStorySceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;
  void GoToEventWorld();
  void ShowRewardsInfoPopup();
  void ShowNarrative();

 private:
  void OnCreate() override;

  Ref<Object> _firstTimeContainer, _currentStatusController;
};

// The part of the start screen for a player who has already joined.
class EventStartCurrentStatusController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();

 private:
  void OnStart() override { Init(); }

  Ref<EventTimeAndProgressController> _eventProgressController;
};

// Closes an event that is over: it pays what was not claimed, and forgets the event.
class EventEndSceneController : public EventStorySceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  // The back key only steps through the prizes.
  void OnBackTransition() override;
  void ClaimAllPendingRewards();

 private:
  void OnCreate() override;
  Routine ClaimAndLeave();

  Ref<Object> _eventEndContent;
  Ref<Text> _finalScoreText;
  RoutineHandle _leaving;
};

}  // namespace game
