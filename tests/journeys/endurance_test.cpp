// The whole game under random input, restarts, clock jumps and failing services.

#include "engine/base/text.h"
#include "engine/input/input.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/story/mission_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/explorer.h"
#include "support/hospital_facts.h"
#include "support/journey.h"
#include "support/referee.h"
#include "support/rough_play.h"
#include "support/shortcuts.h"
#include "support/story.h"

namespace testing_support {
namespace {

using namespace game;
using testing::IsEmpty;

constexpr const char* kServices[] = {"backend", "consent", "adverts",   "games",
                                     "social",  "store",   "analytics", "attribution"};
// Length of one round of random input. Totals are rounded up to whole rounds.
constexpr int kRoundFrames = 400;

// Runs after each frame of random input, so a balance that is negative only for a moment is still
// caught. Names stay in the set once noted, even if the debt is made good.
void NoteDebts(std::set<std::string>& debts) {
  if (!IsGameReady()) return;
  for (const auto& currency : Nexaro::Instance()->PlayerData.Wallet.Currencies) {
    if (currency.currentBalance < 0) debts.insert(currency.name);
  }
  for (const auto& item : Nexaro::Instance()->PlayerData.Inventory.Items) {
    if (item.amount < 0) debts.insert(item.name);
  }
}

// What may befall any player between two rounds.
void LetTimePass(Player& player, Referee& referee, Random& random) {
  constexpr const char* kWindows[] = {"1280x720", "1920x1200", "1024x768", "2560x1080"};
  constexpr int kHour = 3600;
  // The upper bound is exclusive, so this draws 0 to 35. Only 0 to 10 cause something; in 25 of 36
  // rounds nothing happens.
  const int event = random.Range(0, 36);
  if (event < 2) player.Skip(random.Range(30, kHour));
  if (event == 2) player.Skip(random.Range(kHour, 72 * kHour));
  if (event == 3) player.KillAndRestart();
  if (event == 4) player.Restart(random.Range(5 * kHour, 14 * kHour));
  // A negative time sets the clock back over the restart, here by one minute to nearly three
  // hours.
  if (event == 5) player.Restart(-random.Range(60, 3 * kHour));
  if (event == 6) player.SetTimeZone(random.Range(-11, 13));
  if (event == 7 || event == 8) player.Resize(kWindows[random.Range(0, std::ssize(kWindows))]);
  // Goes through the referee and not the player, so that the state before and after the restart is
  // compared as well.
  if (event == 9 || event == 10) referee.Restart();
}

void PlayTroubledRound(Player& player, Explorer& explorer, Random& random) {
  const char* service = kServices[random.Range(0, std::ssize(kServices))];
  // Of the 15 values, five make the service fail, one makes it silent and nine leave it working,
  // so a troubled round is often an ordinary one.
  const int trouble = random.Range(0, 15);
  if (trouble < 5) player.Service(service, "fail");
  if (trouble == 5) player.Service(service, "silent");
  explorer.Fumble(kRoundFrames);
  player.Service(service, "ok");
  // An answer that never came may be awaited for ever, as it would be on a phone.
  if (trouble == 5) player.Restart(random.Range(0, 86'400));
}

// `frames` counts only those of random input. In the last third, services fail.
void PlayRoughly(const Player::Options& options, int frames) {
  Player player(options);
  Random random(options.seed);
  // A different seed from that of `random`, or both would draw the same sequence and the events
  // would follow the input in step.
  Explorer explorer(player, options.seed + 1);
  Referee referee(player);
  std::set<std::string> debts;
  explorer.afterFrame = [&] { NoteDebts(debts); };
  // `played` is the frame at which the round ends. With 2000 frames the rounds end at 400, 800,
  // 1200, 1600 and 2000; 2100 frames would give a sixth.
  for (int played = kRoundFrames; played < frames + kRoundFrames; played += kRoundFrames) {
    SCOPED_TRACE(fmt::format("in the round that ends at frame {}", played));
    // One chance in two when the explorer is stuck in a rut, otherwise one in four.
    if (random.Range(0, explorer.IsInARut() ? 2 : 4) == 0) explorer.Wander();
    LetTimePass(player, referee, random);
    // Judged by the end of the round: of 2000 frames, the round ending at 1200 is still sound
    // (3600 <= 4000), while those ending at 1600 and 2000 are troubled. The referee has to know
    // before the input starts.
    referee.servicesAreSound = 3 * played <= 2 * frames;
    if (referee.servicesAreSound) {
      explorer.Fumble(kRoundFrames);
    } else {
      PlayTroubledRound(player, explorer, random);
    }
    // Random input seldom leaves a screen alone for as long as a breach must last.
    EXPECT_THAT(referee.Verdict(), IsEmpty());
    // The way home is always tried after the last round, so that the director below starts from
    // there, and after about one in twelve of the others. Trying it each time would keep the input
    // from wandering far.
    if (played >= frames || random.Range(0, 12) == 0)
      ASSERT_TRUE(explorer.FindsWayHome()) << "No input works: " << player.Screen().Dump();
    ASSERT_THAT(debts, IsEmpty());
  }
  Director director(player);
  // Purposeful play after the random input: a state that breaks no rule but blocks the story would
  // show here.
  for (int missions = 0; missions < 2; ++missions) ASSERT_NO_THROW(director.PlayNext());
  EXPECT_THAT(referee.Verdict(), IsEmpty());

  for (const auto& [screen, count] : explorer.fumbledFrames) fmt::print("Reached: {} {}\n", screen, count);
  // A service that fails is rightly logged, so those errors are for a person to read.
  const std::vector<std::string> errors = player.Logged(LogLevel::Error);
  // The set prints a repeated error only once.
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
    // Adding `played` gives each visit its own seed, so a save drawn twice is not played the same
    // way twice. A failed ASSERT only leaves PlayRoughly, hence the wrapper that ends this test
    // too.
    ASSERT_NO_FATAL_FAILURE(PlayRoughly(save.CopyInto(folder, Seed() + played), kVisitFrames));
  }
}

// CURAVALE_SHARES says among how many seeds the saves are shared out.
TEST(Endurance, TheStoryGoesOnAfterQuittingAtAnyStepOrClaim) {
  const TempFolder spare;
  const std::vector<StorySave> saves = StorySaves(spare);
  const size_t shares = Setting("CURAVALE_SHARES", 5);
  // With 5 shares, seed 7 starts at index 2 and takes 2, 7, 12 and so on. Any five consecutive
  // seeds together cover every save.
  for (size_t index = Seed() % shares; index < saves.size(); index += shares) {
    SCOPED_TRACE(saves[index].folder);
    // Declared before the player, so that it is destroyed after it and the save's folder lasts as
    // long as the game runs.
    const TempFolder folder;
    Journey player(saves[index].CopyInto(folder));
    Referee referee(player);
    Director director(player);
    EXPECT_NO_THROW(director.PlayNext());
    EXPECT_THAT(referee.Verdict(), IsEmpty());
    EXPECT_THAT(director.screens.flaws, IsEmpty());
  }
}

TEST(Endurance, TheRefereeSeesWhatIsWrong) {
  const auto james = [] { return Profile().GetStaffProfileDataByType("Paramedic_James"); };
  // Each fault is paired with words that the verdict must then contain. The causes are functions
  // that look up their objects when called, because the table is built before the player and its
  // profile exist.
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"is in two rooms", [&] { Room(302)->profileDepartmentData->StaffData.push_back(james()->StaffID); }},
      {"is busy with nothing",
       [&] { UsedStaffManager::Instance()->Add(james()->StaffID, StaffAssignationType::ActiveMission, "MI042"); }},
      {"regains no energy", [] { Profile().GetStaffProfileDataByType("Doctor_Felix")->updateEnergy(-20); }},
      {"is not at the level of its record", [] { ++Room(301)->profileDepartmentData->Level; }},
      {"miscounts its beds", [] { ++HospitalFlowManager::FlowManager("MAIN_HOSPITAL")->TotalBeds; }},
      {"is no longer claimed", [] { Profile().MissionStates.At("MI005")->missionState = MissionStates::Dormant; }},
      {"Done does not go with", [] { ActiveHospital()->isInEditMode = true; }},
      {"Logged: ", [] { GameData::Currencies()->Item(CurrencyTypes::HardCurrency)->Balance(-9999, "", "", ""); }},
  };
  Player player(StartingPoint::LateGame);
  Referee referee(player);
  ASSERT_THAT(referee.Verdict(), IsEmpty());
  // The faults are not undone and pile up, so each pass asks only that its own words are among the
  // complaints.
  for (const auto& [words, cause] : faults) {
    cause();
    EXPECT_THAT(referee.Verdict(), testing::Contains(testing::HasSubstr(words)));
  }
  referee.Restart();
  EXPECT_THAT(referee.Verdict(), testing::Contains(testing::HasSubstr("A restart changed Paramedic_James")));
}

TEST(Endurance, QuittingAsSoonAsAFloorIsClaimedKeepsTheFloor) {
  Journey player(StartingPoint::TutorialDone);
  FinishStoryThrough("MI035");
  providers::LocalBackend::Current().SetBalance("SoftCurrency", 50'000);
  // The balance was changed in the backend, behind the game's back; the restart makes the game
  // load it.
  player.Restart();
  Navigator screens(player);
  screens.GoHome();
  // The claim is checked before each attempt, so the presses stop as soon as it has gone through,
  // and the restart follows with no further play in between. Five attempts are the limit.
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
  // Presses Back in each busy frame, not just once, so no moment of the opening is left out. The
  // pop-up must still appear in spite of it.
  player.afterFrame = [&] {
    if (player.IsBusy()) Slot<Input>().KeyDown(Key::Back);
  };
  player.Tap("BarLevel");
  player.Until("NextRankUpPopUp");
}

}  // namespace
}  // namespace testing_support
