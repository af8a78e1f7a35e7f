#include "engine/desktop/frame_painter.h"

#include "engine/desktop/desktop.h"
#include "engine/graphics/rasterizer.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screen.h"

namespace engine {
namespace {

SDL_BlendMode ToSdl(BlendMode blend) {
  constexpr SDL_BlendMode kModes[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD, SDL_BLENDMODE_MOD};
  return kModes[static_cast<int>(blend)];
}

Bitmap Halved(const Bitmap& large) {
  Bitmap small(large.width / 2, large.height / 2);
  for (int y = 0; y < small.height; ++y) {
    for (int x = 0; x < small.width; ++x) {
      const Pixel* top = &large.At(2 * x, 2 * y);
      const Pixel* bottom = top + large.width;
      auto mean = [&](std::uint8_t Pixel::* part) {
        return static_cast<std::uint8_t>((top[0].*part + top[1].*part + bottom[0].*part + bottom[1].*part + 2) / 4);
      };
      small.At(x, y) = {mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), 255};
    }
  }
  return small;
}

}  // namespace

void FramePainter::Paint() {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer_, &width, &height);
  DrawList list(images_, width, height);
  DrawFrame(list);

  SDL_RenderSetClipRect(renderer_, nullptr);
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderClear(renderer_);
  for (const DrawList::Batch& batch : list.Batches()) Paint(batch);
  SDL_RenderFlush(renderer_);
  images_.EndFrame();
}

void FramePainter::Paint(const DrawList::Batch& batch) {
  SDL_Texture* texture = batch.image ? TextureOf(*batch.image) : nullptr;
  if ((batch.image && !texture) || batch.vertices.empty() || batch.clip.width <= 0 || batch.clip.height <= 0) return;
  const SDL_Rect clip{batch.clip.x, batch.clip.y, batch.clip.width, batch.clip.height};
  SDL_RenderSetClipRect(renderer_, &clip);
  SDL_SetRenderDrawBlendMode(renderer_, ToSdl(batch.blend));
  if (texture) SDL_SetTextureBlendMode(texture, ToSdl(batch.blend));

  constexpr int kStride = sizeof(DrawList::FlatVertex);
  const DrawList::FlatVertex& first = batch.vertices.front();
  SDL_RenderGeometryRaw(renderer_, texture, &first.x, kStride, reinterpret_cast<const SDL_Color*>(&first.color), kStride,
                        &first.u, kStride, static_cast<int>(batch.vertices.size()), nullptr, 0, 0);
}

SDL_Texture* FramePainter::TextureOf(CachedImage& image) {
  if (!image.texture) {
    SDL_Texture* made = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, image.width, image.height);
    if (!made) return nullptr;
    SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    image.texture.reset(made, SDL_DestroyTexture);
  }
  auto* texture = static_cast<SDL_Texture*>(image.texture.get());
  if (!image.pending.IsEmpty()) {
    SDL_UpdateTexture(texture, nullptr, image.pending.pixels.data(), PitchOf(image.pending));
    image.pending = {};
  }
  return texture;
}

Bitmap CaptureScreen() {
  // The software renderer smooths no edges, so it draws at twice the size.
  Bitmap large(2 * Screen::Width(), 2 * Screen::Height());
  const Surface surface = SurfaceOver(large);
  const Owned<SDL_Renderer, SDL_DestroyRenderer> renderer(SDL_CreateSoftwareRenderer(surface.get()));
  if (!renderer) return {};
  FramePainter(renderer.get(), true).Paint();
  return Halved(large);
}

bool SaveScreenshot(const std::filesystem::path& file) {
  const Bitmap screen = CaptureScreen();
  return !screen.IsEmpty() && rasterizer::WritePng(screen, file);
}

}  // namespace engine
