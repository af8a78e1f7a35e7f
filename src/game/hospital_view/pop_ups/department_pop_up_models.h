/*
 * Holds the data that openers hand to the department pop-ups. Each struct passes the index of its
 * scene to PopUpModel when built, and the opener then fills in the fields. A controller gets the
 * model through the base type and casts it back, so model and scene have to match. Saved record,
 * config row and live room object are separate fields, and must describe the same department.
 */
#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_sim/departments/department_state.h"

namespace game {

class CashLimiterRoom;
class DepartmentContainerLogic;
class DepartmentObjectLogic;
class HospitalMainViewController;
struct ProfileDepartmentData;

// A department's information; the opener picks RoomInfo or RoomInfoRegenerator.
struct DepartmentInfoPopUpModel : PopUpModel {
  DepartmentInfoPopUpModel() : PopUpModel(PopUpSceneIndex::RoomInfo) {}

  // The information pop-up reads this, the row and the room object without null checks, so all
  // three must be set before it opens.
  std::shared_ptr<ProfileDepartmentData> CurrentDepartmentData;
  RowPtr<DepartmentDataEntry> CurrentDepartmentConfigData;
  Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
  Ref<HospitalMainViewController> HospitalController;
  // Decides whether the information pop-up shows its upgrade button, in scenes that have a second
  // button.
  bool CalledFromPlayerTab = false;
};

// A ward's beds and the offer to discharge its patients.
struct DepartmentBedsPopUpModel : PopUpModel {
  DepartmentBedsPopUpModel() : PopUpModel(PopUpSceneIndex::RoomBeds) {}

  Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
  RowPtr<DepartmentDataEntry> CurrentDepartmentConfigData;
  Ref<CashLimiterRoom> CurrentDepartmentLimiterLogic;
  bool CalledFromPlayerTab = false;
};

// Why a room is blocked.
struct DepartmentDiagnosticPopUpModel : PopUpModel {
  DepartmentDiagnosticPopUpModel() : PopUpModel(PopUpSceneIndex::DiagnosticWindow) {}

  std::shared_ptr<ProfileDepartmentData> CurrentDepartmentData;
  RowPtr<DepartmentDataEntry> CurrentDepartmentConfigData;
  Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
  Ref<HospitalMainViewController> sceneController;
};

// What a department's next level brings and costs.
struct UpgradeConfirmationPopUpModel : PopUpModel {
  UpgradeConfirmationPopUpModel() : PopUpModel(PopUpSceneIndex::UpgradeConfirmationPopUp) {}

  Ref<DepartmentObjectLogic> CurrentDepartmentObjectLogic;
  std::shared_ptr<ProfileDepartmentData> CurrentDepartmentData;
  RowPtr<DepartmentDataEntry> CurrentDepartmentConfigData;
  Ref<DepartmentContainerLogic> CurrentDepartmentContainer;
  Ref<HospitalMainViewController> SceneController;
};

// The offer to finish a construction or an upgrade now.
struct RushConfirmationPopUpModel : PopUpModel {
  RushConfirmationPopUpModel() : PopUpModel(PopUpSceneIndex::RushConfirmationPopUp) {}

  // An hourly rate, to be read with the currency below, and not the final price.
  int ValueForRushingPerHour = 0;
  CurrencyTypes ValueForRushingType{};
  float ProcessTotalTime = 0;
  // The game:: prefix is needed here and below, because a member named like its type hides that
  // type inside the struct.
  Ref<game::DepartmentObjectLogic> DepartmentObjectLogic;
  game::DepartmentState DepartmentState = game::DepartmentState::Max;
  game::DepartmentType DepartmentType = game::DepartmentType::MAX;
  TimeSpan ProcessRemainingTime;
  Action OnDoRushAction;
  // The -1 here and in DepartmentLevel, like Max in the states, marks a value not yet filled in; 0
  // could be a real index.
  int DepartmentIndex = -1;
  game::DepartmentState State = game::DepartmentState::Max;
  int DepartmentLevel = -1;
  Ref<HospitalMainViewController> sceneController;
};

}  // namespace game
