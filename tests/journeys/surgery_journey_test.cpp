#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/actions/operation_blend_deform.h"
#include "game/surgery/actions/operation_blend_stitch.h"
#include "game/surgery/actions/operation_pick_objects_new.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/operation_qte_hud_logic.h"
#include "game/surgery/qte/qte_elements.h"
#include "game/surgery/screens/end_operation_screen_logic.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/recorder.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;
using Tool = OperationToolEntries;

class SurgeryJourney : public testing::Test {
 protected:
  static std::shared_ptr<OperationMainViewModel> ModelOf(std::vector<std::string> parts, int difficulty = 2) {
    const auto model = std::make_shared<OperationMainViewModel>();
    model->operationEntryId = "Practice";
    model->difficulty = difficulty;
    model->requiredOperationsID = parts;
    for (const std::string& part : parts)
      model->requiredOperationsDescriptions.push_back("Operations/" + part + "_Brief");
    return model;
  }
  void Open(std::shared_ptr<OperationMainViewModel> model) {
    Scenes().LoadSceneAsync(SceneIndexEnum::OperationScene, model);
    ReachBrief();
  }
  void ReachBrief() {
    player.WaitFor([] { return Scene() && Scene()->IsInitialized; }, "the brief");
    OperateUntil(
        player, [this] { return player.Top() == "OperationScene" && !player.IsBusy() && player.CanTap("BackButton"); });
  }
  void Begin(const std::string& part) {
    Open(ModelOf({part}));
    StartNextPart(player);
  }

  static Ref<BriefSceneController> Scene() { return FindObjectOfType<BriefSceneController>(); }
  static int Life() { return Scene()->HudLogic->GetRemainingLifePoints(); }
  static float TimeLeft() { return Scene()->HudLogic->getRemainingTime(); }
  static const ProfileSurgeryData& Result() { return *Profile().LastSurgeries.back(); }
  template <class Kind>
  static Ref<Kind> Running() {
    return StageTakesTouches() ? RunningStage()->ActiveActionController()->RunningAction().As<Kind>() : nullptr;
  }
  template <class Kind>
  Ref<Kind> OperateUntilAction() {
    OperateUntil(player, [] { return bool(Running<Kind>()); });
    return Running<Kind>();
  }
  // Mistakes are free for a while after each change of step, and after each other.
  void OutwaitGrace() { player.Wait(3.1f); }

  Journey player{StartingPoint::TutorialDone};
};

// Between them, these missions use every block.
class StorySurgery : public SurgeryJourney, public testing::WithParamInterface<const char*> {};

TEST_P(StorySurgery, CanBeWonWithoutAMistakeAndWithinPar) {
  OpenSurgeryOf(GetParam());
  ReachBrief();
  player.ExpectTidyScreen();
  PlaySurgery(player);
  EXPECT_EQ(Result().missionId, GetParam());
  EXPECT_FALSE(Result().fromGrinding);
  EXPECT_EQ(Result().errors, 0);
  EXPECT_EQ(Result().speed, 1);
}

TEST_P(StorySurgery, ForgivesAnUnsteadyHand) {
  OpenSurgeryOf(GetParam());
  ReachBrief();
  player.unsteadiness = 12;
  PlaySurgery(player);
  EXPECT_LE(Result().errors, 1);
  EXPECT_EQ(Result().speed, 1);
}

INSTANTIATE_TEST_SUITE_P(Missions, StorySurgery,
                         testing::Values("MI005", "MI015", "MI025", "MI026", "MI029", "MI034", "MI040", "MI043",
                                         "MI046", "MI049", "MI050"),
                         [](const auto& test) { return test.param; });

