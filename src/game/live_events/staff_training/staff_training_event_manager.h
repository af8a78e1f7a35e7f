#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"
#include "game/live_events/staff_training/staff_training_event_status.h"

namespace game {

class HospitalMainViewController;
struct StoreRecruitmentSceneModel;

// Opens the main screen of a staff training event.
struct StaffTrainingEventMainSceneModel : SceneModel {
  explicit StaffTrainingEventMainSceneModel(std::shared_ptr<StaffTrainingEventStatus> status)
      : SceneModel(SceneIndexEnum::StaffTrainingEventMainScene), eventStatus(std::move(status)) {}

  std::shared_ptr<StaffTrainingEventStatus> eventStatus;
};

// Introduces a staff training event.
struct StaffTrainingEventIntroductionPopUpModel : SmallPopUpModel {
  StaffTrainingEventIntroductionPopUpModel() { popUpIndex = PopUpSceneIndex::StaffTrainingEventIntroductionPopUp; }
};

// The hospitals that training missions are played in. Each answers null, or the empty id, if there is none.
struct StaffTrainingEventUtilities {
  static Ref<HospitalMainViewController> TryGetEventHospitalViewController();
  // The event hospital while it is on screen.
  static Ref<HospitalMainViewController> TryGetActiveHospitalViewController();
  static std::string TryGetEventHospitalId();
  static std::string TryGetActiveHospitalId();
};

// Runs the staff training events one at a time, and pays their final rewards.
class StaffTrainingEventManager : public Singleton<StaffTrainingEventManager>, public IEventManager {
 public:
  using EventPtr = std::shared_ptr<StaffTrainingEventStatus>;

  // Logs every fault that it finds.
  static bool IsEventDataCorrupted(const StaffTrainingEventDataEntry& row);

  bool IsAnyEventActive() const { return currentEvent != nullptr; }
  void Reload(Action onStopComplete = {}, Action onStartComplete = {});
  void PrepareConfigs();
  // Answers whether an event is current.
  bool TryStartNextEvent();
  void StopCurrentEvent();
  void NotifyCurrentEventChanged() { onEventChange(); }
  // Shows the reveal of the final reward, and answers whether one was waiting.
  bool TryShowQueuedEventRewardScene(bool closeAllAdditiveScenes);

  void EventStateChanged(StaffTrainingEventStatus& status) override;
  void SaveData(StaffTrainingEventStatus& status) override;
  void GiveEventReward(StaffTrainingEventStatus& status, Action onComplete) override;

  EventPtr currentEvent;
  bool IsInitialized = false;
  Event<> onEventChange;
  Event<EventPtr> onEventBegin;
  Event<EventPtr> onEventEnd;

 private:
  void OnAwake() override { Reload(); }
  Routine InitializationRoutine(Action onStartComplete);
  Routine KeepLookingForEvent();
  void LoadAvailableEventsData();
  void SortEventsByExecutionOrder();
  RowPtr<StaffTrainingEventDataEntry> PopNextEventData();
  void StartNextEvent(const RowPtr<StaffTrainingEventDataEntry>& row);
  void QueueEventRewardScene(const RowPtr<StaffDataEntry>& staff, int staffId);

  std::vector<RowPtr<StaffTrainingEventDataEntry>> _availableEventsData;
  RoutineHandle _initializationRoutine;
  RoutineHandle _search;
  std::shared_ptr<StoreRecruitmentSceneModel> _queuedGachaSceneModel;
};

}  // namespace game
