#pragma once

#include <mutex>

namespace engine {

// One reading of a sound, decoded a stretch at a time. Its frames are a left and a right value from -1 to 1.
class SoundReader {
 public:
  static constexpr int kRate = 44100;

  virtual ~SoundReader() = default;
  // Answers how many frames it wrote, which is fewer than asked only at the end.
  virtual size_t Read(std::span<glm::vec2> frames) = 0;
  virtual void Seek(int64_t frame) = 0;
};

// Adds up the voices for a sound device, whose thread calls Mix. No change of level is sudden, so nothing clicks, and
// a sum that is too loud is turned down rather than cut off.
class AudioOutput {
 public:
  struct Voice {
    std::unique_ptr<SoundReader> sound;
    double position = 0;  // seconds into the sound; below zero it starts that much later
    float gain = 1;
    bool loop = false;
  };

  virtual ~AudioOutput() = default;

  // Gives an id above zero. The id of a voice that has ended is ignored.
  int Start(Voice voice);
  void Adjust(int id, float gain, bool loop);
  void Stop(int id);
  // While paused, all is silent and every voice keeps its place.
  void SetPaused(bool paused);

  // Writes the next stretch of what is heard.
  void Mix(std::span<glm::vec2> frames);

 private:
  // A factor that moves to its target a step in each frame.
  struct Level {
    void MoveTo(float value, float seconds);
    float Next();
    bool IsSilent() const { return now == 0 && target == 0; }

    float now = 1;
    float target = 1;
    float step = 0;
  };

  struct Playing {
    // Answers false once the voice has ended.
    bool AddTo(std::span<glm::vec2> sum, std::span<glm::vec2> scratch);

    int id = 0;
    std::unique_ptr<SoundReader> sound;
    size_t framesToWait = 0;
    Level level;
    bool loop = false;
    bool stopping = false;
  };

  Playing* Find(int id);

  std::mutex _mutex;
  std::vector<Playing> _playing;
  std::vector<glm::vec2> _scratch;
  Level _master;
  float _limit = 1;
  int _lastId = 0;
};

}  // namespace engine
