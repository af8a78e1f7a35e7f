// The Director's missions. What it does in the hospital is in director_hospital.cpp.

#include "support/director.h"

#include "engine/base/clock.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "support/hospital_facts.h"
#include "support/story.h"

namespace testing_support {
namespace {

using namespace game;

constexpr int kMostStepsForAMission = 80;
// What a person spends on a mission, reading and thinking, beyond the taps themselves.
constexpr double kSecondsOfThought = 45;
constexpr double kMinutesBetweenRounds = 4;
// Stands for a tab where a mission is listed on this screen.
constexpr std::string_view kDisasterPanel = "DisasterMainPanel";

MissionStates StateOf(const std::string& id) { return MissionManager::Instance()->missionStatus.At(id)->missionState; }

PassiveMissionStates PassiveStateOf(const std::string& id) {
  return PassiveMissionManager::Instance()->passiveMissionStatus.At(id)->passiveMissionState;
}

bool IsClaimed(const std::string& id) {
  return Design().PassiveMissionDataMap.Contains(id) ? PassiveStateOf(id) == PassiveMissionStates::Killed
                                                     : MissionManager::Instance()->MissionHasBeenClaimed(id);
}

// Whether it asks for more cash than there is, so that other missions may come first.
bool IsTooDear(const MissionDataEntry& row, int cash) {
  return row.objectivefamily == ObjectiveFamily::Donation && row.objectiveid == "SoftCurrency" &&
         row.objectiveamount > cash;
}

// The story's first unclaimed mission, or before that an assignment of its episode.
std::string NextMission(bool putsOffAssignments, int cash) {
  std::string tooDear;
  for (const auto& [id, row] : Design().MissionDataMap) {
    if (row->grouptype != GroupType::Main || IsClaimed(id)) continue;
    if (tooDear.empty() && IsTooDear(*row, cash)) {
      tooDear = id;
      continue;
    }
    if (!tooDear.empty() && StateOf(id) == MissionStates::Dormant) return tooDear;
    const bool needsAssignment =
        StateOf(id) == MissionStates::Dormant || row->objectiveid == "PassiveMissionsCompleted";
    const std::vector<std::string> assignments = ListedStoryAssignments();
    return !assignments.empty() && (needsAssignment || !putsOffAssignments) ? assignments.front() : id;
  }
  if (tooDear.empty()) throw PlayError("The story has no more missions");
  return tooDear;
}

bool IsTabOpen(std::string_view tab) {
  const Ref<Object> found = FindObject(tab);
  return found && found->GetComponent<Toggle>()->IsOn();
}

}  // namespace

double Director::Entry::SecondsWaited() const {
  double sum = 0;
  for (const auto& [reason, seconds] : secondsWaited) sum += seconds;
  return sum;
}

Director::Director(Player& player, Manner manner)
    : screens(player), _player(player), _isLazy(manner == Manner::Lazy), _lastEntryTime(Slot<Clock>().UtcNow()) {}

void Director::PlayThrough(const std::string& lastMission) {
  screens.GoHome();
  while (!IsClaimed(lastMission)) Play(NextMission(_isLazy, _player.Amount("SoftCurrency")));
}

void Director::PlayNext() {
  screens.GoHome();
  const auto isToPlay = [](const auto& row) { return row->grouptype == GroupType::Main && !IsClaimed(row->entryid); };
  if (std::ranges::any_of(Design().MissionDataMap.Values(), isToPlay))
    Play(NextMission(_isLazy, _player.Amount("SoftCurrency")));
}

void Director::InvestInUpgrade(DepartmentType type) {
  const int level = RoomOfType(type)->currentLevel;
  const auto isBegun = [&] {
    return RoomOfType(type)->currentLevel > level || RoomOfType(type)->profileDepartmentData->UpgradeStartTime >= 0;
  };
  Pursue("(upgrade)", isBegun, [&] { Upgrade(type); });
}

void Director::InvestInRoom(DepartmentType type) {
  const auto owned = [&] { return Profile().GetOwnedRoomAmount(type, HospitalId()); };
  Pursue("(room)", [&, before = owned()] { return owned() > before; }, [&] { Build(type); });
}

void Director::Play(const std::string& mission) {
  const auto step = [&] {
    if (const auto passive = Design().PassiveMissionDataMap.Get(mission)) return WorkOnPassiveMission(*passive);
    WorkOnStoryMission(*Design().MissionDataMap.At(mission));
  };
  Pursue(mission, [&] { return IsClaimed(mission); }, step);
}

void Director::FaceDisaster(const std::string& disaster) {
  const auto isWon = [&] {
    const auto state = Profile().GetDisasterState(HospitalId(), disaster);
    return state && state->status == DisasterState::CompletedSuccesfully;
  };
  Pursue(disaster, isWon, [&] { WorkOnDisaster(disaster); });
}

void Director::JoinLiveEvent() {
  const auto hasPrize = [] {
    const auto event = MissionEventManager::Instance()->CurrentEvent;
    return event && event->rewardsManager->EventRewards[0]->state == EventRewardState::Claimed;
  };
  Pursue("Event", hasPrize, [&] { WorkOnLiveEvent(); });
}

void Director::Pursue(const std::string& name, const std::function<bool()>& isReached,
                      const std::function<void()>& step) {
  _entry = {.mission = screens.chapter = name};
  for (int steps = 0; !isReached(); ++steps) {
    try {
      if (steps == kMostStepsForAMission) throw PlayError("No way on was found: " + _player.Screen().Dump());
      step();
    } catch (const LedAway&) {
      // The next step starts from the hospital anyway.
    } catch (const PlayError& error) {
      throw PlayError(fmt::format("{}In {}: {}", Report(), name, error.what()));
    }
    screens.GoHome();
  }
  _reserved.clear();
  _player.Skip(kSecondsOfThought);
  screens.GoHome();
  if (!_isLazy && (Slot<Clock>().UtcNow() - _lastRound).TotalMinutes() >= kMinutesBetweenRounds) {
    try {
      TendHospital();
    } catch (const LedAway&) {
    }
    screens.GoHome();
  }
  _entry.level = Profile().PlayerRankAndLevel->Level;
  _entry.cash = _player.Amount("SoftCurrency");
  _entry.gems = _player.Amount("HardCurrency");
  _entry.secondsPlayed = (Slot<Clock>().UtcNow() - _lastEntryTime).TotalSeconds() - _entry.SecondsWaited();
  _lastEntryTime = Slot<Clock>().UtcNow();
  ledger.push_back(_entry);
}

std::string Director::Report() const {
  std::string table = "mission        level    cash  gems  played  waited\n";
  double played = 0, waited = 0;
  for (const Entry& entry : ledger) {
    played += entry.secondsPlayed;
    waited += entry.SecondsWaited();
    table += fmt::format("{:<15}{:>5}{:>8}{:>6}{:>7.0f}s ", entry.mission, entry.level, entry.cash, entry.gems,
                         entry.secondsPlayed);
    for (const auto& [reason, seconds] : entry.secondsWaited) table += fmt::format(" {} {:.0f}s", reason, seconds);
    table += '\n';
  }
  return table + fmt::format("{:.0f} minutes played, {:.0f} waited\n", played / 60, waited / 60);
}

void Director::Select(const std::string& mission, std::string_view tab) {
  if (tab == kDisasterPanel) {
    screens.Open("HudDisaster", tab);
  } else {
    screens.Open("HudMissions", "MissionMainScene");
  }
  // A lesson may be in the way of the tab at first, and a look at the connection may take the tap.
  for (int tries = 0; tries < 3 && tab != kDisasterPanel && !IsTabOpen(tab); ++tries) {
    if (_player.CanTap(tab)) screens.Press(tab);
    screens.Await("MissionMainScene");
  }
  _player.Wait(0.6f);
  screens.Press(mission);
  _player.Wait(0.3f);
  // A timed task that runs out closes the panel, whichever tab is open.
  if (_player.Sees("Choose a mission") && !_player.CanTap("ClosePanel")) throw LedAway();
}

void Director::PressAction(const std::string& mission, std::string_view tab) {
  Select(mission, tab);
  screens.Press("MissionAction");
  _briefed.insert(mission);
  _player.Wait(1);
}

bool Director::StartWithStaff(const std::string& mission, const StaffRequirementFields& needs, std::string_view tab) {
  std::vector<Member> team;
  for (size_t slot = 0; slot < needs.staff.size() && needs.staff[slot] != "NONE"; ++slot) {
    const auto candidates = FreeStaff(Constants::ParseEnum<StaffCategory>(needs.staff[slot]));
    if (candidates.empty()) throw PlayError("The hospital has no " + needs.staff[slot]);
    Member member = candidates.front();
    if (const int level = needs.staffskilllevelrequired.at(slot); level > 0) {
      const std::string& stat = needs.staffskillrequired.at(slot);
      const auto training = [&](const Member& each) {
        return each->getCurrentLevelForTrainingStat(Constants::ParseEnum<TrainingItemTypes>(stat));
      };
      member = std::ranges::max(candidates, {}, training);
      if (training(member) < level) {
        Train(member, stat);
        return false;
      }
    }
    if (member->EnergyCurrentFloat < static_cast<float>(needs.staffenergyrequired.at(slot) + 3)) {
      _reserved.insert(member->StaffID);
      Rest(member);
      Wait("rest");
      return false;
    }
    team.push_back(member);
  }
  Select(mission, tab);
  EmptySlots();
  for (const Member& member : team) {
    if (!_player.CanTap("Add")) break;
    screens.Press("Add");
    ChooseFromTray(member);
  }
  screens.Await(tab == kDisasterPanel ? tab : "MissionMainScene");
  screens.Press("MissionAction");
  _player.Wait(1);
  return true;
}

void Director::WorkOnPassiveMission(const PassiveMissionEntry& row) {
  if (row.availableinhospitalid != HospitalId()) return Travel(row.availableinhospitalid);
  switch (PassiveStateOf(row.entryid)) {
    case PassiveMissionStates::Processing: return Wait("task", std::max(60.0, row.time * 60.0 / 5));
    case PassiveMissionStates::CompletedWaitPrize: PressAction(row.entryid); return _player.Wait(3);
    default: break;
  }
  if (!PassiveMissionManager::HasDepartmentOfRequiredTypeAndLevel(row)) return Upgrade(row.departmenttype);
  StartWithStaff(row.entryid, row);
}

void Director::WorkOnStoryMission(const MissionDataEntry& row) {
  if (row.availableinhospitalid != HospitalId()) return Travel(row.availableinhospitalid);
  if (StateOf(row.entryid) == MissionStates::CompletedWaitPrize) {
    PressAction(row.entryid);
    return _player.Wait(3);
  }
  if (StateOf(row.entryid) != MissionStates::InList) return _player.Wait(3);
  if (MissionManager::isOperationMission(row.objectivefamily) ||
      row.objectivefamily == ObjectiveFamily::TimeManagement) {
    StartWithStaff(row.entryid, row);
  } else if (row.objectivefamily == ObjectiveFamily::Donation) {
    if (row.objectiveid != "SoftCurrency" || HasCash(row.objectiveamount)) PressAction(row.entryid);
  } else if (row.objectivefamily != ObjectiveFamily::Statistics && !_briefed.contains(row.entryid)) {
    // A statistic of the whole game has no button until it is met.
    PressAction(row.entryid);
  } else {
    WorkOnObjective(row);
    screens.GoHome();
    // Objectives are measured every few seconds.
    for (int turns = 0; turns < 12 && StateOf(row.entryid) == MissionStates::InList; ++turns) _player.Wait(0.25f);
  }
}

void Director::WorkOnObjective(const MissionDataEntry& row) {
  const std::string& id = row.objectiveid;
  const auto type = [&] { return Constants::ParseEnum<DepartmentType>(id); };
  const auto place = [&](const char* staffType, DepartmentType room) {
    const Member member = Profile().GetStaffProfileDataByType(staffType);
    if (!member) throw PlayError(fmt::format("{} has not joined", staffType));
    if (room == DepartmentType::BREAK_ROOM) return Rest(member);
    Assign(member, RoomOfType(room));
  };
  switch (row.objectivefamily) {
    case ObjectiveFamily::Departments:
      if (type() == DepartmentType::PLASTIC_SURGERY_ROOM) {
        if (RoomOfType(DepartmentType::OPERATING_ROOM)->currentLevel < 3)
          return Upgrade(DepartmentType::OPERATING_ROOM);
        if (!Freshest(StaffCategory::PLASTIC_SURGEON)) return Hire("Plastic_Surgeon_Coco");
      }
      return Build(type());
    case ObjectiveFamily::DepartmentsBought: return Build(type());
    case ObjectiveFamily::DepartmentsFinish: return BuildFloor();
    case ObjectiveFamily::DepartmentsFilled: return Fill(type());
    case ObjectiveFamily::CyclesPerDepartment:
      if (RoomOfType(type())->profileDepartmentData->StaffData.empty()) return Fill(type());
      return Wait("task", 20);
    case ObjectiveFamily::StaffAssignOnDepartment: return Rest(MostTired(StaffCategory::SURGEON));
    case ObjectiveFamily::DepartmentsUpgraded: return Upgrade(type());
    case ObjectiveFamily::StaffInBreakRoom: return Rest(MostTired(Constants::ParseEnum<StaffCategory>(id)));
    case ObjectiveFamily::Items:
      if (row.objectiveamountdirection == ObjectiveAmountDirection::Down) return GiveCoffee();
      return Buy("Tab_Supplies", id);
    case ObjectiveFamily::Episodes: return WatchEpisode(id);
    case ObjectiveFamily::ResearchActive: return StartResearch();
    case ObjectiveFamily::StaffTransfer: return Transfer();
    case ObjectiveFamily::Statistics:
    case ObjectiveFamily::HospitalStatistics: return WorkOnStatistic(id);
    default: break;
  }
  if (id == "ParaJamesInAmbRoom") return place("Paramedic_James", DepartmentType::AMBULANCE_DEPT);
  if (id == "DocSironaInOpRoom") return place("Surgeon_Sirona", DepartmentType::OPERATING_ROOM);
  if (id == "NurseBarryInBreakRoom") return place("Nurse_Barry", DepartmentType::BREAK_ROOM);
  if (id == "FBLogin") {
    OpenFriends();
    screens.Press("Connect");
    return _player.Tap("Robin Ashby");
  }
  throw PlayError("The Director does not know how to work on " + id);
}

void Director::WorkOnStatistic(const std::string& statistic) {
  if (statistic == "RecruitPurchased") return Buy("Tab_Recruitment", "LocalApplicants");
  if (statistic == "GrindMissionsCompleted") return WorkOnAlert();
  if (statistic == "ItemEnergyNormalSpent") return GiveCoffee();
  if (statistic == "TrainingUsed") return Train(Freshest(StaffCategory::SURGEON), "Skill");
  if (statistic == "SecondaryMissionsCompleted" && WorkOnSideTask()) return;
  if (statistic == "InviteFriend") {
    OpenFriends();
    screens.Press("RequestFriends");
    return screens.Press("SocialSend");
  }
  Wait("task");
}

bool Director::WorkOnSideTask() {
  for (const auto& record : std::vector(Profile().ListSecondaryMissions)) {
    if (record->missionState != MissionStates::CompletedWaitPrize) continue;
    PressAction(record->id, "TasksTab");
    _player.Wait(3);
    return true;
  }
  for (const auto& record : std::vector(Profile().ListSecondaryMissions)) {
    const auto row = Design().SecondaryMissionDataMap.At(record->id);
    if (!MissionManager::isOperationMission(row->objectivefamily)) continue;
    StartWithStaff(record->id, *row, "TasksTab");
    return true;
  }
  return false;
}

void Director::WorkOnAlert() {
  if (Profile().ListGrindMissions.empty()) {
    Fill(DepartmentType::ICU);
    return Wait("task", 120);
  }
  const auto alert = Profile().ListGrindMissions.front();
  if (alert->missionState == MissionStates::InList) {
    StartWithStaff(alert->id, *Design().GrindMissionDataMap.At(alert->id), "TasksTab");
  } else {
    PressAction(alert->id, "TasksTab");
    _player.Wait(3);
  }
}

void Director::WorkOnDisaster(const std::string& disaster) {
  const auto state = Profile().GetDisasterState(HospitalId(), disaster);
  if (state && state->status == DisasterState::WaitingForReward) {
    screens.Open("HudDisaster", kDisasterPanel);
    screens.Press("ClaimDisaster");
    return _player.Wait(3);
  }
  // The pause after the last disaster may still be running.
  if (!state || state->status != DisasterState::Active)
    return Wait("task", state && state->status == DisasterState::InPreparation ? 60 : 600);
  const auto mission = state->currentMissionStatuses.at(state->currentMissionindex);
  const auto row = mission->GetMissionDataEntriesData();
  if (mission->missionState == MissionStates::CompletedWaitPrize || row->objectivefamily == ObjectiveFamily::Donation) {
    PressAction(mission->id, kDisasterPanel);
  } else if (MissionManager::isOperationMission(row->objectivefamily)) {
    StartWithStaff(mission->id, *row, kDisasterPanel);
  } else {
    Wait("task");
  }
}

void Director::WorkOnLiveEvent() {
  screens.Open("EventIcon", "EventHospital");
  if (MissionEventManager::Instance()->CurrentEvent->rewardsManager->HasPendingRewards()) {
    screens.Press("EventPrizes");
    return screens.Open("Milestone0", "EventRewardPopUpScene");
  }
  screens.Open("Tent_FirstAid", "EventMissionScene");
  if (_player.Sees("Rush")) return Wait("task");
  if (_player.CanTap("Add")) {
    screens.Press("Add");
    ChooseFromTray(Freshest(StaffCategory::NURSE));
  }
  screens.Press("MissionAction");
  _player.Wait(3);
}

void Director::Buy(std::string_view tab, const std::string& offer) {
  if (!HasCash(PriceOf(offer))) return;
  screens.Open("HudStore", "StoreScene");
  screens.Press(tab);
  screens.Press(fmt::format("Offer_{}", offer));
  screens.Press("ConfirmPurchase");
  _player.Wait(1);
}

void Director::OpenDetails(const Member& member) {
  screens.Press("HudMenu");
  screens.Open("HudStaff", "StaffCollectionScene");
  screens.Press(member->DesignRow()->staffcategory == StaffCategory::NURSE ? "TabNurse" : "TabSurgeon");
  _player.Wait(0.5f);
  screens.Press("StaffDetailsButton", FindObject("StaffCollectionScene")->FindDescendant(member->StaffTypeID));
  screens.Await("StaffInfoScene");
}

void Director::Train(const Member& member, const std::string& stat) {
  const int level = member->getCurrentLevelForTrainingStat(Constants::ParseEnum<TrainingItemTypes>(stat));
  if (!HasCash(PriceOf(fmt::format("{}_{}_{}", stat, member->DesignRow()->staffrank, level + 1)))) return;
  OpenDetails(member);
  screens.Press(fmt::format("Train{}", stat));
  _player.Wait(1);
}

void Director::GiveCoffee() {
  const auto surgeons = FreeStaff(StaffCategory::SURGEON);
  const auto tired = std::ranges::find_if(surgeons, std::not_fn(&ProfileStaffData::isAtFullEnergy));
  if (tired == surgeons.end()) return Wait("task");
  OpenDetails(*tired);
  screens.Press("UseEnergyNormal");
  _player.Wait(1);
}

void Director::WatchEpisode(const std::string& episode) {
  screens.Press("HudMenu");
  screens.Open("HudEpisodes", "EpisodeCollectionScene");
  screens.Press("Watch", FindObject("EpisodeCollectionScene")->FindDescendant(episode));
  _player.Until("VideoScene");
  _player.WaitFor([&] { return _player.Top() == "HospitalMainView"; }, "the episode's end", 120);
}

void Director::OpenFriends() {
  screens.Press("HudMenu");
  screens.Press("HudSocial");
}

void Director::StartResearch() {
  screens.Open("HudResearch", "MedicalResearchScene");
  screens.Open("Topic008", "MedicalResearchTreeScene");
  screens.Open("008.001", "MedicalResearchTreeDetailScene");
  EmptySlots();
  screens.Press("Add");
  ChooseFromTray(Freshest(StaffCategory::NURSE));
  screens.Press("ResearchStart");
  _player.Wait(2);
}

void Director::Transfer() {
  const bool isUnderWay = !Profile().StaffInTransfer.empty();
  if (isUnderWay && !Profile().StaffInTransfer.front()->HasArrived()) return Wait("task");
  screens.Open("HudMap", "WorldMap");
  screens.Open("TransferStaff", "StaffTransferPanelScene");
  if (isUnderWay) return screens.Press("ClaimTransfer");
  screens.Open("NewTransfer", "StaffTransferScene");
  screens.Press("Add");
  ChooseFromTray(Profile().GetStaffProfileDataByType("Auxiliary_Owen"));
  screens.Open("ConfirmTransfer", "WorldMap");
}

void Director::Hire(const std::string& staffType) {
  screens.Open("HudMap", "WorldMap");
  screens.Open("MapHiring", "HRScene");
  screens.Press("TabAll");
  screens.Open(staffType, "HR_HiringPopUp");
  screens.Press(HospitalId());
  screens.Open("Hire", "GachaScene");
}

void Director::Travel(const std::string& hospital) {
  screens.Open("HudMap", "WorldMap");
  screens.Press("Map_" + hospital);
  screens.Press("MapGoTo");
  _player.Wait(2);
}

}  // namespace testing_support
