// The story missions' start-up load and periodic check.

#include "game/missions/story/mission_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace game {

using namespace mission_support;

namespace {

constexpr float kSecondsBetweenChecks = 3;

std::shared_ptr<MissionStatus> MakeStatus(const std::string& id, const RowPtr<MissionDataEntry>& row) {
  const auto status = std::make_shared<MissionStatus>();
  status->id = id;
  status->nextTimeToRepeat = TimeManager::Now();
  if (const auto saved = Profile().MissionStates.Get(id)) {
    status->missionState = saved->missionState;
    status->repeatTimes = saved->repeatTimes;
    status->nextTimeToRepeat = saved->nextTimeToRepeat();
  }
  status->missionData = row;
  status->missionNarratives = ResolveRows(row->narrativeids, Design().NarrativeDataMap, "Narrative id doesn't exist: ");
  status->missionEndNarratives =
      ResolveRows(row->endnarrativeids, Design().NarrativeDataMap, "Narrative id for end narrative doesn't exist: ");
  if (!row->conditionid.empty()) {
    status->missionCondition = Design().ConditionsDataMap.Get(row->conditionid);
    if (!status->missionCondition) GameLog::Log("Condition id doesn't exist: " + row->conditionid);
  }
  status->godVoices = ResolveRows(row->godvoiceids, Design().GodVoiceDataMap, "God Voice id doesn't exist: ");
  return status;
}

// An assignment's end narrative is played at the next start as a story mission's is.
std::shared_ptr<MissionStatus> StandInFor(const PassiveMissionEntry& assignment) {
  const auto row = std::make_shared<MissionDataEntry>();
  row->entryid = assignment.entryid;
  row->endnarrativesnippetid = assignment.endnarrativesnippetid;
  row->hasaward = true;
  row->missionrewardtype = assignment.rewardstype;
  row->missionrewardamount = assignment.rewardsamount;
  const auto status = std::make_shared<MissionStatus>();
  status->id = row->entryid;
  status->missionData = row;
  status->missionEndNarratives =
      ResolveRows(assignment.endnarrative, Design().NarrativeDataMap, "Narrative id doesn't exist: ");
  return status;
}

}  // namespace

void MissionManager::Describe(Fields& fields) { FIELDS(fields, maxListMissions); }

void MissionManager::startMissionData() {
  for (const auto& [id, row] : Design().MissionDataMap) {
    if (missionStatus.Add(row->entryid, MakeStatus(id, row))) continue;
    GameLog::LogError("[MissionManager] startMissionData(): Could not add missionData " + row->entryid +
                      " since id already exists");
  }
  Profile().saveNewMissionData(missionStatus);

  // A reward that waits must stay claimable even if its record was lost.
  auto& listed = Profile().ListMissions;
  for (const auto& [id, status] : missionStatus) {
    const bool claimable =
        status->missionData->appearsinlist && status->missionState == MissionStates::CompletedWaitPrize;
    if (!claimable || FindRecord(listed, id)) continue;
    listed.push_back(std::make_shared<ProfileActiveMissionData>());
    listed.back()->id = id;
  }
  for (const Record& record : Reversed(listed)) {
    if (isInState(record->id, {MissionStates::CompletedWaitPrize})) {
      MissionStaff::MarkBusy(*record, StaffAssignationType::ActiveMission);
    }
  }

  const std::string& unseen = Profile().UnseenEndNarrative;
  const auto assignment = Design().PassiveMissionDataMap.Get(unseen);
  _missionWithEndNarrativeForStart = assignment ? StandInFor(*assignment) : missionStatus.Get(unseen);
  setMaxSeasonEpisodeNumber();
  isInitialized = true;
  _missionCheckingRoutine.Stop();
  _missionCheckingRoutine = StartRoutine(MissionCheckingRoutine());
}

void MissionManager::changeState(MissionStatus& status, MissionStates state) {
  status.missionState = state;
  Profile().changeMissionState(status.id, status);
}

