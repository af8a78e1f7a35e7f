// How each hospital moves through the episodes, and the default hospital through the seasons.

#include "game/app_core/popups/pop_up_manager.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/statistics/statistics.h"
#include "game/missions/story/mission_manager.h"

namespace game {

using namespace mission_support;

namespace {

// The statuses of one kind, whose row is their member `row`, that make up a hospital's episode.
template <class Status, class Row>
std::vector<std::shared_ptr<Status>> EpisodeOf(const OrderedMap<std::string, std::shared_ptr<Status>>& statuses,
                                               Row Status::* row, const std::string& hospitalId, int episode) {
  std::vector<std::shared_ptr<Status>> missions;
  for (const auto& [id, status] : statuses) {
    // The row is read through the member pointer, which lets one template serve both story and
    // passive statuses. Every status must have its row set, as it is used without a null test.
    if (((*status).*row)->availableinhospitalid != hospitalId) continue;
    // Without a condition the episode is unknown, so the mission is logged and left out, and it
    // won't hold the episode back.
    if (!status->missionCondition) {
      GameLog::LogError("MissionCondition not found for mission " + id);
    } else if (status->missionCondition->containerepisode == episode) {
      missions.push_back(status);
    }
  }
  return missions;
}

}  // namespace

// Starts from 1, so the limit is at least one episode even with no seasons. It must run before
// updateEpisodeOf, whose walk stops at this number.
void MissionManager::setMaxSeasonEpisodeNumber() {
  _maxSeasonEpisodesNumber = 1;
  for (const auto& [id, season] : Design().MissionSeasonsDataMap) {
    _maxSeasonEpisodesNumber = std::max(_maxSeasonEpisodesNumber, season->maximumepisodenumber);
  }
}

void MissionManager::updateSeasonEpisodeProgress() {
  for (const auto& [id, hospital] : Design().HospitalEntriesData) updateEpisodeOf(hospital->hospitalid);
}

// Walks on from the saved episode past each one that is complete. With a maximum of 10, a saved 3,
// and 3 and 4 complete, it stops at 5 and saves that.
void MissionManager::updateEpisodeOf(const std::string& hospitalId) {
  const int savedEpisode = Profile().GetCurrentMissionContainerEpisode(hospitalId);
  int episode = savedEpisode;
  for (; episode <= _maxSeasonEpisodesNumber; ++episode) {
    // The lists must be rebuilt for the episode being tried before the checks below ask about it.
    // Those of the last episode tried stay in place after the loop.
    generateSeasonEpisodeMissionList(hospitalId, episode);
    if (!hasSeasonMissionsForCurrentEpisode(hospitalId)) {
      GameLog::MissionSeasonLog(
          "[MissionManager] updateSeasonEpisodeProgress(): no missions available for current episode.");
      // The walk rests on the empty episode itself, so that number is saved below and tried again
      // on the next call.
      break;
    }
    if (!Statistics::ProgressionStatistics::IsCurrentEpisodeComplete(hospitalId)) break;
    // The start-up announces no season's end, so it leaves that step to the claim that is still to come.
    if (!currentSeasonData && getSeasonContainerForEpisode(episode) != getSeasonContainerForEpisode(episode + 1) &&
        Holds(currentEpisodeMissions.Get(hospitalId), MissionStates::CompletedWaitPrize, &MissionStatus::missionState))
      break;
  }
  // Every break leaves the episode within the maximum, so a walk from 9 that finds 9 and 10
  // complete ends at 11, and is then set back to 10, whose lists are still loaded.
  const bool reachedEnd = episode > _maxSeasonEpisodesNumber;
  if (reachedEnd) episode = _maxSeasonEpisodesNumber;

  if (episode != savedEpisode) {
    Profile().updateCurrentMissionContainerEpisode(hospitalId, episode);
    // Before the first season is set, as at start-up, the step is saved but not flagged as a
    // change.
    if (currentSeasonData) hasSeasonEpisodeChanged.Set(hospitalId, true);
  }
  // Runs even when the episode stays the same, since a claim can move the progress within it.
  updateSeasonEpisodeCompletionProgress(hospitalId);

  if (hospitalId != Design().getDefaultHospitalId()) return;
  const auto season = getSeasonContainerForEpisode(episode);
  // Staying in the same season ends here, except at the end of the content, where the last season
  // still has to be announced as finished.
  if (!season || (currentSeasonData && season->entryid == currentSeasonData->entryid && !reachedEnd)) return;
  const View shown = ActiveHospital();
  if (currentSeasonData && shown && shown->hospitalId == hospitalId) {
    _queuedSeasonEndModel = std::make_shared<MissionSeasonEndPopUpModel>();
    // The finished season must be noted before setSeasonEpisodeData below replaces it. NewSeason
    // stays null when no further episode follows.
    _queuedSeasonEndModel->FinishedSeason = currentSeasonData;
    _queuedSeasonEndModel->NewSeason = reachedEnd ? nullptr : season;
  }
  setSeasonEpisodeData(season);
}

void MissionManager::generateSeasonEpisodeMissionList(const std::string& hospitalId, int episode) {
  currentEpisodeMissions.Set(hospitalId, EpisodeOf(missionStatus, &MissionStatus::missionData, hospitalId, episode));
  const auto passive = PassiveMissionManager::Instance();
  passive->currentEpisodeMissions.Set(
      hospitalId,
      EpisodeOf(passive->passiveMissionStatus, &PassiveMissionStatus::passiveMissionData, hospitalId, episode));
}

// Story missions count once claimed and passive ones once Killed. With 3 story and 1 passive
// mission, of which 2 are done, the progress is 2 of 4; an episode without missions counts as
// full.
void MissionManager::updateSeasonEpisodeCompletionProgress(const std::string& hospitalId) {
  const auto story = currentEpisodeMissions.Get(hospitalId);
  const auto passive = PassiveMissionManager::Instance()->currentEpisodeMissions.Get(hospitalId);
  const int total = static_cast<int>(story.size() + passive.size());
  const int claimed =
      CountIf(story, [this](const Status& status) { return MissionHasBeenClaimed(status->id); }) +
      CountIf(passive, [](const auto& status) { return status->passiveMissionState == PassiveMissionStates::Killed; });
  // The old value has to be kept before the next line overwrites it.
  lastSeasonEpisodeProgress.Set(hospitalId, currentSeasonEpisodeProgress.Get(hospitalId));
  currentSeasonEpisodeProgress.Set(hospitalId, total == 0 ? 1 : Fraction(claimed, total));
}

// Both ends of a season's range belong to it, and the first match in map order wins. An episode
// outside all ranges gives null.
RowPtr<MissionSeasonsEntry> MissionManager::getSeasonContainerForEpisode(int episode) {
  for (const auto& [id, season] : Design().MissionSeasonsDataMap) {
    if (season->minimumepisodenumber <= episode && episode <= season->maximumepisodenumber) return season;
  }
  return nullptr;
}

// The season must not be null, because its id is logged. It is stored before the controller is
// told, so the controller finds the new one in place.
void MissionManager::setSeasonEpisodeData(RowPtr<MissionSeasonsEntry> season) {
  currentSeasonData = std::move(season);
  if (hospitalController) hospitalController->onMissionSeasonChange();
  GameLog::MissionSeasonLog("[MissionManager] updated Season to " + currentSeasonData->entryid);
}

bool MissionManager::hasSeasonMissionsForCurrentEpisode(const std::string& hospitalId) const {
  return !currentEpisodeMissions.Get(hospitalId).empty() ||
         !PassiveMissionManager::Instance()->currentEpisodeMissions.Get(hospitalId).empty();
}

// True as soon as the last episode is reached, even if its missions are still open.
bool MissionManager::hasReachedSeasonEpisodeContentEnd(const std::string& hospitalId) const {
  return Profile().GetCurrentMissionContainerEpisode(hospitalId) == _maxSeasonEpisodesNumber;
}

bool MissionManager::checkForQueuedSeasonEndPopUp() {
  if (!_queuedSeasonEndModel) return false;
  // Taking the model out of the queue as it is shown keeps a second call from showing the same
  // season end again.
  PopUps().ShowPopUp(std::exchange(_queuedSeasonEndModel, nullptr));
  return true;
}

}  // namespace game
