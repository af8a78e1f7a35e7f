// The backend as a player meets it in the hospital: refusals, offers, the daily bonus, gifts and the repair.

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/profile_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kCash = "SoftCurrency";
constexpr const char* kGems = "HardCurrency";
// In seconds, the unit that Skip and Restart take.
constexpr double kDay = 24 * 3600;

providers::LocalBackend& Backend() { return providers::LocalBackend::Current(); }

// Waits for a text and checks its screen, keeping a picture in the folder that CURAVALE_SHOTS names.
void Look(Journey& player, const std::string& text) {
  player.WaitFor([&] { return player.Sees(text); }, text, 60);
  // Lets the screen settle before its layout is checked and the picture is taken.
  player.Wait(0.6f);
  player.ExpectTidyScreen();
  if (const char* folder = std::getenv("CURAVALE_SHOTS")) player.Shot(fmt::format("{}/{}.png", folder, text));
}

// Closes the game's own greetings, behind which the backend's screen is waiting.
void LookWhenQuiet(Journey& player, const std::string& text) {
  // Tries for at most 30 seconds, 60 turns of half a second. It stops as soon as the text is seen,
  // so that the awaited screen is not closed along with the greetings.
  for (int turns = 0; turns < 60 && !player.Sees(text); ++turns) {
    if (!player.IsBusy() && player.CanTap("CloseButton")) player.Tap("CloseButton");
    player.Wait(0.5f);
  }
  EXPECT_THAT(player.PopUps(), testing::IsEmpty());
  Look(player, text);
}

bool SeesAmount(const Journey& player, std::string_view good) {
  // Formats the balance with separators, so 12345 is looked for as 12,345.
  return player.Sees(FormatNumber(player.Amount(good), "#,##0"));
}

// Leaves the hospital for a surgery, and starts the way back.
void OperateAndReturn(Journey& player) {
  OpenSurgeryOf("MI005");
  PlaySurgery(player);
}

TEST(BackendJourney, ARefusedPurchaseLeadsToTheCurrenciesAndTheTopBarStillFollows) {
  Journey player(StartingPoint::TutorialDone);
  player.AllowError("Not enough balance");
  // One gem is too few for the pack, so the purchase is refused.
  Backend().SetBalance(kGems, 1);
  GameData::Bundles()->Item("EnergyNormalPack")->Buy(PlayerDataUpdateReasons::ItemBought, "Test");
  player.Until("BaseSmallPopUp");
  Look(player, "Cancel");
  player.Tap("AcceptButton");
  player.Until("StoreScene");
  Look(player, "Pouch of gems");
  player.Back();
  ReachHospital(player);
  EXPECT_EQ(player.Amount(kGems), 1);
  // The refused purchase must not leave the game with energy that the backend does not know of.
  EXPECT_EQ(player.Amount("EnergyNormal"), Backend().BalanceOf("EnergyNormal"));

  // A later, ordinary change of balance must still reach the top bar after the refusal.
  GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)->Balance(123, PlayerDataUpdateReasons::Collection, "Test");
  player.Wait(4);
  EXPECT_TRUE(SeesAmount(player, kCash));
}

TEST(BackendJourney, TheDailyBonusWaitsOnTheTopBarUntilCollectedAndIsBackNextDay) {
  Journey player(StartingPoint::TutorialDone);
  EXPECT_FALSE(player.CanTap("HudDailyBonus"));
  // Brings the story to the point where MI014 only waits for its prize, so that collecting it
  // starts the dialogue which has to hold the bonus back.
  FinishStoryThrough("MI013");
  Profile().PlayerRankAndLevel->Level = 5;
  ReopenHospital(player);
  MissionManager::Instance()->missionStatus.At("MI014")->missionState = MissionStates::CompletedWaitPrize;
  player.Tap("HudMissions");
  // At most 40 seconds, 80 turns of half a second. One button is tapped each turn, and none while
  // the game is busy, because a tap may change the screen.
  for (int turns = 0; turns < 80 && player.Top() != "MissionNarrativeScene"; ++turns) {
    player.Wait(0.5f);
    for (const char* button : {"MissionAction", "MI014"}) {
      if (player.IsBusy() || !player.CanTap(button)) continue;
      player.Tap(button);
      break;
    }
  }
  player.Wait(5);
  EXPECT_FALSE(player.Sees("Daily bonus")) << "It waits for the dialogue to end";
  player.Tap("Skip");
  player.Tap("ConfirmSkip");
  Look(player, "Daily bonus");
  player.Tap("CloseButton");
  ReachHospital(player);

  // Taken only after the bonus screen was closed without collecting, so the 500 below can come
  // from the button alone.
  const int cash = player.Amount(kCash);
  player.Tap("HudDailyBonus");
  Look(player, "Come back every day");
  player.Tap("BackendAction");
  player.Wait(4);
  EXPECT_EQ(player.Amount(kCash), cash + 500);
  EXPECT_TRUE(SeesAmount(player, kCash));
  EXPECT_FALSE(player.CanTap("HudDailyBonus"));

  // A day later the bonus appears by itself. Closing it uncollected must leave its button on the
  // top bar.
  player.Restart(kDay);
  LookWhenQuiet(player, "Daily bonus");
  player.Tap("CloseButton");
  player.Wait(5);
  EXPECT_TRUE(player.CanTap("HudDailyBonus")) << "No offer follows it";
}