// A newcomer reads each instruction and looks before each move, which takes several times as long as the moves do.
TEST_F(SurgeryJourney, ANewcomerHasTimeToSpareAtFirstAndLittleByTheEnd) {
  struct Case {
    const char* mission;
    float leastLeft, mostLeft;
  };
  for (const Case& each : {Case{"MI000", 0.65f, 1},
                           {"MI005", 0.6f, 1},
                           {"MI026", 0.45f, 0.8f},
                           {"MI029", 0.4f, 0.7f},
                           {"MI034", 0.35f, 0.6f},
                           {"MI040", 0.35f, 0.6f},
                           {"MI043", 0.3f, 0.55f},
                           {"MI046", 0.3f, 0.55f},
                           {"MI049", 0.3f, 0.55f},
                           {"MI050", 0.2f, 0.4f}}) {
    OpenSurgeryOf(each.mission);
    ReachBrief();
    bool wasHeld = false;
    int moves = 0;
    player.afterFrame = [&] {
      const bool isHeld = Slot<Input>().TouchCount() > 0;
      if (isHeld && !wasHeld && StageTakesTouches()) ++moves;
      wasHeld = isHeld;
    };
    OperateUntilScore(player);
    player.afterFrame = nullptr;
    constexpr float kSecondsBeforeEachMove = 2.5f;
    const float left =
        1 - (Result().time + kSecondsBeforeEachMove * static_cast<float>(moves)) / Scene()->operationTime;
    EXPECT_THAT(left, testing::AllOf(testing::Ge(each.leastLeft), testing::Le(each.mostLeft))) << each.mission;
    LeaveScore(player);
    ReachHospital(player);
  }
}

TEST_F(SurgeryJourney, AWonSurgeryMakesItsMissionClaimable) {
  FinishStoryThrough("MI014");
  Profile().PlayerRankAndLevel->Level = 6;
  ReopenHospital(player);
  const auto isClaimable = [] {
    return MissionManager::Instance()->missionStatus.At("MI015")->missionState == MissionStates::CompletedWaitPrize;
  };
  player.Wait(4);
  EXPECT_FALSE(isClaimable());
  OpenSurgeryOf("MI015");
  PlaySurgery(player);
  player.WaitFor(isClaimable, "the mission's completion");
}

TEST_F(SurgeryJourney, LifeAndTimeCarryOverThreePartsAndTheUnlockFollowsTheScore) {
  providers::LocalBackend::Current().SetBalance("Hypothermy", 1);
  ReopenHospital(player);
  const auto model = ModelOf({"OP08", "OP03", "OP06"});
  model->unlockedContentType = {"Department"};
  model->unlockedRewardsImgPath = {"rooms/ward"};
  model->unlockedRewardsImgBundles = {"None"};
  model->unlockedRewardsDescLocKey = {"Operations/Unlock_Ward"};
  Open(model);
  const int fullLife = Life();
  const int reputation = ReputationHandler::GetReputationCollected();

  player.Tap("HypothermiaSwitch");
  StartNextPart(player);
  EXPECT_EQ(Life(), fullLife + 2);
  EXPECT_EQ(player.Amount("Hypothermy"), 0);
  SelectTool(player, Tool::LASER);
  OperateUntil(player, [this] { return player.CanTap("Part2"); });
  const float timeBetweenParts = TimeLeft();
  player.Wait(2);
  player.ExpectTidyScreen();
  EXPECT_FALSE(player.CanTap("Part1"));
  EXPECT_EQ(TimeLeft(), timeBetweenParts);
  StartNextPart(player);
  EXPECT_EQ(Life(), fullLife + 1);

  OperateUntilScore(player);
  player.Wait(4);
  player.ExpectTidyScreen();
  EXPECT_EQ(Result().errors, 1);
  EXPECT_GT(Result().reputationFinal, 0);
  EXPECT_EQ(ReputationHandler::GetReputationCollected(), reputation + Result().reputationFinal);
  player.Tap("ScoreContinue");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("New room"));
  LeaveScore(player);
}

