/*
 * Shows the transfers that are still unclaimed, and ends them. The panel builds one item for each
 * transfer, arrived ones included, and each item runs its own countdown, which offers a rush while
 * the staff travel and a claim once they have arrived. Claiming, rushing through the popup and
 * rushing from the tutorial all end in ClaimTransferedStaff. That method moves the staff,
 * announces the claim, updates the profile and calls back the panel, which drops the item and
 * refreshes its amounts.
 */
#include "game/staff/transfers/staff_transfer_panel_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/transfers/rush_staff_transfer_pop_up_controller.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/staff/transfers/world_map_transfer_pieces.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void StaffTransferInProgressItemController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _remainingTimeText, _fromHospitalName, _toHospitalName, _staffSlots, _timerSlider, _rushCostText,
         _rushButtonGO, _claimButtonGO);
  METHODS(fields, OnRushButtonPressed, ClaimTransferedStaff);
}

// TransferData has to be set before the display is built, because the slots, names and countdown
// all read it.
void StaffTransferInProgressItemController::Init(std::shared_ptr<StaffBeingTransferedData> transferData,
                                                 ClaimAction onClaimAction) {
  TransferData = std::move(transferData);
  _onClaimAction = onClaimAction;
  SetupTransferDataDisplay();
}

void StaffTransferInProgressItemController::SetupTransferDataDisplay() {
  _fromHospitalName->SetText(HospitalHelper::GetHospitalName(TransferData->OriginHospitalId));
  _toHospitalName->SetText(HospitalHelper::GetHospitalName(TransferData->DestinationHospitalId));
  const std::vector<int>& ids = TransferData->StaffTransferedIds;
  // The number of slots is fixed by the item, not by the transfer. With three slots and two ids,
  // the third slot gets null and is hidden. Ids beyond the last slot are not shown, but
  // ClaimTransferedStaff still moves them.
  for (int i = 0; i < std::ssize(_staffSlots); ++i) {
    const auto staff = i < std::ssize(ids) ? Profile().GetStaffProfileDataByID(ids[i]) : nullptr;
    _staffSlots[i]->SetActive(staff != nullptr);
    if (!staff) continue;
    _staffSlots[i]->initForSelection({.slotNumber = i,
                                      .hasCollision = false,
                                      .currentStaffData = staff,
                                      .hospitalController = ActiveHospital(),
                                      .showEmptySlotForRecruitment = false});
  }
  // Stops an earlier countdown first, so that a repeated setup does not leave two of them updating
  // the same widgets.
  StopAllRoutines();
  StartRoutine(CountDown());
}

// The update runs before each wait, so a transfer that has already arrived ends the routine
// without any waiting.
Routine StaffTransferInProgressItemController::CountDown() {
  while (UpdateRemainingTime()) co_await WaitSeconds(0.5f);
}

bool StaffTransferInProgressItemController::UpdateRemainingTime() {
  const std::optional<TimeSpan> remaining = StaffTransferHelper::GetRemainingTime(TransferData->TransferId);
  // The id is unknown to the helper. Returning false ends the countdown, so the error is logged
  // once and not on every tick.
  if (!remaining) {
    GameLog::LogErrorFormat("Can't display remaining time for transfer id {0}.", TransferData->TransferId);
    return false;
  }
  // Exactly zero counts as arrived. The two buttons take opposite states, so the item offers
  // either a rush or a claim.
  const bool travelling = *remaining > TimeSpan::Zero();
  _rushButtonGO->SetActive(travelling);
  _claimButtonGO->SetActive(!travelling);
  if (!travelling) {
    _remainingTimeText->SetText(Translate("StaffInfo/StaffTransfer_ArrivedLabel"));
    _timerSlider->SetValue(1);
    return false;
  }

  const auto minutesLeft = static_cast<float>(remaining->TotalMinutes());
  const auto total = static_cast<float>(TransferData->TransferDuration);
  _remainingTimeText->SetText(Constants::formatTime(*remaining, true));
  // The slider shows the share of the journey already done: with 60 minutes in total and 15 left
  // it is (60 - 15) / 60 = 0.75. Fractions of a minute are kept, so it also moves between whole
  // minutes.
  _timerSlider->SetValue((total - minutesLeft) / total);
  // The price is asked for again on every tick, from the time left at that moment.
  _rushCostText->SetText(
      Constants::GetCultureLocalizedAmount(StaffTransferHelper::GetStaffTransferRushCost(minutesLeft)));
  return true;
}

// Hands the popup the hourly price, the total duration and the time left at the moment of the
// press. The transfer is claimed only when the popup runs its rush action, which passes true
// because the staff may still be travelling.
void StaffTransferInProgressItemController::OnRushButtonPressed() {
  const auto model = std::make_shared<RushStaffTransferPopUpModel>();
  StaffTransferHelper::GetStaffTransferRushCostPerHour(model->ValueForRushingPerHour, model->ValueForRushingType);
  model->ProcessTotalTime = TransferData->TransferDuration;
  model->ProcessRemainingTime = TransferData->GetArrivalTime() - TimeManager::Now();
  model->transfer = TransferData;
  model->OnDoRushAction = {this, [this] { ClaimTransferedStaff(true); }};
  model->onDeclineAction = PopUpManager::CloseCurrentAction();
  // The sound needs nothing from this item, so it is added without an owner.
  model->onDeclineAction.Add(kNoOwner, [] { PlaySound(AudioEventsType::ButtonCancel); });
  PopUps().ShowPopUp(model);
  PlaySound(AudioEventsType::ButtonSelectHospital);
}

