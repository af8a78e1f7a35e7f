// The top bars and the screens that they lead to.

#include "engine/base/clock.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/meta_support.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/notifications/hospital_balloon.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/skins/skin_item_controller.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/welcome_back/positive_login_pop_up_controller.h"
#include "game/meta_screens/world_map/hospital_actions.h"
#include "game/meta_screens/world_map/world_map_scene_controller.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/profile_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kHospital = "HospitalMainView";
constexpr const char* kMain = "MAIN_HOSPITAL";
constexpr const char* kBeach = "BEACH_HOSPITAL";

// Closes the backend's own offers, which lie over whatever the game shows, until the button can be reached.
void Uncover(Journey& player, std::string_view button) {
  // Each turn waits before it looks, so ten turns allow about six seconds. An offer is closed
  // first even when the wanted button can already be reached. Running out of turns returns without
  // any failure of its own, so the caller's next step has to notice it.
  for (int turns = 0; turns < 10; ++turns) {
    player.Wait(0.6f);
    if (player.CanTap("BackendAction"))
      player.Tap("CloseButton");
    else if (player.CanTap(button))
      return;
  }
}

// The scene is the one expected on top after the tap. The settings tests pass the hospital itself,
// because the settings open without a new scene on top, and there the half second at the end is
// what gives them time to appear.
void OpenFromMenu(Journey& player, std::string_view button, std::string_view scene) {
  Uncover(player, "HudMenu");
  player.Tap("HudMenu");
  player.Tap(button);
  player.Until(scene);
  player.Wait(0.5f);
}

// Taps a widget of which there are several of one name.
void TapBelow(Journey& player, const Ref<Object>& parent, std::string_view name) {
  // Tapping a point instead of a name removes the ambiguity: the search starts at the given
  // parent, which must contain a widget of that name because the result is used unchecked.
  player.Tap(testing_support::CentreOf(parent->FindDescendant(name)));
}

// Advances a dialogue until its end button can be reached, for at most 40 turns of half a second,
// and then closes it. It must be called when the narrative scene is due, since it waits for that
// scene first.
void ReadStory(Journey& player) {
  player.Until("MissionNarrativeScene");
  for (int turns = 0; turns < 40 && !player.CanTap("EndDialogue"); ++turns) {
    if (player.CanTap("NextLine")) player.Tap("NextLine");
    player.Wait(0.5f);
  }
  // A tap on a line that is still being written would only complete it.
  player.Wait(5);
  player.Tap("EndDialogue");
}

TEST(RankJourney, ALevelIsPaidOnceAndAnnouncedAndThePreviewChangesNothing) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount("HardCurrency");
  PlayerTopBarLogic::Instance()->Init();
  // Crosses the threshold by 20, so the player arrives at level 4 with 20 of the next 400 points,
  // which is the "20/400" looked for below.
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp() + 20, true, "Gift", "Test");
  player.Wait(3);
  EXPECT_EQ(PlayerLevel(), 4);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 2);
  EXPECT_TRUE(player.Sees("20/400"));

  // The gems are paid while the hospital is on screen, but the announcement is expected on the way
  // back from another screen, so the test visits the skins and returns.
  player.Tap("HudMenu");
  player.Tap("HudSkins");
  player.Tap("BackButton");
  player.Until("RankUpPopUpScene");
  Uncover(player, "AcceptButton");
  player.ExpectTidyScreen();
  player.Back();
  ReachHospital(player);

  // Tapping the level opens a preview of the next one. Accepting it must leave level, rank and
  // gems as they were, as the last three checks confirm.
  player.Tap("BarLevel");
  player.Until("NextRankUpPopUp");
  EXPECT_TRUE(player.Sees("Rewards at level 5"));
  player.Tap("AcceptButton");
  player.Until(kHospital);
  EXPECT_EQ(PlayerLevel(), 4);
  EXPECT_EQ(Profile().PlayerRankAndLevel->Rank, 1);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 2);
}

