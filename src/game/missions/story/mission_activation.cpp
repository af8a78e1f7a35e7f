// The life of a story mission: its start, its completion and its claim.

#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace game {

using namespace mission_support;

namespace {

bool IsOutsideEpisodes(const MissionStatus& status) {
  return status.missionCondition && status.missionCondition->containerepisode <= 0;
}

// Null while no hospital is shown.
Ref<GodVoiceControlerLogic> HintsOver(const View& view) { return view ? GodVoiceControlerLogic::Instance() : nullptr; }

std::vector<std::string> OwnedHospitalIds() {
  std::vector<std::string> ids;
  for (const auto& hospital : Profile().HospitalsOwned) ids.push_back(hospital->HospitalId);
  return ids;
}

}  // namespace

bool MissionManager::canBeActived(const MissionStatus& status) {
  return status.missionState == MissionStates::Dormant ||
         (status.missionState == MissionStates::Completed && status.nextTimeToRepeat <= TimeManager::Now());
}

bool MissionManager::mayStart(const MissionStatus& status) {
  return canBeActived(status) &&
         checkCondition(status.id, status.missionData->availableinhospitalid, status.missionCondition);
}

void MissionManager::checkNewMissionsActivation(bool checkAgainAfterChange) {
  for (const auto& [id, hospital] : Design().HospitalEntriesData) {
    const bool hiddenStarted = checkUnlistedForActivation(hospital->hospitalid, checkAgainAfterChange);
    const bool listedStarted = checkListedForActivation(hospital->hospitalid, checkAgainAfterChange);
    if (hiddenStarted || listedStarted) checkMissionsCompletion(false);
  }
}

bool MissionManager::checkUnlistedForActivation(const std::string& hospitalId, bool checkAgainAfterChange) {
  bool changed = false;
  for (const Status& status : currentEpisodeMissions.Get(hospitalId)) {
    changed = checkActivationForUnlistedMissions(changed, *status);
  }
  for (const auto& [id, status] : missionStatus) {
    if (IsOutsideEpisodes(*status)) changed = checkActivationForUnlistedMissions(changed, *status);
  }
  if (!changed) return false;
  if (checkAgainAfterChange) checkAgain(hospitalId);
  SaveProfile();
  return true;
}

bool MissionManager::checkActivationForUnlistedMissions(bool changed, MissionStatus& status) {
  if (IsRewardProcessingLock()) return false;
  if (status.missionData->appearsinlist || !mayStart(status)) return changed;
  const Record record = startMission(status, MissionStates::ActiveHidden);
  Profile().HiddenMissions.push_back(record);
  return true;
}

bool MissionManager::checkListedForActivation(const std::string& hospitalId, bool checkAgainAfterChange) {
  if (IsRewardProcessingLock()) return false;
  bool added = false;
  while (std::ssize(GetInListMissions(hospitalId)) < maxListMissions && addOneMissionToList(hospitalId)) added = true;
  if (!added) return false;
  if (checkAgainAfterChange) checkAgain(hospitalId);
  SaveProfile();
  return true;
}

// A mission that started may be what another was waiting for.
void MissionManager::checkAgain(const std::string& hospitalId) {
  const bool hiddenStarted = checkUnlistedForActivation(hospitalId, false);
  const bool listedStarted = checkListedForActivation(hospitalId, false);
  activatePassiveMissionsAndDisasters();
  if (hiddenStarted || listedStarted) checkMissionsCompletion(false);
}

bool MissionManager::addOneMissionToList(const std::string& hospitalId) {
  const std::vector<Status> waiting = updateWaitingForListMissions(hospitalId);
  if (waiting.empty()) return false;
  MissionStatus& status = *waiting.front();
  const Record record = startMission(status, MissionStates::InList);
  auto& listed = Profile().ListMissions;
  listed.insert(status.missionData->grouptype == GroupType::Main ? listed.begin() : listed.end(), record);
  ShowMissionCount(hospitalController);
  return true;
}

