/*
 * Works out the state of each event department from its saved status, its rows and its missions,
 * and shows it. Init() is the centre: it runs at the start and again on event changes, mission
 * updates and timer callbacks, repeats ChooseState() until a state comes out, then lets Enter()
 * set the art and the visible groups. The saved status is shared with the profile's record, so a
 * level or an upgrade changed here is changed there. The grid keeps the departments by id and
 * handles selection, clicks by index and camera moves.
 */
#include "game/live_events/departments/event_department_logic.h"

#include "engine/graphics/camera.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/live_events/departments/event_department_asset_logic.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/event_mission_button_base.h"
#include "game/live_events/missions/event_mission_scene.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

using namespace live;

namespace {

MissionEventMissionManager& Missions() { return *MissionEventMissionManager::Instance(); }

// The order of MissionsOf() decides which mission wins when several pass the test. Null if none
// does.
template <class Test>
EventDepartmentLogic::Mission FirstMissionOf(const std::string& departmentId, Test test) {
  for (const auto& mission : Missions().MissionsOf(departmentId)) {
    if (test(*mission)) return mission;
  }
  return nullptr;
}

}  // namespace

RowPtr<EventDepartmentDataEntry> EventDepartmentRuntimeStatus::departmentData() const {
  const auto row = std::ranges::find(departmentsData, profileStatus->currentEvo, &EventDepartmentDataEntry::evonumber);
  return row == departmentsData.end() ? nullptr : *row;
}

// Adds up the levels passed and the present one, because it is compared with the count of every
// claimed mission, not just those since the last evolution. With rows that ask for 3, 4 and 5
// missions, level 2 gives 3 + 4 = 7. Rows are taken by place here but by evonumber in
// departmentData(), so they must be in the order of their levels. The minimum keeps the index
// within the rows.
int EventDepartmentRuntimeStatus::missionsToNextEvo() const {
  int total = 0;
  for (int level = 0; level < std::min(profileStatus->currentEvo, evosAmount()); ++level)
    total += departmentsData[level]->missionstonextevo;
  return total;
}

bool EventDepartmentRuntimeStatus::IsAvailable(DateTime eventStart, DateTime now) const {
  const auto row = departmentData();
  return row && eventStart.AddMinutes(row->releasetime * static_cast<float>(Events().HoursInMinutes)) <= now;
}

// The release times of the level and of the mission add up. With HoursInMinutes at 60, a level
// released after 24 hours and a mission after 6 give 30 hours, or 1800 minutes after the event's
// start. A level without a row adds 0.
DateTime EventDepartmentRuntimeStatus::GetMissionDeliveryDate(const MissionEvent::MissionStatus& missionStatus,
                                                              DateTime eventStart) const {
  const auto row = departmentData();
  const float hours = (row ? row->releasetime : 0) + missionStatus.missionData->releasetime;
  return eventStart.AddMinutes(hours * static_cast<float>(Events().HoursInMinutes));
}

std::optional<EventDepartmentRuntimeStatus> EventDepartmentLogic::GetDepartmentStatus(const std::string& eventId,
                                                                                      const std::string& id) {
  const auto record = Profile().ProfileMissionEventData.Get(eventId);
  if (!record) return std::nullopt;
  // A department that the record doesn't know yet gets a status here, so At() below finds one. The
  // result points to the record's own status, not to a copy.
  record->EventDepartments.Add(id,
                               std::make_shared<EventDepartmentProfileStatus>(EventDepartmentProfileStatus{.id = id}));
  return EventDepartmentRuntimeStatus{record->EventDepartments.At(id),
                                      Design().EventDepartmentsDataMap.Get(BaseIdOf(eventId)).Get(id)};
}

Vec2i EventDepartmentLogic::GetCompletedMissions(const std::string& id) {
  const auto missions = Missions().MissionsOf(id);
  return {std::ranges::count_if(missions, &EventMissionStatusBase::IsKilled), missions.size()};
}

// Dormant missions don't count as active. One that is in the list passes this test and that of
// GetNextAvailableMission(), so both may return the same mission.
EventDepartmentLogic::Mission EventDepartmentLogic::GetCurrentActiveMission(const std::string& id) {
  return FirstMissionOf(id, [](const auto& mission) {
    return mission.IsInList() || mission.IsCompletedWaitPrize() || mission.IsProcessing() ||
           mission.IsInState(MissionStates::Completed);
  });
}

