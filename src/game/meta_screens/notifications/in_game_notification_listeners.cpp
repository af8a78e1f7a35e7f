/*
 * Switches badge objects on and off for claimable achievements and for friend invite rewards. Each
 * listener checks once at the start and again when its source raises an event, and passes the
 * result to the shared EnableNotificationObjects. The friend listener first has to wait until the
 * social manager is ready.
 */
#include "game/meta_screens/notifications/in_game_notification_listeners.h"

#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/profile/profile_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {

void InGameNotificationListenerBase::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _notificationObjects);
}

void InGameNotificationListenerBase::EnableNotificationObjects(bool shouldEnable) {
  for (const auto& badge : _notificationObjects) ShowPart(badge, shouldEnable);
}

void InGameNotificationAchievementsListener::OnCreate() {
  CheckForNotifications();
  AchievementsInGameHelper::OnAchievementsStateUpdated().Add(
      this, &InGameNotificationAchievementsListener::CheckForNotifications);
}

void InGameNotificationAchievementsListener::CheckForNotifications() {
  // The profile manager is tested first, so the level and the achievements are not read without
  // it. Level 2 keeps the badge off; level 3 lets the achievements decide.
  EnableNotificationObjects(ProfileManager::Instance() && PlayerLevel() > 2 &&
                            AchievementsInGameHelper::IsThereAnyReadyToClaimAchievement());
}

void InGameNotificationFriendInvitesListener::OnStart() { StartRoutine(Listen()); }

Routine InGameNotificationFriendInvitesListener::Listen() {
  // Keeps the badge dark during the wait, which has no time limit.
  EnableNotificationObjects(false);
  // Everything after this line uses the social manager without a null test and relies on this
  // wait.
  co_await WaitUntil([] { return SocialUserManager::Instance() && SocialUserManager::Instance()->IsInitialized; });
  CheckForAnyUnclaimedRewardAvailable();
  const auto social = SocialUserManager::Instance();
  social->OnFriendListRefreshed.Add(this, &InGameNotificationFriendInvitesListener::CheckForNotifications);
  social->OnFriendInviteRewardClaimed.Add(this, &InGameNotificationFriendInvitesListener::OnFriendInviteRewardClaimed);
}

void InGameNotificationFriendInvitesListener::CheckForAnyUnclaimedRewardAvailable() {
  const int friends = SocialUserManager::Instance()->GetFriendsInstalledGameByInviteAmount();
  // A tier waits when it is reached and not yet claimed. With 5 friends and tiers at 3 and 10,
  // only the tier at 3 can light the badge, and only until it is claimed.
  const auto isWaiting = [friends](const auto& tier) {
    return tier->friendsinvitedamount <= friends &&
           !ProfileManager::Instance()->IsFriendInviteRewardAlreadyClaimed(tier->friendinviterewardsid);
  };
  // Without friends the tiers are not searched, so a tier that asks for 0 friends does not light
  // the badge.
  EnableNotificationObjects(friends > 0 &&
                            std::ranges::any_of(Design().FriendInviteRewardsDataMap.Values(), isWaiting));
}

}  // namespace game
