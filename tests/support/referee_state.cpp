// The rules of the staff, the rooms and the missions.

#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/rooms/cash_generator_room.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_sim/rooms/patient_generator_room.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_status.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_status.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/nodes/research_node_status.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "support/hospital_facts.h"
#include "support/referee.h"

namespace testing_support {
namespace {

using namespace game;
using Room = Ref<DepartmentObjectLogic>;

// Notes what is wrong with one thing.
struct Judge {
  void Require(bool holds, std::string_view otherwise) const {
    if (!holds) breaches.insert(fmt::format("{} {}", subject, otherwise));
  }

  Breaches& breaches;
  std::string subject;
};

bool IsUnderWay(PassiveMissionStates state) {
  return state == PassiveMissionStates::Processing || state == PassiveMissionStates::CompletedWaitPrize;
}

bool IsUnderWay(const ProfileResearchNodeData& node) {
  return node.nodeState == ResearchNodeStates::Processing || node.nodeState == ResearchNodeStates::CompletedWaitPrize;
}

// By staff id, the tasks that have begun or wait for their claim. Disasters and alerts hold nobody.
std::multimap<int, std::string> HeldStaff(Breaches& breaches) {
  constexpr auto kClaimable = MissionStates::CompletedWaitPrize;
  std::multimap<int, std::string> held;
  const auto hold = [&](const auto& task, bool needsStaff = false) {
    const std::vector<int> team = Where(task->staffIds, [](int id) { return id >= 0; });
    for (const int id : team) held.emplace(id, task->id);
    Judge{breaches, task->id}.Require(!needsStaff || !team.empty(), "runs with nobody");
  };
  for (const auto& record : Profile().ListMissions) {
    if (Profile().MissionStates.At(record->id)->missionState == kClaimable) hold(record);
  }
  for (const auto& record : Profile().ListSecondaryMissions) {
    if (record->missionState == kClaimable) hold(record);
  }
  for (const auto& record : Profile().ListDailyMissions) {
    if (record->missionState == kClaimable) hold(record);
  }
  for (const auto& record : Profile().ListPassiveMissions) {
    if (IsUnderWay(Profile().PassiveMissionStates.At(record->id)->passiveMissionState)) hold(record, true);
  }
  for (const auto& [id, node] : Profile().ListResearchNodes) {
    if (!IsUnderWay(*node)) continue;
    const auto& slots = ResearchNodeManager::Instance()->researchNodeStatus.At(id)->staffNeeded;
    hold(node, std::ranges::any_of(slots, [](const auto& slot) { return slot.category != StaffCategory::NONE; }));
  }
  if (const auto event = MissionEventMissionManager::Instance(); event->IsEventRunning()) {
    for (const auto& status : event->MissionStatus) {
      if (status->ProfileMissionData() && (status->IsProcessing() || status->IsCompletedWaitPrize()))
        hold(status->ProfileMissionData(), status->IsPassiveMission());
    }
  }
  if (const auto course = StaffTrainingEventManager::Instance()->currentEvent) {
    const StaffTrainingEventProfileData& lesson = *course->profileData;
    if (lesson.currentActiveMissionData && lesson.currentStepMissionState == kClaimable)
      hold(lesson.currentActiveMissionData);
    // A timed lesson may take no staff.
    if (lesson.currentPassiveMissionData && IsUnderWay(lesson.currentStepPassiveMissionState))
      hold(lesson.currentPassiveMissionData);
  }
  return held;
}

// The research room only shows its researchers.
bool Employs(const ProfileDepartmentData& room) { return room.Type != DepartmentType::RESEARCH_DEPT; }

void CheckPlace(const Judge& judge, const ProfileStaffData& member, const ProfileDepartmentData& room) {
  const auto row = Design().RoomsTypeDataMap.At(room.Type);
  const StaffCategory profession = member.DesignRow()->staffcategory;
  const bool isBreakRoom = row->departmentlogictype == DepartmentLogicType::EnergyRegenerator;
  judge.Require(room.HospitalId == member.InHospitalId, "works in another hospital");
  judge.Require(isBreakRoom || profession == row->staffcategory || profession == StaffCategory::SPECIALIST,
                "works in another profession");
  judge.Require(!StaffTransferHelper::IsStaffInTransit(member.StaffTypeID), "is in a room and travelling");
  judge.Require(!UsedStaffManager::Instance()->IsBusy(member.StaffID), "is in a room and busy");
}

// Such a member does not rest, though not marked busy.
bool WaitsForAlertsClaim(int staffId) {
  return std::ranges::any_of(GrindMissionManager::Instance()->InListRoomByMissionData.Values(), [&](const auto& alert) {
    return alert->missionState == MissionStates::CompletedWaitPrize && Holds(alert->staffIds, staffId);
  });
}

void CheckMember(const Judge& judge, const std::shared_ptr<ProfileStaffData>& member, size_t tasks) {
  const auto rooms = Where(Profile().DepartmentsOwned,
                           [&](const auto& room) { return Employs(*room) && Holds(room->StaffData, member->StaffID); });
  auto indexed = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member->StaffID);
  const bool isBusy = UsedStaffManager::Instance()->IsBusy(member->StaffID);
  if (indexed && !Employs(*indexed) && isBusy) indexed = nullptr;
  judge.Require(rooms.size() <= 1, "is in two rooms");
  judge.Require(indexed == (rooms.empty() ? nullptr : rooms.front()), "is not where the index says");
  if (!rooms.empty()) CheckPlace(judge, *member, *rooms.front());

