/*
 * Turns boxes, pictures, texts and meshes into coloured triangles in pixels, grouped into batches
 * that share an image, a blend mode and a clip. SetView resets the transform, clips, tint and
 * grey, so these are set after it and before the draw calls they affect. Box, picture and text
 * calls build a Shape, with an image from the shared cache where one is needed; DrawShape cuts it
 * into cells, then by fill and by picture repeat. DrawTriangles has no cells or fill. Both end in
 * AddPolygon, which projects the corners and appends to a batch.
 */
#include "engine/graphics/draw_list.h"

#include "engine/graphics/image_cache.h"
#include "engine/graphics/rasterizer.h"
#include "engine/graphics/screen.h"

namespace engine {
namespace {

// Keeps the three kinds of cached image apart.
enum class ImageKind { Picture, Text, Mask };

// A picture repeats at most this often across one triangle, in each direction.
constexpr int kMostRepeats = 64;

// A little over a half, so that edges which fall on half pixels all round the same way.
constexpr float kSnapBias = 0.51f;

// The weights add up to 1, so the result has the range of the input, be it 0 to 1 or 0 to 255.
float Luminance(float r, float g, float b) { return 0.3f * r + 0.59f * g + 0.11f * b; }

// Rounds to the nearest whole number, halves upwards: 2.5 gives 3 and -2.5 gives -2. The clamp and
// the NaN test come first because converting a float that does not fit an int is undefined.
int ToPixelCount(float pixels) {
  constexpr float kFarOffScreen = 1e6f;
  return std::isnan(pixels) ? 0
                            : static_cast<int>(std::floor(std::clamp(pixels, -kFarOffScreen, kFarOffScreen) + 0.5f));
}

// A negative `by` shrinks the rectangle, even to a negative size, which DrawMask then rejects.
Rect Grown(Rect rect, float by) { return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by}; }

DrawList::PixelRect Intersection(DrawList::PixelRect a, DrawList::PixelRect b) {
  const int x = std::max(a.x, b.x);
  const int y = std::max(a.y, b.y);
  // Areas that do not meet give a size of 0 and not a negative one, so a further intersection
  // stays empty.
  return {x, y, std::max(0, std::min(a.x + a.width, b.x + b.width) - x),
          std::max(0, std::min(a.y + a.height, b.y + b.height) - y)};
}

// A convex polygon that can be cut down, on the stack.
class Polygon {
 public:
  Polygon(std::initializer_list<Vertex> corners) : _count(corners.size()) {
    std::ranges::copy(corners, _corners.begin());
  }

  std::span<Vertex> Corners() { return {_corners.data(), _count}; }

  // Keeps the part where `side`, a linear function of a corner, is not negative.
  template <class Side>
  void Keep(Side side) {
    // The corners are read from a copy because the kept ones overwrite the array from its start.
    const Polygon whole = *this;
    _count = 0;
    // One step can write two corners, a kept one and a crossing, so the loop ends once fewer than
    // two places are free.
    for (std::size_t i = 0; i < whole._count && _count + 2 <= _corners.size(); ++i) {
      const Vertex& from = whole._corners[i];
      const Vertex& to = whole._corners[(i + 1) % whole._count];
      const float fromSide = side(from);
      const float toSide = side(to);
      if (fromSide >= 0) _corners[_count++] = from;
      // The product is negative only when the edge truly crosses the line; a corner lying on it is
      // kept once and not doubled. With sides of 3 and -1 the crossing is at t = 3 / 4 of the way.
      if (fromSide * toSide < 0) {
        const float t = fromSide / (fromSide - toSide);
        _corners[_count++] = {glm::mix(from.position, to.position, t), glm::mix(from.uv, to.uv, t),
                              Mix(from.color, to.color, t)};
      }
    }
  }

