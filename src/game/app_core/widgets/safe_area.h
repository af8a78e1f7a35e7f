#pragma once

#include "engine/graphics/screen.h"
#include "game/prelude.h"

namespace engine {
class Camera;
}

namespace game {

// Watches for the device being turned from one landscape side to the other.
class OrientationManager : public Component {
 public:
  static Event<ScreenOrientation>& orientationChangedEvent();
  // The last one seen.
  static ScreenOrientation Orientation();
  static void CheckForChange();

 protected:
  void OnCreate() override { KeepAcrossLoads(object); }
  void OnStart() override;
};

struct UISafeAreaHelper {
  static Rect SafeArea() { return Screen::SafeArea(); }
  // Narrows the camera to the safe area's width.
  static void AdjustViewport(Camera& camera);
};

// Keeps the camera on its object inside the safe area.
class ApplySafeAreaToCamera : public Component {
 protected:
  void OnCreate() override { Apply(); }
  void OnStart() override { Apply(); }

 private:
  void Apply();
};

// Anchors the chosen edges of its rectangle to the safe area.
class SafeAreaRect : public Component {
 public:
  void Describe(Fields& fields) override;
  void ApplySafeArea();

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override { ApplySafeArea(); }

 private:
  bool _adjustLeftMargin = false;
  bool _adjustRightMargin = false;
  bool _adjustTopMargin = false;
  bool _adjustBottomMargin = false;
};

// Rescales its object on screens at least twice as wide as high.
class ContainerSafeAreaUpdater : public Component {
 public:
  static float GetSizeFactor();
  static float GetSize(float size) { return size / GetSizeFactor(); }

 protected:
  void OnEnable() override;

 private:
  std::optional<float> _initialSize;
};

// Gives the camera on its object another aspect ratio on screens wider than 16:9.
class AutoAspectRatioUpdater : public Component {
 public:
  void Describe(Fields& fields) override;
  static Vec2i GetAspectRatio(int width, int height);
  void Set169();
  // Back to the screen's own.
  void SetOri();

  float newAspectRatio = 1;

 protected:
  void OnCreate() override;
};

}  // namespace game
