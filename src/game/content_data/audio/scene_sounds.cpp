/*
 * Lets objects in a scene start music and effects. The music controller picks the event or the
 * normal clip, hands it to AudioManager and, when the two are to follow each other, watches the
 * event clip to its end and then asks for music again, which now yields the normal clip. The
 * fading component drives the audio source on its own object without the manager, and the effects
 * component passes its event on to PlaySFX.
 */
#include "game/content_data/audio/scene_sounds.h"

#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/decorations/seasonal_decorations_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"

namespace game {
namespace {

// Covers the rounding of a clip's length, so that its own end is not taken for an interruption.
constexpr double kEndMarginSeconds = 0.01;

}  // namespace

void SceneMusicController::Describe(Fields& fields) {
  FIELDS(fields, _eventMusic, _normalMusic, _playOnce, _playOneAfterAnother, _secondsUntilMusicRestarts);
  METHODS(fields, SwitchMusic);
}

bool SceneMusicController::CanPlayEventMusic() const {
  const auto decorations = SeasonalDecorationsManager::Instance();
  if (decorations && decorations->IsAnySeasonDecorationActive()) return true;
  const auto events = MissionEventManager::Instance();
  return events && events->IsAnyEventActive();
}

AudioClipPtr SceneMusicController::CurrentMusicClip() const {
  // Once the event music has had its turn, the normal music is chosen even while the event is
  // still active.
  const bool eventMusicIsOver = _eventMusicPlayed && _playOneAfterAnother;
  return _eventMusic && !eventMusicIsOver && CanPlayEventMusic() ? _eventMusic : _normalMusic;
}

void SceneMusicController::PlayMusic(AudioClipPtr currentClip) {
  _playingMusic = currentClip;
  const auto audio = AudioManager::Instance();
  // Music that is already playing is not restarted; only the wait for its end is renewed below.
  if (!audio->IsPlayingAudio(currentClip)) {
    // With the default flags the event clip plays a single time and the normal clip loops.
    const bool once = _playOnce || (currentClip != _normalMusic && _playOneAfterAnother);
    audio->PlayMusic(currentClip, false, true, !once);
  }
  // An older wait left running would ask for music a second time.
  StopAllRoutines();
  if (_playOneAfterAnother && currentClip == _eventMusic) StartRoutine(WaitForMusicEnd());
}

Routine SceneMusicController::WaitForMusicEnd() {
  const AudioClipPtr clip = CurrentMusicClip();
  if (!AudioManager::Instance()->IsPlayingAudio(clip)) co_return;
  // With 30 seconds left at audio time 100, the wait lasts until 129.99.
  const double end = AudioTime() + AudioManager::Instance()->GetTimeRemainingForMusicClip() - kEndMarginSeconds;
  bool wasCutShort = false;
  // One frame without the clip is enough to count as an interruption, even if the clip comes back
  // later.
  for (; AudioTime() < end; co_await NextFrame()) wasCutShort |= !AudioManager::Instance()->IsPlayingAudio(clip);
  // A clip that was cut short counts as played too, so the next request gets the normal music.
  if (clip == _eventMusic) _eventMusicPlayed = true;
  // The hospital lives on behind a surgery or a dialogue, and asks for its music again when that is over.
  if (wasCutShort) co_return;
  co_await WaitSeconds(_secondsUntilMusicRestarts);
  // This has to stay the last step, since PlayMusic stops all routines of this component, this one
  // included.
  PlayMusic();
}

void AutoFadeInAudioSource::Describe(Fields& fields) {
  FIELDS(fields, _fadeTime, _playOnStart);
  METHODS(fields, PlayFadeIn, PlayFadeOut);
}

void AutoFadeInAudioSource::OnCreate() {
  _audioSource = GetComponent<AudioSource>();
  // Taken before a fade can change it, as both fades use this level as their loud end.
  _initialVolume = _audioSource->volume;
}

void AutoFadeInAudioSource::OnStart() {
  if (_playOnStart) PlayFadeIn();
}

void AutoFadeInAudioSource::PlayFadeIn() {
  _audioSource->volume = 0;
  if (!IsPlaying()) _audioSource->Play();
  StartRoutine(FadeAudioSourceOverTime(0, _initialVolume, _fadeTime, false));
}

void AutoFadeInAudioSource::PlayFadeOut() {
  if (!IsPlaying()) _audioSource->Play();
  StartRoutine(FadeAudioSourceOverTime(_initialVolume, 0, _fadeTime, true));
}

Routine AutoFadeInAudioSource::FadeAudioSourceOverTime(float initValue, float endValue, float seconds,
                                                       bool stopWhenFinish) {
  for (float t = 0; t < seconds; t += Time().delta) {
    // A fade from 0 to 0.8 over 2 seconds stands at 0.2 after half a second.
    _audioSource->volume = initValue + t / seconds * (endValue - initValue);
    co_await NextFrame();
  }
  // The last frame rarely lands on the exact end, so the value is set here. A fade of 0 seconds
  // skips the loop, and with it the division, and jumps straight to the end.
  _audioSource->volume = endValue;
  if (stopWhenFinish) _audioSource->Stop();
}

void CustomSFXController::Describe(Fields& fields) {
  FIELDS(fields, _audioEventsType, oneShot, autoPlayOnEnable);
  METHODS(fields, PlaySFX);
}

void CustomSFXController::OnEnable() {
  if (autoPlayOnEnable) PlaySFX();
}

void CustomSFXController::PlaySFX() {
  const auto audio = AudioManager::Instance();
  if (!audio) {
    LogWarning("Unable to play SFX because we are not in playmode [True], or audiomanager is not present [False]");
  } else if (oneShot && playCount > 0) {
    LogMessage("Unable to play SFX because oneShot option is active and playCount is greater than one");
  } else {
    audio->PlaySFX(_audioEventsType);
    // The count is not reset when the object is enabled again, so a oneShot component makes one
    // request in its lifetime.
    ++playCount;
  }
}

}  // namespace game
