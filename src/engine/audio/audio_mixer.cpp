/*
 * Works out how loud an output is: its mixer's volume and the snapshot levels add up in decibels,
 * and GainOf turns the sum into a factor. The sound clock, the named mixers and the latest fade
 * share one slot. Levels are computed from the clock when asked for, so advancing the clock is all
 * that moves a fade.
 */
#include "engine/audio/audio_mixer.h"

#include "engine/audio/voice.h"
#include "engine/base/numbers.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"

namespace engine {
namespace {

struct Mixing {
  // Halfway through a fade from 0 to -6 a route stands at -3. A fade of no length counts as
  // complete, which also avoids a division by zero.
  float SnapshotLevel(std::string_view route) const {
    const float share = fadeSeconds > 0 ? static_cast<float>(now - fadeStart) / fadeSeconds : 1;
    return Lerp(from.levels.Get(route), to.levels.Get(route), share);
  }

  double now = 0;
  OrderedMap<std::string, AudioMixerPtr> mixers;
  AudioSnapshot from;
  AudioSnapshot to;
  double fadeStart = 0;
  float fadeSeconds = 0;
};

}  // namespace

double AudioTime() { return Slot<Mixing>().now; }

void AdvanceAudioTime(double seconds) { Slot<Mixing>().now += seconds; }

AudioMixerPtr AudioMixer::Named(std::string_view name) {
  AudioMixerPtr& mixer = Slot<Mixing>().mixers.GetOrAdd(name);
  if (!mixer) mixer = std::make_shared<AudioMixer>(std::string(name));
  return mixer;
}

float AudioMixer::GainOf(std::string_view output) {
  const Mixing& mixing = Slot<Mixing>();
  const std::string_view mixer = output.substr(0, output.find('/'));
  const float master = Named(mixer)->_masterVolume;
  // An output without a slash is itself the mixer, and its snapshot level must not be added twice.
  const float decibels = master + mixing.SnapshotLevel(mixer) + (mixer != output ? mixing.SnapshotLevel(output) : 0);
  // The master is also tested alone, so a snapshot that adds decibels cannot wake a silenced
  // mixer: -80 with 6 added is -74, yet gives 0. A sum of -20 gives 0.1.
  return std::min(master, decibels) <= kSilence ? 0 : std::pow(10.0f, decibels / 20);
}

std::optional<float> AudioMixer::GetFloat(std::string_view parameter) const {
  return parameter == kMasterVolume ? std::optional(_masterVolume) : std::nullopt;
}

bool AudioMixer::SetFloat(std::string_view parameter, float value) {
  if (parameter != kMasterVolume) return false;
  _masterVolume = value;
  return true;
}

void AudioSnapshot::TransitionTo(float seconds) const {
  Mixing& mixing = Slot<Mixing>();
  AudioSnapshot current;
  // The levels are taken before the old fade is overwritten, so a transition can begin in the
  // middle of another. Routes of both snapshots are needed, as one listed in a single snapshot
  // still fades from or to 0.
  for (const AudioSnapshot* snapshot : {&mixing.from, &mixing.to}) {
    for (const std::string& route : snapshot->levels.Keys()) current.levels.Set(route, mixing.SnapshotLevel(route));
  }
  mixing.from = std::move(current);
  mixing.to = *this;
  mixing.fadeStart = mixing.now;
  mixing.fadeSeconds = seconds;
}

void Codec<AudioMixerPtr>::Read(const Json& json, AudioMixerPtr& mixer, FieldContext&) {
  mixer = json.Text().empty() ? nullptr : AudioMixer::Named(json.Text());
}

Json Codec<AudioMixerPtr>::Write(const AudioMixerPtr& mixer, FieldContext&) {
  return mixer ? Json(mixer->Name()) : Json();
}

void Codec<AudioSnapshot>::Read(const Json& json, AudioSnapshot& snapshot, FieldContext&) {
  snapshot.levels.Clear();
  if (json.Text() == "default") return;
  for (const Json& item : ItemsOf(json)) {
    const std::vector<std::string> halves = Split(item.Text(), ':');
    const std::optional<float> level = halves.size() == 2 ? ParseFloat(halves[1]) : std::nullopt;
    if (!level) throw FormatError(item.Dump() + " is not a level such as \"Music:-6\"");
    snapshot.levels.Set(halves[0], *level);
  }
}

Json Codec<AudioSnapshot>::Write(const AudioSnapshot& snapshot, FieldContext&) {
  Json items = Json::Array();
  for (const auto& [route, level] : snapshot.levels) items.Push(fmt::format("{}:{}", route, level));
  return items;
}

}  // namespace engine
