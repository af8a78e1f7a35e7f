#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class SocialInterface;

// Signs the player in to the platform's games service and unlocks its achievements.
class SocialManager : public Singleton<SocialManager> {
 public:
  static constexpr const char* c_achRechargeID = "Ach_Recharge";
  static constexpr const char* c_achWoodenID = "Ach_Wooden";

  // Notes that the sign-in has been offered. The first offer comes before the profile is loaded.
  static void MarkSignInShown();

  void Describe(Fields& fields) override;

  void Init();
  // Offers the sign-in unless it was offered before.
  void login();
  // Ends when the offer that `login` made has been answered, either way, or after a time limit.
  Routine WaitForSignIn();
  bool IsAuthenticated() const;
  std::string UserId() const;

  void showAchievements();
  void OnMissionAchievement(const std::string& missionID);
  void OnAchievement(const std::string& achievID);
  void OnAchievement(const AchievementEntry& entry);

 private:
  Routine SyncWithProfileOnceLoaded();
  void TryToGrantMissingAchievements();
  void OnAuthenticationFail();

  float _signInTimeLimit = 30;
  std::shared_ptr<SocialInterface> activeSocialManager;
  bool _signInPending = false;
  RoutineHandle _profileSync;
};

}  // namespace game
