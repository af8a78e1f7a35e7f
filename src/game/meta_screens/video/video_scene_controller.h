#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace game {

class MediaPlayer;
struct VideoSceneModel;

// Plays an episode or a snippet from the content server, then returns to the scene before.
class VideoSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;

  void OnPlayButton();
  void OnPauseButton();
  void OnSkipButton();
  bool CanPauseVideo() const;
  bool CanResumeVideo() const { return !CanPauseVideo(); }
  // Shows the controls, and fades them after a while.
  void DelayedButtonsFade();

 private:
  void OnUpdate() override;
  void OnAppPause(bool /*paused*/) override { PauseIfPlaying(); }
  void OnAppFocus(bool /*focused*/) override { PauseIfPlaying(); }
  void PauseIfPlaying();

  const std::string& VideoId() const;
  // Sets the address and the duration; false if the video has no row.
  bool ReadRow();
  std::string getPathToVideoFile(const std::string& pathToVideo, const std::string& videoName) const;
  Routine FallBackToEnglishIfMissing();
  Routine webFileExists(std::string uri);

  void OnStarted();
  void initTimer();
  void updateVideoProgressUI();
  void ToggleAllButtons(bool shown);
  void SwitchPlayPauseButtons(bool playing);

  void OnVideoFinished();
  void OnError();
  void OnSceneExit();
  void Leave();
  Routine LeaveOnceLoaded();

  Ref<Object> _videoControlButtonPause;
  Ref<Object> _videoControlButtonPlay;
  Ref<CanvasGroup> _canvasGroup;
  Ref<Object> _videoTimerContainer;
  Ref<Image> _videoTimerFillbar;
  Ref<Text> _videoTimerLabel;
  float _videoButtonsDuration = 4;
  float _videoButtonsFadeDuration = 1;

  std::shared_ptr<VideoSceneModel> _videoModel;
  Ref<MediaPlayer> _player;
  std::string _fullPathToVideo;
  bool _fileFound = false;
  bool _watchedFullVideo = false;
  bool _leaving = false;
  float _totalVideoDurationInSeconds = 0;
  int _lastSecondRemainingValue = 0;
};

}  // namespace game
