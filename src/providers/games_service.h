#pragma once

#include "engine/base/event.h"

namespace providers {

// The platform's games service: sign-in and achievements. Callbacks are told whether the request succeeded.
class GamesService {
 public:
  virtual ~GamesService() = default;

  virtual void Activate() = 0;
  virtual void Authenticate(engine::Event<bool> onDone) = 0;
  // Whether the player is being asked to sign in.
  virtual bool IsSignInVisible() const = 0;
  // A player who signed in at an earlier start is signed in without being asked.
  virtual bool IsAuthenticated() const = 0;
  virtual std::string UserId() const = 0;
  virtual void ReportProgress(const std::string& achievementId, double percent, engine::Event<bool> onDone) = 0;
  virtual void ShowAchievements() = 0;
};

}  // namespace providers
