/*
 * Claims department slots for one hospital floor, hangs the season's decorations on it and plays a
 * timed effect when its construction is completed.
 */
#include "game/hospital_sim/grid/hospital_floor.h"

#include "engine/animation/animator.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_view/decorations/seasonal_decorations_manager.h"

namespace game {
namespace {

constexpr float kCompletedEffectSeconds = 1.5f;

}  // namespace

void HospitalFloor::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("_deparments", Departments);
  OPTIONAL_FIELDS(fields, _floorAnimator, _anchorForSeasonalDecorations);
}

void HospitalFloor::Init() {
  for (const auto& slot : Departments) slot->hospitalFloorContainer = this;
  const auto decorations = SeasonalDecorationsManager::Instance();
  // The flag is set only once decorations go up, so an Init outside a season leaves a later Init
  // free to decorate.
  if (_isDecorated || !_anchorForSeasonalDecorations || !decorations || !decorations->IsAnySeasonDecorationActive())
    return;
  _isDecorated = true;
  decorations->checkForHospitalTileDecorations(_anchorForSeasonalDecorations);
}

void HospitalFloor::PlayCompletedConstructionFloorVFX() {
  if (!_floorAnimator) return;
  // Switched on before the trigger is set; the delayed call switches it off again after 1.5
  // seconds.
  _floorAnimator->SetActive(true);
  _floorAnimator->SetTrigger("FloorCompleted");
  CallLater(kCompletedEffectSeconds, [this] { _floorAnimator->SetActive(false); });
}

}  // namespace game
