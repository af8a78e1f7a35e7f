/*
 * Drains a fluid while the suction tool is held on it. checkHit feeds pressInMesh, which advances
 * _currentCompletition, derives height, opacity and the reported ratio from it, and ends the
 * action at 1. Touch and mesh meet in _depressionPoint: a hit sets it, and the next late update
 * bends the surface around it and clears it.
 */
#include "game/surgery/actions/operation_suction.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"

namespace game {

void OperationSuction::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, myMeshFilter, endFluidPos, suctionRelativeSpeed, _toolVfx, downDepressionVelocity,
         upDepressionVelocity, depressionDepth, depressionRadious, extraColliders, showAgainTime);
  OPTIONAL_FIELDS(fields, helper);
}

void OperationSuction::awakeActions(Ref<OperationActionController> controller) {
  OperationActionBase::awakeActions(controller);
  EnableExtraColliders(false);
  if (helper) helper->SetActive(false);
}

void OperationSuction::EnableExtraColliders(bool enable) {
  for (const auto& collider : extraColliders) collider->SetEnabled(enable);
}

void OperationSuction::internalStart() {
  _operationstage->ShowSelectToolGlow(OperationToolEntries::SUCTION);
  EnableExtraColliders(true);
  _myMesh = myMeshFilter->GetMesh();
  _startMeshVertices = _myMesh->vertices;
  _verticesDepression.assign(_startMeshVertices.size(), 0);
  _startFluidPos = myMeshFilter->object->WorldPosition();
}

void OperationSuction::checkHit(Vec2, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  if (!CheckTool(OperationToolEntries::SUCTION)) return;
  // Touching another mesh with the tool hides the hint too, though only the fluid's own mesh is
  // drained.
  if (helper) helper->SetActive(false);
  _showHelperTimer = showAgainTime;
  if (meshFilter == myMeshFilter) pressInMesh(myMeshFilter->object->WorldToLocal(hit.point), hit);
}

void OperationSuction::pressInMesh(Vec3 point, const RaycastHit& hit) {
  _depressionPoint = point;
  // At the default speed of 0.2 this takes five seconds of contact. The cap at 1 keeps the fluid
  // from sinking past endFluidPos.
  _currentCompletition = std::min(_currentCompletition + suctionRelativeSpeed * Time().delta, 1.0f);
  myMeshFilter->object->SetWorldPosition(Lerp(_startFluidPos, endFluidPos, _currentCompletition));
  // A camera that looks straight down cannot see the surface sink, so it thins out as well.
  if (const auto renderer = myMeshFilter->GetComponent<MeshRenderer>()) renderer->color.a = 1 - _currentCompletition;
  VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point, nullptr, false, true, true);
  changeWoundReadyRatio(_currentCompletition);
  if (_currentCompletition < 1) return;
  _woundHelperLogic->deactiveHelper();
  _opActionController->endOpAction();
}

void OperationSuction::internalLateUpdate(float dt) {
  _showHelperTimer -= dt;
  // The timer starts at zero, so the hint shows at once, and again showAgainTime seconds after the
  // last touch.
  if (_showHelperTimer <= 0 && helper) helper->SetActive(true);
  updateDepression(dt);
}

float OperationSuction::getWantedDepression(Vec3 restPosition) const {
  const float distance = _depressionPoint ? glm::distance(restPosition, *_depressionPoint) : kInfinity;
  // Twice depressionDepth at the centre, depressionDepth at half the radius and zero at the edge,
  // where the slope is flat too, so the dip has no rim. Without a touch the distance is infinite
  // and the result zero.
  return distance > depressionRadious ? 0
                                      : (std::sin((distance / depressionRadious + 0.5f) * kPi) + 1) * depressionDepth;
}

void OperationSuction::updateDepression(float dt) {
  const Vec3 down = DirectionOf(endFluidPos - _startFluidPos);
  for (size_t i = 0; i < _startMeshVertices.size(); ++i) {
    float& depth = _verticesDepression[i];
    const float wanted = getWantedDepression(_startMeshVertices[i]);
    depth = MoveTowards(depth, wanted, (wanted > depth ? downDepressionVelocity : upDepressionVelocity) * dt);
    _myMesh->vertices[i] = _startMeshVertices[i] + down * depth;
  }
  // Unless a hit sets it again, the next update lets the dip rise.
  _depressionPoint.reset();
}

void OperationSuction::onRelease() { VFXManager::Instance()->StopVFX(_toolVfx); }

}  // namespace game
