#pragma once

#include "game/maker_sdk/data/responses.h"

namespace game {

// Runs the repair each time the user data has arrived, and from then on watches the updates for deep links.
class MismatchHandler : public Component {
 private:
  void OnCreate() override;
  void OnUserDataAvailable();
  Routine RepairOnceLoaded();
  void OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& updatedData);
  void StopListeningToUpdates();

  RoutineHandle _repair;
};

// Answers the SDK's player-data errors.
struct ErrorHandling {
  // A purchase refused for lack of currency leads the player to the store.
  static Routine HandleUserDataError(NexaroErrorMessage errorMsg);
  static void OnGoToStoreButton();
};

}  // namespace game
