/*
 * Loads the sound clips of the current scene's audio areas into a map and plays effects, music,
 * ambience and narrative music through separate audio sources. A scene runs LoadSFXForScene first,
 * because PlaySFX reads that map and only logs a warning for an event it does not hold. Narrative
 * music borrows the same map and loader: it takes over from the scene's music, and when it ends
 * its clip leaves the map and the hospital music is asked for again. The player's settings act on
 * the master volume of the two mixers, not on the sources, so muted sounds keep running unheard.
 */
#include "game/content_data/audio/audio_manager.h"

#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/bundles/hosts.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

constexpr float kTrackFadeInSeconds = 0.25f;
// The reset and the fade run under these names so that a later request can stop the pending one.
constexpr std::string_view kResetRoutine = "SingleFrameOneShotReset";
constexpr std::string_view kFadeRoutine = "FadeOutNarrativeMusic";

// An area without a table here gives no rows, so loading it adds nothing to the map.
std::vector<RowPtr<AudioConfigurationEntry>> RowsOf(AudioEventAreaType area) {
  switch (area) {
    case AudioEventAreaType::COMMON: return Design().SfxForAllScenes.Values();
    case AudioEventAreaType::HOSPITAL: return Design().SfxForHospital.Values();
    case AudioEventAreaType::SURGERY: return Design().SfxForSurgery.Values();
    default: return {};
  }
}

// Stays silent without a current scene controller or an active hospital, and also while the event
// world is open.
void RestartSceneMusic() {
  const auto transitions = SceneTransitionManager::Instance();
  if (!transitions || !transitions->CurrentSceneController) return;
  // The fade outlasts a story that leads straight into one of these, which has sound of its own.
  using enum SceneIndexEnum;
  for (const SceneIndexEnum scene : {OperationScene, TimeManagementMinigameScene, VideoScene}) {
    if (transitions->IsCurrentSceneIndex(scene)) return;
  }
  const auto hospital = ActiveHospital();
  const auto events = MissionEventManager::Instance();
  if (hospital && !(events && events->IsInEventWorld)) hospital->PlayHospitalMusic(true);
}

}  // namespace

void AudioManager::Describe(Fields& fields) {
  FIELDS(fields, _masterMusicMixer, _masterSfxMixer, _musicAudioSource, _ambienceAudioSource, _sfxAudioSource,
         _sfxAudioSourceQueued, _narrativeAudioSource, _loopingMusicPlayer, _defaultSnapshot, _secondsToFadeOutMusic,
         _loader);
}

void AudioManager::OnAwake() { StartRoutine(InitWhenReady()); }

// The settings are read from the profile, so the mixers keep their own levels until the game is
// ready.
Routine AudioManager::InitWhenReady() {
  co_await WaitUntil(IsGameReady);
  Init();
}

void AudioManager::Init() {
  if (!ProfileManager::Instance()->IsInitialized) return;
  // Each level must be read before its mixer is muted. Read afterwards, the silence would be taken
  // for the maximum and switching the sound on again would change nothing.
  _maximumMusicMixerVolume = _masterMusicMixer->GetFloat(AudioMixer::kMasterVolume).value_or(0);
  SetMusicAudible(Profile().IsMusicEnabled);
  _maximumSfxMixerVolume = _masterSfxMixer->GetFloat(AudioMixer::kMasterVolume).value_or(0);
  SetSfxAudible(Profile().IsSfxEnabled);
}

// The mixers outlive a restart, and the next manager takes their levels for the maximum.
void AudioManager::BeforeOnDestroy() {
  SetMusicAudible(true);
  SetSfxAudible(true);
}

void AudioManager::SetMusicAudible(bool audible) {
  _masterMusicMixer->SetFloat(AudioMixer::kMasterVolume, audible ? _maximumMusicMixerVolume : AudioMixer::kSilence);
}

void AudioManager::SetSfxAudible(bool audible) {
  _masterSfxMixer->SetFloat(AudioMixer::kMasterVolume, audible ? _maximumSfxMixerVolume : AudioMixer::kSilence);
}

void AudioManager::ToggleMusic() {
  Profile().IsMusicEnabled = !Profile().IsMusicEnabled;
  SetMusicAudible(Profile().IsMusicEnabled);
}

void AudioManager::ToggleSfx() {
  Profile().IsSfxEnabled = !Profile().IsSfxEnabled;
  SetSfxAudible(Profile().IsSfxEnabled);
}