 private:
  // Each cut adds at most one corner to a convex polygon, so a four-cornered cell cut twice by a
  // dial and four times by a repeat has up to 4 + 2 + 4 = 10. The array in AddPolygon has to be as
  // large as this one.
  std::array<Vertex, 10> _corners;
  std::size_t _count;
};

// Gives `add` the pieces of a polygon that each lie within one repeat of its picture, with UV from 0 to 1.
template <class Add>
void SplitByRepeat(Polygon polygon, Add add) {
  // Rounding can push a UV just past 0 or 1; within this slack the polygon is not split, and
  // AddPolygon clamps the rest away.
  constexpr float kSlack = 1e-4f;
  Vec2 low{std::numeric_limits<float>::max()};
  Vec2 high = -low;
  for (const Vertex& corner : polygon.Corners()) {
    low = glm::min(low, corner.uv);
    high = glm::max(high, corner.uv);
  }
  // A polygon with no corners left also goes out here, since its low and high keep their starting
  // values.
  if (low.x >= -kSlack && low.y >= -kSlack && high.x <= 1 + kSlack && high.y <= 1 + kSlack) return add(polygon);

  const Vec2 first = glm::floor(low);
  // UV from 0.5 to 2.2 starts at 0 and takes ceil(2.2) - 0 = 3 repeats, which show 0.5 to 1, 0 to
  // 1 and 0 to 0.2. What lies past the last allowed repeat gets no piece.
  const Vec2 repeats = glm::clamp(glm::ceil(high) - first, Vec2(1), Vec2(kMostRepeats));
  for (int row = 0; row < ToPixelCount(repeats.y); ++row) {
    for (int column = 0; column < ToPixelCount(repeats.x); ++column) {
      Polygon piece = polygon;
      // Moving the UV by whole repeats brings this one to 0 to 1, where the four cuts below trim
      // it. A slanted polygon may miss a repeat and leave an empty piece, from which AddPolygon
      // makes no triangle.
      for (Vertex& corner : piece.Corners()) corner.uv -= first + Vec2(column, row);
      piece.Keep([](const Vertex& corner) { return corner.uv.x; });
      piece.Keep([](const Vertex& corner) { return corner.uv.y; });
      piece.Keep([](const Vertex& corner) { return 1 - corner.uv.x; });
      piece.Keep([](const Vertex& corner) { return 1 - corner.uv.y; });
      add(piece);
    }
  }
}

bool IsRadial(Fill fill) {
  return fill.method == Fill::Method::Clockwise || fill.method == Fill::Method::Anticlockwise;
}

// Gives `add` the pieces of a polygon that lie in the filled part of `rect`.
template <class Add>
void SplitByFill(Polygon polygon, Rect rect, Fill fill, Add add) {
  if (fill.amount >= 1) return add(polygon);
  // The place within `rect`, with (0, 0) at its lower left and (1, 1) at its upper right.
  auto share = [rect](const Vertex& corner) {
    return Vec2((corner.position.x - rect.x) / rect.width, (corner.position.y - rect.y) / rect.height);
  };
  if (!IsRadial(fill)) {
    const int axis = fill.method == Fill::Method::Left || fill.method == Fill::Method::Right ? 0 : 1;
    const bool backwards = fill.method == Fill::Method::Right || fill.method == Fill::Method::Top;
    // Keeps the corners whose share, counted from the side the fill starts at, is at most the
    // amount. Right at 0.25 keeps 1 - share <= 0.25, the shares from 0.75 up.
    polygon.Keep([&](const Vertex& corner) {
      return fill.amount - (backwards ? 1 - share(corner)[axis] : share(corner)[axis]);
    });
    return add(polygon);
  }

  // Positive on the half of the dial that follows the hand at `turn`.
  auto after = [&](const Vertex& corner, float turn) {
    // The hand starts straight up and turns clockwise; mirroring x gives the other direction. At
    // turn 0 the result is x, the right half, and at 0.25 it is -y, the lower half. Shares stretch
    // with the rectangle, so an eighth of a turn points at its corner whatever its proportions.
    Vec2 point = share(corner) - 0.5f;
    if (fill.method == Fill::Method::Anticlockwise) point.x = -point.x;
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    return point.x * std::cos(angle) - point.y * std::sin(angle);
  };
  // More than half a turn is not convex, so each half of the dial is cut by itself. An amount of
  // 0.75 gives the whole right half, then the left half cut back to its lower quarter.
  for (const float start : {0.0f, 0.5f}) {
    if (fill.amount <= start) break;
    Polygon wedge = polygon;
    wedge.Keep([&](const Vertex& corner) { return after(corner, start); });
    if (fill.amount < start + 0.5f) wedge.Keep([&](const Vertex& corner) { return -after(corner, fill.amount); });
    add(wedge);
  }
}

// The part of a rectangle that a linear fill leaves.
Rect FilledPart(Rect rect, Fill fill) {
  const float amount = std::min(fill.amount, 1.0f);
  // The origin is the lower left corner, so fills from the right or the top move it to hold the
  // far side still. A width of 200 at 0.25 from the right moves x by 150 and leaves 50.
  if (fill.method == Fill::Method::Right) rect.x += rect.width * (1 - amount);
  if (fill.method == Fill::Method::Top) rect.y += rect.height * (1 - amount);
  (fill.method == Fill::Method::Left || fill.method == Fill::Method::Right ? rect.width : rect.height) *= amount;
  return rect;
}

// How far a point lies outside a rounded rectangle around the origin (y down); negative inside.
float DistanceOutside(float x, float y, Vec2 halfSize, const Vec4& radii) {
  // The radii go clockwise from the upper left: x upper left, y upper right, z lower right, w
  // lower left.
  const float radius = y < 0 ? (x < 0 ? radii.x : radii.y) : (x < 0 ? radii.w : radii.z);
  const float dx = std::abs(x) - halfSize.x + radius;
  const float dy = std::abs(y) - halfSize.y + radius;
  // Where both parts are positive the point is measured from the centre of the corner's arc,
  // elsewhere from the nearest side. For a half size of 10, a radius of 4 and the point (9, 9),
  // both are 3, and sqrt(18) - 4 is about 0.24 outside.
  return (dx > 0 && dy > 0 ? std::sqrt(dx * dx + dy * dy) : std::max(dx, dy)) - radius;
}

// A white rounded square, or its outline, or its blur, to be sliced over a box. Lengths are in pixels.
Bitmap MakeMask(int side, float margin, Vec4 radii, float stroke, float blur) {
  Bitmap mask(side, side, {255, 255, 255, 0});
  const float middle = static_cast<float>(side) / 2;
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      const float outside = DistanceOutside(static_cast<float>(x) + 0.5f - middle,
                                            static_cast<float>(y) + 0.5f - middle, Vec2(middle - margin), radii);
      // Without blur the edge is a ramp one pixel wide, with a cover of 0.5 on the edge itself. A
      // blur of 0 must take this branch, as smoothstep needs two different limits.
      float cover = blur > 0 ? 1 - glm::smoothstep(-blur, blur, outside) : std::clamp(0.5f - outside, 0.0f, 1.0f);
      // This second ramp clears the inside, so the outline lies within the shape's edge. With a
      // stroke of 2, a pixel 1 inside keeps its full cover and one 3 inside gets 0.5 - 3 + 2,
      // clamped to 0.
      if (stroke > 0) cover *= std::clamp(0.5f + outside + stroke, 0.0f, 1.0f);
      mask.At(x, y).a = ToByte(cover);
    }
  }
  return mask;
}

