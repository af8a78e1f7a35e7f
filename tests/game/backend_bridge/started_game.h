/*
 * Gives backend tests a running game. The constructor answers the first dialogs in order and waits
 * for start-up, so a test body can use the catalogue, the profile and the backend at once.
 */
#pragma once

#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {

// A new game whose start-up has just ended, with the real catalogue and tables.
class StartedGame : public testing::Test {
 protected:
  StartedGame() {
    for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept"}) player.Tap(button);
    WaitForStartUp();
  }

  void WaitForStartUp() {
    testing_support::WaitForStartUp(player);
    player.Frames(2);
  }

  static providers::LocalBackend& Backend() { return providers::LocalBackend::Current(); }
  static GameCurrency& Gems() { return *GameData::Currencies()->Item(CurrencyTypes::HardCurrency); }
  // Changes the amount on the backend, then runs frames so the game can take it over before the
  // caller goes on.
  void SetBalance(std::string_view name, int amount) {
    Backend().SetBalance(name, amount);
    player.Frames();
  }

  testing_support::Journey player;
};

}  // namespace game