TEST(RankJourney, EveryLevelIsPaidAndAnnouncedOnceHoweverItIsReached) {
  Journey player(StartingPoint::TutorialDone);
  const auto gain = [](int amount) { ReputationHandler::UpdateReputation(amount, true, "Gift", "Test"); };
  const int gems = player.Amount("HardCurrency");
  int announced = 0;
  bool wasOnTop = false;
  // Counts the frames in which the pop-up comes to the top, not those in which it stays there.
  // Hospital, pop-up, pop-up, hospital counts as one; two announcements count as two only if
  // something else is on top for a frame between them.
  player.afterFrame = [&] {
    const bool isOnTop = player.Top() == "RankUpPopUpScene";
    announced += isOnTop && !wasOnTop;
    wasOnTop = isOnTop;
  };
  // The pause gives a gain time to take effect before the hospital is asked for. Announcements
  // that appear there are counted by the frame callback while the journey makes its way back.
  const auto returnToHospital = [&] {
    player.Wait(3);
    HospitalMainViewController::GoToHospital();
    player.Wait(1);
    ReachHospital(player);
  };

  // The first gain stops 5 short and the second passes the threshold by 5, so together they make
  // exactly one level and leave 5 points over.
  gain(ReputationHandler::GetReputationNeededForRankUp() - 5);
  gain(10);
  returnToHospital();
  EXPECT_EQ(announced, 1) << "two gains in one frame";

  // Level 5 takes 400 points and level 6 another 500, so 900 points cross both thresholds in a
  // single call. The count must rise by two, from 1 to 3.
  gain(400 + 500);
  returnToHospital();
  EXPECT_EQ(announced, 3) << "two levels at once";

  OpenSurgeryOf("MI005");
  player.Until("OperationScene");
  // The level is reached while an operation is on top, so its announcement has to be kept until
  // the hospital is back.
  gain(ReputationHandler::GetReputationNeededForRankUp());
  returnToHospital();
  EXPECT_EQ(announced, 4) << "away from the hospital";
  EXPECT_EQ(PlayerLevel(), 7);
  // Level 4 pays 2 gems and levels 5, 6 and 7 pay 3 each, 11 in all. A level paid twice or skipped
  // would change the sum.
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 2 + 3 + 3 + 3);

  ReopenHospital(player);
  EXPECT_EQ(announced, 4) << "nothing twice";

  OpenSurgeryOf("MI005");
  player.Until("OperationScene");
  gain(ReputationHandler::GetReputationNeededForRankUp());
  // One second passes and the game is reopened without a return to the hospital first, so the
  // fifth announcement can appear only if the pending level outlived the closing.
  player.Wait(1);
  ReopenHospital(player);
  EXPECT_EQ(announced, 5) << "gained just before the game was closed";
  // The callback refers to locals that were declared after the player and are therefore destroyed
  // before it. Taking it off here keeps it from running on variables that are gone.
  player.afterFrame = {};
}

TEST(RankJourney, TheSeasonFinaleBringsALevelASnippetAndAnEpisode) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 7;
  Profile().SpinHistory.lastSpinDate = Slot<Clock>().UtcNow();
  testing_support::FinishStoryThrough("MI024");
  testing_support::FinishMission("mission_3");
  ReopenHospital(player);
  // Leaves the player 10 points short of level 8, so that the reputation in the mission's own
  // reward tips the level over while the finale is playing.
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp() - 10, true, "Gift", "Test");
  // The mission is put straight into the state in which its prize waits to be collected, so
  // tapping its action claims the reward without playing the mission.
  MissionManager::Instance()->missionStatus.At("MI025")->missionState = MissionStates::CompletedWaitPrize;
  player.Wait(2);
  const int gems = player.Amount("HardCurrency");
  std::set<std::string> seen;
  // Records what is on top after every frame, so a scene that comes and goes between two turns of
  // the loop is still noticed.
  player.afterFrame = [&] { seen.insert(player.Top()); };
  player.Tap("HudMissions");
  player.Tap("MI025");
  player.Wait(1);
  player.Tap("MissionAction");
  // The hospital on top is not enough, since it may also show before or between the scenes. The
  // end counts once both the collection and the level's pop-up have been seen.
  const auto isOver = [&] {
    return seen.contains("EpisodeCollectionScene") && seen.contains("RankUpPopUpScene") && player.Top() == kHospital;
  };
  for (int turns = 0; turns < 100 && !isOver(); ++turns) {
    player.Wait(1);
    if (player.IsBusy()) continue;
    // The names are tried in order and one is tapped per turn, because a tap may change the screen
    // and make the remaining choices stale. Dialogue goes first, and leaving by the back button is
    // the last resort.
    for (const char* button : {"NextLine", "EndDialogue", "Continue", "AcceptButton", "CloseButton", "BackButton"}) {
      if (!player.CanTap(button)) continue;
      player.Tap(button);
      break;
    }
  }
  player.afterFrame = {};
  EXPECT_THAT(seen, testing::IsSupersetOf({"VideoScene", "EpisodeRewardPopUp", "RankUpPopUpScene"}));
  EXPECT_EQ(PlayerLevel(), 8);
  // The starting amount was read after the reputation was topped up and before the prize was
  // claimed, so 10 and 3 gems are what the claim alone set off.
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 10 + 3);  // The mission's, and the level's.
  EXPECT_EQ(player.Top(), kHospital);
}