// Rounds the part that is shown: that share of each side, about the middle.
void RoundCorners(Bitmap& bitmap, float radiusShare, Vec2 shown) {
  const Vec2 middle = Vec2(bitmap.width, bitmap.height) / 2.0f;
  const Vec2 half = middle * shown;
  // The radius is a share of the shown width, and at most half of either shown side. A bitmap 200
  // wide with half of it shown and a share of 0.1 gets 0.1 * 100 = 10 pixels.
  const Vec4 radii(std::min({radiusShare * 2 * half.x, half.x, half.y}));
  for (int y = 0; y < bitmap.height; ++y) {
    for (int x = 0; x < bitmap.width; ++x) {
      const float outside = DistanceOutside(static_cast<float>(x) + 0.5f - middle.x,
                                            static_cast<float>(y) + 0.5f - middle.y, half, radii);
      Pixel& pixel = bitmap.At(x, y);
      // Multiplies the picture's own alpha, so what was transparent stays so. Pixels at least half
      // a pixel inside the edge are left alone.
      if (outside > -0.5f) pixel.a = ToByte(pixel.a / 255.0f * (0.5f - outside));
    }
  }
}

Bitmap Greyed(Bitmap bitmap, bool grey) {
  if (!grey) return bitmap;
  for (Pixel& pixel : bitmap.pixels) pixel.r = pixel.g = pixel.b = ToByte(Luminance(pixel.r, pixel.g, pixel.b) / 255);
  return bitmap;
}

// The picture's pixels for showing it that large. `radiusShare` is the corner radius over the width.
std::shared_ptr<CachedImage> ImageOf(ImageCache& images, const Picture& picture, Vec2 pixels, bool grey,
                                     float radiusShare = 0, Vec2 shown = Vec2(1)) {
  // A picture that cannot be scaled is asked for at its own size however large it is shown.
  if (!picture.IsScalable()) pixels = picture.Size();
  // The shown share matters only to rounding. Leaving it at 0 without rounding lets uses with
  // different UV scales share an image.
  const Vec2 rounded = radiusShare > 0 ? shown * 256.0f : Vec2(0);
  const auto key = HashOf(ImageKind::Picture, picture.Id(), grey, ToPixelCount(radiusShare * 256),
                          ToPixelCount(rounded.x), ToPixelCount(rounded.y));
  return images.Get(key, picture.Revision(), ToPixelCount(pixels.x), ToPixelCount(pixels.y),
                    [&](int width, int height) {
                      Bitmap bitmap = picture.Rasterize(width, height);
                      if (radiusShare > 0) RoundCorners(bitmap, radiusShare, shown);
                      return Greyed(std::move(bitmap), grey);
                    });
}

std::uint64_t HashOfColor(Color color) { return HashOf(color.r, color.g, color.b, color.a); }

std::uint64_t HashOfStyle(const TextStyle& style) {
  // A style field that changes the glyphs has to be hashed here, or DrawText can get the image of
  // another style. No gradient hashes like a gradient to the text's own colour, which looks the
  // same.
  return HashOf(style.font, style.size, style.bold, style.italic, style.richText, style.align, style.lineSpacing,
                style.letterSpacing, style.maxLines, HashOfColor(style.color),
                HashOfColor(style.gradientTo.value_or(style.color)), style.outlineWidth,
                HashOfColor(style.outlineColor), style.shadowOffset.x, style.shadowOffset.y,
                HashOfColor(style.shadowColor));
}

