#include "engine/graphics/frame_plan.h"

#include "engine/graphics/image_cache.h"

namespace engine {
namespace {

using FlatVertex = DrawList::FlatVertex;
using Corners = std::span<const FlatVertex>;

// Without a graphics card one more call costs about as much as painting this many pixels.
constexpr int kPixelsWorthACall = 4000;
// What rounding may add to a position, in pixels.
constexpr float kSlack = 0.02f;

PixelArea AreaOf(DrawList::PixelRect rect) { return {{rect.x, rect.y}, {rect.x + rect.width, rect.y + rect.height}}; }

DrawList::PixelRect RectOf(PixelArea area) { return {area.first.x, area.first.y, area.Size().x, area.Size().y}; }

Vec2 PositionOf(const FlatVertex& corner) { return {corner.x, corner.y}; }

Vec2 UvOf(const FlatVertex& corner) { return {corner.u, corner.v}; }

// The pixels whose middles lie between the two points.
PixelArea PixelsBetween(Vec2 low, Vec2 high) {
  constexpr float kFarOffScreen = 1e6f;
  const auto edge = [](Vec2 at) { return Vec2i(glm::ceil(glm::clamp(at - 0.5f, -kFarOffScreen, kFarOffScreen))); };
  return {edge(low), edge(high)};
}

// Whether the first six corners are the two halves of a rectangle that, like its picture, is not turned.
bool StartsWithUprightRectangle(Corners corners) {
  if (corners.size() < 6) return false;
  const FlatVertex &a = corners[0], &b = corners[1], &c = corners[2], &d = corners[5];
  const auto sameRow = [](const FlatVertex& p, const FlatVertex& q) { return p.y == q.y && p.v == q.v; };
  const auto sameColumn = [](const FlatVertex& p, const FlatVertex& q) { return p.x == q.x && p.u == q.u; };
  const auto same = [&](const FlatVertex& p, const FlatVertex& q) { return sameRow(p, q) && sameColumn(p, q); };
  return same(a, corners[3]) && same(c, corners[4]) && sameRow(a, b) && sameColumn(b, c) && sameRow(c, d) &&
         sameColumn(d, a);
}

// An upright rectangle or a single triangle of a batch, and what it does to the screen.
struct Piece {
  Piece(const DrawList::Batch& batch, Corners corners) : corners(corners) {
    Vec2 low = PositionOf(corners[0]), high = low;
    for (const FlatVertex& corner : corners) {
      low = glm::min(low, PositionOf(corner));
      high = glm::max(high, PositionOf(corner));
    }
    const PixelArea clip = AreaOf(batch.clip);
    reach = PixelsBetween(low - kSlack, high + kSlack).Within(clip);
    if (corners.size() != 6 || reach.IsEmpty()) return;

    solid = PixelsBetween(low + kSlack, high - kSlack).Within(clip);
    if (batch.image) LayOut(*batch.image, batch.blend);
    const auto isOpaque = [](const FlatVertex& corner) { return corner.color.a == 255; };
    if (batch.blend == BlendMode::Normal && std::ranges::all_of(corners, isOpaque)) hides = solid;
  }

  Corners corners;
  PixelArea reach;  // No pixel outside this changes.
  PixelArea solid;  // These are all painted, and the image is opaque at them.
  PixelArea hides;  // Nothing shows through these.
  bool pixelForPixel = false;

 private:
  void LayOut(const CachedImage& image, BlendMode blend) {
    const Vec2 size(image.width, image.height);
    const Vec2 start = PositionOf(corners[0]), extent = PositionOf(corners[2]) - start;
    const Vec2 firstTexel = UvOf(corners[0]) * size, texels = UvOf(corners[2]) * size - firstTexel;
    if (texels.x == 0 || texels.y == 0 || extent.x == 0 || extent.y == 0) {
      solid = {};
      return;
    }
    // The pixels that sample the image within `area` grown by `margin`. Its edges go on for ever.
    const auto showing = [&](PixelArea area, float margin) {
      if (area.IsEmpty()) return PixelArea();
      const Vec2 from = glm::mix(Vec2(area.first) - margin, -size, glm::equal(area.first, Vec2i(0)));
      const Vec2 to = glm::mix(Vec2(area.end) + margin, 2.0f * size, glm::equal(Vec2(area.end), size));
      const Vec2 a = start + (from - firstTexel) * extent / texels, b = start + (to - firstTexel) * extent / texels;
      return PixelsBetween(glm::min(a, b), glm::max(a, b));
    };
    // Filtering reaches half a pixel of the image to each side.
    solid = solid.Within(showing(image.opaque, -0.5f - kSlack));
    if (blend != BlendMode::Multiply) reach = reach.Within(showing(image.inked, 0.5f + kSlack));

    constexpr float kUnseen = 1e-3f;
    const auto isNear = [](Vec2 a, Vec2 b) { return glm::distance(a, b) < kUnseen; };
    pixelForPixel = isNear(glm::abs(extent), glm::abs(texels)) && isNear(start, glm::round(start)) &&
                    isNear(firstTexel, glm::round(firstTexel));
  }
};

// Goes through a frame from the front to the back.
class Planner {
 public:
  explicit Planner(PixelArea screen) : _screen(screen) {}

