#pragma once

namespace engine {

// One pixel, with straight (not premultiplied) alpha.
struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;

  bool operator==(const Pixel&) const = default;
};

// A colour part from 0 to 1 as a byte; anything beyond, or no number, is clamped.
inline std::uint8_t ToByte(float share) {
  return share > 0 ? static_cast<std::uint8_t>(std::min(share, 1.0f) * 255 + 0.5f) : 0;
}

// A block of pixels, top row first.
struct Bitmap {
  Bitmap() = default;
  Bitmap(int width, int height, Pixel fill = {})
      : width(width), height(height), pixels(static_cast<std::size_t>(width) * height, fill) {}

  bool IsEmpty() const { return pixels.empty(); }
  Pixel& At(int x, int y) { return pixels[static_cast<std::size_t>(y) * width + x]; }
  const Pixel& At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }

  int width = 0;
  int height = 0;
  std::vector<Pixel> pixels;
};

}  // namespace engine
