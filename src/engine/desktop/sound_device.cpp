#include <SDL.h>
#include <SDL_mixer.h>

#include <mutex>

#include "engine/desktop/desktop_media.h"

namespace engine {
namespace {

// Adds the voices up itself, because the library's channels can neither start on a given sample nor end a loop after
// its pass.
class SoundDevice final : public AudioOutput {
 public:
  SoundDevice() { Mix_HookMusic(&SoundDevice::Fill, this); }

  ~SoundDevice() override {
    Mix_HookMusic(nullptr, nullptr);
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  std::shared_ptr<const Samples> Decode(const std::filesystem::path& file) override {
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(Mix_LoadWAV(file.c_str()), &Mix_FreeChunk);
    if (!chunk) return nullptr;
    const auto* first = reinterpret_cast<const int16_t*>(chunk->abuf);
    return std::make_shared<Samples>(Samples{{first, first + chunk->alen / sizeof(int16_t)}});
  }

  int Start(Voice voice) override {
    const std::lock_guard lock(_mutex);
    const int64_t next = std::llround(voice.position * Samples::kRate) * Samples::kChannels;
    _playing.push_back({++_lastId, std::move(voice), next});
    return _lastId;
  }

  void Adjust(int id, float gain, bool loop) override {
    const std::lock_guard lock(_mutex);
    for (Playing& playing : _playing) {
      if (playing.id != id) continue;
      playing.voice.gain = gain;
      playing.voice.loop = loop;
    }
  }

  void Stop(int id) override {
    const std::lock_guard lock(_mutex);
    std::erase_if(_playing, [id](const Playing& playing) { return playing.id == id; });
  }

 private:
  struct Playing {
    int id;
    Voice voice;
    int64_t next;  // index of the next value; below zero while the voice waits for its start

    // Answers false once the sound has ended.
    bool AddTo(std::span<float> sum) {
      const std::vector<int16_t>& values = voice.samples->values;
      for (float& value : sum) {
        if (next >= std::ssize(values)) {
          if (!voice.loop || values.empty()) return false;
          next = 0;
        }
        if (next >= 0) value += voice.gain * static_cast<float>(values[static_cast<size_t>(next)]);
        ++next;
      }
      return true;
    }
  };

  // Runs on the sound thread.
  static void Fill(void* device, Uint8* stream, int bytes) {
    auto& self = *static_cast<SoundDevice*>(device);
    const std::lock_guard lock(self._mutex);
    self._sum.assign(static_cast<size_t>(bytes) / sizeof(int16_t), 0);
    std::erase_if(self._playing, [&](Playing& playing) { return !playing.AddTo(self._sum); });
    std::ranges::transform(self._sum, reinterpret_cast<int16_t*>(stream),
                           [](float value) { return static_cast<int16_t>(std::clamp(value, -32768.f, 32767.f)); });
  }

  std::mutex _mutex;
  std::vector<Playing> _playing;
  std::vector<float> _sum;
  int _lastId = 0;
};

}  // namespace

std::shared_ptr<AudioOutput> OpenSoundDevice() {
  constexpr int kBufferFrames = 1024;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return nullptr;
  if (Mix_OpenAudioDevice(Samples::kRate, AUDIO_S16SYS, Samples::kChannels, kBufferFrames, nullptr, 0) != 0) {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
  }
  return std::make_shared<SoundDevice>();
}

}  // namespace engine