// The missions that may enter the hospital's list, most urgent first.
std::vector<MissionManager::Status> MissionManager::updateWaitingForListMissions(const std::string& hospitalId) {
  std::vector<Status> waiting = currentEpisodeMissions.Get(hospitalId);
  for (const auto& [id, status] : missionStatus) {
    if (IsOutsideEpisodes(*status) && status->missionData->availableinhospitalid == hospitalId)
      waiting.push_back(status);
  }
  std::erase_if(waiting, [this](const Status& status) { return !CheckActivationForListedMissions(*status); });
  std::ranges::stable_sort(waiting, {}, [](const Status& status) { return status->missionData->priority; });
  return waiting;
}

bool MissionManager::CheckActivationForListedMissions(const MissionStatus& status) {
  return status.missionData->appearsinlist && mayStart(status);
}

// Answers the running record, which the caller puts in its list.
MissionManager::Record MissionManager::startMission(MissionStatus& status, MissionStates state) {
  onStartMission(status);
  changeState(status, state);
  const auto record = std::make_shared<ProfileActiveMissionData>();
  record->id = status.id;
  record->initialAmount = Baseline(*status.missionData, status.missionData->availableinhospitalid);
  if (const auto hints = HintsOver(hospitalController)) hints->addGodVoices(status.godVoices);
  return record;
}

void MissionManager::onStartMission(const MissionStatus& status) {
  killMissions(status.missionData->missionstokillonstart);
  AnalyticsManager::GameMissionStarted(status.id, status.missionData->eventtrackingid,
                                       AnalyticsManager::MissionTypeIdentifier::Main, ObjectiveFamily::None, {});
}

bool MissionManager::activateInOwnedHospitals() {
  bool changed = false;
  for (const std::string& hospitalId : OwnedHospitalIds()) {
    changed |= checkUnlistedForActivation(hospitalId, true);
    changed |= checkListedForActivation(hospitalId, true);
  }
  return changed;
}

void MissionManager::activatePassiveMissionsAndDisasters() {
  PassiveMissionManager::Instance()->checkForActivation();
  if (hospitalController) DisasterManager::Instance()->RefreshDisasterState(hospitalController->hospitalId);
}

// Answers true for a mission that has no reward to wait for: it has left the list, and the caller completes it.
bool MissionManager::completeListMission(MissionStatus& status, Record record) {
  const bool waitsForClaim = status.missionData->hasaward;
  if (waitsForClaim) {
    changeState(status, MissionStates::CompletedWaitPrize);
    MissionStaff::Occupy(*record, StaffAssignationType::ActiveMission, hospitalController);
  } else {
    std::erase(Profile().ListMissions, record);
    ShowMissionCount(hospitalController);
  }
  ReportAchievement(status.id);
  return !waitsForClaim;
}

void MissionManager::forceCompleteListMission(const std::string& missionId) {
  const Record record = FindRecord(Profile().ListMissions, missionId);
  const Status status = missionStatus.Get(missionId);
  if (!record || !status) {
    GameLog::Log("Can't find mission to complete in the list, missionId: " + missionId);
    return;
  }
  if (completeListMission(*status, record) && completeAndGoOn({status}, false)) checkMissionsCompletion(false);
}

// Completes missions that need no claim and starts what follows them; answers whether anything started.
bool MissionManager::completeAndGoOn(const std::vector<Status>& completed, bool fromStartGame) {
  for (const Status& status : completed) completeMission(status, 0, fromStartGame, {});
  updateSeasonEpisodeProgress();
  const bool changed = activateInOwnedHospitals();
  activatePassiveMissionsAndDisasters();
  return changed;
}