// Where one axis of a shape is cut, and which part of the image each cut shows.
struct Cuts {
  static Cuts Whole(float start, float length, float uvStart = 0, float uvEnd = 1) {
    return {1, {start, start + length}, {uvStart, uvEnd}};
  }

  // Edges that do not fit shrink together.
  static Cuts Sliced(float start, float length, float lowEdge, float highEdge, float lowShare, float highShare) {
    // Edges of 30 and 30 in a length of 40 are scaled by 40 / 60 to 20 each, which leaves the
    // middle cell no length. The UV shares stay as they are, so the edges are drawn smaller and
    // not cropped.
    const float squeeze = lowEdge + highEdge > length ? length / (lowEdge + highEdge) : 1;
    return {3,
            {start, start + lowEdge * squeeze, start + length - highEdge * squeeze, start + length},
            {0, lowShare, 1 - highShare, 1}};
  }

  void Mirror() {
    // Only the positions turn round, while the UV keep their order, so uneven edges swap sides:
    // {0, 10, 70, 100} becomes {100, 90, 30, 0}.
    const float ends = at[0] + at[cells];
    for (float& position : at) position = ends - position;
  }

  int cells = 1;
  std::array<float, 4> at{};
  std::array<float, 4> uv{};
};

}  // namespace

// An image laid over a grid of cells, with a gradient and a fill that are measured on `rect`.
struct DrawList::Shape {
  Rect rect;
  Cuts across;
  Cuts up;
  // Null paints the plain colours.
  std::shared_ptr<CachedImage> image;
  Color from;
  Color to;
  bool horizontalGradient = false;
  // Leaves out the middle cell, which is empty in the mask of an outline.
  bool hollow = false;
  Fill fill;
  BlendMode blend = BlendMode::Normal;
};

DrawList::DrawList(ImageCache& images, int pixelWidth, int pixelHeight)
    : _images(images), _pixelSize(pixelWidth, pixelHeight) {
  // This also puts the first entry in `_clips`, which the drawing code reads without asking
  // whether there is one.
  SetScreenView();
}

void DrawList::SetView(const Mat4& worldToClip, Rect viewport) {
  const Vec2 scale = _pixelSize / Screen::Size();
  const Vec2 size = Vec2(viewport.width, viewport.height) * scale;
  // Viewports have y up and pixels y down, so the upper edge is counted from the top. With 2
  // pixels per point, 200 pixels of height and a viewport from y = 10 that is 30 high, it is 200 -
  // 20 - 60 = 120.
  const Vec2 corner{viewport.x * scale.x, _pixelSize.y - viewport.y * scale.y - size.y};
  Mat4 clipToPixels(1);
  clipToPixels[0].x = size.x / 2;
  clipToPixels[1].y = -size.y / 2;
  // The offset sits in the fourth column and is thus multiplied by w, so it still holds after
  // ToPixels divides by w.
  clipToPixels[3] = Vec4(corner + size / 2.0f, 0, 1);
  _worldToClip = worldToClip;
  _localToPixels = _worldToPixels = clipToPixels * worldToClip;
  // Replaces the whole stack, so clips pushed in an earlier view end here. The first entry is the
  // view's own area, cut to the canvas.
  _clips = {Intersection({ToPixelCount(corner.x), ToPixelCount(corner.y), ToPixelCount(size.x), ToPixelCount(size.y)},
                         {0, 0, ToPixelCount(_pixelSize.x), ToPixelCount(_pixelSize.y)})};
  tint = {1, 1, 1, 1};
  grey = false;
}

void DrawList::SetScreenView() {
  const Vec2 size = Screen::Size();
  Mat4 screenToClip(1);
  screenToClip[0].x = 2 / size.x;
  screenToClip[1].y = 2 / size.y;
  screenToClip[3] = Vec4(-1, -1, 0, 1);
  SetView(screenToClip, {0, 0, size.x, size.y});
}

DrawList::ViewAxes DrawList::Axes() const {
  auto axis = [this](int row) {
    // A row of the matrix is a world direction times the view's scale; normalising takes the scale
    // out. The cross product of right and up then points into the view.
    return glm::normalize(Vec3(_worldToClip[0][row], _worldToClip[1][row], _worldToClip[2][row]));
  };
  return {axis(0), axis(1), glm::cross(axis(0), axis(1))};
}

void DrawList::Clear(Color color) {
  // The corners are already pixels, so the current transform plays no part. The area is the whole
  // view, but the batch carries the innermost clip, so a pushed clip still limits what is painted.
  const PixelRect area = _clips.front();
  const Pixel shade = Shade(color);
  std::vector<FlatVertex>& vertices = BatchFor(nullptr, BlendMode::Normal).vertices;
  for (const auto& [right, down] : {std::pair{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}}) {
    vertices.push_back({static_cast<float>(area.x + right * area.width),
                        static_cast<float>(area.y + down * area.height), shade, 0, 0});
  }
}

