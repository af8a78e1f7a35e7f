#include "engine/base/random.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/time_management/boosters/booster_popups.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/character/character_widgets.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/time_management_scene_controller.h"
#include "game/time_management/pop_ups/level_complete_popup.h"
#include "game/time_management/pop_ups/recipe_popup.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/requests/ui_request.h"
#include "game/time_management/stations/furniture.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/level_commands.h"
#include "game/time_management/tutorial/time_management_tutorial_manager.h"
#include "game/time_management/widgets/level_widgets.h"
#include "game/time_management/widgets/progress.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/nurse.h"

namespace {

using namespace game;
using namespace game::nursery;
using namespace testing_support;
using enum StationNames;

class NurseryJourney : public testing::Test {
 protected:
  static TimeManagementSceneController& Level() { return *TimeManagementSceneController::Current(); }
  static CharacterManager& Nurse() { return *Level().characterManager; }
  static TimeManagementConfig& Config() { return *InitializationManager::Instance()->VorluConfig->timeManagementData; }

  static Ref<Station> StationOf(StationNames name) {
    return *std::ranges::find_if(Level().stations,
                                 [name](const auto& station) { return station->stationName == name; });
  }

  static Ref<Incubator> BusyCot() {
    const auto& cots = Level().tmRequests->incubators;
    const auto found =
        std::ranges::find_if(cots, [](const auto& cot) { return cot->IsBusy() && cot->requestFieldAvaiable(); });
    return found == cots.end() ? nullptr : *found;
  }

  // Opens a level whose tutorial is done, and waits for its first baby.
  void Replay(const std::string& id) {
    Profile().IncreaseLevelCompleteCounter(id);
    OpenNurseryLevel(player, id);
    WaitForBaby();
  }

  void WaitForBaby() {
    player.WaitFor([] { return bool(BusyCot()); }, "a baby");
  }

  void PlayUntil(const std::function<bool()>& condition) {
    for (int turn = 0; !condition(); ++turn) {
      ASSERT_LT(turn, 600);
      TakeNurseryTurn(player);
    }
  }

  Vec2 PointOf(const Ref<Station>& station) {
    return player.PointOf(station->object, station->object->LocalToWorld({0, 0.6f, 0}));
  }

  void Visit(const std::vector<StationNames>& names) {
    for (const StationNames name : names) player.Tap(PointOf(StationOf(name)));
    player.WaitFor([] { return !Nurse().HasVisits(); }, "the nurse to finish");
  }

  void Swipe(const Ref<Station>& station) {
    player.Press(PointOf(station) - Vec2(20, 0));
    player.MoveTo(PointOf(station) + Vec2(20, 0));
    player.Release();
  }

  // Waits for a pop-up to unfold, checks it, and taps.
  void TapInPanel(std::string_view button) {
    player.WaitFor([&] { return player.CanTap(button); }, button);
    player.Wait(0.7f);
    player.ExpectTidyScreen();
    player.Tap(button);
    player.Wait(0.7f);
  }

  void SetGems(int amount) {
    GameData::Currencies()->Item(CurrencyTypes::HardCurrency)->ForceBalance(amount, "Gift", "Test");
    player.Frames(3);
  }