TEST(RankJourney, ALevelReachedOnAnotherViewIsQueuedOnTheTopBar) {
  Journey player(StartingPoint::TutorialDone);
  const auto scoreView = Instantiate<PlayerRankView>("RankView");
  scoreView->Init();
  // The request is made on a separate view, yet the queue that must hold it is that of the top
  // bar's own rank view.
  scoreView->RequestRankUpPopUp(true, true);
  EXPECT_TRUE(PlayerTopBarLogic::Instance()->playerRank->IsRankUpPopupQueued());
}

TEST(SettingsJourney, MusicAndTheHospitalsNameSurviveARestart) {
  Journey player(StartingPoint::TutorialDone);
  OpenFromMenu(player, "HudSettings", kHospital);
  player.ExpectTidyScreen();
  // One tap is enough to switch the music off, which is what the profile must still say after the
  // restart.
  player.Tap("MusicSwitch");
  player.Tap("Credits");
  player.Back();
  player.Tap("RenameHospital");
  // The hospital to rename is picked by the name it carries at this point, so this text must match
  // the starting profile.
  player.Tap("Curavale General");
  player.Until("HospitalNamePopUp");
  player.Tap("NameInput");
  player.Type("Harbour House");
  player.Tap("PayButton");
  player.Until(kHospital);
  EXPECT_TRUE(player.Sees("Harbour House"));
  player.Tap("SettingsBack");

  ReopenHospital(player);
  OpenFromMenu(player, "HudSettings", kHospital);
  EXPECT_TRUE(player.Sees("Harbour House"));
  EXPECT_FALSE(Profile().IsMusicEnabled);
}

TEST(SettingsJourney, EveryDialogOpensAndTheBackKeyClosesOnlyThat) {
  Journey player(StartingPoint::TutorialDone);
  OpenFromMenu(player, "HudSettings", kHospital);
  // Opens a dialog, closes it with the back key and then checks that the settings' own back button
  // can be tapped. Had the key closed the settings too, that button would be gone. The caller
  // supplies the test for being open, because some dialogs show as the top pop-up and others only
  // through a button of their own.
  const auto visit = [&](const char* button, const std::function<bool()>& isOpen) {
    player.Tap(button);
    player.WaitFor(isOpen, button);
    player.Wait(0.6f);
    player.ExpectTidyScreen();
    player.Back();
    player.Wait(1);
    EXPECT_TRUE(player.CanTap("SettingsBack")) << button;
  };
  visit("MoreApps", [&] { return player.Top() == "BasePopUp"; });
  visit("BarLevel", [&] { return player.Top() == "NextRankUpPopUp"; });
  visit("PlatformAchievements", [&] { return player.CanTap("GamesAchievementsClose"); });
  visit("Privacy", [&] { return player.CanTap("ConsentSave"); });
  // With the backend failing, the same button must lead to the pop-up about the missing
  // connection. This comes last because the service stays broken afterwards, and the logged error
  // is allowed beforehand so that it does not count against the test.
  player.AllowError("Error retrieving server time");
  player.Service("backend", "fail");
  visit("MoreApps", [&] { return player.Top() == "InternetNotDetectedPopUp"; });
}

TEST(BackKeyJourney, ClosesAPopUpAndLeavesTheScreenBeneathIt) {
  // The last name in each path opens the pop-up and the ones before it lead to the screen beneath.
  const std::vector<const char*> waysToAPopUp[] = {
      {"HudMap", "BarLevel"}, {"HudResearch", "BarStethoscopes"}, {"HudMenu", "HudSocial", "Connect"}};
  Journey player(StartingPoint::LateGame);
  // The failing service makes Connect end in a pop-up, which the third path needs.
  player.Service("social", "fail");
  for (const auto& way : waysToAPopUp) {
    SCOPED_TRACE(way.back());
    for (const char* button : way) {
      player.Tap(button);
      player.Wait(2);
    }
    // The scenes are noted while the pop-up is open. The first back key must remove the pop-up and
    // leave this list unchanged; the second then leaves the screen itself.
    const auto screens = player.Scenes();
    EXPECT_EQ(player.PopUps().size(), 1u);
    player.Back();
    player.Wait(2);
    EXPECT_EQ(player.Scenes(), screens);
    EXPECT_THAT(player.PopUps(), testing::IsEmpty());
    player.Back();
    ReachHospital(player);
  }
}

