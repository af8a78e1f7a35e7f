#pragma once

#include "game/prelude.h"

namespace engine {
class VideoPlayer;
}

namespace game {

// The application's one video player. It covers the canvases of order 0; controls need a higher order than 1.
class MediaPlayer : public Component {
 public:
  static Ref<MediaPlayer> Instance();

  // Runs the callback once, when the video is really playing.
  void PlayNew(const std::string& url, Action callback = {});
  // While a video plays, the screen stays awake and the connection is not checked.
  void Play();
  void Pause();
  void Resume() { Play(); }
  void Stop();

  bool IsPlaying() const;
  // The seconds played.
  double Time() const;

  Event<const std::string&> ErrorReceived;
  Event<> EndReached;

 protected:
  void OnCreate() override;

 private:
  Routine StartPlayback();

  Ref<VideoPlayer> _player;
  Action _callback;
};

}  // namespace game