// The profile stays as it is. With music off and effects on, ToggleAudio(false) raises the effects
// mixer alone, so the call cannot switch on what the player turned off.
void AudioManager::ToggleAudio(bool mute) {
  if (Profile().IsMusicEnabled) SetMusicAudible(!mute);
  if (Profile().IsSfxEnabled) SetSfxAudible(!mute);
}

void AudioManager::PlaySFX(AudioEventsType sfxEventToPlay, bool mustLoop, AudioEventsType sfxEventToQueue,
                           bool mustLoopQueuedEvent, bool forceSingleFrameInstance) {
  // A request made under the loading screen is dropped together with its queued event, not
  // postponed.
  if (const auto screen = LoadingScreen(); screen && screen->isActive()) return;
  const AudioClipPtr clip = _sfxsInScene.Get(sfxEventToPlay);
  if (!clip) {
    GameLog::LogWarning(
        fmt::format("AudioManager PlaySFX: event {} has not been made available for current scene.", sfxEventToPlay));
    return;
  }

  _sfxAudioSource->loop = mustLoop;
  if (mustLoop) {
    _sfxAudioSource->clip = clip;
    _sfxAudioSource->Play();
  } else {
    if (forceSingleFrameInstance) {
      // A repeat of the same clip within the frame ends here, so its follow-up is not scheduled a
      // second time either.
      if (Holds(_currentFrameRequestedAudioClips, clip)) return;
      _currentFrameRequestedAudioClips.push_back(clip);
      // Replacing the pending reset leaves a single routine that clears the whole list, however
      // many clips were asked for in this frame.
      StopRoutine(kResetRoutine);
      StartRoutine(SingleFrameOneShotReset(), kResetRoutine);
    }
    _sfxAudioSource->PlayOneShot(clip);
  }

  const AudioClipPtr queued = sfxEventToQueue == AudioEventsType::None ? nullptr : _sfxsInScene.Get(sfxEventToQueue);
  if (!queued) return;
  _sfxAudioSourceQueued->clip = queued;
  _sfxAudioSourceQueued->loop = mustLoopQueuedEvent;
  // The start is a moment on the audio clock: a clip of 1.5 seconds requested at 10.0 gets its
  // follower at 11.5.
  _sfxAudioSourceQueued->PlayScheduled(AudioTime() + clip->ExactLength());
}

Routine AudioManager::SingleFrameOneShotReset() {
  co_await NextFrame();
  _currentFrameRequestedAudioClips.clear();
}

void AudioManager::PlayMusic(const AudioClipPtr& musicToPlay, bool isAmbienceSound, bool canInterruptCurrentMusic,
                             bool canLoop) {
  if (!musicToPlay) return;
  // The requested clip does not count as other music, so asking for it again without the right to
  // interrupt still restarts it, unless a narrative is playing.
  const bool otherMusicPlays = _musicAudioSource->IsPlaying() && _musicAudioSource->clip != musicToPlay;
  if (!canInterruptCurrentMusic && (_narrativeAudioSource->IsPlaying() || otherMusicPlays)) return;
  AudioSource& source = isAmbienceSound ? *_ambienceAudioSource : *_musicAudioSource;
  source.clip = musicToPlay;
  source.loop = canLoop;
  source.Play();
}

void AudioManager::PlayMusic(const MusicTrack& musicToPlay, bool canInterruptCurrentMusic) {
  if (!musicToPlay) return;
  // Unlike the overload for clips, this one gives way to whatever the music source is playing.
  if (!canInterruptCurrentMusic && (_narrativeAudioSource->IsPlaying() || _musicAudioSource->IsPlaying())) return;
  _loopingMusicPlayer->Play(musicToPlay, kTrackFadeInSeconds);
}

void AudioManager::StopCurrentMusic(bool stopAmbience) {
  // Music may come from the plain source or from the looping player, so both have to stop.
  _musicAudioSource->Stop();
  _loopingMusicPlayer->Stop();
  if (stopAmbience) StopCurrentAmbience();
}

void AudioManager::StopCurrentAmbience() { _ambienceAudioSource->Stop(); }

void AudioManager::StopCurrentSFX() {
  _sfxAudioSource->Stop();
  _sfxAudioSourceQueued->Stop();
}

void AudioManager::TransitionToSnapshot(const std::optional<AudioSnapshot>& targetSnapShot, float transitionTime) {
  targetSnapShot.value_or(_defaultSnapshot).TransitionTo(targetSnapShot ? transitionTime : 0);
}

bool AudioManager::IsPlayingAudio(const AudioClipPtr& audioToCheck) const {
  return _musicAudioSource->clip == audioToCheck && _musicAudioSource->IsPlaying();
}