TEST(WorldMapJourney, TheMapAndTheSecondHospitalOpenWithTheStory) {
  Journey player(StartingPoint::TutorialDone);
  EXPECT_FALSE(player.CanTap("HudMap"));
  // Level and story are written straight into the profile, and the hospital is reopened so that
  // the map's unlocking is worked out from them.
  Profile().PlayerRankAndLevel->Level = 11;
  testing_support::FinishStoryThrough("MI035");
  ReopenHospital(player);
  EXPECT_TRUE(Profile().HasSeenWorldMapUnlockPopup());

  const auto missions = MissionManager::Instance();
  // Gives the main hospital a mission whose prize is waiting, so that its balloon on the map has
  // something to show.
  missions->missionStatus.At(missions->GetInListMissions(kMain).at(0)->id)->missionState =
      MissionStates::CompletedWaitPrize;
  player.Tap("HudMap");
  player.Until("WorldMap");
  player.Tap("Map_BEACH_HOSPITAL");
  // At this point in the story the second hospital can be selected but not entered, and its panel
  // names what has to be completed first.
  EXPECT_FALSE(player.CanTap("MapGoTo"));
  EXPECT_TRUE(player.Sees("Complete: "));
  const auto map = Scenes().CurrentSceneController.As<WorldMapSceneController>();
  EXPECT_TRUE(map->GetHospitalIconControllerById(kMain)
                  ->GetComponentInChildren<HospitalBalloonNotificationController>()
                  ->IsDisplaying);

  // Two missions further the second hospital opens. The hospital is reopened once more because
  // that is when its announcement appears.
  testing_support::FinishStoryThrough("MI037");
  player.Tap("BackButton");
  ReachHospital(player);
  ReopenHospital(player);
  EXPECT_TRUE(Profile().HaveSeenSecondHospitalPopup);
  player.Tap("HudMap");
  player.Tap("Map_BEACH_HOSPITAL");
  player.Tap("MapGoTo");
  // The first visit plays a dialogue and then asks for a name, and the new hospital is the active
  // one once that is accepted. The name is typed here without a tap on an input field, unlike in
  // the renaming tests.
  ReadStory(player);
  player.Until("HospitalNamePopUp");
  player.Type("Gullhaven Bay Clinic 2");
  player.Tap("AcceptButton");
  ReachHospital(player);
  EXPECT_EQ(ActiveHospitalId(), kBeach);
  EXPECT_TRUE(player.Sees("Gullhaven Bay Clinic 2"));
  player.Tap("BarBeds");
  player.Until("RoomBeds");
}

TEST(WorldMapJourney, AHospitalIsRenamedFromItsInfo) {
  Journey player(StartingPoint::LateGame);
  for (const char* button : {"HudMap", "Map_BEACH_HOSPITAL", "MapInfo", "RenameHospital", "NameInput"}) {
    player.Tap(button);
    player.Wait(0.5f);
  }
  player.Type("Driftwood Clinic");
  player.Tap("PayButton");
  player.Until("HospitalInfo");
  EXPECT_TRUE(player.Sees("Driftwood Clinic"));
}

TEST(WorldMapJourney, TheGuideLeadsToTheSecondHospitalAndThroughAFirstTransfer) {
  Journey player(StartingPoint::TutorialDone);
  // Plays along with the guide for up to 150 turns of one second. The guide's own target is tried
  // before everything else; the other names carry the player through dialogues, pop-ups and the
  // transfer itself. If the turns run out, the failure shows which scene was on top.
  const auto followUntil = [&](const std::function<bool()>& done) {
    for (int turns = 0; turns < 150 && !done(); ++turns) {
      player.Wait(1);
      if (player.IsBusy()) continue;
      for (const char* button :
           {"StepTarget", "Continue", "AcceptButton", "NextLine", "EndDialogue", "MapGoTo", "StepTabs/Tab_Recruitment",
            "Nurse_Daksha/SlotButton", "ConfirmTransfer", "CloseButton"}) {
        if (!player.CanTap(button)) continue;
        player.Tap(button);
        break;
      }
    }
    EXPECT_TRUE(done()) << player.Top();
  };
  // Makes the guide forget a lesson by removing every seen step whose name starts with the given
  // word. "SecondHospital", for example, also takes in SecondHospitalStoreItemButton, the step
  // awaited below.
  const auto teach = [](std::string_view lesson) {
    for (const VodOdoID step : EnumValues<VodOdoID>()) {
      if (EnumName(step).starts_with(lesson)) Profile().RemoveVodOdoSeenData(step);
    }
  };
  Profile().PlayerRankAndLevel->Level = 11;
  // Marks the map's announcement as already seen, so that the restart leads to the lesson about
  // the second hospital.
  Profile().SetHasSeenWorldMapUnlockPopup(true);
  testing_support::FinishStoryThrough("MI037");
  teach("SecondHospital");
  player.Restart();
  player.WaitFor([&] { return player.Scenes().front() == kHospital; }, "the hospital", 90);
  followUntil([&] {
    return Profile().HasVodOdoBeenSeen(VodOdoID::SecondHospitalStoreItemButton) && player.Top() == "StoreScene";
  });
  EXPECT_EQ(ActiveHospitalId(), kBeach);

  ReachHospital(player);
  // Forgotten only after the first lesson has ended, so that the two are followed one after the
  // other. The map is where this one is picked up.
  teach("StaffTransfer");
  player.Tap("HudMap");
  followUntil([] { return Profile().StaffTransferedAmount == 1; });
  EXPECT_EQ(Profile().GetStaffProfileDataByType("Nurse_Daksha")->InHospitalId, kBeach);
}

