#pragma once

#include "engine/audio/audio_source.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class AssetLoaderAsyncOperation;

// Plays every sound. Effects are asked for by event, once a scene has loaded the audio areas that hold them.
class AudioManager : public Singleton<AudioManager> {
 public:
  void Describe(Fields& fields) override;

  // `sfxEventToQueue` starts when this clip ends. A request that does not loop lets a running loop end after its pass.
  void PlaySFX(AudioEventsType sfxEventToPlay, bool mustLoop = false,
               AudioEventsType sfxEventToQueue = AudioEventsType::None, bool mustLoopQueuedEvent = false,
               bool forceSingleFrameInstance = false);
  void PlayMusic(const AudioClipPtr& musicToPlay, bool isAmbienceSound = false, bool canInterruptCurrentMusic = true,
                 bool canLoop = false);
  void PlayMusic(const MusicTrack& musicToPlay, bool canInterruptCurrentMusic = true);
  void StopCurrentMusic(bool stopAmbience = false);
  void StopCurrentAmbience();
  void StopCurrentSFX();
  // Without a snapshot the default one applies at once.
  void TransitionToSnapshot(const std::optional<AudioSnapshot>& targetSnapShot, float transitionTime = 0.5f);
  bool IsPlayingAudio(const AudioClipPtr& audioToCheck) const;
  float GetTimeRemainingForMusicClip() const;
  // Null if the current scene has not loaded it.
  AudioClipPtr GetClipForAudioEventType(AudioEventsType sfxEventToPlay) const;

  Routine LoadSFXForScene(std::vector<AudioEventAreaType> audioAreaTypes);
  // Replaces the scene's music with a narrative's.
  Routine LoadMusicForNarrative(AudioEventsType narrativeMusic);
  // Fades the narrative's music out and gives the hospital its music back.
  void StopMusicForNarrative();

  // These two flip the player's settings.
  void ToggleMusic();
  void ToggleSfx();
  // Silences or restores whatever the settings leave on, around an advert.
  void ToggleAudio(bool mute);

 protected:
  void OnAwake() override;
  void BeforeOnDestroy() override;

 private:
  Routine InitWhenReady();
  void Init();
  void SetMusicAudible(bool audible);
  void SetSfxAudible(bool audible);
  Routine SingleFrameOneShotReset();
  Routine LoadClips(std::vector<RowPtr<AudioConfigurationEntry>> rows);
  Routine FadeOutNarrativeMusic();
  void EndNarrativeMusic();

  AudioMixerPtr _masterMusicMixer;
  AudioMixerPtr _masterSfxMixer;
  Ref<AudioSource> _musicAudioSource;
  Ref<AudioSource> _ambienceAudioSource;
  Ref<AudioSource> _sfxAudioSource;
  Ref<AudioSource> _sfxAudioSourceQueued;
  Ref<AudioSource> _narrativeAudioSource;
  Ref<LoopingMusicPlayer> _loopingMusicPlayer;
  AudioSnapshot _defaultSnapshot;
  float _secondsToFadeOutMusic = 1;
  Ref<AssetLoaderAsyncOperation> _loader;

  float _maximumMusicMixerVolume = 0;
  float _maximumSfxMixerVolume = 0;
  std::vector<AudioClipPtr> _currentFrameRequestedAudioClips;
  OrderedMap<AudioEventsType, AudioClipPtr> _sfxsInScene;
  std::optional<std::vector<AudioEventAreaType>> _currentAudioAreaTypes;
  AudioEventsType _currentNarrativeAudioEvent = AudioEventsType::None;
};

inline void PlaySound(AudioEventsType sound) { AudioManager::Instance()->PlaySFX(sound); }

}  // namespace game
