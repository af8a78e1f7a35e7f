/*
 * Keeps the running grind missions as shared records, held both in the profile's list and in
 * InListRoomByMissionData, which finds the same records by room number. NewMission draws a random
 * row for a department and adds a record to both, checkMissionsCompletion turns it claimable, and
 * giveListMissionReward or onMissionDismissed takes it out of both through onMissionEnd.
 * starGrindMissionData has to load the design rows first, because a record whose row is not found
 * is passed over. The staff of a claimable mission stay in _usedStaff until that mission ends.
 */
#include "game/missions/grind/grind_mission_manager.h"

#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/audio_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/shared/side_missions.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

using namespace mission_support;

namespace {

constexpr auto kAnalyticsKind = AnalyticsManager::MissionTypeIdentifier::DailyGrind;

// Hands out the profile's own list by reference, so a push or an erase changes the profile itself.
// Whoever changes it calls SaveProfile afterwards.
std::vector<GrindMissionManager::Record>& Listed() { return Profile().ListGrindMissions; }

// Every grind mission asks for one won surgery.
ObjectiveFields ObjectiveOf(const GrindMissionsDataEntry& row) {
  // NewMission takes its baseline from these fields and checkMissionsCompletion tests against
  // them, so both must come from here or the two figures would not match.
  return {ObjectiveFamily::SurgeriesSucceed, row.objectiveid, ObjectiveAmountType::Local, ObjectiveAmountDirection::Up,
          1};
}

bool IsClaimable(const ProfileActiveGrindMissionData& record) {
  return record.missionState == MissionStates::CompletedWaitPrize;
}

void PlayAlert() { PlaySound(AudioEventsType::DepartmentAlertTriggered); }

// While this is true, OnUpdate keeps its timer at zero, so the full wait starts again once the
// player leaves the surgery, the narrative, the video or the event world.
bool AlertWouldDisturb() {
  const SceneIndexEnum top = Scenes().GetLastSceneIndexOnScreen();
  return top == SceneIndexEnum::OperationScene || top == SceneIndexEnum::MissionNarrativeScene ||
         top == SceneIndexEnum::VideoScene || InEventWorld();
}

}  // namespace

// Can run again without doubling rows, since the row map is replaced and the room lists are
// cleared before they are filled.
void GrindMissionManager::starGrindMissionData() {
  _grindMissionsDataMap = Design().GrindMissionDataMap;
  GrindDataByRoom.Clear();
  for (const Row& row : Design().GrindMissionData) {
    GrindDataByRoom.GetOrAdd(Constants::ParseEnum<DepartmentType>(row->roomidrequire)).push_back(row);
  }
  // The index is pruned by the same rule as the list below. Otherwise a room that registers could
  // be handed a mission that has no row.
  InListRoomByMissionData.RemoveIf(
      [this](const std::string&, const Record& record) { return !_grindMissionsDataMap.Contains(record->id); });
  DropRecordsWithoutRow(Listed(), _grindMissionsDataMap);
  // _usedStaff is not part of the profile, so it is rebuilt from the claimable records. This comes
  // after the pruning because onMissionEnd does nothing for a record without a row, and its staff
  // would then never be released.
  for (const Record& record : Listed()) {
    if (!IsClaimable(*record)) continue;
    for (const int staffId : MissionStaff::Assigned(*record)) _usedStaff.insert(staffId);
  }
  const auto alert = Design().SfxForHospital.Get(AudioEventsType::DepartmentAlertTriggered);
  _timeToWaitToTriggerAlertSfx = alert ? alert->secondstowaitbetweenplays : 0;
}

// The index keys are text while the record holds a number, so room 204 goes under "204", the same
// key that NewMission uses. The index and the list share the record, so a change of state shows in
// both.
void GrindMissionManager::onTryRestoreData() {
  for (const Record& record : Listed()) InListRoomByMissionData.Set(std::to_string(record->roomNumber), record);
}

void GrindMissionManager::OnUpdate() {
  if (_grindMissionsDataMap.empty() || Listed().empty() || AlertWouldDisturb()) {
    _timeSinceLastAlertSfxTrigger = 0;
    return;
  }
  _timeSinceLastAlertSfxTrigger += Time().delta;
  // With a wait of 30 seconds, the sound plays on the first frame that takes the sum above 30. The
  // sum then restarts from zero, and the excess is dropped.
  if (_timeSinceLastAlertSfxTrigger <= _timeToWaitToTriggerAlertSfx) return;
  PlayAlert();
  _timeSinceLastAlertSfxTrigger = 0;
}

// ---- Rooms

GrindMissionManager::Record GrindMissionManager::onRegisterGrindRoom(Ref<DailyGrindRoom> room,
                                                                     const std::string& hospitalId) {
  // A room that is built again finds the mission it had before under its own number.
  AddGrindRoom(room, hospitalId);
  return InListRoomByMissionData.Get(room->roomNumber);
}