  bool IsScreenHidden() const { return _screenHidden; }

  void Add(const DrawList::Batch& batch) {
    _pieces.clear();
    for (Corners rest = batch.vertices; rest.size() >= 3; rest = rest.subspan(_pieces.back().corners.size()))
      _pieces.emplace_back(batch, rest.first(StartsWithUprightRectangle(rest) ? 6 : 3));
    for (auto piece = _pieces.rbegin(); piece != _pieces.rend(); ++piece) Add(batch, *piece);
  }

  FramePlan Finish() {
    for (PaintStep& step : _steps) std::ranges::reverse(step.vertices);
    std::ranges::reverse(_steps);
    return std::move(_steps);
  }

 private:
  void Add(const DrawList::Batch& batch, const Piece& piece) {
    const auto hidesIt = [&](PixelArea cover) { return cover.Holds(piece.reach); };
    if (piece.reach.IsEmpty() || std::ranges::any_of(_covers, hidesIt)) return;
    PaintStep step{
        .image = batch.image, .clip = batch.clip, .blend = batch.blend, .pixelForPixel = piece.pixelForPixel};
    if (piece.reach.Count() < kPixelsWorthACall) return Append(step, piece.corners);

    // A large piece is painted whole into each part that is seen: cutting it would round its colours differently.
    for (const PixelArea& part : PartsInSight(piece.reach)) {
      const bool isPlain = batch.image && batch.image->opaqueIsWhite && piece.solid.Holds(part);
      step.image = isPlain ? nullptr : batch.image;
      step.clip = RectOf(part);
      step.blend = piece.hides.Holds(part) ? std::nullopt : std::optional(batch.blend);
      Append(step, piece.corners);
    }
    if (piece.hides.Count() >= kPixelsWorthACall) _covers.push_back(piece.hides);
    _screenHidden = _screenHidden || piece.hides.Holds(_screen);
  }

  // Rectangles that together hold all of `area` that is not covered. A cover is cut out only where that pays.
  std::vector<PixelArea> PartsInSight(PixelArea area) const {
    std::vector<PixelArea> parts{area}, left;
    for (const PixelArea& cover : _covers) {
      left.clear();
      for (const PixelArea& part : parts) {
        const PixelArea cut = part.Within(cover);
        const PixelArea around[] = {{part.first, {part.end.x, cut.first.y}},
                                    {{part.first.x, cut.end.y}, part.end},
                                    {{part.first.x, cut.first.y}, {cut.first.x, cut.end.y}},
                                    {{cut.end.x, cut.first.y}, {part.end.x, cut.end.y}}};
        const auto isSomething = [](PixelArea each) { return !each.IsEmpty(); };
        if (cut.IsEmpty() || cut.Count() < (std::ranges::count_if(around, isSomething) - 1) * kPixelsWorthACall) {
          left.push_back(part);
        } else {
          std::ranges::copy_if(around, std::back_inserter(left), isSomething);
        }
      }
      parts.swap(left);
    }
    return parts;
  }

  void Append(const PaintStep& manner, Corners corners) {
    const bool continues = !_steps.empty() && _steps.back().image == manner.image &&
                           _steps.back().clip == manner.clip && _steps.back().blend == manner.blend;
    if (!continues) _steps.push_back(manner);
    PaintStep& step = _steps.back();
    step.imageRevision = step.image ? step.image->revision : 0;
    step.pixelForPixel = step.pixelForPixel && manner.pixelForPixel;
    step.vertices.insert(step.vertices.end(), corners.rbegin(), corners.rend());
  }

  PixelArea _screen;
  bool _screenHidden = false;
  std::vector<Piece> _pieces;
  std::vector<PixelArea> _covers;
  FramePlan _steps;  // Backwards, as are their vertices.
};

DrawList::Batch BlackBackground(int width, int height) {
  DrawList::Batch batch{.clip = {0, 0, width, height}};
  const Vec2 corners[] = {{0, 0}, {width, 0}, {width, height}, {0, height}};
  for (const int index : kQuadIndices) batch.vertices.push_back({corners[index].x, corners[index].y, {0, 0, 0, 255}});
  return batch;
}

}  // namespace

bool PaintStep::operator==(const PaintStep& other) const {
  const auto same = [](const FlatVertex& a, const FlatVertex& b) {
    return a.x == b.x && a.y == b.y && a.color == b.color && a.u == b.u && a.v == b.v;
  };
  return image == other.image && imageRevision == other.imageRevision && clip == other.clip && blend == other.blend &&
         std::ranges::equal(vertices, other.vertices, same);
}

FramePlan PlanFrame(const DrawList& list, int width, int height) {
  Planner planner({{0, 0}, {width, height}});
  const std::vector<DrawList::Batch>& batches = list.Batches();
  for (auto batch = batches.rbegin(); batch != batches.rend() && !planner.IsScreenHidden(); ++batch)
    planner.Add(*batch);
  planner.Add(BlackBackground(width, height));
  return planner.Finish();
}

}  // namespace engine
