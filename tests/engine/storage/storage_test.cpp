/*
 * Checks that saved data survives kills, damaged files, failed writes and a vanished folder, and
 * that no commit is kept by halves or lost without notice. Some tests play whole runs of the game:
 * Start builds fresh slots and opens the folder, Preferences or Data change values, a frame or
 * Quit gets them written, and another Start reads back what lasted. Others use Store directly,
 * where Set gathers changes and Commit writes them. A folder can be open in one Store at a time,
 * so a running one has to be closed before the next can open.
 */
#include "engine/storage/storage.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/storage/install.h"
#include "engine/storage/preferences.h"
#include "support/temp_folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::ThrowsMessage;

class StorageTest : public testing::Test {
 protected:
  // Starts a run of the game; the one before it ends as if it had been killed.
  Storage& Start() {
    // Tearing down the old slots also ends the life of whatever an earlier Start returned, so
    // don't keep that reference across another call.
    slots.reset();
    slots.emplace();
    Slot<LogSink>().write = [](LogLevel, std::string_view) {};
    InstallStorage();
    Slot<Storage>().Open(folder.Path());
    return Slot<Storage>();
  }
  static void Frame() { Slot<World>().RunFrame(1 / 60.0f); }

  // Declared before the slots and so destroyed after them: the open store goes first, then its
  // folder.
  testing_support::TempFolder folder;
  std::optional<Slots> slots;
};

TEST_F(StorageTest, PreferencesLastOnceTheirFrameHasEnded) {
  // The length is given because the text contains a NUL, where a plain C string would end: 26
  // characters, the NUL and the two bytes of é make 29.
  const std::string awkward("'); DROP TABLE entries; --\0é", 29);
  Start();
  Preferences::SetInt("level", -7);
  Preferences::SetString(awkward, awkward);
  Preferences::SetString("empty", "");
  Preferences::SetString("gone", "soon");
  Frame();
  Preferences::DeleteKey("gone");
  Frame();
  // No frame follows this change, so the next run must not find it and falls back to the default
  // 5.
  Preferences::SetInt("unfinished", 1);

  Start();
  EXPECT_EQ(Preferences::GetInt("level"), -7);
  // The key holds an integer, so reading it as a text yields the default rather than "-7".
  EXPECT_EQ(Preferences::GetString("level", "not a text"), "not a text");
  EXPECT_EQ(Preferences::GetString(awkward), awkward);
  EXPECT_EQ(Preferences::GetString("empty", "default"), "");
  EXPECT_FALSE(Preferences::HasKey("gone"));
  EXPECT_EQ(Preferences::GetInt("unfinished", 5), 5);
}

TEST_F(StorageTest, AWaitingReplyHoldsTheCommitAndWhatBelongsToAChangeGoesWithIt) {
  bool waiting = true;
  const auto buy = [&] {
    Storage& storage = Start();
    storage.HoldCommitWhile([&] { return waiting; });
    // Runs as part of the commit, so "rooms" must be saved together with "cash". It also starts a
    // new wait, which must come too late to stop the commit already under way.
    storage.beforeCommit.Add(kNoOwner, [&] {
      Preferences::SetInt("rooms", 1);
      waiting = true;
    });
    storage.Data().Set("backend", "cash", "50");
    Frame();
  };
  buy();
  // The reply is still awaited here, so even quitting must not write the purchase.
  Slot<World>().Quit();
  EXPECT_EQ(Start().Data().Get("backend", "cash"), std::nullopt);

  waiting = false;
  buy();
  EXPECT_EQ(Start().Data().Get("backend", "cash"), "50");
  EXPECT_EQ(Preferences::GetInt("rooms"), 1);
}

TEST_F(StorageTest, WhatIsSavedOnQuittingIsWrittenThoughSavingAsksAService) {
  bool waiting = false;
  Start().HoldCommitWhile([&] { return waiting; });
  Frame();
  // Set while nothing is awaited; the wait begins only just before Quit, which must write the key
  // nevertheless. In the test above, a frame had already been held back when the game quit.
  Preferences::SetInt("goodbye", 1);
  waiting = true;
  Slot<World>().Quit();
  Start();
  EXPECT_TRUE(Preferences::HasKey("goodbye"));
}

TEST_F(StorageTest, ASecondInstanceAndAnUnwritableFolderAreRefused) {
  Start();
  EXPECT_THAT([&] { Store second(folder.Path()); }, ThrowsMessage<StorageError>(HasSubstr("already running")));
  // With an ordinary file in the middle of the path, the folder below it can't be created, not
  // even by root.
  folder.Write("file", "");
  EXPECT_THAT([&] { Store store(folder.Path() + "/file/data"); },
              ThrowsMessage<StorageError>(HasSubstr("cannot be written")));
}

