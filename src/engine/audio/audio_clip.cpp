/*
 * Finds sounds by content path, keeps one clip for each path and opens clips for decoding.
 * FromContent reads a file once for its length and movements, and Open reads one again for each
 * new reader. Since clips are shared, sources that play the same clip also share its turn of takes
 * and movements.
 */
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

AudioClip::AudioClip(std::string path, double seconds, std::vector<double> movements)
    : _name(std::filesystem::path(path).stem()),
      _path(std::move(path)),
      _seconds(seconds),
      _movements(std::move(movements)) {}

AudioClipPtr AudioClip::Find(std::string_view name) { return FromContent(fmt::format("sounds/{}.ogg", name)); }

AudioClipPtr AudioClip::FromContent(std::string_view path) {
  auto& clips = Slot<LoadedClips>().byPath;
  if (const AudioClipPtr* loaded = clips.Find(path)) return *loaded;
  const std::string bytes = Slot<Content>().Read(path).value_or("");
  const std::optional<double> seconds = SoundLength(bytes);
  // A failure is stored as null too, so that path is not read again on a later call.
  return clips.Set(path,
                   seconds ? std::make_shared<AudioClip>(std::string(path), *seconds, SoundMovements(bytes)) : nullptr);
}

std::unique_ptr<SoundReader> AudioClip::Open() {
  const MediaDevices& devices = Slot<MediaDevices>();
  if (!devices.audio) return nullptr;
  const Content& content = Slot<Content>();
  const std::string another = fmt::format("{}.{}.ogg", std::string_view(_path).substr(0, _path.rfind('.')), _take + 1);
  // With a.ogg and a.2.ogg the order is a, a.2, a, a.2: as there is no a.3.ogg, the count returns
  // to 1, which stands for the plain file.
  _take = content.Exists(another) ? _take + 1 : 1;
  const std::string& path = _take == 1 ? _path : another;
  std::unique_ptr<SoundReader> sound = devices.openSound(content.Read(path).value_or(""));
  if (!sound) LogError(path + ": the sound is not Ogg Vorbis at 44.1 kHz");
  return sound;
}

double AudioClip::NextBeginning() { return _movements.empty() ? 0 : _movements[_timesBegun++ % _movements.size()]; }

// A clip is written as its path, which also finds one that lies in a bundle.
void Codec<AudioClipPtr>::Read(const Json& json, AudioClipPtr& clip, FieldContext& context) {
  const std::string& name = json.Text();
  clip = name.empty() ? nullptr : AudioClip::Find(name);
  // Write gives a path such as sounds/a.ogg, which Find looks for as sounds/sounds/a.ogg.ogg, so
  // the text is tried again as it stands.
  if (!clip && !name.empty()) clip = AudioClip::FromContent(name);
  if (!clip) context.Uses("sound", name);
}

Json Codec<AudioClipPtr>::Write(const AudioClipPtr& clip, FieldContext&) { return clip ? Json(clip->Path()) : Json(); }

}  // namespace engine
