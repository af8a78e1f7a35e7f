/*
 * Fills triangles pixel by pixel on the processor. Both entry points bring their input to paint
 * steps, and a step's vertices are taken three at a time. Corners become whole numbers in fixed
 * point, so whether a pixel is covered is decided exactly; colours and texture coordinates are
 * then mixed in floating point and blended into the target. The order of the steps matters, as
 * later ones blend over what earlier ones left.
 */
#include "engine/graphics/software_painter.h"

#include "engine/graphics/image_cache.h"

namespace engine {
namespace {

using FlatVertex = DrawList::FlatVertex;
using Fixed = std::int64_t;
using FixedPoint = glm::vec<2, Fixed>;

// Corners are rounded to this fraction of a pixel, so that triangles which share an edge share no pixel and miss none.
constexpr Fixed kSteps = 256;

// The clamp keeps corners within 2.56e8 steps of zero, so the products in Edge::At stay inside 64
// bits.
FixedPoint ToFixed(const FlatVertex& vertex) {
  constexpr float kFarOffScreen = 1e6f;
  return glm::round(glm::clamp(Vec2(vertex.x, vertex.y), -kFarOffScreen, kFarOffScreen) * static_cast<float>(kSteps));
}

Vec4 ToVector(Pixel pixel) { return Vec4(pixel.r, pixel.g, pixel.b, pixel.a) * (1 / 255.0f); }

// A side of a triangle; its value is positive on the inner side.
struct Edge {
  // Two triangles that share a side run along it in opposite directions once both are wound the
  // same way. Exactly one of the two directions owns its pixels, so a pixel whose middle lies on
  // the side is painted once.
  Edge(FixedPoint from, FixedPoint to)
      : from(from), along(to - from), ownsItsPixels(along.y < 0 || (along.y == 0 && along.x > 0)) {}

  Fixed At(FixedPoint point) const { return along.x * (point.y - from.y) - along.y * (point.x - from.x); }
  bool Covers(Fixed value) const { return value > 0 || (value == 0 && ownsItsPixels); }

  FixedPoint from;
  FixedPoint along;
  bool ownsItsPixels;  // a top or a left edge
};

Vec4 Sample(const Bitmap& image, Vec2 uv, bool nearest) {
  // Texel middles lie at halves, hence the 0.5: u = 0.5 on 4 texels gives 1.5, an even mix of
  // texels 1 and 2. The clamp repeats the border texel outside the image.
  const float x = std::clamp(uv.x * static_cast<float>(image.width) - 0.5f, 0.0f, static_cast<float>(image.width - 1));
  const float y =
      std::clamp(uv.y * static_cast<float>(image.height) - 0.5f, 0.0f, static_cast<float>(image.height - 1));
  if (nearest) return ToVector(image.At(static_cast<int>(x + 0.5f), static_cast<int>(y + 0.5f)));
  const int left = static_cast<int>(x), top = static_cast<int>(y);
  const int right = std::min(left + 1, image.width - 1), bottom = std::min(top + 1, image.height - 1);
  auto row = [&](int at) {
    return glm::mix(ToVector(image.At(left, at)), ToVector(image.At(right, at)), x - static_cast<float>(left));
  };
  return glm::mix(row(top), row(bottom), y - static_cast<float>(top));
}

void Blend(Pixel& pixel, Vec4 source, std::optional<BlendMode> blend) {
  const Vec4 below = ToVector(pixel);
  const Vec4 result = !blend                         ? source
                      : blend == BlendMode::Normal   ? glm::mix(below, source, source.a)
                      : blend == BlendMode::Additive ? below + source * source.a
                                                     : below * source;
  pixel = {ToByte(result.r), ToByte(result.g), ToByte(result.b), 255};
}

void PaintTriangle(std::array<FlatVertex, 3> corners, const PaintStep& step, Bitmap& target) {
  // Edges are positive on the inside for one winding only, so a triangle wound the other way, such
  // as a mirrored one, gets two corners swapped.
  if (Edge(ToFixed(corners[0]), ToFixed(corners[1])).At(ToFixed(corners[2])) < 0) std::swap(corners[1], corners[2]);
  const FixedPoint a = ToFixed(corners[0]), b = ToFixed(corners[1]), c = ToFixed(corners[2]);
  const Edge edges[] = {{b, c}, {c, a}, {a, b}};  // each opposite the corner of its number
  // Twice the area in square steps. The three edge values at a point add up to it, which makes
  // value / area the weight of the opposite corner.
  const Fixed area = edges[0].At(a);
  if (area == 0) return;

  const FixedPoint clipStart(step.clip.x, step.clip.y);
  // The loop is bounded by the clip, not by the bitmap's size, so the clip has to lie inside the
  // target.
  const FixedPoint first = glm::max(glm::min(a, glm::min(b, c)) / kSteps, clipStart);
  const FixedPoint end = glm::min(glm::max(a, glm::max(b, c)) / kSteps + Fixed{1},
                                  clipStart + FixedPoint(step.clip.width, step.clip.height));
  const glm::mat3x4 colors(ToVector(corners[0].color), ToVector(corners[1].color), ToVector(corners[2].color));
  const glm::mat3x2 uvs(corners[0].u, corners[0].v, corners[1].u, corners[1].v, corners[2].u, corners[2].v);

  for (Fixed y = first.y; y < end.y; ++y) {
    for (Fixed x = first.x; x < end.x; ++x) {
      const FixedPoint middle = FixedPoint(x, y) * kSteps + kSteps / 2;
      const Fixed values[] = {edges[0].At(middle), edges[1].At(middle), edges[2].At(middle)};
      if (!edges[0].Covers(values[0]) || !edges[1].Covers(values[1]) || !edges[2].Covers(values[2])) continue;
      const Vec3 weights = Vec3(values[0], values[1], values[2]) / static_cast<float>(area);
      Vec4 color = colors * weights;
      if (step.image) color *= Sample(step.image->pending, uvs * weights, step.pixelForPixel);
      Blend(target.At(static_cast<int>(x), static_cast<int>(y)), color, step.blend);
    }
  }
}

void Paint(const PaintStep& step, Bitmap& target) {
  for (std::size_t i = 0; i + 2 < step.vertices.size(); i += 3)
    PaintTriangle({step.vertices[i], step.vertices[i + 1], step.vertices[i + 2]}, step, target);
}

}  // namespace

void PaintInSoftware(const DrawList& list, Bitmap& target) {
  for (const DrawList::Batch& batch : list.Batches())
    Paint({.image = batch.image, .clip = batch.clip, .blend = batch.blend, .vertices = batch.vertices}, target);
}

void PaintInSoftware(const FramePlan& plan, Bitmap& target) {
  for (const PaintStep& step : plan) Paint(step, target);
}

}  // namespace engine