void GrindMissionManager::AddGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId) {
  auto& rooms = GrindRooms.GetOrAdd(hospitalId);
  // Null references are swept out along with any earlier entry for this room, so registering twice
  // leaves it in the list once.
  std::erase_if(rooms, [&](const Ref<DailyGrindRoom>& each) { return !each || each == room; });
  rooms.push_back(room);
}

// A hospital or room that was not registered is only logged. The hospital's entry stays in the map
// even when its last room goes.
void GrindMissionManager::RemoveGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId) {
  auto* rooms = GrindRooms.Find(hospitalId);
  if (!rooms) {
    GameLog::LogErrorFormat("Hospital {0} not registered on GrindRooms dictionary", hospitalId);
  } else if (std::erase(*rooms, room) == 0) {
    GameLog::LogErrorFormat("GrindRoom {0} not registered on hospital {1}", room, hospitalId);
  }
}

Ref<DailyGrindRoom> GrindMissionManager::GetGrindRoom(const std::string& hospitalId,
                                                      const std::string& roomNumber) const {
  for (const Ref<DailyGrindRoom>& room : GrindRooms.Get(hospitalId)) {
    // References can be null here, because only AddGrindRoom sweeps them out.
    if (room && room->roomNumber == roomNumber) return room;
  }
  return nullptr;
}

// ---- The life of a mission

void GrindMissionManager::NewMission(DepartmentType departmentType, int, Ref<DailyGrindRoom> room,
                                     const std::string& roomNumber) {
  // A department without rows ends the call here, before the profile, the index or the analytics
  // have been touched.
  const Row row = MyExtensions::GetRandom(GrindDataByRoom.Get(departmentType));
  if (!row) {
    GameLog::LogErrorFormat("There are no grind missions for {0}", departmentType);
    return;
  }
  const auto record = std::make_shared<ProfileActiveGrindMissionData>();
  record->id = row->entryid;
  // The starting figure is fixed once, and checkMissionsCompletion hands the same one to IsMet at
  // each test.
  record->initialAmount = Baseline(ObjectiveOf(*row), row->availableinhospitalid);
  record->missionState = MissionStates::InList;
  record->roomNumber = ParseInt(roomNumber).value_or(0);
  record->departmentType = departmentType;
  record->startTime = TimeManager::Now();
  // Both limits are stored as points in time and not as remaining seconds, so they need no
  // countdown. With a cycleTime of 600, a mission begun at 12:00 has its end at 12:10.
  record->endCycletime = TimeManager::Now().AddSeconds(room->cycleTime);
  record->grindMaxTimeWaiting = TimeManager::Now().AddSeconds(room->maxTimeWaitMissionStatus);
  // The title and the operations are drawn once and kept in the record, so the mission looks the
  // same each time it is shown.
  record->textToUseNumber = RandomIndex(row->missiontitle.size());
  DrawOperations(*record, *row);
  Listed().push_back(record);
  InListRoomByMissionData.Set(roomNumber, record);

  ShowMissionCount(HospitalController);
  AnalyticsManager::GameMissionStarted(row->entryid, "NONE", kAnalyticsKind, ObjectiveFamily::SurgeriesSucceed,
                                       row->objectiveid);
  // Only the first running mission sounds at once. Later ones join the repeating alert of
  // OnUpdate.
  if (Listed().size() == 1) PlayAlert();
  SaveProfile();
}

bool GrindMissionManager::checkMissionsCompletion() {
  bool completed = false;
  bool forceSave = false;
  for (const Record& record : Reversed(Listed())) {
    const Row row = _grindMissionsDataMap.Get(record->id);
    // Claimable records are skipped, or each call would complete them again, answer true and save
    // the profile.
    if (!row || IsClaimable(*record)) continue;
    if (IsMet(row->entryid, row->availableinhospitalid, ObjectiveOf(*row), record->initialAmount,
              record->objectiveProgress, forceSave)) {
      completeListMission(*record);
      completed = true;
    }
  }
  // The display is refreshed even if nothing completed, while the save below waits for a
  // completion or for forceSave from IsMet.
  ShowReadyToClaim(HospitalController);
  if (completed || forceSave) SaveProfile();
  return completed;
}

void GrindMissionManager::completeListMission(ProfileActiveGrindMissionData& record) {
  record.missionState = MissionStates::CompletedWaitPrize;
  for (const int staffId : MissionStaff::Assigned(record)) {
    // The insert succeeds only the first time, so a staff member already held by another claimable
    // mission is not withdrawn twice.
    if (_usedStaff.insert(staffId).second) {
      MissionStaff::Withdraw(staffId, HospitalController);
    } else {
      GameLog::Log("[AN] Tryng to add a staff that is already in the list");
    }
  }
}