  Journey player{StartingPoint::TutorialDone};
};

class NurseryLevel : public NurseryJourney, public testing::WithParamInterface<int> {};

TEST_P(NurseryLevel, OneGoodPlayReachesTheGoal) {
  const std::string id = fmt::format("mission_{}", GetParam());
  OpenNurseryLevel(player, id);
  PlayNurseryToResults(player);
  const int goal = Design().MissionDataMap.At(id)->objectiveamount;
  EXPECT_EQ(Level().score.succeedRequests, Level().score.totalRequests);
  EXPECT_TRUE(player.Sees(fmt::format("{0}/{0}", goal)));
  EXPECT_EQ(Profile().GetTimeManagementScore(id), Level().score.finalScore());
  player.ExpectTidyScreen();
  PlayNursery(player);
  ReachHospital(player);
}
INSTANTIATE_TEST_SUITE_P(Story, NurseryLevel, testing::Range(1, 11));

TEST_F(NurseryJourney, OneGoodPlayReachesTheGoalOfTheEventLevel) {
  Config().missionData = Config().eventMissionData;
  OpenNurseryLevel(player, "mission_1");  // Unknown now, so the last level is played.
  PlayNurseryToResults(player);
  EXPECT_GE(Level().score.finalScore(), Config().missionData.back()->objectiveAmount);
}

TEST_F(NurseryJourney, VisitsQueueInOrderAndASwipeCancelsOne) {
  Replay("mission_4");
  EXPECT_TRUE(Level().tutorialManager->isTutorialFinished);
  const std::vector names{TRASH_CAN, STORAGE, WASHER, BABY_POWDER, NAPPIES_BOX};
  for (const StationNames name : names) player.Tap(PointOf(StationOf(name)));
  player.Tap(PointOf(StationOf(CLOTHER_RACK)));
  EXPECT_FALSE(StationOf(CLOTHER_RACK)->checkmark->IsActiveSelf());
  for (int place = 0; place < 5; ++place)
    EXPECT_EQ(StationOf(names[place])->checkmark->currentSize, 1 - 0.125f * place);
  Swipe(StationOf(WASHER));
  EXPECT_EQ(Nurse().QueuedInteractions(), 3);

  // Neither a pause nor a swipe during the use loses the last visit.
  player.Back();
  TapInPanel("Resume");
  player.WaitFor([] { return Nurse().QueuedInteractions() == 0 && Nurse().isBusy; }, "the last visit");
  Swipe(StationOf(NAPPIES_BOX));
  Visit({});
  EXPECT_EQ(Nurse().equippedResource(), Resource::NAPPIES);
  Visit({STORAGE, CLOTHER_RACK});
  Visit({STORAGE});
  EXPECT_EQ(Nurse().equippedResource(), Resource::NAPPIES);
  EXPECT_EQ(StationOf(STORAGE)->AvailableResource(), Resource::ONESIE);
}

TEST_F(NurseryJourney, ForgottenWashingBurnsAndAForgottenBabyCries) {
  Replay("mission_1");
  const Ref<Incubator> cot = BusyCot();
  Visit({CLOTHER_RACK, WASHER});
  player.Wait(16.5f);
  EXPECT_EQ(StationOf(WASHER)->AvailableResource(), Resource::CLEAN_ONESIE);
  player.Wait(2);
  Visit({WASHER});
  EXPECT_EQ(Nurse().equippedResource(), Resource::BURNED_RESOURCE);
  Visit({TRASH_CAN});
  EXPECT_EQ(Nurse().equippedResource(), Resource::NONE);
  player.WaitFor([&] { return !cot->IsBusy(); }, "the request to expire", 90);
  EXPECT_EQ(cot->uiElement->activeStep, UIRequest::Mood::Sad);
  EXPECT_EQ(Level().score.failedRequests(), 1);
}

TEST_F(NurseryJourney, ARecipeCardStopsTheClockAndLeavingScoresNothing) {
  Replay("mission_1");
  const Ref<Incubator> cot = BusyCot();
  player.Press(player.PointOf(cot->uiElement->GetUIAction(*cot->request->actions[0])->object));
  player.Wait(0.6f);
  player.Release();
  const float time = Level().gameTimer->gameTime();
  player.Wait(1);
  EXPECT_TRUE(player.Sees("How to make a soft onesie"));
  EXPECT_EQ(Level().gameTimer->gameTime(), time);
  EXPECT_EQ(FindObjectOfType<UITimer>()->GetComponentInChildren<Text>()->GetText(),
            MinutesAndSeconds(FloorToInt(time)));
  TapInPanel("CloseRecipe");
  PlayUntil([] { return Level().score.requestsScore > 0; });
  player.Tap("Pause");
  player.Tap("LeaveShift");
  ReachHospital(player);
  EXPECT_EQ(Profile().GetTimeManagementScore("mission_1"), 0);
}

TEST_F(NurseryJourney, ATapOnAWishServesItsBaby) {
  Replay("mission_2");
  const Ref<Incubator> cot = BusyCot();
  player.Tap(player.PointOf(cot->uiElement->GetUIAction(*cot->request->actions[0])->object));
  EXPECT_TRUE(cot->checkmark->IsActiveSelf());
}

TEST_F(NurseryJourney, PausingMinimisingAndResizingCostNothingInALessonOrAfterIt) {
  const std::array windows{"1920x1200", "2560x1080", "960x1080", "1280x720"};
  for (const char* id : {"mission_1", "mission_7"}) {
    OpenNurseryLevel(player, id);
    for (size_t turn = 0; !Level().isLevelFinished; ++turn) {
      ASSERT_LT(turn, 2000) << id;
      TakeNurseryTurn(player);
      if (turn % 7 != 0 || Level().isLevelFinished) continue;
      const float time = Level().gameTimer->gameTime();
      player.Minimise(600);
      player.Wait(0.15f);
      if (Level().isLevelFinished) continue;  // The last baby may be on its way home.
      if (!player.CanTap("Resume")) player.Back();
      player.Resize(windows[turn % windows.size()]);
      player.Wait(3);
      player.Tap("Resume");
      ASSERT_NEAR(Level().gameTimer->gameTime(), time, 0.7) << id << ", turn " << turn;
    }
    EXPECT_EQ(Level().score.succeedRequests, Level().score.totalRequests) << id;
    PlayNursery(player);
    ReachHospital(player);
  }
}

TEST_F(NurseryJourney, TheFirstBuyoffIsFreeAndTheNextOnesCostMore) {
  SetGems(12);
  OpenNurseryLevel(player, "mission_3");
  PlayUntil([] { return Level().tutorialManager->isTutorialFinished; });
  EXPECT_EQ(Level().score.succeedRequests, 4);
  EXPECT_EQ(player.Amount("HardCurrency"), 12);

  WaitForBaby();
  player.Tap("Buyoff");
  player.Wait(0.4f);
  player.WaitFor([] { return !Level().isPaused; }, "the buy-off to end");
  EXPECT_EQ(Level().tmBuyoff->rushesUsed, 1);
  EXPECT_EQ(player.Amount("HardCurrency"), 7);

  WaitForBaby();
  player.Tap("Buyoff");
  TapInPanel("BuyGems");
  player.Tap("PurchaseAccept");
  player.Wait(2);
  EXPECT_EQ(player.Amount("HardCurrency"), 107);
  EXPECT_TRUE(player.Sees("107"));

  EXPECT_FALSE(TMBuyoff::IsDirectScene());
  Level().tmBuyoff->UpdateDirectScenePrice();
  EXPECT_EQ(Level().tmBuyoff->GetComponentInChildren<Text>()->GetText(), "100") << "Its price without a backend";
}

TEST_F(NurseryJourney, ABuyoffAnsweredAfterTheLastBabyLeftMakesTheNextOneFree) {
  SetGems(12);
  Replay("mission_4");
  Level().tmBuyoff->OnBuyoff();
  BusyCot()->RushFinishAllActions();
  player.Wait(0.5f);
  EXPECT_EQ(Level().tmBuyoff->rushesUsed, 1);
  WaitForBaby();
  player.Tap("Buyoff");
  player.WaitFor([] { return Level().score.succeedRequests > 1; }, "the free buy-off");
  EXPECT_EQ(player.Amount("HardCurrency"), 7);
}

TEST_F(NurseryJourney, ABabyWhoLeavesDuringALessonDoesNotHoldTheLevel) {
  OpenNurseryLevel(player, "mission_1");
  PlayUntil([] { return Nurse().HasVisits() && Nurse().equippedResource() == Resource::POWDERED_ONESIE; });
  BusyCot()->request->UpdateTimePassed(1000);
  PlayNurseryToResults(player);
  EXPECT_EQ(Level().score.failedRequests(), 1);
  EXPECT_EQ(Level().score.succeedRequests, Level().score.totalRequests - 1);
}

TEST_F(NurseryJourney, ARefusedBuyoffCanBeTriedAgain) {
  Replay("mission_4");
  providers::LocalBackend::Current().SetBalance("HardCurrency", 0);
  Level().tmBuyoff->OnBuyoff();  // In the same frame, before the game has heard of the loss.
  player.AllowError("Not enough balance");
  player.Tap("DeclineButton");
  EXPECT_EQ(Level().tmBuyoff->rushesUsed, 0);
  SetGems(5);
  player.Tap("Resume");  // A pop-up from outside leaves the level paused.
  player.Tap("Buyoff");
  player.Wait(1);
  EXPECT_EQ(Level().tmBuyoff->rushesUsed, 1);
}

TEST_F(NurseryJourney, BoostersAreBoughtSpentAndWork) {
  for (const char* id : {"mission_7", "mission_8", "mission_9"}) Profile().AddTimeManagementScore(id, 1);
  Profile().IncreaseLevelCompleteCounter("mission_6");
  SetGems(18);
  OpenNurseryLevel(player, "mission_6");
  TapInPanel("About");
  TapInPanel("TurnBack");
  TapInPanel("GetMore");
  TapInPanel("Booster_Throw_Pack/BuyBooster");
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("Not enough gems"));
  TapInPanel("CloseButton");
  TapInPanel("CloseButton");
  for (int booster = 0; booster < 3; ++booster) {
    TapInPanel("GetMore");
    TapInPanel("BuyBooster");
    TapInPanel("UseBooster");
  }
  EXPECT_EQ(player.Amount("HardCurrency"), 0);
  EXPECT_EQ(player.Amount("Booster_Drop"), 1);
  TapInPanel("StartShift");
  WaitForBaby();
  for (const char* item : {"Booster_Throw", "Booster_Drop", "Booster_Cool"}) EXPECT_EQ(player.Amount(item), 0) << item;

