#pragma once

#include "engine/graphics/picture.h"
#include "game/prelude.h"

namespace engine {
class MeshFilter;
}

namespace game {

// The pixels of a brush, a stamp or a target image; none for a missing picture.
struct ImagePixels {
  ImagePixels() = default;
  explicit ImagePixels(const PicturePtr& picture);

  std::vector<Color> pixels;
  int width = 0;
};

// A private copy of the texture of one of a mesh's materials, to paint on.
struct PaintedSurface {
  // Puts the copy in the texture's place. False, with an error logged, if there is no such texture.
  bool TakeOver(const Ref<MeshFilter>& mesh, int materialNumber);

  TexturePtr texture;
  std::vector<Color> pixels;
  // For each pixel, the strongest brush alpha that has reached it.
  std::vector<float> paintAlphas;
  int width = 0;
};

}  // namespace game
