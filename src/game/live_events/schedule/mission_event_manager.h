#pragma once

#include "game/app_core/singleton.h"
#include "game/app_core/util/indexed_list.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class RuntimeEventPlayerProgress;
struct RuntimeEventData;
struct RuntimeEventReward;
struct RuntimeEventStatus;
namespace MissionEvent {
struct MissionStatus;
}

// Schedules the live events and moves the player between the hospitals and the event world.
class MissionEventManager : public Singleton<MissionEventManager> {
 public:
  using EventPtr = std::shared_ptr<RuntimeEventData>;

  // Building the schedule rewrites the rows' ids, so it is done once after they are loaded.
  void CheckForActiveEvent(bool initializeEventSchedule);
  void Initialize();

  bool IsAnyEventActive() const;
  bool HasPlayedAnyEvent() const;
  // The current event, or else the previous one; may be null.
  EventPtr LatestEvent() const { return CurrentEvent ? CurrentEvent : PreviousEvent; }
  const IndexedList<EventPtr>& EventsSchedule() const { return _eventsSchedule; }

  // Each answers the new score. A mission scores its first reward of event reputation.
  int64_t AddEventScore(const MissionEvent::MissionStatus& missionStatus);
  int64_t AddEventScore(int amount) { return AddScore(amount); }
  int64_t AddScore(int amount);
  // Forgets an event that is over.
  void ResetEventProgress(const std::string& eventId);

  // From the main world into the event world, or back to the hospital or the map.
  void ChangeGameWorld(bool changeCurrentScene, bool toMainHospital, Action onAccept = {}, Action onDecline = {});
  // Fetches the event's packages first, if the narrative leads into its world.
  void ShowNarrative(bool goToEventWorld);
  void GoToNarrative(bool goToEventWorld);

  // Whether the event's packages are being asked about or fetched.
  bool IsFetchingPackages() const { return _packagesQuestion.IsRunning() || _packagesDownload.IsRunning(); }

  void ShowEventStartPopUp();
  // These two wait until nothing covers the hospital.
  void CleanShowEventStartPopUp();
  void ShowEventEndPopUp();
  static bool IsHospitalUncovered();

  EventPtr CurrentEvent;
  // Of the events that have expired, the one that did so last.
  EventPtr PreviousEvent;
  bool Initialized = false;
  int HoursInMinutes = 60;
  bool IsInEventWorld = false;
  // The event hospital last chosen on the world map.
  RowPtr<HospitalDataEntry> SelectedEventHospitalData;
  Ref<Object> SelectedEventHospitalTransform;

  Event<std::shared_ptr<RuntimeEventStatus>> OnEventStart;
  Event<std::shared_ptr<RuntimeEventPlayerProgress>> OnEventScoreChange;
  Event<std::shared_ptr<RuntimeEventReward>> OnMilestoneReached;
  // Carries whether rewards are still pending.
  Event<bool> OnRewardClaimed;
  // Carries whether the player is now in the event world.
  Event<bool> OnGameWorldChange;
  Event<std::shared_ptr<RuntimeEventStatus>> OnEventEnd;

 private:
  void BuildSchedule();
  void OfferAsPreviousEvent(const EventPtr& event);
  void ResumeMissedEnd();
  Routine EventTimer();
  void StartFirstDueEvent();
  void EndCurrentEvent();
  void DownloadEventPackages(Action onAccept, Action onDecline, Action onDownloaded);
  void EnterEventWorld();
  void SetWorld(bool eventWorld);
  Routine ShowStartScreenWhenUncovered();
  Routine ShowEndScreenWhenUncovered();

  IndexedList<EventPtr> _eventsSchedule;
  RoutineHandle _packagesQuestion, _packagesDownload;
  RoutineHandle eventTimerCoroutine;
  RoutineHandle showEventStartPopUpCoroutine;
  RoutineHandle showEventEndPopUpCoroutine;
};

// Whether the player is in the event hospital's world.
bool InEventWorld();

}  // namespace game
