#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Button;
class Text;
class Toggle;
}  // namespace engine

namespace game {

// Removes its object outside development.
class DestroyOnProduction : public Component {
 protected:
  void OnCreate() override;
};

// The button that opens the debug menu; hidden outside development.
class DebugScreenButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnButtonPressed();

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  // Its canvas's drawing order while a guided step is shown, and otherwise.
  int _orderOverGodBox = 0;
  int _usualOrder = 0;
};

// Shows the version and the frame rate; hidden outside development.
class DebugHudManager : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  Ref<Text> _gameVersionObject;
  Ref<Text> _fpsObject;
};

// Shows the latest warnings and errors of the log.
class Reporter : public Component {
 public:
  void Describe(Fields& fields) override;

  bool Initialized = false;

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  Ref<Text> _logText;
};

// Remembers between runs whether the log viewer is switched on.
class ReporterToggle : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnCreate() override;
  void OnAppQuit() override;

 private:
  Routine RestoreWhenReady(Ref<Reporter> reporter);

  Ref<Toggle> _toggle;
};

// Switches between low and high rendering quality.
class QualityLevelToggle : public Component {
 public:
  void Describe(Fields& fields) override;
  void ToggleQualitySettings() { ChangeQualitySettings(_currentQuality > 0 ? 0 : 1); }
  void ChangeQualitySettings(int newQuality);

 protected:
  void OnStart() override;

 private:
  Ref<Toggle> _toggle;
  int _highQualityMemoryThreshold = 1024;
  int _currentQuality = 0;
};

// A row of the analytics viewer: a kind of event, whose button lists the recorded ones, or one recorded event.
class DebugAnalyticTag : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& tag, const std::string& content, const std::string& timestamp = "");
  void ShowTagLog();

 private:
  void ToggleLogPanel();

  Ref<Text> _analyticTag;
  Ref<Text> _analyticTagContent;
  Ref<Text> _timestamp;
  Ref<Button> _analyticTagButton;
  Ref<Animator> _parentAnimator;
  // The row that the log's entries are copied from.
  Ref<DebugAnalyticTag> _analyticLogTag;
  std::string _completeTag;
};

// Lists one row for each kind of recorded analytics event, beside the row that they are copied from.
class DebugAnalyticsList : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  Ref<DebugAnalyticTag> _kindRow;
};

}  // namespace game
