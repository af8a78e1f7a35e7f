/*
 * Copies the data folder of a running game at chosen moments, and turns such a copy back into
 * options for a new start. Keeper runs after each frame and makes a copy when the guided step or
 * the number of claimed missions has changed. A clock file beside the save holds the game's time,
 * which CopyInto reads back.
 */
#include "support/story_saves.h"

#include "engine/base/clock.h"
#include "engine/base/content.h"
#include "engine/storage/storage.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/profile/profile_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "providers/local/backend/local_backend.h"

namespace testing_support {
namespace {

using namespace game;
namespace fs = std::filesystem;

constexpr const char* kClockFile = "clock";

int ClaimedMissions() {
  return static_cast<int>(
      std::ranges::count(Profile().MissionStates.Values(), MissionStates::Killed, &ProfileMissionData::missionState));
}

class Keeper {
 public:
  explicit Keeper(fs::path folder) : _folder(std::move(folder)) {}

  void operator()() {
    const auto steps = VodOdoManager::Instance();
    const auto profiles = ProfileManager::Instance();
    // While replies are waiting nothing is compared, so a change is noticed in a later frame and
    // not lost.
    if (!steps || !profiles || !profiles->IsInitialized || providers::LocalBackend::Current().HasReplies()) return;
    // The new step is stored even when it is None, so a step that comes back after a pause is kept
    // again.
    if (const VodOdoID step = steps->CurrentVodOdoID; std::exchange(_step, step) != step && step != VodOdoID::None) {
      // The running game has the step marked as seen again when this is over; only the first copy
      // lacks the mark.
      Profile().RemoveVodOdoSeenData(step);
      Keep("before-" + EnumName(step));
      Profile().SaveVodOdoSeenData(step);
      Keep("during-" + EnumName(step));
    }
    // Two missions claimed between two looks give one copy: from 2 to 4 only after-4-missions is
    // kept.
    if (const int claimed = ClaimedMissions(); std::exchange(_claimed, claimed) != claimed)
      Keep(fmt::format("after-{}-missions", claimed));
  }

 private:
  void Keep(const std::string& name) {
    // Both calls must come before the copy, or the files would lack the latest changes.
    ProfileManager::Instance()->SaveProfile();
    Slot<Storage>().Commit();
    // The padded number makes the order of names the order of play: 009 sorts before 010, which
    // holds up to 999.
    const fs::path copy = _folder / fmt::format("{:03}-{}", ++_kept, name);
    fs::create_directories(copy);
    fs::copy(Slot<Storage>().DataFolder(), copy);
    // Opening the copy folds its long journal into the file.
    std::ignore = Store(copy);
    std::ofstream(copy / kClockFile) << Slot<Clock>().UtcNow().Ticks();
  }

  fs::path _folder;
  VodOdoID _step = VodOdoID::None;
  int _claimed = 0;
  int _kept = 0;
};

}  // namespace

Player::Options StorySave::CopyInto(const TempFolder& dataFolder, uint64_t seed) const {
  fs::copy(folder, dataFolder.Path());
  // A folder without the clock file throws here, as there is no time to go on from.
  const DateTime kept(std::stoll(Content(folder).Read(kClockFile).value()), DateTimeKind::Utc);
  return {.dataFolder = dataFolder.Path(), .seed = seed, .time = kept.AddSeconds(60)};
}

void KeepStorySaves(Player& player, const std::string& folder) { player.afterFrame = Keeper(folder); }

std::vector<StorySave> StorySavesIn(const std::string& folder) {
  std::vector<StorySave> saves;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder)) saves.push_back({entry.path()});
  std::ranges::sort(saves, {}, &StorySave::folder);
  return saves;
}

}  // namespace testing_support