  judge.Require(tasks <= 1, "is on two tasks");
  judge.Require(isBusy == (tasks > 0), isBusy ? "is busy with nothing" : "is on a task, but not marked busy");

  const float energy = member->EnergyCurrentFloat;
  judge.Require(energy >= 0 && energy <= member->EnergyMaximumFloat, "has an impossible energy");
  if (member->isAtFullEnergy() || StaffTransferHelper::IsStaffInTransit(member->StaffTypeID)) return;
  const bool isIdle = rooms.empty() && !isBusy;
  if (isIdle && WaitsForAlertsClaim(member->StaffID)) return;
  judge.Require(isIdle == StaffEnergyRegeneratorManager::IsRegenerating(member),
                isIdle ? "is idle, but regains no energy" : "regains energy while occupied");
}

void CheckWorks(const Judge& judge, const Room& room) {
  const ProfileDepartmentData& record = *room->profileDepartmentData;
  const bool isUpgrading = record.UpgradeStartTime >= 0;
  judge.Require((room->state == DepartmentState::OnConstruction) == record.IsUnderConstruction(),
                "and its record differ on its construction");
  judge.Require((room->state == DepartmentState::Upgrading) == isUpgrading, "and its record differ on its upgrade");
  if (!record.IsUnderConstruction() && !isUpgrading) return;
  judge.Require(record.StaffData.empty() || !Employs(record), "has staff during its works");
  const DateTime start =
      DateTime::FromFileTimeUtc(isUpgrading ? record.UpgradeStartTime : record.ConstructionStartTime);
  // The countdown is in the room's interface, which runs only while it is shown.
  const bool isShown = room->IsActiveInHierarchy() && room->getSceneController() == ActiveHospital();
  judge.Require(!isShown || TimeManager::Now() < start.AddSeconds(room->GetCurrentProcessTotalTime() + 1),
                "is overdue");
}

void CheckTeam(const Judge& judge, const Room& room) {
  int able = 0;
  float skill = 0, empathy = 0;
  for (const int id : room->profileDepartmentData->StaffData) {
    const auto member = Profile().GetStaffProfileDataByID(id);
    if (!member) return judge.Require(false, "employs a stranger");
    able += member->hasEnoughEnergyToBeAssigned(room->getEnergyConsumption(), false);
    skill += member->getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Skill);
    empathy += member->getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Empathy);
  }
  const int slots = DepartmentObjectLogic::getStaffSlots(*room->departmentData, room->currentLevel);
  judge.Require(room->CurrentCharacterNumber() <= slots, "has too many staff");
  judge.Require(slots == 0 || room->currentStaffEfficiency == static_cast<float>(100 * able / slots),
                "has not the efficiency of its staff");
  if (room->GetDepartmentLogicType() == DepartmentLogicType::EnergyRegenerator) return;
  judge.Require(std::abs(room->currentStaffSkillBonusFactor - skill) < 0.005f &&
                    std::abs(room->currentStaffEmpathyBonusFactor - empathy) < 0.005f,
                "has not the bonuses of its staff");
}

// Adds the room's patients or beds to `sums`.
void CheckWork(const Judge& judge, const Room& room, const HospitalFlowParameters& flow, HospitalFlowParameters& sums) {
  bool canWork = false;
  if (const auto generator = room->roomBehaviour.As<PatientGeneratorRoom>()) {
    sums.AddPatientsToWard(generator->GetCurrentResourceGenerated(), generator->GetTotalResourceCapacity());
    canWork = generator->CanGenerateANewPatient();
  } else if (const auto ward = room->roomBehaviour.As<CashLimiterRoom>()) {
    sums.AddBedsToWard(ward->GetPatientsInTreatment(), ward->GetCapacity());
    canWork = ward->GetPatientsInTreatment() > 0;
  } else if (const auto treatment = room->roomBehaviour.As<CashGeneratorRoom>()) {
    canWork = !treatment->IsInCycleLimit() && flow.CurrentPatients > 0 && flow.BedsUnoccupied() > 0;
  }
  judge.Require(
      !canWork || !room->roomBehaviour->HasEnoughStaffEnergyForWorkingState() || room->roomBehaviour->IsWorking(),
      "could work, but stands still");
}