TEST_F(SurgeryJourney, AQuickTimeEventCostsLifeButNoTimeEvenIfPaused) {
  Begin("OP04");
  const int fullLife = Life();
  OperateUntil(player, [] { return RunningStage()->IsOnQte; });
  const float time = TimeLeft();
  player.Tap("PauseButton");
  player.Wait(5);
  player.Tap("ResumeButton");

  const auto shrinking = [] {
    return FindObjectOfType<QteButton>() && FindObjectOfType<QteButton>()->State == QteButtonStates::ReduceCircle;
  };
  OperateUntil(player, [&] { return shrinking() && player.CanTap("QteTap"); });
  player.Tap("QteTap");
  player.Wait(0.3f);
  EXPECT_TRUE(player.Sees("Too early"));
  EXPECT_EQ(Scene()->QteHud->GetRemainingLifePoints(), fullLife - 1);

  OperateUntil(player, [] {
    return FindObjectOfType<QteSlider>() && FindObjectOfType<QteSlider>()->State == QteSliderStates::SlideTime;
  });
  const auto slide = FindObjectOfType<QteSlider>();
  player.Tap(CentreOf(slide->slider->object));
  EXPECT_EQ(slide->State, QteSliderStates::SlideTime) << "A tap on the track is no slide";

  OperateUntil(player, StageTakesTouches);
  EXPECT_EQ(Life(), fullLife - 1);
  EXPECT_NEAR(TimeLeft(), time, 0.2);
}

TEST_F(SurgeryJourney, APauseAfterTheLastStepLeavesTheClockStopped) {
  for (const char* part : {"OP02", "OP08"}) {
    Begin(part);
    OperateUntil(player, [] { return RunningStage()->isEndStep(); });
    const float time = TimeLeft();
    player.Back();
    player.Wait(3);
    player.Tap("ResumeButton");
    OperateUntilScore(player);
    EXPECT_EQ(Result().timeLeft, time) << part;
    LeaveScore(player);
    ReachHospital(player);
  }
}

TEST_F(SurgeryJourney, TheLastLifeLostDuringAnAlertEndsItsQuickTimeEvent) {
  Begin("OP04");
  OperateUntil(player, [] { return RunningStage()->IsOnQte; });
  const Ref<SurgeryController> part = Scene()->operationController;
  for (int i = 0; Life() > 0 && i < 10; ++i) {
    player.Tap(i % 2 ? "Tool_LASER" : "Tool_SUCTION");
    player.Wait(0.16f);
  }
  EXPECT_FALSE(player.Sees("Emergency!"));
  player.WaitFor([&] { return part->IsPlayingQte || player.Sees("Surgery failed"); }, "the score");
  EXPECT_FALSE(part->IsPlayingQte);
}

TEST_F(SurgeryJourney, ThePauseMenuOpensTheSurgerysOwnPages) {
  Profile().SaveTutorialSeenData("Surgery");
  Begin("OP01");
  player.Back();
  const float time = TimeLeft();
  player.Tap("HowToPlayButton");
  player.Until("TutorialScene", 5);
  EXPECT_TRUE(player.Sees(Translate(Design().TutorialDataMap.At(TutorialId::Surgery)->tutorialtitlekey)));
  player.Back();
  player.Until("OperationScene");
  EXPECT_EQ(TimeLeft(), time);
  OperateUntilScore(player);
  EXPECT_FALSE(Result().failed);
}

TEST_F(SurgeryJourney, OnlyTheNewestWaitingMessageIsShown) {
  Begin("OP01");
  player.Wait(2);
  Scene()->HudLogic->showMessage("ACTION_CUT");
  player.Wait(0.8f);
  Scene()->HudLogic->showMessage("ACTION_DRAIN");
  player.Frames();
  Scene()->HudLogic->showMessage("ACTION_DONE");
  EXPECT_TRUE(player.Sees("dotted line"));
  player.Wait(2);
  EXPECT_TRUE(player.Sees("Lovely work"));
  player.Wait(3);
  EXPECT_FALSE(player.Sees("Lovely work") || player.Sees("suction")) << "It has had its time, and nothing waits";
}

