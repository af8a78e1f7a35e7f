#pragma once

#include "game/prelude.h"

namespace game {

// Turns the SDK's splash-screen callbacks into events of the game, from the moment the SDK has started.
class SplashScreen : public Component {
 public:
  static Event<>& OnClosed();
  static Event<>& OnError();
  static Event<const std::string&>& OnData();
  static Event<>& OnNotAvailabe();
  static Event<>& OnAvailabe();
  static Event<>& OnOpen();
  static Event<>& OnOpenShop();

  // Shows the splash screen that the SDK has announced.
  static void ShowSplashOnDemand();

 private:
  void OnStart() override { StartRoutine(Attach()); }
  Routine Attach();
};

// The same for the daily bonus.
class DailyBonus : public Component {
 public:
  static Event<>& OnClosed();
  static Event<>& OnAvailable();
  static Event<>& OnNotAvailabe();
  static Event<>& OnError();
  // With the reward list as JSON text.
  static Event<const std::string&>& OnReward();

  // Answered by OnAvailable or OnNotAvailabe.
  static void Request();

 private:
  void OnStart() override { StartRoutine(Attach()); }
  Routine Attach();
};

}  // namespace game
