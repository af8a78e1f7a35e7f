#pragma once

#include "engine/graphics/renderer.h"

namespace engine {

class Texture;
class VideoDecoder;
class Voice;
class WebRequest;

// Plays an MP4 video over the whole screen, on black and fitted to the width. It draws from the first Play until Stop,
// at its `sortingOrder`, and takes no taps. Without a decoder it keeps the video's time all the same.
class VideoPlayer : public Renderer {
 public:
  VideoPlayer();
  ~VideoPlayer() override;
  void Describe(Fields& fields) override;
  void Draw(DrawList& list) override;
  bool IsScreenSpace() const override { return true; }

  // Fetches `url`; `prepareCompleted` or `errorReceived` follows in a later frame.
  void Prepare();
  // Starts or resumes, preparing first if need be. A video that has ended stays so until it is stopped or prepared.
  void Play();
  void Pause();
  // Lets go of the video.
  void Stop();

  bool IsPrepared() const { return _length.has_value(); }
  bool IsPlaying() const { return _playing && IsPrepared(); }
  // In seconds.
  double Position() const { return _position; }
  double Length() const { return _length.value_or(0); }

  // An address, the full path of a file, or a path in the content folder.
  std::string url;
  bool mute = false;

  Event<> prepareCompleted;
  Event<> endReached;
  Event<const std::string&> errorReceived;

 protected:
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void FinishPreparing();
  void Fail(std::string_view reason);
  void Advance();

  std::shared_ptr<WebRequest> _request;
  std::unique_ptr<VideoDecoder> _decoder;
  std::shared_ptr<Texture> _picture;
  std::unique_ptr<Voice> _voice;
  std::optional<double> _length;
  double _position = 0;
  bool _preparing = false;
  bool _playing = false;
  bool _shown = false;
};

}  // namespace engine
