/*
 * Answers requests for an image by key, size and revision, and calls the maker when no stored
 * image will do. Get notes the request as a Version, then returns that size's image, another size
 * in its place, or a fresh one whose pixels are scanned for the areas that frame planning uses.
 * The frame counter and the time spent this frame tie the steps together: they decide when a size
 * has settled, when making must wait and what is idle. EndFrame must follow the requests of a
 * frame, as it frees images, advances the counter and resets the time.
 */
#include "engine/graphics/image_cache.h"

namespace engine {
namespace {

constexpr int kFramesToSettle = 4;
constexpr int kFramesKept = 600;
constexpr int kFramesKeptOfSpareSizes = 60;
// Once a frame has spent this long rasterising, whatever has a stand-in waits for a later frame.
constexpr auto kFrameBudget = std::chrono::milliseconds(5);

// Answers the row's longest run of opaque pixels, and grows `inked` to hold all that are not transparent.
PixelArea ScanRow(const Bitmap& bitmap, int y, PixelArea& inked) {
  const Pixel* row = &bitmap.At(0, y);
  int first = 0, end = bitmap.width;
  while (first < end && row[first].a == 0) ++first;
  while (first < end && row[end - 1].a == 0) --end;
  if (first == end) return {};
  inked = inked.IsEmpty() ? PixelArea{{first, y}, {end, y + 1}}
                          : PixelArea{glm::min(inked.first, Vec2i(first, y)), glm::max(inked.end, Vec2i(end, y + 1))};
  PixelArea longest;
  // Each inner loop stops at a pixel that is not opaque, and the outer step skips it. Alphas 255,
  // 255, 128, 255 give runs of 2 and 1, so the first is kept.
  for (int x = first; x < end; ++x) {
    const int start = x;
    while (x < end && row[x].a == 255) ++x;
    if (x - start > longest.Count()) longest = {{start, y}, {x, y + 1}};
  }
  return longest;
}

// The largest rectangle that lies within the runs of the rows that it spans.
PixelArea LargestRectangleOf(std::span<const PixelArea> runs) {
  PixelArea largest;
  for (size_t top = 0; top < runs.size(); ++top) {
    PixelArea area = runs[top];
    // Stops once even the present width over all remaining rows could not beat the best. Runs 10,
    // 4 and 4 wide, all from x = 0, give 10, 8, then 12; the second row could reach only 4 * 2 = 8
    // and is passed over.
    for (size_t row = top; row < runs.size() && area.Size().x * std::ssize(runs.subspan(top)) > largest.Count();
         ++row) {
      area.first.x = std::max(area.first.x, runs[row].first.x);
      area.end = {std::min(area.end.x, runs[row].end.x), row + 1};
      if (area.Count() > largest.Count()) largest = area;
    }
  }
  return largest;
}

// True for an empty area, so callers must also check that what they paint lies inside it.
bool IsWhiteIn(const Bitmap& bitmap, PixelArea area) {
  for (int y = area.first.y; y < area.end.y; ++y) {
    for (int x = area.first.x; x < area.end.x; ++x) {
      if (bitmap.At(x, y) != Pixel{255, 255, 255, 255}) return false;
    }
  }
  return true;
}

// The scans must come before the bitmap is moved into `pending`. `inked` is reset because a new
// revision reuses the same image object.
void SetPixels(CachedImage& image, Bitmap bitmap) {
  image.width = bitmap.width;
  image.height = bitmap.height;
  image.inked = {};
  std::vector<PixelArea> runs;
  for (int y = 0; y < bitmap.height; ++y) runs.push_back(ScanRow(bitmap, y, image.inked));
  image.opaque = LargestRectangleOf(runs);
  image.opaqueIsWhite = IsWhiteIn(bitmap, image.opaque);
  image.pending = std::move(bitmap);
}

}  // namespace

std::shared_ptr<CachedImage> ImageCache::Get(std::uint64_t key, std::uint32_t revision, int width, int height,
                                             const Maker& make) {
  width = std::clamp(width, 1, kLargestSide);
  height = std::clamp(height, 1, kLargestSide);
  std::vector<Version>& versions = _sources[key];
  auto wanted =
      std::ranges::find_if(versions, [&](const Version& v) { return v.width == width && v.height == height; });
  if (wanted == versions.end()) {
    wanted = versions.insert(versions.end(), {.width = width, .height = height, .firstAsked = _frame});
  }
  wanted->lastUsed = _frame;

  if (!wanted->image) {
    if (Version* standIn = FindStandIn(versions, *wanted)) {
      standIn->lastUsed = _frame;
      return standIn->image;
    }
  }
  if (!wanted->image || wanted->image->revision != revision) {
    const auto start = std::chrono::steady_clock::now();
    Bitmap bitmap = make(width, height);
    if (!wanted->image) wanted->image = std::make_shared<CachedImage>();
    wanted->image->revision = revision;
    SetPixels(*wanted->image, std::move(bitmap));
    if (upload && wanted->image->width > 0) upload(*wanted->image);
    _spentThisFrame += std::chrono::steady_clock::now() - start;
  }
  // An empty result stays stored, so the maker is not called again for it until the revision
  // changes.
  return wanted->image->width > 0 ? wanted->image : nullptr;
}

ImageCache::Version* ImageCache::FindStandIn(std::vector<Version>& versions, const Version& wanted) const {
  const bool overBudget = _spentThisFrame > kFrameBudget;
  // A size first asked for in frame 10 settles in frame 14, if every frame between asks for it
  // too; EndFrame forgets an imageless size that was not.
  const bool settled = _frame - wanted.firstAsked >= kFramesToSettle;
  if (_alwaysExact || (settled && !overBudget)) return nullptr;

  Version* best = nullptr;
  // Within budget, a 100 wide image may not serve 150 (1.5 * 1.5 = 2.25), but a 150 wide one may
  // serve 100 (1.5). Over budget any size will do.
  float leastStretch = overBudget ? std::numeric_limits<float>::max() : 2.0f;
  for (Version& version : versions) {
    if (!version.image || version.image->width == 0) continue;
    const float ratio = std::max(static_cast<float>(wanted.width) / static_cast<float>(version.width),
                                 static_cast<float>(wanted.height) / static_cast<float>(version.height));
    // Enlarging blurs sooner than shrinking does.
    const float stretch = ratio > 1 ? ratio * ratio : 1 / ratio;
    if (stretch < leastStretch) {
      leastStretch = stretch;
      best = &version;
    }
  }
  return best;
}

// What was drawn last stays first. An image too large for the room that is left does not push out the small ones.
void ImageCache::DropIdleImagesBeyondRoom() {
  std::vector<Version*> idle;
  for (auto& [key, versions] : _sources) {
    for (Version& version : versions) {
      if (version.image && version.lastUsed < _frame) idle.push_back(&version);
    }
  }
  std::ranges::sort(idle, std::greater(), &Version::lastUsed);
  std::size_t room = kMostIdleBytes;
  for (Version* version : idle) {
    const std::size_t bytes = sizeof(Pixel) * version->image->width * version->image->height;
    if (bytes > room) {
      // Leaves a Version without an image, which EndFrame then erases because it was not used this
      // frame.
      version->image.reset();
    } else {
      room -= bytes;
    }
  }
}

void ImageCache::EndFrame() {
  // Only a frame that made images can have added to the memory.
  if (_spentThisFrame.count() > 0) DropIdleImagesBeyondRoom();
  for (auto source = _sources.begin(); source != _sources.end();) {
    std::vector<Version>& versions = source->second;
    // No vector here is empty: Get adds a version to each one it creates, and the loop erases
    // those it empties.
    const std::int64_t newest = std::ranges::max(versions, {}, &Version::lastUsed).lastUsed;
    std::erase_if(versions, [&](const Version& version) {
      if (!version.image) return version.lastUsed < _frame;
      return _frame - version.lastUsed > (version.lastUsed == newest ? kFramesKept : kFramesKeptOfSpareSizes);
    });
    source = versions.empty() ? _sources.erase(source) : std::next(source);
  }
  ++_frame;
  _spentThisFrame = {};
}

}  // namespace engine