TEST_F(SurgeryJourney, APullToTheTipOfItsArrowIsFarEnough) {
  constexpr float kTip = 85;
  for (const char* part : {"OP07", "OP12", "OP18"}) {
    Begin(part);
    const auto deform = OperateUntilAction<OperationBlendDeform>();
    const auto& handle = deform->deformDefinitions[0];
    const Vec2 from = player.PointOf(handle.startPoint), path = player.PointOf(handle.targetPoint) - from;
    SelectTool(player, Tool::FORCEPS);
    player.Drag({from, from + glm::normalize(path) * kTip}, 0.4f);
    player.Wait(0.5f);
    EXPECT_TRUE(deform->IsHandleComplete(0)) << part;
    player.Restart();
    ReachHospital(player);
  }
}

TEST_F(SurgeryJourney, CarelessGesturesCostLife) {
  Begin("OP07");
  const int fullLife = Life();
  const Ref<Object> lip = OperateUntilAction<OperationBlendDeform>()->deformDefinitions[0].startPoint;
  player.Resize("2560x1080");
  const Vec2 handle = player.PointOf(lip);
  SelectTool(player, Tool::FORCEPS);
  OutwaitGrace();
  player.Drag({handle, handle + Vec2(0, 30)}, 0.2f);
  EXPECT_EQ(Life(), fullLife);
  player.Drag({handle, handle + Vec2(0, 120)}, 0.2f);
  EXPECT_EQ(Life(), fullLife - 1) << "Pulled well the wrong way";

  const Vec2 middle = player.PointOf(OperateUntilAction<OperationBlendStitch>()->myMeshFilter->object);
  SelectTool(player, Tool::NEEDLE_THREAD);
  const std::vector<Vec2> alongTheWound{middle + Vec2(-100, -20), middle + Vec2(100, 20)};
  OutwaitGrace();
  for (int i = 0; i < 2; ++i) {
    player.Drag(alongTheWound, 0.2f);
    player.Frames(3);
  }
  EXPECT_EQ(Life(), fullLife - 2) << "The second comes within the cooldown";
  OutwaitGrace();
  player.Drag({middle + Vec2(0, 20), middle + Vec2(0, 70)}, 0.2f);
  player.Frames(3);
  EXPECT_EQ(Life(), fullLife - 3) << "It does not cross the wound";
}

TEST_F(SurgeryJourney, APieceSpringsBackUnlessPulledFreeAndCannotBeLostOffScreen) {
  Begin("OP08");
  const auto& toy = OperateUntilAction<OperationPickObjectsNew>()->Pieces()[0];
  const Vec2 home = player.PointOf(toy.object);
  SelectTool(player, Tool::FORCEPS);
  player.Drag({home, home + Vec2(30, 0)}, 0.2f);
  player.Wait(1.5f);
  EXPECT_NEAR(player.PointOf(toy.object).x, home.x, 1);

  player.Drag({home, {home.x, Screen::Size().y - 1}}, 0.3f);
  EXPECT_TRUE(toy.dragBreakFromBody);
  EXPECT_FALSE(toy.onTarget);
  EXPECT_LE(player.PointOf(toy.object).y, Screen::Size().y + 0.1f);
}

TEST_F(SurgeryJourney, FreePlayStepsThroughTheDifficultiesThatExist) {
  player.Tap("HudSurgery");
  player.Wait(0.5f);
  player.Back();
  EXPECT_FALSE(player.CanTap("CategoryStitch"));
  player.Tap("HudSurgery");
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  EXPECT_FALSE(player.CanTap("CategoryBrain"));
  Profile().GrindSurgeryDifficultyLevel = 2;
  player.Tap("CategoryObjectRemoval");
  ReachBrief();
  EXPECT_EQ(Scene()->GetOperationEntryId(), "FREE_OBJECTREMOVAL_3");
  OperateUntilScore(player);
  EXPECT_TRUE(Result().fromGrinding);

  const auto played = Scene();
  player.Tap("PlayAgainButton");
  player.WaitFor([&] { return !played; }, "the next patient");
  ReachBrief();
  EXPECT_EQ(Scene()->GetOperationEntryId(), "FREE_OBJECTREMOVAL_4");
  EXPECT_EQ(Profile().GrindSurgeryDifficultyLevel, 9);
}

