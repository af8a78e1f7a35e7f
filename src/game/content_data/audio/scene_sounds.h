#pragma once

#include "engine/audio/audio_source.h"
#include "game/content_data/rows/audio_events_type.h"

namespace game {

// Plays a scene's normal music, or its event music while a seasonal decoration or a live event is active.
class SceneMusicController : public Component {
 public:
  void Describe(Fields& fields) override;

  bool CanPlayEventMusic() const;
  AudioClipPtr CurrentMusicClip() const;
  void PlayMusic() { PlayMusic(CurrentMusicClip()); }
  void PlayMusic(AudioClipPtr currentClip);
  void SwitchMusic() { PlayMusic(_playingMusic == _eventMusic ? _normalMusic : _eventMusic); }

 protected:
  // Hands over from the event music to the normal music.
  virtual Routine WaitForMusicEnd();

 private:
  AudioClipPtr _eventMusic;
  AudioClipPtr _normalMusic;
  bool _playOnce = false;
  bool _playOneAfterAnother = true;  // The event music plays once and the normal music follows.
  float _secondsUntilMusicRestarts = 0;
  AudioClipPtr _playingMusic;
  bool _eventMusicPlayed = false;
};

// Fades the audio source on its object in or out.
class AutoFadeInAudioSource : public Component {
 public:
  void Describe(Fields& fields) override;

  bool IsPlaying() const { return _audioSource && _audioSource->IsPlaying(); }
  void PlayFadeIn();
  void PlayFadeOut();
  Routine FadeAudioSourceOverTime(float initValue, float endValue, float seconds, bool stopWhenFinish);

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  float _fadeTime = 0;
  bool _playOnStart = false;
  Ref<AudioSource> _audioSource;
  float _initialVolume = 1;
};

// Plays one audio event on request, or whenever its object is enabled.
class CustomSFXController : public Component {
 public:
  void Describe(Fields& fields) override;
  void PlaySFX();

 protected:
  void OnEnable() override;

 private:
  AudioEventsType _audioEventsType = AudioEventsType::None;
  bool oneShot = false;
  bool autoPlayOnEnable = false;
  int playCount = 0;
};

}  // namespace game
