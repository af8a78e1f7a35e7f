/*
 * Turns an asset name and a wanted type into a loaded value. Resources::Load goes through
 * LoadBuiltIn, which asks the type's own registry or falls back on LoadContentFile; bundles call
 * LoadContentFile directly with a path. A failed search gives an empty Asset rather than an error.
 */
#include "engine/assets/asset.h"

#include "engine/assets/loading.h"
#include "engine/audio/audio_clip.h"
#include "engine/base/content.h"
#include "engine/base/slot.h"
#include "engine/graphics/material.h"
#include "engine/graphics/picture.h"
#include "engine/scene/template.h"

namespace engine {
namespace {

std::optional<std::string> FirstExisting(const std::string& path, std::initializer_list<const char*> endings) {
  for (const char* ending : endings) {
    if (Slot<Content>().Exists(path + ending)) return path + ending;
  }
  return std::nullopt;
}

Asset LoadBuiltIn(std::string_view name, AssetType type) {
  const std::string owned(name);
  switch (type) {
    case AssetType::Template: {
      const std::string global = owned.substr(owned.rfind('/') + 1);
      // "UI/Shop" becomes "Shop". Without a slash, rfind gives npos, and adding 1 wraps to 0, so
      // the whole name stays.
      return {owned, TemplateExists(global) ? std::make_shared<Template>(global) : nullptr};
    }
    case AssetType::Picture: return {owned, Picture::Find(name)};
    case AssetType::Sound: return {owned, AudioClip::Find(name)};
    case AssetType::Material: return {owned, Material::Find(name)};
    default: return LoadContentFile(name, owned, type);
  }
}

}  // namespace

Json TableAsset::Merged() const {
  Json merged;
  for (const std::string& file : files) merged.Merge(Slot<Content>().ReadJson(file));
  return merged;
}

Asset LoadContentFile(std::string_view name, const std::string& path, AssetType type) {
  const Content& content = Slot<Content>();
  const std::string owned(name);
  if (type == AssetType::Picture) {
    if (const auto file = FirstExisting(path, {".svg", ".png", ".jpg"})) {
      return {owned, Picture::FromFile(content.PathOf(*file))};
    }
  } else if (type == AssetType::Sound) {
    if (const auto file = FirstExisting(path, {".ogg"})) return {owned, AudioClip::FromContent(*file)};
  } else if (type == AssetType::Text) {
    if (const auto file = FirstExisting(path, {".txt", ".json"})) {
      // A file that exists but cannot be read gives an empty text, not an empty Asset.
      return {owned, std::make_shared<TextAsset>(content.Read(*file).value_or(""))};
    }
  } else if (type == AssetType::Table) {
    std::vector<std::string> files = content.List(path, ".json");
    // The single file goes before those of the folder, and Merged() takes them in this order.
    if (const auto file = FirstExisting(path, {".json"})) files.insert(files.begin(), *file);
    if (!files.empty()) return {owned, std::make_shared<TableAsset>(std::move(files))};
  }
  return {};
}

Asset Resources::Load(std::string_view name, AssetType type) {
  if (name.empty()) return {};
  if (type != AssetType::Any) return LoadBuiltIn(name, type);
  // The values include Any itself, for which LoadContentFile has no branch, so that turn finds
  // nothing and the search goes on.
  for (AssetType each : EnumValues<AssetType>()) {
    if (Asset asset = LoadBuiltIn(name, each)) return asset;
  }
  return {};
}

}  // namespace engine