  Visit({CLOTHER_RACK});
  const Vec3 place = Nurse().object->position;
  Visit({WASHER});
  EXPECT_EQ(Nurse().object->position, place);
  player.Wait(20);
  EXPECT_EQ(StationOf(WASHER)->AvailableResource(), Resource::CLEAN_ONESIE);

  const auto drop = StationOf(ACTION_DROP_BOOSTER).As<ActionDropMachine>();
  PlayUntil([] { return Level().score.finishedRequests == 3; });
  EXPECT_EQ(drop->DroppedResource(), Resource::NONE);
  player.Wait(3.5f);
  const Resource dropped = drop->DroppedResource();
  Visit({TRASH_CAN, ACTION_DROP_BOOSTER});
  EXPECT_NE(dropped, Resource::NONE);
  EXPECT_EQ(Nurse().equippedResource(), dropped);
}

TEST_F(NurseryJourney, TimeRunningOutDuringATutorialEndsTheLevelOnce) {
  OpenNurseryLevel(player, "mission_2");
  PlayUntil([] { return Nurse().isBusy && Nurse().equippedResource() == Resource::FORMULA; });
  Level().gameTimer->Init(0.01f);
  PlayNurseryToResults(player);
  EXPECT_EQ(Profile().GetTimeManagementFinishedPlaythroughs("mission_2"), 1);
  EXPECT_EQ(Profile().GetTimeManagementScore("mission_2"), Level().score.finalScore());
}

