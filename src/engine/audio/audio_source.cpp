/*
 * Turns clips into voices that start at times of the sound clock, and keeps their gain up to date.
 * An AudioSource holds one voice for its clip and a list for its one-shots; a LoopingMusicPlayer
 * holds an intro and a loop that starts where the intro ends. Changes to volume, mute or mixer
 * levels reach running voices in OnLateUpdate, which computes the gain anew.
 */
#include "engine/audio/audio_source.h"

#include "engine/audio/voice.h"
#include "engine/base/numbers.h"

namespace engine {
namespace {

// Beyond this many on one source, a new one-shot takes the place of the oldest.
constexpr size_t kMostOneShots = 24;
// Two answers to one event may ask for the same sound. Twice at once it would only be louder.
constexpr double kSecondsBetweenSame = 0.05;

std::unique_ptr<Voice> StartVoice(AudioClip& clip, double start, float gain, bool loop) {
  return std::make_unique<Voice>(clip.Open(), clip.ExactLength(), start, gain, loop);
}

}  // namespace

// The scale is kept because the gain is recomputed while the voice runs, and the clip so that a
// repeated request can be recognised.
struct AudioSource::OneShot {
  std::unique_ptr<Voice> voice;
  float volumeScale;
  AudioClipPtr clip;
};

// Defined here, where Voice and OneShot are complete types, as destroying the members requires.
AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, clip, loop, volume, mute, playOnEnable, output);
  METHODS(fields, Play, Stop);
}

// A start in the past begins partway into the clip: at clock time 100, a movement that lies at 60
// seconds gives a start of 40.
void AudioSource::Play() { StartAt(AudioTime() - (clip ? clip->NextBeginning() : 0)); }

void AudioSource::PlayScheduled(double time) { StartAt(std::max(time, AudioTime())); }

void AudioSource::StartAt(double time) {
  // The old voice goes first, so a call on a disabled source or one without a clip still ends what
  // was playing.
  _voice.reset();
  if (clip && IsEnabled() && IsActiveInHierarchy()) _voice = StartVoice(*clip, time, Gain(), loop);
}

void AudioSource::PlayOneShot(const AudioClipPtr& oneShot, float volumeScale) {
  if (!oneShot || !IsEnabled() || !IsActiveInHierarchy()) return;
  const auto justBegan = [&](const OneShot& other) {
    return other.clip == oneShot && other.voice->Position() < kSecondsBetweenSame;
  };
  if (std::ranges::any_of(_oneShots, justBegan)) return;
  // New one-shots are added at the back, so the front is the oldest. A repeat refused above does
  // not cost another sound its place.
  if (_oneShots.size() == kMostOneShots) _oneShots.erase(_oneShots.begin());
  _oneShots.push_back({StartVoice(*oneShot, AudioTime(), Gain() * volumeScale, false), volumeScale, oneShot});
}

void AudioSource::Stop() {
  _voice.reset();
  _oneShots.clear();
}

bool AudioSource::IsPlaying() const {
  // Ended voices stay until the next OnLateUpdate, so having a voice is not enough to count as
  // playing.
  return (_voice && !_voice->HasEnded()) ||
         std::ranges::any_of(_oneShots, [](const OneShot& oneShot) { return !oneShot.voice->HasEnded(); });
}

float AudioSource::Position() const { return _voice ? static_cast<float>(_voice->Position()) : 0; }

float AudioSource::Gain() const { return mute ? 0 : Clamp01(volume) * AudioMixer::GainOf(output); }

void AudioSource::OnEnable() {
  if (playOnEnable) Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::OnLateUpdate() {
  if (_voice && _voice->HasEnded()) _voice.reset();
  std::erase_if(_oneShots, [](const OneShot& oneShot) { return oneShot.voice->HasEnded(); });
  if (_voice) _voice->Adjust(Gain(), loop);
  for (const OneShot& oneShot : _oneShots) oneShot.voice->Adjust(Gain() * oneShot.volumeScale, false);
}

void Codec<MusicTrack>::Read(const Json& json, MusicTrack& track, FieldContext& context) {
  const std::vector<Json> parts = ItemsOf(json);
  if (parts.size() > 2) throw FormatError("a music track is an intro and a loop, or a loop alone");
  track = {};
  // A single part is the loop, which is why the loop is read from the back and the intro only when
  // there are two.
  if (parts.size() == 2) Codec<AudioClipPtr>::Read(parts.front(), track.intro, context);
  if (!parts.empty()) Codec<AudioClipPtr>::Read(parts.back(), track.loop, context);
}

Json Codec<MusicTrack>::Write(const MusicTrack& track, FieldContext& context) {
  return Json::Array(
      {Codec<AudioClipPtr>::Write(track.intro, context), Codec<AudioClipPtr>::Write(track.loop, context)});
}

LoopingMusicPlayer::LoopingMusicPlayer() = default;
LoopingMusicPlayer::~LoopingMusicPlayer() = default;

void LoopingMusicPlayer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, volume, output);
}

void LoopingMusicPlayer::Play(const MusicTrack& track, float fadeInSeconds) {
  if (IsPlaying() && track.intro == _track.intro && track.loop == _track.loop) return;
  const MusicTrack next = track;
  Stop();
  // A track without a loop only stops the old music, and its intro is not played.
  if (!next) return;
  _track = next;
  // The start and the fade length must be set before the voices are made, since Gain reads both:
  // with a fade, the voices begin at 0.
  _startedAt = AudioTime();
  _fadeInSeconds = fadeInSeconds;
  // Opening takes time, which must not fall between the starts of the two voices.
  std::unique_ptr<SoundReader> loop = _track.loop->Open();
  if (_track.intro) _intro = StartVoice(*_track.intro, _startedAt, Gain(), false);
  // An intro of 12.5 seconds begun at 100 puts the loop at 112.5.
  const double loopStart = _startedAt + (_track.intro ? _track.intro->ExactLength() : 0);
  _loop = std::make_unique<Voice>(std::move(loop), _track.loop->ExactLength(), loopStart, Gain(), true);
}

void LoopingMusicPlayer::Stop() {
  _track = {};
  _intro.reset();
  _loop.reset();
}

float LoopingMusicPlayer::Gain() const {
  // Half a second into a fade of 2 seconds the factor is 0.25.
  const float fade = _fadeInSeconds > 0 ? Clamp01(static_cast<float>(AudioTime() - _startedAt) / _fadeInSeconds) : 1;
  return fade * Clamp01(volume) * AudioMixer::GainOf(output);
}

void LoopingMusicPlayer::OnLateUpdate() {
  if (_intro) _intro->Adjust(Gain(), false);
  // The loop's voice exists from Play on, so it follows the gain even while it waits for the
  // intro.
  if (_loop) _loop->Adjust(Gain(), true);
}

}  // namespace engine
