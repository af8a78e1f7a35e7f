#pragma once

#include "engine/audio/media_devices.h"

namespace engine {

// One playing of a sound. It is timed by the sound clock, heard if there is a device, and silenced when dropped.
class Voice {
 public:
  // `start` is a time of AudioTime(), and may lie in the past. `sound` may be null.
  Voice(std::unique_ptr<SoundReader> sound, double length, double start, float gain, bool loop);
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;
  ~Voice();

  // Ending the loop lets the current pass finish.
  void Adjust(float gain, bool loop);
  bool HasEnded() const;
  // The seconds played of the current pass.
  double Position() const;

 private:
  std::shared_ptr<AudioOutput> _output;
  int _id = 0;
  double _length;
  double _start;
  float _gain;
  bool _loop;
};

// Moves the sound clock on, and with it the fade between snapshots.
void AdvanceAudioTime(double seconds);

}  // namespace engine
