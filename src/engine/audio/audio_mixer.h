#pragma once

#include "engine/base/fields.h"

namespace engine {

// The level of every source routed through it. A source's output is "Mixer" or "Mixer/Group"; a mixer exists from the
// moment that it is named, and a scene gives one by its name.
class AudioMixer {
 public:
  static constexpr std::string_view kMasterVolume = "MasterVolume";
  static constexpr float kSilence = -80;

  static std::shared_ptr<AudioMixer> Named(std::string_view name);
  // The factor on the samples of an output, from its mixer's volume and the snapshot.
  static float GainOf(std::string_view output);

  explicit AudioMixer(std::string name) : _name(std::move(name)) {}
  const std::string& Name() const { return _name; }

  // The one parameter is kMasterVolume, in decibels and at first 0. Any other gives none and false.
  std::optional<float> GetFloat(std::string_view parameter) const;
  bool SetFloat(std::string_view parameter, float value);

 private:
  std::string _name;
  float _masterVolume = 0;
};

using AudioMixerPtr = std::shared_ptr<AudioMixer>;
ENGINE_DECLARE_CODEC(AudioMixerPtr);

// Decibels added to mixers and groups, written as "Music:-6 Music/Ambience:3"; those not listed, and all in "default",
// get 0. A field that may hold none is a std::optional of it.
struct AudioSnapshot {
  // Moves all levels from where they stand to this snapshot's.
  void TransitionTo(float seconds) const;

  OrderedMap<std::string, float> levels;
};
ENGINE_DECLARE_CODEC(AudioSnapshot);

// The sound clock, in seconds. It follows unscaled frame time, and stands still while the game is paused.
double AudioTime();

}  // namespace engine
