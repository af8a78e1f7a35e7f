#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

struct RuntimeEventData;
struct RuntimeEventStatus;

// Schedules the live events and moves the player between the hospitals and the event world.
class MissionEventManager : public Singleton<MissionEventManager> {
 public:
  void CheckForActiveEvent(bool initializeEventSchedule);
  void Initialize();
  bool IsAnyEventActive();
  bool HasPlayedAnyEvent();
  void ChangeGameWorld(bool changeCurrentScene, bool toMainHospital, Action onAccept = {}, Action onDecline = {});
  void ShowNarrative(bool goToEventWorld);
  void ShowEventStartPopUp();

  bool Initialized = false;
  bool IsInEventWorld = false;
  int HoursInMinutes = 60;
  std::shared_ptr<RuntimeEventData> CurrentEvent;
  std::shared_ptr<RuntimeEventData> PreviousEvent;
  // The event hospital last chosen on the world map.
  RowPtr<HospitalDataEntry> SelectedEventHospitalData;
  Ref<Object> SelectedEventHospitalTransform;

  Event<std::shared_ptr<RuntimeEventStatus>> OnEventStart;
  Event<std::shared_ptr<RuntimeEventStatus>> OnEventEnd;
  // Carries whether the player is now in the event world.
  Event<bool> OnGameWorldChange;
};

}  // namespace game