TEST_F(StorageTest, AGameWhoseFilesWereDeletedBeginsWithoutAWarning) {
  Start();
  Preferences::SetInt("level", 3);
  Frame();
  slots.reset();
  // With the backup gone too, nothing tells of an earlier game, so this counts as Intact and not
  // as StartedAfresh.
  for (const char* file : {"save.db", "save.backup.db"}) fs::remove(fs::path(folder.Path()) / file);
  EXPECT_EQ(Start().Data().HowOpened(), Store::Opening::Intact);
}

// Acts as an ordinary user, since root may write to any file.
class OrdinaryUser {
 public:
  // Root first hands the folder over, as the ordinary user couldn't write there otherwise. Keeping
  // 0 as the saved user id is what lets the destructor switch back. For anyone but root nothing
  // changes.
  explicit OrdinaryUser(const std::string& home) {
    constexpr uid_t kNobody = 65534;
    if (_user == 0) EXPECT_TRUE(chown(home.c_str(), kNobody, kNobody) == 0 && setresuid(kNobody, kNobody, 0) == 0);
  }
  ~OrdinaryUser() { EXPECT_EQ(setresuid(_user, _user, _user), 0); }

 private:
  uid_t _user = geteuid();
};

TEST_F(StorageTest, AReadOnlyFileIsRefusedOnlyWhileItIsSo) {
  const OrdinaryUser user(folder.Path());
  const auto save = [&](std::string level) {
    Store store(folder.Path());
    store.Set("s", "level", level);
    store.Commit();
  };
  const auto allow = [&](const char* file, fs::perm_options change) {
    fs::permissions(fs::path(folder.Path()) / file, fs::perms::owner_write, change);
  };
  save("1");
  allow("save.db", fs::perm_options::remove);
  EXPECT_THAT([&] { save("2"); }, ThrowsMessage<StorageError>(HasSubstr("cannot be written")));
  allow("save.db", fs::perm_options::add);
  EXPECT_NO_THROW(save("3"));

  // Nor does a read-only backup pass that on to the file which is restored from it.
  allow("save.backup.db", fs::perm_options::remove);
  // An empty save counts as damaged, which forces the next opening to restore from the read-only
  // backup.
  folder.Write("save.db", "");
  EXPECT_NO_THROW(save("4"));
  EXPECT_EQ(Store(folder.Path()).Get("s", "level"), "4");
}

TEST_F(StorageTest, ADamagedFileIsSetAsideAndTheLastGoodStartRestored) {
  Start();
  Preferences::SetInt("level", 3);
  Frame();
  // A second good start, this time with level 3 already in the save, is the state that the
  // restores below go back to.
  Start();
  int number = 0;
  // Each damaged file is kept under the next number: save.db.damaged-1 has 5000 bytes and
  // save.db.damaged-2 has none, which shows that the first isn't overwritten.
  for (const std::string& damage : {std::string(5000, 'x'), std::string()}) {
    slots.reset();
    folder.Write("save.db", damage);
    EXPECT_EQ(Start().Data().HowOpened(), Store::Opening::RestoredFromBackup);
    EXPECT_EQ(Preferences::GetInt("level"), 3);
    EXPECT_EQ(fs::file_size(fmt::format("{}/save.db.damaged-{}", folder.Path(), ++number)), damage.size());
  }

  // The backup's damaged files are numbered apart from those of save.db, so the count begins at 1
  // again. Two empty files give StartedAfresh, unlike two deleted ones.
  number = 0;
  for (const std::string& damage : {std::string(5000, 'x'), std::string()}) {
    slots.reset();
    for (const char* file : {"save.db", "save.backup.db"}) folder.Write(file, damage);
    EXPECT_EQ(Start().Data().HowOpened(), Store::Opening::StartedAfresh);
    EXPECT_TRUE(fs::exists(fmt::format("{}/save.backup.db.damaged-{}", folder.Path(), ++number)));
  }
}

TEST_F(StorageTest, NoGarbledByteOrCutLosesACommitSilently) {
  const std::string first(6000, 'a'), second(6000, 'b');
  const auto commit = [](Store& store, const std::string& text) {
    for (const char* key : {"wallet", "hospital"}) store.Set("s", key, text);
    store.Commit();
  };
  {
    Store store(folder.Path());
    commit(store, first);
  }
  // While this one is open the folder is as a kill would leave it, with the last commit only in the journal.
  Store running(folder.Path());
  commit(running, second);

  for (const char* name : {"save.db", "save.db-wal"}) {
    const std::string whole = Content(folder.Path()).Read(name).value();
    // Every field of the header, then a spread of the rest.
    for (size_t at = 0; at < whole.size(); at += at < 32 ? 1 : at < 100 ? 4 : 997) {
      std::string garbled = whole;
      garbled[at] ^= 0x55;
      // The cut drops the chosen byte and all after it, so at offset 0 the file is empty.
      for (const std::string& damaged : {garbled, whole.substr(0, at)}) {
        SCOPED_TRACE(fmt::format("{} {} at {}", name, damaged == garbled ? "garbled" : "cut", at));
        // Every damage gets its own copy, since opening a store may change its files and the
        // original has to stay as it is for the next offset.
        const testing_support::TempFolder copy;
        fs::copy(folder.Path(), copy.Path());
        copy.Write(name, damaged);
        Store store(copy.Path());
        EXPECT_TRUE(store.Get("s", "wallet") == store.Get("s", "hospital"));
        const bool told = store.HowOpened() != Store::Opening::Intact;
        // Falling back to the first commit is allowed only if HowOpened admits that something was
        // wrong.
        EXPECT_TRUE(store.Get("s", "wallet") == second || (told && store.Get("s", "wallet") == first));
        EXPECT_NO_THROW(commit(store, "more"));
      }
    }
  }
}

