/*
 * Displays store offers whose single item is a department, either to build one or to unlock its
 * type. Both displays parse the item's name into an OfferedDepartment during OnInitialize and keep
 * it; the later calls read that copy and do nothing, or report "not sold out", when there is none.
 * The build display also creates a prerequisite validator, which sets its lock and is later handed
 * to the prerequisites scene.
 */
#include "game/store/offers/department_info_displays.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"
#include "game/hospital_view/prerequisites/department_prerequisites_scene_model.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/offers/offer_parts.h"
#include "game/store/offers/offer_states.h"
#include "game/store/scene/store_room_information.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// Without a department there is no sound and no click report either, so a click is only reported
// when the scene opens.
void ShowRoomInformation(const std::optional<OfferedDepartment>& department, const std::string& elementId) {
  if (!department) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  ReportClick(elementId);
  const auto model = std::make_shared<StoreRoomInformationSceneModel>();
  model->departmentType = department->type;
  Scenes().AddSceneAsync(model);
}

}  // namespace

// A bundle with several items, or with an item that can't be resolved, quietly gives none; only a
// single item with an unfitting name is logged. The row may still be null in a result, so callers
// have to test it separately.
std::optional<OfferedDepartment> OfferedDepartment::Of(const StoreOffer& offer) {
  const auto bundle = store::BundleOf(offer);
  const auto item = bundle && bundle->Items.size() == 1 ? bundle->Items.front().Item() : nullptr;
  if (!item) return std::nullopt;
  OfferedDepartment department;
  // The parser fills in the three fields, so the row can be looked up by type only after this
  // succeeds.
  if (!Parser::MatchesDepartmentInfo(item->Name(), department.hospitalId, department.type, department.instanceNumber)) {
    GameLog::LogErrorFormat("Non matching department name for bundle {0}", bundle->Name());
    return std::nullopt;
  }
  department.row = Design().RoomsTypeDataMap.Get(department.type);
  return department;
}

void StoreOfferDepartmentInfoDisplay::Describe(Fields& fields) {
  StoreOfferInfoDisplay::Describe(fields);
  OPTIONAL_FIELDS(fields, _ownedAmount, _departmentLogicTypeDisplay);
  fields.Optional("_prerequisitesLockDisplay", PrerequisitesLockDisplay);
  fields.Optional("_roomCapLockDisplay", RoomCapLockDisplay);
}

// Leaves the validator null when the department or its row is missing, which ShowPrerequisites
// relies on.
void StoreOfferDepartmentInfoDisplay::OnInitialize() {
  _department = OfferedDepartment::Of(*_offer);
  if (!_department || !_department->row) return;
  const auto& [hospitalId, type, instanceNumber, row] = *_department;
  _prerequisitesValidator = std::make_shared<DepartmentPrerequisiteValidationLogic>();
  _prerequisitesValidator->InitPrerequisitesData(row, instanceNumber, hospitalId);
  // The cap is the number of entries in reputationlimits: with 3 entries, a third owned room locks
  // the offer and a second does not. The cap is tested first, and once it is reached the
  // prerequisites lock is left untouched, so the two locks are not both set here.
  if (Profile().GetOwnedRoomAmount(type, hospitalId) >= std::ssize(row->reputationlimits)) {
    if (RoomCapLockDisplay) RoomCapLockDisplay->ToggleLock(true);
  } else if (PrerequisitesLockDisplay) {
    PrerequisitesLockDisplay->ToggleLock(!_prerequisitesValidator->AreAllPrerequisitesDone());
  }
}

void StoreOfferDepartmentInfoDisplay::SetStaticValues() {
  if (!_department || !_department->row) return;
  if (_ownedAmount) _ownedAmount->Initialize(_department->type, _department->hospitalId);
  if (_departmentLogicTypeDisplay) _departmentLogicTypeDisplay->Initialize(_department->row->departmentlogictype);
}

void StoreOfferDepartmentInfoDisplay::ShowInfo() { ShowRoomInformation(_department, "STDP_006"); }

void StoreOfferDepartmentInfoDisplay::ShowPrerequisites() {
  // A validator exists only if OnInitialize found both the department and its row, so this test
  // also covers the uses of _department below.
  if (!_prerequisitesValidator || _prerequisitesValidator->AreAllPrerequisitesDone()) return;
  ReportClick("STDP_007");
  const auto model = std::make_shared<DepartmentPrerequisitesSceneModel>();
  model->CurrentDepartmentConfigData = _department->row;
  // The scene shares this display's validator instead of preparing its own, so both judge the same
  // room, instance and hospital.
  model->PrerequisiteValidator = _prerequisitesValidator;
  model->DepartmentInstanceToCheck = _department->instanceNumber;
  Scenes().AddSceneAsync(model);
}

void StoreOfferDepartmentUnlockInfoDisplay::Describe(Fields& fields) {
  StoreOfferSoldOutInfoDisplay::Describe(fields);
  FIELDS(fields, OnPurchaseSuccess);
  OPTIONAL_FIELDS(fields, _departmentLogicTypeDisplay);
}

void StoreOfferDepartmentUnlockInfoDisplay::OnInitialize() {
  _department = OfferedDepartment::Of(*_offer);
  // A missing row is only logged. The department is kept, since ShowInfo and CheckIfSoldOut need
  // just its type; only the logic type display goes without a value.
  if (_department && !_department->row)
    GameLog::LogErrorFormat("Non matching department logic type fo room {0}", _department->type);
}

void StoreOfferDepartmentUnlockInfoDisplay::SetStaticValues() {
  if (!_departmentLogicTypeDisplay || !_department || !_department->row) return;
  _departmentLogicTypeDisplay->Initialize(_department->row->departmentlogictype);
}

void StoreOfferDepartmentUnlockInfoDisplay::ShowInfo() {
  ShowRoomInformation(_department, _offer->IsEventStoreOffer ? "STEV_003" : "STDP_006");
}

bool StoreOfferDepartmentUnlockInfoDisplay::CheckIfSoldOut() {
  // Sold out as soon as the profile no longer has the type locked, however that came about. An
  // offer without a department passes false.
  return SetSoldOut(_department && !Profile().IsDepartmentLocked(_department->type));
}

}  // namespace game