TEST_F(SurgeryJourney, WrongToolsLoseTheSurgeryAndTheLossIsSaved) {
  const int reputation = ReputationHandler::GetReputationCollected();
  Begin("OP01");
  Recorder recorder;
  player.afterFrame = [&] { recorder.Listen(); };
  for (int i = 0; Life() > 0 && i < 10; ++i) SelectTool(player, i % 2 ? Tool::LASER : Tool::SUCTION);
  player.WaitFor([this] { return player.Sees("Surgery failed"); }, "the score");
  player.Frames(5);
  EXPECT_TRUE(recorder.Heard("surgery_failed"));
  EXPECT_FALSE(recorder.Heard("SurgeryCompleted")) << "a fanfare";
  player.afterFrame = nullptr;
  player.KillAndRestart();
  ReachHospital(player);
  EXPECT_TRUE(Result().failed);
  EXPECT_EQ(Result().finalScore, 0);
  EXPECT_EQ(Profile().SurgeriesStatistics.At(OperationTypes::Stitch)->failed, 1);
  EXPECT_EQ(ReputationHandler::GetReputationCollected(), reputation);
}

TEST_F(SurgeryJourney, RunningOutOfTimeLosesAllRemainingParts) {
  auto& operations = Design().OperationsMainDataMap;
  const auto hurried = std::make_shared<OperationsMainDataEntry>(*operations.Get("OP01"));
  hurried->time = 2;
  operations.Set("OP01", hurried);
  Open(ModelOf({"OP01", "OP01"}));
  StartNextPart(player);
  player.WaitFor([this] { return player.Sees("Surgery failed"); }, "the score");
  EXPECT_EQ(Result().timeLeft, 0);
}

TEST_F(SurgeryJourney, AnEndScreenCanLoadAnOperationsPicture) {
  Open(ModelOf({"OP01"}));
  const auto screen = FindObjectOfType<EndOperationScreenLogic>();
  const auto image = screen->GetComponentInChildren<Image>(Search::IncludeInactive);
  screen->StartRoutine(
      screen->SetOpImage(Scene()->GetComponent<AssetLoaderAsyncOperation>(), image, "theatre/op_cut", "None"));
  player.Frames(5);
  EXPECT_EQ(image->GetPicture(), FindObject("picture2")->GetComponent<Image>()->GetPicture());
}

TEST_F(SurgeryJourney, LeavingFromThePauseMenuCountsAsALoss) {
  Begin("OP01");
  player.Back();
  const float time = TimeLeft();
  player.Tap("ExitButton");
  player.Tap("DeclineButton");
  player.Wait(1);
  EXPECT_EQ(TimeLeft(), time);
  player.Tap("ExitButton");
  player.Tap("AcceptButton");
  player.WaitFor([this] { return player.Sees("Surgery failed"); }, "the score");
  EXPECT_TRUE(Result().failed);
  LeaveScore(player);
}

TEST_F(SurgeryJourney, ALimitedPackageBoughtOverTheBriefIsStartedOnceAndGranted) {
  Open(ModelOf({"OP01"}));
  Nexaro::Instance()->IAPValidationCallbacks.OnIAPRequestPurchase("curavale.specialist", "Splash");
  player.Tap("PurchaseAccept");
  player.Until("PurchaseRewardPopUp");
  EXPECT_THAT(player.PopUps(), testing::SizeIs(1));
  EXPECT_TRUE(Profile().GetStaffProfileDataByType("Plastic_Surgeon_Lucian"));
}