TEST(WelcomeBackJourney, TheAdvertRaisesTheCashAndAllThatIsClearedIsPaid) {
  Journey player(StartingPoint::TutorialDone);
  // A tired nurse gives the refill something to sell; with everybody at full energy the check that
  // the refill worked would prove nothing.
  Profile().GetStaffProfileDataByType("Nurse_Barry")->updateEnergy(-50);
  player.Restart(60);
  player.Until("PositiveLoginPopUp");
  Uncover(player, "CollectCash");
  const auto cash = PopUps().CurrentPopUpController->GetComponentInChildren<PositiveLoginCashController>();
  const int waiting = cash->GetMoneyAmountGenerated();
  // With nothing waiting, the advert's quarter would be zero and the sum below could not show
  // whether it was paid.
  ASSERT_GT(waiting, 0);
  player.ExpectTidyScreen();

  player.Tap("WatchAdvert");
  player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the end of the advert");
  player.Tap("AdvertClose");
  EXPECT_EQ(Profile().GetWatchedAdsInHospital(kMain), 1);

  const int gems = player.Amount("HardCurrency");
  player.Tap("RefillStaff");
  player.Wait(0.5f);
  player.Tap("PayNow");
  EXPECT_LT(player.Amount("HardCurrency"), gems);
  EXPECT_THAT(Profile().GetStaffCharactersWithoutMaxEnergy(kMain), testing::IsEmpty());

  // Waits until the cash has grown past the amount noted before the advert, so that the bonus and
  // the collected amount are worked out from different figures.
  player.WaitFor([&] { return cash->GetMoneyAmountGenerated() > waiting; }, "more cash", 200);
  // The bonus is a quarter of what was waiting before the advert, rounded down, on top of all that
  // is waiting at the moment of collecting. With 103 before and 110 now, 25 and 110 are added. The
  // sum is taken before the tap because collecting resets the amount to zero.
  const int expected = player.Amount("SoftCurrency") + waiting / 4 + cash->GetMoneyAmountGenerated();
  player.Tap("CollectCash");
  EXPECT_EQ(player.Amount("SoftCurrency"), expected);
  EXPECT_EQ(cash->GetMoneyAmountGenerated(), 0);
  player.Until(kHospital);
}

TEST(WelcomeBackJourney, AMissionShowsWhatTheTimeAwayBrought) {
  Journey player(StartingPoint::LateGame);
  FinishStoryThrough("MI050");
  ReopenHospital(player);
  // Looks the mission up afresh on each call, so that no pointer into the profile is held across
  // the restart below.
  const auto round = [] { return FindBy(Profile().ListMissions, &ProfileActiveMissionData::id, "RP001"); };
  player.WaitFor([&] { return round() != nullptr; }, "the weekly round");
  player.Restart(300);
  player.Until("PositiveLoginPopUp");
  // The mission counts from the total noted when it began: with 1240 patients discharged in all
  // and 1200 at its start, the pop-up must show "40/100".
  const int discharged = Profile().PatientsDischarged - round()->initialAmount;
  ASSERT_GT(discharged, 0);
  EXPECT_TRUE(player.Sees(fmt::format("{}/100", discharged)));
}

TEST(WelcomeBackJourney, TheBackKeyClosesItWithoutPaying) {
  Journey player(StartingPoint::TutorialDone);
  player.Restart(600);
  player.Until("PositiveLoginPopUp");
  Uncover(player, "CollectCash");
  const int cash = player.Amount("SoftCurrency");
  player.Back();
  player.Until(kHospital, 2);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash);
}

