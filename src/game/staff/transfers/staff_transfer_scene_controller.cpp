/*
 * Lets the player put together a transfer and starts it. Choosing an origin rebuilds the staff
 * slots, drops the earlier selection and picks a new destination. Changes to the hospitals or the
 * staff lead to UpdateTransferCosts, which works out time, price and button states afresh from the
 * current selection. Confirm then charges the player, records the transfer in the profile, ties
 * the chosen staff to it, tells the listeners and leaves the screen.
 */
#include "game/staff/transfers/staff_transfer_scene_controller.h"

#include "engine/ui/button.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/steps/vod_odo_chained_behaviour.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void StaffTransferSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _fromHospitalName, _toHospitalName, _fromHospitalSelector, _toHospitalSelector, _staffSelectorGrid,
         _staffSlotPrefab, _allowedStaffTransferAmount, _staffSelectorIcon, _timeText, _costText, _confirmButton,
         _getMoreCashButton, _vodOdoChain);
  METHODS(fields, OnConfirmTransferButtonPressed, OnGetMoreCashButtonPressed, OnBackButton);
}

// The default hospital is applied directly through OnFromHospitalSelected, which fills the names,
// slots and destination. This has to come before the tutorial chain, whose action clicks the first
// slot and so needs the slots to exist.
Routine StaffTransferSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  const std::string origin = HospitalHelper::GetDefaultHospitalId();
  _fromHospitalSelector->Init({this, &StaffTransferSceneController::OnFromHospitalSelected}, origin);
  OnFromHospitalSelected(origin);

  _vodOdoChain->ShowVododoChain([] { GameLog::Log("Chain finished! Do something!"); },
                                {this, [this] {
                                   // The action does something only at the staff selection step;
                                   // at other steps of the chain it leaves the slots alone.
                                   if (_vodOdoChain->CurrentVodOdoId() == VodOdoID::StaffTransferSelectStaff)
                                     _staffSlotInstances.front()->onClickSlot();
                                 }});
  co_await SceneController::InitSequence(model);
}

// Returns the unlocked hospitals other than the given one. An empty id gives an empty list, not
// all hospitals.
std::vector<std::string> StaffTransferSceneController::GetOtherHospitals(const std::string& excludedHospital) {
  std::vector<std::string> others;
  if (excludedHospital.empty()) return others;
  for (const auto& hospital : HospitalHelper::GetAllHospitals(false)) {
    const std::string& id = hospital->hospitalid;
    if (id != excludedHospital && !HospitalHelper::IsHospitalLocked(id)) others.push_back(id);
  }
  return others;
}

// The origin is stored first because the new slots filter by it. The cost update inside
// CleanUpStaffSelection still sees the previous destination; OnToHospitalSelected at the end sets
// the new one and updates again.
void StaffTransferSceneController::OnFromHospitalSelected(const std::string& selectedHospitalId) {
  _origin = selectedHospitalId;
  _fromHospitalName->SetText(HospitalHelper::GetHospitalName(_origin));
  CleanUpStaffSelection();

  const std::vector<std::string> others = GetOtherHospitals(_origin);
  // Without another unlocked hospital the destination is empty, which leaves its name blank and
  // keeps CanConfirm false.
  const std::string destination = others.empty() ? "" : others.front();
  _toHospitalSelector->Init({this, &StaffTransferSceneController::OnToHospitalSelected}, destination, {_origin});
  OnToHospitalSelected(destination);
}

void StaffTransferSceneController::OnToHospitalSelected(const std::string& selectedHospitalId) {
  _destination = selectedHospitalId;
  _toHospitalName->SetText(_destination.empty() ? "" : HospitalHelper::GetHospitalName(_destination));
  UpdateTransferCosts();
}

void StaffTransferSceneController::CleanUpStaffSelection() {
  InitStaffSlots();
  UpdateTransferCosts();
}

// The grid, the slot list and the selection are cleared together, because the selection is keyed
// by slot number and would otherwise refer to slots that are gone.
void StaffTransferSceneController::InitStaffSlots() {
  _staffSelectorGrid->DestroyChildren();
  _staffSlotInstances.clear();
  _selectedStaffDict.Clear();
  // The filter holds a Ref to the screen and tests it on each call. If the screen no longer
  // exists, the filter excludes everyone and does not touch it.
  const Ref<StaffTransferSceneController> screen = this;
  for (int i = 0; i < _allowedStaffTransferAmount; ++i) {
    const auto slot = Instantiate<StaffSlotController>(_staffSlotPrefab, _staffSelectorGrid);
    slot->initForSelection(
        {.slotNumber = i,
         .hospitalController = ActiveHospital(),
         .filter = [screen](int staffId) { return !screen || screen->ShouldExcludeThisStaff(staffId); },
         .filterStaffOnTask = true,
         .onSelected = {this, &StaffTransferSceneController::OnStaffSelected},
         .hospitalIdForFilter = _origin,
         .overridenIcon = _staffSelectorIcon,
         .showEmptySlotForRecruitment = false});
    _staffSlotInstances.push_back(slot);
  }
}

// True keeps a member out of the picker. That covers an unknown id, staff of another hospital,
// staff already chosen in one of the slots and staff on a journey. Transit is looked up by type
// id, not by the staff id passed in.
bool StaffTransferSceneController::ShouldExcludeThisStaff(int staffId) const {
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  if (!staff) return true;
  GameLog::LogFormat("ShouldExcludeThisStaff: id {0}, hospital {1}, fromHospital {2}", staff->StaffTypeID,
                     staff->InHospitalId, _origin);
  return staff->InHospitalId != _origin || Holds(_selectedStaffDict.Values(), staff) ||
         StaffTransferHelper::IsStaffInTransit(staff->StaffTypeID);
}

