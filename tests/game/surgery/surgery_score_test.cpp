#include "game/surgery/flow/surgery_score.h"

namespace game {
namespace {

class SurgeryScoreTest : public testing::Test {
 protected:
  ProfileSurgeryData Scored(float time, int errors, bool failed = false) const {
    ProfileSurgeryData record{
        .failed = failed, .time = time, .timeLeft = 45.7f, .finishLifePoints = 3, .errors = errors};
    score.Fill(record);
    return record;
  }

  Slots slots;
  SurgeryScore score{.operationTime = 150,
                     .parTime = 50,
                     .difficultyLevel = 2,
                     .surgeryActions = 10,
                     .partEfficiencies = {1, 0.5f},
                     .lifeMultiplier = 100,
                     .timeMultiplier = 10,
                     .mistakeMultiplier = 10,
                     .reputationMultiplier = 0.1f};
};

TEST_F(SurgeryScoreTest, LifeAndTimeLessMistakesBecomeReputation) {
  const ProfileSurgeryData record = Scored(40, 2);
  EXPECT_EQ(record.initialScore, 730);
  EXPECT_EQ(record.finalScore, 1460);
  EXPECT_EQ(record.reputationFinal, 146);
  EXPECT_FLOAT_EQ(record.accuracy, 0.8f);
  EXPECT_FLOAT_EQ(record.efficiency, 0.75f);

  EXPECT_EQ(Scored(40, 500).finalScore, 0);
  score.campaignFactor = 1.5f;
  EXPECT_EQ(Scored(40, 2).reputationFinal, 219);
}

TEST_F(SurgeryScoreTest, SpeedFallsInFifthsOfTheMarginOverPar) {
  for (const auto& [time, speed] : {std::pair{50.0f, 1.0f}, {51, 0.8f}, {80, 0.6f}, {140, 0}}) {
    EXPECT_NEAR(Scored(time, 0).speed, speed, 1e-6) << time;
  }
}

TEST_F(SurgeryScoreTest, ALostSurgeryEarnsNothing) {
  score.campaignFactor = 2;
  const ProfileSurgeryData record = Scored(40, 2, true);
  EXPECT_EQ(record.finalScore, 0);
  EXPECT_EQ(record.reputationFinal, 0);
  EXPECT_EQ(record.speed + record.accuracy + record.efficiency, 0);
}

}  // namespace
}  // namespace game
