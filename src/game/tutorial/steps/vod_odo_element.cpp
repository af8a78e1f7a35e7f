/*
 * Lets the content of a guided step close its scene and, for tap-to-continue steps, holds taps
 * back for a minimum time. Closing goes through the scene controller handed over in Initialize, so
 * that call has to come first. A tap step moves the camera when it is enabled, then starts its
 * wait once both OnStart and OnPostLoading have run, in either order.
 */
#include "game/tutorial/steps/vod_odo_element.h"

#include "engine/ui/widgets.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/general_data_entries_id.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/tutorial/steps/scripted_actions.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/tutorial_support.h"

namespace game {

void VodOdoElement::Describe(Fields& fields) {
  Component::Describe(fields);
  METHODS(fields, OnInteraction);
}

void VodOdoElement::Initialize(Ref<VodOdoSceneController> sceneController) { _sceneController = sceneController; }

void VodOdoElement::OnInteraction() {
  if (!_sceneController)
    return GameLog::LogError("Trying to interact with godbox when it hasn't been initialized yet!");
  _sceneController->RequestVododoClose();
}

// Needs Initialize to have run. The reference points into the scene's model and must not be kept
// beyond it.
const std::any& VodOdoElement::AnyCustomData() const { return _sceneController->VodOdoModel->CustomData; }

void VodOdoElement::ZoooutToRomByType(DepartmentType type) {
  HideLoadingScreen();
  if (const auto hospital = ActiveHospital(); hospital && hospital->gridLogic)
    hospital->gridLogic->FindRoomByTypeAndZoom(type);
}

void VodOdoElement::CloseWhenPossible() {
  // The qualified name bypasses overrides, so a derived OnInteraction that holds taps back cannot
  // hold up this close.
  StartRoutine(tutorial::AfterTransitions([this] { VodOdoElement::OnInteraction(); }));
}

void TapToContinueVodOdoElement::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _zoomOutToWholeHospitalView, _zoomOutToListedDepartments, _zoomOutToOneDepartment,
         _targetDepartmentType, _targetDepartmentTypes, _minShowTime);
  OPTIONAL_FIELDS(fields, _textContainer);
}

void TapToContinueVodOdoElement::OnCreate() {
  // Design data can replace the default of 1.25 seconds; without the entry the field keeps its
  // value.
  if (const auto deadTime = Design().GeneralDataMap.Get(GeneralDataEntriesId::TutorialTapToContinueDeadTime))
    _minShowTime = deadTime->floatvalue;
  SetInteractable(false);
}

void TapToContinueVodOdoElement::OnEnable() {
  UpdateCamera();
  TryStartLogic();
}

void TapToContinueVodOdoElement::OnStart() {
  _started = true;
  TryStartLogic();
}

void TapToContinueVodOdoElement::OnPostLoading() {
  _loaded = true;
  TryStartLogic();
}

void TapToContinueVodOdoElement::OnInteraction() {
  if (_interactable) VodOdoElement::OnInteraction();
}

void TapToContinueVodOdoElement::SetInteractable(bool interactable) {
  ShowPart(_textContainer, interactable);
  _interactable = interactable;
}

// Tried from OnEnable, OnStart and OnPostLoading, and the last of them to arrive starts the wait.
// The two flags stay set, so a step that is enabled again, after OnDisable has stopped its
// routines, waits anew.
void TapToContinueVodOdoElement::TryStartLogic() {
  if (_started && _loaded) StartRoutine(AcceptTapsSoon());
}

Routine TapToContinueVodOdoElement::AcceptTapsSoon() {
  // Taps may still be accepted from an earlier showing, so they are shut off again before the
  // wait.
  SetInteractable(false);
  co_await EndOfFrame();
  co_await WaitSeconds(_minShowTime);
  SetInteractable(true);
}

void TapToContinueVodOdoElement::UpdateCamera() const {
  const auto hospital = tutorial::RequireHospital("Any hospital is not active.");
  if (!hospital) return;
  const auto grid = hospital->gridLogic;
  // The single department wins over the list when both are switched on; if its type is NONE, the
  // list gets its turn.
  if (_zoomOutToOneDepartment && _targetDepartmentType != DepartmentType::NONE) {
    grid->FindRoomByTypeAndZoom(_targetDepartmentType);
  } else if (_zoomOutToListedDepartments) {
    // The camera aims at the average position: rooms at x 0 and 10 give 5. Types that the hospital
    // lacks are left out of sum and count, so they do not pull the centre towards the origin. If
    // none is found, the whole hospital is shown, which also avoids a division by zero.
    Vec3 sum{0};
    float count = 0;
    for (const DepartmentType type : _targetDepartmentTypes) {
      const auto place = grid->GetFirstDepartmentOfType(type, false);
      if (!place) continue;
      sum += place->object->WorldPosition();
      ++count;
    }
    if (count > 0) {
      grid->ZoomOutToTargetRoom(sum / count, false, false);
    } else {
      grid->ZoomToWholeHospital();
    }
  }
  // Independent of the branches above, so with this flag set it follows whichever of them ran.
  if (_zoomOutToWholeHospitalView) grid->ZoomOutInstantly();
}

}  // namespace game
