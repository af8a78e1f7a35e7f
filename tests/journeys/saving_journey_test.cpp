// What the saved game survives: a process that is really killed, a full disk, and files that are cut or garbled.

#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/content.h"
#include "engine/base/text.h"
#include "engine/storage/storage.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/rows/item_enums.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/profile_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/explorer.h"
#include "support/journey.h"
#include "support/rough_play.h"

namespace testing_support {
namespace {

using namespace game;
using namespace std::chrono_literals;
using testing::IsEmpty;
using Microseconds = std::chrono::microseconds;

// What must never be torn apart: the balances, and the rooms, staff and missions that cost or paid them.
std::string Possessions() {
  // The set sorts the lines and folds equal ones, so two snapshots can be compared as plain text
  // whatever order the lists hold their entries in.
  std::set<std::string> lines;
  const auto& holdings = Nexaro::Instance()->PlayerData;
  for (const auto& each : holdings.Wallet.Currencies)
    lines.insert(fmt::format("{} {}", each.name, each.currentBalance));
  for (const auto& item : holdings.Inventory.Items) {
    // Every start takes away the second copy of a recruit, and the builder's item: the profile keeps both.
    if (item.name == "BuilderConsumable") continue;
    // An item that names a staff member counts once at most, so 2 and 1 both give 1. An amount of
    // 0 gives no line, which makes a spent item equal to one that was never owned.
    const int amount = Profile().GetStaffProfileDataByType(item.name) ? std::min(item.amount, 1) : item.amount;
    if (amount != 0) lines.insert(fmt::format("{} {}", item.name, amount));
  }
  // The builder is read from the profile here because the inventory's copy was passed over above.
  if (Profile().GetConsumableDescriptor(ConsumableType::BuilderConsumable)->collected > 0) lines.insert("builder");
  for (const auto& staff : Profile().StaffOwned) lines.insert(fmt::format("staff {}", staff->StaffTypeID));
  for (const auto& room : Profile().DepartmentsOwned) {
    // A floor's records go by the clock, when it is finished; the count of floors stays.
    if (room->Type == DepartmentType::EXPANSION_FLOOR || room->Type == DepartmentType::EMPTY) continue;
    lines.insert(fmt::format("{} {} {}", room->HospitalId, room->RoomNumber, room->Type));
  }
  for (const auto& [hospital, floors] : Profile().HospitalExtraFloors)
    lines.insert(fmt::format("{} has {} more floors", hospital, floors->ownedExtraFloors));
  for (const auto& [id, mission] : Profile().MissionStates) {
    if (mission->missionState == MissionStates::Killed) lines.insert("claimed " + id);
  }
  return Join(std::vector(lines.begin(), lines.end()), "\n");
}

// Both sides of a comparison go through a start-up first, so what a start takes away is missing
// from both.
std::string PossessionsAtStart(Player& player) {
  SitThroughStartUp(player);
  return Possessions();
}

// A missing entry reads as an empty object, so a save that never saw a purchase counts as having
// no payment pending.
bool IsPaymentPending() { return Slot<Storage>().Data().Get("service-store", "pending").value_or("{}") != "{}"; }

// The log is read after the walk home, so an exception thrown on the way fails the check as well.
void ExpectPlayable(Player& player) {
  EXPECT_TRUE(Explorer(player, Seed()).FindsWayHome()) << player.Screen().Dump();
  EXPECT_THAT(player.Logged(LogLevel::Exception), IsEmpty());
}

// ---- Kills. The test runs itself again as the victim, which the system kills at the moment that it asks for.

NAMED_ENUM(Moment, Play, Commit, Purchase, Start, FirstStart);

// Its presence alone turns a process into the victim; its value is the order as JSON.
constexpr const char* kOrderVariable = "CURAVALE_VICTIM";
constexpr const char* kDiary = "diary";

// Arms a timer and returns at once; the process goes on until the kernel sends SIGKILL. That
// signal cannot be caught, so no destructor runs and no buffer is flushed.
void BeKilledIn(Microseconds delay) {
  sigevent event{.sigev_signo = SIGKILL, .sigev_notify = SIGEV_SIGNAL};
  timer_t timer;
  // A delay of 1,500,000 microseconds becomes 1 second and 500,000,001 nanoseconds. The extra
  // nanosecond matters for a delay of 0, because an all-zero value would disarm the timer and
  // nobody would be killed.
  const itimerspec when{.it_value = {delay / 1s, std::chrono::nanoseconds(delay % 1s).count() + 1}};
  // Aborting ends the victim with another signal than SIGKILL, which the parent reports, where
  // going on would mean playing forever.
  if (timer_create(CLOCK_MONOTONIC, &event, &timer) != 0 || timer_settime(timer, 0, &when, nullptr) != 0) std::abort();
}

// Writes a line into the data folder's diary as each commit begins, and another when it has ended.
class Victim {
 public:
  explicit Victim(const Json& order) : _order(order), _random(order["seed"].AsInt()) {}

