#pragma once

#include "game/prelude.h"

namespace engine {
class Button;
}

namespace game {

// Switches objects and buttons off during an early story mission or, without a mission, at one step of the main story.
// It never switches them on again.
class ElementsToDeactivateByMainThread : public Component {
 public:
  void Describe(Fields& fields) override;
  void TryToDeactivate();

 private:
  virtual bool checkForContainerSpecificConditions() const { return true; }

  std::string missionIDToDeactivatetOn;
  int mainThreadToDeactivateOn = 0;
  std::vector<Ref<Object>> elementsToDeactivate;
  std::vector<Ref<Button>> buttonsToDisable;
};

// Applies every such rule at or below a screen's object.
void ApplyStoryGating(const Component& screen);

// The counterpart that switches objects on.
class ElementsToHighlightByMainThread : public Component {
 public:
  void Describe(Fields& fields) override;
  void TryToHighlight();
  void ToggleHighlights(bool value);

 private:
  virtual bool checkForContainerSpecificConditions() const { return true; }

  std::string missionIDToHighlightOn;
  int mainThreadToHighlightOn = 0;
  std::vector<Ref<Object>> elementsToHighlight;
};

// Tells the staff slots of the rooms from those of the mission screen.
struct StaffSlotElementsByMainThreadConditions {
  static bool checkForSpecificConditions(bool applyToEditMode, bool applyToPassiveMission);
};

class StaffSlotElementsToDeactivateByMainThread : public ElementsToDeactivateByMainThread {
 public:
  void Describe(Fields& fields) override;

 private:
  bool checkForContainerSpecificConditions() const override {
    return StaffSlotElementsByMainThreadConditions::checkForSpecificConditions(deactivateInEditMode,
                                                                               deactivateInPassiveMission);
  }

  bool deactivateInEditMode = false;
  bool deactivateInPassiveMission = false;
};

class StaffSlotElementsToHighlightByMainThread : public ElementsToHighlightByMainThread {
 public:
  void Describe(Fields& fields) override;

 private:
  bool checkForContainerSpecificConditions() const override {
    return StaffSlotElementsByMainThreadConditions::checkForSpecificConditions(highlightInEditMode,
                                                                               highlightInPassiveMission);
  }

  bool highlightInEditMode = false;
  bool highlightInPassiveMission = false;
};

}  // namespace game