TEST(WelcomeBackJourney, ADialogueOnArrivalComesFirstAndTakesNothingAway) {
  Journey player(StartingPoint::TutorialDone);
  FinishStoryThrough("MI018");
  // Stands for a level gained earlier and not yet announced. The arrival then has four things to
  // show, and the waits below fix their order: dialogue, store, level and finally the cash.
  Profile().LevelsToAnnounce = 1;
  player.Restart(600);
  ReadStory(player);
  player.Until("StoreScene");
  player.Tap("BackButton");
  player.Until("RankUpPopUpScene");
  player.Tap("AcceptButton");
  player.Until("PositiveLoginPopUp");
}

TEST(WelcomeBackJourney, ClosingItAfterTheAdvertPaysWhatTheAdvertWasWatchedFor) {
  // Runs once with the back key and once with the close button, each from a new journey, because
  // both ways out must pay after an advert. Without one, the back key pays nothing, as an earlier
  // test checks.
  for (const bool byKey : {true, false}) {
    Journey player(StartingPoint::TutorialDone);
    player.Restart(600);
    player.Until("PositiveLoginPopUp");
    Uncover(player, "CollectCash");
    const auto cash = PopUps().CurrentPopUpController->GetComponentInChildren<PositiveLoginCashController>();
    const int waiting = cash->GetMoneyAmountGenerated(), before = player.Amount("SoftCurrency");
    player.Tap("WatchAdvert");
    player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the end of the advert");
    player.Tap("AdvertClose");
    byKey ? player.Back() : player.Tap("CloseButton");
    player.Until(kHospital, 2);
    player.Wait(0.5f);
    // At least the amount and its quarter are due: 125 for 100 waiting. It is a lower bound
    // because the cash can go on growing between the reading and the closing.
    EXPECT_GE(player.Amount("SoftCurrency"), before + waiting + waiting / 4) << byKey;
  }
}

TEST(WelcomeBackJourney, ARefillThatIsTooDearOffersGems) {
  Journey player(StartingPoint::TutorialDone);
  // Without gems the refill cannot be paid for, so paying must lead to an offer with a real price
  // and leave the staff as tired as before.
  SetBalance(player, "HardCurrency", 0);
  Profile().GetStaffProfileDataByType("Nurse_Barry")->updateEnergy(-90);
  player.Restart(60);
  player.Until("PositiveLoginPopUp");
  Uncover(player, "RefillStaff");
  player.Tap("RefillStaff");
  player.Wait(0.5f);
  player.Tap("PayNow");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("0.99"));
  EXPECT_THAT(Profile().GetStaffCharactersWithoutMaxEnergy(kMain), testing::Not(testing::IsEmpty()));
}

TEST(WelcomeBackJourney, NoAdvertIsOfferedThatCannotBeShown) {
  Journey player(StartingPoint::TutorialDone);
  player.Restart(600);
  player.Service("adverts", "silent");
  player.Until("PositiveLoginPopUp");
  Uncover(player, "CollectCash");
  // Calls the handler directly, so the check does not depend on whether a button is on screen. A
  // provider that stays silent must not let an advert count as watched.
  PopUps().CurrentPopUpController->GetComponentInChildren<PositiveLoginCashController>()->WatchAdForBonusCash();
  EXPECT_EQ(Profile().GetWatchedAdsInHospital(kMain), 0);
}

TEST(AchievementsJourney, AClaimedAchievementSinksAndItsSuccessorAppears) {
  Journey player(StartingPoint::LateGame);
  const int gems = player.Amount("HardCurrency");
  OpenFromMenu(player, "HudAchievements", "AchievementsInGameScene");
  // The list is reached through a row known to be in it, and is held across the claim so that the
  // order of its children can be compared afterwards.
  const auto list = Scenes().GetLastSceneControllerOnScreen()->object->FindDescendant("Builder1")->Parent();
  EXPECT_FALSE(list->FindChild("Builder2"));
  TapBelow(player, list->FindChild("Builder1"), "Claim");
  player.Wait(2);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 5);
  // Claiming moves the finished row to the end and puts the next step, which was not listed
  // before, at the front.
  EXPECT_EQ(list->Children().back()->name, "Builder1");
  EXPECT_EQ(list->Children().front()->name, "Builder2");
  player.Tap("BackButton");
  player.Until(kHospital);
}

