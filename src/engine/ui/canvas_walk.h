#pragma once

#include "engine/ui/canvas.h"

namespace engine {

// Bottom left, top left, top right, bottom right.
std::array<Vec3, 4> CornersOf(const Rect& rect, const Mat4& toWorld);
// In these two a null camera means that world points are screen points.
Rect BoundsOnScreen(const Rect& rect, const Mat4& toWorld, const Camera* camera);
std::optional<Vec2> ScreenToPlane(Vec2 screen, const Mat4& toWorld, const Camera* camera);

// Goes through what a canvas shows, back to front; drawing, picking and inspecting all do.
class CanvasWalk {
 public:
  // Where an object is and how it looks.
  struct Place {
    Mat4 toWorld{1};
    Rect rect;
    Look look;
    bool exclusive = false;
  };

  virtual ~CanvasWalk() = default;
  void Walk(Canvas& canvas);

 protected:
  virtual void VisitWidget(Widget& widget, const Place& place) = 0;
  virtual void VisitRenderer(Renderer& /*renderer*/, const Place& /*place*/) {}
  virtual void BeginClip(const Place& place) = 0;
  virtual void EndClip() = 0;

  // A walk that draws applies the swell of pressed controls and leaves out what is wholly faded.
  bool _drawing = false;

 private:
  void WalkObject(const Object& object, Place place, const Canvas& top);
};

// Every widget now showing, back to front, with where it is on the screen.
class WidgetMap : private CanvasWalk {
 public:
  struct Entry {
    bool Contains(Vec2 screen) const;
    Rect Bounds() const;

    Widget* widget = nullptr;
    Place place;
    const Camera* camera = nullptr;
    Rect clip;  // The part of the screen that it can show in.
    bool catchesTaps = false;
  };

  WidgetMap();

  const std::vector<Entry>& Entries() const { return _entries; }
  // The topmost widget that stops a tap there; null if there is none.
  const Entry* TopAt(Vec2 screen) const;

 private:
  void VisitWidget(Widget& widget, const Place& place) override;
  void BeginClip(const Place& place) override;
  void EndClip() override;

  std::vector<Entry> _entries;
  std::vector<Rect> _clips;
  const Camera* _camera = nullptr;
};

}  // namespace engine