  // Kills meant for a start are arranged before the player exists, the others after start-up, so
  // that each falls in the phase it is named for. Nothing but the kill ends this method.
  [[noreturn]] void Run() {
    const Moment moment = EnumFromName<Moment>(_order["moment"].Text()).value();
    // Half of these fall while the save file is opened and copied.
    if (moment == Moment::Start || moment == Moment::FirstStart) {
      if (_random.Range(0, 2) == 0) {
        KillOnceOpening();
      } else {
        KillAfter(_random.Range(1, moment == Moment::Start ? 60 : 300));
      }
    }
    Player player({.dataFolder = _order["folder"].Text(),
                   .seed = static_cast<uint64_t>(_order["seed"].AsInt()),
                   .time = DateTime(std::stoll(_order["time"].Text()), DateTimeKind::Utc)});
    Explorer explorer(player, _random.Range(0, 1 << 30));
    // The hook must be in place before start-up is sat through: the frame countdown and the diary
    // both depend on OnFrame.
    explorer.afterFrame = [this] { OnFrame(); };
    SitThroughStartUp(player);
    if (moment == Moment::Play) KillAfter(_random.Range(1, 3000));
    if (moment == Moment::Commit) _commitsLeft = _random.Range(1, 30);
    if (moment == Moment::Purchase) Purchase(player, explorer);
    for (;;) {
      explorer.Wander();
      explorer.Fumble(400);
    }
  }

 private:
  void KillAfter(int frames) { _framesLeft = frames; }
  // The delay is drawn anew each time, so the kill can land anywhere in the span and not only on a
  // frame's edge.
  void KillWithin(Microseconds most) { BeKilledIn(Microseconds(_random.Range(0, static_cast<int>(most.count())))); }

  void KillOnceOpening() {
    const std::filesystem::path lock = _order["folder"].Text() + "/save.db-shm";
    // The wait needs a thread of its own because the main thread is busy opening the save. SQLite
    // makes the -shm file when it opens a database in WAL mode, so its appearance marks the
    // opening. Capturing this is sound as Run never returns.
    std::thread([this, lock] {
      while (!std::filesystem::exists(lock)) std::this_thread::sleep_for(100us);
      KillWithin(5ms);
    }).detach();
  }

  // Dies within a few frames of the tap that pays. Early in the story, when there is no store, it dies later.
  void Purchase(Player& player, Explorer& explorer) {
    // A fallback for a purchase that never gets as far as a payment. OnFrame replaces it with a
    // much shorter count once the payment is pending.
    KillAfter(5000);
    if (!explorer.FindsWayHome()) return;
    // Either exception only ends the attempt; Run then wanders on until the fallback count is used
    // up.
    try {
      Navigator screens(player);
      screens.GoHome();
      for (const char* button : {"HudStore", "Tab_Gems", "Offer_curavale.gems.pouch"}) screens.Press(button);
      screens.WaitFor([&] { return player.CanTap("PurchaseAccept"); }, "the platform's store");
      // Set before the tap, so that OnFrame is already watching when the payment is written down.
      _isPaying = true;
      screens.Press("PurchaseAccept");
    } catch (const PlayError&) {
    } catch (const LedAway&) {
    }
  }