EventDepartmentLogic::Mission EventDepartmentLogic::GetNextAvailableMission(const std::string& id) {
  const Mission next =
      FirstMissionOf(id, [](const auto& mission) { return mission.IsInList() || mission.IsDormant(); });
  if (!next) {
    // Having finished them all is no fault; never having had any is.
    const auto log = Missions().MissionsOf(id).empty() ? GameLog::LogError : GameLog::Log;
    log(Format("The event [{0}] has no mission left for the department [{1}]",
               Events().CurrentEvent ? Events().CurrentEvent->status->Id : "", id));
  }
  return next;
}

void EventDepartmentLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, departmentId, highlightContainer, timerLabel, timerController, passiveTimerController, lockContainer,
         lockedStateConfig, availableStateConfig, readyToClaimStateConfig, upgrading, processingPassive, ended);
  // These four may be absent from a scene: the first two are tested before use, and the labels are
  // written through WriteLabel(). The required fields above are used without a test.
  OPTIONAL_FIELDS(fields, departmentAssetController, uiContainer, missionsCompleted, levelLabel);
  METHODS(fields, OnClick);
}

Routine EventDepartmentLogic::InitWhenReady() {
  co_await WaitUntil(IsEventManagerReady);
  Init();
}

void EventDepartmentLogic::Subscribe() {
  // Init() calls this on every run that finds the manager ready, and is itself the handler. The
  // flag keeps it from being added again each time.
  if (eventsReady) return;
  eventsReady = true;
  Events().OnEventStart.Add(this, &EventDepartmentLogic::Init);
  Events().OnEventScoreChange.Add(this, &EventDepartmentLogic::Init);
  Missions().OnGlobalEventMissionCompletitionCheck.Add(this, &EventDepartmentLogic::Init);
  Missions().OnEventMissionUpdate.Add(this, &EventDepartmentLogic::Init);
}

void EventDepartmentLogic::Init() {
  // Comes before the early returns, so a department is in the grid even while no event is active;
  // the grid's camera routine waits for that count. A repeated call only replaces the entry of the
  // same id.
  EventDepartmentGridLogic::Instance()->SubscribeDepartment(departmentId, this);
  if (!IsEventManagerReady())
    return GameLog::LogWarning("Unable to initialize EventDepartmentLogic. EventManager is null or is not initialized");
  Subscribe();
  const auto event = Events().CurrentEvent;
  if (!event) {
    GameLog::LogWarning("Unable to initialize EventDepartmentLogic. There is no event active");
    // It keeps its look, if it has one; the scene's load waits for that.
    if (state == State::None) Enter(State::None, 0);
    return;
  }
  if (departmentId.empty()) {
    GameLog::LogWarning("Unable to initialize department. DepartmentId is null");
    return Enter(State::None, 0);
  }
  // The rows must be looked up before Enter() below asks for a level's art.
  if (departmentAssetController) departmentAssetController->Init(departmentId);
  departmentStatus = GetDepartmentStatus(event->status->Id, departmentId);
  if (!departmentStatus || !departmentStatus->departmentData())
    return Enter(State::None, departmentStatus ? departmentStatus->profileStatus->currentEvo : 0);

  missionsProgress = GetCompletedMissions(departmentId);
  // ChooseState() returns nothing after it has begun or ended an upgrade. A finished upgrade from
  // level 1 to 2, say, clears the flag and raises the level in the first pass, and the second pass
  // chooses by the new level. This ends because each finished upgrade raises the level, and none
  // begins once hasNextEvo() is false.
  std::optional<State> chosen;
  while (!chosen) chosen = ChooseState();
  // Written after the loop, which may have raised the level that the label shows.
  ShowLabels();
  Enter(*chosen, departmentStatus->profileStatus->currentEvo);
}

void EventDepartmentLogic::ShowLabels() {
  WriteLabel(missionsCompleted, Format("{0}/{1}", missionsProgress.x, missionsProgress.y));
  WriteLabel(levelLabel,
             Format("{0}/{1}", departmentStatus->profileStatus->currentEvo, departmentStatus->evosAmount()));
}

// The order gives the priority: a running upgrade hides the missions, then comes a passive mission
// in progress, then a prize to claim, and only then the next mission. Both timers are ended first,
// as the branches below start the one they need.
std::optional<EventDepartmentLogic::State> EventDepartmentLogic::ChooseState() {
  EventDepartmentProfileStatus& saved = *departmentStatus->profileStatus;
  timerController->Finish(true);
  passiveTimerController->StopAllRoutines();
  if (saved.upgrading) return FollowUpgrade();

  currentMissionStatus = GetCurrentActiveMission(departmentId);
  TimeSpan passed, total;
  if (currentMissionStatus) Missions().updatePassiveMissionData(currentMissionStatus, passed, total);
  // Read after the update above, so that the saved flag and the state follow the mission as it now
  // stands.
  saved.isPassiveMissionActive = currentMissionStatus && currentMissionStatus->IsProcessing();
  if (saved.isPassiveMissionActive) {
    // Init() is handed over as the callback, so the timer can have the state worked out anew.
    passiveTimerController->StartEventPassiveMission(currentMissionStatus->PassiveRecord(), {},
                                                     {this, &EventDepartmentLogic::Init});
    return State::ProcessingPassive;
  }
  if (currentMissionStatus && currentMissionStatus->IsCompletedWaitPrize()) return State::ReadyToClaim;
  return OfferNextMission();
}

