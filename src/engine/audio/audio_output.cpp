#include "engine/audio/audio_output.h"

#include "engine/base/numbers.h"

namespace engine {
namespace {

// About a frame of the game, so that a fade set once a frame comes out as one slope.
constexpr float kRampSeconds = 0.02f;
// Music that is cut off rings out, and the next piece covers it.
constexpr float kStopSeconds = 0.2f;
constexpr float kLoudest = 0.95f;
// After a peak the full level returns within half a second.
constexpr float kRecoveryPerFrame = 2.0f / SoundReader::kRate;

}  // namespace

void AudioOutput::Level::MoveTo(float value, float seconds) {
  target = value;
  step = std::abs(target - now) / (seconds * SoundReader::kRate);
}

float AudioOutput::Level::Next() { return now = MoveTowards(now, target, step); }

bool AudioOutput::Playing::AddTo(std::span<glm::vec2> sum, std::span<glm::vec2> scratch) {
  if (stopping && (level.IsSilent() || framesToWait > 0)) return false;
  const size_t waited = std::min(framesToWait, sum.size());
  framesToWait -= waited;
  for (size_t i = 0; i < waited; ++i) level.Next();
  sum = sum.subspan(waited);
  for (bool rewound = false; !sum.empty(); rewound = true) {
    const size_t count = sound->Read(scratch.first(sum.size()));
    for (size_t i = 0; i < count; ++i) sum[i] += scratch[i] * level.Next();
    sum = sum.subspan(count);
    if (sum.empty()) break;
    if (!loop || (rewound && count == 0)) return false;
    sound->Seek(0);
  }
  return true;
}

int AudioOutput::Start(Voice voice) {
  const int64_t first = std::llround(voice.position * SoundReader::kRate);
  if (first > 0) voice.sound->Seek(first);
  Playing playing{.sound = std::move(voice.sound),
                  .framesToWait = static_cast<size_t>(std::max<int64_t>(-first, 0)),
                  .loop = voice.loop};
  // Neither the middle of a sound nor the seam of a loop is silent. A voice that waits follows another without a gap.
  const bool easesIn = first > 0 || (first == 0 && voice.loop);
  playing.level.now = easesIn ? 0 : voice.gain;
  playing.level.MoveTo(voice.gain, kRampSeconds);

  const std::lock_guard lock(_mutex);
  playing.id = ++_lastId;
  _playing.push_back(std::move(playing));
  return _lastId;
}

AudioOutput::Playing* AudioOutput::Find(int id) {
  const auto found = std::ranges::find(_playing, id, &Playing::id);
  return found == _playing.end() ? nullptr : &*found;
}

void AudioOutput::Adjust(int id, float gain, bool loop) {
  const std::lock_guard lock(_mutex);
  if (Playing* playing = Find(id)) {
    playing->level.MoveTo(gain, kRampSeconds);
    playing->loop = loop;
  }
}

void AudioOutput::Stop(int id) {
  const std::lock_guard lock(_mutex);
  if (Playing* playing = Find(id)) {
    playing->level.MoveTo(0, kStopSeconds);
    playing->stopping = true;
  }
}

void AudioOutput::SetPaused(bool paused) {
  const std::lock_guard lock(_mutex);
  _master.MoveTo(paused ? 0 : 1, kRampSeconds);
}

void AudioOutput::Mix(std::span<glm::vec2> frames) {
  std::ranges::fill(frames, glm::vec2(0));
  const std::lock_guard lock(_mutex);
  if (_master.IsSilent()) return;
  _scratch.resize(frames.size());
  std::erase_if(_playing, [&](Playing& playing) { return !playing.AddTo(frames, _scratch); });
  for (glm::vec2& frame : frames) {
    const float peak = std::max({std::abs(frame.x), std::abs(frame.y), kLoudest});
    _limit = std::min(_limit + kRecoveryPerFrame, kLoudest / peak);
    frame *= _limit * _master.Next();
  }
}

}  // namespace engine
