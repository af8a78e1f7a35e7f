#pragma once

#include "engine/base/fields.h"

namespace engine {

class SoundReader;

// A sound. Loading one reads its length only; it is decoded while it is heard. Beside its file may lie other takes of
// the same length, "<name>.2.ogg" and so on, which are heard in turn.
class AudioClip {
 public:
  // The sound content/sounds/<name>.ogg, or null. The same name gives the same clip.
  static std::shared_ptr<AudioClip> Find(std::string_view name);
  // The same for any such file, by its path in the content folder.
  static std::shared_ptr<AudioClip> FromContent(std::string_view path);

  AudioClip(std::string path, double seconds, std::vector<double> movements);

  const std::string& Name() const { return _name; }
  // In seconds.
  float Length() const { return static_cast<float>(_seconds); }
  double ExactLength() const { return _seconds; }
  const std::string& Path() const { return _path; }

  // Starts the next take. Null without a sound device.
  std::unique_ptr<SoundReader> Open();
  // The second at which to begin: a piece with movements begins with the next one each time.
  double NextBeginning();

 private:
  std::string _name;
  std::string _path;
  double _seconds;
  std::vector<double> _movements;
  size_t _timesBegun = 0;
  int _take = 0;
};

using AudioClipPtr = std::shared_ptr<AudioClip>;
ENGINE_DECLARE_CODEC(AudioClipPtr);

}  // namespace engine