// Replaces the last transform and does not stack on it; a parent's transform must already be in
// `localToWorld`.
void DrawList::SetTransform(const Mat4& localToWorld) { _localToPixels = _worldToPixels * localToWorld; }

void DrawList::PushClip(Rect rect) {
  // A nested clip can only shrink the one around it. A turned rectangle clips by its upright
  // bounding box, and one with a corner that cannot be projected lets nothing through until it is
  // popped.
  _clips.push_back(Intersection(_clips.back(), PixelBounds(rect).value_or(PixelRect{})));
}

void DrawList::PopClip() {
  // The view's own area stays, so a pop without a push changes nothing.
  if (_clips.size() > 1) _clips.pop_back();
}

bool DrawList::IsVisible(Rect rect) const {
  const std::optional<PixelRect> bounds = PixelBounds(rect);
  // A single corner at or behind the camera is enough to count the whole rectangle as not visible.
  if (!bounds) return false;
  const PixelRect seen = Intersection(*bounds, _clips.back());
  return seen.width > 0 && seen.height > 0;
}

void DrawList::DrawBox(Rect rect, const BoxStyle& style) {
  // Written as "not above 0" so that a NaN amount is turned away too.
  if (!(style.fill.amount > 0) || tint.a <= 0) return;
  // A bar keeps its round end as it fills.
  if (!IsRadial(style.fill)) rect = FilledPart(rect, style.fill);
  if (rect.width <= 0 || rect.height <= 0) return;

  if (style.shadowColor.a > 0) {
    const Rect shadow{rect.x + style.shadowOffset.x, rect.y + style.shadowOffset.y, rect.width, rect.height};
    DrawMask(shadow, style, 0, style.shadowBlur, style.shadowColor, style.shadowColor);
  }
  // The inside ends under a solid border, so that its colour does not fringe the edge.
  const float inset = style.borderColor.a >= 1 ? style.borderWidth / 2 : 0;
  BoxStyle inside = style;
  // The radius shrinks with the inset to keep both arcs about one centre: a border of 4 and a
  // radius of 10 give an inset of 2 and a radius of 8.
  inside.radius = glm::max(style.radius - inset, Vec4(0));
  DrawMask(Grown(rect, -inset), inside, 0, 0, style.color, style.gradientTo.value_or(style.color));
  if (style.borderWidth > 0) DrawMask(rect, style, style.borderWidth, 0, style.borderColor, style.borderColor);
}

void DrawList::DrawMask(Rect rect, const BoxStyle& style, float stroke, float blur, Color from, Color to) {
  // A blur reaches past the rectangle, so the visibility test must include it.
  if ((from.a <= 0 && to.a <= 0) || rect.width <= 0 || rect.height <= 0 || !IsVisible(Grown(rect, blur))) return;
  Shape shape{.rect = rect,
              .across = Cuts::Whole(rect.x, rect.width),
              .up = Cuts::Whole(rect.y, rect.height),
              .from = from,
              .to = to,
              .horizontalGradient = style.horizontalGradient,
              .hollow = stroke > 0,
              .fill = IsRadial(style.fill) ? style.fill : Fill{}};
  // Radii stop at half the shorter side, where two corners meet.
  Vec4 radii = glm::clamp(style.radius, Vec4(0), Vec4(std::min(rect.width, rect.height) / 2));
  const float reach = std::max({radii.x, radii.y, radii.z, radii.w, stroke, blur});
  // With square corners and no stroke or blur, one plain cell without an image is enough.
  if (reach <= 0) return DrawShape(shape);

  // Large corners come in few sizes, so that a zoom does not make a mask for every frame.
  constexpr float kLargestExact = 64, kStep = 32, kLargest = 384;
  const Vec2 density = PixelsPerUnit(rect);
  float scale = std::max(density.x, density.y);
  if (!(scale > 0)) return;
  // A reach of 100 pixels is rounded up to 128, so the mask is made at 1.28 times its size on
  // screen and drawn smaller. Beyond the largest size the mask is stretched instead.
  if (reach * scale > kLargestExact) scale = std::min(std::ceil(reach * scale / kStep) * kStep, kLargest) / reach;
  // The small addition keeps a radius that rounding left just under a whole number from losing a
  // pixel.
  radii = glm::floor(radii * scale + 0.01f);
  if (stroke > 0) stroke = std::max(1.0f, std::round(stroke * scale));
  blur = std::round(blur * scale);

  constexpr float kMiddle = 4;
  const float margin = blur + 1;
  // The edge cells must hold the whole corner, stroke and blur, as only the middle may stretch. A
  // radius of 8 alone gives a margin of 1, an edge of 9 and a side of 2 * 9 + 4 = 22.
  const float edge = margin + std::max({radii.x, radii.y, radii.z, radii.w, stroke, blur});
  const float side = 2 * edge + kMiddle;
  // The colours come from the vertices, so boxes of any colour share a mask and neither colour nor
  // grey is in the key. The margin follows from the blur and needs no place there either.
  shape.image =
      _images.Get(HashOf(ImageKind::Mask, radii.x, radii.y, radii.z, radii.w, stroke, blur), 0, ToPixelCount(side),
                  ToPixelCount(side), [&](int width, int) { return MakeMask(width, margin, radii, stroke, blur); });
  // The mask's margin falls outside the rectangle, so the shape's edge lands on the rectangle's
  // own. Dividing by the scale turns mask pixels back into local units.
  const Rect outer = Grown(rect, margin / scale);
  shape.across = Cuts::Sliced(outer.x, outer.width, edge / scale, edge / scale, edge / side, edge / side);
  shape.up = Cuts::Sliced(outer.y, outer.height, edge / scale, edge / scale, edge / side, edge / side);
  DrawShape(shape);
}

