/*
 * Shows the tiers of friend-invite prizes and handles their claims. The canvas pairs entries with
 * tiers by position, works out the state of each tier from the profile and the number of friends
 * playing, and passes it to the entry's Init. The entry fills its prize widgets and shows the
 * group of panels that matches the state. A claim goes through the social manager, and only if
 * that accepts it does the entry play the claim animations and change to the claimed state.
 */
#include "game/meta_screens/social/friend_invite_rewards.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/gacha/gacha_information.h"

namespace game {

namespace {

constexpr float kRevealDelay = 0.15f;

TooltipStaffPresenter::CustomStaffRank SmallBadge(StaffRank rank) {
  using enum TooltipStaffPresenter::CustomStaffRank;
  if (rank == StaffRank::SILVER) return SILVER_SMALL;
  if (rank == StaffRank::DIAMOND) return DIAMOND_SMALL;
  // Gold is the fallback: a rank other than SILVER, DIAMOND and NONE ends up here.
  return rank == StaffRank::NONE ? NORMAL_SMALL : GOLD_SMALL;
}

}  // namespace

void RewardItemHelper::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, rewardIcon, staffRewardContainer, rewardText);
  OPTIONAL_FIELDS(fields, animator);
}

void RewardItemHelper::showReward(PicturePtr rewardIconImage, const std::string& value) {
  rewardIcon->SetPicture(rewardIconImage);
  rewardText->SetText(value);
  if (animator) animator->SetTrigger("Restart");
}

void RewardItemHelper::claimReward() {
  if (animator) animator->SetTrigger("Claim");
}

void FriendInviteRewardsItemEntryLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _friendsAmountText, _rewardItemsLogicList, _lockedState, _readyToClaimState, _claimedState,
         _staffPresenterPrefab);
  METHODS(fields, OnClaimButtonClick);
}

// Has to bear being called again on the same entry: the canvas first shows a tier as locked and
// calls this once more if it turns out to be ready.
void FriendInviteRewardsItemEntryLogic::Init(Ref<FriendInviteRewardsCanvasLogic> controller,
                                             RowPtr<FriendInviteRewardsEntry> friendInviteRewardsData,
                                             FriendInviteRewardState state) {
  _parentController = controller;
  _friendInviteRewardsData = friendInviteRewardsData;
  _state = state;
  const FriendInviteRewardsEntry& tier = *friendInviteRewardsData;
  _friendsAmountText->SetText(std::to_string(tier.friendsinvitedamount));
  for (size_t i = 0; i < _rewardItemsLogicList.size(); ++i) {
    RewardItemHelper& widget = *_rewardItemsLogicList[i];
    // A prize needs both a type and an amount, so the shorter list decides. With 3 types, 2
    // amounts and 4 widgets, widgets 0 and 1 are filled and 2 and 3 are hidden.
    if (i >= std::min(tier.rewardtypes.size(), tier.rewardamounts.size())) {
      widget.SetActive(false);
      continue;
    }
    const auto type = Constants::ParseEnum<MissionRewardType>(tier.rewardtypes[i]);
    // What the cell means depends on the type: for staff it is the id of a reward row, otherwise
    // it is the text shown beside the icon.
    const std::string& cell = tier.rewardamounts[i];
    if (type == MissionRewardType::Staff) {
      ShowStaffPrize(widget, cell);
    } else {
      widget.showReward(MissionRewardConfig::GetSpriteForRewardType(type, cell, -1), cell);
    }
  }
  UpdateVisualState();
}

// Finds the staff member in two steps: the id leads to a reward row, and the first item id of that
// row to the staff configuration. If either step finds nothing, or the row lists no items, it logs
// the id and leaves the widget untouched.
void FriendInviteRewardsItemEntryLogic::ShowStaffPrize(RewardItemHelper& widget, const std::string& rewardId) {
  const auto reward = Design().RewardInstancesData.Get(rewardId);
  const auto staff = reward && !reward->itemidarray.empty()
                         ? Design().StaffConfigurationDataMap.Get(reward->itemidarray.front())
                         : nullptr;
  if (!staff) return GameLog::LogErrorFormat("The friend-invite reward {0} names no staff member.", rewardId);

  // Removes the badge of an earlier Init, or a tier that goes from locked to ready would show two.
  widget.staffRewardContainer->DestroyChildren();
  const auto badge = Instantiate<TooltipStaffPresenter>(_staffPresenterPrefab, widget.staffRewardContainer);
  badge->object->scale = Vec3(0.5f);
  widget.rewardIcon->SetActive(false);
  LoadPicture(badge->ImagePresenter, staff->staffcollectioniconname, staff->efficiencyiconabpackage);
  badge->Initialize(SmallBadge(staff->staffrank));
  widget.rewardText->SetTerm(_parentController->StaffRewardLocKey);
}

