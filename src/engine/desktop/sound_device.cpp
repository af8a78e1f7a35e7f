/*
 * Feeds mixed sound to the default SDL audio device. The factory starts SDL's audio, Open starts
 * the callback, and SDL's thread then pulls frames from Mix until the destructor closes the
 * device.
 */
#include <SDL.h>

#include "engine/desktop/desktop_media.h"

namespace engine {
namespace {

class SoundDevice final : public AudioOutput {
 public:
  // Closing comes first: it waits for a running Fill, which still needs this object.
  ~SoundDevice() override {
    SDL_CloseAudioDevice(_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  bool Open() {
    const SDL_AudioSpec format{.freq = SoundReader::kRate,
                               .format = AUDIO_F32SYS,
                               .channels = 2,
                               .samples = 1024,
                               .callback = &Fill,
                               .userdata = this};
    // Allowing no changes makes SDL convert for the hardware, so Fill can rely on stereo floats, 8
    // bytes a frame.
    _device = SDL_OpenAudioDevice(nullptr, false, &format, nullptr, 0);
    if (_device != 0) SDL_PauseAudioDevice(_device, false);
    return _device != 0;
  }

 private:
  // Runs on the sound thread.
  static void Fill(void* device, Uint8* stream, int bytes) {
    static_cast<SoundDevice*>(device)->Mix({reinterpret_cast<glm::vec2*>(stream), bytes / sizeof(glm::vec2)});
  }

  SDL_AudioDeviceID _device = 0;
};

}  // namespace

std::shared_ptr<AudioOutput> OpenSoundDevice() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return nullptr;
  const auto device = std::make_shared<SoundDevice>();
  return device->Open() ? device : nullptr;
}

}  // namespace engine
