#pragma once

#include "engine/ui/layout.h"

namespace engine {

// The arithmetic of one layout: how much room its items need, and where each goes in the room there is.
class Arrangement {
 public:
  Arrangement(const LayoutRules& rules, std::vector<RectTransform*> items) : _rules(rules), _items(std::move(items)) {}

  Extent Width() const;
  Extent Height(float width) const;
  // A rectangle for each item, measured from the top left with y down.
  std::vector<Rect> Arrange(Vec2 size) const;

 private:
  // A stretch of one axis, margins included.
  struct Span {
    float start = 0;
    float length = 0;
  };
  struct GridShape {
    int columns = 1;
    int rows = 1;
    float cellWidth = 0;
  };

  bool RunsAlong(int axis) const;
  Align AlignAlong(int axis) const;
  float Gaps(int axis, size_t count) const;
  std::vector<Extent> Widths() const;
  std::vector<Extent> Heights(const std::vector<Span>& across) const;
  Extent Combine(int axis, const std::vector<Extent>& extents) const;

  std::vector<Span> Spans(int axis, float room, const std::vector<Extent>& extents, const GridShape& grid) const;
  Span FitInto(const RectTransform& item, int axis, Span room, const Extent& extent) const;
  std::vector<float> ShareOut(int axis, float room, std::vector<Extent> extents) const;
  void Grow(int axis, float room, std::vector<float>& lengths) const;
  std::vector<Span> LineUp(int axis, float room, const std::vector<float>& lengths, Align align) const;

  GridShape ShapeGrid(float room, const std::vector<Extent>& widths) const;
  Extent CellWidth(const std::vector<Extent>& widths) const;
  std::vector<float> RowHeights(const GridShape& grid, const std::vector<Extent>& heights) const;
  int TrackOf(size_t item, int axis, const GridShape& grid) const;

  const LayoutRules& _rules;
  std::vector<RectTransform*> _items;
};

}  // namespace engine
