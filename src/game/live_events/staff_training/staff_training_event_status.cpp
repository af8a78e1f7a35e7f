/*
 * Keeps the progress of one staff training event in its saved record and moves it through steps,
 * missions, cooldowns and states. Completing a mission advances the mission index, a full step
 * advances the step index, and the last step or the end of the event's time makes the event
 * Completed; a claim then closes it. Timers do not run by themselves: UpdateTimers has to be
 * called to notice that one has ended. Changes either save at once or set a flag that TrySaveData
 * acts on, and listeners hear of progress through onProgressUpdated.
 */
#include "game/live_events/staff_training/staff_training_event_status.h"

#include "game/app_core/time/time_manager.h"
#include "game/live_events/event_support.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"

namespace game {

using namespace live;

namespace {

using enum StaffTrainingEventState;

// Unlike std::clamp it takes bounds in the wrong order, and then the upper one wins.
int Confine(int value, int low, int high) { return value < low ? low : std::min(value, high); }

// An empty whole counts as finished, so progress reads 1 once there is no current step.
float Share(int part, int whole) { return whole <= 0 ? 1 : Fraction(part, whole); }

// While the server's time is unknown the answer is the largest duration, so no cooldown or event
// ends on a guess. A moment already past gives zero, not a negative span.
TimeSpan TimeUntil(DateTime end) {
  return IsServerTimeKnown() ? std::max(end - TimeManager::Now(), TimeSpan::Zero()) : TimeSpan::MaxValue();
}

void LogError(const std::string& text) { GameLog::LogError("[StaffTrainingEvent] " + text); }

}  // namespace

StaffTrainingEventStatus::StaffTrainingEventStatus(IEventManager& manager,
                                                   RowPtr<StaffTrainingEventDataEntry> eventData,
                                                   std::shared_ptr<StaffTrainingEventProfileData> record,
                                                   const DataManager& design)
    : EventData(std::move(eventData)), profileData(std::move(record)), _eventManager(manager) {
  // The list is filled only here, so pointers from GetStepStatus stay valid as long as this
  // object. Notices have to wait for Initialize, because shared_from_this does not work during
  // construction.
  for (const std::string& stepId : EventData->stepIds) {
    StepStatus& step = _allStepStatuses.emplace_back();
    step.stepData = design.StaffTrainingEventStepDataById.At(stepId);
    step.staffData = design.StaffConfigurationDataMap.At(step.stepData->staffName);
    for (const std::string& id : step.stepData->missionIds)
      step.missions.push_back(design.StaffTrainingEventMissionDataById.At(id));
  }
}

int StaffTrainingEventStatus::CurrentStepIndex() const {
  // The upper bound is TotalSteps itself, not the last index: with 3 steps, 3 means that all are
  // done, and CurrentStepStatus is then null.
  return Confine(profileData->currentStepIndex, 0, TotalSteps());
}

int StaffTrainingEventStatus::CompletedStepIndex() const { return CurrentStepIndex() - 1; }

const StepStatus* StaffTrainingEventStatus::GetStepStatus(int stepIndex) const {
  return stepIndex >= 0 && stepIndex < TotalSteps() ? &_allStepStatuses[stepIndex] : nullptr;
}

int StaffTrainingEventStatus::CurrentStepMissionIndex() const {
  // Past the last step there are no missions, so the upper bound is -1 and a stored 0 gives -1.
  // Check CurrentStepTotalMissions before using this as an index, as CurrentMissionData does.
  return Confine(profileData->currentStepMissionIndex, 0, CurrentStepTotalMissions() - 1);
}

float StaffTrainingEventStatus::CurrentStepProgress() const {
  // Uses the stored index, since the confined one stops at the last mission and could never show a
  // full step.
  return Share(profileData->currentStepMissionIndex, CurrentStepTotalMissions());
}

float StaffTrainingEventStatus::EventProgress() const { return Share(CompletedSteps(), TotalSteps()); }

RowPtr<StaffTrainingEventMissionDataEntry> StaffTrainingEventStatus::CurrentMissionData() const {
  return CurrentStepTotalMissions() > 0 ? CurrentStepStatus()->missions[CurrentStepMissionIndex()] : nullptr;
}

bool StaffTrainingEventStatus::TryGetPreviousMissionInfo(int& stepIndex, int& missionIndex,
                                                         const StepStatus*& stepStatus) const {
  stepIndex = Confine(profileData->currentStepIndex, 0, TotalSteps() - 1);
  stepStatus = GetStepStatus(stepIndex);
  // An index of -1 means that the step has no finished mission yet, and the search goes back one
  // step. At step 1, mission 0, after a step of 3 missions, the result is step 0, mission 2. At
  // the very first mission it is false, with both indexes at -1 and a null step.
  missionIndex =
      stepStatus ? Confine(profileData->currentStepMissionIndex - 1, -1, stepStatus->MissionCount() - 1) : -1;
  if (missionIndex >= 0) return true;
  stepStatus = GetStepStatus(--stepIndex);
  if (stepStatus) missionIndex = stepStatus->MissionCount() - 1;
  return stepStatus != nullptr;
}

TimeSpan StaffTrainingEventStatus::EventRemainingTime() const { return TimeUntil(EventEndDate()); }

TimeSpan StaffTrainingEventStatus::CurrentMissionTotalCooldown() const {
  if (!profileData->requireCooldown) return TimeSpan::Zero();
  // A negative value means not set and passes the choice on, while 0 is a real answer: no wait.
  // With -1 on the step and 30 on the event the cooldown is 30 seconds. After the last mission of
  // a step, the step asked is already the next one.
  const int ofStep = CurrentStepStatus() ? CurrentStepStatus()->stepData->nextMissionCooldown : -1;
  const int ofEvent = EventData->nextMissionCooldown;
  return TimeSpan::FromSeconds(ofStep >= 0    ? ofStep
                               : ofEvent >= 0 ? ofEvent
                                              : StaffTrainingEvent::Constants::DefaultMissionCooldownSeconds);
}

TimeSpan StaffTrainingEventStatus::CurrentMissionRemainingCooldown() const {
  return profileData->requireCooldown ? TimeUntil(CurrentMissionCooldownEndDate()) : TimeSpan::Zero();
}

bool StaffTrainingEventStatus::CanPlayCurrentMission() const {
  // The time check is needed on its own, because without a required cooldown the remaining one is
  // zero even when the time is unknown.
  return CurrentMissionData() && IsServerTimeKnown() && !CurrentMissionRequireCooldown();
}

void StaffTrainingEventStatus::Initialize() {
  const auto mission = CurrentMissionData();
  // Saved progress that belongs to a mission other than the current one is dropped, so it cannot
  // count towards the wrong mission.
  if (profileData->currentMissionId && (!mission || mission->id != profileData->currentMissionId))
    ResetCurrentMissionProgress();
  // Timers go first: an event whose time has run out becomes Completed here, and UpdateStep then
  // leaves it alone. The last call saves a reset that neither of them has saved.
  UpdateTimers();
  UpdateStep();
  TrySaveData();
}

void StaffTrainingEventStatus::StartEvent() {
  if (EventState() != Ready) return;
  // Set before the state changes, because ChangeState saves and tells the manager, and the end
  // date is counted from this time.
  profileData->eventStartTime = TimeManager::Now();
  ChangeState(Active);
}

void StaffTrainingEventStatus::ChangeState(StaffTrainingEventState state) {
  profileData->eventState = state;
  SaveData();
  _eventManager.EventStateChanged(*this);
}

void StaffTrainingEventStatus::UpdateTimers() {
  // Kept in a variable so that both timers are checked on every call, yet listeners get one notice
  // even if both have ended.
  const bool cooledDown = UpdateCooldown();
  if (!UpdateRemainingTime() && !cooledDown) return;
  TrySaveData();
  NotifyProgressUpdated();
}

bool StaffTrainingEventStatus::UpdateCooldown() {
  if (!profileData->requireCooldown || CurrentMissionRequireCooldown()) return false;
  profileData->requireCooldown = false;
  return _requireSave = true;
}

bool StaffTrainingEventStatus::UpdateRemainingTime() {
  if (EventState() != Active || EventRemainingTime() > TimeSpan::Zero()) return false;
  // Cleared before ChangeState saves, so a finished event keeps no cooldown.
  profileData->requireCooldown = false;
  ChangeState(Completed);
  return true;
}

bool StaffTrainingEventStatus::UpdateStep() {
  if (IsOver()) return false;
  const bool stepCompleted = profileData->currentStepMissionIndex >= CurrentStepTotalMissions();
  // Advances the step before the count is compared, so that finishing step 2 of 0 to 2 gives 3
  // completed steps and ends the event in the same call. Listeners are told last and see the final
  // state.
  if (stepCompleted) OnStepComplete();
  if (CompletedSteps() >= TotalSteps()) OnEventComplete();
  if (stepCompleted) NotifyProgressUpdated();
  TrySaveData();
  return stepCompleted;
}

void StaffTrainingEventStatus::OnStepComplete() {
  profileData->currentMissionId.reset();
  profileData->animateStepComplete = true;
  ++profileData->currentStepIndex;
  profileData->currentStepMissionIndex = 0;
  _requireSave = true;
}

void StaffTrainingEventStatus::CurrentMissionStarted() {
  // Brings the state up to date first, so an event that has just run out refuses the mission.
  UpdateTimers();
  const auto mission = CurrentMissionData();
  if (EventState() != Active) return LogError("Event isn't active.");
  if (!mission) return LogError("Can't start mission. Currently any mission is not available.");
  if (!IsServerTimeKnown()) return LogError("Can't start mission. Server time isn't known.");
  // A repeated start leaves the first start time in place.
  if (profileData->currentMissionId == mission->id)
    return GameLog::LogFormat("[StaffTrainingEvent] Mission {0} is already started.", mission->id);
  profileData->currentMissionId = mission->id;
  profileData->lastMissionStartTime = TimeManager::Now();
  SaveData();
}

void StaffTrainingEventStatus::CurrentMissionCompleted() {
  UpdateTimers();
  if (IsOver()) return LogError("Event is already closed.");
  if (!CurrentMissionData()) return LogError("Can't close mission. Currently any mission is not available.");
  if (!IsServerTimeKnown()) return LogError("Can't close mission. Server time isn't known.");
  // Runs while CurrentMissionData still names the finished mission. It also sets the save flag,
  // which makes UpdateStep save the changes below even if the step goes on.
  ResetCurrentMissionProgress();
  ++profileData->currentStepMissionIndex;
  profileData->lastMissionCompleteTime = TimeManager::Now();
  profileData->requireCooldown = true;
  profileData->animateMissionComplete = true;
  // UpdateStep has already told the listeners if it completed the step.
  if (!UpdateStep()) NotifyProgressUpdated();
}

void StaffTrainingEventStatus::CompleteEvent(Action onComplete) {
  if (EventState() == Closed) return GameLog::LogWarning("[StaffTrainingEvent] Event is already closed.");
  if (EventState() != Completed) return LogError("Can't give reward and close event for incomplete event.");
  // The manager lets go of an event that has closed.
  const auto self = shared_from_this();
  // Closed is set before the reward is given, so a second claim made during the payment is turned
  // away. ChangeState then saves it and tells the manager.
  profileData->eventState = Closed;
  _eventManager.GiveEventReward(*this, std::move(onComplete));
  ChangeState(Closed);
  NotifyProgressUpdated();
}

void StaffTrainingEventStatus::MissionAnimationComplete() {
  if (!profileData->animateMissionComplete) return;
  profileData->animateMissionComplete = false;
  SaveData();
}

void StaffTrainingEventStatus::StepAnimationComplete() {
  if (!profileData->animateStepComplete) return;
  profileData->animateStepComplete = false;
  SaveData();
}

// Only marks the record for saving. A caller from outside has to follow with TrySaveData or
// SaveData.
void StaffTrainingEventStatus::ResetCurrentMissionProgress() {
  StaffTrainingEventMissionManager::ResetCurrentMissionProgress(*this);
  _requireSave = true;
}

void StaffTrainingEventStatus::NotifyProgressUpdated() { onProgressUpdated(shared_from_this()); }

void StaffTrainingEventStatus::TrySaveData() {
  if (_requireSave) SaveData();
}

void StaffTrainingEventStatus::SaveData() {
  // Cleared before the call, so a change marked while the manager saves is not forgotten.
  _requireSave = false;
  _eventManager.SaveData(*this);
}

}  // namespace game
