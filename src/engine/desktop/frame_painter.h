#pragma once

#include "engine/desktop/owned.h"
#include "engine/graphics/frame_plan.h"
#include "engine/graphics/image_cache.h"

namespace engine {

// Draws frames with an SDL renderer, which must outlive it.
class FramePainter {
 public:
  explicit FramePainter(SDL_Renderer* renderer);
  FramePainter(const FramePainter&) = delete;
  FramePainter& operator=(const FramePainter&) = delete;

  // Draws what the scenes show now over the renderer's whole target. Answers false, having drawn nothing, if that is
  // what it drew last.
  bool Paint();
  // For when the window may have lost its picture.
  void ForgetPicture() { _framesToRepeat = kFramesToRepeat; }
  // For when the graphics device has lost its textures.
  void ForgetTextures();

 private:
  // Some drivers give a resized window its new buffers only with the next frame.
  static constexpr int kFramesToRepeat = 3;

  void Upload(CachedImage& image);
  void ChooseFilters();
  void Paint(const PaintStep& step);

  SDL_Renderer* _renderer;
  ImageCache _images;
  FramePlan _shown;
  int _framesToRepeat = 0;
};

}  // namespace engine
