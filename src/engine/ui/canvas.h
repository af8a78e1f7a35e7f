#pragma once

#include "engine/graphics/renderer.h"
#include "engine/ui/widget.h"

namespace engine {

// Overlay and Camera canvases cover the screen, in screen points; a Camera one shows only while its camera is on.
// A World canvas has the size and place of its object and is seen through cameras.
NAMED_ENUM(RenderMode, Overlay, Camera, World);

// Draws the widgets below it and offers them to taps; disabled, it does neither, but they keep running. Canvases are
// ordered by `sortingOrder`, then by the order in which their scenes were loaded.
class Canvas : public Renderer {
 public:
  void Describe(Fields& fields) override;

  // The outermost canvas around this one, or itself.
  Ref<Canvas> RootCanvas() const;
  // The camera that shows a world canvas; null for a screen canvas.
  Ref<Camera> ViewCamera() const;

  void Draw(DrawList& list) override;
  bool IsScreenSpace() const override;
  bool IsContainer() const override { return true; }
  bool IsDrawnElsewhere() const override;

  RenderMode renderMode = RenderMode::Overlay;
  Ref<Camera> worldCamera;
  // A canvas inside another is drawn in its place there, unless this gives it an order of its own.
  bool overrideSorting = false;
  // Off, taps pass through everything on it.
  bool takesTaps = true;
  // For what lies over the whole game: it takes taps even while the event system is off, and the game sees no
  // touches or keys while it shows. Set before it is enabled.
  bool exclusive = false;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Canvas* OuterCanvas() const;

  bool _capturing = false;
};

// Fades, greys or locks an object and everything below it.
class CanvasGroup : public Widget {
 public:
  void Describe(Fields& fields) override;
  void AdjustLook(Look& look) const override;

  float alpha = 1;
  // Off, controls below do not react, but still stop taps.
  bool interactable = true;
  // Off, taps pass through.
  bool blocksRaycasts = true;
  bool greyed = false;
};

}  // namespace engine
