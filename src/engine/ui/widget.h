#pragma once

#include "engine/ui/rect_transform.h"

namespace engine {

class DrawList;

// What a widget passes on to its object and everything below it.
struct Look {
  float alpha = 1;
  bool grey = false;
  bool takesTaps = true;
  float swell = 1;  // A scale about the centre that is only drawn: layout and taps ignore it.
};

// Base of the components that live on a canvas. It takes part while it is enabled.
class Widget : public Component {
 public:
  // The object's rectangle, which is added if there is none.
  Ref<RectTransform> GetRect() const;
  // Has the layout done again before it is next needed.
  void Invalidate() const;

  virtual Extent MeasureWidth() { return {}; }
  virtual Extent MeasureHeight(float /*width*/) { return {}; }
  virtual void AdjustLook(Look& /*look*/) const {}
  // Draws into the object's rectangle, beneath its children.
  virtual void Paint(DrawList& /*list*/, const Rect& /*rect*/) {}
  // Whether a tap on the rectangle stops here.
  virtual bool CatchesTaps() const { return false; }

 protected:
  // A subclass that overrides these calls them too.
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