  void OnFrame() {
    // The flag keeps the listener from being added on every frame, which would write each commit
    // into the diary many times over.
    if (IsGameReady() && !Slot<Witness>().isListening) {
      Slot<Witness>().isListening = true;
      Slot<Storage>().beforeCommit.Add(kNoOwner, [this] { OnCommit(); });
    }
    // The storage announces only the beginning of a commit, so its end is noted at the next frame.
    // A kill in between leaves a commit that may be complete but has no end in the diary; the test
    // accepts both outcomes.
    if (std::exchange(_isCommitting, false)) Note(Json::Object({{"ended", true}}));
    if (_isPaying && IsPaymentPending()) {
      _isPaying = false;
      KillAfter(_random.Range(1, 4));
    }
    // The count rests at -1 and moves away from zero, so nothing happens until KillAfter sets a
    // positive number. The same holds for the count of commits.
    if (--_framesLeft == 0) KillWithin(1ms);
  }

  void OnCommit() {
    // Possessions reads the profile, which cannot be relied on before the game is ready.
    if (!IsGameReady()) return;
    _isCommitting = true;
    Note(Json::Object({{"possessions", Possessions()},
                       {"pending", IsPaymentPending()},
                       {"time", std::to_string(Slot<Clock>().UtcNow().Ticks())}}));
    // The timer is armed just before the commit goes on, so the kill falls within it or shortly
    // after.
    if (--_commitsLeft == 0) KillWithin(600us);
  }

  void Note(const Json& line) {
    // The stream is closed at the end of the statement, so the line is with the kernel before the
    // commit goes on and outlives the process.
    std::ofstream(_order["folder"].Text() + "/" + kDiary, std::ios::app) << line.Dump() + "\n";
  }

  struct Witness {
    bool isListening = false;
  };

