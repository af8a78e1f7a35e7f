#include <benchmark/benchmark.h>

#include "game/surgery/painting/painted_surface.h"
#include "game/surgery/painting/texture_draw.h"
#include "support/player.h"

namespace game {
namespace {

// One frame of the widest brush on untouched skin, with the copy that an upload takes; the budget is 4 ms.
void PaintOneFrame(benchmark::State& state) {
  const testing_support::Player player;
  const PicturePtr skin = Picture::Load("wounds/grazed");
  const TexturePtr texture = Texture::CopyOf(*skin);
  const ImagePixels untouched(skin), stained(Picture::Load("wounds/stained")),
      brush(Picture::Load("wounds/brush_wide"));
  std::vector<float> alphas(untouched.pixels.size());
  for (auto _ : state) {
    std::ranges::fill(alphas, 0.0f);
    TextureDraw::drawTextureInPosWithBrushColors(*texture, texture->Width() / 2, texture->Height() / 2,
                                                 untouched.pixels, brush.pixels, stained.pixels, brush.width,
                                                 untouched.width, alphas);
    texture->Apply();
    benchmark::DoNotOptimize(texture->Rasterize(texture->Width(), texture->Height()));
  }
}
BENCHMARK(PaintOneFrame)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
