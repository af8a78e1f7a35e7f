#pragma once

#include "engine/ui/widget.h"

namespace engine {

// Stack lays the children over one another; Pages puts them side by side, each as large as the parent.
NAMED_ENUM(LayoutDirection, Stack, Row, Column, Grid, Pages);

// How a rectangle arranges those of its children that are switched on and not anchored, in sibling order.
struct LayoutRules {
  LayoutDirection direction = LayoutDirection::Stack;
  Vec2 gap{0};
  Insets padding;
  Align align = Align::Auto;   // Horizontally.
  Align valign = Align::Auto;  // Vertically.
  // A grid has this many columns; or this many rows, filled column by column; or as many columns as fit.
  int columns = 0;
  int rows = 0;
  Vec2 cell{0};  // Zero: by the children, or by the room there is.
};

// Makes an object a row, a column or a grid; without one it is a stack. Its size follows its content unless the scene
// or its parent says otherwise. Call Invalidate() after changing a rule.
class Layout : public Widget, public LayoutRules {
 public:
  void Describe(Fields& fields) override;
};

}  // namespace engine
