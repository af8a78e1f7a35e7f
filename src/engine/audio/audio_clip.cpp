#include "engine/audio/audio_clip.h"

#include "engine/audio/media_devices.h"
#include "engine/audio/media_length.h"
#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace engine {
namespace {

struct LoadedClips {
  OrderedMap<std::string, AudioClipPtr> byPath;
};

}  // namespace

AudioClip::AudioClip(std::string name, std::string path, double seconds)
    : _name(std::move(name)), _path(std::move(path)), _seconds(seconds) {}

AudioClipPtr AudioClip::Find(std::string_view name) {
  for (const char* ending : {"ogg", "wav"}) {
    if (AudioClipPtr clip = FromContent(fmt::format("sounds/{}.{}", name, ending))) return clip;
  }
  return nullptr;
}

AudioClipPtr AudioClip::FromContent(std::string_view path) {
  auto& clips = Slot<LoadedClips>().byPath;
  if (const AudioClipPtr* loaded = clips.Find(path)) return *loaded;
  const std::optional<double> seconds = SoundLength(Slot<Content>().Read(path).value_or(""));
  const std::string name = std::filesystem::path(path).stem();
  return clips.Set(path, seconds ? std::make_shared<AudioClip>(name, std::string(path), *seconds) : nullptr);
}

std::shared_ptr<const Samples> AudioClip::Decoded() {
  const std::shared_ptr<AudioOutput>& output = Slot<MediaDevices>().audio;
  if (_samples || !output) return _samples;
  _samples = output->Decode(Slot<Content>().PathOf(_path));
  if (!_samples) {
    LogError(_path + ": the sound cannot be decoded");
    _samples = std::make_shared<Samples>();
  }
  return _samples;
}

// A clip is written as its path, which also finds one that lies in a bundle.
void Codec<AudioClipPtr>::Read(const Json& json, AudioClipPtr& clip, FieldContext& context) {
  const std::string& name = json.Text();
  clip = name.empty() ? nullptr : AudioClip::Find(name);
  if (!clip && !name.empty()) clip = AudioClip::FromContent(name);
  if (!clip) context.Uses("sound", name);
}

Json Codec<AudioClipPtr>::Write(const AudioClipPtr& clip, FieldContext&) { return clip ? Json(clip->Path()) : Json(); }

}  // namespace engine
