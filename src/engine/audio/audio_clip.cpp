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

AudioClipPtr AudioClip::Find(std::string_view name) { return FromContent(fmt::format("sounds/{}.ogg", name)); }

AudioClipPtr AudioClip::FromContent(std::string_view path) {
  auto& clips = Slot<LoadedClips>().byPath;
  if (const AudioClipPtr* loaded = clips.Find(path)) return *loaded;
  const std::optional<double> seconds = SoundLength(Slot<Content>().Read(path).value_or(""));
  const std::string name = std::filesystem::path(path).stem();
  return clips.Set(path, seconds ? std::make_shared<AudioClip>(name, std::string(path), *seconds) : nullptr);
}

std::unique_ptr<SoundReader> AudioClip::Open() const {
  const MediaDevices& devices = Slot<MediaDevices>();
  if (!devices.audio) return nullptr;
  std::unique_ptr<SoundReader> sound = devices.openSound(Slot<Content>().Read(_path).value_or(""));
  if (!sound) LogError(_path + ": the sound is not Ogg Vorbis at 44.1 kHz");
  return sound;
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
