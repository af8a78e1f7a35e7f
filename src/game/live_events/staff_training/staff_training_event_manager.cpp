/*
 * Picks which staff training event runs, keeps at most one current, and pays its final reward.
 * Reload waits for the data, the server time and the mission managers, then builds a sorted list
 * of usable rows, from which a polling routine takes the next event. A status reports back through
 * EventStateChanged, where a closed state ends the current event and starts the search anew. The
 * reveal of a new staff member is only queued when the reward is paid, and is shown by a later
 * call to TryShowQueuedEventRewardScene.
 */
#include "game/live_events/staff_training/staff_training_event_manager.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/app_core/time/calendar_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/gacha/recruitment_reward_flow_handler.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {

using namespace live;

namespace {

using Row = RowPtr<StaffTrainingEventDataEntry>;

constexpr float kSecondsBetweenTries = 5;

// The search and its checks use these without testing them for null, so PrepareConfigs has to wait
// until all are there.
bool AreDependenciesReady() {
  const auto design = DataManager::Instance();
  const auto profile = ProfileManager::Instance();
  const auto story = MissionManager::Instance();
  return design && design->IsDataReady && profile && profile->IsInitialized && CalendarManager::Instance() &&
         IsServerTimeKnown() && story && story->isInitialized && PassiveMissionManager::Instance() &&
         MissionEventMissionManager::Instance() && GameData::Items() && GameData::Items()->IsDataAvailable();
}

// Logs a fault, and answers true.
bool Fault(const std::string& text) {
  GameLog::LogError(text);
  return true;
}

bool IsStepDataMissionListCorrupted(const std::vector<std::string>& missionIds) {
  bool corrupted = false;
  for (const std::string& id : missionIds) {
    if (!Design().StaffTrainingEventMissionDataById.Contains(id))
      corrupted = Fault(id.empty() ? "Empty mission id." : "Invalid mission id " + id + ".");
  }
  return corrupted;
}

bool IsEventStepDataCorrupted(const StaffTrainingEventStepDataEntry& step, bool allowEmptyMissionList) {
  bool corrupted = false;
  if (step.staffName.empty()) {
    corrupted = Fault("Missing staff name.");
  } else if (!Design().StaffConfigurationDataMap.Contains(step.staffName)) {
    corrupted = Fault("Invalid staff id " + step.staffName);
  } else if (!GameData::Items()->Exists(step.staffName)) {
    corrupted = Fault("Missing item data for staff " + step.staffName);
  }
  if (step.missionIds.empty() && !allowEmptyMissionList) corrupted = Fault("Missing or empty missions list.");
  // The call stands to the left of || because bad mission ids must be logged even when the step is
  // already known to be corrupted.
  return IsStepDataMissionListCorrupted(step.missionIds) || corrupted;
}

std::optional<StaffTrainingEventState> SavedState(const Row& row) {
  const auto record = Profile().StaffTrainingEventStatusByEvenId.Get(row->id);
  return record ? std::optional(record->eventState) : std::nullopt;
}

bool IsUnfinishedEvent(const Row& row) { return SavedState(row) && SavedState(row) != StaffTrainingEventState::Closed; }

// The id may belong to a story, passive or mission event mission, and is looked up in that order.
// Without a config, or when none of the three knows the id, nothing holds the event back.
bool HasPlayerCompletedAllRequiredMissions() {
  const auto config = InitializationManager::Instance()->VorluConfig;
  if (!config || !config->staffEventConfigData) return true;
  const std::string& id = config->staffEventConfigData->requiredMission;
  if (MissionManager::Instance()->missionStatus.Contains(id))
    return MissionManager::Instance()->MissionHasBeenClaimed(id);
  if (const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(id))
    return passive->passiveMissionState == PassiveMissionStates::Killed;
  const auto state = MissionEventMissionManager::Instance()->StateOfMission(id);
  return !state || state == MissionStates::Completed || state == MissionStates::Killed;
}

bool HasPlayerRequiredLevel(const Row& row) { return PlayerLevel() >= row->minPlayerLevel; }

bool CanRunEvent(const Row& row) { return HasPlayerRequiredLevel(row) && HasPlayerCompletedAllRequiredMissions(); }

// Paid in place of a staff member whom the player already has. Any rank not named here gives 500.
int GemsForDuplicate(StaffRank rank) {
  switch (rank) {
    case StaffRank::NONE: return 50;
    case StaffRank::SILVER: return 100;
    case StaffRank::GOLD: return 200;
    default: return 500;
  }
}

}  // namespace

Ref<HospitalMainViewController> StaffTrainingEventUtilities::TryGetEventHospitalViewController() {
  return Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::EventHospital).As<HospitalMainViewController>();
}

