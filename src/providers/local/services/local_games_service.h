#pragma once

#include "providers/games_service.h"
#include "providers/local/services/local_service.h"

namespace providers {

// The embedded games service: a sign-in dialog and a list of achievements, which content/services/games.json names.
class LocalGamesService : public GamesService, public LocalService {
 public:
  LocalGamesService() : LocalService("games") {}

  void Activate() override { _active = true; }
  void Authenticate(engine::Event<bool> onDone) override;
  bool IsSignInVisible() const override;
  bool IsAuthenticated() const override { return !UserId().empty(); }
  std::string UserId() const override;
  void ReportProgress(const std::string& achievementId, double percent, engine::Event<bool> onDone) override;
  void ShowAchievements() override;

  bool IsUnlocked(const std::string& achievementId) const;

 private:
  void FinishSignIn(bool signedIn);

  bool _active = false;
  // Everybody who asked while the dialog was open.
  engine::Event<bool> _onSignIn;
};

}  // namespace providers
