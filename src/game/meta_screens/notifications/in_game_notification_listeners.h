#pragma once

#include "game/prelude.h"

namespace game {

// A badge that shows its objects while something waits for the player.
class InGameNotificationListenerBase : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void CheckForNotifications() = 0;
  void EnableNotificationObjects(bool shouldEnable);

 private:
  std::vector<Ref<Object>> _notificationObjects;
};

// Lights up while an achievement can be claimed, from level 3 on.
class InGameNotificationAchievementsListener : public InGameNotificationListenerBase {
 public:
  void CheckForNotifications() override;

 private:
  void OnCreate() override;
};

// Lights up while enough invited friends play for an unclaimed reward tier.
class InGameNotificationFriendInvitesListener : public InGameNotificationListenerBase {
 public:
  void CheckForNotifications() override { CheckForAnyUnclaimedRewardAvailable(); }
  void CheckForAnyUnclaimedRewardAvailable();
  void OnFriendInviteRewardClaimed() { CheckForAnyUnclaimedRewardAvailable(); }

 private:
  void OnStart() override;
  Routine Listen();
};

}  // namespace game
