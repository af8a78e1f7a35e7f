#pragma once

#include <any>

#include "engine/base/date_time.h"
#include "game/app_core/events/event_dispatcher.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Decides when a guided-tutorial step may show, and shows it. One step is open at a time, and a step counts as seen
// from its display on.
class VodOdoManager : public Singleton<VodOdoManager> {
 public:
  // Both ranges include their ends.
  static void SetVodOdoSeenDataRange(VodOdoID first, VodOdoID last, std::string_view message = {});
  static void ResetVodOdoSeenDataRange(VodOdoID first, VodOdoID last, std::string_view message = {});

  // True when the step is shown, and also when it has no design row.
  bool RequestVodOdoDisplay(VodOdoID id, const std::string& entryMission = {}, Action onCloseAction = {},
                            Action onOpenAction = {}, std::any customData = {}, bool checkCompleted = false);
  // Requests the step once the game is ready for it. False if that was asked before in this run.
  bool RequestVodOdoDisplayUntilShown(VodOdoID id);
  // For a step that points at the hospital's buttons and is asked for only once: waits until they are in view.
  void RequestVodOdoInHospital(VodOdoID id, Action onCloseAction = {}, const std::string& entryMission = {});
  // Withdraws the step that offers to rush a construction, after the construction has ended by itself.
  void RequestVodOdoRefresh();
  // `checkCompleted` asks for missions that are completed rather than merely seen.
  bool CanExecuteVodOdo(VodOdoID id, const std::string& entryMission = {}, RowPtr<VodOdoDataEntry> vodOdoData = nullptr,
                        bool checkCompleted = false);
  // Shows a step without any test.
  void DisplayVodOdo(RowPtr<VodOdoDataEntry> row, Action onCloseAction = {}, Action onOpenAction = {},
                     std::any customData = {}, bool doNotSetSeenFlag = false);
  bool IsThereAVododoRequested() const { return _currentVodOdoData != nullptr; }
  void CleanCurrentVodOdoData();
  // When the step that introduces the side tasks was last displayed.
  DateTime TutorialStepStartTime() const { return _tutorialStepStartTime; }

  VodOdoID CurrentVodOdoID = VodOdoID::None;

 private:
  void OnAwake() override;
  void BeforeOnDestroy() override;

  Routine WaitForDependencies();
  Routine RequestWhenReady(VodOdoID id);
  // Repairs the seen flags of a lesson that was left half done, or that an older save has outgrown.
  void ApplyFlowFixes();
  void RegisterForEvents();
  // A dialogue or a reveal asks for these as it closes, so quitting before that would lose them.
  void ResumeLessons();

  // The scripted follow-ups, in vod_odo_follow_ups.cpp. For some steps the first acts at once.
  Action GetOnOpenAction(const VodOdoDataEntry& row);
  Action GetOnCloseAction(const VodOdoDataEntry& row);
  Event<bool> GetCustomBackTransitionAction(const VodOdoDataEntry& row);

  std::optional<Utilities::EventRegistry> _eventRegistry;
  RowPtr<VodOdoDataEntry> _currentVodOdoData;
  std::map<VodOdoID, RoutineHandle> _activeVodOdoesRoutines;
  DateTime _tutorialStepStartTime;
  RoutineHandle _initRoutine;
};

}  // namespace game
