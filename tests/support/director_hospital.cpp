// The Director's building, staffing and waiting.

#include "engine/base/clock.h"
#include "engine/graphics/screen.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "support/director.h"
#include "support/hospital_facts.h"
#include "support/shortcuts.h"

namespace testing_support {
namespace {

using namespace game;

// Below this a member is sent to rest, and is not put to work.
constexpr float kTired = 15;

bool IsUnderWorks(Ref<DepartmentObjectLogic> room) {
  const auto& record = room->profileDepartmentData;
  // The further slots of a wide room keep the time at which it was begun.
  if (!record || room->departmentType == DepartmentType::EMPTY) return false;
  return record->IsUnderConstruction() || record->UpgradeStartTime >= 0;
}

Ref<DepartmentObjectLogic> BreakRoom() {
  const auto room = RoomOfType(DepartmentType::BREAK_ROOM);
  return room ? room : RoomOfType(DepartmentType::BEACH_BREAK_ROOM);
}

std::shared_ptr<ProfileDepartmentData> PlaceOf(const ProfileStaffData& member) {
  return ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member.StaffID);
}

bool IsResting(const ProfileStaffData& member) { return PlaceOf(member) == BreakRoom()->profileDepartmentData; }

// The catalogue's name for a hospital's room of that type, counting from 1.
std::string ItemName(DepartmentType type, int instance) {
  const std::string name = EnumName(type);
  return fmt::format("{}{}_{}", name.starts_with("BEACH_") ? "" : "MAIN_", name, instance);
}

// Of the slots that are marked for building, the lowest; or the one that is most in the way of a wide room.
Ref<DepartmentObjectLogic> MarkedSlot(bool isAwkward) {
  auto slots = Rooms();
  std::erase_if(slots, [](const auto& slot) {
    return slot->departmentType != DepartmentType::COVERED ||
           !slot->object->FindDescendant("plus")->IsActiveInHierarchy();
  });
  if (slots.empty()) throw PlayError("No slot is marked for building");
  return std::ranges::min(slots, {}, [&](const auto& slot) {
    const int floor = slot->container->RoomNumber() / 100, position = slot->container->RoomNumber() % 100;
    return isAwkward ? std::pair(-floor, std::abs(2 * position - 5)) : std::pair(floor, position);
  });
}

}  // namespace

bool Director::HasCash(int amount) {
  if (_player.Amount("SoftCurrency") >= amount) return true;
  TendHospital();
  const bool hasSideTasks = !_isLazy && HospitalId() == LocalProfileData::kFirstHospitalId;
  if (_player.Amount("SoftCurrency") < amount && !(hasSideTasks && WorkOnSideTask())) Wait("cash", 120);
  return false;
}

bool Director::AreBuildersFree() {
  const auto rooms = Rooms();
  const auto busy = std::ranges::find_if(rooms, IsUnderWorks);
  if (busy == rooms.end()) return true;
  WaitForWorks(*busy);
  return false;
}

void Director::WaitForWorks(Room room) {
  Wait("works", std::max(5.0, room->container->GetCurrentProcessRemainingTime().TotalSeconds()));
}

void Director::Wait(const std::string& reason, double seconds) {
  screens.GoHome();
  if (HospitalId() == LocalProfileData::kFirstHospitalId && !_player.CanTap("HudSurgery"))
    screens.flaws.insert(fmt::format("No surgery is on offer during the wait in {}", _entry.mission));
  TendHospital();
  _player.Skip(seconds);
  _entry.secondsWaited[reason] += seconds;
}

void Director::ShowRoom(Room room) {
  for (int turns = 0; turns < 6; ++turns) {
    const Vec2 point = _player.PointOf(room->container->object);
    const Vec2 size = engine::Screen::Size(), middle = size / 2.0f;
    // The buttons of a selected room, and its name over them, cover the bottom of the view.
    if (point.x > 260 && point.x < size.x - 260 && point.y > 150 && point.y < size.y - 160) return;
    if (turns == 0) {
      _player.Zoom(-10);
    } else {
      const Vec2 end = middle + glm::clamp(middle - point, Vec2(-250), Vec2(250));
      _player.Drag({middle, end, end}, 0.5f);
    }
    _player.Wait(0.5f);
    // A short drag is a tap on the slot under it.
    if (_player.CanTap("CloseTray")) screens.Press("CloseTray");
  }
}

void Director::EmptySlots() {
  for (const ReachableButton& button : InspectInterface().buttons) {
    const auto slot =
        button.name == "SlotButton" ? button.object->GetComponentInParent<StaffSlotController>() : nullptr;
    if (!slot || slot->State != StaffSlotController::SlotState::Occupied) continue;
    screens.Press("SlotButton", slot->object);
    screens.Press("RemoveStaff", slot->object);
    _player.Wait(0.5f);
  }
}

void Director::ChooseFromTray(const Member& member) {
  _player.Wait(0.5f);
  screens.Press(member->StaffTypeID, FindObject("StaffTray"));
  _player.Wait(0.5f);
}

void Director::Dismiss(Room room) {
  screens.Press("SlotButton", room->object);
  screens.Press("RemoveStaff", room->object);
  _player.Wait(0.5f);
}

