#pragma once

#include "engine/graphics/physics.h"
#include "engine/graphics/picture.h"
#include "game/surgery/surgery_types.h"

namespace engine {
class MeshFilter;
}

namespace game {

class OperationActionController;
class OperationStage;
class WoundHelpersLogic;
struct ImagePixels;
struct PaintedSurface;

// Base of every tool action and wound: one thing to do with the tools. Finger positions are screen points.
class OperationActionBase : public Component {
 public:
  // All of a block's actions are awakened, then all late-awakened, before the first one starts.
  virtual void awakeActions(Ref<OperationActionController> controller);
  virtual void lateAwakeActions(Ref<OperationActionController> /*controller*/) {}
  virtual void internalStart() {}
  virtual void internalLateUpdate(float /*dt*/) {}
  virtual void onPress(Vec2 fingerPos) { _lastFingerPos = fingerPos; }
  virtual void onPressing(Vec2 fingerPos) { _lastFingerPos = fingerPos; }
  virtual void onRelease() {}
  // The gesture was cut short. Whatever it held is let go, and it counts as neither right nor wrong.
  virtual void onTouchDropped() { onRelease(); }
  // Loose pieces that a narrower window no longer shows come back into view.
  virtual void onScreenResized() {}
  // Follows onPressing when the finger is over a mesh.
  virtual void checkHit(Vec2 /*fingerPos*/, Ref<MeshFilter> /*meshFilter*/, const RaycastHit& /*hit*/) {}
  virtual void EndRoutine() {}
  virtual SpecialMessages getMistakeMessage() { return SpecialMessages::None; }
  virtual SpecialMessages getWrongToolMessage() { return SpecialMessages::None; }
  virtual SpecialMessages getCorrectToolMessage(OperationToolEntries /*buttonType*/) { return SpecialMessages::None; }

  void registerStage(Ref<OperationStage> stage);
  // Shows how far the present step has come, beside the finger.
  void changeWoundReadyRatio(float value);

  // None for a wound that its stage drives.
  Ref<OperationActionController> _opActionController;
  Ref<OperationStage> _operationstage;
  Ref<WoundHelpersLogic> _woundHelperLogic;

 protected:
  // Whether the tool in hand is this one, which also hides the guide. Another tool is a mistake; none is not.
  bool CheckTool(OperationToolEntries needed);

  // A brush stamp at a texture coordinate. Repeats are dropped, and every second one on a slow device.
  void paintTextureWithBrushColors(Texture& texture, Vec2 uv, std::span<const Color> texPixels,
                                   std::span<const Color> brushPixels, std::span<const Color> drawTexturePixels,
                                   int brushWidth, int texWidth, std::span<float> paintAlphas);
  void paintTextureWithBrushColors(PaintedSurface& surface, Vec2 uv, const ImagePixels& brush,
                                   const ImagePixels& target);
  // An overlay stamp at a texture coordinate.
  void paintTextureColors(Texture& texture, Vec2 uv, std::span<Color> texPixels,
                          std::span<const Color> overTexturePixels, int texWidth, int overTexWidth, bool rotateX,
                          bool rotateY);

  Vec2 _lastFingerPos{0};

 private:
  Vec2 _lastTexturePos{0};
  int _framesFromLastPaint = 0;
  int _framesToNotPaint = 0;
};

// Marks a sphere around its object.
class OperationAreaHelper : public Component {
 public:
  void Describe(Fields& fields) override;

  float areaSize = 0.1f;
};

}  // namespace game