// Picking again in a filled slot replaces its entry, so a slot never counts twice towards time and
// cost.
void StaffTransferSceneController::OnStaffSelected(int slotIndex, std::shared_ptr<ProfileStaffData> staffData) {
  if (staffData) {
    _selectedStaffDict.Set(slotIndex, staffData);
  } else {
    _selectedStaffDict.Remove(slotIndex);
  }
  UpdateTransferCosts();
  VodOdoManager::Instance()->RequestVodOdoDisplay(
      VodOdoID::StaffTransferConfirmTransferButton, {},
      {this, &StaffTransferSceneController::InvokeConfirmTransferCoroutine});
}

// Also serves as the store's callback, so cash bought there is taken into account at once.
void StaffTransferSceneController::UpdateTransferCosts() {
  _timeText->SetText(IsAnyStaffSelected() ? Constants::formatTime(TimeSpan::FromMinutes(GetTotalTransferDuration()))
                                          : "0");
  _costText->SetText(Constants::GetCultureLocalizedAmount(GetTotalCashCost()));
  // This button and the confirm button are shown in turn: one appears when cash is short, the
  // other when it suffices.
  _getMoreCashButton->SetActive(!HasEnoughCash());
  UpdateConfirmButton();
}

void StaffTransferSceneController::UpdateConfirmButton() {
  _confirmButton->SetActive(HasEnoughCash());
  // The button can be visible and still not respond, for example while no staff are selected.
  _confirmButton->interactable = CanConfirm();
}

std::vector<std::string> StaffTransferSceneController::GetSelectedStaffIds() const {
  std::vector<std::string> ids;
  for (const auto& [slot, staff] : _selectedStaffDict) ids.push_back(staff->StaffTypeID);
  return ids;
}

int StaffTransferSceneController::GetTotalTransferDuration() const {
  return StaffTransferHelper::GetTotalStaffTransferDuration(GetSelectedStaffIds());
}

int StaffTransferSceneController::GetTotalCashCost() const {
  return StaffTransferHelper::GetTotalStaffTransferCost(GetSelectedStaffIds());
}

// A balance equal to the cost is enough: 300 covers a cost of 300, 299 does not. A cost of zero or
// less passes without looking at the balance.
bool StaffTransferSceneController::HasEnoughCash() const {
  const int cost = GetTotalCashCost();
  return cost <= 0 || BalanceOf(CurrencyTypes::SoftCurrency) >= cost;
}

bool StaffTransferSceneController::AreTwoDifferentHospitalsSelected() const {
  return !_destination.empty() && _destination != _origin;
}

bool StaffTransferSceneController::CanConfirm() const {
  return !_confirmed && AreTwoDifferentHospitalsSelected() && IsAnyStaffSelected() && HasEnoughCash();
}

bool StaffTransferSceneController::Confirm() {
  if (!CanConfirm()) return false;
  // Set before the charge and never reset here, so a second press, or the button and the tutorial
  // together, cannot pay for or start the transfer twice.
  _confirmed = true;
  constexpr const char* kReason = "Staff Transfer";
  // The balance changes by the negative cost, so a cost of 300 is booked as -300.
  GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)->Balance(-GetTotalCashCost(), kReason, kReason, kReason);

  const auto travellers = _selectedStaffDict.Values();
  // The transfer is created before the loop because every traveller's record needs its id. The
  // duration is in minutes, while the start is a UTC file time.
  const int transferId = Profile().AddNewStaffTransfer(travellers, TimeManager::Now().ToFileTimeUtc(),
                                                       GetTotalTransferDuration(), _origin, _destination);
  // InHospitalId stays at the origin during the journey and changes only at the claim. Until then
  // the transit check is what keeps travellers out of the picker.
  for (const auto& staff : travellers) {
    staff->TransferData = std::make_shared<StaffTransferData>(transferId);
    StaffHelper::RemoveFromDepartment(staff->StaffID);
  }
  // Raised once the transfer is in the profile and the staff are tied to it, because listeners
  // look the transfer up by its id.
  StaffTransferHelper::TriggerOnNewTransferStarted(transferId);
  PlaySound(AudioEventsType::StaffTransferAirplane);
  OnBackTransition();
  return true;
}

void StaffTransferSceneController::InvokeConfirmTransferCoroutine() {
  CoroutineUtils::Start(ConfirmTransferCoroutine());
}

// A refused confirmation leaves the screen open. Otherwise the wait lets the step back made by
// Confirm finish, so that the check afterwards can tell whether the screen is still there.
Routine StaffTransferSceneController::ConfirmTransferCoroutine() {
  if (!Confirm()) co_return;
  co_await TransitionsOver();
  // The first step back may only have closed the tutorial.
  if (IsAlive()) OnBackTransition();
}

void StaffTransferSceneController::OnGetMoreCashButtonPressed() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // The update runs as the store's callback because a larger balance can swap the two buttons.
  OpenStoreFor(CurrencyTypes::SoftCurrency, ActiveHospital(),
               {this, &StaffTransferSceneController::UpdateTransferCosts});
  AnalyticsManager::UIElementClicked("UPPU_003");
}

void StaffTransferSceneController::OnBackButton() {
  PlaySound(AudioEventsType::ButtonCancel);
  OnBackTransition();
}

}  // namespace game
