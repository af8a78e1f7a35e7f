#pragma once

#include <any>

#include "engine/base/enum_names.h"
#include "engine/base/json.h"

namespace engine {

class AudioClip;
class AssetBundleManifest;
class Picture;
struct Template;

// The contents of a ".txt" or ".json" file.
struct TextAsset {
  std::string text;
};

// A table: one JSON file, or a folder of them.
struct TableAsset {
  // The files, merged. Throws FormatError naming the file and line.
  Json Merged() const;

  // Paths for Slot<Content>(), in order of name.
  std::vector<std::string> files;
};

// What a load asks for. Any takes the first that it finds, in this order.
NAMED_ENUM(AssetType, Any, Template, Picture, Sound, Table, Text, Material, Manifest);

// Something loaded, or nothing.
class Asset {
 public:
  Asset() = default;
  template <class T>
  Asset(std::string name, std::shared_ptr<T> value) {
    if (!value) return;
    _name = std::move(name);
    _value = Holder<T>{std::move(value)};
  }

  explicit operator bool() const { return _value.has_value(); }
  const std::string& Name() const { return _name; }

  // The Picture, Template, AudioClip, TableAsset, TextAsset, Material or AssetBundleManifest; null if it is another.
  template <class T>
  std::shared_ptr<T> As() const {
    const auto* holder = std::any_cast<Holder<T>>(&_value);
    return holder ? holder->value : nullptr;
  }

 private:
  template <class T>
  struct Holder {
    std::shared_ptr<T> value;
  };

  std::string _name;
  std::any _value;
};

// The built-in resources, loaded at once: a picture by its name below content/art, a sound below content/sounds, a
// template or material by its global name (folders before a template's name are ignored), and a table or a text by its
// path below content, without the ending.
class Resources {
 public:
  static Asset Load(std::string_view name, AssetType type = AssetType::Any);
};

}  // namespace engine
