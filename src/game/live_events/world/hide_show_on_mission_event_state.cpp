/*
 * Switches objects, components and lists of actions by the state of the live events and by whether
 * the player is in the event world. The followers wait for the event manager, subscribe to its
 * signals and apply the state of the moment. The show-and-hide component works its state out anew
 * at each signal, while the rewards checker remembers its last state to tell a change. The staff
 * animator stands apart and moves its figures on each update.
 */
#include "game/live_events/world/hide_show_on_mission_event_state.h"

#include "game/app_core/widgets/optional_parts.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/live_events/event_support.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace live;

namespace {

// Comparing with 0.5 is exact, since binary floats hold that value precisely. A condition of 0 and
// a false fact agree, because both sides of the second test are false; 0 and a true fact do not.
bool Agrees(float condition, bool fact) { return condition == 0.5f || fact == (condition == 1); }

}  // namespace

void HideShowOnMissionEventState::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _onEventActive, _onEventWorld, _containers, _components);
  fields.Add("_initializeOnStart", initializeOnStart);
}

// This can run before the manager is ready. Nothing is done then, and InitWhenReady makes the
// first check instead.
void HideShowOnMissionEventState::OnEnable() {
  if (IsEventManagerReady()) CheckConditionsAndShowHideElements();
}

void HideShowOnMissionEventState::OnStart() {
  if (initializeOnStart) Init();
}

// The routine is not this object's, which may be among those that it has switched off.
void HideShowOnMissionEventState::Init() { StartDetached(InitWhenReady()); }

Routine HideShowOnMissionEventState::InitWhenReady() {
  // The routine can outlive the object, so the wait also ends when the object is gone, and that is
  // tested before any member is touched.
  co_await WaitUntil([this] { return !IsAlive() || IsEventManagerReady(); });
  // Init may be called more than once. The flag is read after the wait, so of several waiting
  // routines only the first adds the handlers.
  if (!IsAlive() || _initialized) co_return;
  _initialized = true;
  CheckConditionsAndShowHideElements();
  Events().OnEventStart.Add(this, &HideShowOnMissionEventState::CheckConditionsAndShowHideElements);
  Events().OnEventEnd.Add(this, &HideShowOnMissionEventState::CheckConditionsAndShowHideElements);
  // Changing hospitals can take the player into or out of the event world without an event
  // starting or ending.
  HospitalPresenter::OnHospitalActivated().Add(this, &HideShowOnMissionEventState::CheckConditionsAndShowHideElements);
}

void HideShowOnMissionEventState::CheckConditionsAndShowHideElements() {
  UpdateAllElements(Events().IsAnyEventActive(), Events().IsInEventWorld);
}

bool HideShowOnMissionEventState::GetStateToSet(bool isEventActive, bool isInEventWorld) const {
  return Agrees(_onEventActive, isEventActive) && Agrees(_onEventWorld, isInEventWorld);
}

void HideShowOnMissionEventState::UpdateAllElements(bool isEventActive, bool isInEventWorld) {
  const bool state = GetStateToSet(isEventActive, isInEventWorld);
  for (const auto& container : _containers) ShowPart(container, state);
  // Entries in this list may be null and are skipped.
  for (const auto& component : _components) {
    if (component) component->SetEnabled(state);
  }
}

// The tutorial manager is asked only when the base class's conditions hold.
bool ShowOnMissionEventStateFirstTime::GetStateToSet(bool isEventActive, bool isInEventWorld) const {
  return HideShowOnMissionEventState::GetStateToSet(isEventActive, isInEventWorld) &&
         VodOdoManager::Instance()->CanExecuteVodOdo(VodOdoID::EventFirstMissionStart);
}

void EventPendingRewardsChecker::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _onEventWorld, _hasPendingRewardsActions, _hasNoPendingRewardsActions);
}

Routine EventPendingRewardsChecker::InitWhenReady() {
  co_await WaitUntil(IsEventManagerReady);
  Events().OnMilestoneReached.Add(this, [this] { ForceUpdateState(true); });
  Events().OnRewardClaimed.Add(this, &EventPendingRewardsChecker::ForceUpdateState);
  // CurrentEvent must already be set when OnEventStart fires, as it is dereferenced here.
  Events().OnEventStart.Add(this, [this] { InitialCheckCheck(*Events().CurrentEvent); });
  Events().OnEventEnd.Add(this, [this] { ForceUpdateState(false); });
  // Covers an event that began before the handlers were added.
  if (Events().IsAnyEventActive()) InitialCheckCheck(*Events().CurrentEvent);
}

bool EventPendingRewardsChecker::GetFinalState(bool hasPendingRewards) const {
  return hasPendingRewards && Agrees(_onEventWorld, Events().IsInEventWorld);
}

// With only two states, a difference means a flip. If the stored state is false and the final one
// is true, Apply(true) runs; if both are true, no action is repeated.
void EventPendingRewardsChecker::ForceUpdateState(bool state) {
  if (GetFinalState(state) != _internalState) Apply(!_internalState);
}

void EventPendingRewardsChecker::InitialCheckCheck(const RuntimeEventData& eventData) {
  Apply(GetFinalState(eventData.rewardsManager->HasPendingRewards()));
}

void EventPendingRewardsChecker::Apply(bool state) {
  // Stored before the actions run, so an action that asks IsActive gets the new state.
  _internalState = state;
  if (state) {
    _hasPendingRewardsActions();
  } else {
    _hasNoPendingRewardsActions();
  }
}

// The figures are gathered once, so those added later are not animated. Each is placed by its own
// parent.
void EventStaffPopulationAnimator::OnStart() {
  _animatedStaff = GetComponentsInChildren<StaffPopulationConfig>();
  for (const auto& figure : _animatedStaff) figure->ToggleStaff(true, figure->object->Parent());
}

void EventStaffPopulationAnimator::OnUpdate() {
  for (const auto& figure : _animatedStaff) DepartmentPopulationLogic::UpdateAnimation(*figure);
}

}  // namespace game
