#include "game/meta_screens/video/video_scene_controller.h"

#include "engine/animation/tween.h"
#include "engine/assets/asset_bundle.h"
#include "engine/assets/web_request.h"
#include "engine/base/text.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/video_download_manager.h"
#include "game/content_data/rows/episode_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/video/media_player.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

namespace {

void ReopenCollectionOnLoad(bool reopen) {
  const auto hospital = ActiveHospital();
  if (hospital && hospital->hospitalModel) hospital->hospitalModel->ShowEpisodeCollectionOnLoad = reopen;
}

}  // namespace

void VideoSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _videoControlButtonPause, _videoControlButtonPlay, _canvasGroup, _videoTimerContainer,
         _videoTimerFillbar, _videoTimerLabel, _videoButtonsDuration, _videoButtonsFadeDuration);
  METHODS(fields, OnPlayButton, OnPauseButton, OnSkipButton, DelayedButtonsFade);
}

Routine VideoSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  sceneModel = model;
  _videoModel = std::dynamic_pointer_cast<VideoSceneModel>(model);
  _player = MediaPlayer::Instance();
  ToggleAllButtons(false);
  AnalyticsManager::UIElementClicked("startButton_video_" + VideoId());
  if (ReadRow()) {
    co_await FallBackToEnglishIfMissing();
    GameLog::Log("playing video: " + _fullPathToVideo);
    _player->ErrorReceived.Add(this, &VideoSceneController::OnError);
    _player->EndReached.Add(this, &VideoSceneController::OnVideoFinished);
    _player->PlayNew(_fullPathToVideo, {this, &VideoSceneController::OnStarted});
  } else {
    OnError();
  }
  IsInitialized = true;
}

const std::string& VideoSceneController::VideoId() const {
  return _videoModel->IsFullEpisodeVideo ? _videoModel->episodePartID : _videoModel->episodeSnippetID;
}

bool VideoSceneController::ReadRow() {
  const auto read = [this](const auto& rows, std::string_view table) {
    const auto row = rows.Get(VideoId());
    if (!row) {
      GameLog::LogErrorFormat("{0} for video id: {1} can't be found", table, VideoId());
      return false;
    }
    _fullPathToVideo = getPathToVideoFile(row->pathtovideo, _videoModel->VideoToPlay);
    _totalVideoDurationInSeconds = row->totaldurationseconds;
    return true;
  };
  return _videoModel->IsFullEpisodeVideo ? read(Design().MovieEpisodesDataMap, "MovieEpisodesData")
                                         : read(Design().MovieEpisodesSnippetsDataMap, "MovieEpisodesSnippetsData");
}

std::string VideoSceneController::getPathToVideoFile(const std::string& pathToVideo,
                                                     const std::string& videoName) const {
  return fmt::format("{}{}/Videos/{}/{}{}{}", VideoDownloadManager::Instance()->videoRootPrefix,
                     ToLower(EnumName(InitializationManager::Instance()->CurrentEnvironment)),
                     AssetBundleManifest::kBundleName, _videoModel->IsFullEpisodeVideo ? "" : "Snippets/", pathToVideo,
                     videoName);
}

Routine VideoSceneController::FallBackToEnglishIfMissing() {
  co_await webFileExists(_fullPathToVideo);
  if (_fileFound) co_return;
  GameLog::LogFormat("Video in the game language {0}not found, play the english one",
                     _videoModel->IsFullEpisodeVideo ? "" : _videoModel->VideoToPlay + " ");
  _fullPathToVideo = Replace(_fullPathToVideo, VideoDownloadManager::GetLanguageFilenameCode(),
                             VideoDownloadManager::GetLanguageFilenameCode(true));
  co_await webFileExists(_fullPathToVideo);
  if (_fileFound) co_return;
  GameLog::Log("Video in english not found");
  ToggleAllButtons(true);
}

Routine VideoSceneController::webFileExists(std::string uri) {
  const auto request = WebRequest::Get(uri);
  co_await WaitUntil([request] { return request->IsDone() || request->HasError() || request->DownloadedBytes() > 0; });
  const std::string error = request->Error();
  _fileFound = error.empty();
  if (_fileFound) {
    request->Abort();
  } else if (!Contains(error, "404") && !Contains(error, "403")) {
    GameLog::LogError("webFileExists for file: " + uri + " error: " + error);
  }
}

