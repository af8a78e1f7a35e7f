#pragma once

#include "engine/base/geometry.h"
#include "engine/scene/object.h"

namespace engine {

class Camera;
class DrawList;

// A component that draws. It shows while it is enabled and its object is active and visible.
//
// Cameras and screen-space renderers share one order: a camera's `depth` against a renderer's `sortingOrder`, lowest
// first; among equals the scene loaded later, then the object later in its tree, is on top. Each camera draws the
// world-space renderers on its layers by `sortingOrder`, then from far to near.
class Renderer : public Component {
 public:
  void Describe(Fields& fields) override;

  // Adds this to the frame. The view is set; the renderer sets its own transform.
  virtual void Draw(DrawList& list) = 0;

  // A screen-space renderer needs no camera: its world x and y are screen points.
  virtual bool IsScreenSpace() const { return false; }
  // A container (a canvas) calls Draw on the plain renderers below it, in its own order; cameras leave those alone.
  // Containers below it are still listed on their own, unless they are drawn elsewhere.
  virtual bool IsContainer() const { return false; }
  // Whether something else draws this, or nothing should now: it is then left out of the draw order.
  virtual bool IsDrawnElsewhere() const { return false; }
  // The world point whose distance orders this among renderers of the same sorting order.
  virtual Vec3 SortPoint() const;

  int sortingOrder = 0;
};

// One step of a frame: a renderer seen by a camera, a screen-space renderer (no camera), or the start of a camera's
// pass (no renderer).
struct DrawStep {
  Renderer* renderer = nullptr;
  Camera* camera = nullptr;
};

// What the frame shows, back to front. Picking walks the containers' steps backwards. Rasterises nothing.
std::vector<DrawStep> DrawOrder(bool containersOnly = false);

// Draws the whole frame into the list.
void DrawFrame(DrawList& list);

}  // namespace engine
