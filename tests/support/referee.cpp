#include "support/referee.h"

#include "engine/base/text.h"
#include "engine/input/input.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/profile_manager.h"
#include "game/services/social/social_user_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/explorer.h"

namespace testing_support {
namespace {

using namespace game;

// The game reports these as errors, though the player only said no.
constexpr std::string_view kRefusalsOfThePlayer[] = {"Mobile Social: Login Failure"};

void CheckWallet(Breaches& breaches) {
  const auto compare = [&](const std::string& name, int amount) {
    if (amount != providers::LocalBackend::Current().BalanceOf(name))
      breaches.insert(fmt::format("The game and the backend differ on {}", name));
  };
  const auto& holdings = Nexaro::Instance()->PlayerData;
  for (const auto& currency : holdings.Wallet.Currencies) compare(currency.name, currency.currentBalance);
  for (const auto& item : holdings.Inventory.Items) compare(item.name, item.amount);
}

std::set<std::string> ClaimedMissions() {
  std::set<std::string> claimed;
  for (const auto& [id, record] : Profile().MissionStates) {
    if (record->missionState == MissionStates::Killed) claimed.insert(id);
  }
  for (const auto& [id, record] : Profile().PassiveMissionStates) {
    if (record->passiveMissionState == PassiveMissionStates::Killed) claimed.insert(id);
  }
  return claimed;
}

// What a restart must keep. Each entry may stay as it is, or become what a finishing timer makes of it.
struct Belongings {
  struct Entry {
    std::string now, later;
  };

  void Add(const std::string& name, const std::string& now) { entries[name] = {now, now}; }

  std::map<std::string, Entry> entries;
  std::map<std::string, float> energy;
};

void ListRooms(Belongings& all) {
  for (const auto& room : Profile().DepartmentsOwned) {
    if (room->Type == DepartmentType::EXPANSION_FLOOR || room->Type == DepartmentType::EMPTY) continue;
    const auto describe = [&](int steps) {
      return fmt::format("{} {}, perk {}, in {}", room->Type, room->Level + (room->IsUpgradingPerk ? 0 : steps),
                         room->PerkLevel + (room->IsUpgradingPerk ? steps : 0), room->CurrentDepartmentSkinId);
    };
    all.entries[fmt::format("room {} of {}", room->RoomNumber, room->HospitalId)] = {
        describe(0), describe(room->UpgradeStartTime >= 0 ? 1 : 0)};
  }
  for (const auto& hospital : Profile().HospitalsOwned) {
    const std::string& id = hospital->HospitalId;
    all.Add("the look of " + id, Profile().GetHospitalSkinId(id));
    all.Add("the floors of " + id, std::to_string(Profile().GetOwnedExtraFloorsAmount(id)));
  }
}

void ListStaff(Belongings& all) {
  // A room may put out a member whom its last cycle exhausts.
  constexpr float kNearlyExhausted = 10;
  for (const auto& member : Profile().StaffOwned) {
    const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member->StaffID);
    const auto describe = [&](bool isInRoom) {
      return fmt::format("in room {} of {}, {} points, busy with \"{}\"", isInRoom ? room->RoomNumber : 0,
                         member->InHospitalId, member->getTotalStats(),
                         UsedStaffManager::Instance()->GetStaffAsignationData(member->StaffID).id);
    };
    const bool isInRoom = room && room->Type != DepartmentType::RESEARCH_DEPT;
    all.entries[member->StaffTypeID] = {describe(isInRoom),
                                        describe(isInRoom && member->EnergyCurrentFloat > kNearlyExhausted)};
    all.energy[member->StaffTypeID] = member->EnergyCurrentFloat;
  }
}

Belongings ListBelongings(const Player& player) {
  Belongings all;
  const auto& holdings = Nexaro::Instance()->PlayerData;
  for (const auto& currency : holdings.Wallet.Currencies)
    all.Add(currency.name, std::to_string(currency.currentBalance));
  for (const auto& item : holdings.Inventory.Items) {
    // The profile keeps the builder and the staff: a start uses up his item, and clears away a member's second one.
    if (item.amount != 0 && item.name != "BuilderConsumable" && !Profile().hasStaffProfileDataByType(item.name))
      all.Add("the item " + item.name, std::to_string(item.amount));
  }
  ListRooms(all);
  if (const auto hospital = ActiveHospital()) hospital->staffEnergyRegenerator->doUpdateStaffEnergy();
  ListStaff(all);
  for (const std::string& mission : ClaimedMissions()) all.Add("the mission " + mission, "claimed");
  for (const auto& [id, node] : Profile().ListResearchNodes) {
    using enum ResearchNodeStates;
    if (node->nodeState == Processing || node->nodeState == CompletedWaitPrize) all.Add("the study " + id, "begun");
    if (node->nodeState == Completed) all.Add("the study " + id, "claimed");
  }
  for (const auto& [id, amount] : Profile().OwnedSkins) all.Add("the style " + id, std::to_string(amount));
  for (const auto& [id, amount] : Profile().OwnedDepartmentSkins) all.Add("the style " + id, std::to_string(amount));
  return all;
}

void Compare(const Belongings& before, const Belongings& after, Breaches& breaches) {
  // The most that one cycle of any room gives or takes.
  constexpr float kOneTick = 10;
  for (const auto& [name, entry] : before.entries) {
    const std::string now = after.entries.contains(name) ? after.entries.at(name).now : "nothing";
    if (now != entry.now && now != entry.later)
      breaches.insert(fmt::format("A restart changed {} from {} to {}", name, entry.now, now));
  }
  for (const auto& [name, entry] : after.entries) {
    if (!before.entries.contains(name)) breaches.insert(fmt::format("A restart brought {}: {}", name, entry.now));
  }
  for (const auto& [name, energy] : after.energy) {
    if (before.energy.contains(name) && std::abs(energy - before.energy.at(name)) > kOneTick)
      breaches.insert(fmt::format("A restart changed {}'s energy from {} to {}", name, before.energy.at(name), energy));
  }
}

}  // namespace

