#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

// Shows the time left until a date, on the server's clock or the device's.
class TimeLabelLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  // Does nothing unless `start` is before `end`. If the end has passed, runs `endAction` at once.
  void Init(DateTime start, DateTime end, Action updateAction = {}, Action endAction = {}, bool useLocalTime = false);
  void Finish(bool withoutAction = false);
  // The end date does not move meanwhile.
  void Pause() { _isPaused = true; }
  void Resume() { _isPaused = false; }

  std::string GetCurrentTimeText() const;
  TimeSpan GetTimeLeft() const { return _timeLeft; }

  // "_textLabel" in a scene.
  Ref<Text> TextLabel;

 protected:
  void OnUpdate() override;

 private:
  DateTime Now() const;
  void ShowTimeLeft();

  bool _isInitialized = false;
  bool _isPaused = false;
  bool _useLocalTime = false;
  DateTime _endTime;
  TimeSpan _timeLeft;
  Action _updateSecondsAction;
  Action _endLapseAction;
  int _currentCountdownSecond = 0;
  Ref<Text> _textLabelShadow;
};

// Counts down seconds of game time on a label and a bar.
class GameTimeLabelLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  // `timeOutAction` runs once, when less than a third of the time is left.
  void Init(float seconds, Ref<Image> progressBar, Action updateAction = {}, Action endAction = {},
            Action timeOutAction = {});
  void Finish();
  void Pause() { _isPaused = true; }
  void Resume() { _isPaused = false; }

  float getRemainingTime() const { return _timer; }

 protected:
  void OnUpdate() override;

 private:
  void ShowTimeLeft();

  bool _isInitialized = false;
  bool _isPaused = false;
  bool _inTimeOut = false;
  float _startTime = 0;
  float _timer = 0;
  Action _updateSecondsAction;
  Action _endLapseAction;
  Action _timeOutAction;
  int _currentCountdownSecond = 0;
  Ref<Image> _progressBar;
  Ref<Text> _textLabel;
  Ref<Text> _textLabelShadow;
};

}  // namespace game
