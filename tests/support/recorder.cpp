/*
 * Mixes the game's sound itself, frame by frame, and keeps a list of the sounds that were opened.
 * Listen plugs the recorder's output and its own sound opener into the media devices, then pulls
 * as much audio as the frame lasted. Each opened sound gets a note shared between the list and its
 * reader, which fills it in as the mixer reads. The destructor writes the list if a file was
 * named.
 */
#include "support/recorder.h"

#include "engine/base/clock.h"
#include "engine/base/content.h"
#include "engine/base/json.h"
#include "engine/base/slot.h"
#include "engine/desktop/desktop_media.h"
#include "engine/scene/world.h"

namespace testing_support {

using namespace engine;

namespace {

size_t HashOf(const std::string& bytes) { return std::hash<std::string>()(bytes); }

// Notes how much of a sound is played.
class NotingReader : public SoundReader {
 public:
  NotingReader(std::unique_ptr<SoundReader> sound, std::shared_ptr<Recorder::Sound> note)
      : _sound(std::move(sound)), _note(std::move(note)) {}

  size_t Read(std::span<glm::vec2> frames) override {
    const size_t count = _sound->Read(frames);
    _note->seconds += static_cast<double>(count) / kRate;
    return count;
  }
  void Seek(int64_t frame) override {
    // Only a seek before the first read sets the start; later ones, such as a loop going back,
    // leave it alone.
    if (_note->seconds == 0) _note->from = static_cast<double>(frame) / kRate;
    _sound->Seek(frame);
  }

 private:
  std::unique_ptr<SoundReader> _sound;
  std::shared_ptr<Recorder::Sound> _note;
};

}  // namespace

Recorder::~Recorder() {
  if (_file.empty()) return;
  Json list = Json::Array();
  for (const auto& sound : sounds)
    list.Push(
        Json::Object({{"name", sound->name}, {"at", sound->at}, {"from", sound->from}, {"seconds", sound->seconds}}));
  std::ofstream(_file + ".json") << list.Dump();
}

// Each start of the game has devices of its own.
void Recorder::Attach() {
  if (_names.empty()) {
    // Sounds are opened as bare bytes, so their names are found again by the hash of the content.
    // The table is built once and kept over restarts.
    for (const std::string& path : Slot<Content>().List("", ".ogg"))
      _names[HashOf(Slot<Content>().Read(path).value())] = std::filesystem::path(path).stem();
  }
  Slot<MediaDevices>().audio = _output;
  // The opener holds `this`, so the recorder must outlive the game's use of it.
  Slot<MediaDevices>().openSound = [this](std::string bytes) -> std::unique_ptr<SoundReader> {
    // Bytes that match no listed file get an empty name.
    const auto note = std::make_shared<Sound>(Sound{.name = _names[HashOf(bytes)], .at = _now});
    sounds.push_back(note);
    return std::make_unique<NotingReader>(OpenSoundReader(std::move(bytes)), note);
  };
}

bool Recorder::Heard(std::string_view name) const {
  return std::ranges::any_of(sounds, [&](const auto& sound) { return sound->name == name; });
}

void Recorder::Listen() {
  // After a restart the devices no longer hold this output, which is the sign to attach again.
  if (Slot<MediaDevices>().audio != _output) Attach();
  // A leap of the clock is a night away, in which nothing plays.
  const float seconds = std::min(Time().unscaledDelta, 0.1f);
  // A frame of 1/60 s asks for 735 stereo samples, and the cap of 0.1 s for 4410.
  _frames.resize(std::llround(seconds * SoundReader::kRate));
  _output->Mix(_frames);
  // Counts what was really mixed, so the times in the list agree with the samples written.
  _now += static_cast<double>(_frames.size()) / SoundReader::kRate;
  if (_samples.is_open())
    _samples.write(reinterpret_cast<const char*>(_frames.data()),
                   static_cast<std::streamsize>(_frames.size() * sizeof(glm::vec2)));
}

}  // namespace testing_support