Routine MissionManager::MissionCheckingRoutine() {
  while (true) {
    const bool hasChecked = TryCheckMissions();
    co_await (hasChecked ? WaitSeconds(kSecondsBetweenChecks) : NextFrame());
  }
}

bool MissionManager::TryCheckMissions() {
  const View view = ActiveHospital();
  if (!view) return false;
  hospitalController = view;
  SecondaryMissionManager::Instance()->HospitalController = view;
  DailyMissionManager::Instance()->HospitalController = view;
  MissionEventMissionManager::Instance()->HospitalController = view;
  GrindMissionManager::Instance()->HospitalController = view;
  updateGodVoices();
  if (!view->checkMissionsFlag) return false;

  checkMissionsCompletion(false);
  SecondaryMissionManager::Instance()->checkMissionsCompletion();
  MissionEventMissionManager::Instance()->checkMissionsCompletion();
  GrindMissionManager::Instance()->checkMissionsCompletion();
  ProgressiveMissionManager::Instance()->CheckMissionsCompletion(false);
  const auto training = StaffTrainingEventMissionManager::Instance();
  if (training && training->IsInitialized) training->CheckMissionsCompletion();
  return true;
}

void MissionManager::updateGodVoices() {
  const auto hints = GodVoiceControlerLogic::Instance();
  if (!hints) return;
  for (const auto* records : {&Profile().ListMissions, &Profile().HiddenMissions}) {
    for (const Record& record : *records) {
      if (const Status status = missionStatus.Get(record->id)) hints->addGodVoices(status->godVoices);
    }
  }
}

bool MissionManager::checkMissionsCompletion(bool fromStartGame) {
  DisasterManager::Instance()->CheckDisasterMissionCompletion();

  // A moved baseline waits for the next save.
  bool forceSave = false;
  const auto isMet = [&](const MissionStatus& status, ProfileActiveMissionData& record) {
    return checkCompletion(status, record.initialAmount, record.objectiveProgress, forceSave);
  };
  std::vector<Status> completed;
  for (const Record& record : Reversed(Profile().HiddenMissions)) {
    const Status status = missionStatus.Get(record->id);
    if (!status || !isMet(*status, *record)) continue;
    changeState(*status, MissionStates::CompletedWaitPrize);
    std::erase(Profile().HiddenMissions, record);
    completed.push_back(status);
    ReportAchievement(status->id);
  }

  bool listedMissionMet = false;
  for (const Record& record : Reversed(Profile().ListMissions)) {
    const Status status = missionStatus.Get(record->id);
    if (!status || status->missionState == MissionStates::CompletedWaitPrize) continue;
    if (isMissionBlockedByPlayerLevel(*status) || !isMet(*status, *record)) continue;
    if (completeListMission(*status, record)) completed.push_back(status);
    listedMissionMet = true;
  }

  if (!completed.empty() && completeAndGoOn(completed, fromStartGame)) {
    return listedMissionMet || checkMissionsCompletion(fromStartGame);
  }
  ShowReadyToClaim(hospitalController);
  return listedMissionMet;
}

bool MissionManager::isMissionBlockedByPlayerLevel(const MissionStatus& status) const {
  return PlayerLevel() < status.missionData->playerlevelrequired;
}

void MissionManager::checkMissionActivationByPlayerLevel(int currentLevel) {
  for (const Record& record : Profile().ListMissions) {
    if (!isInState(record->id, {MissionStates::InList, MissionStates::ActiveHidden})) continue;
    const MissionStatus& status = *missionStatus.At(record->id);
    const MissionDataEntry& row = *status.missionData;
    const bool unlocksNow = row.playerlevelrequired != 0 && row.playerlevelrequired == currentLevel &&
                            !isMissionBlockedByPlayerLevel(status);
    if (!unlocksNow || row.objectiveamounttype != ObjectiveAmountType::Local) continue;
    record->objectiveProgress = 0;
    record->initialAmount = Baseline(row, row.availableinhospitalid);
  }
}

}  // namespace game
