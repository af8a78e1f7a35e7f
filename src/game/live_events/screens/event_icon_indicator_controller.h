#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

class EventThemeSwitch;
class EventTimeAndProgressController;

// The event's icon in a hospital scene. It leads between the worlds, and brings up the event's screens when they are
// due.
class EventIconIndicatorController : public Component {
 public:
  void Describe(Fields& fields) override;
  void HideEventButton(bool editingMode);
  void Interact() { ChangeEventWorld(); }
  void ChangeEventWorld();
  void ShowEventStartPopUp();
  void ShowEventHud();
  // Asks for the end screen of an event that is over, unless it was seen.
  void CheckNotificationIcon();

 private:
  void OnCreate() override;
  void OnStart() override { Refresh(); }
  void Refresh();
  void Subscribe();
  Routine RefreshRoutine();
  Routine GuideToFirstDepartment();

  Ref<EventTimeAndProgressController> _eventProgressController;
  Ref<Text> _eventTitle;
  Ref<EventThemeSwitch> _emblem;
  bool _eventsReady = false;
  bool _changingWorld = false;
  RoutineHandle _refresh;
};

}  // namespace game
