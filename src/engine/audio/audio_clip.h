#pragma once

#include "engine/base/fields.h"

namespace engine {

class SoundReader;

// A sound. Loading one reads its length only; it is decoded while it is heard.
class AudioClip {
 public:
  // The sound content/sounds/<name>.ogg, or null. The same name gives the same clip.
  static std::shared_ptr<AudioClip> Find(std::string_view name);
  // The same for any such file, by its path in the content folder.
  static std::shared_ptr<AudioClip> FromContent(std::string_view path);

  AudioClip(std::string name, std::string path, double seconds);

  const std::string& Name() const { return _name; }
  // In seconds.
  float Length() const { return static_cast<float>(_seconds); }
  double ExactLength() const { return _seconds; }
  const std::string& Path() const { return _path; }

  // Null without a sound device.
  std::unique_ptr<SoundReader> Open() const;

 private:
  std::string _name;
  std::string _path;
  double _seconds;
};

using AudioClipPtr = std::shared_ptr<AudioClip>;
ENGINE_DECLARE_CODEC(AudioClipPtr);

}  // namespace engine