TEST(SkinsJourney, AHospitalSkinIsBoughtPreviewedAndApplied) {
  Journey player(StartingPoint::TutorialDone);
  // One short of the price of 4000, so the screen offers a way to get more cash. The balance is
  // raised to exactly the price while the store is open.
  SetBalance(player, "SoftCurrency", 3999);
  OpenFromMenu(player, "HudSkins", "SkinScene");
  player.Tap("MAIN_HOSPITAL_BRICK/Select");
  player.Tap("GetMore");
  player.Until("StoreScene");
  SetBalance(player, "SoftCurrency", 4000);
  player.Back();
  player.Until("SkinScene");
  // The skin is selected again after the store and again after Cancel, which clears the selection
  // and takes the preview away with it.
  player.Tap("MAIN_HOSPITAL_BRICK/Select");
  player.Tap("Cancel");
  EXPECT_FALSE(player.CanTap("Preview"));
  player.Tap("MAIN_HOSPITAL_BRICK/Select");
  player.Tap("Preview");
  player.Back();
  // A preview must not reach the profile; the skin changes there only after it is bought and
  // applied.
  EXPECT_EQ(Profile().GetHospitalSkinId(kMain), "MAIN_HOSPITAL_DEFAULT");
  player.Tap("Buy");
  player.Wait(0.2f);
  player.Tap("PayNow");
  player.Tap("Apply");
  player.Until(kHospital);
  EXPECT_EQ(player.Amount("SoftCurrency"), 0);
  EXPECT_EQ(Profile().GetHospitalSkinId(kMain), "MAIN_HOSPITAL_BRICK");
}

TEST(SkinsJourney, ASecondTapOnBuyPaysNothing) {
  Journey player(StartingPoint::LateGame);
  const int cash = player.Amount("SoftCurrency");
  OpenFromMenu(player, "HudSkins", "SkinScene");
  const auto item = FindObject("MAIN_HOSPITAL_BRICK")->GetComponent<SkinItemController>();
  // Two calls with no frame between them, faster than taps on the screen could be. The second has
  // to be turned away while the first purchase is under way, so the price of 4000 is taken once.
  for (int taps = 0; taps < 2; ++taps) item->OnConfirmBuyTap();
  player.Wait(1);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - 4000);
}

TEST(SkinsJourney, ARoomIsDressedFromTheScreenAndChangedBackFromItsMenu) {
  Journey player(StartingPoint::TutorialDone);
  // The skin is given as a reward and is therefore owned, which is why it can be applied without
  // being bought.
  MissionManager::Instance()->giveReward(1, MissionRewardType::DepartmentSkin, "GARDEN_RECEPTION", "Test");
  OpenFromMenu(player, "HudSkins", "SkinScene");
  player.Tap("SkinTab1");
  player.Tap("GARDEN_RECEPTION/Select");
  player.Tap("Apply");
  player.Wait(1);
  // After Apply the player still has to choose a room, by tapping the room itself, and confirm.
  // The choice is stored per room, not for the hospital.
  player.Tap(player.PointOf(Room(201)->object));
  player.Tap("ConfirmSkin");
  player.Until(kHospital);
  EXPECT_EQ(Room(201)->profileDepartmentData->CurrentDepartmentSkinId, "GARDEN_RECEPTION");

  Uncover(player, "HudMenu");
  player.Tap(player.PointOf(Room(201)->object));
  player.Tap("RoomThemes");
  player.Tap("DEFAULT_RECEPTION");
  EXPECT_EQ(Room(201)->profileDepartmentData->CurrentDepartmentSkinId, "DEFAULT_RECEPTION");
}

TEST(EpisodesJourney, SkippingAnEpisodeReopensTheCollectionAndFinishingDoesNot) {
  Journey player(StartingPoint::TutorialDone);
  for (const char* piece : {"EP01_2", "EP01_3", "EP02_1"})
    MissionManager::Instance()->giveReward(1, MissionRewardType::EpisodePiece, piece, "Test");
  const auto reward = std::make_shared<EpisodeRewardPopUpModel>();
  reward->EpisodePartId = "EP01";
  PopUps().ShowPopUp(reward);
  player.Until("EpisodeRewardPopUp");
  EXPECT_FALSE(player.CanTap("DeclineButton"));
  player.Tap("AcceptButton");
  player.Until("EpisodeCollectionScene");
  player.Tap("Watch");
  player.Until("VideoScene");
  player.Tap("Pause");
  // A paused film must stand still for this long. Had it run to its end the scene would have
  // closed, and Play could not be tapped.
  player.Wait(90);
  player.Tap("Play");
  player.Minimise(5);
  EXPECT_TRUE(player.CanTap("Play")) << "A film that was put away waits for the player";
  player.Tap("Skip");
  player.Until("EpisodeCollectionScene");

  Uncover(player, "Watch");
  player.Tap("Watch");
  player.Until("VideoScene");
  // Nothing is tapped this time, so the film ends by itself and leads to the hospital and not back
  // to the collection.
  player.Until(kHospital);
  Uncover(player, "BarCash");
  EXPECT_EQ(player.Top(), kHospital);
  EXPECT_TRUE(player.CanTap("BarCash"));
}

