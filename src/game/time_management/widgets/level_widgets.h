#pragma once

#include "engine/animation/curve.h"
#include "game/time_management/commands/commands.h"

namespace engine {
class Image;
class RectTransform;
class Text;
}  // namespace engine

namespace game::nursery {

// The level's time.
class GameTimer : public Component {
 public:
  void Init(float seconds);
  void StartTime() { isRunning = true; }
  void StopTime() { isRunning = false; }
  void SetPause(bool value) { isPaused = value; }
  void NotifyChange() { onTimeUpdated(_gameTime); }
  Event<float>& GetProvider() { return onTimeUpdated; }
  // The seconds left.
  float gameTime() const { return _gameTime; }

  Event<float> onTimeUpdated;
  Action onTimeOut;

 private:
  void OnUpdate() override;

  float _gameTime = 0;
  bool isRunning = false, isPaused = false;
};

// Shows the level's time on a label.
class UITimer : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnCreate() override;

  Ref<GameTimer> timer;
  Ref<Text> text;
};

// "3, 2, 1, Go!", a second each.
class CountdownText : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();

  Action onCountDownComplete;

 private:
  Ref<Text> countDown;
  CommandQueue countdownCommandsQueue;
};

// Dims the level behind its pop-ups.
class UIShadowOverlay : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init() { SetStrength(0); }
  void Show();
  void ShowImediate();
  void Hide();

 private:
  enum class Fade { None, In, Out };

  void OnUpdate() override;
  void Begin(Fade kind);
  void SetStrength(float strength);

  float animationTime = 0;
  Color color;
  Ref<Image> image;
  Curve inAnimation, outAnimation;
  Fade fade = Fade::None;
  float currentTime = 0;
};

// Turns its object, by degrees a second.
class EndlessRotate : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnUpdate() override { object->rotation *= FromEuler({0, 0, rotateSpeed * Time().delta}); }

  float rotateSpeed = 1;
};

// Switches a mission's start screen between the layout of a nursery level and its usual one.
class TimeManagementLevelStartController : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetView(bool isTimeManagement);
  void AdjustPosition(Ref<RectTransform> rewards, Ref<RectTransform> staff) const;

 private:
  // What a scene's event calls as AdjustPosition, since an event cannot hand over two panels.
  void AdjustOwnPanels() const { AdjustPosition(rewardsPanel, staffPanel); }

  Ref<RectTransform> rewardsPanel, staffPanel;
  std::vector<Ref<Object>> timeManagementEnable, timeManagementDisable;
  float rewardsPositionY = 0, staffPositionY = 0;
  Ref<Image> difficultyHeader;
  Color difficultyHeaderColor;
};

}  // namespace game::nursery