void FriendInviteRewardsItemEntryLogic::UpdateVisualState() {
  using enum FriendInviteRewardState;
  // Hiding comes first because the call below only shows groups and would leave those of the
  // previous state visible.
  HideAll();
  SetConfigState(_state == CLAIMED          ? _claimedState
                 : _state == READY_TO_CLAIM ? _readyToClaimState
                                            : _lockedState,
                 true, false);
}

void FriendInviteRewardsItemEntryLogic::HideAll() {
  for (const auto* groups : {&_lockedState, &_readyToClaimState, &_claimedState}) SetConfigState(*groups, false, true);
}

void FriendInviteRewardsItemEntryLogic::SetConfigState(const std::vector<CanvasGroupConfig>& items, bool state,
                                                       bool force) {
  for (const CanvasGroupConfig& group : items) {
    // With state true the group is shown whatever it was. With state false and no force, only
    // groups that are already hidden are written.
    if (!group.IsActive() || force || state) group.SetActive(state);
  }
}

void FriendInviteRewardsItemEntryLogic::OnClaimButtonClick() {
  // A refused claim changes nothing here, so the button stays usable for another try.
  if (!SocialUserManager::Instance()->ClaimFriendInviteReward(_friendInviteRewardsData)) return;
  const auto& types = _friendInviteRewardsData->rewardtypes;
  bool hasStaff = false;
  for (size_t i = 0; i < types.size(); ++i) {
    // There may be more types than widgets. With 4 types and 3 widgets the fourth has no
    // animation, but it still counts in the search for staff below.
    if (i < _rewardItemsLogicList.size()) _rewardItemsLogicList[i]->claimReward();
    hasStaff |= Constants::ParseEnum<MissionRewardType>(types[i]) == MissionRewardType::Staff;
  }
  _state = FriendInviteRewardState::CLAIMED;
  UpdateVisualState();
  // The short wait leaves the claim animations a moment on the screen before a recruitment scene
  // may take over.
  if (hasStaff) CallLater(kRevealDelay, [] { MissionManager::Instance()->checkForQueuedRecruitmentScene(true); });
}

void FriendInviteRewardsCanvasLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _loadingCanvas, _entriesLogicList);
  fields.Add("_staffRewardLocKey", StaffRewardLocKey);
}

Routine FriendInviteRewardsCanvasLogic::DisplayFriendInviteRewards() {
  _loadingCanvas->SetActive(true);
  const auto social = SocialUserManager::Instance();
  const auto tiers = Design().FriendInviteRewardsDataMap.Values();
  for (size_t i = 0; i < _entriesLogicList.size(); ++i) {
    const auto entry = _entriesLogicList[i];
    // Surplus entries are hidden: with 5 entries and 3 tiers, entries 3 and 4 go.
    if (i >= tiers.size()) {
      entry->SetActive(false);
    } else if (ProfileManager::Instance()->IsFriendInviteRewardAlreadyClaimed(tiers[i]->friendinviterewardsid)) {
      entry->Init(this, tiers[i], FriendInviteRewardState::CLAIMED);
    } else {
      // Shown as locked at first, so that the tier has its content while the friend list is being
      // fetched.
      entry->Init(this, tiers[i], FriendInviteRewardState::LOCKED);
      // The fetch is not started here. Until something else starts and completes it, this tier
      // stays locked, the later ones are not filled and the loading canvas stays up.
      co_await WaitUntil([social] { return social->FriendListFetchDone; });
      // The limit is inclusive: a tier for 5 friends is ready with 5 playing and stays locked with
      // 4.
      if (social->GetFriendsPlayingAmount() >= tiers[i]->friendsinvitedamount)
        entry->Init(this, tiers[i], FriendInviteRewardState::READY_TO_CLAIM);
    }
  }
  _loadingCanvas->SetActive(false);
}

}  // namespace game
