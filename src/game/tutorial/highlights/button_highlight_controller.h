#pragma once

#include "game/prelude.h"

namespace engine {
class Button;
}

namespace game {

// The highlight marker of one interface element.
class ButtonHighlightController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Makes the id the scene's, followed by this.
  void Initialize(const std::string& specialTargetID);
  // For the element's tap handler. Bindable.
  void RequestHighlightInteraction();
  // These two show and hide the marker outside any sequence.
  void RequestHighlightNoStep() { ShowMarker(true); }
  void DisableHighlightNoStep();
  // Off, the element takes no part in sequences.
  void ToggleHighlight(bool val) { _toggleHighlight = val; }
  const std::string& HighlightID() const { return _highlightID; }

  Ref<Object> highlightObject;

 private:
  void OnCreate() override;
  void RefreshHighlight(const std::string& stepId, bool preconditionsMet);
  void ShowMarker(bool shown);

  std::string _highlightID;
  std::optional<std::string> _originalHighlightID;
  bool _highlightEnabled = false;
  bool _toggleHighlight = true;
};

// A marker that shows until its button has been pressed once in the life of the profile.
class ButtonHighlightAutomaticController : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void CheckForHighlight();
  // Bindable.
  void ExecuteInteraction();

 protected:
  void OnStart() override { CheckForHighlight(); }
  // Shows the marker for this run only, until the button is pressed.
  void ShowOnce(bool isDue, Button& button);

  Ref<Object> _highlightObject;
  std::string _highlightID;
};

// Marks the first achievement that can be claimed.
class AchievementsInGameHighlightAutomaticController : public ButtonHighlightAutomaticController {
 public:
  void Describe(Fields& fields) override;
  void CheckForHighlight() override;

 private:
  void OnStart() override;

  Ref<Button> _button;
};

// Marks the store when the first event tokens are earned.
class EventStoreHighlightAutomaticController : public ButtonHighlightAutomaticController {
 public:
  void Describe(Fields& fields) override;
  void CheckForHighlight() override;

 private:
  void OnStart() override;

  Ref<Button> _storeButton;
};

// Marks the beach hospital's store when its plastic surgery can be built.
class PlasticSurgeryHighlightAutomaticController : public ButtonHighlightAutomaticController {
 public:
  void Describe(Fields& fields) override;
  void CheckForHighlight() override;

 private:
  void OnStart() override;

  Ref<Button> _storeButton;
};

}  // namespace game
