/*
 * Turns names, files and bytes into pictures and gives code access to the pixels of textures.
 * Names are resolved through an asset table that calls ReadFromArt, which picks between emoji, SVG
 * drawings and PNG files. Drawings and emoji keep their source and rasterise it at whatever size
 * is asked, whereas a texture owns a bitmap and hands out that. Failure to find or decode is a
 * null pointer, which Load also logs.
 */
#include "engine/graphics/picture.h"

#include <atomic>

#include "engine/base/content.h"
#include "engine/graphics/asset_table.h"
#include "engine/graphics/rasterizer.h"
#include "engine/graphics/svg_art.h"

namespace engine {
namespace {

class VectorPicture final : public Picture {
 public:
  // The base reads the size before the drawing is moved from; the border must then come from the
  // member, as the parameter has been emptied.
  explicit VectorPicture(SvgDrawing drawing) : Picture(drawing.size), _drawing(std::move(drawing)) {
    border = _drawing.border;
  }
  bool IsScalable() const override { return true; }
  Bitmap Rasterize(int width, int height) const override {
    // Each side is capped separately, so the bitmap can be smaller than asked for.
    const Vec2i pixels = glm::min(Vec2i(width, height), _drawing.mostPixels);
    return rasterizer::DrawSvg(_drawing.document, pixels.x, pixels.y);
  }

 private:
  SvgDrawing _drawing;
};

class EmojiPicture final : public Picture {
 public:
  explicit EmojiPicture(std::string_view emoji) : Picture(Vec2(kSide)), _emoji(RichText::Parse(emoji, false)) {}

  bool IsScalable() const override { return true; }
  Bitmap Rasterize(int width, int height) const override {
    const TextStyle style{.font = "Noto Color Emoji", .size = kSide, .bold = false};
    // The text's measured box is stretched over the requested pixels, so kSide sets the natural
    // size and the proportions of the layout but not the resolution.
    return rasterizer::DrawText(_emoji, style, 0, 0, width, height);
  }

 private:
  static constexpr float kSide = 64;

  RichText _emoji;
};

PicturePtr FromDrawing(std::optional<SvgDrawing> drawing) {
  return drawing ? std::make_shared<VectorPicture>(*std::move(drawing)) : nullptr;
}

PicturePtr ReadFromArt(std::string_view name) {
  constexpr std::string_view kEmoji = "emoji:";
  // A first byte with the high bit set begins a non-ASCII character in UTF-8, so such a name is
  // taken as an emoji and never looked up as art. Emoji that begin with an ASCII character, such
  // as keycap digits, need the prefix.
  if (!name.empty() && (name.front() & 0x80)) return std::make_shared<EmojiPicture>(name);
  if (name.starts_with(kEmoji)) {
    return name == kEmoji ? nullptr : std::make_shared<EmojiPicture>(name.substr(kEmoji.size()));
  }
  // A drawing wins over a PNG of the same name.
  if (PicturePtr drawing = FromDrawing(Slot<SvgArt>().Find(name))) return drawing;
  const std::optional<std::string> bytes = Slot<Content>().Read(fmt::format("art/{}.png", name));
  return bytes ? Picture::FromBytes(*bytes) : nullptr;
}

// Shows nothing.
PicturePtr MakeStandIn() { return std::make_shared<Texture>(1, 1); }

Color ToColor(Pixel pixel) { return {pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, pixel.a / 255.0f}; }

Pixel ToPixel(Color color) { return {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)}; }

std::uint64_t NextId() {
  // Atomic, so that pictures made on different threads still get distinct ids. The first id is 1.
  static std::atomic<std::uint64_t> last;
  return ++last;
}

}  // namespace

Picture::Picture(Vec2 size) : _size(size), _id(NextId()) {}

PicturePtr Picture::Find(std::string_view name) { return AssetTable<Picture>::Find(name, ReadFromArt); }

PicturePtr Picture::Load(std::string_view name) {
  PicturePtr picture = Find(name);
  if (!picture) LogError(fmt::format("There is no picture \"{}\"", name));
  return picture;
}

PicturePtr Picture::FromFile(const std::filesystem::path& file) {
  std::ostringstream bytes;
  // A file that cannot be opened leaves this empty, and the decoders below are then given no
  // bytes.
  bytes << std::ifstream(file, std::ios::binary).rdbuf();
  PicturePtr picture = file.extension() == ".svg" ? FromSvg(bytes.str()) : FromBytes(bytes.str());
  if (picture) picture->name = file.stem().string();
  return picture;
}

PicturePtr Picture::FromBytes(std::string_view bytes) {
  Bitmap bitmap = rasterizer::DecodeImage(bytes);
  return bitmap.IsEmpty() ? nullptr : std::make_shared<Texture>(std::move(bitmap));
}

PicturePtr Picture::FromSvg(std::string_view text) { return FromDrawing(Slot<SvgArt>().FromText(text)); }

Texture::Texture(int width, int height) : Texture(Bitmap(std::max(width, 1), std::max(height, 1))) {}

// The base is initialised first and so reads the dimensions before the bitmap is moved. An empty
// bitmap becomes a single pixel, because GetPixel's clamping needs at least one column and one
// row.
Texture::Texture(Bitmap bitmap)
    : Picture(glm::max(Vec2(bitmap.width, bitmap.height), Vec2(1))),
      _bitmap(bitmap.IsEmpty() ? Bitmap(1, 1) : std::move(bitmap)) {
  // It may have been made in the rasteriser's buffer, which is as large as the screen.
  _bitmap.pixels.shrink_to_fit();
}

TexturePtr Texture::CopyOf(const Picture& picture) {
  auto copy = std::make_shared<Texture>(picture.Rasterize(picture.Width(), picture.Height()));
  copy->name = picture.name;
  copy->border = picture.border;
  return copy;
}

Color Texture::GetPixel(int x, int y) const {
  // The bitmap stores its top row first, so y is flipped: in a texture 4 high, y 0 reads row 3.
  return ToColor(
      _bitmap.At(std::clamp(x, 0, _bitmap.width - 1), _bitmap.height - 1 - std::clamp(y, 0, _bitmap.height - 1)));
}

// The revision stays as it is until Apply is called, so many pixels can be painted as one change.
void Texture::SetPixel(int x, int y, Color color) {
  if (x >= 0 && y >= 0 && x < _bitmap.width && y < _bitmap.height)
    _bitmap.At(x, _bitmap.height - 1 - y) = ToPixel(color);
}

std::vector<Color> Texture::GetPixels() const {
  std::vector<Color> colors;
  colors.reserve(_bitmap.pixels.size());
  for (int row = _bitmap.height - 1; row >= 0; --row) {
    for (int x = 0; x < _bitmap.width; ++x) colors.push_back(ToColor(_bitmap.At(x, row)));
  }
  return colors;
}

void Texture::SetPixels(std::span<const Color> colors) {
  // Surplus colours are ignored, and too few leave the remaining pixels untouched. In a texture 4
  // wide, colour 6 goes to x 2, y 1.
  const int count = static_cast<int>(std::min(colors.size(), _bitmap.pixels.size()));
  for (int i = 0; i < count; ++i) SetPixel(i % _bitmap.width, i / _bitmap.width, colors[i]);
}

void Codec<PicturePtr>::Read(const Json& json, PicturePtr& value, FieldContext& context) {
  value = AssetTable<Picture>::Read(json, "picture", context, MakeStandIn);
}

Json Codec<PicturePtr>::Write(const PicturePtr& value, FieldContext&) { return AssetTable<Picture>::Write(value); }

}  // namespace engine
