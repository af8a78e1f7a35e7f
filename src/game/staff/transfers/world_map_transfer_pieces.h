#pragma once

#include "game/staff/transfers/staff_transfer_helper.h"

namespace engine {
class Canvas;
}  // namespace engine

namespace game {

NAMED_ENUM(OpenBehaviour, OpenPanel, OpenScene);

// A button that leads to the transfers, shown once they are open to the player.
class TransferStaffButtonBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnTransferStaffButtonPressed();

 private:
  void OnCreate() override;
  void OnStart() override;

  Ref<Canvas> _buttonCanvas;
  OpenBehaviour _whatToOpen = OpenBehaviour::OpenPanel;
};

// The badge that says that a transfer waits to be claimed.
class StaffTransferNotificationBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;
  void UpdateNotificationDisplay();
  void ScheduleFutureTransferArrivals();

  Ref<Object> _notificationContainer;
};

// The airplane of one route, which flies while the route has a transfer.
class StaffTransferAirplaneController : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;
  int CheckIfTheresTransfersGoingOnNow();
  void OnNewTransferStarted(int transferId);
  void OnTransferClaimed(int transferId);

  AirplaneRoutes _airplaneRoute = AirplaneRoutes::None;
  Ref<Object> _airplaneGO;
};

}  // namespace game
