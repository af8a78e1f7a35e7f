/*
 * Drives two countdown labels that differ in where the time comes from. The first recomputes the
 * time left from an end date, so after a pause it jumps to the right value. The second subtracts
 * frame time from a stored number of seconds, so a pause really holds it. Both stay idle until
 * Init has succeeded, report a change of the shown second through the update action, and end
 * through Finish.
 */
#include "game/app_core/time/time_label_logic.h"

#include "engine/base/clock.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"

namespace game {
namespace {

constexpr float kTimeOutFraction = 0.33f;

}  // namespace

void TimeLabelLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Optional("_textLabel", TextLabel);
  OPTIONAL_FIELDS(fields, _textLabelShadow);
}

void TimeLabelLogic::Init(DateTime start, DateTime end, Action updateAction, Action endAction, bool useLocalTime) {
  if (!TextLabel) TextLabel = GetComponent<Text>();
  if (!TextLabel) return GameLog::Log("Missing text label reference in " + object->name);
  if (start >= end) return GameLog::Log("Invalid time setting for Time Label Logic! " + object->name);

  _endTime = end;
  _useLocalTime = useLocalTime;
  _updateSecondsAction = std::move(updateAction);
  _endLapseAction = std::move(endAction);
  // The first text is the whole span from start to end, even if start has already passed. The next
  // OnUpdate measures from the current time instead.
  _timeLeft = end - start;
  ShowTimeLeft();
  _currentCountdownSecond = _timeLeft.Seconds();
  GameLog::LogFormat("Timer Label initialized, countdown: {0}", _currentCountdownSecond);

  _isInitialized = true;
  _isPaused = false;
  // Comes last because Finish clears _isInitialized, and setting the flag afterwards would revive
  // a countdown that has ended. The end action may also call Init again, and nothing here then
  // overwrites its values.
  if (Now() >= _endTime) Finish();
}

void TimeLabelLogic::Finish(bool withoutAction) {
  // Stops first, so that the action may start the next countdown.
  _isInitialized = false;
  if (!withoutAction) _endLapseAction();
}

void TimeLabelLogic::OnUpdate() {
  if (!_isInitialized || _isPaused) return;
  const DateTime now = Now();
  if (now >= _endTime) return Finish();

  _timeLeft = _endTime - now;
  ShowTimeLeft();
  // The label is refreshed each frame, but the action waits for the seconds part to change, as
  // from 0 to 59 when 1:00 becomes 0:59.
  if (_currentCountdownSecond == _timeLeft.Seconds()) return;
  _currentCountdownSecond = _timeLeft.Seconds();
  _updateSecondsAction();
}

// Both clocks give UTC, so the end date passed to Init must be in UTC too.
DateTime TimeLabelLogic::Now() const { return _useLocalTime ? Slot<Clock>().UtcNow() : TimeManager::Now(); }

std::string TimeLabelLogic::GetCurrentTimeText() const { return Constants::formatTime(_timeLeft, true); }

void TimeLabelLogic::ShowTimeLeft() {
  Constants::formatTimeAndSetText(TextLabel, _timeLeft, true);
  Constants::formatTimeAndSetText(_textLabelShadow, _timeLeft, true);
}

void GameTimeLabelLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _textLabel, _textLabelShadow);
}

void GameTimeLabelLogic::Init(float seconds, Ref<Image> progressBar, Action updateAction, Action endAction,
                              Action timeOutAction) {
  if (!_textLabel) _textLabel = GetComponent<Text>();
  if (!_textLabel) return GameLog::Log("Missing text label reference in " + object->name);
  if (seconds <= 0) return GameLog::Log("Invalid time setting for Game Time Label Logic! " + object->name);

  _updateSecondsAction = std::move(updateAction);
  _endLapseAction = std::move(endAction);
  _timeOutAction = std::move(timeOutAction);
  _startTime = _timer = seconds;
  _progressBar = progressBar;
  _inTimeOut = false;
  _isInitialized = true;
  _isPaused = false;
  ShowTimeLeft();
}

void GameTimeLabelLogic::Finish() {
  _isInitialized = false;
  _endLapseAction();
}

void GameTimeLabelLogic::OnUpdate() {
  if (!_isInitialized || _isPaused || _timer <= 0) return;
  // The clamp yields exactly 0 at the end, which the comparison below relies on.
  _timer = std::max(_timer - Time().delta, 0.0f);
  if (_timer == 0) Finish();

  if (TruncateToInt(_timer) != _currentCountdownSecond) {
    ShowTimeLeft();
    _updateSecondsAction();
  }
  // With 60 seconds at the start, this passes once the timer drops below 19.8. The flag keeps it
  // from passing again until the next Init.
  if (!_inTimeOut && _timer / _startTime < kTimeOutFraction) {
    _inTimeOut = true;
    _timeOutAction();
  }
  if (_progressBar) _progressBar->fillAmount = _timer / _startTime;
}

void GameTimeLabelLogic::ShowTimeLeft() {
  // Cuts the fraction off, so 2.9 seconds show as 2, and the label reads 0 during the last second
  // before the end action runs.
  _currentCountdownSecond = TruncateToInt(_timer);
  const TimeSpan left = TimeSpan::FromSeconds(_currentCountdownSecond);
  Constants::formatTimeAndSetText(_textLabel, left);
  Constants::formatTimeAndSetText(_textLabelShadow, left);
}

}  // namespace game