// Frees the staff and removes this one record; false if it had already ended.
bool GrindMissionManager::onMissionEnd(Record record, bool succeeded) {
  const Row row = _grindMissionsDataMap.Get(record->id);
  // The check on the list makes a second end of the same mission harmless: no staff are released,
  // and no claim is reported.
  if (!row || !Holds(Listed(), record)) return false;
  std::erase(Listed(), record);
  for (const int staffId : MissionStaff::Assigned(*record)) {
    _usedStaff.erase(staffId);
    MissionStaff::ResumeRegeneration(staffId, HospitalController);
  }
  // Compares the record and not the room number, so another mission filed under the same room is
  // left alone.
  InListRoomByMissionData.RemoveIf([&](const std::string&, const Record& each) { return each == record; });
  SaveProfile();
  ShowMissionCount(HospitalController);
  AnalyticsManager::GameMissionClaim(row->entryid, "NONE", GroupType::Daily, row->missionrewardtype,
                                     row->missionrewardamount, kAnalyticsKind, succeeded,
                                     ObjectiveFamily::SurgeriesSucceed, row->objectiveid);
  return true;
}

void GrindMissionManager::giveListMissionReward(Record record) {
  // The mission is ended before anything is paid, so a second claim of the same record stops here
  // and the reward is given once.
  if (!onMissionEnd(record, true)) return;
  const GrindMissionsDataEntry& row = *_grindMissionsDataMap.At(record->id);
  MissionManager::Instance()->giveRewards(row.missionrewardtype, row.missionrewardamount,
                                          record->totalStaffSkillBonusFactor, row.entryid,
                                          Constants::REASON_ALERT_SURGERY_MISSION);
  SaveProfile();
}

void GrindMissionManager::onMissionDismissed(Record record) {
  // Checked before the room is touched, so dismissing a mission that has ended does not restart
  // the room's cycle.
  if (!Holds(Listed(), record)) return;
  const View shown = ActiveHospital();
  // The room is sought only in the hospital on screen. If it is not found there, the mission still
  // ends and its staff are still released.
  if (const auto room = shown ? GetGrindRoom(shown->hospitalId, std::to_string(record->roomNumber)) : nullptr) {
    room->ChangeRoomStatus(GrindRoomState::StartCycle);
  }
  onMissionEnd(record, false);
}

// ---- Starting a mission

bool GrindMissionManager::useEnergyForMission(Record record) {
  const Row row = _grindMissionsDataMap.Get(record->id);
  if (!row) return false;
  // Without a hospital on screen, the energy is spent in the hospital that the row names.
  const std::string& hospitalId = HospitalController ? HospitalController->hospitalId : row->availableinhospitalid;
  const bool hadStaff = MissionStaff::SpendEnergy(*record, row->staffenergyrequired, hospitalId);
  SaveProfile();
  return hadStaff;
}

void GrindMissionManager::TriggerCallToActionMethod(CallToActionType type, Record record, bool fromNarrative,
                                                    const std::string& objectiveId) {
  const Row row = _grindMissionsDataMap.Get(record->id);
  // Only surgeries need the record's own data. Other calls go to MissionManager, which handles
  // them as it does for story missions.
  if (type != CallToActionType::Operate || !row) {
    return MissionManager::Instance()->TriggerCallToActionMethod(type, fromNarrative, objectiveId);
  }
  // Uses the operations that NewMission drew, so opening the surgery again does not change them.
  OpenSurgery({.missionId = row->entryid,
               .kind = kAnalyticsKind,
               .operationType = objectiveId,
               .difficulty = row->difficulty,
               .reputation = GetMissionReputation(*row),
               .operations = DrawnOperations(*record, *row),
               .descriptions = row->briefdescription,
               .needsStaffEnergy = needsStaffEnergy(*row)},
              fromNarrative);
}

// ---- Queries

std::vector<GrindMissionManager::Record> GrindMissionManager::GetInListMissions(const std::string& hospitalId) const {
  // The hospital comes from the row, as the record itself is asked only for its id. Records
  // without a row are left out.
  return Where(Listed(), [&](const Record& record) {
    const Row row = _grindMissionsDataMap.Get(record->id);
    return row && row->availableinhospitalid == hospitalId;
  });
}

int GrindMissionManager::missionsReadyToClaim(const std::string& hospitalId) const {
  return CountIf(GetInListMissions(hospitalId), [](const Record& record) { return IsClaimable(*record); });
}

float GrindMissionManager::getProgress(const ProfileActiveGrindMissionData& record) const {
  // The goal is a single surgery, so the stored progress already serves as a share of the whole,
  // and a claimable mission counts as full whatever was stored.
  return IsClaimable(record) ? 1 : static_cast<float>(record.objectiveProgress);
}

int GrindMissionManager::GetMissionReputation(const GrindMissionsDataEntry& row) {
  return MissionManager::GetMissionReputation(row.missionrewardtype, row.missionrewardamount);
}

bool GrindMissionManager::needsStaffEnergy(const GrindMissionsDataEntry& row) {
  return MissionManager::needsStaffEnergy(row.staff, row.staffenergyrequired);
}

}  // namespace game
