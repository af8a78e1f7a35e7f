/*
 * Declares the friend-invite prize panel as three nested widgets: a canvas that holds the tiers,
 * an entry for one tier, and a helper for one prize in it. Control runs downwards from the
 * canvas's Init, and the entry keeps a reference back to the canvas for the shared staff label.
 */
#pragma once

#include "engine/graphics/picture.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class FriendInviteRewardsCanvasLogic;

NAMED_ENUM(FriendInviteRewardState, CLAIMED, READY_TO_CLAIM, LOCKED);

// One prize of a tier.
class RewardItemHelper : public Component {
 public:
  void Describe(Fields& fields) override;
  void showReward(PicturePtr rewardIconImage, const std::string& value);
  void claimReward();

  Ref<Image> rewardIcon;
  Ref<Object> staffRewardContainer;
  Ref<Text> rewardText;
  // Optional: without it the prize is still shown and claimed, only with no animation.
  Ref<Animator> animator;
};

// One tier: the friends that it needs, its prizes and its claim button.
class FriendInviteRewardsItemEntryLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  // The state is decided by the caller and stored, not worked out here. May be called again to
  // move the entry to another state.
  void Init(Ref<FriendInviteRewardsCanvasLogic> controller, RowPtr<FriendInviteRewardsEntry> friendInviteRewardsData,
            FriendInviteRewardState state);
  void UpdateVisualState();
  void HideAll();
  // A group that is showing is hidden only by force.
  static void SetConfigState(const std::vector<CanvasGroupConfig>& items, bool state, bool force);
  void OnClaimButtonClick();

 private:
  void ShowStaffPrize(RewardItemHelper& widget, const std::string& rewardId);

  Ref<Text> _friendsAmountText;
  std::vector<Ref<RewardItemHelper>> _rewardItemsLogicList;
  std::vector<CanvasGroupConfig> _lockedState;
  std::vector<CanvasGroupConfig> _readyToClaimState;
  std::vector<CanvasGroupConfig> _claimedState;
  Template _staffPresenterPrefab;

  FriendInviteRewardState _state = FriendInviteRewardState::LOCKED;
  Ref<FriendInviteRewardsCanvasLogic> _parentController;
  RowPtr<FriendInviteRewardsEntry> _friendInviteRewardsData;
};

// The prizes for having friends who play.
class FriendInviteRewardsCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init() { StartRoutine(DisplayFriendInviteRewards()); }

  // A default that the described field of nearly the same name can replace. Entries read it for
  // the text of a staff prize, where other prizes show their amount.
  std::string StaffRewardLocKey = "InviteFriends/FB_FriendInvite_Staff_Reward_Key";

 private:
  Routine DisplayFriendInviteRewards();

  Ref<Object> _loadingCanvas;
  std::vector<Ref<FriendInviteRewardsItemEntryLogic>> _entriesLogicList;
};

}  // namespace game
