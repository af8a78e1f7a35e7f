/*
 * Drives the pieces that lead to transfers and show their state: a button that opens the panel or
 * the transfer screen, a badge for transfers waiting to be claimed, and an airplane for one route.
 * Badge and airplane set their state at start and then follow the helper's started and claimed
 * events. Arrival raises no event here, so the badge finds it by a repeated delayed check.
 */
#include "game/staff/transfers/world_map_transfer_pieces.h"

#include "engine/ui/canvas.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/transfers/staff_transfer_panel_controller.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void TransferStaffButtonBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _whatToOpen);
  OPTIONAL_FIELDS(fields, _buttonCanvas);
  METHODS(fields, OnTransferStaffButtonPressed);
}

void TransferStaffButtonBehaviour::OnCreate() {
  // The canvas field is optional; without it the canvas on the same object is used. OnStart relies
  // on one of the two.
  if (!_buttonCanvas) _buttonCanvas = GetComponent<Canvas>();
}

void TransferStaffButtonBehaviour::OnStart() {
  _buttonCanvas->SetEnabled(StaffTransferHelper::IsStaffTransferFeatureAvailable());
  // A disabled button asks for no tutorial step, since the step would point at something the
  // player cannot see.
  if (!_buttonCanvas->IsEnabled()) return;

  const auto tutorial = VodOdoManager::Instance();
  const Action press{this, &TransferStaffButtonBehaviour::OnTransferStaffButtonPressed};
  // The second step is requested only if this one returns false and an unclaimed transfer exists,
  // arrived or not.
  if (tutorial->RequestVodOdoDisplay(VodOdoID::StaffTransferTabButton, {}, press)) return;
  if (!StaffTransferHelper::GetActiveStaffTransfers(true).empty()) {
    tutorial->RequestVodOdoDisplay(VodOdoID::StaffTransferFollowJourneyTabButton, {}, press);
  }
}

void TransferStaffButtonBehaviour::OnTransferStaffButtonPressed() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  if (_whatToOpen == OpenBehaviour::OpenPanel) {
    return PopUps().ShowPopUp(std::make_shared<StaffTransferPanelPopUpModel>());
  }
  Scenes().LoadSceneAsync(SceneIndexEnum::StaffTransferScene, std::make_shared<StaffTransferSceneModel>());
}

void StaffTransferNotificationBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _notificationContainer);
}

void StaffTransferNotificationBehaviour::OnStart() {
  UpdateNotificationDisplay();
  ScheduleFutureTransferArrivals();
  StaffTransferHelper::OnNewTransferStarted().Add(this,
                                                  &StaffTransferNotificationBehaviour::ScheduleFutureTransferArrivals);
  StaffTransferHelper::OnTransferClaimed().Add(this, &StaffTransferNotificationBehaviour::UpdateNotificationDisplay);
}

void StaffTransferNotificationBehaviour::UpdateNotificationDisplay() {
  _notificationContainer->SetActive(StaffTransferHelper::IsAnyStaffTransferReadyToClaim());
}

void StaffTransferNotificationBehaviour::ScheduleFutureTransferArrivals() {
  // A start event can come while a check is pending. Cancelling that one first keeps a single
  // chain of checks running.
  CancelDelayedCalls();
  const auto travelling = StaffTransferHelper::GetActiveStaffTransfers(false);
  // With nobody travelling the chain ends; the next started transfer sets it going again.
  if (travelling.empty()) return;
  // Frames and the server's clock drift apart, most of all while the game is paused, so no wait is long and each
  // re-arms.
  float seconds = 5;
  // Waits for the nearest arrival, but at most five seconds: with 120 and 2 seconds left it waits
  // 2, with only 120 left it waits 5.
  for (const auto& transfer : travelling) {
    seconds = std::min(seconds, static_cast<float>((transfer->GetArrivalTime() - TimeManager::Now()).TotalSeconds()));
  }
  CallLater(seconds, [this] {
    UpdateNotificationDisplay();
    ScheduleFutureTransferArrivals();
  });
}

void StaffTransferAirplaneController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _airplaneRoute, _airplaneGO);
}

void StaffTransferAirplaneController::OnStart() {
  StaffTransferHelper::OnNewTransferStarted().Add(this, &StaffTransferAirplaneController::OnNewTransferStarted);
  StaffTransferHelper::OnTransferClaimed().Add(this, &StaffTransferAirplaneController::OnTransferClaimed);
  CheckIfTheresTransfersGoingOnNow();
}

int StaffTransferAirplaneController::CheckIfTheresTransfersGoingOnNow() {
  const auto count = static_cast<int>(StaffTransferHelper::GetStaffTransfersByRoute(_airplaneRoute).size());
  _airplaneGO->SetActive(count > 0);
  return count;
}

// One transfer is enough to show the airplane, so no recount is needed.
void StaffTransferAirplaneController::OnNewTransferStarted(int transferId) {
  if (StaffTransferHelper::GetStaffTransferRoute(transferId) == _airplaneRoute) _airplaneGO->SetActive(true);
}

// A count of 1 is just the claimed transfer, so the airplane is hidden; a count of 2 means another
// is still on the route and it stays.
void StaffTransferAirplaneController::OnTransferClaimed(int transferId) {
  if (StaffTransferHelper::GetStaffTransferRoute(transferId) != _airplaneRoute) return;
  // The claimed transfer is still counted.
  if (CheckIfTheresTransfersGoingOnNow() < 2) _airplaneGO->SetActive(false);
}

}  // namespace game