TEST_F(StorageTest, AFailedWriteIsReportedOnceAndMadeGoodLater) {
  std::vector<std::string> notices;
  Storage& storage = Start();
  storage.writeFailed.Add(kNoOwner, [&](const std::string& message) { notices.push_back(message); });
  storage.writeRecovered.Add(kNoOwner, [&] { notices.push_back("recovered"); });
  const std::string profile(1 << 20, 'p');
  Preferences::SetString("profile", profile);

  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  // Caps the files of the whole process at 65536 bytes, far less than the 1 MiB profile. The hard
  // limit stays, so that the old soft limit can be put back.
  const rlimit fullDisk{1 << 16, limit.rlim_max};
  setrlimit(RLIMIT_FSIZE, &fullDisk);
  // About 6.7 seconds of game time, in which the lasting failure may be announced just once.
  for (int i = 0; i < 400; ++i) Frame();
  setrlimit(RLIMIT_FSIZE, &limit);
  for (int i = 0; i < 400; ++i) Frame();

  EXPECT_THAT(notices, testing::ElementsAre(HasSubstr("cannot be written"), "recovered"));
  Start();
  EXPECT_EQ(Preferences::GetString("profile"), profile);
}

TEST_F(StorageTest, AFolderThatIsTakenAwayIsReportedAndWrittenOnceItIsBack) {
  const fs::path data = fs::path(folder.Path()) / "data", elsewhere = fs::path(folder.Path()) / "elsewhere";
  // Start isn't used because the store must live in a subfolder that can be renamed.
  slots.emplace();
  Slot<LogSink>().write = [](LogLevel, std::string_view) {};
  Slot<Storage>().Open(data);
  std::vector<std::string> notices;
  Slot<Storage>().writeFailed.Add(kNoOwner, [&](const std::string& message) { notices.push_back(message); });
  // Files that are already open stay writable after such a rename, so a commit has to notice by
  // other means that its folder is gone.
  fs::rename(data, elsewhere);
  Preferences::SetInt("level", 3);
  EXPECT_FALSE(Slot<Storage>().Commit());
  EXPECT_THAT(notices, testing::ElementsAre(HasSubstr("moved or deleted")));
  fs::rename(elsewhere, data);
  EXPECT_TRUE(Slot<Storage>().Commit());
}

// Closes `ready` after the first commit. Being noexcept, it never returns into the tests of a forked process.
void CommitForEver(const std::string& folder, int ready) noexcept {
  Store store(folder);
  for (int i = 0;; ++i) {
    // Successive commits use different letters, so a mixture of two would show as unequal values.
    for (const char* key : {"wallet", "hospital"}) store.Set("s", key, std::string(50000, 'a' + i % 26));
    store.Commit();
    if (i == 0) close(ready);
  }
}

TEST_F(StorageTest, AKillNeverLeavesHalfACommit) {
  for (int round = 0; round < 8; ++round) {
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t child = fork();
    if (child == 0) CommitForEver(folder.Path(), ready[1]);
    // The read below ends only when no write end is left open, so the parent has to give up its
    // own. It then returns 0 once the child has made its first commit.
    close(ready[1]);
    char nothing = 0;
    EXPECT_EQ(read(ready[0], &nothing, 1), 0);
    close(ready[0]);
    std::this_thread::sleep_for(std::chrono::microseconds(round * 1700));
    kill(child, SIGKILL);
    // Waits until the child is really gone, so that it no longer holds the folder when the store
    // opens.
    waitpid(child, nullptr, 0);

    const Store store(folder.Path());
    EXPECT_EQ(store.HowOpened(), Store::Opening::Intact);
    // Two missing values would compare equal, hence the check that there is one at all.
    EXPECT_TRUE(store.Get("s", "wallet") && store.Get("s", "wallet") == store.Get("s", "hospital"));
  }
}

}  // namespace
}  // namespace engine
