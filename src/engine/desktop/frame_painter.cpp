#include "engine/desktop/frame_painter.h"

#include "engine/graphics/rasterizer.h"
#include "engine/graphics/renderer.h"

namespace engine {
namespace {

SDL_BlendMode ToSdl(std::optional<BlendMode> blend) {
  constexpr SDL_BlendMode kModes[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD, SDL_BLENDMODE_MOD};
  return blend ? kModes[static_cast<int>(*blend)] : SDL_BLENDMODE_NONE;
}

SDL_Texture* TextureOf(const CachedImage& image) { return static_cast<SDL_Texture*>(image.texture.get()); }

}  // namespace

FramePainter::FramePainter(SDL_Renderer* renderer) : _renderer(renderer) {
  _images.upload = [this](CachedImage& image) { Upload(image); };
}

bool FramePainter::Paint() {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(_renderer, &width, &height);
  DrawList list(_images, width, height);
  DrawFrame(list);
  // Enough for a backdrop, which may reach beyond the screen, but not for the map.
  rasterizer::LimitBuffer(static_cast<size_t>(width) * height * 3 / 2);
  _images.EndFrame();

  FramePlan plan = PlanFrame(list, width, height);
  if (plan == _shown && _framesToRepeat == 0) return false;
  _framesToRepeat = std::max(_framesToRepeat - 1, 0);
  _shown = std::move(plan);
  ChooseFilters();
  for (const PaintStep& step : _shown) Paint(step);
  SDL_RenderFlush(_renderer);
  return true;
}

void FramePainter::ForgetTextures() {
  _images.Clear();
  ForgetPicture();
}

void FramePainter::Upload(CachedImage& image) {
  if (!image.texture) {
    SDL_Texture* made =
        SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, image.width, image.height);
    if (made) image.texture.reset(made, SDL_DestroyTexture);
  }
  if (image.texture) SDL_UpdateTexture(TextureOf(image), nullptr, image.pending.pixels.data(), PitchOf(image.pending));
  rasterizer::ReuseBuffer(std::exchange(image.pending, {}));
}

// SDL queues the drawing but changes a filter at once, so a texture has one filter for a whole frame.
void FramePainter::ChooseFilters() {
  std::unordered_map<SDL_Texture*, bool> needsFiltering;
  for (const PaintStep& step : _shown) {
    if (step.image && step.image->texture) needsFiltering[TextureOf(*step.image)] |= !step.pixelForPixel;
  }
  for (const auto& [texture, needed] : needsFiltering) {
    const SDL_ScaleMode wanted = needed ? SDL_ScaleModeLinear : SDL_ScaleModeNearest;
    SDL_ScaleMode mode{};
    SDL_GetTextureScaleMode(texture, &mode);
    if (mode == wanted) continue;
    SDL_SetTextureScaleMode(texture, wanted);
    // That has bound the texture, which SDL's own record of the bound one misses.
    SDL_GL_UnbindTexture(texture);
  }
}

void FramePainter::Paint(const PaintStep& step) {
  SDL_Texture* texture = step.image ? TextureOf(*step.image) : nullptr;
  if (step.image && !texture) return;
  const SDL_Rect clip{step.clip.x, step.clip.y, step.clip.width, step.clip.height};
  SDL_RenderSetClipRect(_renderer, &clip);
  SDL_SetRenderDrawBlendMode(_renderer, ToSdl(step.blend));
  if (texture) SDL_SetTextureBlendMode(texture, ToSdl(step.blend));

  constexpr int kStride = sizeof(DrawList::FlatVertex);
  const DrawList::FlatVertex& first = step.vertices.front();
  SDL_RenderGeometryRaw(_renderer, texture, &first.x, kStride, reinterpret_cast<const SDL_Color*>(&first.color),
                        kStride, &first.u, kStride, static_cast<int>(step.vertices.size()), nullptr, 0, 0);
}

}  // namespace engine