void StaffTransferInProgressItemController::ClaimTransferedStaff(bool isForceRush) {
  const int id = TransferData->TransferId;
  // Goes on only while the profile holds this very record under the id. A late second call, such
  // as a rush confirmed after the transfer was claimed, ends here without effect.
  if (StaffTransferHelper::GetStaffBeingTransferedData(id) != TransferData) return;
  if (!isForceRush && !TransferData->HasArrived()) {
    return GameLog::LogErrorFormat(
        "Could not claim staff transfer with id '{0}' as it havent't arrived to destination yet. Try Rushing it!", id);
  }

  // The mark comes before the event because the transfer is still in the profile while listeners
  // run, and they must find it already claimed.
  StaffTransferHelper::MarkStaffTransferAsClaimed(id);
  for (const int staffId : TransferData->StaffTransferedIds) {
    const auto staff = Profile().GetStaffProfileDataByID(staffId);
    // One missing member does not hold up the transfer: the others still move and the claim is
    // completed.
    if (!staff) {
      GameLog::LogErrorFormat("Staff transfer {0} lists staff id {1}, which is not owned.", id, staffId);
      continue;
    }
    staff->InHospitalId = TransferData->DestinationHospitalId;
    staff->TransferData = nullptr;
    // By now the member has moved, so a missing design row costs only the analytics entry. The
    // entry reports the destination, since InHospitalId was changed above.
    if (const auto row = staff->DesignRow()) {
      AnalyticsManager::StaffMoved(staff->StaffTypeID, row->staffrank, TruncateToInt(staff->EnergyCurrentFloat),
                                   Constants::REASON_MOVED_TO_ANOTHER_HOSPITAL, staff->InHospitalId);
    }
  }
  // Must precede ClaimStaffTransfer: the airplane looks up the route by this id when it hears the
  // event.
  StaffTransferHelper::TriggerOnTransferClaimed(id);
  Profile().ClaimStaffTransfer(id, isForceRush);
  // The countdown stops before the callback, in which the panel destroys this item's object.
  // Nothing after the callback uses the item's members.
  StopAllRoutines();
  _onClaimAction(this);
  PlaySound(AudioEventsType::ButtonSelectHospital);
}

void StaffTransferPanelController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _inProgressItemsContainer, _inProgressItemPrefab, _goToTransferButton, _goToTransferButtonButton,
         _amountOfTransfersLabel, _noStaffInTransitGO, _amountOfTransfersFormat);
}

void StaffTransferPanelController::Init(std::shared_ptr<PopUpModel> model) {
  for (const auto& transfer : StaffTransferHelper::GetActiveStaffTransfers(true)) {
    const auto item =
        Instantiate<StaffTransferInProgressItemController>(_inProgressItemPrefab, _inProgressItemsContainer);
    item->Init(transfer, {this, &StaffTransferPanelController::OnTransferClaim});
    _transferItemsInstances.push_back(item);
  }
  UpdateElementsByAmounts();
  PopUpController::Init(model);

  const auto tutorial = VodOdoManager::Instance();
  const Action goToTransfer{_goToTransferButton, &TransferStaffButtonBehaviour::OnTransferStaffButtonPressed};
  // The rush step is requested only if the first request returns false and the first item is still
  // travelling, since there is nothing to rush after arrival.
  if (!tutorial->RequestVodOdoDisplay(VodOdoID::StaffTransferGoToButton, {}, goToTransfer) &&
      !_transferItemsInstances.empty() && !_transferItemsInstances.front()->TransferData->HasArrived()) {
    tutorial->RequestVodOdoDisplay(VodOdoID::StaffTransferFollowJourneyRushButton, {},
                                   {this, &StaffTransferPanelController::RushFirstTransferForFree});
  }
}

void StaffTransferPanelController::RushFirstTransferForFree() {
  // The tutorial may run this action well after Init, when the list can have become empty, so it
  // is checked again before front().
  if (_transferItemsInstances.empty()) {
    return GameLog::LogError("Could not actually rush the staff transfer, as no staff transfer item instance exist!");
  }
  _transferItemsInstances.front()->ClaimTransferedStaff(true);
}

// Transfers that have arrived but are unclaimed still take up a place. With one item and a limit
// of two, the default format gives "(1/2)" and the button works; a second item disables it.
void StaffTransferPanelController::UpdateElementsByAmounts() {
  const auto amount = std::ssize(_transferItemsInstances);
  const int limit = StaffTransferHelper::GetMaxSimultaneousStaffTransfers();
  _noStaffInTransitGO->SetActive(amount == 0);
  _amountOfTransfersLabel->SetText(Format(_amountOfTransfersFormat, amount, limit));
  _goToTransferButtonButton->interactable = amount < limit;
}

// The item leaves the list before the amounts are refreshed, because they are counted from that
// list.
void StaffTransferPanelController::OnTransferClaim(Ref<StaffTransferInProgressItemController> claimedTransferInstance) {
  std::erase(_transferItemsInstances, claimedTransferInstance);
  Destroy(claimedTransferInstance->object);
  UpdateElementsByAmounts();
}

}  // namespace game
