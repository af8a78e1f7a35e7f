// The whole game, by input alone.

#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "support/director.h"
#include "support/journey.h"

namespace game {
namespace {

using namespace testing_support;

constexpr double kLongestWait = 10 * 60;

TEST(CampaignJourney, ANewPlayerFinishesTheStoryOnWhatItPays) {
  Journey player;
  Director director(player);
  const auto comeBackLater = [&] {
    player.Restart(30);
    director.screens.GoHome();
  };
  AnswerFirstQuestions(player);
  director.PlayThrough("MI014");
  comeBackLater();
  director.PlayThrough("MI025");
  comeBackLater();
  director.PlayThrough("MI029");
  director.FaceDisaster("D001");
  director.PlayThrough("MI039");
  comeBackLater();
  director.PlayThrough("MI050");
  std::cout << director.Report();

  EXPECT_TRUE(MissionManager::Instance()->hasReachedSeasonEpisodeContentEnd("MAIN_HOSPITAL"));
  EXPECT_GE(Profile().PlayerRankAndLevel->Level, 15);
  EXPECT_THAT(director.screens.flaws, testing::IsEmpty());
  EXPECT_EQ(director.screens.nurseryLevels, 10) << "one good play finishes a level";
  for (const Director::Entry& entry : director.ledger) {
    EXPECT_FALSE(entry.secondsWaited.contains("cash")) << entry.mission;
    EXPECT_LE(entry.SecondsWaited(), kLongestWait) << entry.mission;
  }
}

}  // namespace
}  // namespace game
