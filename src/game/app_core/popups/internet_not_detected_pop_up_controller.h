#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace game {

class TimeLabelLogic;

// Tells the player that the connection is lost, retries on a countdown, and closes when it is back.
class InternetNotDetectedPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override { _onAcceptAction(); }

 protected:
  void OnCreate() override { RegisterWithManager(true); }

 private:
  void StartCountdown();
  void Reconnect();
  Routine ReconnectRoutine();

  Ref<TimeLabelLogic> _reconnectCountdownLabel;
  Ref<Text> _reconnectLabel;
  float _reconnectTime = 10;
  std::shared_ptr<InternetNotConnectedPopUpModel> _popUpModel;
};

}  // namespace game
