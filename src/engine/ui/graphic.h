#pragma once

#include "engine/ui/widget.h"

namespace engine {

class Material;

// A widget that shows something in a colour: an image or a text.
class Graphic : public Widget {
 public:
  void Describe(Fields& fields) override;
  void Paint(DrawList& list, const Rect& rect) final;
  bool CatchesTaps() const override { return raycastTarget; }

  // Moves `color` to the target in real time; at once on an inactive object.
  void CrossFadeColor(Color target, float seconds);

  Color color;
  bool grey = false;
  // Whether it stops taps, even when it is transparent. Images do unless told otherwise; texts and icons do not.
  bool raycastTarget = true;
  // Optional, and may be shared: gives its grey amount and, to a picture, its texture offset.
  std::shared_ptr<Material> material;

 protected:
  virtual void PaintContent(DrawList& list, const Rect& rect) = 0;
  void OnDisable() override;
  void OnCloned(const Component& original) override;

  bool _colorGiven = false;  // By the scene.

 private:
  Routine Fade(Color target, float seconds);

  RoutineHandle _fade;
  std::optional<Color> _fadeTarget;
};

}  // namespace engine