Ref<HospitalMainViewController> StaffTrainingEventUtilities::TryGetActiveHospitalViewController() {
  const auto eventHospital = TryGetEventHospitalViewController();
  return eventHospital ? eventHospital : ActiveHospital();
}

// The event asked here is the current mission event, not the staff training event, whose missions
// borrow that hospital.
std::string StaffTrainingEventUtilities::TryGetEventHospitalId() {
  if (const auto event = Events().CurrentEvent) return Design().getEventHospitalId(event->status->Id);
  GameLog::Log(
      "[StaffTrainingEvent] Can't find hospital id for current Mission Event. Any Mission Event is not currently "
      "available.");
  return {};
}

std::string StaffTrainingEventUtilities::TryGetActiveHospitalId() {
  const std::string id = TryGetEventHospitalId();
  const auto active = ActiveHospital();
  return id.empty() && active ? active->hospitalId : id;
}

// Goes through all the steps instead of stopping at the first bad one. Only the step at index 0
// may lack missions: with stepIds {a, b}, an empty list passes for a but makes the row corrupted
// for b.
bool StaffTrainingEventManager::IsEventDataCorrupted(const StaffTrainingEventDataEntry& row) {
  if (row.stepIds.empty()) return Fault("Missing or empty step list.");
  bool corrupted = false;
  for (size_t index = 0; index < row.stepIds.size(); ++index) {
    const std::string& id = row.stepIds[index];
    const auto step = Design().StaffTrainingEventStepDataById.Get(id);
    if (!step) {
      corrupted = Fault(id.empty() ? "Empty step id." : "Invalid step id " + id + ".");
    } else if (IsEventStepDataCorrupted(*step, index == 0)) {
      corrupted = Fault("Staff Training Event step data " + id + " is corrupted.");
    }
  }
  return corrupted;
}

void StaffTrainingEventManager::Reload(Action onStopComplete, Action onStartComplete) {
  // While an earlier initialization still waits, the whole call is ignored, callbacks included.
  if (_initializationRoutine.IsRunning()) return;
  IsInitialized = false;
  _search.Stop();
  _availableEventsData.clear();
  // The list has to be empty by now. Ending a current event starts a search, which would otherwise
  // take one of the old rows; with nothing to take, it ends by itself.
  StopCurrentEvent();
  onStopComplete();
  _initializationRoutine = StartRoutine(InitializationRoutine(onStartComplete));
}

Routine StaffTrainingEventManager::InitializationRoutine(Action onStartComplete) {
  co_await WaitUntil(AreDependenciesReady);
  PrepareConfigs();
  // The search starts before IsInitialized is set, so an event may already be current when others
  // see the flag. They have to look at currentEvent besides listening to onEventBegin.
  _search = StartRoutine(KeepLookingForEvent());
  IsInitialized = true;
  onStartComplete();
}

// Polls, because the player may reach the level or finish the required mission at any time. Ends
// once an event is current or the list is empty; StopCurrentEvent starts it again.
Routine StaffTrainingEventManager::KeepLookingForEvent() {
  while (!TryStartNextEvent() && !_availableEventsData.empty()) co_await WaitSeconds(kSecondsBetweenTries);
}

void StaffTrainingEventManager::PrepareConfigs() {
  LoadAvailableEventsData();
  SortEventsByExecutionOrder();
}

// An event that was started but not closed stays in the list, so that it can be resumed after a
// restart.
void StaffTrainingEventManager::LoadAvailableEventsData() {
  _availableEventsData.clear();
  for (const auto& [id, row] : Design().StaffTrainingEventDataByEventId) {
    if (!row->enabled || SavedState(row) == StaffTrainingEventState::Closed) continue;
    if (IsEventDataCorrupted(*row)) {
      GameLog::LogError("Staff Training Event data " + id + " is corrupted.");
    } else {
      _availableEventsData.push_back(row);
    }
  }
}

// Lower priority values come first, and the id in lower case breaks ties: (1, "b") precedes (2,
// "a"), and at equal priority "a" precedes "B".
void StaffTrainingEventManager::SortEventsByExecutionOrder() {
  std::ranges::sort(_availableEventsData, {},
                    [](const Row& row) { return std::pair(row->priority, ToLower(row->id)); });
}

bool StaffTrainingEventManager::TryStartNextEvent() {
  if (currentEvent) return true;
  const Row row = PopNextEventData();
  if (row) StartNextEvent(row);
  return row != nullptr;
}

// An unfinished event goes first whatever its priority, and its level and mission conditions are
// not tested again: one half done at priority 5 beats a fresh one at priority 1. Removing the row
// keeps it from being offered again before the next load.
Row StaffTrainingEventManager::PopNextEventData() {
  auto next = std::ranges::find_if(_availableEventsData, IsUnfinishedEvent);
  if (next == _availableEventsData.end()) next = std::ranges::find_if(_availableEventsData, CanRunEvent);
  if (next == _availableEventsData.end()) return nullptr;
  const Row row = *next;
  _availableEventsData.erase(next);
  return row;
}