void DrawList::DrawPicture(const Picture& picture, Rect rect, const PictureStyle& style) {
  const Vec2 natural = picture.Size();
  const bool sliced = style.sliced && picture.border != Vec4(0);
  if (style.preserveAspect && !sliced) {
    // The smaller ratio fits both ways: a picture of 200 by 100 in a square of 100 is scaled by
    // 0.5 to 100 by 50 and moved up by 25.
    const Vec2 fit = natural * std::min(rect.width / natural.x, rect.height / natural.y);
    rect = {rect.x + (rect.width - fit.x) / 2, rect.y + (rect.height - fit.y) / 2, fit.x, fit.y};
  }
  if (style.color.a * tint.a <= 0 || !(style.fill.amount > 0) || !(rect.width > 0 && rect.height > 0)) return;
  if (!IsVisible(rect)) return;

  Shape shape{.rect = rect, .from = style.color, .to = style.color, .fill = style.fill, .blend = style.blend};
  Vec2 pixels = PixelsPerUnit(rect);
  if (sliced) {
    const Vec4 edge = picture.border;
    // The border's x and z are the left and right edges, y and w the lower and upper ones. One
    // picture point takes one local unit there, hence the natural size in `pixels`.
    shape.across = Cuts::Sliced(rect.x, rect.width, edge.x, edge.z, edge.x / natural.x, edge.z / natural.x);
    shape.up = Cuts::Sliced(rect.y, rect.height, edge.y, edge.w, edge.y / natural.y, edge.w / natural.y);
    pixels *= natural;
  } else {
    // Whole repeats look alike, so 7.25 becomes 0.25; a steadily growing offset then keeps its UV
    // small.
    const Vec2 offset = glm::fract(style.uvOffset);
    shape.across = Cuts::Whole(rect.x, rect.width, offset.x, offset.x + style.uvScale.x);
    shape.up = Cuts::Whole(rect.y, rect.height, offset.y, offset.y + style.uvScale.y);
    // The image holds the whole picture even if only a part shows: 100 units at 2 pixels each with
    // a UV scale of 0.5 need 100 * 2 / 0.5 = 400 pixels.
    pixels *= Vec2(rect.width, rect.height) / glm::abs(style.uvScale);
  }
  if (style.flipX) shape.across.Mirror();
  if (style.flipY) shape.up.Mirror();
  shape.image = ImageOf(_images, picture, pixels, grey, style.cornerRadius / rect.width,
                        glm::min(glm::abs(style.uvScale), Vec2(1)));
  if (shape.image) DrawShape(shape);
}

void DrawList::DrawText(std::string_view text, const TextStyle& style, Rect rect, bool wrap, float verticalAlign) {
  if (text.empty() || style.color.a * tint.a <= 0) return;
  // The text is measured unwrapped first, and a wrap width of 0 stands for no wrapping. The slack
  // keeps a text that only just fits from breaking.
  const bool wraps = wrap && MeasureText(text, style).size.x > rect.width + kWrapSlack;
  const float wrapWidth = wraps ? std::max(rect.width, 1.0f) : 0;
  const Vec2 size = MeasureText(text, style, wrapWidth).size;
  // The alignment's number, halved, is the share of spare width left of the text: 0 gives none, 1
  // half and 2 all of it.
  const float horizontalAlign = static_cast<float>(style.align) / 2;
  // Room for outline, shadow and glyphs that reach past the measured size. The rasteriser gets the
  // same margin, so the text stays in place within the grown area.
  const float margin = std::ceil(style.size / 5 + style.outlineWidth + glm::length(style.shadowOffset));
  Rect area = Grown({rect.x + (rect.width - size.x) * horizontalAlign,
                     rect.y + (rect.height - size.y) * (1 - verticalAlign), size.x, size.y},
                    margin);
  if (!IsVisible(area)) return;

  // A whole number of pixels each way lets the glyphs reach the screen unfiltered.
  const Vec2 density = PixelsPerUnit(area);
  const Vec2 pixels = glm::round(Vec2(area.width, area.height) * density);
  if (!(pixels.x >= 1 && pixels.y >= 1)) return;
  area.width = pixels.x / density.x;
  area.height = pixels.y / density.y;

  // Fading a text does not rasterise it again.
  TextStyle solid = style;
  solid.color.a = 1;
  const Color fade{1, 1, 1, style.color.a};
  // The glyphs hold their own colours, so grey is part of the key, unlike for masks. The key has
  // the measured size and not the wrap width, so rectangles that wrap a text to the same size
  // share an image.
  auto image = _images.Get(HashOf(ImageKind::Text, text, HashOfStyle(solid), size.x, size.y, grey), 0,
                           ToPixelCount(pixels.x), ToPixelCount(pixels.y), [&](int width, int height) {
                             const RichText parsed = RichText::Parse(text, style.richText);
                             return Greyed(rasterizer::DrawText(parsed, solid, wrapWidth, margin, width, height), grey);
                           });
  if (!image) return;
  DrawShape({.rect = area,
             .across = Cuts::Whole(area.x, area.width),
             .up = Cuts::Whole(area.y, area.height),
             .image = std::move(image),
             .from = fade,
             .to = fade});
}

