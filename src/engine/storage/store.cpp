#include "engine/storage/store.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstring>

#include "engine/base/digest.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

// The file's bytes are wrong, as opposed to the file being out of reach.
class DamagedFile : public StorageError {
 public:
  using StorageError::StorageError;
};

constexpr int kMostCommits = 1 << 30;
constexpr uintmax_t kHeaderBytes = 100;

fs::path WithSuffix(fs::path path, std::string_view suffix) { return path += suffix; }

// SQLite checks the structure of its file, but not the bytes of a value.
std::string Checksum(std::string_view section, std::string_view key, std::string_view value) {
  return Sha1(fmt::format("{}\n{}\n{}", section, key, value));
}

// SQLite opens a file that it may not write for reading only, and makes its companions read-only as well, which would
// stop all saving even after the file is writable again. So such a file is not opened, and such companions are mended.
void RequireWritable(const fs::path& file) {
  if (access(file.c_str(), W_OK) != 0 && errno != ENOENT) {
    throw StorageError(fmt::format("The save file {} cannot be written: {}.", file.string(), strerror(errno)));
  }
  std::error_code ignored;
  for (std::string_view suffix : {"-wal", "-shm"})
    fs::permissions(WithSuffix(file, suffix), fs::perms::owner_write, fs::perm_options::add, ignored);
}

// SQLite takes a file that is cut to nothing for a new one.
bool HoldsData(const fs::path& file) { return fs::exists(file) && fs::file_size(file) >= kHeaderBytes; }

// Renames a database and its journal to a name that no file has yet.
void SetAside(const fs::path& file) {
  fs::path target;
  int number = 0;
  do {
    target = WithSuffix(file, fmt::format(".damaged-{}", ++number));
  } while (fs::exists(target) || fs::exists(WithSuffix(target, "-wal")));
  for (std::string_view suffix : {"", "-wal", "-shm"}) {
    if (fs::exists(WithSuffix(file, suffix))) fs::rename(WithSuffix(file, suffix), WithSuffix(target, suffix));
  }
}

}  // namespace

// Keeps other instances out of the data folder. The system lets go of it however the process ends. Its file notes the
// number of the last commit, because SQLite drops a damaged journal without a word.
class Store::FolderLock {
 public:
  explicit FolderLock(const fs::path& folder) {
    _descriptor = open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (_descriptor < 0) {
      throw StorageError(fmt::format("The data folder {} cannot be written: {}.", folder.string(), strerror(errno)));
    }
    if (flock(_descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
      close(_descriptor);
      throw StorageError(fmt::format("The game is already running with the data folder {}.", folder.string()));
    }
  }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;
  ~FolderLock() { close(_descriptor); }

  int LastCommit() const {
    int number = 0;
    return pread(_descriptor, &number, sizeof number, 0) == sizeof number ? number : 0;
  }
  // A note that cannot be written stays behind, which raises no false alarm.
  void NoteCommit(int number) { std::ignore = pwrite(_descriptor, &number, sizeof number, 0); }

 private:
  int _descriptor = -1;
};

class Store::Database {
 public:
  explicit Database(const fs::path& file) : _file(file) {
    RequireWritable(file);
    sqlite3* handle = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    _handle.reset(handle);
    Expect(result);
  }

  // Reads everything, having made sure that the file is sound and can be written.
  Sections Load() {
    if (const Statement check = Prepare("PRAGMA integrity_check(1)"); !Step(check) || Column(check, 0) != "ok") {
      throw DamagedFile("The integrity check failed.");
    }
    if (sqlite3_db_readonly(_handle.get(), "main") == 1) throw DamagedFile("The header forbids writing.");
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
    Run("CREATE TABLE IF NOT EXISTS entries (section TEXT, key TEXT, value TEXT NOT NULL, checksum TEXT, "
        "PRIMARY KEY (section, key))");
    Sections sections;
    const Statement rows = Prepare("SELECT section, key, value, checksum FROM entries");
    while (Step(rows)) {
      const std::string section = Column(rows, 0), key = Column(rows, 1), value = Column(rows, 2);
      if (Column(rows, 3) != Checksum(section, key, value)) throw DamagedFile("An entry is garbled.");
      sections[section][key] = value;
    }
    return sections;
  }

  int CommitCount() {
    const Statement count = Prepare("PRAGMA user_version");
    return Step(count) ? std::clamp(sqlite3_column_int(count.get(), 0), 0, kMostCommits) : 0;
  }

  // The old copy stays until the new one is whole. Without room for a new one the game can still be played.
  void BackUp(const fs::path& backup) {
    const fs::path partial = WithSuffix(backup, ".partial");
    std::error_code ignored;
    fs::remove(partial, ignored);
    try {
      Run("VACUUM INTO ?", {partial.native()});
      fs::rename(partial, backup, ignored);
    } catch (const StorageError&) {
      fs::remove(partial, ignored);
    }
  }

  // After its folder was deleted, moved or unplugged, SQLite would go on writing to a file that nobody can find again.
  void ExpectInPlace() const {
    int moved = 0;
    sqlite3_file_control(_handle.get(), "main", SQLITE_FCNTL_HAS_MOVED, &moved);
    if (moved)
      throw StorageError(
          fmt::format("The save file {} was moved or deleted. Put it back to save your progress.", _file.string()));
  }

