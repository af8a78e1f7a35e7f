/*
 * Keeps the list of friends who play, counts which of them came through the player's invitations,
 * and pays out invite rewards. A routine fetches the list at intervals while the player is logged
 * in; FriendsCallback rebuilds FriendList from each good answer and then updates the count of
 * converted invitations. That count compares the list with the requests GameRequestCallback has
 * saved in the profile's social user. Without an initialized profile manager there is no saved
 * user, and the counts are 0. Claiming a reward is separate and works from the tier's row.
 */
#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/social/facebook_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {

namespace {

using providers::SocialNetwork;
using providers::SocialResult;

struct TierReward {
  MissionRewardType type;
  int amount = 1;
  std::string id;
};

// Nothing if any of the tier's amounts is missing or no number.
std::optional<std::vector<TierReward>> RewardsOf(const FriendInviteRewardsEntry& tier) {
  // Extra amounts are ignored, but three types with two amounts reject the whole tier.
  if (tier.rewardamounts.size() < tier.rewardtypes.size()) return std::nullopt;
  std::vector<TierReward> rewards;
  for (size_t i = 0; i < tier.rewardtypes.size(); ++i) {
    TierReward reward{Constants::ParseEnum<MissionRewardType>(tier.rewardtypes[i])};
    // A staff entry's amount text is an id, not a number. The real amount is the first in that
    // reward instance's array, or the default 1 if the instance or its amounts are missing.
    if (reward.type == MissionRewardType::Staff) {
      reward.id = tier.rewardamounts[i];
      const auto instance = Design().RewardInstancesData.Get(reward.id);
      if (instance && !instance->amountarray.empty()) reward.amount = instance->amountarray[0];
    } else if (const std::optional<int> amount = ParseInt(tier.rewardamounts[i])) {
      reward.amount = *amount;
    } else {
      return std::nullopt;
    }
    rewards.push_back(reward);
  }
  return rewards;
}

// Gives null both before the profile manager is initialized and when the profile has no social
// user, so callers test one pointer.
std::shared_ptr<SocialUser> SavedUser() {
  return SocialUserManager::ProfileManagerInitialized() ? Profile().SocialUser : nullptr;
}

// Logs an answer that is no success.
bool Check(const SocialResult& result, std::string_view request) {
  if (result.Succeeded()) return true;
  GameLog::LogWarningFormat("[SocialUserManager] {0} did not succeed: {1}", request,
                            result.cancelled ? "cancelled" : result.error);
  return false;
}

}  // namespace

void SocialUserManager::StartRefreshingFriendListPerInterval() {
  // Stopping the earlier routine keeps two refresh loops from running side by side after a second
  // login.
  _friendRefresh.Stop();
  _friendRefresh = StartRoutine(RefreshFriendListPerInterval());
}

Routine SocialUserManager::RefreshFriendListPerInterval() {
  const float interval = _refreshFriendsSecsInterval;
  while (true) {
    co_await WaitUntil([this] {
      const auto initialization = InitializationManager::Instance();
      return !IsFriendListRefreshPaused && initialization && initialization->IsInitializationReady;
    });
    // Ends the loop for good; OnSocialLogin starts a new one after the next login.
    if (!Slot<SocialNetwork>().IsLoggedIn()) co_return;
    // Forced, because FriendListFetchDone is set after the first answer and would otherwise stop
    // later fetches.
    FetchFriendsPlaying(true);
    co_await WaitSeconds(interval);
  }
}

void SocialUserManager::FetchFriendsPlaying(bool forceRefresh) {
  if (FriendListFetchDone && !forceRefresh) return;
  FriendListFetchDone = false;
  Slot<SocialNetwork>().GetGraph("me/friends", {this, &SocialUserManager::FriendsCallback});
}

// A failed or unreadable answer keeps the old list, but the fetch still counts as done and
// listeners are still told.
void SocialUserManager::FriendsCallback(const SocialResult& result) {
  if (const auto answer = Check(result, "The friend list") ? Json::TryParse(result.rawResult) : std::nullopt) {
    FriendList.clear();
    for (const Json& entry : (*answer)["data"].Items())
      FriendList.push_back({entry["id"].AsString(), entry["name"].AsString()});
    UpdateFriendsAmountConvertedIntoInstall();
  }
  FriendListFetchDone = true;
  OnFriendListRefreshed();
}