void Director::Assign(const Member& member, Room room) {
  if (PlaceOf(*member) == room->profileDepartmentData) return;
  if (IsUnderWorks(room)) return WaitForWorks(room);
  // The clock's check covers the screen for a moment, and a tap may be lost with it.
  const auto repeatUntil = [&](auto isDone, auto press) {
    for (int taps = 0; taps < 3 && !isDone(); ++taps) {
      press();
      _player.Wait(0.5f);
    }
  };
  repeatUntil([] { return ActiveHospital()->isInEditMode; }, [&] { screens.Press("HudEdit"); });
  ShowRoom(room);
  const auto freeSlot = [&]() -> Ref<Object> {
    for (const auto& slot : room->GetComponentsInChildren<StaffSlotController>()) {
      if (slot->State == StaffSlotController::SlotState::Available) return slot->object;
    }
    return nullptr;
  };
  if (!freeSlot()) Dismiss(room);
  repeatUntil([&] { return _player.CanTap("CloseTray"); }, [&] { screens.Press("SlotButton", freeSlot()); });
  ChooseFromTray(member);
  screens.GoHome();
}

void Director::Rest(const Member& member) { Assign(member, BreakRoom()); }

void Director::Fill(DepartmentType type) {
  const Room room = RoomOfType(type);
  if (!room) return Build(type);
  if (IsUnderWorks(room)) return WaitForWorks(room);
  if (!room->CanAddCharacterToRoom()) return;
  for (const Member& member : FreeStaff(room->GetRequiredStaff())) {
    if (PlaceOf(*member) == room->profileDepartmentData) continue;
    _reserved.insert(member->StaffID);
    if (member->EnergyCurrentFloat >= kTired) return Assign(member, room);
    Rest(member);
    return Wait("rest");
  }
  throw PlayError("Nobody can work in the " + EnumName(type));
}

void Director::TendHospital() {
  _lastRound = Slot<Clock>().UtcNow();
  const auto study = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
  if (study && study->nodeState == ResearchNodeStates::CompletedWaitPrize && _player.CanTap("HudResearch")) {
    screens.Open("HudResearch", "MedicalResearchTreeDetailScene");
    screens.Open("ResearchStart", "MedicalResearchTreeScene");
    screens.GoHome();
  }
  for (const Room& room : Rooms()) {
    const Ref<Object> coin = room->object->FindDescendant("RoomCollect");
    if (!coin || !coin->IsActiveInHierarchy()) continue;
    ShowRoom(room);
    screens.Press("RoomCollect", room->object);
  }
  for (const Room& room : Rooms()) {
    if (!room->profileDepartmentData || IsUnderWorks(room) || room->GetRequiredStaff() == StaffCategory::NONE) continue;
    if (!room->CanAddCharacterToRoom()) continue;
    for (const Member& member : FreeStaff(room->GetRequiredStaff())) {
      const bool isIdle = !PlaceOf(*member) || (IsResting(*member) && member->EnergyCurrentFloat > 60);
      if (!isIdle || member->EnergyCurrentFloat < kTired || _reserved.contains(member->StaffID)) continue;
      Assign(member, room);
      break;
    }
  }
  for (const Member& member : StaffHelper::GetOwnedStaff(HospitalId())) {
    const bool needsRest = member->EnergyCurrentFloat < kTired && !StaffHelper::IsBusy(*member);
    if (needsRest && !IsUnderWorks(BreakRoom()) && BreakRoom()->CanAddCharacterToRoom()) Rest(member);
  }
}

void Director::Build(DepartmentType type) {
  if (!AreBuildersFree()) return;
  const auto row = Design().RoomsTypeDataMap.At(type);
  const int owned = Profile().GetOwnedRoomAmount(type, HospitalId());
  if (Profile().PlayerRankAndLevel->Level < row->reputationlimits.at(owned))
    throw PlayError("The story has not brought the level for the " + EnumName(type));
  if (!ActiveHospital()->gridLogic->IsConstructionPossible(row->slotsneeded, *row)) return BuildFloor();
  const std::string item = ItemName(type, owned + 1);
  if (!HasCash(PriceOf(item))) return;
  screens.Open("HudStore", "StoreScene");
  screens.Press("Rooms");
  screens.Press("Offer_" + item);
  screens.Open("ConfirmPurchase", "HospitalMainView");
  const Room slot = MarkedSlot(_isLazy);
  ShowRoom(slot);
  screens.Press("FreeSlot", slot->object);
  screens.Press("BuildAccept");
  _player.Wait(1);
}

void Director::BuildFloor() {
  if (!RoomOfType(DepartmentType::EXPANSION_FLOOR)) throw PlayError("No floor is on offer");
  const std::string item = ItemName(DepartmentType::EXPANSION_FLOOR, Profile().GetExtraFloorsAmount(HospitalId()) + 1);
  if (!AreBuildersFree() || !HasCash(PriceOf(item))) return;
  ShowRoom(RoomOfType(DepartmentType::EXPANSION_FLOOR));
  screens.Open("BuildFloor", "FloorExpansionPrerequisitesScene");
  screens.Press("AcceptButton");
  _player.Wait(1);
}

void Director::Upgrade(DepartmentType type) {
  const Room room = RoomOfType(type);
  if (!room) return Build(type);
  const auto costs = Design().DepartmentUpgradeCosts.At(ItemName(type, 1));
  if (!AreBuildersFree() || !HasCash(costs->Upgrades.at(room->currentLevel).Price)) return;
  ShowRoom(room);
  if (!room->container->IsDepartmentSelected()) _player.Tap(SideOf(_player, *room));
  screens.Open("RoomUpgrade", "UpgradeConfirmationPopUp");
  screens.Press("AcceptButton");
  _player.Wait(1);
}

}  // namespace testing_support
