/*
 * Decides what a live event shows in a hospital scene and lets the player move between the main
 * and the event hospital. Refresh runs one routine that waits for the event manager and a
 * hospital, subscribes, sets the icon, checks for an ended event and then offers at most one
 * thing: the tutorial step in the event world, or the start pop-up in the main one. The start and
 * end of an event run it again, while the hospital's mode toggles go straight to HideEventButton.
 * ChangeEventWorld does the travelling, with a flag that drops presses until the switch reports
 * back.
 */
#include "game/live_events/screens/event_icon_indicator_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/departments/event_department_logic.h"
#include "game/live_events/event_support.h"
#include "game/live_events/screens/event_time_and_progress_controller.h"
#include "game/live_events/world/event_hospital.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace live;

namespace {

// The wait comes before the first check, so a caller is held for at least a second even if nothing
// covers the hospital. If it becomes uncovered after 2.3 seconds, the caller goes on at about the
// third.
Routine WaitForCalm() {
  do {
    co_await WaitSeconds(1);
  } while (!MissionEventManager::IsHospitalUncovered());
}

// Looks the grid up again when the tutorial step calls back, because the one seen at the request
// may be gone by then.
void ClickFirstDepartment() {
  if (const auto grid = EventDepartmentGridLogic::Instance()) grid->ClickOnDepartment(0);
}

}  // namespace

void EventIconIndicatorController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _eventProgressController, _eventTitle, _emblem);
  METHODS(fields, Interact, ShowEventStartPopUp, ShowEventHud);
}

// Hidden until RefreshRoutine knows whether there is an event to show.
void EventIconIndicatorController::OnCreate() { _eventProgressController->Hide(); }

// A scene has one icon and the icon one routine, so no step is offered twice at once.
void EventIconIndicatorController::Refresh() {
  _refresh.Stop();
  _refresh = StartRoutine(RefreshRoutine());
}

void EventIconIndicatorController::Subscribe() {
  // Refresh comes through here after each event start and end; without the flag the handlers would
  // be added again.
  if (_eventsReady) return;
  _eventsReady = true;
  Events().OnEventStart.Add(this, &EventIconIndicatorController::Refresh);
  Events().OnEventEnd.Add(this, &EventIconIndicatorController::Refresh);
  for (const auto& [id, hospital] : HospitalPresenter::RunningHospitals()) {
    hospital->OnToggleEditMode.Add(this, &EventIconIndicatorController::HideEventButton);
    hospital->OnToggleSelectionMode.Add(this, &EventIconIndicatorController::HideEventButton);
    hospital->OnToggleHospitalPreviewMode.Add(this, &EventIconIndicatorController::HideEventButton);
    hospital->OnToggleSkinChoice.Add(this, &EventIconIndicatorController::HideEventButton);
  }
}

Routine EventIconIndicatorController::RefreshRoutine() {
  // Everything below uses the event manager or the active hospital, so both must exist first.
  co_await WaitUntil([] { return IsEventManagerReady() && ActiveHospital(); });
  Subscribe();
  // The toggles only tell of later changes, so a hospital that is already in a mode has to be
  // asked once.
  HideEventButton(ActiveHospital()->IsInAnyMode());
  // Must come before the check for an active event, since an event that is over may leave none
  // active.
  CheckNotificationIcon();
  if (!Events().IsAnyEventActive()) co_return;
  // Holding the pointer keeps this event's data alive across the waits below, even if the current
  // event changes.
  const auto event = Events().CurrentEvent;
  _eventTitle->SetText(TranslateForEvent("Event_Title", event->status->Id));
  _emblem->Refresh();

  if (Events().IsInEventWorld) {
    if (VodOdoManager::Instance()->CanExecuteVodOdo(VodOdoID::EventFirstMissionStart))
      co_await GuideToFirstDepartment();
  } else if (!event->SeenTodayEventStartPopUp()) {
    co_await WaitForCalm();
    // The wait lasts a second or more, in which the event can expire or its pop-up be seen, so
    // both are checked again.
    if (!event->status->IsActive() || event->SeenTodayEventStartPopUp()) co_return;
    // Marked before showing, so that a Refresh in the meantime does not offer the pop-up again.
    event->SetSeenTodayEventStartPopUp(true);
    ShowEventStartPopUp();
  }
}

// The camera reaches the department before the tutorial step is requested. Without a grid the step
// is still requested, and its click then does nothing.
Routine EventIconIndicatorController::GuideToFirstDepartment() {
  co_await WaitForCalm();
  co_await EndOfFrame();
  if (const auto grid = EventDepartmentGridLogic::Instance()) co_await grid->TargetCameraToDepartment(0);
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::EventFirstMissionStart, {}, [] { ClickFirstDepartment(); });
}

void EventIconIndicatorController::CheckNotificationIcon() {
  const auto event = Events().LatestEvent();
  if (event && event->status->HasExpired() && !event->SeenEventEndDialog()) Events().ShowEventEndPopUp();
}

// Works both ways: true hides the icon, and false brings it back if there is a current event.
void EventIconIndicatorController::HideEventButton(bool editingMode) {
  if (editingMode || !Events().CurrentEvent) return _eventProgressController->Hide();
  _eventProgressController->Initialize();
}

void EventIconIndicatorController::ChangeEventWorld() {
  const auto event = Events().LatestEvent();
  const bool isInEventWorld = Events().IsInEventWorld;
  // Leaving the event world is allowed after the event has ended; entering it needs an active one.
  if (!isInEventWorld && !Events().IsAnyEventActive()) return;
  if (_changingWorld || Events().IsFetchingPackages() || !Scenes().IsAvailableForTransition()) return;
  // A player who has not seen the story gets that instead of the switch. The flag below is not
  // raised, as no switch has begun.
  if (!isInEventWorld && !event->SeenCurrentEventNarrative()) return Events().ShowNarrative(true);
  _changingWorld = true;
  AnalyticsManager::UIElementClicked(
      Format("Event Button {0}", isInEventWorld ? "Go To Main Hospital" : "Go To Event Hospital"));
  // The flag falls when this callback runs, and until then further presses are dropped.
  Events().ChangeGameWorld(true, false, {}, {this, [this] { _changingWorld = false; }});
}

void EventIconIndicatorController::ShowEventStartPopUp() { Events().ShowEventStartPopUp(); }

void EventIconIndicatorController::ShowEventHud() {
  if (const auto hud = EventHospitalHUDController::Instance()) hud->Show();
}

}  // namespace game