void MissionManager::completeMission(Status status, float rewardAmountBonusFactor, bool fromStartGame,
                                     Action afterRewardAction) {
  const MissionDataEntry& row = *status->missionData;
  if (const auto hints = HintsOver(hospitalController)) hints->removeGodVoices(status->godVoices);
  if (row.grouptype == GroupType::Main) Profile().StepMainNarrativeThread(row.availableinhospitalid);
  AnalyticsManager::GameMissionClaim(status->id, row.eventtrackingid, row.grouptype, row.missionrewardtype,
                                     row.missionrewardamount, AnalyticsManager::MissionTypeIdentifier::Main, true,
                                     ObjectiveFamily::None, {});
  killMissions(row.missionstokillonfinish);
  giveReward(*status, rewardAmountBonusFactor, afterRewardAction);
  // The floor comes with the claim, and not with the end of the dialogue that announces it.
  if (row.hasaward && isHospitalExpansionMission(status->missionData) &&
      HospitalFloorManager::CanWeConstructAnotherFloor(ActiveHospitalId())) {
    HospitalFloorManager::Instance()->AddExpansionFloor(true, true);
  }

  const bool repeats = status->repeatTimes < row.repeatetimes;
  if (repeats) ++status->repeatTimes;
  status->nextTimeToRepeat = TimeManager::Now().AddDays(row.daystorepeat);
  changeState(*status, repeats ? MissionStates::Completed : MissionStates::Killed);
  if (fromStartGame && row.forcenarrative && !UpToNone(row.endnarrativeids).empty()) {
    _missionWithEndNarrativeForStart = status;
    Profile().UnseenEndNarrative = status->id;
  }
}

void MissionManager::giveListMissionReward(Record record, Action afterRewardAction) {
  const Status status = record ? missionStatus.Get(record->id) : nullptr;
  if (!status || !(Holds(Profile().ListMissions, record) || Holds(Profile().HiddenMissions, record))) return;
  std::erase(Profile().ListMissions, record);
  std::erase(Profile().HiddenMissions, record);
  completeMission(status, record->totalStaffSkillBonusFactor, false, afterRewardAction);
  MissionStaff::Release(*record, StaffAssignationType::ActiveMission, hospitalController);
  ShowMissionCount(hospitalController);

  updateSeasonEpisodeProgress();
  const bool changed = activateInOwnedHospitals();
  activatePassiveMissionsAndDisasters();
  ProgressiveMissionManager::Instance()->CheckNewMissionsActivation();
  if (changed) checkMissionsCompletion(false);
}

void MissionManager::killMissions(const std::vector<std::string>& ids) {
  for (const std::string& id : UpToNone(ids)) {
    const Status status = missionStatus.Get(id);
    if (!status || status->missionState == MissionStates::Killed) continue;
    if (status->missionState == MissionStates::InList) {
      GameLog::LogWarning("Can't kill mission in the active list");
      continue;
    }
    if (status->missionState == MissionStates::ActiveHidden) {
      if (const auto hints = HintsOver(hospitalController)) hints->removeGodVoices(status->godVoices);
      std::erase(Profile().HiddenMissions, FindRecord(Profile().HiddenMissions, id));
    }
    changeState(*status, MissionStates::Killed);
  }
}

void MissionManager::KillActiveHiddenMissionsWhenNoAvailableMissions(const std::string& hospitalId) {
  const auto self = Instance();
  if (!self->GetInListMissions(hospitalId).empty()) return;
  if (!PassiveMissionManager::Instance()->GetInListMissions(hospitalId).empty()) return;
  const auto& hidden = Profile().HiddenMissions;
  const auto first = std::ranges::find_if(
      hidden, [&](const Record& record) { return self->isInState(record->id, {MissionStates::ActiveHidden}); });
  if (first != hidden.end()) self->giveListMissionReward(*first, {});
}

void MissionManager::resetMissionData() {
  for (const auto& [id, status] : missionStatus) status->missionState = MissionStates::Dormant;
  Profile().saveOverrideMissionData(missionStatus);
  Profile().ResetMainNarrativeThread();
  Profile().ListMissions.clear();
  Profile().HiddenMissions.clear();
  if (const auto hints = HintsOver(hospitalController)) hints->resetGodVoices();
  checkNewMissionsActivation(true);
  SaveProfile();
}

void MissionManager::KillMissionsBeforeNarrative(int thread) {
  for (const auto& [id, status] : missionStatus) {
    if (status->missionCondition && status->missionCondition->mainnarrativethread < thread) killMissions({id});
  }
}

void MissionManager::killMissionsBeforeEpisode(int episode) {
  for (const auto& [id, status] : missionStatus) {
    const int own = status->missionCondition ? status->missionCondition->containerepisode : -1;
    if (own >= 0 && own < episode) killMissions({id});
  }
}

}  // namespace game
