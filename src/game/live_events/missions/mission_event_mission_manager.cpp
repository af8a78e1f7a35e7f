/*
 * Carries an event's missions from saved state to claimed reward. Initialize builds a status for
 * each design row, restores its saved state and ties listed missions to records in the profile. A
 * dormant mission is listed once its condition holds, waits for its prize once its goal is met or
 * its time has run out, and is killed by the claim, which then looks for further missions to list.
 * Staff are held from the start of a passive mission or the completion of another one until the
 * claim or the event's end. Initialize must have loaded the event before a status can be found.
 */
#include "game/live_events/missions/mission_event_mission_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/event_calls_to_action.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/surgery/flow/operation_main_view_model.h"

namespace game {

using namespace live;

namespace {

using MissionType = AnalyticsManager::MissionTypeIdentifier;

// Names both the place where held staff are and the source of a reward, so id m7 gives
// eventMission_m7 in either use.
std::string LocationOf(const std::string& missionId) { return Format("eventMission_{0}", missionId); }

// Holding and releasing both take the task from here, so staff are released under the same task
// they were registered with.
StaffAssignationType TaskOf(const MissionEvent::MissionStatus& status) {
  return status.IsPassiveMission() ? StaffAssignationType::PassiveEventMission : StaffAssignationType::EventMission;
}

// The record is part of the test because HoldStaff and ReleaseStaff dereference it unchecked. A
// mission that is merely listed holds nobody yet.
bool HoldsStaff(const MissionEvent::MissionStatus& status) {
  return status.ProfileMissionData() && (status.IsCompletedWaitPrize() || status.IsProcessing());
}

// Looking before appending keeps one record per id, so asking twice returns the same record. A new
// one carries its id and otherwise the defaults of its type.
template <class Record>
std::shared_ptr<Record> FindOrAppend(std::vector<std::shared_ptr<Record>>& records, const std::string& id) {
  if (const auto found = FindBy(records, &ProfileMissionDataBase::id, id)) return found;
  records.push_back(std::make_shared<Record>());
  records.back()->id = id;
  return records.back();
}

// An id that is not in the list changes nothing. The id comes by reference, so it must not live in
// a record that this erase could destroy; callers pass the status's id or keep the record alive
// themselves.
template <class Record>
void Remove(std::vector<std::shared_ptr<Record>>& records, const std::string& id) {
  std::erase_if(records, [&](const auto& record) { return record->id == id; });
}

// A nursery level keeps its score under the mission's id.
const std::string& MeasuredId(const EventMissionDataEntry& row) {
  // Other families are measured by the objective they name. StartCounting and checkCompletion both
  // choose through here, so the starting amount and later readings come from the same counter.
  return row.objectivefamily == ObjectiveFamily::TimeManagement ? row.entryid : row.objectiveid;
}

// Sets the starting line of a newly listed mission. The record must be attached to the status
// first, because the starting amount is written into it.
void StartCounting(const MissionEvent::MissionStatus& status) {
  const EventMissionDataEntry& row = *status.missionData;
  // Events come round again, and their nursery level would open with its goal already reached.
  if (const int earlierScore = Profile().GetTimeManagementScore(row.entryid); earlierScore > 0) {
    // Adding the negated score takes a stored 300 back to 0. This comes before the amount below is
    // read, so a nursery mission does not start from its old score.
    Profile().AddTimeManagementScore(row.entryid, -earlierScore);
  }
  // Without a record there is nowhere to keep a starting amount, and an amount that is not Local
  // keeps the one it has. For a Local one, a counter standing at 12 gives an initialAmount of 12.
  if (!status.profileData || row.objectiveamounttype != ObjectiveAmountType::Local) return;
  status.profileData->initialAmount = MissionManager::getDataValue(row.objectivefamily, MeasuredId(row), std::nullopt);
}

// The scene index is read from the model, so the model must be filled in before the load. An entry
// without operations is logged and goes on with a default model.
void Operate(const EventMissionDataEntry& row) {
  auto model = std::make_shared<OperationMainViewModel>();
  if (const auto operations = Design().OperationsForMissionsDataMap.Get(row.entryid)) {
    model = EventCallsToAction::SurgeryFor(row, *operations);
    model->missionTypeIdentifier = MissionType::Event;
  } else {
    GameLog::LogError("Critical error, couldn't find data for mission: " + row.entryid);
  }
  Scenes().LoadSceneAsync(model->sceneIndex, model);
}

}  // namespace

void MissionEventMissionManager::Initialize() {
  MissionStatus.Clear();
  MissionsByDepartment.Clear();
  // A fresh record detaches the lists from the previous event's saved one. If no event is active,
  // or it has no missions, the lists stay usable and the older data is left alone.
  _record = std::make_shared<MissionEventProfileData>();
  // An empty id stands for no event. CurrentEvent is dereferenced only after IsAnyEventActive has
  // answered true.
  _eventId = Events().IsAnyEventActive() ? Events().CurrentEvent->status->Id : "";
  if (_eventId.empty()) {
    GameLog::LogWarning("Skipping MissionEventManager Initialization");
  } else {
    LoadEvent();
  }
  // Initialize is itself the handler for an event start, so it comes through here again.
  // Subscribing a second time would make one start or end run its handler twice.
  if (Initialized) return;
  Initialized = true;
  Events().OnEventStart.Add(this, &MissionEventMissionManager::Initialize);
  Events().OnEventEnd.Add(this, &MissionEventMissionManager::HandleOnEventEnd);
}

// The order matters: the saved record comes first because MakeStatus reads states from it, then
// stray records go, then records are attached and repaired, and staff are registered last from the
// result.
void MissionEventMissionManager::LoadEvent() {
  // Design rows are found by the base form of the id, while saved data is kept under the full
  // _eventId.
  const auto rows = Design().EventMissionDataMap.Get(BaseIdOf(_eventId));
  if (rows.empty()) return GameLog::LogError("Unable to finish MissionEventManager. There are no missions");
  Profile().ProfileMissionEventData.Add(_eventId, _record);
  // Read back from the profile, so that later edits to the lists reach the entry the profile
  // holds.
  _record = Profile().ProfileMissionEventData.At(_eventId);

  // The table has refused repeated ids.
  for (const auto& [id, row] : rows) {
    const Status status = MakeStatus(row);
    MissionStatus.Add(id, status);
    MissionsByDepartment.GetOrAdd(row->departmentid).push_back(status);
  }
  for (auto& [department, missions] : MissionsByDepartment) {
    // Stable, so missions with equal order ids keep the order of their rows: order ids 2, 1, 2
    // become 1 and then the two 2s as they stood.
    std::stable_sort(missions.begin(), missions.end(), [](const Status& a, const Status& b) {
      return a->missionData->orderid < b->missionData->orderid;
    });
  }
  Profile().saveNewEventMissionData(_eventId, MissionStatus.Items());

  // Later code dereferences StatusOf for a listed or locked record without a null check, which
  // holds only if every such record has a design row. That is why strays are erased before
  // anything walks the lists.
  const auto hasNoRow = [&](const auto& record) { return !rows.Contains(record->id); };
  // The counts are added rather than joined with a logical or, which would stop at the first list
  // that lost a record and leave the others uncleaned.
  if (std::erase_if(InListMissions(), hasNoRow) + std::erase_if(LockedMissions(), hasNoRow) +
          std::erase_if(InListPassiveMissions(), hasNoRow) >
      0) {
    GameLog::LogWarning("Saved event missions without a design row were dropped");
  }
  // These three states need a record for progress, start time or staff. If the save has the state
  // but no record, a new one is appended here.
  for (const Status& status : MissionStatus) {
    if (status->IsInList() || status->IsProcessing() || status->IsCompletedWaitPrize()) AttachListedRecord(status);
  }
  // Must follow the attaching, which may just have appended a listed record for a mission that is
  // also locked; the repair takes it out again.
  RepairLockedMissions();
  CatchUpScore();
  for (const Status& status : MissionStatus) {
    // The staff were assigned in an earlier session or load, so they are registered again but not
    // withdrawn from the hospital.
    if (HoldsStaff(*status)) HoldStaff(*status, LocationOf(status->id), false);
  }
}

MissionEventMissionManager::Status MissionEventMissionManager::MakeStatus(
    const RowPtr<EventMissionDataEntry>& row) const {
  Status status = std::make_shared<MissionEvent::CommonMissionStatus>();
  // The family alone decides which kind of status is made. It has to be settled before the fields
  // are filled, since the first object is thrown away.
  if (row->objectivefamily == ObjectiveFamily::TimedEvent)
    status = std::make_shared<MissionEvent::PassiveMissionStatus>();
  status->id = row->entryid;
  status->missionData = row;
  // For a timed mission the objective amount is its length in minutes, so 90 makes a cycle of an
  // hour and a half. Other families get a cycle time too, though their amount is a goal to reach.
  status->SetCycleTime(TimeSpan::FromMinutes(row->objectiveamount));
  // Ordinary and passive states are saved in separate maps. A mission found in neither keeps the
  // state its status was constructed with.
  if (const auto saved = _record->EventMissionStates.Get(status->id)) status->SetState(saved->missionState);
  if (const auto saved = _record->EventPassiveMissionStates.Get(status->id))
    status->SetState(saved->passiveMissionState);
  status->missionCondition = Design().EventMissionConditionDataMap.Get(row->conditionid);
  // An empty condition id is normal and stays silent. An unknown one is logged, but it also leaves
  // the condition null, and checkCondition treats that mission as open.
  if (!status->missionCondition && !row->conditionid.empty()) {
    GameLog::LogWarningFormat("Condition id [{0}] doesn't exists for missionId: [{1}]", row->conditionid, status->id);
  }
  return status;
}

// Gives the status the very record that stands in the list, so progress or a start time written
// through one is seen through the other. Passive missions have a list and a record type of their
// own.
void MissionEventMissionManager::AttachListedRecord(const Status& status) {
  if (status->IsPassiveMission())
    return status->SetProfileMissionData(FindOrAppend(InListPassiveMissions(), status->id));
  status->SetProfileMissionData(FindOrAppend(InListMissions(), status->id));
}

void MissionEventMissionManager::RepairLockedMissions() {
  for (const Record& record : LockedMissions()) {
    const Status status = StatusOf(record->id);
    // A mission cannot be locked and listed at once, and the locked record wins. Going back to
    // dormant lets CheckActivationForUnlistedMissions list it again when its condition holds.
    if (!status->IsInState(MissionStates::InList)) continue;
    GameLog::LogWarningFormat("Invalid mission found [{0}]. Updating state to [{1}]", record->id,
                              MissionStates::Dormant);
    status->SetDormant();
    StoreState(*status);
    Remove(InListMissions(), record->id);
  }
}

// Brings the event score up to what the claimed missions are worth. With rewards of 50, 30 and 20
// and a saved score of 70, the missing 30 are added; a score of 100 or more is left alone.
void MissionEventMissionManager::CatchUpScore() {
  int64_t earned = 0;
  for (const Status& status : MissionStatus) {
    if (!status->IsKilled()) continue;
    for (const int amount : status->EventReputationRewards()) earned += amount;
  }
  if (_record->EventScore < earned) Events().AddScore(static_cast<int>(earned - _record->EventScore));
}

// Staff held for missions that were running or unclaimed go free when the event ends. The statuses
// stay in memory, and IsEventRunning keeps them from being completed or claimed.
void MissionEventMissionManager::HandleOnEventEnd() {
  for (const Status& status : MissionStatus) {
    if (HoldsStaff(*status)) ReleaseStaff(*status);
  }
}

void MissionEventMissionManager::ResetMissions() {
  MissionStatus.Clear();
  InListMissions().clear();
  LockedMissions().clear();
  InListPassiveMissions().clear();
  SaveProfile();
}

// The ids are compared because the current event may have changed while the statuses still belong
// to the one loaded before.
bool MissionEventMissionManager::IsEventRunning() const {
  return Events().CurrentEvent && Events().CurrentEvent->status->Id == _eventId;
}

// Hands the state to the profile but does not call SaveProfile; callers that need the save do that
// themselves.
void MissionEventMissionManager::StoreState(const MissionEvent::MissionStatus& status) const {
  Profile().changeMissionState(_eventId, status.id, status);
}

// The status must have its record attached. Staff are registered even when no hospital is active;
// withdrawing them needs one.
void MissionEventMissionManager::HoldStaff(const MissionEvent::MissionStatus& status, const std::string& location,
                                           bool withdraw) const {
  for (const int staffId : MissionStaff::Assigned(*status.ProfileMissionData())) {
    UsedStaffManager::Instance()->Add(staffId, TaskOf(status), status.id, location, true);
    if (withdraw && HospitalController) MissionStaff::Withdraw(staffId, HospitalController);
  }
}

void MissionEventMissionManager::ReleaseStaff(const MissionEvent::MissionStatus& status) const {
  MissionStaff::Release(*status.ProfileMissionData(), TaskOf(status), HospitalController);
}

void MissionEventMissionManager::ShowReadyToClaim() const {
  if (HospitalController) HospitalTopBarLogic::Instance()->updateReadyToClaimIcons(HospitalController->hospitalId);
}

// A mission can be listed with its goal already met, for instance when its amount is not counted
// from the listing, so new arrivals are checked at once.
void MissionEventMissionManager::CheckNewMissionsActivation() {
  if (CheckActivationForUnlistedMissions()) checkMissionsCompletion();
}

bool MissionEventMissionManager::CheckActivationForUnlistedMissions() {
  bool listedAny = false;
  // Walks a copy because the body edits the locked list. The copy also keeps the record, and the
  // id passed by reference to Remove, alive after it has left that list.
  for (const Record& record : std::vector(LockedMissions())) {
    const Status status = StatusOf(record->id);
    if (!status || !status->IsDormant() || !checkCondition(status->id, status->missionCondition)) continue;
    AnalyticsManager::GameMissionStarted(status->id, status->missionData->eventtrackingid, MissionType::Main,
                                         ObjectiveFamily::None, {});
    Remove(LockedMissions(), record->id);
    // Moved into the list before attaching, so that AttachListedRecord finds this record and does
    // not append a blank one. A passive mission cannot take it over, its list being of another
    // record type, and gets a new record.
    if (!status->IsPassiveMission()) InListMissions().insert(InListMissions().begin(), record);
    AttachListedRecord(status);
    status->SetInList();
    StoreState(*status);
    // Needs the record attached above; without it the starting amount would be skipped.
    StartCounting(*status);
    record->displayedIterations = 0;
    listedAny = true;
  }
  if (listedAny) SaveProfile();
  return listedAny;
}

// Answers true whether the mission was listed or locked, and does not save the profile.
bool MissionEventMissionManager::AddOneMissionToList(const Status& status) {
  const EventMissionDataEntry& row = *status->missionData;
  if (checkCondition(status->id, status->missionCondition)) {
    status->SetInList();
    // Asked before attaching, which would itself add the record and make the answer false. A
    // mission that was already listed keeps its starting amount and its nursery score.
    const bool isNew = !FindBy(InListMissions(), &ProfileMissionDataBase::id, status->id);
    AttachListedRecord(status);
    if (isNew) StartCounting(*status);
    Remove(LockedMissions(), status->id);
    AnalyticsManager::GameMissionStarted(status->id, row.eventtrackingid, MissionType::Event, row.objectivefamily,
                                         row.objectiveid);
  } else {
    status->SetDormant();
    if (!status->IsPassiveMission()) status->SetProfileMissionData(FindOrAppend(LockedMissions(), status->id));
  }
  StoreState(*status);
  return true;
}

bool MissionEventMissionManager::checkCondition(const std::string& missionId,
                                                const RowPtr<EventConditionDataEntry>& eventMissionCondition) {
  return !eventMissionCondition || MissionManager::Instance()->checkCondition(missionId, {}, eventMissionCondition);
}

bool MissionEventMissionManager::checkMissionsCompletion() {
  // A mission completed after the end would hold its staff for good.
  if (!IsEventRunning()) return false;
  bool completedAny = false;
  // Goes from back to front over a copy, so missions that CheckActivationForUnlistedMissions put
  // at the front are checked after those behind them.
  for (const Record& record : std::vector(InListMissions().rbegin(), InListMissions().rend())) {
    const Status status = StatusOf(record->id);
    bool forceSave = false;
    if (status->IsFinished()) {
      // A finished mission is not measured again. Its state is stored here because
      // completeListMission changes it only in memory.
      StoreState(*status);
    } else if (status->profileData && checkCondition(status->id, status->missionCondition) &&
               checkCompletion(*status->missionData, record->initialAmount, record->objectiveProgress, forceSave)) {
      completeListMission(status);
      completedAny = true;
    }
  }
  ShowReadyToClaim();
  // Raised once after the loop, however many missions completed, so listeners meet the lists with
  // the whole pass done.
  if (completedAny) OnGlobalEventMissionCompletitionCheck();
  return completedAny;
}

bool MissionEventMissionManager::checkCompletion(const EventMissionDataEntry& missionConfig, int& initialAmount,
                                                 int& objectiveProgress, bool& forceSave) {
  return MissionManager::Instance()->checkCompletition(
      missionConfig.entryid, std::nullopt, missionConfig.objectivefamily, MeasuredId(missionConfig),
      missionConfig.objectiveamounttype, missionConfig.objectiveamountdirection, missionConfig.objectiveamount,
      initialAmount, objectiveProgress, forceSave);
}

// For a waiting or processing mission the state alone answers, so a processing one gives false
// even when its time is up, until updatePassiveMissionData moves it on. Otherwise the start time
// decides: with a 90 minute cycle begun at 10:00, the answer is true from 11:30 exactly.
bool MissionEventMissionManager::checkPassiveCompletion(const MissionEvent::MissionStatus& status) const {
  if (status.IsCompletedWaitPrize() || status.IsProcessing()) return status.IsCompletedWaitPrize();
  const auto record = Profile().GetEventProcessingPassiveMissionData(_eventId, status.id);
  return record && TimeManager::Now() - record->startTime >= status.CycleTime();
}

float MissionEventMissionManager::getProgress(const ProfileActiveMissionData& mission) const {
  const Status status = StatusOf(mission.id);
  if (!status) return 0;
  // A mission can be completed by force with its counter short of the goal, so waiting for the
  // prize counts as full.
  if (status->IsCompletedWaitPrize()) return 1;
  const int amount = status->missionData->objectiveamount;
  return Fraction(mission.objectiveProgress, amount);
}

// With an amount of 10 and a progress of 4 the text is 4/10, and 10/10 once the mission waits for
// its prize. An unknown id gives an empty text.
std::string MissionEventMissionManager::getProgressText(const ProfileActiveMissionData& mission) const {
  const Status status = StatusOf(mission.id);
  if (!status) return {};
  const int amount = status->missionData->objectiveamount;
  return fmt::format("{}/{}", status->IsCompletedWaitPrize() ? amount : mission.objectiveProgress, amount);
}

int MissionEventMissionManager::missionsReadyToClaim() const {
  return static_cast<int>(std::ranges::count(MissionStatus.Items(), MissionStates::CompletedWaitPrize,
                                             &MissionEvent::MissionStatus::missionState));
}

// Claiming sets the killed state, which is not tested here; callers that count claimed missions as
// done must ask MissionHasBeenKilled as well.
bool MissionEventMissionManager::MissionHasBeenCompleted(const std::string& id) const {
  const Status status = StatusOf(id);
  return status && (status->IsInState(MissionStates::Completed) || status->IsCompletedWaitPrize());
}

bool MissionEventMissionManager::MissionHasBeenKilled(const std::string& id) const {
  const Status status = StatusOf(id);
  return status && status->IsKilled();
}

// An empty optional equals no state, so callers can compare the answer directly even for an
// unknown id.
std::optional<MissionStates> MissionEventMissionManager::StateOfMission(const std::string& id) const {
  const Status status = StatusOf(id);
  return status ? std::optional(status->missionState) : std::nullopt;
}

bool MissionEventMissionManager::canStartMission(const ProfileMissionDataBase& record) const {
  const Status status = StatusOf(record.id);
  if (!status) return false;
  const EventMissionDataEntry& row = *status->missionData;
  return MissionManager::hasStaffAndEnergy(record.staffIds, row.staff, row.staffenergyrequired, row.staffskillrequired,
                                           row.staffskilllevelrequired);
}

CallToActionType MissionEventMissionManager::getCallToActionType(const EventMissionDataEntry& row) {
  return MissionManager::getCallToActionType(row.objectivefamily, row.objectiveid, row.objectiveamountdirection);
}

// Staff on a passive mission outside this event pass the first test but are in none of these
// records, and give null as well.
RowPtr<EventMissionDataEntry> MissionEventMissionManager::GetEventMissionDataOfStaff(int staffId) const {
  if (!PassiveMissionManager::Instance()->isStaffAssignedToPassiveMission(staffId)) return nullptr;
  for (const PassiveRecord& record : _record->ListPassiveMissions) {
    if (Holds(record->staffIds, staffId)) return StatusOf(record->id)->missionData;
  }
  return nullptr;
}

// The record must be attached, as its staff are held here. Storing the state and raising the
// completion event are left to the callers.
void MissionEventMissionManager::completeListMission(const Status& status) {
  status->SetCompletedWaitPrize();
  HoldStaff(*status, LocationOf(status->id), true);
}

void MissionEventMissionManager::forceCompleteListMission(const std::string& missionId) {
  // A locked mission is moved into the list first, unless it is listed already, which would leave
  // two records for one id.
  if (const Record locked = FindBy(LockedMissions(), &ProfileMissionDataBase::id, missionId);
      locked && !FindBy(InListMissions(), &ProfileMissionDataBase::id, missionId)) {
    Remove(LockedMissions(), missionId);
    InListMissions().insert(InListMissions().begin(), locked);
  }
  if (!FindBy(InListMissions(), &ProfileMissionDataBase::id, missionId) &&
      !FindBy(InListPassiveMissions(), &ProfileMissionDataBase::id, missionId)) {
    return GameLog::LogError("Can't find mission to complete in the list, missionId: " + missionId);
  }
  const Status status = StatusOf(missionId);
  // A record just moved from the locked list may not be tied to its status yet, and completing
  // reads the staff from it.
  AttachListedRecord(status);
  completeListMission(status);
  // No later check could find again that a donation was paid.
  StoreState(*status);
  OnGlobalEventMissionCompletitionCheck();
}

bool MissionEventMissionManager::useEnergyForMission(const ProfileMissionDataBase& record) {
  const Status status = StatusOf(record.id);
  if (!status) return false;
  const bool spent = MissionStaff::SpendEnergy(record, status->missionData->staffenergyrequired,
                                               Design().getEventHospitalId(_eventId));
  SaveProfile();
  return spent;
}

// A mission without a passive record has nowhere to keep its start time and is left untouched. The
// event is raised last, when state, time and staff are already saved.
void MissionEventMissionManager::StartPassiveMission(const Status& status) {
  if (!status->PassiveRecord()) return;
  status->SetState(PassiveMissionStates::Processing);
  status->PassiveRecord()->startTime = TimeManager::Now();
  HoldStaff(*status, {}, true);
  StoreState(*status);
  SaveProfile();
  OnEventMissionUpdate();
}

void MissionEventMissionManager::updatePassiveMissionData(const Status& status, TimeSpan& timePassed,
                                                          TimeSpan& timeTotal) {
  // ReadTimes fills both times, and its answer decides whether the mission moves on to waiting.
  // The staff are not held again, having been held since the start.
  if (!status->ReadTimes(timePassed, timeTotal)) return;
  status->SetCompletedWaitPrize();
  StoreState(*status);
  ShowReadyToClaim();
}

void MissionEventMissionManager::updatePassiveMissionData(PassiveRecord record, TimeSpan& timePassed,
                                                          TimeSpan& timeTotal) {
  // Zeroed first, so an unknown id gives the caller zero times and not whatever the variables held
  // before.
  timePassed = timeTotal = TimeSpan::Zero();
  if (const Status status = StatusOf(record->id)) updatePassiveMissionData(status, timePassed, timeTotal);
}

void MissionEventMissionManager::rushPassiveMission(PassiveRecord record) {
  const Status status = StatusOf(record->id);
  if (!status || status->IsFinished()) GameLog::LogError("Trying to rush completed passive mission");
  // A killed mission has been paid; setting it back to waiting would open its prize to a second
  // claim.
  if (!status || status->IsKilled()) return;
  status->SetState(PassiveMissionStates::CompletedWaitPrize);
  StoreState(*status);
  OnGlobalEventMissionCompletitionCheck();
}

bool MissionEventMissionManager::giveListMissionReward(Status status) {
  // Comparing pointers refuses a status kept from before the last Initialize, even if its id is
  // still in use. The waiting state is what stops a repeated claim, since the first one leaves the
  // mission killed.
  if (!IsEventRunning() || status != StatusOf(status->id) || !status->IsCompletedWaitPrize()) return false;
  Remove(InListMissions(), status->id);
  Remove(InListPassiveMissions(), status->id);
  // The bonus is read through the status, as the record has already left the lists. Removing it
  // first means the save inside completeMission covers the removal too.
  completeMission(status, status->ProfileMissionData()->totalStaffSkillBonusFactor);
  ReleaseStaff(*status);
  // Comes last because another mission's condition may depend on this one having been claimed.
  CheckNewMissionsActivation();
  return true;
}

void MissionEventMissionManager::completeMission(const Status& status, float rewardAmountBonusFactor) {
  const EventMissionDataEntry& row = *status->missionData;
  AnalyticsManager::GameMissionClaim(row.entryid, row.eventtrackingid, GroupType::Event, row.missionrewardtype,
                                     row.missionrewardamount, MissionType::Event, true, row.objectivefamily,
                                     row.objectiveid);
  MissionManager::Instance()->giveRewards(row.missionrewardtype, row.missionrewardamount, rewardAmountBonusFactor,
                                          LocationOf(row.entryid), Constants::REASON_EVENT_MISSION_REWARD);
  // From here the mission counts in CatchUpScore, and it can no longer be claimed. One save then
  // covers the reward and the new state.
  status->SetKilled();
  StoreState(*status);
  SaveProfile();
}

void MissionEventMissionManager::TriggerCallToActionMethod(CallToActionType type, const ProfileMissionDataBase& record,
                                                           bool fromNarrative, const std::string& objectiveId) {
  const Status status = StatusOf(record.id);
  if (!status || !IsEventRunning()) return;
  const EventMissionDataEntry& row = *status->missionData;
  // Several traces are tried because StartCounting wipes the score when a mission is listed: a
  // level played in an earlier event may show a score of 0 and still be known by its playthroughs.
  const auto hasMetLevel = [this](const std::string& level) {
    return Profile().GetTimeManagementPlaythroughts(level) > 0 || Profile().GetTimeManagementScore(level) > 0 ||
           StateOfMission(level) == MissionStates::Completed || MissionHasBeenKilled(level);
  };
  switch (type) {
    case CallToActionType::Operate: return Operate(row);
    case CallToActionType::Manage:
      // Queued, not shown, because the world changes right after; CheckForEventInfoPopup shows it
      // later. If there is no pop-up for the row, one queued earlier stays.
      if (auto popUp = EventCallsToAction::InfoPopUpFor(row, false)) _queuedInfoPopup = std::move(popUp);
      return Events().ChangeGameWorld(true, true);
    case CallToActionType::Donation:
      // A paid donation completes the mission on the spot, without going through the progress
      // check.
      if (MissionManager::Instance()->donationCallToAction(row.objectiveid, row.objectiveamount, record.id))
        forceCompleteListMission(row.entryid);
      return;
    case CallToActionType::TimedEvent: return StartPassiveMission(status);
    case CallToActionType::TimeManagement:
      return EventCallsToAction::PlayNurseryLevel(row.entryid, row.entryid, row.difficulty, row.objectiveamount,
                                                  hasMetLevel, "");
    default: return MissionManager::Instance()->TriggerCallToActionMethod(type, fromNarrative, objectiveId);
  }
}

bool MissionEventMissionManager::CheckForEventInfoPopup() {
  if (!_queuedInfoPopup) return false;
  // The queue is emptied before ShowPopUp runs, so a call made while the pop-up opens finds
  // nothing and cannot show it twice.
  PopUps().ShowPopUp(std::exchange(_queuedInfoPopup, nullptr));
  return true;
}

}  // namespace game