int SocialUserManager::GetFriendsPlayingAmount() const { return SavedUser() ? static_cast<int>(FriendList.size()) : 0; }

// Counts friends, not invitations: someone named in two requests counts once.
int SocialUserManager::GetFriendsInstalledGameByInviteAmount() const {
  const auto user = SavedUser();
  if (!user) return 0;
  const auto wasInvited = [&](const SocialFriend& player) {
    return std::ranges::any_of(user->invitesSent,
                               [&](const GameRequest& request) { return Holds(request.to, player.facebookUserId); });
  };
  return CountIf(FriendList, wasInvited);
}

void SocialUserManager::UpdateFriendsAmountConvertedIntoInstall() {
  const auto user = SavedUser();
  const int converted = GetFriendsInstalledGameByInviteAmount();
  if (!user || user->invitesConvertedInInstallAmount >= converted) return;
  // Sends one event for each new conversion: with 2 stored and 5 found, i runs over 2, 3 and 4. A
  // negative stored count starts from 0. The stored number is not lowered here, so friends who
  // leave and return are not reported twice.
  for (int i = std::max(user->invitesConvertedInInstallAmount, 0); i < converted; ++i) {
    AnalyticsManager::MilestoneAchievedEvent("socialInviteConvertedInInstall",
                                             "social invite converted receiver into a player");
  }
  user->invitesConvertedInInstallAmount = converted;
  SaveProfile();
}

void SocialUserManager::GetSocialPicture(const std::string& facebookUserId, Event<PicturePtr> onSocialPictureGotten) {
  const auto GetPictureCallback = [onSocialPictureGotten](const SocialResult& result) {
    onSocialPictureGotten(Check(result, "A picture request") ? result.picture : nullptr);
  };
  Slot<SocialNetwork>().GetGraph(Format("{0}/picture?width=200", facebookUserId), {kNoOwner, GetPictureCallback});
}

void SocialUserManager::Invite() { FacebookManager::Instance()->OnAppInviteClick(); }

void SocialUserManager::Request() {
  const auto manager = Instance();
  FacebookManager::Instance()->OnAppGameRequest(Translate(manager->_facebookRequestMessageKey),
                                                Translate(manager->_facebookRequestTitleKey),
                                                {manager, &SocialUserManager::GameRequestCallback});
}

void SocialUserManager::GameRequestCallback(const SocialResult& result) {
  if (!Check(result, "A game request")) return;
  SocialUserData = SavedUser();
  if (!SocialUserData) return;
  SocialUserData->invitesSent.push_back({result.requestId, result.recipients});
  SaveProfile();
  AnalyticsManager::PlayerFBInviteSent();
}

bool SocialUserManager::ClaimFriendInviteReward(RowPtr<FriendInviteRewardsEntry> tier) {
  const auto profileManager = ProfileManager::Instance();
  if (profileManager->IsFriendInviteRewardAlreadyClaimed(tier->friendinviterewardsid)) {
    GameLog::LogErrorFormat("[SocialUserManager] The invite reward {0} has been claimed already",
                            tier->friendinviterewardsid);
    return false;
  }
  // All amounts are read before anything is given, so a tier with one bad amount gives nothing and
  // stays unclaimed.
  const auto rewards = RewardsOf(*tier);
  if (!rewards) {
    GameLog::LogErrorFormat("[SocialUserManager] The invite reward {0} lacks a valid amount",
                            tier->friendinviterewardsid);
    return false;
  }
  const int friends = tier->friendsinvitedamount;
  for (const TierReward& reward : *rewards) {
    MissionManager::Instance()->giveReward(reward.amount, reward.type, reward.id,
                                           Format("SocialInviteT{0}Reward", friends), {}, "Social Invite Reward");
    AnalyticsManager::MilestoneAchievedForFriendInviteClaim(Format("SocialInviteRewardT{0}", friends), friends);
  }
  // The claim is marked and saved only after the rewards are given, and listeners hear of it last,
  // when the profile already holds the claim.
  profileManager->SetFriendInviteRewardsAsClaimed(tier);
  profileManager->SaveProfile();
  OnFriendInviteRewardClaimed(tier);
  return true;
}

}  // namespace game