void CheckHospital(Breaches& breaches, const HospitalMainViewController& hospital) {
  const Judge whole{breaches, hospital.hospitalId};
  const auto flow = HospitalFlowManager::FlowManager(hospital.hospitalId);
  const auto& slots = hospital.gridLogic->departmentContainerList;
  HospitalFlowParameters sums;
  std::vector<int> sites, upgrades;
  for (const auto& record : Profile().GetDepartmentsbyHospital(hospital.hospitalId)) {
    const Judge judge{breaches, fmt::format("{} {} of {}", record->Type, record->RoomNumber, hospital.hospitalId)};
    const int index = hospital.gridLogic->GetGridFromRoomNumber(record->RoomNumber);
    const Room room = index >= 0 && index < std::ssize(slots) ? slots[index]->currentDepartment : nullptr;
    const bool stands = room && room->departmentType == record->Type;
    judge.Require(stands, "is not on the grid");
    if (!stands || record->Type == DepartmentType::EMPTY) continue;
    judge.Require(room->profileDepartmentData == record && room->currentLevel == record->Level &&
                      room->currentPerkLevel == record->PerkLevel,
                  "is not at the level of its record");
    if (!room->profileDepartmentData) continue;
    if (room->state == DepartmentState::OnConstruction) sites.push_back(index);
    if (room->state == DepartmentState::Upgrading) upgrades.push_back(index);
    // A floor on offer has a record too.
    if (record->Type == DepartmentType::EXPANSION_FLOOR && room->state != DepartmentState::OnConstruction) continue;
    CheckWorks(judge, room);
    if (record->IsUnderConstruction() || record->UpgradeStartTime >= 0 || !Employs(*record)) continue;
    CheckTeam(judge, room);
    CheckWork(judge, room, *flow, sums);
  }
  whole.Require(std::ranges::is_permutation(sites, hospital.RoomIndexesUnderConstruction()) &&
                    std::ranges::is_permutation(upgrades, hospital.RoomIndexesUnderUpgrading()),
                "has its builders at the wrong rooms");
  whole.Require(flow->CurrentPatients == sums.CurrentPatients && flow->TotalPatients == sums.TotalPatients,
                "miscounts its patients");
  whole.Require(flow->OccupiedBeds == sums.OccupiedBeds && flow->TotalBeds == sums.TotalBeds, "miscounts its beds");
}

}  // namespace

void CheckStaff(Breaches& breaches) {
  const auto held = HeldStaff(breaches);
  for (const auto& member : Profile().StaffOwned)
    CheckMember({breaches, member->StaffTypeID}, member, held.count(member->StaffID));
}

void CheckRooms(Breaches& breaches) {
  for (const auto& [id, hospital] : HospitalPresenter::RunningHospitals()) {
    if (Profile().FindHospital(id) && hospital->gridLogic->IsReady) CheckHospital(breaches, *hospital);
  }
}

void CheckMissions(Breaches& breaches) {
  const LocalProfileData& profile = Profile();
  std::set<std::string> listed;
  const auto list = [&](const auto&... lists) {
    const auto add = [&](const auto& record) {
      Judge{breaches, record->id}.Require(listed.insert(record->id).second, "is listed twice");
    };
    (std::ranges::for_each(lists, add), ...);
  };
  list(profile.ListMissions, profile.HiddenMissions, profile.ListPassiveMissions, profile.ListSecondaryMissions,
       profile.ListDailyMissions, profile.ListProgressiveMissions);

  const auto compare = [&](const std::string& id, auto live, auto saved) {
    if (live != saved) breaches.insert(fmt::format("{} is {}, but saved as {}", id, live, saved));
  };
  for (const auto& [id, status] : MissionManager::Instance()->missionStatus) {
    compare(id, status->missionState, profile.MissionStates.At(id)->missionState);
    if (status->missionState == MissionStates::Killed)
      Judge{breaches, id}.Require(!listed.contains(id), "is claimed, but still listed");
  }
  for (const auto& [id, status] : PassiveMissionManager::Instance()->passiveMissionStatus)
    compare(id, status->passiveMissionState, profile.PassiveMissionStates.At(id)->passiveMissionState);
  for (const auto& [id, status] : ProgressiveMissionManager::Instance()->missionStatus)
    compare(id, status->missionState, profile.ProgressiveMissionStates.At(id)->missionState);

  int studies = 0;
  for (const auto& [id, node] : profile.ListResearchNodes) {
    if (!IsUnderWay(*node)) continue;
    ++studies;
    compare(id, ResearchNodeManager::Instance()->researchNodeStatus.At(id)->researchNodeState, node->nodeState);
  }
  if (studies > 1) breaches.insert("Two studies run at once");
}

}  // namespace testing_support
