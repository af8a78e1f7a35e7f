/*
 * Opens the save store and decides when its changes are written. InstallStorage ties CommitIfDue
 * to the last phase of a frame and CommitOnQuit to the quitting event; both go through Commit when
 * nothing holds it back. The retry countdown, the failing flag and the answer of the holds carry
 * over from frame to frame.
 */
#include "engine/storage/storage.h"

#include <csignal>

#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/storage/install.h"

namespace engine {
namespace {

constexpr int kFramesBetweenRetries = 300;

}  // namespace

void Storage::Open(const std::filesystem::path& folder) {
  // A write beyond the system's limit on file sizes then fails like one to a full disk, in place of ending the game.
  std::signal(SIGXFSZ, SIG_IGN);
  // Replaces the store used so far. If the constructor throws, that store and the folder stay as
  // they were.
  _store = std::make_unique<Store>(folder);
  _folder = folder;
  if (_store->HowOpened() == Store::Opening::Intact) return;
  if (_store->HowOpened() == Store::Opening::LostLatestChanges) {
    return LogError(fmt::format("The latest changes to the save file in {} are lost.", folder.string()));
  }
  const bool restored = _store->HowOpened() == Store::Opening::RestoredFromBackup;
  LogError(fmt::format("The save file in {} was damaged and has been set aside; {}.", folder.string(),
                       restored ? "the copy from the last good start is used" : "there was no good copy"));
}

void Storage::HoldCommitWhile(std::function<bool()> busy) { _holds.push_back(std::move(busy)); }

void Storage::CommitIfDue() {
  // Asked also during the pause after a failure, because CommitOnQuit relies on the latest answer.
  _held = std::ranges::any_of(_holds, [](const auto& busy) { return busy(); });
  if (_framesUntilRetry > 0) {
    --_framesUntilRetry;
  } else if (!_held) {
    Commit();
  }
}

void Storage::CommitOnQuit() {
  if (!_held) Commit();
}

bool Storage::Commit() {
  if (!_store->HasChanges()) return true;
  beforeCommit();
  try {
    _store->Commit();
  } catch (const StorageError& error) {
    _framesUntilRetry = kFramesBetweenRetries;
    // Reports the first failure of a series; the retries stay silent until a commit succeeds.
    if (!_failing) {
      _failing = true;
      LogError(error.what());
      writeFailed(error.what());
    }
    return false;
  }
  if (_failing) {
    _failing = false;
    writeRecovered();
  }
  return true;
}

void InstallStorage() {
  Slot<Storage>();
  Slot<World>().On(Phase::Commit).Add(kNoOwner, [] { Slot<Storage>().CommitIfDue(); });
  Slot<World>().quitting.Add(kNoOwner, [] { Slot<Storage>().CommitOnQuit(); });
}

}  // namespace engine
