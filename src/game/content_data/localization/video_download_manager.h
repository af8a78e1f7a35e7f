#pragma once

#include "game/app_core/singleton.h"

namespace engine {
class WebRequest;
}

namespace game {

struct MovieEpisodesDataEntry;

// Names the language of a video file and, once started with Init, copies the episode videos to the data folder.
class VideoDownloadManager : public Singleton<VideoDownloadManager> {
 public:
  void Describe(Fields& fields) override;

  // "LANG-" and the code of the current language, or of English.
  static std::string GetLanguageFilenameCode(bool forceEnglish = false);

  void Init() { InitializeAllVideoDownloads(); }
  void InitializeAllVideoDownloads();
  void StartVideoDownload(const MovieEpisodesDataEntry& episodesData);
  bool IsAnyDownloadRunning() const;

  bool IsDownloadReady = false;
  // The content server's address up to the environment's name.
  std::string videoRootPrefix;

 protected:
  void OnUpdate() override;

 private:
  struct Download;
  struct Downloads;

  bool Write(const std::string& target, const WebRequest& request);
  // Answers false when the file is given up.
  bool Retry(Download& download);

  bool _initializedAllVideoDownloads = false;
  bool _networkNotAvailable = false;
  bool _hasWriteVideoFileError = false;
  bool _gaveUpFile = false;
  int _currentWwwOpsCount = 0;
};

}  // namespace game
