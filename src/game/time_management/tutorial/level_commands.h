// The tutorial steps that change one thing about the level, or wait for one of its events.
#pragma once

#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/tutorial_commands.h"
#include "game/time_management/widgets/level_widgets.h"

namespace game::nursery {

// Base of the steps that succeed at once. Without its target a step is invalid.
template <class Target>
class ChangeTutorialCommand : public TutorialBaseCommand {
 public:
  // The change is stored and runs only when the step is executed, which may be long after the
  // script was written. Whatever it needs must therefore be captured by value.
  ChangeTutorialCommand(Ref<Target> target, std::function<void(Target&)> change)
      : _target(target), _change(std::move(change)) {}
  // execute dereferences the target without a test, so this has to be asked first.
  bool isValid() override { return bool(_target); }
  void execute() override {
    // The change is complete before success is reported, so the next step can rely on it.
    _change(*_target);
    notifySuccess();
  }

 private:
  Ref<Target> _target;
  std::function<void(Target&)> _change;
};

// One step serves both ways: true blocks the clicks and a later step with false lets them through
// again.
struct BlockBuyoffTutorialCommand : ChangeTutorialCommand<TMBuyoff> {
  BlockBuyoffTutorialCommand(Ref<TMBuyoff> buyoff, bool block)
      : ChangeTutorialCommand(buyoff, [block](TMBuyoff& button) { button.SetBlockClicks(block); }) {}
};

// Shows the buy-off as unavailable.
struct LockBuyoffTutorialCommand : ChangeTutorialCommand<TMBuyoff> {
  explicit LockBuyoffTutorialCommand(Ref<TMBuyoff> buyoff)
      : ChangeTutorialCommand(buyoff, &TMBuyoff::SetBuyoffNotAvaiable) {}
};

// Makes the next baby one who wants a single thing and gives no score.
struct CreateRequestTutorialCommand : ChangeTutorialCommand<TimeManagementRequests> {
  // The id is copied into the lambda, since the caller's string may be gone when the step runs.
  CreateRequestTutorialCommand(Ref<TimeManagementRequests> spawner, const std::string& actionId)
      : ChangeTutorialCommand(spawner, [actionId](auto& requests) { requests.AddTutorialRequest({actionId}); }) {}
};

// The former delay is not kept. A script that wants it back has to add another step with that
// value.
struct OnerwriteRequestWaitTimeTutorialCommand : ChangeTutorialCommand<TimeManagementRequests> {
  OnerwriteRequestWaitTimeTutorialCommand(Ref<TimeManagementRequests> spawner, float seconds)
      : ChangeTutorialCommand(spawner, [seconds](auto& requests) { requests.requestDelayTime = seconds; }) {}
};

struct OverrwriteMaxSimultaneousRequestsTutorialCommand : ChangeTutorialCommand<TimeManagementRequests> {
  OverrwriteMaxSimultaneousRequestsTutorialCommand(Ref<TimeManagementRequests> spawner, int maximum)
      : ChangeTutorialCommand(spawner, [maximum](auto& requests) { requests.SetMaxRequests(maximum); }) {}
};

// The lock outlasts the step, until something sets it to false.
struct SetRequestsSpawnLock : ChangeTutorialCommand<TimeManagementRequests> {
  SetRequestsSpawnLock(Ref<TimeManagementRequests> spawner, bool lock)
      : ChangeTutorialCommand(spawner, [lock](auto& requests) { requests.spawnLocked = lock; }) {}
};

// Dims everything but a station, points at it, or both.
struct HighlightStationTutorialCommand : ChangeTutorialCommand<TutorialHighlightManager> {
  // An arrow of NONE leaves the arrows as they are; it does not hide them. A station the level
  // lacks is logged by the manager, and the step still succeeds.
  HighlightStationTutorialCommand(Ref<TutorialHighlightManager> manager, StationNames station, bool highlight,
                                  TutorialArrowDirection arrow)
      : ChangeTutorialCommand(manager, [station, highlight, arrow](auto& highlights) {
          // Highlighting also raises the manager's pause request, while an arrow alone does not.
          if (highlight) highlights.HighlightStation(station);
          if (arrow != TutorialArrowDirection::NONE) highlights.ShowArrowOnStation(station, arrow);
        }) {}
};

// Undoes as much of that as it is given.
struct EndHighlightStationTutorialCommand : ChangeTutorialCommand<TutorialHighlightManager> {
  EndHighlightStationTutorialCommand(Ref<TutorialHighlightManager> manager, StationNames station, bool highlight,
                                     TutorialArrowDirection arrow)
      : ChangeTutorialCommand(manager, [station, highlight, arrow](auto& highlights) {
          // Ending a highlight that was never started logs a warning and changes nothing, so this
          // flag should match the one given to the starting step.
          if (highlight) highlights.EndHighlightStation(station);
          // The direction is only compared with NONE. Any other value hides both arrows, whichever
          // was shown.
          if (arrow != TutorialArrowDirection::NONE) highlights.HideArrow();
        }) {}
};

// Both methods have the same signature, so the choice is made once, when the step is built.
// Enabling also points the arrow at the bar, and disabling hides it.
struct HighlightTopBarTutorialCommand : ChangeTutorialCommand<TutorialHighlightManager> {
  HighlightTopBarTutorialCommand(Ref<TutorialHighlightManager> manager, bool enable)
      : ChangeTutorialCommand(manager, enable ? &TutorialHighlightManager::HighlightTopUI
                                              : &TutorialHighlightManager::EndTopUIHighlight) {}
};

struct StartPassiveMachineProcessingTutorialCommand : ChangeTutorialCommand<PassiveMachine> {
  // A station of another kind converts to null, which makes the step invalid and keeps the refill
  // from being called on it.
  explicit StartPassiveMachineProcessingTutorialCommand(const Ref<Station>& station)
      : ChangeTutorialCommand(station.As<PassiveMachine>(), &PassiveMachine::ForceRefill) {}
};

struct FinishPassiveMachineProcessingTutorialCommand : ChangeTutorialCommand<PassiveMachine> {
  explicit FinishPassiveMachineProcessingTutorialCommand(const Ref<Station>& station)
      : ChangeTutorialCommand(station.As<PassiveMachine>(), [](PassiveMachine& supply) {
          // With no processing time there is nothing to hurry. Returning here leaves only the
          // change, so the step still succeeds.
          if (supply.processingTime <= 0) return;
          supply.InstantFinishWorking();
          supply.ForceResourceOnFinalPosition();
        }) {}
};

// Takes any kind of machine, unlike the two steps above.
struct OverwriteStationProcessingTimeTutorialCommand : ChangeTutorialCommand<Machine> {
  OverwriteStationProcessingTimeTutorialCommand(const Ref<Station>& station, float seconds)
      : ChangeTutorialCommand(station.As<Machine>(), [seconds](Machine& machine) {
          machine.processingTime = seconds;
          // The animation speed is derived from processingTime and does not follow it by itself.
          // With 5 seconds the 10 second clip runs at speed 2; with 0 the speed stays as it was.
          machine.MatchAnimationToProcessingTime();
        }) {}
};

// Starts or stops the level's clock.
struct SetGameTimerTutorialCommand : ChangeTutorialCommand<GameTimer> {
  // Stopping lasts beyond the step, so a script that stops the clock needs a second step to start
  // it again.
  SetGameTimerTutorialCommand(Ref<GameTimer> timer, bool running)
      : ChangeTutorialCommand(timer, running ? &GameTimer::StartTime : &GameTimer::StopTime) {}
};

// Switches the taps on all stations off or on.
struct SetMachinesDisableStatusTutorialCommand : ChangeTutorialCommand<TimeManagementTouchManager> {
  SetMachinesDisableStatusTutorialCommand(Ref<TimeManagementTouchManager> manager, bool disable)
      : ChangeTutorialCommand(manager, [disable](auto& touches) { touches.SetDisableAll(disable); }) {}
};

// Waits for one event of the level's requests.
template <Action TimeManagementRequests::* kEvent>
class WaitForRequestsEventCommand : public TutorialBaseCommand {
 public:
  // The event is a template argument, so each alias below is a type of its own with the same
  // behaviour.
  explicit WaitForRequestsEventCommand(Ref<TimeManagementRequests> spawner) : requests(spawner) {}
  bool isValid() override { return bool(requests); }
  // Only subscribes. The step stays open until the event is next raised, and an event raised
  // before this point does not count.
  void execute() override { ((*requests).*kEvent).Add(this, &TutorialBaseCommand::notifySuccess); }
  // The requests outlive the step and can raise the event again, so the subscription has to go or
  // a finished step would be notified once more.
  void preNotifyClean() override { ((*requests).*kEvent).RemoveAll(this); }
  // Lets the tutorial manager abort the step once the level is over, when the awaited event may no
  // longer come.
  bool WaitsOnPlay() const override { return true; }

 private:
  Ref<TimeManagementRequests> requests;
};

using WaitForActionShowedTutorialCommand = WaitForRequestsEventCommand<&TimeManagementRequests::onActionShowed>;
using WaitForRequestTutorialCommand = WaitForRequestsEventCommand<&TimeManagementRequests::onRequestSpawned>;
using WaitForLevelEndTutorialCommand = WaitForRequestsEventCommand<&TimeManagementRequests::onAllRequestsFinished>;

}  // namespace game::nursery