Referee::Referee(Player& player) : _player(player), _others(player.afterFrame) {
  player.afterFrame = [this] {
    ReadLog();
    if (++_frames % kFramesBetweenLooks == 0 && CanLook()) Look();
    if (_others) _others();
  };
}

bool Referee::CanLook() const {
  const auto simulation = HospitalSimulationManager::Instance();
  return IsGameReady() && !IsMergeActive() && simulation && simulation->onSimulation && !_player.IsBusy() &&
         !providers::LocalBackend::Current().HasReplies();
}

void Referee::ReadLog() {
  if (_linesRead > _player.log.size()) _linesRead = 0;
  for (; _linesRead < _player.log.size(); ++_linesRead) {
    const auto& [level, text] = _player.log[_linesRead];
    const bool isRefusal = std::ranges::any_of(kRefusalsOfThePlayer, [&](auto words) { return Contains(text, words); });
    if (level == LogLevel::Exception || (level == LogLevel::Error && servicesAreSound && !isRefusal))
      breaches.insert(fmt::format("Logged: {} (in {})", text, _player.Top()));
  }
}

void Referee::Look() {
  Breaches found;
  CheckStaff(found);
  CheckRooms(found);
  CheckMissions(found);
  CheckClaims(found);
  // The game may wait for a failing service, and says so.
  const auto startUp = InitializationManager::Instance();
  if (servicesAreSound || !(startUp->IsServerLoadingOverlayShowing() || startUp->IsRetryPopUpDisplayed()))
    CheckScreens(_player, found);
  if (servicesAreSound) {
    CheckWallet(found);
    CheckClock(found);
  }
  std::erase_if(_suspicions, [&](const auto& each) { return !found.contains(each.first); });
  for (const std::string& breach : found) {
    if ((_suspicions[breach] += kFramesBetweenLooks) == kFramesOfGrace)
      breaches.insert(fmt::format("{} (in {})", breach, _player.Top()));
  }
}

void Referee::CheckClaims(Breaches& found) {
  // A sign-in may bring another hospital.
  const std::string player = providers::LocalBackend::Current().Call("getNexaroUserId", {}).value();
  if (std::exchange(_claimant, player) != player) _claimed.clear();
  const std::set<std::string> claimed = ClaimedMissions();
  for (const std::string& mission : _claimed) {
    if (!claimed.contains(mission)) found.insert(fmt::format("{} is no longer claimed", mission));
  }
  _claimed.insert(claimed.begin(), claimed.end());
}

void Referee::CheckClock(Breaches& found) {
  const DateTime time = HospitalSimulationManager::Instance()->CurrentSimulationTime;
  const bool isInFront = _player.Top() == "HospitalMainView" && Slot<Input>().captures == 0;
  if (std::exchange(_simulationTime, time) == time && isInFront) found.insert("Time stands still");
}

Breaches Referee::Verdict() {
  const auto isOpen = [](const auto& each) { return each.second < kFramesOfGrace; };
  _player.Frames(kFramesBetweenLooks);
  for (int left = 2 * kFramesOfGrace; left > 0 && std::ranges::any_of(_suspicions, isOpen); --left) _player.Frames();
  // What is still wrong counts anew at the next verdict.
  _suspicions.clear();
  return std::exchange(breaches, {});
}

void Referee::Restart() {
  // A failing backend stops the game's clock, and the next start makes up for that.
  if (!servicesAreSound) return _player.Restart();
  for (int left = kFramesOfGrace; !CanLook(); --left) {
    if (left == 0) return _player.Restart();
    _player.Frames();
  }
  const Belongings before = ListBelongings(_player);
  _player.Restart();
  SitThroughStartUp(_player);
  // A first start shows its film before there is a hospital.
  for (int left = 10 * kFramesOfGrace; left > 0 && !CanLook(); --left) _player.Frames();
  if (CanLook()) Compare(before, ListBelongings(_player), breaches);
}

}  // namespace testing_support
