#pragma once

#include "engine/audio/audio_output.h"

namespace engine {

// The pictures and the sound of one video.
class VideoDecoder {
 public:
  virtual ~VideoDecoder() = default;
  virtual int Width() const = 0;
  virtual int Height() const = 0;
  // None for a silent video.
  virtual std::unique_ptr<SoundReader> OpenSound() = 0;
  // Moves on to the picture for a time, dropping those before it, and writes it as RGBA rows, the top one first.
  // Answers false, having written nothing, when the last picture still holds.
  virtual bool DecodePicture(double seconds, std::span<uint8_t> pixels) = 0;
};

// What the platform offers for playing, set through Slot<MediaDevices>(). A headless run leaves it empty: the engine
// keeps the time of every sound and video itself.
struct MediaDevices {
  std::shared_ptr<AudioOutput> audio;
  // These give none for data that they cannot decode.
  std::function<std::unique_ptr<SoundReader>(std::string bytes)> openSound;
  std::function<std::unique_ptr<VideoDecoder>(std::shared_ptr<const std::string> bytes)> openVideo;
};

}  // namespace engine
