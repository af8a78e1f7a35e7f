#pragma once

#include "engine/desktop/owned.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/image_cache.h"

namespace engine {

// Draws frames with an SDL renderer, which must outlive it.
class FramePainter {
 public:
  explicit FramePainter(SDL_Renderer* renderer) : renderer_(renderer) {}

  // Draws what the scenes show now over the renderer's whole target.
  void Paint();
  // For when the graphics device has lost its textures.
  void ForgetTextures() { images_.Clear(); }

 private:
  void Paint(const DrawList::Batch& batch);
  SDL_Texture* TextureOf(CachedImage& image);

  SDL_Renderer* renderer_;
  ImageCache images_;
};

}  // namespace engine
