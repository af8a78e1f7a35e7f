// The whole game under random input, restarts, clock jumps and failing services.

#include "engine/base/text.h"
#include "engine/input/input.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/story/mission_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/explorer.h"
#include "support/journey.h"
#include "support/rough_play.h"
#include "support/story.h"

namespace testing_support {
namespace {

using namespace game;
using testing::IsEmpty;

constexpr const char* kServices[] = {"backend", "consent", "adverts",   "games",
                                     "social",  "store",   "analytics", "attribution"};
constexpr int kRoundFrames = 400;

void NoteDebts(std::set<std::string>& debts) {
  if (!IsGameReady()) return;
  for (const auto& currency : Nexaro::Instance()->PlayerData.Wallet.Currencies) {
    if (currency.currentBalance < 0) debts.insert(currency.name);
  }
  for (const auto& item : Nexaro::Instance()->PlayerData.Inventory.Items) {
    if (item.amount < 0) debts.insert(item.name);
  }
}

void PlayTroubledRound(Player& player, Explorer& explorer, Random& random) {
  const char* service = kServices[random.Range(0, std::ssize(kServices))];
  const int trouble = random.Range(0, 30);
  if (trouble < 5) player.Service(service, "fail");
  if (trouble == 5) player.Service(service, "silent");
  if (trouble == 6 || trouble == 7) player.Skip(random.Range(30, 3600));
  if (trouble == 8) player.Skip(random.Range(3600, 3 * 86'400));
  if (trouble == 9) player.KillAndRestart();
  explorer.Fumble(kRoundFrames);
  player.Service(service, "ok");
  // An answer that never came may be awaited for ever, as it would be on a phone.
  if (trouble == 5) player.Restart(random.Range(0, 86'400));
}

// `frames` counts only those of random input.
void PlayRoughly(const Player::Options& options, int frames) {
  Player player(options);
  Random random(options.seed);
  Explorer explorer(player, options.seed + 1);
  std::set<std::string> debts;
  explorer.afterFrame = [&] { NoteDebts(debts); };
  for (int played = kRoundFrames; played < frames + kRoundFrames; played += kRoundFrames) {
    SCOPED_TRACE(fmt::format("in the round that ends at frame {}", played));
    if (random.Range(0, explorer.IsInARut() ? 2 : 4) == 0) explorer.Wander();
    PlayTroubledRound(player, explorer, random);
    if (played >= frames || random.Range(0, 12) == 0)
      ASSERT_TRUE(explorer.FindsWayHome()) << "No input works: " << player.Screen().Dump();
    ASSERT_THAT(player.Logged(LogLevel::Exception), IsEmpty()) << player.Top();
    ASSERT_THAT(debts, IsEmpty());
  }
  for (const auto& [screen, count] : explorer.fumbledFrames) fmt::print("Reached: {} {}\n", screen, count);
  // A service that fails is rightly logged, so errors are for a person to read.
  const std::vector<std::string> errors = player.Logged(LogLevel::Error);
  for (const std::string& error : std::set(errors.begin(), errors.end())) fmt::print("Logged: {}\n", error);
}

class RandomInput : public testing::TestWithParam<StartingPoint> {};

TEST_P(RandomInput, BreaksNothing) {
  PlayRoughly({.from = GetParam(), .seed = Seed()}, Setting("CURAVALE_FRAMES", 2000));
}
INSTANTIATE_TEST_SUITE_P(From, RandomInput, testing::ValuesIn(EnumValues<StartingPoint>()),
                         [](const auto& each) { return EnumName(each.param); });

TEST(Endurance, RandomInputInTheMiddleOfTheStoryBreaksNothing) {
  constexpr int kVisitFrames = 2000;
  const TempFolder spare;
  const std::vector<StorySave> saves = StorySaves(spare);
  Random random(Seed());
  for (int played = 0; played < Setting("CURAVALE_FRAMES", kVisitFrames); played += kVisitFrames) {
    const StorySave& save = saves[random.Range(0, std::ssize(saves))];
    SCOPED_TRACE(save.folder);
    const TempFolder folder;
    ASSERT_NO_FATAL_FAILURE(PlayRoughly(save.CopyInto(folder, Seed() + played), kVisitFrames));
  }
}

// CURAVALE_SHARES says among how many seeds the saves are shared out.
TEST(Endurance, TheStoryGoesOnAfterQuittingAtAnyStepOrClaim) {
  const TempFolder spare;
  const std::vector<StorySave> saves = StorySaves(spare);
  const size_t shares = Setting("CURAVALE_SHARES", 5);
  for (size_t index = Seed() % shares; index < saves.size(); index += shares) {
    SCOPED_TRACE(saves[index].folder);
    const TempFolder folder;
    Journey player(saves[index].CopyInto(folder));
    Director director(player);
    EXPECT_NO_THROW(director.PlayNext());
    EXPECT_THAT(director.screens.flaws, IsEmpty());
  }
}

TEST(Endurance, QuittingAsSoonAsAFloorIsClaimedKeepsTheFloor) {
  Journey player(StartingPoint::TutorialDone);
  FinishStoryThrough("MI035");
  providers::LocalBackend::Current().SetBalance("SoftCurrency", 50'000);
  player.Restart();
  Navigator screens(player);
  screens.GoHome();
  for (int presses = 0; presses < 5 && !MissionManager::Instance()->MissionHasBeenClaimed("ExpM01"); ++presses) {
    screens.GoHome();
    for (const char* button : {"HudMissions", "ExpM01", "MissionAction"}) screens.Press(button);
  }
  player.Restart();
  screens.GoHome();
  EXPECT_TRUE(HospitalFloorManager::ExistsAFloorInConstruction("MAIN_HOSPITAL"));
}

TEST(Endurance, TheBackKeyIsSafeInEveryFrameOfAPopUpsOpening) {
  Journey player(StartingPoint::TutorialDone);
  player.afterFrame = [&] {
    if (player.IsBusy()) Slot<Input>().KeyDown(Key::Back);
  };
  player.Tap("BarLevel");
  player.Until("NextRankUpPopUp");
}

}  // namespace
}  // namespace testing_support