void VideoSceneController::OnStarted() {
  LoadingScreen()->Hide();
  AudioManager::Instance()->StopCurrentMusic();
  ToggleAllButtons(true);
  SwitchPlayPauseButtons(true);
  PlayerTopBarLogic::Instance()->ToggleTopBar(false);
  initTimer();
}

void VideoSceneController::OnUpdate() {
  if (!IsInitialized || _leaving) return;
  updateVideoProgressUI();
  if (!Slot<Input>().KeyWentDown(Key::Back)) return;
  if (CanPauseVideo()) {
    OnPauseButton();
  } else {
    OnPlayButton();
  }
}

void VideoSceneController::initTimer() {
  _videoTimerContainer->SetActive(true);
  _lastSecondRemainingValue = TruncateToInt(_totalVideoDurationInSeconds);
}

void VideoSceneController::updateVideoProgressUI() {
  const auto played = static_cast<float>(_player->Time());
  _lastSecondRemainingValue = Clamp(TruncateToInt(_totalVideoDurationInSeconds - played), 0, _lastSecondRemainingValue);
  _videoTimerLabel->SetText(std::to_string(_lastSecondRemainingValue));
  _videoTimerFillbar->fillAmount =
      _totalVideoDurationInSeconds > 0 ? Clamp01(1 - played / _totalVideoDurationInSeconds) : 0;
}

void VideoSceneController::ToggleAllButtons(bool shown) { _canvasGroup->SetActive(shown); }

void VideoSceneController::SwitchPlayPauseButtons(bool playing) {
  _videoControlButtonPause->SetActive(playing);
  _videoControlButtonPlay->SetActive(!playing);
  DelayedButtonsFade();
}

void VideoSceneController::DelayedButtonsFade() {
  Tween::CancelAll(_canvasGroup->object);
  _canvasGroup->alpha = 1;
  if (CanPauseVideo()) Tween::Alpha(_canvasGroup->object, 0, _videoButtonsFadeDuration).SetDelay(_videoButtonsDuration);
}

bool VideoSceneController::CanPauseVideo() const { return _player && _player->IsPlaying(); }

void VideoSceneController::PauseIfPlaying() {
  if (CanPauseVideo()) OnPauseButton();
}

void VideoSceneController::OnPlayButton() {
  PlaySound(AudioEventsType::ButtonAccept_C);
  _player->Resume();
  SwitchPlayPauseButtons(true);
}

void VideoSceneController::OnPauseButton() {
  PlaySound(AudioEventsType::ButtonAccept_C);
  _player->Pause();
  SwitchPlayPauseButtons(false);
}

void VideoSceneController::OnSkipButton() {
  PlaySound(AudioEventsType::ButtonAccept_C);
  _player->Stop();
  _watchedFullVideo = false;
  AnalyticsManager::UIElementClicked("skipButton_" + VideoId());
  AnalyticsManager::UIElementClicked("EPIS_001");
  OnSceneExit();
}

void VideoSceneController::OnVideoFinished() {
  _watchedFullVideo = true;
  OnSceneExit();
}

void VideoSceneController::OnError() {
  _player->Stop();
  Leave();
}

void VideoSceneController::OnSceneExit() {
  if (_videoModel->FromWorldMap || InEventWorld()) {
    ReopenCollectionOnLoad(false);
  } else if (_videoModel->IsFullEpisodeVideo) {
    if (_watchedFullVideo) AnalyticsManager::GeneralEpisodeSegment(_videoModel->episodePartID);
    ReopenCollectionOnLoad(!_watchedFullVideo);
  }
  Leave();
}

void VideoSceneController::Leave() {
  if (_leaving) return;
  _leaving = true;
  _player->ErrorReceived.RemoveAll(this);
  _player->EndReached.RemoveAll(this);
  ToggleAllButtons(false);
  StartRoutine(LeaveOnceLoaded());
}

// An error can come while this scene is still being loaded, when a way back would be refused.
Routine VideoSceneController::LeaveOnceLoaded() {
  co_await TransitionsOver();
  Scenes().BackToLastScene();
  if (!_videoModel->IsFullEpisodeVideo || _videoModel->FromWorldMap || InEventWorld()) _videoModel->OnSnippetFinished();
}

}  // namespace game