void DrawList::DrawTriangles(std::span<const Vertex> vertices, std::span<const int> indices, const Picture* picture,
                             BlendMode blend) {
  auto forEachTriangle = [&](auto visit) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
      // A negative index becomes a huge unsigned number and fails the range test, which skips that
      // triangle. Indices left over after the last full three are ignored.
      const std::size_t a = indices[i], b = indices[i + 1], c = indices[i + 2];
      if (std::max({a, b, c}) < vertices.size()) visit(vertices[a], vertices[b], vertices[c]);
    }
  };

  // The picture is made large enough for the triangle that shows most of it.
  float pixelsPerPoint = 0;
  if (picture && picture->IsScalable()) {
    // Twice the area of a triangle; the factor cancels out, since only ratios and comparisons use
    // it.
    auto area = [](Vec2 u, Vec2 v) { return std::abs(u.x * v.y - u.y * v.x); };
    float largest = 0;
    forEachTriangle([&](const Vertex& a, const Vertex& b, const Vertex& c) {
      const auto pa = ToPixels(a.position), pb = ToPixels(b.position), pc = ToPixels(c.position);
      const float points = area((b.uv - a.uv) * picture->Size(), (c.uv - a.uv) * picture->Size());
      if (!pa || !pb || !pc || points <= 0 || area(*pb - *pa, *pc - *pa) <= largest) return;
      largest = area(*pb - *pa, *pc - *pa);
      // The root of the area ratio is the scale along one side: 400 square pixels showing 100
      // square points give 2. The rounding below then goes upwards, so 2.5 becomes 2 to the power
      // 1.5, about 2.83.
      pixelsPerPoint = std::sqrt(largest / points);
    });
    // In steps of half an octave, since meshes and particles seldom hold still.
    pixelsPerPoint = pixelsPerPoint > 0 ? std::exp2(std::ceil(std::log2(pixelsPerPoint) * 2 - 0.01f) / 2) : 1;
  }
  const auto image = picture ? ImageOf(_images, *picture, picture->Size() * pixelsPerPoint, grey) : nullptr;
  if (picture && !image) return;

  Batch& batch = BatchFor(image, blend);
  forEachTriangle([&](const Vertex& a, const Vertex& b, const Vertex& c) {
    // Without an image the UV pick nothing, so there is no repeat to split by. Meshes are not
    // snapped, which would make them jump from pixel to pixel as they move.
    if (!image) return AddPolygon(batch, std::array{a, b, c}, false);
    SplitByRepeat({a, b, c}, [&](Polygon& piece) { AddPolygon(batch, piece.Corners(), false); });
  });
}

