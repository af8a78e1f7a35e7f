/*
 * Turns one-line descriptions into materials and moves materials to and from JSON. Find goes
 * through the asset table and hands it Parse, which builds a material by feeding one word after
 * another to ApplyWord; a single refused word discards the whole material. The list codec applies
 * the single-material codec to each item.
 */
#include "engine/graphics/material.h"

#include "engine/base/text.h"
#include "engine/graphics/asset_table.h"

namespace engine {
namespace {

// One number serves both axes, since front and back are then the same part: "4" gives (4, 4) and
// "4,1" gives (4, 1). A third part makes the result false.
bool ReadPair(std::string_view text, Vec2& pair) {
  const std::vector<std::string> parts = Split(text, ',');
  const std::optional<float> x = ParseFloat(parts.front());
  const std::optional<float> y = ParseFloat(parts.back());
  if (x && y) pair = {*x, *y};
  return x && y && parts.size() <= 2;
}

// The order of the tests settles a word that would fit several: a blend mode wins over a picture,
// and a picture over a palette colour. A later word of the same sort replaces an earlier one.
bool ApplyWord(std::string_view word, Material& material) {
  const std::string_view value = word.substr(word.find('=') + 1);
  if (word.starts_with("tile=")) return ReadPair(value, material.mainTextureScale);
  if (word.starts_with("offset=")) return ReadPair(value, material.mainTextureOffset);
  if (word.starts_with("name=")) {
    material.name = value;
  } else if (word == "lit") {
    material.lit = true;
  } else if (const std::optional<BlendMode> blend = EnumFromName<BlendMode>(word, true)) {
    material.blend = *blend;
  } else if (PicturePtr picture = Picture::Find(word)) {
    material.mainTexture = std::move(picture);
  } else if (const std::optional<Color> color = Slot<Palette>().Parse(word)) {
    material.color = *color;
  } else {
    return false;
  }
  return true;
}

MaterialPtr Parse(std::string_view description) {
  auto material = std::make_shared<Material>();
  for (const std::string& word : Split(description, ' ', SplitOptions::RemoveEmpty)) {
    if (!ApplyWord(word, *material)) return nullptr;
  }
  return material;
}

// Shows nothing.
MaterialPtr MakeStandIn() {
  auto material = std::make_shared<Material>();
  material->mainTexture = std::make_shared<Texture>(1, 1);
  return material;
}

}  // namespace

MaterialPtr Material::Find(std::string_view description) {
  return AssetTable<Material>::Find(Trim(description), Parse);
}

void Material::SetTextureOffset(std::string_view textureName, Vec2 offset) {
  if (textureName == kMainTexture) mainTextureOffset = offset;
}

float Material::GetFloat(std::string_view valueName) const {
  // A value that was not set reads as 0, so a new material is not grey.
  const auto found = _floats.find(valueName);
  return found == _floats.end() ? 0 : found->second;
}

void Material::SetFloat(std::string_view valueName, float value) { _floats[std::string(valueName)] = value; }

void Codec<MaterialPtr>::Read(const Json& json, MaterialPtr& value, FieldContext& context) {
  value = AssetTable<Material>::Read(json, "material", context, MakeStandIn);
}

Json Codec<MaterialPtr>::Write(const MaterialPtr& value, FieldContext&) { return AssetTable<Material>::Write(value); }

void Codec<std::vector<MaterialPtr>>::Read(const Json& json, std::vector<MaterialPtr>& value, FieldContext& context) {
  std::vector<Json> items = json.Items();
  // Empty parts are dropped, so "a||b" yields two materials and b gets index 1, the number of the
  // sub-mesh it will paint.
  for (const std::string& description : Split(json.Text(), '|', SplitOptions::RemoveEmpty))
    items.push_back(description);
  value.clear();
  for (const Json& item : items) Codec<MaterialPtr>::Read(item, value.emplace_back(), context);
}

Json Codec<std::vector<MaterialPtr>>::Write(const std::vector<MaterialPtr>& value, FieldContext& context) {
  Json items = Json::Array();
  for (const MaterialPtr& material : value) items.Push(Codec<MaterialPtr>::Write(material, context));
  return items;
}

}  // namespace engine
