#pragma once

#include "engine/base/fields.h"
#include "engine/graphics/bitmap.h"

namespace engine {

// Anything that an image, a sprite or a material can show. Loading one reads its size only; pixels are made when it is
// first drawn, at the size it has on screen.
class Picture {
 public:
  Picture(const Picture&) = delete;
  Picture& operator=(const Picture&) = delete;
  virtual ~Picture() = default;

  // The picture of that name, or none. The same name gives the same picture. A name is one of:
  //   "shared/close"              content/art/shared/close.svg or .png, or <symbol id="close"> of
  //   content/art/shared.svg "people/nurse?hair=#402010" the same, with every var(--hair, default) in the SVG replaced
  //   "emoji:💎"                  a colour emoji; the prefix may be left out
  static std::shared_ptr<Picture> Find(std::string_view name);
  // As Find, but a missing picture is logged as an error.
  static std::shared_ptr<Picture> Load(std::string_view name);
  // An SVG, PNG or JPEG file of the game's own, anywhere on disk; none if it is missing or no picture.
  static std::shared_ptr<Picture> FromFile(const std::filesystem::path& file);
  // The contents of a PNG or JPEG file, as downloaded; none if they are neither. An SVG of a few bytes can take minutes
  // to draw, so none is accepted from outside.
  static std::shared_ptr<Picture> FromBytes(std::string_view bytes);
  // The text of an SVG of the game's own; none if it is no drawing.
  static std::shared_ptr<Picture> FromSvg(std::string_view text);

  // The natural size, in points.
  Vec2 Size() const { return _size; }
  int Width() const { return static_cast<int>(_size.x + 0.5f); }
  int Height() const { return static_cast<int>(_size.y + 0.5f); }

  // Whether Rasterize honours the size it is asked for; other pictures have the pixels they have.
  virtual bool IsScalable() const = 0;
  virtual Bitmap Rasterize(int width, int height) const = 0;

  // No two pictures share an id; the revision rises whenever the pixels change.
  std::uint64_t Id() const { return _id; }
  std::uint32_t Revision() const { return _revision; }

  std::string name;
  // The left, bottom, right and top edges that keep their size when the picture is sliced, in points. An SVG gives
  // them as data-slice="12" or data-slice="left bottom right top".
  Vec4 border{0};

 protected:
  explicit Picture(Vec2 size);

  std::uint32_t _revision = 0;

 private:
  Vec2 _size;
  std::uint64_t _id;
};

using PicturePtr = std::shared_ptr<Picture>;
ENGINE_DECLARE_CODEC(PicturePtr);

// A picture whose pixels are read and painted by code. Row 0 is the bottom one.
class Texture final : public Picture {
 public:
  // A transparent texture.
  Texture(int width, int height);
  explicit Texture(Bitmap bitmap);

  // A private copy of any picture, at its natural size and under its name.
  static std::shared_ptr<Texture> CopyOf(const Picture& picture);

  // Reading outside the texture gives the nearest edge; writing outside it does nothing.
  Color GetPixel(int x, int y) const;
  void SetPixel(int x, int y, Color color);
  // All pixels, row after row from the bottom.
  std::vector<Color> GetPixels() const;
  void SetPixels(std::span<const Color> colors);
  // The raw pixels, top row first, for code that fills whole frames.
  std::span<Pixel> Raw() { return _bitmap.pixels; }
  // Shows what was painted since the last call.
  void Apply() { ++_revision; }

  bool IsScalable() const override { return false; }
  Bitmap Rasterize(int, int) const override { return _bitmap; }

 private:
  Bitmap _bitmap;
};

using TexturePtr = std::shared_ptr<Texture>;

}  // namespace engine