void DrawList::DrawShape(const Shape& shape) {
  Batch& batch = BatchFor(shape.image, shape.blend);
  // Upright shapes land on whole pixels, to stay sharp; a dial's hand must move freely.
  const Mat4& m = _localToPixels;
  // Upright means that local x moves a point only sideways and local y only up or down, give or
  // take one part in ten thousand.
  const bool upright = std::abs(m[0].y) + std::abs(m[1].x) < 1e-4f * (std::abs(m[0].x) + std::abs(m[1].y));
  const bool snap = upright && !(IsRadial(shape.fill) && shape.fill.amount < 1);
  auto corner = [&](int column, int row) {
    const Vec2 at{shape.across.at[column], shape.up.at[row]};
    // A vertical gradient runs from the top down, a horizontal one from the left. Mask cells reach
    // past `rect`, hence the clamp below.
    const float along = shape.horizontalGradient ? (at.x - shape.rect.x) / shape.rect.width
                                                 : 1 - (at.y - shape.rect.y) / shape.rect.height;
    return Vertex{Vec3(at, 0),
                  {shape.across.uv[column], shape.up.uv[row]},
                  Mix(shape.from, shape.to, std::clamp(along, 0.0f, 1.0f))};
  };

  for (int row = 0; row < shape.up.cells; ++row) {
    for (int column = 0; column < shape.across.cells; ++column) {
      const bool isEmpty =
          shape.across.at[column] == shape.across.at[column + 1] || shape.up.at[row] == shape.up.at[row + 1];
      if (isEmpty || (shape.hollow && row == 1 && column == 1)) continue;
      // The corners go round the cell in order, which the cuts and the triangle fan rely on.
      const Polygon cell{corner(column, row), corner(column + 1, row), corner(column + 1, row + 1),
                         corner(column, row + 1)};
      SplitByFill(cell, shape.rect, shape.fill, [&](Polygon& filled) {
        SplitByRepeat(filled, [&](Polygon& piece) { AddPolygon(batch, piece.Corners(), snap); });
      });
    }
  }
}

void DrawList::AddPolygon(Batch& batch, std::span<const Vertex> corners, bool snap) {
  std::array<FlatVertex, 10> flat;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    std::optional<Vec2> at = ToPixels(corners[i].position);
    // One corner without a place on screen drops the whole polygon; it is not cut at the camera.
    if (!at || std::isnan(corners[i].uv.x + corners[i].uv.y)) return;
    // Both 10.5 and 10.495 go to 11, so a small rounding error does not part two edges that should
    // meet.
    if (snap) at = glm::floor(*at + kSnapBias);
    const Vec2 uv = glm::clamp(corners[i].uv, Vec2(0), Vec2(1));
    // Bitmaps start with their top row, while UV have y up.
    flat[i] = {at->x, at->y, Shade(corners[i].color), uv.x, 1 - uv.y};
  }
  // A fan from the first corner covers any convex polygon: 4 corners make 2 triangles, and fewer
  // than 3 make none.
  for (std::size_t i = 2; i < corners.size(); ++i)
    batch.vertices.insert(batch.vertices.end(), {flat[0], flat[i - 1], flat[i]});
}

std::optional<Vec2> DrawList::ToPixels(Vec3 local) const {
  const Vec4 projected = _localToPixels * Vec4(local, 1);
  // Rejects points at or behind a perspective camera, where dividing by w would blow up or mirror
  // them. The test is written so that NaN fails as well.
  if (!(projected.w > 1e-4f) || !std::isfinite(projected.x + projected.y)) return std::nullopt;
  return Vec2(projected) / projected.w;
}

Vec2 DrawList::PixelsPerUnit(Rect rect) const {
  const auto origin = ToPixels({rect.x, rect.y, 0});
  const auto right = ToPixels({rect.x + rect.width, rect.y, 0});
  const auto top = ToPixels({rect.x, rect.y + rect.height, 0});
  if (!origin || !right || !top) return Vec2(0);
  // Divides by the sides, so DrawMask and DrawPicture turn empty rectangles away first. A corner
  // that cannot be projected gives 0 above, which the callers take as nothing to draw.
  return {glm::distance(*origin, *right) / rect.width, glm::distance(*origin, *top) / rect.height};
}

std::optional<DrawList::PixelRect> DrawList::PixelBounds(Rect rect) const {
  Vec2 low{std::numeric_limits<float>::max()};
  Vec2 high = -low;
  for (const float x : {rect.x, rect.x + rect.width}) {
    for (const float y : {rect.y, rect.y + rect.height}) {
      const std::optional<Vec2> at = ToPixels({x, y, 0});
      if (!at) return std::nullopt;
      low = glm::min(low, *at);
      high = glm::max(high, *at);
    }
  }
  const int x = ToPixelCount(low.x);
  const int y = ToPixelCount(low.y);
  // The edges are rounded and the size is their difference, so neighbours share an edge without
  // gap or overlap: 10.4 to 20.6 gives x = 10 and a width of 21 - 10 = 11.
  return PixelRect{x, y, ToPixelCount(high.x) - x, ToPixelCount(high.y) - y};
}

Pixel DrawList::Shade(Color color) const {
  color = color * tint;
  // Grey comes after the tint, so a coloured tint turns grey too.
  if (grey) color.r = color.g = color.b = Luminance(color.r, color.g, color.b);
  return {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)};
}

DrawList::Batch& DrawList::BatchFor(const std::shared_ptr<CachedImage>& image, BlendMode blend) {
  // Only the last batch may be continued; joining an earlier one would change what is painted over
  // what. The returned reference holds until the next batch is added.
  const bool continues = !_batches.empty() && _batches.back().image == image && _batches.back().blend == blend &&
                         _batches.back().clip == _clips.back();
  if (!continues) _batches.push_back({.image = image, .clip = _clips.back(), .blend = blend});
  return _batches.back();
}

}  // namespace engine
