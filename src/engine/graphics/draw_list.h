#pragma once

#include "engine/base/geometry.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/text.h"

namespace engine {

class ImageCache;
struct CachedImage;

NAMED_ENUM(BlendMode, Normal, Additive, Multiply);

// Which part of a picture or box is drawn, as a bar or a clock face fills.
struct Fill {
  // Linear ones are named after the side they start from; radial ones start at the top.
  NAMED_MEMBER_ENUM(Method, Left, Right, Bottom, Top, Clockwise, Anticlockwise);

  Method method = Method::Left;
  float amount = 1;
};

// A rounded rectangle. Lengths are in local units; a radius of half the shorter side or more makes a pill or a disc.
struct BoxStyle {
  Color color{1, 1, 1, 1};
  std::optional<Color> gradientTo;  // the colour at the bottom, or at the right
  bool horizontalGradient = false;
  Vec4 radius{0};         // top left, top right, bottom right, bottom left
  float borderWidth = 0;  // inside the rectangle
  Color borderColor{1, 1, 1, 1};
  Color shadowColor{0, 0, 0, 0};
  Vec2 shadowOffset{0, -3};
  float shadowBlur = 8;  // 0 gives a hard copy of the shape, such as a button's lip
  Fill fill;
};

// How a picture is laid into a rectangle.
struct PictureStyle {
  Color color{1, 1, 1, 1};
  bool sliced = false;          // keeps the picture's border at its natural size
  bool preserveAspect = false;  // the largest centred fit
  bool flipX = false;
  bool flipY = false;
  float cornerRadius = 0;
  Fill fill;
  // The picture repeats `uvScale` times across the rectangle, shifted by `uvOffset`.
  Vec2 uvOffset{0};
  Vec2 uvScale{1};
  BlendMode blend = BlendMode::Normal;
};

// A corner of a triangle, in local space. UV (0, 0) is the bottom left of the picture; beyond 0..1 it repeats.
struct Vertex {
  Vec3 position{0};
  Vec2 uv{0};
  Color color{1, 1, 1, 1};
};

// The two triangles of four corners in order.
inline constexpr std::array kQuadIndices{0, 1, 2, 0, 2, 3};

// Collects one frame as batches of flat triangles, back to front. Things are given in local space (y up) and pass
// through the current transform and view.
class DrawList {
 public:
  // A corner as the window's renderer takes it: pixels and UV from the top left.
  struct FlatVertex {
    float x, y;
    Pixel color;
    float u, v;
  };
  struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const PixelRect&) const = default;
  };
  // Triangles, three corners each, that share an image (or have none), a clip and a blend mode.
  struct Batch {
    std::shared_ptr<CachedImage> image;
    PixelRect clip;
    BlendMode blend = BlendMode::Normal;
    std::vector<FlatVertex> vertices;
  };

  // The viewer's directions in the world.
  struct ViewAxes {
    Vec3 right, up, forward;
  };

  // A list for a target of that many pixels, which shows the whole screen.
  DrawList(ImageCache& images, int pixelWidth, int pixelHeight);

  // Starts a pass that shows clip space in a rectangle of the screen. Resets transform, clip, tint and grey.
  void SetView(const Mat4& worldToClip, Rect viewport);
  // Starts a pass in which world x and y are screen points.
  void SetScreenView();
  ViewAxes Axes() const;
  // Covers the pass's viewport.
  void Clear(Color color);

  void SetTransform(const Mat4& localToWorld);
  // Until the matching PopClip, draws only inside the upright screen bounds of this local rectangle.
  void PushClip(Rect rect);
  void PopClip();
  // Whether any of this local rectangle lies within the clip.
  bool IsVisible(Rect rect) const;

  void DrawBox(Rect rect, const BoxStyle& style);
  void DrawPicture(const Picture& picture, Rect rect, const PictureStyle& style = {});
  // Draws a text aligned across `rect` as its style says and down it by `verticalAlign` (0 top, 0.5 middle, 1 bottom),
  // wrapped at the rectangle's width if `wrap` is set. What does not fit sticks out.
  void DrawText(std::string_view text, const TextStyle& style, Rect rect, bool wrap, float verticalAlign = 0.5f);
  // Draws indexed triangles, plain if there is no picture.
  void DrawTriangles(std::span<const Vertex> vertices, std::span<const int> indices, const Picture* picture,
                     BlendMode blend = BlendMode::Normal);

  const std::vector<Batch>& Batches() const { return _batches; }

  // Multiplies everything drawn, as a canvas group's alpha does.
  Color tint{1, 1, 1, 1};
  // Draws everything in shades of grey.
  bool grey = false;

 private:
  struct Shape;

  std::optional<Vec2> ToPixels(Vec3 local) const;
  Vec2 PixelsPerUnit(Rect rect) const;
  std::optional<PixelRect> PixelBounds(Rect rect) const;
  Pixel Shade(Color color) const;
  Batch& BatchFor(const std::shared_ptr<CachedImage>& image, BlendMode blend);
  void DrawMask(Rect rect, const BoxStyle& style, float stroke, float blur, Color from, Color to);
  void DrawShape(const Shape& shape);
  void AddPolygon(Batch& batch, std::span<const Vertex> corners, bool snap);

  ImageCache& _images;
  Vec2 _pixelSize;
  Mat4 _worldToClip{1};
  Mat4 _worldToPixels{1};
  Mat4 _localToPixels{1};
  std::vector<PixelRect> _clips;
  std::vector<Batch> _batches;
};

}  // namespace engine
