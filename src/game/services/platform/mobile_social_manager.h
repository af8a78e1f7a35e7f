/*
 * Declares what the game asks of a platform's games service, the steps shared by mobile platforms,
 * and the Android version. Callers use the interface, and the shared class calls down into the
 * protected steps for set-up, achievement ids and a display without sign-in.
 */
#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace game {

// A platform's sign-in and achievements.
class SocialInterface {
 public:
  virtual ~SocialInterface() = default;

  virtual void init() = 0;
  virtual void authenticate(Action onSuccess, Action onFailed) = 0;
  virtual bool isAuthenticated() const = 0;
  virtual void onAchievementDone(const AchievementEntry& entry) = 0;
  virtual void showAchievementsPopUp() = 0;
  virtual std::string UserId() const = 0;
};

// The steps that the mobile platforms' games services share.
class MobileSocialManager : public SocialInterface, public std::enable_shared_from_this<MobileSocialManager> {
 public:
  void init() override;
  // The object must be owned by a shared pointer, since the pending answer holds it through
  // shared_from_this.
  void authenticate(Action onSuccess, Action onFailed) override;
  bool isAuthenticated() const override;
  void onAchievementDone(const AchievementEntry& entry) override;
  void showAchievementsPopUp() override;
  std::string UserId() const override;

 protected:
  virtual void onInit();
  virtual std::string getAchievementID(const AchievementEntry& entry) const = 0;
  virtual void onShowAchievementsFail() = 0;

 private:
  // Set by the first `init` and cleared by a failed sign-in.
  bool _firstLoading = false;
};

// The Android games service.
class AndroidSocialManager : public MobileSocialManager {
 private:
  void onInit() override;
  std::string getAchievementID(const AchievementEntry& entry) const override;
  void onShowAchievementsFail() override;
};

}  // namespace game
