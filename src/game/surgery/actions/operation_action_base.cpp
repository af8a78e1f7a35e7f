/*
 * Gives the surgery actions their shared link to the stage, their check of the tool in hand and
 * their painting on textures. The controller or stage hands itself over first, since the tool
 * check and the progress display go through the registered stage. Painting turns a texture
 * coordinate into a pixel, lets TextureDraw change the pixels and then applies the texture.
 */
#include "game/surgery/actions/operation_action_base.h"

#include "game/app_core/util/device_utility.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/painting/painted_surface.h"
#include "game/surgery/painting/texture_draw.h"

namespace game {

void OperationActionBase::awakeActions(Ref<OperationActionController> controller) {
  _opActionController = controller;
  // One skipped stamp between two painted ones halves the number of texture uploads on low-quality
  // devices.
  if (DeviceUtility::useLQ()) _framesToNotPaint = 1;
}

void OperationActionBase::registerStage(Ref<OperationStage> stage) {
  _operationstage = stage;
  _woundHelperLogic = stage->getWoundHelper();
}

void OperationActionBase::changeWoundReadyRatio(float value) {
  // The value may exceed 1 when a step overshoots its goal, so the display is capped at full.
  _operationstage->getHudLogic()->changeWoundRatio(std::min(value, 1.0f), _lastFingerPos);
}

bool OperationActionBase::CheckTool(OperationToolEntries needed) {
  const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
  if (tool == needed) {
    // The three cases: the needed tool reports a correct action, another tool reports a mistake at
    // the last finger position, and an empty hand reports nothing.
    _woundHelperLogic->touchCorrectAction();
  } else if (tool != OperationToolEntries::MAX) {
    _operationstage->operationMistake(_lastFingerPos);
  }
  return tool == needed;
}

void OperationActionBase::paintTextureWithBrushColors(Texture& texture, Vec2 uv, std::span<const Color> texPixels,
                                                      std::span<const Color> brushPixels,
                                                      std::span<const Color> drawTexturePixels, int brushWidth,
                                                      int texWidth, std::span<float> paintAlphas) {
  const Vec2 pixel = uv * texture.Size();
  // Comparing before counting keeps a resting finger from using up the skipped frames. The
  // comparison is with the last painted position, as a skipped stamp does not store its own.
  if (IsZero(pixel - _lastTexturePos)) return;
  // With one frame to skip, the first new position raises the count from 0 to 1 and returns; the
  // next one paints and sets it back to 0.
  if (_framesFromLastPaint < _framesToNotPaint) {
    ++_framesFromLastPaint;
    return;
  }
  _lastTexturePos = pixel;
  TextureDraw::drawTextureInPosWithBrushColors(texture, TruncateToInt(pixel.x), TruncateToInt(pixel.y), texPixels,
                                               brushPixels, drawTexturePixels, brushWidth, texWidth, paintAlphas);
  texture.Apply();
  _framesFromLastPaint = 0;
}

void OperationActionBase::paintTextureWithBrushColors(PaintedSurface& surface, Vec2 uv, const ImagePixels& brush,
                                                      const ImagePixels& target) {
  // The target picture is read alongside the surface's pixels, so both need the same pixel count;
  // a missing texture or an empty brush also makes this a no-op.
  if (!surface.texture || brush.pixels.empty() || target.pixels.size() != surface.pixels.size()) return;
  paintTextureWithBrushColors(*surface.texture, uv, surface.pixels, brush.pixels, target.pixels, brush.width,
                              surface.width, surface.paintAlphas);
}

void OperationActionBase::paintTextureColors(Texture& texture, Vec2 uv, std::span<Color> texPixels,
                                             std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                             bool rotateX, bool rotateY) {
  // Unlike the brush stamps, this one neither drops repeats nor skips frames.
  const Vec2 pixel = uv * texture.Size();
  TextureDraw::drawTextureInPosColors(texture, TruncateToInt(pixel.x), TruncateToInt(pixel.y), texPixels,
                                      overTexturePixels, texWidth, overTexWidth, rotateX, rotateY);
  texture.Apply();
}

void OperationAreaHelper::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, areaSize);
}

}  // namespace game