float AudioManager::GetTimeRemainingForMusicClip() const {
  // The source may have no clip when it is idle, so it is asked first. A clip of 90 seconds at
  // position 60 has 30 left, whether or not it loops.
  if (!_musicAudioSource->IsPlaying()) return 0;
  return _musicAudioSource->clip->Length() - _musicAudioSource->Position();
}

AudioClipPtr AudioManager::GetClipForAudioEventType(AudioEventsType sfxEventToPlay) const {
  return _sfxsInScene.Get(sfxEventToPlay);
}

Routine AudioManager::LoadSFXForScene(std::vector<AudioEventAreaType> audioAreaTypes) {
  // The order of the areas counts in this comparison, as it decides which clip stays when two
  // areas define the same event.
  if (_currentAudioAreaTypes == audioAreaTypes) co_return;
  // If the scene that asked closes midway, the next one must not take the half-filled map for the old areas.
  _currentAudioAreaTypes.reset();
  _sfxsInScene.Clear();
  // The areas load one after another because they share the one _loader.
  for (const AudioEventAreaType area : audioAreaTypes) co_await LoadClips(RowsOf(area));
  _currentAudioAreaTypes = audioAreaTypes;
}

Routine AudioManager::LoadClips(std::vector<RowPtr<AudioConfigurationEntry>> rows) {
  for (const auto& row : rows) {
    _loader->Init(row->audioassetname, row->assetbundlename, true, AssetType::Sound);
    // The loader can disappear during the wait. The wait then ends as well, and the next line
    // leaves before touching it.
    co_await WaitUntil([this] { return !_loader || _loader->IsDone; });
    if (!_loader) co_return;
    // A missing asset ends this batch, while the clips added before it stay usable.
    if (!_loader->LoadedObject) {
      GameLog::LogError("The target asset:" + row->audioassetname + " is null! Bundle path " + row->assetbundlename);
      co_return;
    }
    if (!_sfxsInScene.Add(row->audioeventstype, _loader->LoadedObject.As<AudioClip>())) {
      GameLog::LogWarning(fmt::format("AudioManager: event {} already has a clip, which stays.", row->audioeventstype));
    }
  }
}

Routine AudioManager::LoadMusicForNarrative(AudioEventsType narrativeMusic) {
  if (narrativeMusic == AudioEventsType::None) co_return;
  if (_currentNarrativeAudioEvent != AudioEventsType::None) {
    // A fade that is still running would go on to lower the new music's volume and then end it, so
    // it is stopped before the old narrative is closed.
    StopRoutine(kFadeRoutine);
    EndNarrativeMusic();
  }
  // Set before the load, so that the check after it can tell whether the narrative was stopped or
  // replaced in the meantime.
  _currentNarrativeAudioEvent = narrativeMusic;
  GameLog::Log("Loading narrative audio: " + EnumName(narrativeMusic));
  if (const auto row = Design().SfxForNarrative.Get(narrativeMusic)) co_await LoadClips({row});

  const AudioClipPtr clip = _sfxsInScene.Get(narrativeMusic);
  if (!clip || _currentNarrativeAudioEvent != narrativeMusic) co_return;
  // The end of the previous narrative left the volume at 0.
  _narrativeAudioSource->volume = 1;
  _narrativeAudioSource->clip = clip;
  // The scene's music stops only now that the clip is there, so it plays on during the load and
  // after a failed one.
  StopCurrentMusic();
  _narrativeAudioSource->Play();
}

void AudioManager::StopMusicForNarrative() {
  if (_currentNarrativeAudioEvent == AudioEventsType::None) return RestartSceneMusic();
  StartRoutine(FadeOutNarrativeMusic(), kFadeRoutine);
}

Routine AudioManager::FadeOutNarrativeMusic() {
  while (_narrativeAudioSource->volume > 0) {
    // With a fade of 2 seconds and frames of 0.1, each frame takes off 0.05, and full volume is
    // gone after about 20 frames. The clamp keeps the last step from going below 0.
    _narrativeAudioSource->volume =
        std::max(0.0f, _narrativeAudioSource->volume - Time().delta / _secondsToFadeOutMusic);
    co_await NextFrame();
  }
  EndNarrativeMusic();
}

void AudioManager::EndNarrativeMusic() {
  _narrativeAudioSource->volume = 0;
  _narrativeAudioSource->Stop();
  _narrativeAudioSource->clip = nullptr;
  // This needs the current event, so it comes before the reset to None. With the entry gone, the
  // same narrative can be added afresh next time.
  _sfxsInScene.Remove(_currentNarrativeAudioEvent);
  _currentNarrativeAudioEvent = AudioEventsType::None;
  RestartSceneMusic();
}

}  // namespace game
