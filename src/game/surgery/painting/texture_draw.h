#pragma once

#include "engine/graphics/picture.h"
#include "game/prelude.h"

namespace game {

// Stamps and lines on a texture. Pixel arrays run row after row from the bottom; the caller applies the texture.
struct TextureDraw {
  // Blends the texture toward a target image of its own size, as far as the strongest brush alpha so far.
  static void drawTextureInPosWithBrushColors(Texture& texture, int x, int y, std::span<const Color> texPixels,
                                              std::span<const Color> brushPixels,
                                              std::span<const Color> drawTexturePixels, int brushWidth, int texWidth,
                                              std::span<float> paintAlphas);
  // Lays a small image over the texture, mirrored as asked.
  static void drawTextureInPosColors(Texture& texture, int x, int y, std::span<Color> texPixels,
                                     std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                     bool rotateX, bool rotateY);
  static void DrawAALineWidthColors(Texture& texture, int x0, int y0, int x1, int y1, int wd, Color col,
                                    std::span<Color> texPixels, int texWidth);
  static void DrawAALineColors(Texture& texture, int x0, int y0, int x1, int y1, Color col, std::span<Color> texPixels,
                               int texWidth);
};

}  // namespace game