  void Run(const char* sql, std::initializer_list<std::string_view> arguments = {}) {
    const Statement statement = Prepare(sql);
    int index = 0;
    for (std::string_view text : arguments) {
      Expect(sqlite3_bind_text64(statement.get(), ++index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8));
    }
    while (Step(statement)) {
    }
  }

  void RollBack() { sqlite3_exec(_handle.get(), "ROLLBACK", nullptr, nullptr, nullptr); }

 private:
  using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

  Statement Prepare(const char* sql) {
    sqlite3_stmt* statement = nullptr;
    Expect(sqlite3_prepare_v2(_handle.get(), sql, -1, &statement, nullptr));
    return {statement, &sqlite3_finalize};
  }

  bool Step(const Statement& statement) {
    const int result = sqlite3_step(statement.get());
    Expect(result);
    return result == SQLITE_ROW;
  }

  static std::string Column(const Statement& statement, int index) {
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement.get(), index));
    return bytes ? std::string(bytes, static_cast<size_t>(sqlite3_column_bytes(statement.get(), index))) : "";
  }

  void Expect(int result) const {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
    const std::string message =
        fmt::format("The save file {} cannot be written: {}.", _file.string(), sqlite3_errstr(result));
    // The statements are fixed, so a plain error means that the file holds other tables than ours.
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR) throw DamagedFile(message);
    throw StorageError(message);
  }

  fs::path _file;
  std::unique_ptr<sqlite3, decltype(&sqlite3_close)> _handle{nullptr, &sqlite3_close};
};

Store::Store() = default;
Store::~Store() = default;

Store::Store(const fs::path& folder) {
  const fs::path file = folder / kFileName;
  const fs::path backup = folder / kBackupName;
  try {
    fs::create_directories(folder);
    _lock = std::make_unique<FolderLock>(folder);
    // A new game has lost nothing, whatever the lock remembers of a game whose files were deleted.
    if (!fs::exists(file) && !fs::exists(backup)) _lock->NoteCommit(0);
    // The copy of a new database would replace the good backup.
    const bool emptied = fs::exists(backup) && !HoldsData(file);
    if (emptied || !TryLoad(file)) Recover(file, backup);
  } catch (const fs::filesystem_error& error) {
    throw StorageError(
        fmt::format("The data folder {} cannot be written: {}.", folder.string(), error.code().message()));
  }
  if (_opening == Opening::Intact && _commits < _lock->LastCommit()) _opening = Opening::LostLatestChanges;
  _lock->NoteCommit(_commits);
  _database->BackUp(backup);
}

bool Store::TryLoad(const fs::path& file) {
  try {
    auto database = std::make_unique<Database>(file);
    _sections = database->Load();
    _commits = database->CommitCount();
    _database = std::move(database);
    return true;
  } catch (const DamagedFile&) {
    return false;
  }
}

void Store::Recover(const fs::path& file, const fs::path& backup) {
  SetAside(file);
  if (HoldsData(backup)) {
    fs::copy_file(backup, file);
    fs::permissions(file, fs::perms::owner_write, fs::perm_options::add);
    _opening = Opening::RestoredFromBackup;
    if (TryLoad(file)) return;
    fs::remove(file);
  }
  SetAside(backup);
  _opening = Opening::StartedAfresh;
  if (!TryLoad(file)) throw StorageError(fmt::format("The save file {} cannot be created.", file.string()));
}

const std::string* Store::Find(std::string_view section, std::string_view key) const {
  const auto entries = _sections.find(section);
  if (entries == _sections.end()) return nullptr;
  const auto entry = entries->second.find(key);
  return entry == entries->second.end() ? nullptr : &entry->second;
}

std::optional<std::string> Store::Get(std::string_view section, std::string_view key) const {
  const std::string* value = Find(section, key);
  return value ? std::optional(*value) : std::nullopt;
}

void Store::Set(std::string_view section, std::string_view key, std::string value) {
  if (const std::string* old = Find(section, key); old && *old == value) return;
  _sections[std::string(section)][std::string(key)] = std::move(value);
  _changed.emplace(section, key);
}

void Store::Erase(std::string_view section, std::string_view key) {
  if (!Find(section, key)) return;
  _changed.emplace(section, key);
  _sections[std::string(section)].erase(std::string(key));
}

void Store::Clear(std::string_view section) {
  for (const std::string& key : Keys(section)) Erase(section, key);
}

std::vector<std::string> Store::Keys(std::string_view section) const {
  std::vector<std::string> keys;
  if (const auto entries = _sections.find(section); entries != _sections.end()) {
    for (const auto& [key, value] : entries->second) keys.push_back(key);
  }
  return keys;
}

void Store::Commit() {
  if (_database && HasChanges()) {
    _database->ExpectInPlace();
    try {
      _database->Run("BEGIN IMMEDIATE");
      for (const auto& [section, key] : _changed) {
        if (const std::string* value = Find(section, key)) {
          _database->Run("INSERT OR REPLACE INTO entries VALUES (?, ?, ?, ?)",
                         {section, key, *value, Checksum(section, key, *value)});
        } else {
          _database->Run("DELETE FROM entries WHERE section = ? AND key = ?", {section, key});
        }
      }
      _database->Run(fmt::format("PRAGMA user_version = {}", _commits + 1).c_str());
      _database->Run("COMMIT");
      _lock->NoteCommit(++_commits);
    } catch (const StorageError&) {
      _database->RollBack();
      throw;
    }
  }
  _changed.clear();
}

}  // namespace engine
