/*
 * Rewards are handed to the story manager here, and the tests watch the balances, the lock that
 * holds the story back and the action that runs at the end. Most payments arrive a frame or more
 * after the call, so frames are run before a balance is read. A reward that needs a reveal keeps
 * the lock until the player has gone through it.
 */
#include "game/content_data/store/data_manager.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "missions_fixture.h"

namespace game {
namespace {

using Reward = MissionRewardType;

class Rewards : public testing::Test {
 protected:
  // The action counts its runs in the fixture, so a test can tell one run from none or two.
  Action Counted() {
    return {kNoOwner, [this] { ++actions; }};
  }

  Journey player{StartingPoint::TutorialDone};
  int actions = 0;
};

TEST_F(Rewards, TheStoryWaitsForAConsumableButNotForWhatCannotBeAnswered) {
  player.AllowError("not a whole number");
  player.AllowError("wasn't found");
  // Names and amounts are matched by position. An amount of 0, a text that is no number and an
  // unknown member leave nothing to wait for, so the lock is open and the action has run before
  // any frame.
  Story().giveRewards({"ConsumableInsurance", "SoftCurrency", "Staff"}, {"0", "many", "Nobody"}, 0, "Test", "",
                      Counted());
  EXPECT_FALSE(Story().IsRewardProcessingLock());
  EXPECT_EQ(actions, 1);

  Story().giveRewards({"ConsumableEnergyGold", "TrainingCardEntry"}, {"2", "MissionSkillCard"}, 0, "Test", "");
  Story().forceCompleteListMission("MI004");
  Story().giveListMissionReward(Profile().ListMissions.at(0), {});
  // The claim has been made, but the consumable is still on its way, so the next mission appears
  // only after the frames below.
  EXPECT_FALSE(Story().isMissionActive("MI005"));
  player.Frames(2);
  EXPECT_TRUE(Story().isMissionActive("MI005"));
  EXPECT_EQ(player.Amount("EnergyGold"), 2);
  EXPECT_EQ(player.Amount("Skill"), 20);
}

TEST_F(Rewards, APackageCreditsNothingAgainButIsAnnounced) {
  const int gems = player.Amount("HardCurrency");
  // The listener shows that the announcement is still made once while the gems stay the same.
  MissionManager::OnGrantedReward().Add(kNoOwner, [this] { ++actions; });
  Story().giveReward(50, Reward::HardCurrency, {}, "Test", {}, {}, {}, true, true);
  player.Frames(2);
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
  EXPECT_EQ(actions, 1);
}

TEST_F(Rewards, AnOwnedHospitalSkinPaysTheCvsThatItShows) {
  auto& skins = Design().SkinDataDataMap;
  // The row is copied before it is changed, so the original entry is left alone. The unusual 7
  // shows that the payment is read from the row.
  auto skin = std::make_shared<SkinDataEntry>(*skins.begin()->second);
  skin->cvduplicationreward = 7;
  skins.Set(skin->skinid, skin);
  const auto give = [&] {
    Story().giveReward(1, Reward::HospitalSkin, skin->skinid, "Test");
    player.Frames(2);
  };
  give();
  const int cvs = player.Amount("CvCurrency");
  // The first gift adds the skin. The second one finds it owned and pays 7 CVs, and the skin's
  // amount stays 1.
  give();
  EXPECT_EQ(player.Amount("CvCurrency"), cvs + 7);
  EXPECT_EQ(player.Amount(skin->skinid), 1);
}

TEST_F(Rewards, AMemberGivenByTypeArrivesWithoutARevealAndRunsTheAction) {
  Story().giveRewards({"Staff"}, {"Doctor_Noor"}, 0, "Test", "", Counted());
  player.Frames(2);
  EXPECT_TRUE(Profile().hasStaffProfileDataByType("Doctor_Noor"));
  EXPECT_FALSE(Story().GetQueuedRecruitmentSceneModel());
  EXPECT_FALSE(Story().IsRewardProcessingLock());
  EXPECT_EQ(actions, 1);
}

TEST_F(Rewards, ANewMemberAndADuplicateAreRevealedInTurnAndThenTheStoryGoesOn) {
  Story().giveRewards({"Staff", "Staff"}, {"RewardSirona", "RewardAmara"}, 0, "Test", "", Counted());
  player.Wait(0.5f);
  EXPECT_TRUE(Profile().hasStaffProfileDataByType("Surgeon_Sirona"));
  ASSERT_TRUE(Story().checkForQueuedRecruitmentScene(false));
  player.Until("GachaScene");
  ASSERT_TRUE(Story().GetQueuedRecruitmentSceneModel());
  // The reveal on screen belongs to the duplicate.
  EXPECT_TRUE(Story().GetQueuedRecruitmentSceneModel()->isDuplicatedReward);

  // Taps and the back button take turns, for at most 60 rounds of half a second. The lock is
  // checked in each round because it must hold until the action has run.
  for (int taps = 0; taps < 60 && actions == 0; ++taps) {
    EXPECT_TRUE(Story().IsRewardProcessingLock());
    if (taps % 2 == 0) {
      player.Tap(Vec2(640, 360));
    } else {
      player.Back();
    }
    player.Wait(0.5f);
  }
  EXPECT_EQ(actions, 1);
  EXPECT_FALSE(Story().GetQueuedRecruitmentSceneModel());
  EXPECT_FALSE(Story().IsRewardProcessingLock());
}

}  // namespace
}  // namespace game
