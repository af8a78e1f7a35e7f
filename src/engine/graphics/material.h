#pragma once

#include "engine/base/fields.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/picture.h"

namespace engine {

// How a surface looks. Everything that shares a material changes with it.
struct Material {
  // The name under which the main texture is asked for.
  static constexpr std::string_view kMainTexture = "_MainTex";
  // Half or more of this value draws the surface in grey.
  static constexpr std::string_view kGreyAmount = "_GrayscaleAmount";

  // The material that a text describes: words in any order, such as "surgery/skin #ffe0d0 lit tile=4,1". They are a
  // picture, a #colour, lit, additive, multiply, tile=x,y, offset=x,y and name=text. The same text gives the same
  // material. None if the text is empty or a word is wrong.
  static std::shared_ptr<Material> Find(std::string_view description);

  std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

  void SetTextureOffset(std::string_view textureName, Vec2 offset);
  float GetFloat(std::string_view valueName) const;
  void SetFloat(std::string_view valueName, float value);
  bool IsGrey() const { return GetFloat(kGreyAmount) >= 0.5f; }

  std::string name;
  PicturePtr mainTexture;
  Color color{1, 1, 1, 1};
  Vec2 mainTextureOffset{0};
  Vec2 mainTextureScale{1};
  BlendMode blend = BlendMode::Normal;
  // Shades a mesh by its normals, so that dents and slopes show. A face turned to the camera keeps its colour.
  bool lit = false;

 private:
  std::map<std::string, float, std::less<>> _floats;
};

using MaterialPtr = std::shared_ptr<Material>;
ENGINE_DECLARE_CODEC(MaterialPtr);
// A scene separates the materials of a list with |.
ENGINE_DECLARE_CODEC(std::vector<MaterialPtr>);

}  // namespace engine
