/*
 * Checks which events the analytics calls send, and in what form. Two local sinks stand at the end
 * of the path, one for attribution and one for measurement, and the tests compare their contents
 * as text. Reading a sink empties it, so each check sees what was sent since the last one. The
 * recorder can also keep events, write them to a file and send them again from there.
 */
#include "engine/storage/storage.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/analytics/analytics_recorder.h"
#include "game/services/services_fixture.h"

namespace game {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using MissionType = AnalyticsManager::MissionTypeIdentifier;

class Analytics : public testing::Test {
 protected:
  // The game's start sends events of its own. Both sinks are emptied here so that a test finds
  // nothing but its own.
  Analytics() {
    StartWithConsent(player);
    Attributed();
    Measured();
  }
  static std::vector<std::string> Attributed() { return Drain(Slot<providers::LocalAttribution>()); }
  static std::vector<std::string> Measured() { return Drain(Slot<providers::LocalAnalytics>()); }

  Journey player;
};

TEST_F(Analytics, LevelsAreNamedAfterTheirMission) {
  // "NONE" counts as no name, so the level is called after the mission's id with an ending for its
  // kind: G1 becomes G1_mission_grind. The claim of M1 has a real name and uses it unchanged.
  AnalyticsManager::GameMissionStarted("G1", "NONE", MissionType::DailyGrind, ObjectiveFamily::Surgeries, "Any");
  AnalyticsManager::GameMissionClaim("M1", "first", GroupType::Main, {}, {}, MissionType::Main, true,
                                     ObjectiveFamily::Staff, "x");
  // The false before the objective family turns the claim into af_levelFailed.
  AnalyticsManager::GameMissionClaim("G1", "NONE", GroupType::Daily, {}, {}, MissionType::DailyGrind, false,
                                     ObjectiveFamily::Staff, "x");
  AnalyticsManager::GamePassiveClaim("P1", "NONE", {}, {});
  // Speed and turns are cut to whole numbers, 7.9 to 7 and 3.9 to 3, while the score keeps its
  // fraction.
  AnalyticsManager::GameSurgeryEnd("S1", "Knee", 2, true, 7.9f, 3.9f, 0.5f, MissionType::Secondary);
  AnalyticsManager::ProgressMissionCompleted("Cash", 0);
  EXPECT_THAT(
      Attributed(),
      ElementsAre(
          R"(LevelStarted {"af_level":"G1_mission_grind","levelId":"Surgeries_Any","difficulty":"secondary"})",
          R"(af_level {"af_level":"first","difficulty":"main"})",
          R"(af_levelFailed {"af_level":"G1_mission_grind","difficulty":"secondary"})",
          R"(af_level {"af_level":"P1_mission","difficulty":"main"})",
          R"(af_level {"af_level":"S1_operation_secondary","levelId":"Knee","difficulty":"2","score":"0.5","speed":"7","turns":"3"})",
          R"(af_level {"af_level":"progressMission_Cash","moves":"0","movesLeft":"0"})"));
}

TEST_F(Analytics, ACompletionSendsTwoProgressionEventsAndKeepsTypes) {
  AnalyticsManager::LevelCompleteEvent({.levelName = "L", .score = -0.5f, .iteration = 0});
  // The measurement sink keeps numbers as JSON numbers, unlike the attribution sink, where they
  // arrive as strings. The first of the two events carries no name or fields.
  EXPECT_THAT(
      Measured(),
      ElementsAre(
          R"(progression {"status":"Complete","name":"","fields":null})",
          R"(progression {"status":"Complete","name":"Level Complete","fields":{"LevelName":"L","score":-0.5,"iteration":0}})"));
}

TEST_F(Analytics, DurationsRoundHalfToEvenAndAnImpossibleOneIsLoggedInstead) {
  player.AllowError("[AnalyticManager] timeElapLoad for tutorialStep_020_B");
  // A half goes to the even neighbour: 2.5 becomes 2 here and 3.5 becomes 4 below. With no earlier
  // step given, "SDK-install" stands in its place.
  AnalyticsManager::GeneralTutorialStepVorlu("010", "A", "", "", TimeSpan::FromSeconds(2.5));
  // 700,000 days are 60,480,000,000 seconds, more than a 32-bit integer can hold. The milestone is
  // still sent, but an error is logged in place of the duration.
  AnalyticsManager::GeneralTutorialStepVorlu("020", "B", "010", "A", TimeSpan::FromDays(700'000));
  AnalyticsManager::GeneralLoadDownloadSteps("Step", TimeSpan::FromSeconds(3.5));
  EXPECT_THAT(
      Attributed(),
      ElementsAre(R"(af_milestoneAchieved {"af_param_1":"tutorialStep_010_A"})",
                  R"(TimeElapLoad {"af_param_1":"2","af_param_2":"tutorialStep_010_A","af_param_3":"SDK-install"})",
                  R"(af_milestoneAchieved {"af_param_1":"tutorialStep_020_B"})",
                  R"(TimeElapLoad {"af_param_1":"4","af_param_2":"Step"})"));
  EXPECT_EQ(player.Logged(LogLevel::Error).size(), 1u);
  EXPECT_FALSE(AnalyticsManager::canCheckForTutorialStepVorlu());
}

TEST_F(Analytics, RecordsSurviveTheFileAndReplayButNeverHoldTheToken) {
  AnalyticsManager::PlayerLevelUp(3);
  // Events are sent while recording is off, but none is kept.
  EXPECT_TRUE(AnalyticsRecorder::AllRecords().empty());
  Attributed();

  AnalyticsRecorder::Recording() = true;
  AnalyticsManager::LevelStartEvent("L", "id", "hard", 0, true, "", {"a", "b"});
  AnalyticsManager::ProgressMissionFailed("Cash", 3, 2);
  AnalyticsManager::MilestoneAchievedEvent("M", "", 1.5f);
  // Taken before the purchase, so it holds what the three replayed calls sent and nothing else.
  const std::vector<std::string> sent = Attributed();
  // The purchase must reach the file with its product but without the token passed as the last
  // argument.
  AnalyticsManager::IAPPurchasedEvent("sku", "t1", "SECRET");
  AnalyticsRecorder::Recording() = false;
  AnalyticsRecorder::SaveRecordsToFile();

  std::ifstream file(Slot<Storage>().DataFolder() / "analytics.log");
  EXPECT_THAT(std::string(std::istreambuf_iterator<char>(file), {}),
              testing::AllOf(HasSubstr("sku"), Not(HasSubstr("SECRET"))));
  // Emptying the memory makes sure that the replay works from what the file gave back.
  AnalyticsRecorder::AllRecords().Clear();
  AnalyticsRecorder::LoadRecordsFromFile();
  Attributed();
  // The kinds stand in the order of the original calls, since the comparison below depends on
  // order.
  for (const char* kind : {"TrackLevelStart", "TrackLevelFailed", "TrackMilestoneAchieved"})
    AnalyticsRecorder::GetRecords(kind).at(0).TriggerStoredEvent();
  EXPECT_EQ(Attributed(), sent);
}

}  // namespace

}  // namespace game