// The delay comes from the row of the level being left, as currentEvo rises only at the end. A
// start at 12:00:00 with a buildingdelay of 300 shows the countdown until 12:05:00, and at that
// very moment the upgrade counts as over. Without a row the delay is 0, and the upgrade ends at
// once.
std::optional<EventDepartmentLogic::State> EventDepartmentLogic::FollowUpgrade() {
  EventDepartmentProfileStatus& saved = *departmentStatus->profileStatus;
  const auto row = departmentStatus->departmentData();
  const DateTime end = DateTime::FromFileTimeUtc(saved.upgradeStartTime).AddSeconds(row ? row->buildingdelay : 0);
  if (end > TimeManager::Now()) {
    ShowCountdown(end, "DepartmentMenus/Building_Progress_Title");
    return State::Upgrading;
  }
  saved.upgrading = false;
  ++saved.currentEvo;
  return std::nullopt;
}

// The checks run from the mission to the evolution: is there one left, is it released, is its
// condition met, and only then, are enough missions claimed to evolve. An upgrade thus waits until
// the next mission could be played, and doesn't begin when no mission is left.
std::optional<EventDepartmentLogic::State> EventDepartmentLogic::OfferNextMission() {
  nextMissionStatus = GetNextAvailableMission(departmentId);
  if (!nextMissionStatus) return State::Ended;
  const DateTime start = Events().CurrentEvent->status->StartTime;
  if (!departmentStatus->IsMissionAvailable(*nextMissionStatus, start, TimeManager::Now())) {
    ShowCountdown(departmentStatus->GetMissionDeliveryDate(*nextMissionStatus, start), "Event/General/New_Cases_In");
    return State::Locked;
  }
  if (!MissionEventMissionManager::checkCondition(nextMissionStatus->id, nextMissionStatus->missionCondition)) {
    // A condition has no date to count down to, so the lock is shown in place of the timer, the
    // reverse of ShowCountdown().
    lockContainer->SetActive(true);
    timerController->SetActive(false);
    return State::Locked;
  }
  // If the first of two rows asks for 3 missions, a department at level 1 stays available with 2
  // claimed and begins its upgrade with 3. At level 2 there is no further row, so it stays
  // available however many are claimed.
  if (!departmentStatus->hasNextEvo() || missionsProgress.x < departmentStatus->missionsToNextEvo())
    return State::Available;
  // Both fields are needed together: the flag sends the next pass of ChooseState() to
  // FollowUpgrade(), which counts from this start time.
  departmentStatus->profileStatus->upgrading = true;
  departmentStatus->profileStatus->upgradeStartTime = TimeManager::Now().ToFileTimeUtc();
  return std::nullopt;
}

void EventDepartmentLogic::ShowCountdown(DateTime end, const std::string& captionKey) {
  lockContainer->SetActive(false);
  timerController->SetActive(true);
  // The timer gets Init() as its callback, which replaces the countdown with whatever state is
  // then due.
  timerController->Init(TimeManager::Now(), end, {}, {this, &EventDepartmentLogic::Init});
  timerLabel->SetText(Translate(captionKey));
}

void EventDepartmentLogic::Enter(State newState, int evoNumber) {
  // Must be set before UpdateVisualState(), which reads it.
  state = newState;
  SafeSetDepartmentEvo(evoNumber);
  UpdateVisualState();
}

void EventDepartmentLogic::SafeSetDepartmentEvo(int evoNumber) {
  if (departmentAssetController) departmentAssetController->SetEvo(evoNumber);
}

void EventDepartmentLogic::UpdateVisualState() {
  const std::pair<State, const Look&> looks[] = {{State::Locked, lockedStateConfig},
                                                 {State::Available, availableStateConfig},
                                                 {State::ReadyToClaim, readyToClaimStateConfig},
                                                 {State::Upgrading, upgrading},
                                                 {State::ProcessingPassive, processingPassive},
                                                 {State::Ended, ended}};
  // A group may belong to several states, so all go off before any comes on.
  for (const bool on : {false, true}) {
    // State::None has no entry in the table, so in that state the second round turns nothing on.
    for (const auto& [shownIn, groups] : looks) {
      if (on && shownIn != state) continue;
      for (const CanvasGroupConfig& group : groups) group.SetActive(on);
    }
  }
  if (!uiContainer) return;
  uiContainer->interactable = state != State::None;
  uiContainer->alpha = state != State::None ? 1 : 0;
}

