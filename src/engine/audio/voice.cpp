/*
 * Times one playing of a sound by subtracting its start from AudioTime(), and passes the same
 * start, gain and loop to the output if there is one.
 */
#include "engine/audio/voice.h"

#include "engine/audio/audio_mixer.h"
#include "engine/base/slot.h"

namespace engine {

Voice::Voice(std::unique_ptr<SoundReader> sound, double length, double start, float gain, bool loop)
    : _length(length), _start(start), _gain(gain), _loop(loop) {
  if (sound) _output = Slot<MediaDevices>().audio;
  if (_output) _id = _output->Start({std::move(sound), AudioTime() - start, gain, loop});
}

Voice::~Voice() {
  if (_output) _output->Stop(_id);
}

void Voice::Adjust(float gain, bool loop) {
  if (gain == _gain && loop == _loop) return;
  // Drops the finished passes: with length 10, start 0 and time 25, the start becomes 20 and the
  // end 30.
  if (_loop && !loop && AudioTime() > _start) _start = AudioTime() - Position();
  _gain = gain;
  _loop = loop;
  if (_output) _output->Adjust(_id, gain, loop);
}

bool Voice::HasEnded() const { return !_loop && AudioTime() >= _start + _length; }

double Voice::Position() const {
  const double played = std::max(0.0, AudioTime() - _start);
  return _loop && _length > 0 ? std::fmod(played, _length) : std::min(played, _length);
}

}  // namespace engine
