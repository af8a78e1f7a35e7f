// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/live_events/world/hide_show_on_mission_event_state.h"

namespace game {

// Does not look at the schedule. Together with HasExpired, a status reads as neither begun nor
// over.
bool RuntimeEventStatus::HasStarted() const {
  Pending("RuntimeEventStatus::HasStarted");
  return false;
}

bool RuntimeEventStatus::HasExpired() const {
  Pending("RuntimeEventStatus::HasExpired");
  return false;
}

// Gives a value-initialised span that depends on neither the clock nor the event.
TimeSpan RuntimeEventStatus::RemainingTime() const {
  Pending("RuntimeEventStatus::RemainingTime");
  return {};
}

// False reads as not seen yet, so a caller that shows the narrative on that answer would show it
// on every visit.
bool RuntimeEventData::SeenCurrentEventNarrative() const {
  Pending("RuntimeEventData::SeenCurrentEventNarrative");
  return false;
}

// The flag is not read, and no event is set or cleared here.
void MissionEventManager::CheckForActiveEvent(bool initializeEventSchedule) {
  Pending("MissionEventManager::CheckForActiveEvent");
}

void MissionEventManager::Initialize() { Pending("MissionEventManager::Initialize"); }

// Callers that branch on this take their path for no event.
bool MissionEventManager::IsAnyEventActive() {
  Pending("MissionEventManager::IsAnyEventActive");
  return false;
}

bool MissionEventManager::HasPlayedAnyEvent() {
  Pending("MissionEventManager::HasPlayedAnyEvent");
  return false;
}

// Neither callback is called or kept, so a caller must not wait for onAccept or onDecline to go
// on.
void MissionEventManager::ChangeGameWorld(bool changeCurrentScene, bool toMainHospital, Action onAccept,
                                          Action onDecline) {
  Pending("MissionEventManager::ChangeGameWorld");
}

void MissionEventManager::ShowNarrative(bool goToEventWorld) { Pending("MissionEventManager::ShowNarrative"); }

void MissionEventManager::ShowEventStartPopUp() { Pending("MissionEventManager::ShowEventStartPopUp"); }

void HideShowOnMissionEventState::Init() { Pending("HideShowOnMissionEventState::Init"); }

void MissionEventMissionManager::Initialize() { Pending("MissionEventMissionManager::Initialize"); }

// Lists no mission and does not go on to a completion check.
void MissionEventMissionManager::CheckNewMissionsActivation() {
  Pending("MissionEventMissionManager::CheckNewMissionsActivation");
}

void MissionEventMissionManager::checkMissionsCompletion() {
  Pending("MissionEventMissionManager::checkMissionsCompletion");
}

// False tells the caller that no pop-up was shown, so it can carry on with its next step.
bool MissionEventMissionManager::CheckForEventInfoPopup() {
  Pending("MissionEventMissionManager::CheckForEventInfoPopup");
  return false;
}

// An empty optional differs from every MissionStates value, so a comparison with one state fails
// and does not match the first enumerator by accident.
std::optional<MissionStates> MissionEventMissionManager::StateOfMission(const std::string& id) const {
  Pending("MissionEventMissionManager::StateOfMission");
  return {};
}

bool MissionEventMissionManager::MissionHasBeenCompleted(const std::string& id) {
  Pending("MissionEventMissionManager::MissionHasBeenCompleted");
  return false;
}

// The record is left as it is, and so is the state of its mission.
void MissionEventMissionManager::rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record) {
  Pending("MissionEventMissionManager::rushPassiveMission");
}

// Neither reference is written. The caller's own values remain in timePassed and timeTotal, so
// they need to be initialised before the call.
void MissionEventMissionManager::updatePassiveMissionData(std::shared_ptr<ProfileProcessingPassiveMissionData> record,
                                                          TimeSpan& timePassed, TimeSpan& timeTotal) {
  Pending("MissionEventMissionManager::updatePassiveMissionData");
}

bool StaffTrainingEventManager::IsAnyEventActive() {
  Pending("StaffTrainingEventManager::IsAnyEventActive");
  return false;
}

void StaffTrainingEventMissionManager::CheckMissionsCompletion() {
  Pending("StaffTrainingEventMissionManager::CheckMissionsCompletion");
}

// As with the mission event's version, false means that nothing was opened.
bool StaffTrainingEventMissionManager::CheckForEventInfoPopup() {
  Pending("StaffTrainingEventMissionManager::CheckForEventInfoPopup");
  return false;
}

void StaffTrainingEventMissionManager::rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record) {
  Pending("StaffTrainingEventMissionManager::rushPassiveMission");
}

// The same value-initialised span as RemainingTime, on the staff training status.
TimeSpan StaffTrainingEventStatus::EventRemainingTime() const {
  Pending("StaffTrainingEventStatus::EventRemainingTime");
  return {};
}

// The row pointer is empty for every staffId, so callers have to test it before reading a field.
RowPtr<EventMissionDataEntry> MissionEventMissionManager::GetEventMissionDataOfStaff(int staffId) {
  Pending("MissionEventMissionManager::GetEventMissionDataOfStaff");
  return {};
}

// Also empty for every staffId, but of the staff training row type, so the two lookups cannot
// share a result variable.
RowPtr<StaffTrainingEventMissionDataEntry> StaffTrainingEventMissionManager::GetEventMissionDataOfStaff(int staffId) {
  Pending("StaffTrainingEventMissionManager::GetEventMissionDataOfStaff");
  return {};
}

// Returned by value: each call makes a new empty vector, and adding to it changes no stored list.
std::vector<std::shared_ptr<ProfileActiveMissionData>> MissionEventMissionManager::InListMissions() {
  Pending("MissionEventMissionManager::InListMissions");
  return {};
}

// Empty braces make a float 0, which reads as no progress, even for a mission that is complete.
float MissionEventMissionManager::getProgress(const ProfileActiveMissionData& mission) {
  Pending("MissionEventMissionManager::getProgress");
  return {};
}

// An empty text without any amounts, not a count such as 0/10.
std::string MissionEventMissionManager::getProgressText(const ProfileActiveMissionData& mission) {
  Pending("MissionEventMissionManager::getProgressText");
  return {};
}

}  // namespace game
