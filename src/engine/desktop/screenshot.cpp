/*
 * Builds the current frame as a draw list and paints it in software into a bitmap of the screen's
 * size, which is returned or written as a PNG.
 */
#include "engine/desktop/desktop.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/rasterizer.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/software_painter.h"

namespace engine {

Bitmap CaptureScreen() {
  // Opaque black stays wherever the list paints nothing.
  Bitmap screen(Screen::Width(), Screen::Height(), {0, 0, 0, 255});
  ImageCache images(/*alwaysExact=*/true);
  DrawList list(images, screen.width, screen.height);
  DrawFrame(list);
  PaintInSoftware(list, screen);
  return screen;
}

bool SaveScreenshot(const std::filesystem::path& file) { return rasterizer::WritePng(CaptureScreen(), file); }

}  // namespace engine
