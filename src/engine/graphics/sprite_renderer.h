#pragma once

#include "engine/graphics/bounds.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/material.h"
#include "engine/graphics/renderer.h"

namespace engine {

// Draws a picture in the x-y plane of its object. A negative scale mirrors it.
class SpriteRenderer : public Renderer {
 public:
  void Describe(Fields& fields) override;
  void Draw(DrawList& list) override;

  Rect LocalRect() const;
  Bounds WorldBounds() const;

  PicturePtr sprite;
  Color color{1, 1, 1, 1};
  // In local units. A zero follows from the picture's proportions; two follow from `pixelsPerUnit`.
  Vec2 size{0};
  float pixelsPerUnit = 100;
  Vec2 pivot{0.5f};
  bool flipX = false;
  bool flipY = false;
  bool grey = false;
  Vec2 tile{1};  // how often the picture repeats across the size
  BlendMode blend = BlendMode::Normal;
};

// Draws a rounded, shaded rectangle in the x-y plane of its object: skies, walls and floors that need no picture.
class ShapeRenderer : public Renderer {
 public:
  void Describe(Fields& fields) override;
  void Draw(DrawList& list) override;

  Vec2 size{1};
  Vec2 pivot{0.5f};
  Color color{1, 1, 1, 1};
  std::optional<Color> gradientTo;  // the colour at the bottom
  float radius = 0;
};

// Makes the renderers below it take one place in the camera's order. Among themselves they go by sorting order, then
// as they stand in the tree.
class SortingGroup : public Renderer {
 public:
  void Draw(DrawList& list) override;
  bool IsContainer() const override { return true; }
};

}  // namespace engine
