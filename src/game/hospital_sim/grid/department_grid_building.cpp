/*
 * Handles building, cancelling and rushing rooms on a hospital's grid. A build starts by marking
 * the slots where the chosen room fits; confirming one buys the bundle and writes the room's
 * records. Cancelling and rushing act on the currently selected room: a pop-up asks first, and its
 * accept action stops the works, then refunds or records the rush. The question and its answer are
 * separate calls joined by currentSelectedIndex, so the handlers look the room up again rather
 * than rely on what was selected when the pop-up opened. Most paths end by refreshing the count of
 * busy builders.
 */
#include "game/hospital_sim/grid/department_grid_logic.h"

#include "engine/base/clock.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/purchases/reason_details_handler.h"
#include "game/store/scene/store_scene_model.h"

namespace game {
namespace {

// Two seconds. Works with less time left end by themselves before a question is worth asking.
constexpr TimeSpan kShortestRush(0, 0, 2);

// The first room of each of these kinds is a step of the tutorial funnel.
struct FunnelStep {
  DepartmentType type;
  const char* index;
  const char* name;
  // The step that the elapsed time is measured from, reported along with the finished one.
  const char* startIndex;
  const char* startName;
};
constexpr FunnelStep kFunnelSteps[] = {
    {DepartmentType::WARD, "080", "BuildWard", "070", "LevelUp"},
    {DepartmentType::EXAMINATION_ROOM, "200", "BuildExaminationRoom", "190", "RushBuilding"},
    {DepartmentType::AMBULANCE_DEPT, "180", "BuildAmbulanceDepartment", "170", "PassiveMission"},
};

void CloseQuestion(AudioEventsType sound) {
  PlaySound(sound);
  PopUps().CloseCurrentPopUp();
}

}  // namespace

// ---- Where a room can stand

bool DepartmentGridLogic::IsCovered(int gridIdx) const {
  // A covered slot is one that is free to build on.
  return departmentContainerList[gridIdx]->GetCurrentRoomType() == DepartmentType::COVERED;
}

// True means the floor is not allowed. maxminfloor holds the highest floor first and the lowest
// second, and the highest is also capped by the floors the hospital has. With values 5 and 1 in a
// hospital of 3 floors, floors 1 to 3 give false and floor 4 gives true. Both values must be
// present, as at() throws otherwise.
bool DepartmentGridLogic::CheckFloorAvailability(int wingIdx, int gridIdx, const DepartmentDataEntry& roomData) const {
  const int floor = GetFloorFromGrid(gridIdx);
  return floor < roomData.maxminfloor.at(1) || floor > std::min(roomData.maxminfloor.at(0), HospitalFloorCount());
}

// Looks for enough free neighbouring slots in one row. With slots at 2, a row of free, taken,
// free, free gives runs of 1, 0, 1, 2 and succeeds at its last slot.
bool DepartmentGridLogic::IsConstructionPossible(int slots, const DepartmentDataEntry& data) const {
  // A new floor takes no slot of the existing grid.
  if (data.departmenttype == DepartmentType::EXPANSION_FLOOR) return true;
  int run = 0;
  for (int index = 0; IsSlot(index); ++index) {
    // A room cannot wrap onto the next row, so the run starts again at each row's first slot.
    if (index % DepartmentsByRow() == 0) run = 0;
    run = IsCovered(index) && !CheckFloorAvailability(0, index, data) ? run + 1 : 0;
    if (run == slots) return true;
  }
  return false;
}

// Tests one exact starting slot, which must hold the room's left end; the remaining slots are to
// its right.
bool DepartmentGridLogic::CanStartRoomAt(int gridIdx, const DepartmentDataEntry& data) const {
  if (!IsCovered(gridIdx) || CheckFloorAvailability(0, gridIdx, data)) return false;
  // A row that asks for no slots is still treated as one slot wide.
  const int width = std::max(data.slotsneeded, 1);
  const int position = gridIdx % DepartmentsByRow();
  // In a row of 6, a room 2 wide cannot start at position 5, since 5 + 2 exceeds 6. If the row
  // forces alignment it cannot start at position 3 either, because 3 is not a multiple of 2.
  if (position + width > DepartmentsByRow() || (data.forcetoborderstoconstruct && position % width != 0)) return false;
  // The floor needs no second check: the width test above has already kept the whole room in one
  // row.
  for (int k = 1; k < width; ++k) {
    if (!IsCovered(gridIdx + k)) return false;
  }
  return true;
}

// Visits every slot in both directions. When activate is false no slot is eligible, so the same
// loop clears the marks. An empty filter means all slots are allowed.
void DepartmentGridLogic::ToggleSelectionState(bool activate, RowPtr<DepartmentDataEntry> data,
                                               const std::vector<int>& gridIdxFilter) {
  hospital->OnToggleSelectionMode(activate);
  if (activate) DeselectLastRoom();
  bool anyEligible = false;
  for (int index = 0; IsSlot(index); ++index) {
    const bool passesFilter = gridIdxFilter.empty() || Holds(gridIdxFilter, index);
    const bool isEligible = activate && data && passesFilter && CanStartRoomAt(index, *data);
    departmentContainerList[index]->ToggleSelectionMode(isEligible);
    anyEligible |= isEligible;
  }
  // A filter that leaves no place would trap the player in selection mode with nothing to pick.
  // The retry passes no filter, so this branch cannot be entered a second time.
  if (activate && !anyEligible && !gridIdxFilter.empty()) {
    GameLog::LogWarning("the filter doesn't let us construct in any place (probably a bug), remove the filter");
    ToggleSelectionState(activate, data);
  }
}

// ---- Building

int DepartmentGridLogic::NextInstance(DepartmentType type) const {
  // A floor counts as owned from the moment it is offered.
  return Profile().GetOwnedRoomAmount(type, hospital->hospitalId) - (type == DepartmentType::EXPANSION_FLOOR ? 1 : 0);
}

// True means the player cannot afford the room and has been sent to a top-up or the store, so the
// caller should not go on. False means the balance is enough, or that the type has no design row.
// A balance equal to the price is enough.
bool DepartmentGridLogic::OfferWhatTheRoomLacks() {
  const DepartmentType type = hospital->selectionTargetRoom;
  if (!Design().RoomsTypeDataMap.Contains(type)) return false;
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetDepartmentCost(type, NextInstance(type), {}, price, currency);
  const int balance = FetchBalanceOf(currency);
  if (balance >= price) return false;
  // Soft currency can be topped up on the spot for this price; other currencies lead to their part
  // of the store.
  if (currency == CurrencyTypes::SoftCurrency) {
    TopUpManager::Instance()->ShowTopUp(price, balance, nullptr, false);
  } else {
    OpenStoreFor(currency, hospital);
  }
  return true;
}

// Buys the target room and places it at the given slot. Selection mode ends whether or not a
// bundle was found, and the result tells whether the purchase was made.
bool DepartmentGridLogic::SetRoomAsConfirmedForBuilding(int gridIndex) {
  const DepartmentType type = hospital->selectionTargetRoom;
  const auto row = Design().RoomsTypeDataMap.Get(type);
  // Read before buying, because the purchase can raise the owned amount. The bundle choice and the
  // tutorial check both need the number as it stood before.
  const int instance = NextInstance(type);
  const auto bundle = row ? DepartmentsHelper::GetDepartmentBundle(type, instance) : nullptr;
  if (bundle) {
    // With no hospital given, the perk is the sum over all of them.
    const std::string perkName = PerksHelper::GetPerkItemNameByPerkId(GamePerks::SupplyDiscount, hospital->hospitalId);
    // A matching discount item of the bundle is preferred; without one the perk already applied to
    // the bundle is used.
    const auto perkItem =
        GameBundleExtensions::GetBundlePerkItem(*bundle, {}, GamePerks::LowerDepartmentBuildCost, perkName);
    bundle->Buy(PlayerDataUpdateReasons::ItemBought, "Store", ReasonDetailsHandler::Fetch(*bundle), {},
                perkItem ? perkItem : bundle->AppliedPerk);
    checkForTutorialStepEvent(type, instance);
    PlaySound(AudioEventsType::ButtonOnPurchase);
    // A floor has no place in the grid, so it gets no room records.
    if (type != DepartmentType::EXPANSION_FLOOR) CreateRoomRecords(gridIndex, *row);
  }
  // Comes after the last use of the target room, which belongs to the selection being ended.
  hospital->DeactivateSelectionState();
  UpdateBuilderStatus();
  return bundle != nullptr;
}

// Writes one record for each slot the room covers and returns the first, which stands for the
// room. A room of 3 slots at number 12 is saved as its own type at 12 and as EMPTY at 13 and 14,
// so the extra slots are taken without counting as rooms.
std::shared_ptr<ProfileDepartmentData> DepartmentGridLogic::CreateRoomRecords(int gridIndex,
                                                                              const DepartmentDataEntry& row) {
  const auto profile = ProfileManager::Instance();
  const int roomNumber = GetRoomNumberFromGrid(gridIndex);
  for (int i = 0; i < row.slotsneeded; ++i) {
    profile->CreateNewDepartmentEntry(hospital->hospitalId, roomNumber + i,
                                      i == 0 ? row.departmenttype : DepartmentType::EMPTY);
  }
  return profile->GetDepartmentData(hospital->hospitalId, roomNumber);
}

// Reports the first purchase of a kind listed in kFunnelSteps. The amount is the one owned before
// the purchase, so 0 means this is the first.
void DepartmentGridLogic::checkForTutorialStepEvent(DepartmentType purchasedDepartment, int ownedAmount) {
  if (ownedAmount != 0 || !AnalyticsManager::canCheckForTutorialStepVorlu()) return;
  // A room bought outside its mission has no start to be measured from.
  if (purchasedDepartment == DepartmentType::OPERATING_ROOM ||
      hospital->tutorialStepStartTime == DateTime::MinValue()) {
    hospital->tutorialStepStartTime = TimeManager::Now();
  }
  for (const FunnelStep& step : kFunnelSteps) {
    if (step.type != purchasedDepartment) continue;
    AnalyticsManager::GeneralTutorialStepVorlu(step.index, step.name, step.startIndex, step.startName,
                                               TimeManager::Now() - hospital->tutorialStepStartTime);
  }
}

void DepartmentGridLogic::InstantContructionForRoom(int idx) {
  if (!DepartmentAt(idx)) return;
  // Selected first, so that code working on the current selection during the build acts on this
  // room.
  currentSelectedIndex = idx;
  departmentContainerList[idx]->SelectAndBuildRoom();
}

// Makes the slot free to build on again; an index outside the grid is ignored.
void DepartmentGridLogic::ResetTargetRoom(int roomIndex) {
  if (IsSlot(roomIndex)) departmentContainerList[roomIndex]->ChangeRoomToCovered();
}

// Marks the slot as EMPTY, the type also given to the extra slots of a wide room. An index outside
// the grid is ignored.
void DepartmentGridLogic::CleanTargetRoom(int roomIndex) {
  if (IsSlot(roomIndex)) departmentContainerList[roomIndex]->ChangeRoomToEmpty();
}

void DepartmentGridLogic::UpdateBuilderStatus() {
  if (!hospital) return;
  // Constructions and upgrades both occupy a builder: 1 room being built and 2 being upgraded give
  // 3.
  const size_t busy = GetDepartmentsInConstruction().size() + GetDepartmentsInState(DepartmentState::Upgrading).size();
  hospital->SetBuilderStatus(static_cast<int>(busy));
}

// Shows a question that makes sense only while the works go on, and withdraws it once they end.
// The parameters are taken by value because the routine outlives the call that started it;
// references could dangle across the waits.
Routine DepartmentGridLogic::AskWhileWorksLast(std::shared_ptr<PopUpModel> question,
                                               Ref<DepartmentObjectLogic> department) {
  // Noted before the pop-up is requested, so works that end while it is still opening also count
  // as a change.
  const DepartmentState works = department->state;
  co_await PopUps().AddPopUpAsync(question);
  const auto popUp = PopUps().GetPopupControllerOfType(question->popUpIndex);
  // Also ends at once if the pop-up did not open, or when the room object is gone.
  co_await WaitUntil([=] { return !popUp || !department || department->state != works; });
  // An answer ends the works too, and has closed the pop-up by now.
  if (popUp && popUp == PopUps().GetPopupControllerOfType(question->popUpIndex)) popUp->CloseSelf();
}

// ---- Cancelling

void DepartmentGridLogic::PrepareCancelQuestion() {
  CancelProcessPopUpModel = std::make_shared<SmallPopUpModel>();
  SmallPopUpModel& model = *CancelProcessPopUpModel;
  model.titleTextKey = _cancelConfirmationGenericTitle;
  model.buttonAcceptTextKey = _cancelBuildConfirmationAcceptText;
  model.buttonDeniedTextKey = _cancelBuildConfirmationDeclineText;
  model.onDeclineAction = [] { CloseQuestion(AudioEventsType::ButtonCancel); };
  model.is2ButtonsDisplay = true;
  // The accept handlers close the pop-up themselves through CloseQuestion, so the pop-up must not
  // close a second time.
  model.closeOnAccept = false;
}

void DepartmentGridLogic::CancelCurrentDepartmentProcess() {
  const auto department = SelectedDepartment("CancelCurrentDepartmentProcess");
  if (!department) return;
  SmallPopUpModel& model = *CancelProcessPopUpModel;
  // The model is reused between questions, so each branch sets the same three fields and
  // overwrites what the last question left there.
  if (department->state == DepartmentState::Upgrading) {
    model.secondaryTitleKey = _cancelUpgradeConfirmationTitle;
    model.descriptionTextKey = _cancelUpgradeConfirmationDescription;
    model.onAcceptAction = {this, &DepartmentGridLogic::OnCancelUpgradeConfirmed};
  } else if (department->state == DepartmentState::OnConstruction) {
    model.secondaryTitleKey = _cancelBuildConfirmationTitle;
    model.descriptionTextKey = _cancelBuildConfirmationDescription;
    model.onAcceptAction = {this, &DepartmentGridLogic::OnCancelConstructionConfirmed};
  }
  StartRoutine(AskWhileWorksLast(CancelProcessPopUpModel, department));
  UpdateBuilderStatus();
}

// Runs on accept. The pop-up closes first, so it goes away even when the room can no longer be
// cancelled.
void DepartmentGridLogic::OnCancelConstructionConfirmed() {
  CloseQuestion(AudioEventsType::ButtonSelectHospital);
  const auto department = SelectedDepartment("OnCancelConstructionConfirmed");
  if (!department || !department->profileDepartmentData) return;
  // Taken before the cancellation, while the record still describes the works; the refund needs it
  // afterwards.
  const int instance = DepartmentsHelper::GetInstanceUnderWorks(department->profileDepartmentData);
  // If the container refuses, for instance because nothing is left to cancel, no money is
  // returned.
  if (!department->container->CancelRoomConstruction()) return;
  RefundConstruction(*department->departmentData, instance);

  const auto grind = GrindMissionManager::Instance();
  // Grind rooms are filed under the room number as text. A cancelled room must leave that list
  // too, or the mission would keep an entry for a room that is gone.
  if (const auto room =
          grind->GetGrindRoom(hospital->hospitalId, std::to_string(department->container->RoomNumber()))) {
    grind->RemoveGrindRoom(room, hospital->hospitalId);
  }
  DeselectLastRoom();
  UpdateBuilderStatus();
}

// Returns part of the price and takes back the items that came with the room. The price and bundle
// belong to the cancelled instance, but the department item is chosen by how many rooms remain.
// Without a bundle nothing is refunded or removed.
void DepartmentGridLogic::RefundConstruction(const DepartmentDataEntry& row, int instance) {
  const DepartmentType type = row.departmenttype;
  const auto bundle = DepartmentsHelper::GetDepartmentBundle(type, instance);
  if (!bundle) return;
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetDepartmentCost(type, instance, hospital->hospitalId, price, currency);
  // One id, hashed from the current time, ties the refund and the item removals together as a
  // single transaction.
  const std::string transactionId = Hash::CreateSHA1(Slot<Clock>().Now().ToString());
  const char* details = type == DepartmentType::EXPANSION_FLOOR ? Constants::REASON_HOSPITAL_EXPANSION
                                                                : Constants::REASON_DEPARTMENT_CONSTRUCTION;
  ReturnCurrencyOnCanceledProcess(GeneralDataEntriesId::DepartmentCancelBuildReturnPercentage, price, details,
                                  bundle->Name(), transactionId);

  // The rooms that stay are counted from the first, so it is the last one's item that goes.
  const auto last = DepartmentsHelper::GetDepartmentBundle(type, NextInstance(type));
  // With two rooms still counted, NextInstance gives 2, the zero-based number of the third room,
  // whose item is removed. A missing bundle or an empty item list gives null, which the loop below
  // skips.
  const auto departmentItem = !last || last->Items.empty() ? nullptr : last->Items.front().Item();
  // The default skin was granted with the room, so one copy goes as well.
  for (const auto& item : {departmentItem, GameData::Items()->Find(row.defaultskinid)}) {
    if (item) item->Balance(-1, Constants::REASON_CANCEL, bundle->Name(), details, transactionId);
  }
}

void DepartmentGridLogic::OnCancelUpgradeConfirmed() {
  CloseQuestion(AudioEventsType::ButtonSelectHospital);
  const auto department = SelectedDepartment("OnCancelUpgradeConfirmed");
  if (!department) return;
  if (department->CancelRoomUpgrading()) {
    // The refund is paid only after the upgrade has really been cancelled, so a refused
    // cancellation costs the game nothing.
    RefundUpgrade(department->profileDepartmentData);
    // Uses the selected index, so it has to come before the room is deselected.
    hospital->FinishUpgradingInRoomIndex(currentSelectedIndex);
    DeselectLastRoom();
  }
  UpdateBuilderStatus();
}

// Refunds a room level or a perk level, depending on which was being upgraded. The record must
// still hold the level from before the upgrade.
void DepartmentGridLogic::RefundUpgrade(const std::shared_ptr<ProfileDepartmentData>& record) {
  const bool isPerk = record->IsUpgradingPerk;
  // The current level doubles as the zero-based index of the next step's price. At level 2 the
  // price is read at index 2, and the location text ends in _LEVEL_3, the level that was being
  // reached.
  const int levelIndex = isPerk ? record->PerkLevel : record->Level;
  const int instance = DepartmentsHelper::GetInstanceUnderWorks(record);
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetUpgradePrice(record->Type, instance, hospital->hospitalId, levelIndex, isPerk, price, currency);
  const auto bundle = DepartmentsHelper::GetDepartmentBundle(record->Type, instance);
  // The item name stands in when there is no bundle, so the refund still carries a readable
  // location.
  const std::string name = bundle ? bundle->Name() : DepartmentsHelper::GetDepartmentItemName(record->Type, instance);
  ReturnCurrencyOnCanceledProcess(
      GeneralDataEntriesId::DepartmentCancelUpgradeReturnPercentage, price,
      isPerk ? Constants::REASON_DEPARTMENT_UPGRADE_PERK : Constants::REASON_DEPARTMENT_UPGRADE,
      fmt::format("{}{}{}", name, isPerk ? "_PERKLEVEL_" : "_LEVEL_", levelIndex + 1), {});
}

// Always in cash, whatever was paid.
void DepartmentGridLogic::ReturnCurrencyOnCanceledProcess(GeneralDataEntriesId returnPercentageRule,
                                                          int totalProcessCost, std::string_view reasonDetails,
                                                          std::string_view location, std::string_view transanctionId) {
  const float fraction = Design().GeneralValue(returnPercentageRule).floatvalue / 100;
  // The rule is a percentage and fractions are cut off: 50 percent of 1001 is 500.5, which pays
  // 500.
  const int amount = TruncateToInt(fraction * static_cast<float>(totalProcessCost));
  GameData::Currencies()
      ->Item(CurrencyTypes::SoftCurrency)
      ->Balance(amount, Constants::REASON_CANCEL, location, reasonDetails, transanctionId);
}

// ---- Rushing

void DepartmentGridLogic::FinishCurrentDepartmentProcess() {
  const auto department = SelectedDepartment("FinishCurrentDepartmentProcess");
  if (!department) return;
  const TimeSpan remaining = department->container->GetCurrentProcessRemainingTime();
  // Exactly two seconds still gets the question; anything shorter returns without one.
  if (remaining < kShortestRush) return;

  auto model = std::make_shared<RushConfirmationPopUpModel>();
  model->sceneController = hospital;
  department->GetCostsToRushCurrentProcess(model->ValueForRushingPerHour, model->ValueForRushingType);
  model->ProcessTotalTime = department->GetCurrentProcessTotalTime();
  model->ProcessRemainingTime = remaining;
  model->DepartmentType = department->departmentType;
  model->DepartmentIndex = currentSelectedIndex;
  model->State = model->DepartmentState = department->state;
  model->DepartmentObjectLogic = department;
  model->DepartmentLevel = department->currentLevel;

  // Any state other than Upgrading is treated as construction, for the texts and for the action
  // alike.
  const bool isUpgrade = department->state == DepartmentState::Upgrading;
  model->titleTextKey = isUpgrade ? _finishUpgradingConfirmationTitle : _finishBuildConfirmationTitle;
  model->descriptionTextKey = isUpgrade ? _finishUpgradingConfirmationDesc : _finishBuildConfirmationDesc;
  model->OnDoRushAction = {this, isUpgrade ? &DepartmentGridLogic::OnFinishUpgradeConfirmed
                                           : &DepartmentGridLogic::OnFinishConstructionConfirmed};
  model->buttonDeniedTextKey = _finishBuildConfirmationDeclineText;
  model->onDeclineAction = [] {
    AnalyticsManager::UIElementClicked("FIPU_001");
    CloseQuestion(AudioEventsType::ButtonCancel);
  };
  StartRoutine(AskWhileWorksLast(model, department));
}

void DepartmentGridLogic::OnFinishConstructionConfirmed() {
  // Copied to a local so that every step below works on the same room, even if finishing it
  // changes the selection.
  const int index = currentSelectedIndex;
  // A negative index means no room is selected any more, as can happen while the question is open.
  if (index < 0) return GameLog::LogWarning("Trying to finish the construction of a room that is no longer selected");
  StopTargetRoomConstruction(index);
  // The room's own works are stopped before the hospital is told, so the hospital sees a finished
  // room when it updates.
  hospital->SetTargetRoomIndexAsFinished(index);
  hospital->SetBuilderStatus(hospital->GetConstructedAmountAndUpdateState(false));
  ProfileManager::Instance()->AddRushConstruction(hospital->hospitalId);
}

// The counterpart for upgrades: it stops the works, tells the hospital, and then records the rush
// in the profile.
void DepartmentGridLogic::OnFinishUpgradeConfirmed() {
  const int index = currentSelectedIndex;
  if (index < 0) return GameLog::LogWarning("Trying to finish the upgrade of a room that is no longer selected");
  StopTargetRoomUpgrading(index);
  hospital->FinishUpgradingInRoomIndex(index);
  hospital->SetBuilderStatus(0);
  ProfileManager::Instance()->AddRushUpgrade(hospital->hospitalId);
}

void DepartmentGridLogic::StopTargetRoomConstruction(int idx) {
  // A slot without a department object is left alone, so callers need not check first.
  if (const auto department = DepartmentAt(idx)) department->StopRoomConstruction();
}

void DepartmentGridLogic::StopTargetRoomUpgrading(int idx) {
  if (const auto department = DepartmentAt(idx)) department->StopRoomUpgrading();
}

}  // namespace game
