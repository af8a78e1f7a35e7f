// The whole game under rough treatment. These run briefly here; tools/soak runs them at length, by setting
// CURAVALE_SEED, CURAVALE_FRAMES and CURAVALE_KILLS.

#include "engine/base/content.h"
#include "engine/base/text.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/storage/storage.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/profile/profile_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"

namespace testing_support {
namespace {

using namespace game;
using testing::IsEmpty;

constexpr const char* kServices[] = {"backend", "consent", "adverts",   "games",
                                     "social",  "store",   "analytics", "attribution"};

int Setting(const char* name, int usual) {
  const char* text = std::getenv(name);
  return text ? std::stoi(text) : usual;
}

Player::Options Seeded(StartingPoint from) {
  return {.from = from, .seed = static_cast<uint64_t>(Setting("CURAVALE_SEED", 1))};
}

bool HasStarted() {
  return InitializationManager::Instance() && InitializationManager::Instance()->IsInitializationReady;
}

void ExpectNoDebt(const Player& player) {
  const Json state = player.State();
  for (const char* list : {"wallet", "inventory"}) {
    for (const auto& [good, amount] : state[list].Members()) EXPECT_GE(amount.AsInt(), 0) << good;
  }
}

// Some screens ask for a tap anywhere or for the back key, and offer a button only after it.
void ExpectAWayOn(Player& player) {
  const auto offersButton = [&] { return !player.IsBusy() && !InspectInterface().buttons.empty(); };
  for (int seconds = 0; seconds < 90 && !offersButton(); ++seconds) {
    if (seconds > 10) seconds % 2 ? player.Tap(Vec2{640, 360}) : player.Back();
    player.Wait(1);
  }
  ASSERT_TRUE(offersButton()) << "No input works: " << player.Screen().Dump();
}

class RandomInput : public testing::TestWithParam<StartingPoint> {};

TEST_P(RandomInput, WithRestartsClockJumpsAndFailingServicesBreaksNothing) {
  constexpr int kRoundFrames = 500;
  Player player(Seeded(GetParam()));
  Random random(Setting("CURAVALE_SEED", 1));
  std::set<std::string> seen;
  player.afterFrame = [&] {
    if (Time().frame % 20 == 0) seen.insert(player.Top());
  };
  for (int frames = 0; frames < Setting("CURAVALE_FRAMES", 3000); frames += kRoundFrames) {
    const char* service = kServices[random.Range(0, std::ssize(kServices))];
    const int trouble = random.Range(0, 20);
    SCOPED_TRACE(fmt::format("after {} frames, trouble {}, service {}", frames, trouble, service));
    if (trouble < 4) player.Service(service, "fail");
    if (trouble == 4) player.Service(service, "silent");
    if (trouble == 5 || trouble == 6) player.Skip(random.Range(30, 3600));
    if (trouble == 7) player.Skip(random.Range(3600, 3 * 86'400));
    player.Monkey(kRoundFrames);
    player.Service(service, "ok");
    // An answer that never came may be awaited for ever, as it would be on a phone.
    if (trouble == 4) player.Restart(random.Range(0, 86'400));
    if (trouble == 8) player.KillAndRestart();

    ASSERT_NO_FATAL_FAILURE(ExpectAWayOn(player));
    ASSERT_THAT(player.Logged(LogLevel::Exception), IsEmpty()) << player.Top();
    ExpectNoDebt(player);
  }
  fmt::print("Seen: {}\n", Join(std::vector(seen.begin(), seen.end()), " "));
  const std::vector<std::string> errors = player.Logged(LogLevel::Error);
  for (const std::string& error : std::set(errors.begin(), errors.end())) fmt::print("Logged: {}\n", error);
}
INSTANTIATE_TEST_SUITE_P(From, RandomInput, testing::ValuesIn(EnumValues<StartingPoint>()),
                         [](const auto& each) { return EnumName(each.param); });

TEST(Endurance, TheBackKeyIsSafeInEveryFrameOfAPopUpsOpening) {
  Journey player(StartingPoint::TutorialDone);
  player.afterFrame = [&] {
    if (player.IsBusy()) Slot<Input>().KeyDown(Key::Back);
  };
  player.Tap("BarLevel");
  player.Until("NextRankUpPopUp");
}

// What a kill must not tear apart: the balances, and the rooms and staff that were bought with them.
std::string Possessions() {
  std::string text;
  for (const char* currency : {"SoftCurrency", "HardCurrency", "CvCurrency"}) {
    text += fmt::format("{} {}\n", currency, providers::LocalBackend::Current().BalanceOf(currency));
  }
  for (const auto& staff : Profile().StaffOwned) text += fmt::format("staff {}\n", staff->StaffID);
  for (const DepartmentType type : EnumValues<DepartmentType>()) {
    text += fmt::format("{} {}\n", type, Profile().GetOwnedRoomAmount(type, "MAIN_HOSPITAL"));
  }
  return text;
}

TEST(Endurance, AKillAtARandomMomentKeepsWhatWasLastCommitted) {
  struct Killed {};
  Player player(Seeded(StartingPoint::LateGame));
  Random random(Setting("CURAVALE_SEED", 1));
  for (int kill = 0; kill < Setting("CURAVALE_KILLS", 3); ++kill) {
    std::string committed = Possessions();
    int framesLeft = random.Range(1, 1200);
    player.afterFrame = [&] {
      if (HasStarted() && !Slot<Storage>().Data().HasChanges()) committed = Possessions();
      if (--framesLeft == 0) throw Killed();
    };
    EXPECT_THROW(player.Monkey(1200), Killed);
    player.afterFrame = nullptr;
    player.KillAndRestart();
    ASSERT_EQ(Slot<Storage>().Data().HowOpened(), Store::Opening::Intact);
    player.WaitFor(HasStarted, "the start-up", 90);
    // A package that was paid for but not yet committed is rightly delivered now.
    const bool delivered = std::ranges::any_of(providers::LocalBackend::Current().TrackedEvents(),
                                               [](const auto& event) { return event.name == "iapPurchased"; });
    ASSERT_TRUE(delivered || Possessions() == committed) << committed << "became\n" << Possessions();
    player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView" && !player.IsBusy(); }, "the hospital");
    ASSERT_THAT(player.Logged(LogLevel::Exception), IsEmpty());
  }
}

TEST(Endurance, AGarbledSaveIsAnnouncedAndTheLastGoodStartGoesOn) {
  const TempFolder folder;
  const Player::Options options{.from = StartingPoint::TutorialDone, .dataFolder = folder.Path()};
  const int cash = Journey(options).Amount("SoftCurrency");
  std::string save = Content(folder.Path()).Read(Store::kFileName).value();
  ASSERT_TRUE(Contains(save, "Robin"));
  for (size_t at; (at = save.find("Robin")) != std::string::npos;) save[at] = 'B';
  folder.Write(std::string(Store::kFileName), save);

  Journey player({.dataFolder = folder.Path()});
  player.AllowError("was damaged");
  player.Frames(2);
  EXPECT_TRUE(player.Sees("Your saved game was damaged"));
  ReachHospital(player);
  EXPECT_EQ(Profile().PlayerName, "Robin");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash);
}

}  // namespace
}  // namespace testing_support
