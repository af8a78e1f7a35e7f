/*
 * Shows a sample of a room's staff and its patients as figures. Init must come first, as it sets
 * the limit on figures and creates the loader. The first staff member to arrive starts one
 * asynchronous load, which puts figures on randomly drawn anchors, and they stay until the staff
 * count falls to zero. OnUpdate moves the animated ones while the scene camera is on. Patients
 * need no loading: each place just switches between its occupied and empty look.
 */
#include "game/hospital_view/rooms/department_population_logic.h"

#include "engine/base/random.h"
#include "engine/graphics/sprite_renderer.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"

namespace game {
namespace {

// Turns seconds into animation frames: a step of 0.04 seconds advances the timer by 1.2 frames.
constexpr float kFramesPerSecond = 30;

}  // namespace

void StaffPopulationConfig::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, StaffRenderer, StaffAnimTextures, isAnimated, isPingPongAnimation, waitTimeRange);
}

// Showing also resets the animation state. MaxAnimIndex is worked out here from the frame list, so
// this must run before UpdateAnimation can tell where a run ends.
void StaffPopulationConfig::ToggleStaff(bool showStaff, Ref<Object> staffAnchor) {
  if (!showStaff) return Destroy(object);
  object->SetParent(staffAnchor);
  object->position = Vec3(0);
  object->rotation = kNoRotation;
  object->scale = Vec3(1);
  AnimDirection = 1;
  AnimationTimer = TimeUntilNextAnimCycle = 0;
  MaxAnimIndex = static_cast<int>(StaffAnimTextures.size()) - 1;
}

void PatientPopulationConfig::TogglePatient(bool showPatient) const {
  ShowPart(PatientObj, showPatient);
  ShowPart(NoPatientObj, !showPatient);
}

void DepartmentPopulationLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _staffAnchorList, _patientCharactersList, _maxAmountOfStaffPopulation);
}

void DepartmentPopulationLogic::Init(Ref<HospitalMainViewController> hospitalViewController) {
  _sceneController = hospitalViewController;
  ToggleAllPatients(false);
  // The design data, if it has the entry, overrides the value set on the component.
  if (const auto most = Design().GeneralDataMap.Get(GeneralDataEntriesId::DepartmentAnimatedStaffMaxAmount)) {
    _maxAmountOfStaffPopulation = most->intvalue;
  }
  // Each figure uses up one anchor, so the limit may not exceed their number, or LoadNewStaff
  // would draw from an empty list. A limit of 5 with 3 anchors becomes 3.
  _maxAmountOfStaffPopulation = std::min(_maxAmountOfStaffPopulation, static_cast<int>(_staffAnchorList.size()));
  _staffLoader = object->GetOrAddComponent<AssetLoaderAsyncOperation>();
}

void DepartmentPopulationLogic::ShowAllCurrentStaff(int currentStaffAmount,
                                                    RowPtr<DepartmentDataEntry> departmentEntry) {
  if (currentStaffAmount > 0) OnStaffAdded(currentStaffAmount, departmentEntry);
}

// The load runs on the shared runner, since a room may be switched off while it is set up.
void DepartmentPopulationLogic::OnStaffAdded(int /*currentStaffAmount*/, RowPtr<DepartmentDataEntry> departmentEntry) {
  // The staff count is ignored, because one load fills the room up to its limit. The checks on
  // _staff and _loading keep later arrivals from adding a second set.
  if (_staffLoader && HasStaffConfigured() && _staff.empty() && !_loading.IsRunning()) {
    _loading = CoroutineUtils::Start(LoadNewStaff(departmentEntry));
  }
}