void EventDepartmentLogic::OnSelect(bool selected) { highlightContainer->alpha = selected ? 1 : 0; }

void EventDepartmentLogic::OnClick() {
  if (!InputManager::Instance()->NativeInputIsActive) return;
  const auto grid = EventDepartmentGridLogic::Instance();
  // A mission that is running or waiting to be claimed comes before the next one on offer.
  const Mission mission = currentMissionStatus ? currentMissionStatus : nextMissionStatus;
  // In the other states a click opens no scene, but the department is still selected at the end.
  const bool isOpen = state == State::Available || state == State::ReadyToClaim || state == State::ProcessingPassive;
  if (isOpen && mission && Events().CurrentEvent) {
    Scenes().AddSceneAsync(
        std::make_shared<EventMissionSceneModel>(Events().CurrentEvent->status->Id, departmentId, mission->id),
        {.closeLastAdditiveScene = true});
    AnalyticsManager::UIElementClicked("Event Mission Button");
    grid->TargetCameraToDepartment(this);
  }
  grid->TriggerDepartmentSelect(departmentId);
}

void EventDepartmentGridLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, inputCameraLogic, departmentSubscribeCount, rushPassiveTitle, rushPassiveDesc, rushPassiveDecline);
}

void EventDepartmentGridLogic::TriggerAllDepartmentsVisualStateUpdate() {
  for (const auto& [id, department] : departmentControllers) {
    if (department) department->UpdateVisualState();
  }
}

void EventDepartmentGridLogic::TriggerDepartmentSelect(const std::string& departmentId) {
  for (const auto& [id, department] : departmentControllers) {
    // Every department gets the call, so the highlight leaves the others. An id that isn't in the
    // grid clears them all.
    if (department) department->OnSelect(id == departmentId);
  }
}

Ref<EventDepartmentLogic> EventDepartmentGridLogic::DepartmentAt(int index) const {
  // Tested first because with no departments the upper bound would be -1, below the lower one,
  // which std::clamp doesn't allow. With four departments, index 9 gives the last and -2 the
  // first. The places follow the string order of the ids, in which "10" comes before "2".
  if (departmentControllers.empty()) return nullptr;
  return std::next(departmentControllers.begin(),
                   std::clamp(index, 0, static_cast<int>(departmentControllers.size()) - 1))
      ->second;
}

void EventDepartmentGridLogic::ClickOnDepartment(int index) {
  if (const auto department = DepartmentAt(index)) department->OnClick();
}

Routine EventDepartmentGridLogic::TargetCameraToDepartmentCoroutine(int index) {
  // Each department that registers can shift the places of the others, so an index is used only
  // when the expected number is in the map.
  co_await WaitUntil([this] { return std::ssize(departmentControllers) >= departmentSubscribeCount; });
  if (const auto department = DepartmentAt(index)) co_await TargetCameraToDepartmentCoroutine(department);
}

Routine EventDepartmentGridLogic::TargetCameraToDepartmentCoroutine(Ref<EventDepartmentLogic> department) {
  while (!inputCameraLogic->GetMainCamera()) {
    GameLog::LogError("No main camera found");
    co_await NextFrame();
  }
  inputCameraLogic->ZoomToWorldPoint(department->object->WorldPosition());
  // The player can't move the camera while it zooms. Movement comes back after the zoom's full
  // time and the end of that frame.
  inputCameraLogic->MovementEnabled = false;
  co_await WaitSeconds(inputCameraLogic->zoomToWorldTotalTime);
  co_await EndOfFrame();
  inputCameraLogic->MovementEnabled = true;
}

void EventDepartmentGridLogic::OpenRushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record,
                                                      TimeSpan timePassed, TimeSpan timeTotal,
                                                      Ref<HospitalMainViewController> hospitalController) {
  const auto model = EventMissionButtonBase::RushOffer(std::move(record), timePassed, timeTotal, hospitalController);
  // RushOffer() may give no model, and then no pop-up opens. Otherwise the event's own texts are
  // set before the pop-up is shown.
  if (!model) return;
  model->isEventMission = true;
  model->titleTextKey = rushPassiveTitle;
  model->descriptionTextKey = rushPassiveDesc;
  model->buttonDeniedTextKey = rushPassiveDecline;
  PopUps().ShowPopUp(model);
}

}  // namespace game