TEST_F(NurseryJourney, ALessonWhoseWalkIsCancelledPausesAndAsksAgain) {
  OpenNurseryLevel(player, "mission_6");
  PlayUntil([] { return Nurse().HasVisits(); });
  Swipe(StationOf(CLOTHER_RACK));
  ASSERT_FALSE(Nurse().HasVisits());
  EXPECT_TRUE(Level().isPausedByTutorial);

  PlayUntil([] { return Nurse().HasVisits() && Nurse().equippedResource() == Resource::WARM_ONESIE; });
  Swipe(BusyCot());
  ASSERT_FALSE(Nurse().HasVisits());
  EXPECT_TRUE(Level().isPausedByTutorial);
  PlayUntil([] { return Level().tutorialManager->isTutorialFinished; });
  EXPECT_EQ(Nurse().equippedResource(), Resource::NONE);
}

TEST_F(NurseryJourney, ALessonsStepsDoOnlyWhatTheirOptionsAsk) {
  using enum TutorialArrowDirection;
  Replay("mission_4");
  const auto highlights = FindObjectOfType<TutorialHighlightManager>();
  std::vector<TutorialStep> steps;
  const auto run = [&](TutorialStep step) {
    step->onPause.Add(kNoOwner, [](bool) { ADD_FAILURE() << "A step touched the pause"; });
    steps.emplace_back(step)->execute();
  };

  run(std::make_shared<HighlightStationTutorialCommand>(highlights, WASHER, false, FROM_LEFT));
  EXPECT_TRUE(FindObject("tutorialArrow"));
  EXPECT_FALSE(TutorialHighlightManager::IsHighlighted(WASHER));
  run(std::make_shared<EndHighlightStationTutorialCommand>(highlights, WASHER, false, FROM_LEFT));
  EXPECT_FALSE(FindObject("tutorialArrow"));

  const auto card = FindObjectOfType<TimeManagementRecipePopup>(Search::IncludeInactive);
  run(std::make_shared<ShowRecipeTutorialCommand>(card, Resource::POWDERED_ONESIE, false));
  TapInPanel("CloseRecipe");

  run(std::make_shared<ClickUIBuyoffTutorialCommand>(highlights, Level().tmBuyoff, false, false));
  EXPECT_FALSE(FindObject("uiTutorialArrow"));
  player.Tap("Buyoff");
  player.WaitFor([] { return Level().score.succeedRequests > 0; }, "the free buy-off");

  run(std::make_shared<ShowBoosterPopupCommand>());
  run(std::make_shared<SetBoosterPopupElementsInteractableCommand>(
      SetBoosterPopupElementsInteractableCommand::Change{.changeAccept = false}));
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("StartShift"));
}

