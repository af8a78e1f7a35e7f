/*
 * Offers the next floor and starts building it. A click opens the prerequisites scene through a
 * routine, with a model that carries the department row, the number already owned and a validator.
 * Accepting is a separate entry that stamps the start time, puts the room into its construction
 * state and has the grid confirm the purchase.
 */
#include "game/hospital_sim/rooms/expansion_floor_room.h"

#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"
#include "game/hospital_view/prerequisites/department_prerequisites_scene_model.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

void ExpansionFloorRoom::ShowFloorPrerequisitesScene() {
  // While native input is inactive the click is dropped whole: no sound, no scene and no analytics
  // entry.
  if (!InputManager::Instance()->NativeInputIsActive) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  StartRoutine(OpenPrerequisitesScene());
  AnalyticsManager::UIElementClicked("STDP_009");
}

Routine ExpansionFloorRoom::OpenPrerequisitesScene() {
  const std::string hospitalId = ActiveHospital()->hospitalId;
  auto model = std::make_shared<HospitalFloorPrerequisitesSceneModel>(this);
  model->CurrentDepartmentConfigData = _roomData;
  // The number already owned picks the instance to check: with two of this type owned, the value
  // is 2.
  model->DepartmentInstanceToCheck = Profile().GetOwnedRoomAmount(_roomData->departmenttype, hospitalId);
  // One validator is made at the first opening and kept. Each opening fills it anew for the
  // current hospital and owned count before the model gets it.
  if (!_prerequisitesValidator) _prerequisitesValidator = std::make_shared<DepartmentPrerequisiteValidationLogic>();
  _prerequisitesValidator->InitPrerequisitesData(_roomData, model->DepartmentInstanceToCheck, hospitalId);
  model->PrerequisiteValidator = _prerequisitesValidator;
  co_await Scenes().AddSceneAsync(model);
}

void ExpansionFloorRoom::OnAcceptBuildingExpansionFloor() {
  const auto hospital = _roomLogic->getSceneController();
  const int gridIndex = _roomLogic->container->gridIndex;
  // Stored as a UTC file time, and set before the room enters its construction state, so that the
  // state does not begin without a start.
  _roomProfileData->ConstructionStartTime = TimeManager::Now().ToFileTimeUtc();
  hospital->SetTargetRoomIndexOnConstruction(gridIndex);
  _roomLogic->SetOnConstructionState();
  // The grid buys whatever the hospital view has chosen.
  hospital->selectionTargetRoom = _roomData->departmenttype;
  hospital->gridLogic->SetRoomAsConfirmedForBuilding(gridIndex);
  hospital->ResetLastSelectedForConstructionRoom();
  AnalyticsManager::UIElementClicked("STDP_010");
}

}  // namespace game
