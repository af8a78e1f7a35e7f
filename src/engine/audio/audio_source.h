#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_mixer.h"
#include "engine/scene/object.h"

namespace engine {

class Voice;

// Plays one clip, and any number of one-shots over it. Disabling it stops them all.
class AudioSource : public Component {
 public:
  AudioSource();
  ~AudioSource() override;
  void Describe(Fields& fields) override;

  // Starts `clip`, from its beginning or that of its next movement.
  void Play();
  // Starts `clip` at a time of AudioTime(); it counts as playing from now.
  void PlayScheduled(double time);
  void PlayOneShot(const AudioClipPtr& oneShot, float volumeScale = 1);
  // Stops the one-shots too.
  void Stop();

  // Whether the clip or a one-shot sounds.
  bool IsPlaying() const;
  // The seconds played of the clip's current pass.
  float Position() const;

  AudioClipPtr clip;
  // Clearing it lets the clip finish its pass.
  bool loop = false;
  float volume = 1;
  bool mute = false;
  bool playOnEnable = false;
  // "Mixer" or "Mixer/Group".
  std::string output;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  struct OneShot;
  void StartAt(double time);
  float Gain() const;

  std::unique_ptr<Voice> _voice;
  std::vector<OneShot> _oneShots;
};

// Music whose intro plays once and runs without a gap into a part that loops. Written as "intro loop", or "loop" alone.
struct MusicTrack {
  explicit operator bool() const { return loop != nullptr; }

  AudioClipPtr intro;
  AudioClipPtr loop;
};
ENGINE_DECLARE_CODEC(MusicTrack);

// Plays one music track at a time.
class LoopingMusicPlayer : public Component {
 public:
  LoopingMusicPlayer();
  ~LoopingMusicPlayer() override;
  void Describe(Fields& fields) override;

  // Replaces what is playing, unless that is the same track.
  void Play(const MusicTrack& track, float fadeInSeconds = 0);
  void Stop();
  bool IsPlaying() const { return _loop != nullptr; }
  const MusicTrack& Track() const { return _track; }

  float volume = 1;
  std::string output = "Music";

 protected:
  void OnDisable() override { Stop(); }
  void OnLateUpdate() override;

 private:
  float Gain() const;

  MusicTrack _track;
  std::unique_ptr<Voice> _intro;
  std::unique_ptr<Voice> _loop;
  double _startedAt = 0;
  float _fadeInSeconds = 0;
};

}  // namespace engine