TEST_F(NurseryJourney, ALevelWithAnUnknownTutorialAndAnEndlessChainStillEnds) {
  player.AllowError("Unknown tutorial mission_6");
  auto level = std::make_shared<MissionData>(*Config().missionData[0]);
  level->tutorial = "mission_6";
  level->staticOrdersIds = {"chain"};
  level->maxSimultaneousRequests = 9;
  Config().missionData[0] = level;
  Config().orderData.push_back({"chain", std::vector(6, RequestData{{{"Teddy", 90}}, true})});
  OpenNurseryLevel(player, "mission_1");
  PlayNurseryToResults(player);
  EXPECT_EQ(Level().score.succeedRequests, 6);
}

TEST_F(NurseryJourney, WithoutAnyLevelThePlayerReturnsToTheHospital) {
  player.AllowError("Mission with given ID not found");
  Config().missionData.clear();
  OpenNurseryLevel(player, "mission_1");
  ReachHospital(player);
}

// The pause button is left alone, as its menu would soon end the level.
TEST_F(NurseryJourney, RandomTapsAndSwipesNeverStopATutorial) {
  Random random(7);
  for (const char* id : {"mission_1", "mission_2", "mission_3", "mission_5", "mission_7"}) {
    OpenNurseryLevel(player, id);
    for (int turn = 0; !Level().levelCompletePopup->IsShown(); ++turn) {
      ASSERT_LT(turn, 1500) << id;
      TakeNurseryTurn(player);
      if (Level().tutorialManager->isTutorialFinished) Level().gameTimer->Init(0.01f);
      const Ref<Station> station = Level().stations[random.Range(0, static_cast<int>(Level().stations.size()))];
      if (Level().isLevelFinished) continue;
      if (random.Value() < 0.5f) {
        Swipe(station);
      } else {
        player.Tap(PointOf(station));
      }
    }
    PlayNursery(player);
    ReachHospital(player);
    EXPECT_EQ(Profile().GetTimeManagementFinishedPlaythroughs(id), 1) << id;
  }
}

}  // namespace
