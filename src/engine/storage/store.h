#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Storage cannot be opened or written. The message is a sentence for the player.
class StorageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Texts by section and key, held in memory and written to one SQLite file, all changes or none.
class Store {
 public:
  // What opening found in the data folder.
  enum class Opening {
    Intact,
    LostLatestChanges,  // The file is sound, but older than the last commit: its journal was damaged or never written.
    RestoredFromBackup,
    StartedAfresh,
  };

  static constexpr std::string_view kFileName = "save.db";
  static constexpr std::string_view kBackupName = "save.backup.db";

  // A store without a file.
  Store();

  // Opens the store of a data folder, creating it if need be. A damaged file is set aside and the copy made at the
  // last good start takes its place. Throws StorageError if the folder is unwritable or another instance has it.
  explicit Store(const std::filesystem::path& folder);

  // Changes that were not committed are lost.
  ~Store();

  std::optional<std::string> Get(std::string_view section, std::string_view key) const;
  void Set(std::string_view section, std::string_view key, std::string value);
  void Erase(std::string_view section, std::string_view key);
  void Clear(std::string_view section);
  std::vector<std::string> Keys(std::string_view section) const;

  bool HasChanges() const { return !_changed.empty(); }

  // Throws StorageError on failure; the changes then stay for the next attempt.
  void Commit();

  Opening HowOpened() const { return _opening; }

 private:
  class Database;
  class FolderLock;
  using Section = std::map<std::string, std::string, std::less<>>;
  using Sections = std::map<std::string, Section, std::less<>>;

  bool TryLoad(const std::filesystem::path& file);
  void Recover(const std::filesystem::path& file, const std::filesystem::path& backup);
  const std::string* Find(std::string_view section, std::string_view key) const;

  std::unique_ptr<FolderLock> _lock;
  std::unique_ptr<Database> _database;
  Sections _sections;
  std::set<std::pair<std::string, std::string>> _changed;
  int _commits = 0;
  Opening _opening = Opening::Intact;
};

}  // namespace engine