Routine DepartmentPopulationLogic::LoadNewStaff(RowPtr<DepartmentDataEntry> departmentEntry) {
  std::vector<size_t> freeAnchors(_staffAnchorList.size());
  std::iota(freeAnchors.begin(), freeAnchors.end(), 0);
  const std::vector<std::string>& assets = departmentEntry->staffpopulationassetname;
  for (int count = 0; count < _maxAmountOfStaffPopulation; ++count) {
    // Drawing without replacement keeps two figures off the same anchor. The index also picks the
    // asset: with anchors 0, 1 and 2, drawing 1 loads assets[1] and leaves 0 and 2 for the next
    // round.
    const auto drawn = freeAnchors.begin() + Slot<Random>().Range(0, static_cast<int>(freeAnchors.size()));
    const size_t anchor = *drawn;
    freeAnchors.erase(drawn);

    std::shared_ptr<Template> asset;
    // An anchor beyond the end of the asset list has nothing to load. It ends in the error below
    // and its round yields no figure.
    if (anchor < assets.size()) {
      _staffLoader->Init(assets[anchor], departmentEntry->staffpopulationassetbundlename, true, AssetType::Template);
      // The loader can disappear during the wait. The condition then ends the wait, and the next
      // line stops the routine before the loader is used.
      co_await WaitUntil([this] { return !_staffLoader || _staffLoader->IsDone; });
      if (!_staffLoader) co_return;
      asset = _staffLoader->LoadedObject.As<Template>();
    }
    const auto figure = asset ? Instantiate<StaffPopulationConfig>(*asset, object) : nullptr;
    if (!figure) {
      GameLog::LogErrorFormat("[DepartmentPopulationLogic] The staff to load for department {0} is null",
                              departmentEntry->departmenttype);
      continue;
    }
    figure->ToggleStaff(true, _staffAnchorList[anchor]);
    _staff.push_back(figure);
  }
}

void DepartmentPopulationLogic::OnStaffRemoved(int currentStaffAmount) {
  // Figures do not stand for particular staff members, so they stay until the last one has left.
  if (currentStaffAmount != 0) return;
  // Stopping the load first ensures that no figure joins after the list is cleared. The emptied
  // list in turn lets OnStaffAdded load again.
  _loading.Stop();
  for (const auto& figure : std::exchange(_staff, {})) figure->ToggleStaff(false);
}

void DepartmentPopulationLogic::OnUpdate() {
  if (!_sceneController || !_sceneController->IsSceneCameraEnabled()) return;
  for (const auto& figure : _staff) {
    if (figure->isAnimated) UpdateAnimation(*figure);
  }
}

void DepartmentPopulationLogic::UpdateAnimation(StaffPopulationConfig& staff) {
  const int frames = static_cast<int>(staff.StaffAnimTextures.size());
  if (frames == 0) return;
  if (staff.TimeUntilNextAnimCycle > 0) {
    staff.TimeUntilNextAnimCycle -= Time().delta;
    return;
  }

  const float step = Time().delta * static_cast<float>(staff.AnimDirection) * kFramesPerSecond;
  // The remainder keeps the timer below the frame count. Going backwards it can dip just under
  // zero, which the cast still turns into index 0.
  staff.AnimationTimer = std::fmod(staff.AnimationTimer + step, static_cast<float>(frames));
  const int index = static_cast<int>(staff.AnimationTimer);
  // With 4 frames MaxAnimIndex is 3, so a forward run ends once the timer reaches 3.0 and a
  // backward run once it drops below 1.0. Either end starts a random pause, and a ping-pong figure
  // also turns round.
  if (staff.AnimDirection > 0 ? index >= staff.MaxAnimIndex : index == 0) {
    if (staff.isPingPongAnimation) staff.AnimDirection = -staff.AnimDirection;
    staff.TimeUntilNextAnimCycle = Slot<Random>().Range(staff.waitTimeRange.x, staff.waitTimeRange.y);
  }
  if (index >= 1 && index < frames) staff.StaffRenderer->sprite = staff.StaffAnimTextures[index];
}

// An arrival passes the new count less one and a departure the new count itself, so both hit the
// same place: the third patient fills place 2, and going back to two patients empties place 2.
// Patients beyond the configured places are not drawn.
void DepartmentPopulationLogic::TogglePlace(int place, bool occupied) {
  if (place >= 0 && place < std::ssize(_patientCharactersList)) _patientCharactersList[place].TogglePatient(occupied);
}

void DepartmentPopulationLogic::ShowAllCurrentPatients(int currentPatientAmount) {
  // Replays the arrivals one by one. Places above the amount are left as they are, so they need to
  // be cleared beforehand, as Init does.
  for (int patients = 1; patients <= currentPatientAmount; ++patients) OnPatientAdded(patients);
}

void DepartmentPopulationLogic::ToggleAllPatients(bool enable) {
  for (const PatientPopulationConfig& place : _patientCharactersList) place.TogglePatient(enable);
}

}  // namespace game
