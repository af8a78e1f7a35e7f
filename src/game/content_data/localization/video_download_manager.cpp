/*
 * Downloads the episodes' videos for the current language into the data folder.
 * InitializeAllVideoDownloads queues a request for each video not yet on the device; OnUpdate then
 * polls the queue, writes what has arrived, retries what has failed and moves the loading screen's
 * percentage. The queue is shared through a slot and holds unfinished downloads by target path. A
 * lost network or a failed write halts the polling. Once the queue is empty the component disables
 * itself, and it reports readiness unless a file was given up.
 */
#include "game/content_data/localization/video_download_manager.h"

#include <fstream>

#include "engine/assets/localization.h"
#include "engine/assets/web_request.h"
#include "engine/base/text.h"
#include "engine/storage/storage.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/hosts.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/store/data_manager.h"

namespace game {
namespace {

constexpr std::string_view c_videosMainPath = "/Videos/";
constexpr std::string_view c_languageCodePrefix = "LANG-";
// This code and the three below are looked for inside the request's error text, so they must match
// its wording.
constexpr std::string_view c_fileAtURLForbiddenCode = "403";
constexpr std::string_view c_fileAtURLNotFoundCode = "404";
constexpr std::string_view c_networkNotAvailableCode = "Could not resolve host:";
constexpr std::string_view c_networkDisabledCode = "Failed downloading video from";
// The first request counts as an attempt, so a file gets five requests, four of them retries; the
// fifth failure raises the count to 6 and gives the file up.
constexpr int kMostAttempts = 5;

// A video's suffix changes with its version, so an older version shares the start of its name.
void RemoveOlderVersion(const std::filesystem::path& folder, const std::string& nameStart) {
  // Given an error code, a folder that cannot be opened yields an empty loop instead of an
  // exception.
  std::error_code error;
  for (const auto& file : std::filesystem::directory_iterator(folder, error)) {
    if (!file.is_regular_file(error) || !file.path().filename().string().starts_with(nameStart)) continue;
    GameLog::LogWarning("[VideoDownloadManager] Trying to download a new version of " + nameStart +
                        ". Will remove the current version on device first: " + file.path().string());
    std::filesystem::remove(file.path(), error);
    // The search ends with the first match, so the folder is not walked any further after it has
    // been changed.
    return;
  }
}

void ShowWriteFailure() {
  const LocalizationConstants& keys = Localization::Constants();
  auto model = std::make_shared<SmallPopUpModel>();
  model->isError = true;
  model->titleTextKey = keys.WarningKey;
  model->secondaryTitleKey = keys.InsufficientSpaceSubTitle;
  model->descriptionTextKey = keys.InsufficientSpaceDescription;
  model->buttonAcceptTextKey = keys.ConfirmKey;
  // Accepting the message quits the game, as the videos cannot be stored.
  model->onAcceptAction = Action(kNoOwner, [] { Slot<World>().RequestQuit(); });
  PopUps().ShowPopUp(model);
}

}  // namespace

struct VideoDownloadManager::Download {
  std::shared_ptr<WebRequest> request;
  int attempts = 1;
};

// An entry stays until its file is written or given up, so an empty map means that nothing is left
// to do. With the target as key, two episodes that name the same file share one download.
struct VideoDownloadManager::Downloads {
  OrderedMap<std::string, Download> byTarget;
};

void VideoDownloadManager::Describe(Fields& fields) { FIELDS(fields, videoRootPrefix); }

// With the code "en", for example, this gives "LANG-en". The same text stands in the file name and
// in the address, which lets Retry swap one language for another.
std::string VideoDownloadManager::GetLanguageFilenameCode(bool forceEnglish) {
  return std::string(c_languageCodePrefix) + (forceEnglish ? Translations::GetLanguageCode("English (United States)")
                                                           : Translations::CurrentLanguageCode());
}

// Stays true after the network is lost or a write fails, because the polling stops with entries
// still in the queue.
bool VideoDownloadManager::IsAnyDownloadRunning() const { return !Slot<Downloads>().byTarget.empty(); }

void VideoDownloadManager::InitializeAllVideoDownloads() {
  for (const auto& [id, episode] : Design().MovieEpisodesDataMap) StartVideoDownload(*episode);
  // OnUpdate does nothing until this is set; otherwise it would take the queue, still empty, for a
  // finished one and report the videos as ready.
  _initializedAllVideoDownloads = true;
}

void VideoDownloadManager::StartVideoDownload(const MovieEpisodesDataEntry& episodesData) {
  // With the base "ep1_", the code "en" and the suffix "_v2", the file is "ep1_LANG-en_v2.mp4".
  // The start "ep1_LANG-en" is shared with "ep1_LANG-en_v1.mp4", which is how the older version is
  // found.
  const std::string nameStart = episodesData.filenamebase + GetLanguageFilenameCode();
  const std::string fileName = nameStart + episodesData.filenameendsuffix + ".mp4";
  // A slash would turn the name into a path below the data folder.
  if (Contains(fileName, '/')) {
    GameLog::LogError("[VideoDownloadManager] " + fileName + " is not a file name");
    return;
  }
  // Nothing is put between the last two parts, so a path that is not empty must bring its own
  // closing slash.
  const std::string address = fmt::format("{}{}{}{}{}", videoRootPrefix,
                                          ToLower(EnumName(InitializationManager::Instance()->CurrentEnvironment)),
                                          c_videosMainPath, episodesData.pathtovideo, fileName);
  const std::filesystem::path folder = Slot<Storage>().DataFolder();
  const std::string target = folder / fileName;
  // Existence is enough as a test, because Write gives a file its final name only after the whole
  // of it has been written.
  if (std::error_code error; std::filesystem::exists(target, error)) {
    GameLog::LogWarning("[VideoDownloadManager] Will not download file " + address +
                        " since it's already available in " + target);
    return;
  }
  // Must follow the test above, since the current version begins with the same text and would be
  // removed as well.
  RemoveOlderVersion(folder, nameStart);
  auto& downloads = Slot<Downloads>().byTarget;
  downloads.Set(target, {WebRequest::Get(address)});
  // Keeps the size of the full queue as the base of the percentage, while the queue itself
  // shrinks.
  _currentWwwOpsCount = static_cast<int>(downloads.size());
  GameLog::Log("[VideoDownloadManager] Downloading file from " + address + " to target location " + target);
}

void VideoDownloadManager::OnUpdate() {
  if (!_initializedAllVideoDownloads || _networkNotAvailable || _hasWriteVideoFileError) return;
  auto& downloads = Slot<Downloads>().byTarget;
  // Downloads that have left the queue count as one whole each. With four queued and one left at
  // 0.5, progress is 4 - 1 + 0.5 = 3.5, shown as 3.5 / 4 = 0.875.
  float progress = static_cast<float>(_currentWwwOpsCount) - static_cast<float>(downloads.size());
  // Targets are collected first and handled after the loop, so that no entry is removed from the
  // map while it is being walked.
  std::vector<std::string> failed;
  std::vector<std::string> finished;
  for (const auto& [target, download] : downloads) {
    progress += download.request->DownloadProgress();
    if (download.request->HasError()) {
      failed.push_back(target);
      InitializationManager::Instance()->ShowRetryConnectionErrorPopUp(false);
    } else if (download.request->IsDone()) {
      GameLog::Log(fmt::format("[VideoDownloadManager] Downloading {} is done at frame {}", target, Time().frame));
      // A failed write ends the loop and, through its flag, later updates. Files written before it
      // in this frame are still taken off the queue below.
      if (!Write(target, *download.request)) break;
      finished.push_back(target);
    }
  }
  if (const auto screen = LoadingScreen()) {
    // The count is zero when every video was already on the device, and the test avoids dividing
    // by it.
    screen->SetDownloadingPercentage(_currentWwwOpsCount > 0 ? progress / static_cast<float>(_currentWwwOpsCount) : 0);
  }
  for (const std::string& target : failed) {
    // A successful Retry puts a new request into the same entry; a file that is given up leaves
    // the queue like a finished one.
    if (!Retry(downloads.At(target))) finished.push_back(target);
  }
  for (const std::string& target : finished) downloads.Remove(target);
  if (!downloads.empty()) return;
  SetEnabled(false);
  // With a file given up, the component is switched off but IsDownloadReady stays false.
  if (_gaveUpFile) return;
  IsDownloadReady = true;
  GameLog::Log("[VideoDownloadManager] All videos were succesfully downloaded");
}

bool VideoDownloadManager::Write(const std::string& target, const WebRequest& request) {
  // A half-written file must not pass for the video at the next start.
  const std::string partial = target + ".part";
  std::ofstream file(partial, std::ios::binary);
  file << request.Body();
  // Closing flushes the buffered data, so a full disk may show only now; the stream is therefore
  // tested after this.
  file.close();
  std::error_code error(file ? 0 : errno, std::generic_category());
  // Both names lie in the same folder, so the rename gives the complete file its final name
  // without copying it.
  if (file) std::filesystem::rename(partial, target, error);
  if (file && !error) return true;

  GameLog::LogError("[VideoDownloadManager] Cannot write " + target + ": " + error.message());
  // This reuses the error variable, so it has to come after the message has been logged.
  std::filesystem::remove(partial, error);
  _hasWriteVideoFileError = true;
  ShowWriteFailure();
  return false;
}

// Makes a new request for a failed download, with a changed address if the server refused or
// lacked the file. Returns false when the attempts are used up, and the caller then drops the
// entry.
bool VideoDownloadManager::Retry(Download& download) {
  const std::string error = download.request->Error();
  std::string address = download.request->Url();
  if (Contains(error, c_networkNotAvailableCode) || Contains(error, c_networkDisabledCode)) {
    GameLog::LogError("No network connection for video downloading.");
    // Several downloads can fail in the same frame; testing the flag before it is set shows the
    // pop-up once.
    if (!_networkNotAvailable) InitializationManager::Instance()->ShowABErrorPopUp();
    _networkNotAvailable = true;
  } else if (Contains(error, c_fileAtURLNotFoundCode) || Contains(error, c_fileAtURLForbiddenCode)) {
    // Only the address changes, for example from "ep1_LANG-de_v2.mp4" to "ep1_LANG-en_v2.mp4". The
    // target keeps the current language's name, so the English video is found in its place at the
    // next start and not fetched again.
    address = Replace(address, GetLanguageFilenameCode(), GetLanguageFilenameCode(true));
    GameLog::LogWarning(
        "[VideoDownloadManager] Since the file couldn't be downloaded, will try to download the english version "
        "instead. "
        "New URL is: " +
        address);
  }
  GameLog::LogError(error);
  ++download.attempts;
  if (download.attempts > kMostAttempts) {
    _gaveUpFile = true;
    return false;
  }
  download.request = WebRequest::Get(address);
  return true;
}

}  // namespace game