void StaffTrainingEventManager::StartNextEvent(const Row& row) {
  Profile().StaffTrainingEventStatusByEvenId.Add(row->id, std::make_shared<StaffTrainingEventProfileData>());
  const auto record = Profile().StaffTrainingEventStatusByEvenId.At(row->id);
  if (row->introNarrativeIds.empty()) record->hasSeenIntroNarrative = true;
  if (!record->hasSeenIntroNarrative) {
    // The list is rebuilt at each start until the introduction has been seen. Without the
    // clearing, a resumed event would get its narratives twice.
    record->introNarratives.clear();
    for (const std::string& id : row->introNarrativeIds)
      record->introNarratives.push_back(Design().StaffTrainingEventNarrativesDataById.Get(id));
  }
  // Made current before Initialize and StartEvent, since EventStateChanged heeds only the current
  // event and would ignore a change reported during these calls. The local copy keeps the status
  // alive should it be closed meanwhile.
  const EventPtr event = currentEvent = std::make_shared<StaffTrainingEventStatus>(*this, row, record, Design());
  event->Initialize();
  event->StartEvent();
  onEventBegin(event);
  onEventChange();
}

void StaffTrainingEventManager::StopCurrentEvent() {
  if (!currentEvent) return;
  onEventEnd(currentEvent);
  currentEvent = nullptr;
  _search = StartRoutine(KeepLookingForEvent());
  // If the search found a successor right away, StartNextEvent has already announced the change.
  if (!currentEvent) onEventChange();
}

// The comparison keeps a late report from an ended event from stopping its successor.
void StaffTrainingEventManager::EventStateChanged(StaffTrainingEventStatus& status) {
  if (&status == currentEvent.get() && status.EventState() == StaffTrainingEventState::Closed) StopCurrentEvent();
}

void StaffTrainingEventManager::SaveData(StaffTrainingEventStatus& status) {
  Profile().StaffTrainingEventStatusByEvenId.Set(status.EventId(), status.profileData);
  SaveProfile();
}

// Pays with the staff member of the completed step, or with gems and no reveal if the player
// already has them. For a new one, onComplete waits until the item balance has been credited.
// Without a completed step it is not called.
void StaffTrainingEventManager::GiveEventReward(StaffTrainingEventStatus& status, Action onComplete) {
  const StepStatus* step = status.CompletedStepStatus();
  if (!step) return GameLog::LogError("Can't give event reward. Player hasn't any step completed.");
  const RowPtr<StaffDataEntry> staff = step->staffData;
  if (Profile().hasStaffProfileDataByType(staff->stafftypeid)) {
    MissionManager::Instance()->giveReward(GemsForDuplicate(staff->staffrank), MissionRewardType::HardCurrency, {}, {});
    return onComplete();
  }
  GameData::Items()
      ->Item(staff->stafftypeid)
      ->Balance(1, StaffTrainingEvent::Constants::REASON_EVENT_REWARD, "StaffTrainingEvent", status.EventId(), {},
                {this, [this, staff, onComplete] {
                   int staffId = -1;
                   RecruitmentRewardFlowHandler::UpdateProfileWithStaffReward(staff->stafftypeid, nullptr, staffId);
                   // Saved before the reveal is queued. The queue lives only in memory, so a
                   // restart costs the reveal but not the staff member.
                   SaveProfile();
                   QueueEventRewardScene(staff, staffId);
                   onComplete();
                 }});
}

void StaffTrainingEventManager::QueueEventRewardScene(const RowPtr<StaffDataEntry>& staff, int staffId) {
  const auto model = _queuedGachaSceneModel = std::make_shared<StoreRecruitmentSceneModel>();
  model->itemGivenIdx = staffId;
  model->hospitalController = StaffTrainingEventUtilities::TryGetActiveHospitalViewController();
  model->RewardInstanceEntry = std::make_shared<RewardInstancesEntry>(
      RewardInstancesEntry{"StaffTrainingEventReward", {staff->stafftypeid}, {EnumName(ItemTypeEnum::StaffCard)}, {1}});
  model->gachaBoxRank = StaffHelper::StaffRankToGachaRank(staff->staffrank);
  model->duplicatedStaff = staff;
}

bool StaffTrainingEventManager::TryShowQueuedEventRewardScene(bool closeAllAdditiveScenes) {
  if (!_queuedGachaSceneModel) return false;
  // The exchange empties the queue before the scene loads, so a second call answers false instead
  // of showing the same reveal again.
  Scenes().AddSceneAsync(std::exchange(_queuedGachaSceneModel, nullptr),
                         {.closeLastAdditiveScene = closeAllAdditiveScenes, .queueLoad = true});
  return true;
}

}  // namespace game
