#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {

// Decoded sound: left and right samples in turn.
struct Samples {
  static constexpr int kRate = 44100;
  static constexpr int kChannels = 2;

  std::vector<int16_t> values;
};

// What makes sound audible. The engine keeps the time of every sound itself, so all but the noise works without one.
class AudioOutput {
 public:
  struct Voice {
    std::shared_ptr<const Samples> samples;
    double position = 0;  // seconds into the sound; below zero it starts that much later
    float gain = 1;
    bool loop = false;
  };

  virtual ~AudioOutput() = default;

  // None if the file cannot be decoded.
  virtual std::shared_ptr<const Samples> Decode(const std::filesystem::path& file) = 0;

  // Gives an id above zero. The id of a voice that has ended is ignored.
  virtual int Start(Voice voice) = 0;
  virtual void Adjust(int id, float gain, bool loop) = 0;
  virtual void Stop(int id) = 0;
};

// The pictures and the sound of one video.
class VideoDecoder {
 public:
  virtual ~VideoDecoder() = default;

  virtual int Width() const = 0;
  virtual int Height() const = 0;

  // None for a silent video.
  virtual std::shared_ptr<const Samples> DecodeSound() = 0;

  // Moves on to the picture for a time, dropping those before it, and writes it as RGBA rows, the top one first.
  // Answers false, having written nothing, when the last picture still holds.
  virtual bool DecodePicture(double seconds, std::span<uint8_t> pixels) = 0;
};

// What the platform offers for playing; a headless run leaves both empty. Set through Slot<MediaDevices>().
struct MediaDevices {
  std::shared_ptr<AudioOutput> audio;

  // Gives none for data that is not a video.
  std::function<std::unique_ptr<VideoDecoder>(std::shared_ptr<const std::string> bytes)> openVideo;
};

}  // namespace engine