TEST(BackendJourney, AnOfferCanBeBoughtWithItsPromotionsExtra) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  player.Restart(2 * kDay);
  LookWhenQuiet(player, "A case of gems");
  player.Tap("BackendAction");
  player.Tap("PurchaseAccept");
  player.Wait(2);
  // 550 is the whole amount paid out, with the promotion's extra already in it, and the balance
  // must rise by the same number.
  Look(player, "550");
  EXPECT_EQ(player.Amount(kGems), gems + 550);
}

TEST(BackendJourney, TheOfferThatTheMapAnnouncesIsShownBackInTheHospital) {
  Journey player(StartingPoint::LateGame);
  player.Skip(kDay);
  player.Tap("HudMap");
  player.Until("WorldMap");
  // Eight seconds on the map are enough for an offer to open there if it were not held back for
  // the hospital.
  player.Wait(8);
  EXPECT_FALSE(player.CanTap("BackendAction"));
  player.Tap("BackButton");
  LookWhenQuiet(player, "Room to grow");
}

TEST(BackendJourney, APushNotificationsGiftIsPaidInTheHospital) {
  Journey player(StartingPoint::TutorialDone);
  const int gems = player.Amount(kGems);
  // Arrives before the surgery, while the gift is to be paid on the way back; the balance is read
  // beforehand so that exactly 3 gems are expected.
  Backend().ReceivePush(kGems, 3);
  OperateAndReturn(player);
  ReachHospital(player);
  EXPECT_EQ(player.Amount(kGems), gems + 3);
}

TEST(BackendJourney, TheRepairTakesOneMemberAwayAndRestoresTheRoomsItems) {
  Journey player(StartingPoint::LateGame);
  player.AllowError("Removing staff 'Doctor_Amara'");
  // Maps each type of staff to the number of its room. Only staff placed in a room are found, so a
  // removed member drops out and a moved one shows a different number.
  const auto workers = [] {
    std::map<std::string, int> roomByType;
    for (const auto& room : Profile().DepartmentsOwned) {
      for (const int id : room->StaffData)
        roomByType[Profile().GetStaffProfileDataByID(id)->StaffTypeID] = room->RoomNumber;
    }
    return roomByType;
  };
  auto expected = workers();
  // Erasing gives 1 only if she was at work before, without which the comparison at the end would
  // prove nothing.
  ASSERT_EQ(expected.erase("Doctor_Amara"), 1);
  // The backend now owns none of the three, while the profile still has them. The repair settles
  // this in two ways: the staff member is removed, and the room's items get their balance of 1
  // back.
  for (const char* item : {"Doctor_Amara", "MAIN_WARD_2", "DEFAULT_MRI"}) Backend().SetBalance(item, 0);
  Backend().TakeReplies();

  ReopenHospital(player);
  EXPECT_FALSE(Profile().hasStaffProfileDataByType("Doctor_Amara"));
  // Everyone else must still be in the same room as before.
  EXPECT_EQ(workers(), expected);
  EXPECT_EQ(player.Amount("MAIN_WARD_2"), 1);
  EXPECT_EQ(player.Amount("DEFAULT_MRI"), 1);
}

}  // namespace
}  // namespace game
