#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/graphics/pixel_area.h"

namespace engine {

// Pixels on their way to the window's renderer, which moves them into a texture of its own.
struct CachedImage {
  int width = 0;
  int height = 0;
  std::uint32_t revision = 0;
  PixelArea inked;   // Outside this it is transparent.
  PixelArea opaque;  // A large rectangle within which it is opaque.
  bool opaqueIsWhite = false;
  Bitmap pending;  // Empty once uploaded.
  std::shared_ptr<void> texture;
};

// Keeps what pictures, texts and shapes were rasterised to. While something grows or shrinks, a nearby size stands in
// for it; once it holds still it is drawn afresh at its exact size.
class ImageCache {
 public:
  using Maker = std::function<Bitmap(int width, int height)>;

  static constexpr int kLargestSide = 4096;

  // The room for images that the current frame does not show.
  static constexpr std::size_t kMostIdleBytes = 16 << 20;

  // With `alwaysExact` no size ever stands in for another, as a single screenshot needs.
  explicit ImageCache(bool alwaysExact = false) : _alwaysExact(alwaysExact) {}

  // The image of `key` at or near that size. A new `revision` makes it again. None if the maker gives no pixels.
  std::shared_ptr<CachedImage> Get(std::uint64_t key, std::uint32_t revision, int width, int height, const Maker& make);

  // Ends a frame, and forgets what has not been drawn for a while, or has no room.
  void EndFrame();
  void Clear() { _sources.clear(); }
  // How long this frame has spent making images.
  std::chrono::steady_clock::duration RasterizingTime() const { return _spentThisFrame; }

  // Given each image as soon as it is made.
  std::function<void(CachedImage&)> upload;

 private:
  struct Version {
    int width = 0;
    int height = 0;
    std::int64_t firstAsked = 0;
    std::int64_t lastUsed = 0;
    std::shared_ptr<CachedImage> image;  // none while the size has only been asked for
  };

  Version* FindStandIn(std::vector<Version>& versions, const Version& wanted) const;
  void DropIdleImagesBeyondRoom();

  bool _alwaysExact;
  std::int64_t _frame = 0;
  std::chrono::steady_clock::duration _spentThisFrame{};
  std::unordered_map<std::uint64_t, std::vector<Version>> _sources;
};

// Mixes values into one cache key.
template <class... Values>
std::uint64_t HashOf(const Values&... values) {
  std::uint64_t hash = 0xcbf29ce484222325;
  auto mix = [&hash](std::uint64_t value) {
    hash = (hash ^ value) * 0x9e3779b97f4a7c15;
    hash ^= hash >> 29;
  };
  (mix(std::hash<Values>{}(values)), ...);
  return hash;
}

}  // namespace engine
