#pragma once

#include "engine/base/event.h"
#include "engine/storage/store.h"

namespace engine {

// The run's one store and the rules for writing it, reached as Slot<Storage>(). Until it is opened it keeps everything
// in memory.
//
// A frame that changed the store commits it at its end, unless something holds it back. So the file only ever holds a
// state that the game has been in between two frames.
class Storage {
 public:
  // Throws StorageError, whose message is a sentence for the player.
  void Open(const std::filesystem::path& folder);
  // Where the game may keep files of its own; empty until opened.
  const std::filesystem::path& DataFolder() const { return _folder; }

  // Each user has a section of its own; "preferences" and "bundle-cache" are the engine's.
  Store& Data() { return *_store; }

  // Nothing is written while `busy` answers true, as it should while a service's reply is on its way.
  void HoldCommitWhile(std::function<bool()> busy);

  // The end of a frame. After a failure it tries again every few seconds.
  void CommitIfDue();
  // Writes what was saved on the way out, unless the last frame ended with the commit held: the game is then half way
  // through something, and the file keeps the state before it.
  void CommitOnQuit();
  // Writes now, also during the pause after a failure. Answers whether the file is up to date.
  bool Commit();
  // Ends the pause after a failed write.
  void RetrySoon() { _framesUntilRetry = 0; }

  // Raised before a write, for adding what must be saved together with the changes.
  Event<> beforeCommit;
  // Raised, with a sentence for the player, when writing begins to fail.
  Event<const std::string&> writeFailed;
  Event<> writeRecovered;

 private:
  std::unique_ptr<Store> _store = std::make_unique<Store>();
  std::filesystem::path _folder;
  std::vector<std::function<bool()>> _holds;
  int _framesUntilRetry = 0;
  bool _failing = false;
  bool _held = false;
};

}  // namespace engine