  Json _order;
  Random _random;
  int _framesLeft = -1;
  int _commitsLeft = -1;
  bool _isCommitting = false;
  bool _isPaying = false;
};

// Has to be the first statement of each test that kills, because the victim is this program run
// again with the same test selected. In the parent the variable is unset and the call does
// nothing.
void PlayTheVictimIfAsked() {
  if (const char* order = std::getenv(kOrderVariable)) Victim(Json::Parse(order)).Run();
}

// Answers the lines of the victim's diary.
std::vector<Json> KillAVictim(const Player::Options& options, Moment moment) {
  const Json order = Json::Object({{"folder", options.dataFolder},
                                   {"seed", static_cast<int>(options.seed)},
                                   {"time", std::to_string(options.time.Ticks())},
                                   {"moment", EnumName(moment)}});
  const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
  std::string program = std::filesystem::read_symlink("/proc/self/exe");
  std::string filter = fmt::format("--gtest_filter={}.{}", test.test_suite_name(), test.name());
  std::string brief = "--gtest_brief=1";
  char* const arguments[] = {program.data(), filter.data(), brief.data(), nullptr};
  // The child inherits the order through the environment. It is unset after the wait, or the next
  // test that asks would take the parent itself for a victim.
  setenv(kOrderVariable, order.Dump().c_str(), 1);
  pid_t victim = 0;
  int status = 0;
  // If the spawn fails, status stays 0, which is no death by signal, so the expectation below
  // fails.
  if (posix_spawn(&victim, "/proc/self/exe", nullptr, nullptr, arguments, environ) == 0) waitpid(victim, &status, 0);
  unsetenv(kOrderVariable);
  EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "The victim ended otherwise: " << status;

  std::vector<Json> diary;
  // A missing diary gives no entries, as when the kill comes before the game is ready. The empty
  // piece after the last newline, or a line cut short, does not parse and is dropped.
  for (const std::string& line : Split(Content(options.dataFolder).Read(kDiary).value_or(""), '\n')) {
    if (const auto entry = Json::TryParse(line)) diary.push_back(*entry);
  }
  std::filesystem::remove(std::filesystem::path(options.dataFolder) / kDiary);
  return diary;
}

// A late game, or with CURAVALE_SAVES any moment of the story.
Player::Options SomeSavedGame(const TempFolder& folder, Random& random) {
  if (const char* kept = std::getenv("CURAVALE_SAVES")) {
    const std::vector<StorySave> saves = StorySavesIn(kept);
    return saves[random.Range(0, std::ssize(saves))].CopyInto(folder, Seed());
  }
  // This player exists to fill the folder and to tell the time; it is gone when the function
  // returns, so the folder is free for the next one.
  const Player player({.from = StartingPoint::LateGame, .dataFolder = folder.Path()});
  return {.dataFolder = folder.Path(), .seed = Seed(), .time = Slot<Clock>().UtcNow()};
}

// Plays a little and quits, leaving the options ready for the next start. Answers the possessions.
std::string PlayOnAndQuit(std::optional<Player>& player, Player::Options& options) {
  // The restart comes after the exploring, so the snapshot shows what a fresh start makes of the
  // save, as the later comparisons do.
  ExpectPlayable(*player);
  player->Restart();
  const std::string possessions = PossessionsAtStart(*player);
  options.time = Slot<Clock>().UtcNow();
  options.seed += 1000;
  // The game has to be closed before the victim opens the same folder.
  player.reset();
  return possessions;
}

// After each kill the save must equal the last commit that ended or the one that had begun, never
// a mixture of the two.
TEST(Saving, AKilledProcessKeepsItsLastCommitWhole) {
  PlayTheVictimIfAsked();
  const TempFolder folder;
  Random random(Seed());
  Player::Options options = SomeSavedGame(folder, random);
  std::optional<Player> player(options);
  for (int kill = 0; kill < Setting("CURAVALE_KILLS", 4); ++kill) {
    // Kills 0 to 3 are Play, Commit, Purchase and Start, and kill 4 is Play again. FirstStart
    // needs an empty folder and has its own test.
    const auto moment = static_cast<Moment>(kill % 4);
    SCOPED_TRACE(fmt::format("kill {}, in {}", kill, moment));
    Json ended = Json::Object({{"possessions", PlayOnAndQuit(player, options)}, {"pending", false}});
    Json begun = ended;
    bool wasCommitting = false;
    // Replays the diary. For the lines A, ended, B the loop finishes with ended = A, begun = B and
    // wasCommitting true, so either is allowed. For A, ended both are A, so a finished commit must
    // have been kept.
    for (const Json& line : KillAVictim(options, moment)) {
      wasCommitting = !line.Has("ended");
      ended = begun;
      if (!wasCommitting) continue;
      // In a purchase, the commit that records the payment has pending true and must leave the
      // possessions equal; the one that clears it must change them.
      begun = line;
      // A package is granted in the very commit that forgets its payment, and so exactly once.
      if (begun["pending"].AsBool() || ended["pending"].AsBool())
        EXPECT_EQ(begun["possessions"].Text() == ended["possessions"].Text(), begun["pending"].AsBool());
      // The next start takes up the clock where the last noted commit left it.
      options.time = DateTime(std::stoll(line["time"].Text()), DateTimeKind::Utc);
    }

    player.emplace(options);
    ASSERT_EQ(Slot<Storage>().Data().HowOpened(), Store::Opening::Intact);
    // Read before start-up is sat through, since the package may be granted during it.
    const bool wasPending = IsPaymentPending();
    const std::string found = PossessionsAtStart(*player);
    fmt::print("Killed: {}{}{}\n", moment, wasCommitting ? ", inside a commit" : "",
               wasPending ? ", with a package paid for" : "");
    if (wasPending) {
      player->WaitFor([] { return !IsPaymentPending(); }, "the package");
      player->Frames(2);
      // If the last commit begun had no payment pending but the save does, the save holds the
      // commit before it, so that one is the yardstick.
      EXPECT_NE(Possessions(), (begun["pending"].AsBool() ? begun : ended)["possessions"].Text());
    } else if (found != begun["possessions"].Text()) {
      ASSERT_EQ(found, ended["possessions"].Text());
    }
  }
  ExpectPlayable(*player);
}

TEST(Saving, AKillInTheFirstStartLeavesAWholeNewGame) {
  PlayTheVictimIfAsked();
  const auto possessionsInHospital = [](Player& player) {
    SitThroughStartUp(player);
    player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView" && !player.IsBusy(); }, "the hospital",
                   90);
    return Possessions();
  };
  std::optional<Journey> player(std::in_place);
  const std::string usual = possessionsInHospital(*player);
  // The step of 4 makes one kill here for every four in the test above: a setting of 4 gives one,
  // 8 gives two, each with its own seed and folder.
  for (int kill = 0; kill < Setting("CURAVALE_KILLS", 4); kill += 4) {
    const TempFolder folder;
    const Player::Options options{.dataFolder = folder.Path(), .seed = Seed() * 1000 + kill};
    KillAVictim(options, Moment::FirstStart);
    fmt::print("Killed: FirstStart\n");
    player.emplace(options);
    EXPECT_EQ(possessionsInHospital(*player), usual);
  }
}

// ---- A full disk

// While it lives, nothing can be written beyond the first bytes of a file.
class FullDisk {
 public:
  // By default a write beyond the limit ends the process with SIGXFSZ. With the signal ignored the
  // write fails with an error instead, which is what the storage has to handle.
  FullDisk() : _handler(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &_usual);
    // Only the soft limit is lowered. An ordinary process could not raise the hard limit again
    // afterwards.
    const rlimit full{16, _usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() {
    // The limit is lifted before the handler returns; the other way round, a write in between
    // could kill the process.
    setrlimit(RLIMIT_FSIZE, &_usual);
    std::signal(SIGXFSZ, _handler);
  }

 private:
  rlimit _usual;
  void (*_handler)(int);
};

TEST(Saving, AFullDiskIsShownAndCostsNothingThatWasCommitted) {
  constexpr const char* kNotice = "cannot be written";
  const TempFolder folder;
  Random random(Seed());
  Player::Options options = SomeSavedGame(folder, random);
  std::optional<Player> player(options);
  // Declared after the player and so destroyed before it: if the test is left early, the disk has
  // room again when the game closes.
  std::optional<FullDisk> fullDisk;
  const auto playOnFullDisk = [&] {
    Explorer explorer(*player, random.Range(0, 1 << 30));
    SitThroughStartUp(*player);
    fullDisk.emplace();
    explorer.Wander();
    // Saving by hand makes sure that there is something to write, even if the wandering changed
    // nothing.
    ProfileManager::Instance()->SaveProfile();
    player->WaitFor([&] { return player->Sees(kNotice); }, "the notice");
  };

  // Room is made in time: all that was done meanwhile is kept.
  playOnFullDisk();
  fullDisk.reset();
  // A hidden notice alone would not prove a commit, so the storage must also have no changes left.
  player->WaitFor([&] { return !player->Sees(kNotice) && !Slot<Storage>().Data().HasChanges(); }, "the commit");
  const std::string committed = Possessions();
  player->KillAndRestart();
  EXPECT_EQ(PossessionsAtStart(*player), committed);

  // It is not: the game is as it was, and a start meanwhile either works or says why it cannot.
  playOnFullDisk();
  options.time = Slot<Clock>().UtcNow();
  player.reset();
  // Starts as the notice, so a start that succeeds passes the check below, while a refusal has to
  // contain the same words.
  std::string refusal = kNotice;
  try {
    player.emplace(options);
    player.reset();
  } catch (const StorageError& error) {
    refusal = error.what();
  }
  fullDisk.reset();
  EXPECT_THAT(refusal, testing::HasSubstr(kNotice));
  player.emplace(options);
  EXPECT_EQ(Slot<Storage>().Data().HowOpened(), Store::Opening::Intact);
  EXPECT_EQ(PossessionsAtStart(*player), committed);
  ExpectPlayable(*player);
}

// ---- Damage

TEST(Saving, ACutOrGarbledFileLosesNothingSilently) {
  Random random(Seed());
  const TempFolder killed;
  Player::Options options;
  std::string latest;
  std::set<std::string> committed;
  {
    const TempFolder folder;
    options = SomeSavedGame(folder, random);
    Player player(options);
    committed.insert(PossessionsAtStart(player));
    // Collects each state that was handed to a commit and remembers the newest, which is the only
    // one a silent start may show.
    Slot<Storage>().beforeCommit.Add(kNoOwner, [&] { committed.insert(latest = Possessions()); });
    Navigator(player).GoHome();
    providers::LocalBackend::Current().SetBalance("SoftCurrency", player.Amount("SoftCurrency") + 1);
    providers::LocalBackend::Current().Call("updatePlayerData", {});
    player.Wait(1);
    options.time = Slot<Clock>().UtcNow();
    // Copied while the game still runs, so the files are as a kill would leave them, with the -wal
    // file not yet folded into the database.
    std::filesystem::copy(folder.Path(), killed.Path());
    // Closing the game may commit once more; without this, latest could move past what the copy
    // holds.
    Slot<Storage>().beforeCommit = nullptr;
  }

  for (int round = 0; round < Setting("CURAVALE_KILLS", 4); ++round) {
    const TempFolder folder;
    std::filesystem::copy(killed.Path(), options.dataFolder = folder.Path());
    const std::string file = round % 2 == 0 ? "save.db" : "save.db-wal";
    std::string bytes = Content(folder.Path()).Read(file).value();
    const size_t at = random.Range(0, std::ssize(bytes));
    // Rounds 0 and 1 cut save.db and its -wal, rounds 2 and 3 garble them, and round 4 begins
    // again.
    const bool isCut = round % 4 < 2;
    // Flips the lowest bit of every 1021st byte: in 3000 bytes from 100 on, those at 100, 1121 and
    // 2142. A cut file keeps only the bytes before the first flip.
    for (size_t index = at; index < bytes.size(); index += 1021) bytes[index] ^= 1;
    folder.Write(file, isCut ? bytes.substr(0, at) : bytes);
    SCOPED_TRACE(fmt::format("{} {} from byte {}", file, isCut ? "cut" : "garbled", at));

    Player player(options);
    player.Frames(2);
    // Looked up before start-up is sat through, because the notice may be gone afterwards.
    const bool isTold = player.Sees("saved game");
    const std::string found = PossessionsAtStart(player);
    EXPECT_TRUE(committed.contains(found)) << found;
    // Falling back to an older commit is allowed, but only if the player is told.
    if (!isTold) EXPECT_EQ(found, latest);
    ExpectPlayable(player);
  }
}

TEST(Saving, AGarbledSaveIsAnnouncedAndTheLastGoodStartGoesOn) {
  const TempFolder folder;
  const Player::Options options{.from = StartingPoint::TutorialDone, .dataFolder = folder.Path()};
  // The temporary Journey ends with this statement, so the game is closed before its file is read.
  const int cash = Journey(options).Amount("SoftCurrency");
  std::string save = Content(folder.Path()).Read(Store::kFileName).value();
  // Without a readable name in the file the loop below would damage nothing, and the test would
  // prove nothing.
  ASSERT_TRUE(Contains(save, "Robin"));
  // Each Robin becomes Bobin, so the search runs out in the end. The file keeps its length and
  // layout; only its content is wrong.
  for (size_t at; (at = save.find("Robin")) != std::string::npos;) save[at] = 'B';
  folder.Write(std::string(Store::kFileName), save);

  Journey player({.dataFolder = folder.Path()});
  player.AllowError("was damaged");
  player.Frames(2);
  EXPECT_TRUE(player.Sees("Your saved game was damaged"));
  ReachHospital(player);
  // No Robin was left in the damaged file, so the name must have come from another copy.
  EXPECT_EQ(Profile().PlayerName, "Robin");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash);
}

}  // namespace
}  // namespace testing_support