TEST_F(SurgeryJourney, MinimisingAndALostConnectionStopTheClock) {
  Begin("OP01");
  const auto expectPaused = [this] {
    const float time = TimeLeft();
    player.Wait(2);
    EXPECT_TRUE(Scene()->IsPaused);
    EXPECT_EQ(TimeLeft(), time);
  };
  Slot<World>().SetPaused(true);
  Slot<World>().SetPaused(false);
  expectPaused();
  player.Tap("ResumeButton");

  TimeManager::Instance()->onConnectionErrorMessageShown();
  expectPaused();
}

TEST_F(SurgeryJourney, TheSurgeryStoreSellsACampaignAndASkippedScoreStillAddsUp) {
  Open(ModelOf({"OP01"}));
  player.Tap("StoreButton");
  player.Tap("Offer_Campaign");
  player.Tap("ConfirmPurchase");
  player.Until("StoreRewardPopUpScene");
  player.Back();
  player.Until("StoreScene");
  player.Tap("BackButton");
  player.Until("OperationScene");
  OperateUntil(player, [this] { return player.Sees("Surgery successful"); });
  player.Back();
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("Campaign bonus"));
  EXPECT_TRUE(player.Sees(FormatNumber(Result().initialScore, "#,##0")));
}

TEST_F(SurgeryJourney, ItsStoreGivesNoLessonAboutTheHospitalsShelves) {
  FinishStoryThrough("MI007");
  ReopenHospital(player);
  Profile().PlayerRankAndLevel->Level = 12;
  Design().DepartmentPrerequisitesDataMap.Set("EMERGENCY_ROOM_INSTANCE_01",
                                              std::make_shared<DepartmentPrerequisitesEntry>());
  for (const VodOdoID step : {VodOdoID::RecruitmentVodOdo, VodOdoID::DepartmentContentUnlocker}) {
    Profile().RemoveVodOdoSeenData(step);
    ASSERT_TRUE(VodOdoManager::Instance()->CanExecuteVodOdo(step)) << EnumName(step);
  }
  Open(ModelOf({"OP01"}));
  player.Tap("StoreButton");
  player.Until("StoreScene");
  player.Wait(1);
  EXPECT_EQ(player.Top(), "StoreScene");
}

TEST_F(SurgeryJourney, ASurgeryThatCannotBeBuiltCanStillBeLeft) {
  player.AllowError("Couldn't load difficulty data");
  player.AllowError("There is no free-play surgery");
  Design().OperationsGrindingDataMap.Clear();
  for (const int difficulty : {0, 1}) {
    Open(ModelOf({}, difficulty));
    const auto scene = Scene();
    player.Tap("BackButton");
    player.WaitFor([&] { return !scene; }, "the way out");
    SitThroughAdvert(player);
    ReachHospital(player);
  }
  EXPECT_EQ(Profile().GrindSurgeryDifficultyLevel, 0);
}

TEST_F(SurgeryJourney, RandomInputIsSafeInEveryToolAction) {
  const auto rich = std::make_shared<DifficultyDataEntry>(*DataManager::Instance()->DifficultyDataMap.Get(2));
  rich->startlifepoints = 99;
  Design().DifficultyDataMap.Set(2, rich);
  Open(ModelOf({"OP07", "OP08", "OP09"}));
  Random random(7);
  Ref<OperationActionBase> teased;
  OperateUntil(player, [&] {
    if (const auto action = Running<OperationActionBase>(); action && action != teased) {
      teased = action;
      for (int i = 0; i < 8; ++i) {
        if (const auto& needed = RunningStage()->CurrentNeededTool; !needed.empty()) SelectTool(player, needed[0]);
        const auto anywhere = [&] { return Vec2{random.Range(-50.0f, 1330.0f), random.Range(-50.0f, 770.0f)}; };
        player.Drag({{random.Range(400.0f, 880.0f), 380}, anywhere(), anywhere()}, 0.15f);
      }
    }
    return Scene()->inEndScreens() && player.CanTap("ScoreContinue");
  });
  EXPECT_FALSE(Result().failed);
}

}  // namespace
}  // namespace game
