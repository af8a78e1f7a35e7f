#pragma once

#include <fstream>

#include "engine/audio/media_devices.h"

namespace testing_support {

// Hears what the game plays. Call Listen after every frame; a sound begun before the first call stays unheard.
class Recorder {
 public:
  struct Sound {
    std::string name;    // Such as "SurgeryCompleted".
    double at = 0;       // In seconds of the recording.
    double from = 0;     // Where in the sound it began.
    double seconds = 0;  // How much of it was played.
  };

  Recorder() = default;
  // Also writes what is heard, as 32-bit stereo at 44.1 kHz, and in the end FILE.json, the list of sounds.
  explicit Recorder(const std::string& file) : _file(file), _samples(file, std::ios::binary) {}
  ~Recorder();

  void Listen();
  bool Heard(std::string_view name) const;

  std::vector<std::shared_ptr<Sound>> sounds;

 private:
  void Attach();

  std::string _file;
  std::ofstream _samples;
  std::shared_ptr<engine::AudioOutput> _output = std::make_shared<engine::AudioOutput>();
  std::map<size_t, std::string> _names;  // By the hash of the file.
  double _now = 0;
  std::vector<glm::vec2> _frames;
};

}  // namespace testing_support
