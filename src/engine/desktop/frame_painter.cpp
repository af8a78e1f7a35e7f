#include "engine/desktop/frame_painter.h"

#include "engine/graphics/renderer.h"

namespace engine {
namespace {

SDL_BlendMode ToSdl(BlendMode blend) {
  constexpr SDL_BlendMode kModes[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD, SDL_BLENDMODE_MOD};
  return kModes[static_cast<int>(blend)];
}

}  // namespace

void FramePainter::Paint() {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer_, &width, &height);
  DrawList list(images_, width, height);
  DrawFrame(list);
  // Before the uploads, so that the textures of the screen before are gone by then.
  images_.EndFrame();

  SDL_RenderSetClipRect(renderer_, nullptr);
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderClear(renderer_);
  for (const DrawList::Batch& batch : list.Batches()) Paint(batch);
  SDL_RenderFlush(renderer_);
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
  SDL_RenderGeometryRaw(renderer_, texture, &first.x, kStride, reinterpret_cast<const SDL_Color*>(&first.color),
                        kStride, &first.u, kStride, static_cast<int>(batch.vertices.size()), nullptr, 0, 0);
}

SDL_Texture* FramePainter::TextureOf(CachedImage& image) {
  if (!image.texture) {
    SDL_Texture* made =
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, image.width, image.height);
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

}  // namespace engine