TEST(EpisodesJourney, AnEpisodeChosenOnTheMapReturnsToTheMap) {
  Journey player(StartingPoint::LateGame);
  for (const char* piece : {"EP01_1", "EP01_2", "EP01_3"})
    MissionManager::Instance()->giveReward(1, MissionRewardType::EpisodePiece, piece, "Test");
  player.Tap("HudMap");
  player.Tap("MapEpisodes");
  player.Tap("Watch");
  player.Until("VideoScene");
  player.Tap("Skip");
  player.Until("WorldMap");

  // The map has no department to give the perk screen, which therefore closes again.
  std::set<std::string> seen;
  // Collects every loaded scene of each frame, not just the top one, because the perk screen
  // closes again before the checks are made.
  player.afterFrame = [&] { std::ranges::copy(player.Scenes(), std::inserter(seen, seen.end())); };
  FindObjectOfType<WorldMapSceneController>()
      ->GetComponentInChildren<HospitalShowPerksBehaviour>(Search::IncludeInactive)
      ->ExecuteAction();
  player.Wait(1);
  player.afterFrame = {};
  EXPECT_TRUE(seen.contains("PerkScene"));
  EXPECT_EQ(player.Top(), "WorldMap");

  player.Back();
  player.Until(kHospital);
  player.Wait(1);
  // Leaving the map must not bring back the collection from which the episode was started.
  EXPECT_THAT(player.Scenes(), testing::Not(testing::Contains("EpisodeCollectionScene")));
}

TEST(EpisodesJourney, ASnippetThatCannotBePlayedStillLetsTheStoryGoOn) {
  Journey player(StartingPoint::TutorialDone);
  for (const char* error : {"can't be found", "missing.mp4"}) player.AllowError(error);
  // Two ways to fail: a film that is missing, and a snippet whose row cannot be found as well.
  for (const char* snippet : {"SN01", "NoSuchRow"}) {
    int finished = 0;
    const auto model = std::make_shared<VideoSceneModel>();
    model->IsFullEpisodeVideo = false;
    model->episodeSnippetID = snippet;
    model->VideoToPlay = "missing.mp4";
    model->OnSnippetFinished = {kNoOwner, [&] { ++finished; }};
    Scenes().LoadSceneAsync(SceneIndexEnum::VideoScene, model);
    player.WaitFor([&] { return finished > 0; }, "the snippet's end action");
    ReachHospital(player);
    // Checked after the return to the hospital, so that a second call arriving late would be
    // noticed too.
    EXPECT_EQ(finished, 1) << snippet;
  }
}

TEST(SocialHubJourney, ThePlayerConnectsClaimsEachTierOnceAndDisconnects) {
  Journey player(StartingPoint::TutorialDone);
  OpenFromMenu(player, "HudSocial", "FacebookInviteFriendsPopup");
  player.Back();
  player.Until(kHospital);

  OpenFromMenu(player, "HudSocial", "FacebookInviteFriendsPopup");
  player.Tap("Connect");
  player.Tap("Robin Ashby");
  player.WaitFor([&] { return player.Sees("Ines Duarte"); }, "the friends");
  const int cash = player.Amount("SoftCurrency");
  const auto tier = Scenes().GetLastSceneControllerOnScreen()->object->FindDescendant("Tier1");
  // The second tap falls on a tier that has just been claimed, and the 2000 must be paid once.
  for (int taps = 0; taps < 2; ++taps) TapBelow(player, tier, "Claim");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 2000);

  TapBelow(player, tier->Parent()->FindChild("Tier2"), "Claim");
  player.Until("GachaScene");
  player.Tap("OpenBox");
  player.Wait(5);
  EXPECT_TRUE(Profile().GetStaffProfileDataByType("Nurse_Ingrid"));
  player.Back();
  ReachHospital(player);

  // The same menu button led to the invitation before; now that the player is connected it opens
  // the hub.
  OpenFromMenu(player, "HudSocial", "SocialHubScene");
  player.Tap("Disconnect");
  // Declining must leave the player connected, which the second tap on Disconnect depends on.
  player.Tap("DeclineButton");
  player.Tap("Disconnect");
  player.Tap("AcceptButton");
  // The old hospital has to be gone before the new one is awaited; otherwise the next wait would
  // be satisfied at once by the scene still open. Level 1 then shows that a new profile was
  // started.
  player.WaitFor([&] { return player.Scenes().front() != kHospital; }, "the restart");
  player.WaitFor([&] { return player.Scenes().front() == kHospital; }, "a new hospital", 90);
  EXPECT_EQ(PlayerLevel(), 1);
}

}  // namespace
}  // namespace game
