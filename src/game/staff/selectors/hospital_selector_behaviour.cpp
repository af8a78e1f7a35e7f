#include "game/staff/selectors/hospital_selector_behaviour.h"

#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {

void HospitalSelectorBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _logosToggleGroup, _logoPrefab, _logoGridContainer);
}

void HospitalSelectorBehaviour::Init(Event<const std::string&> onHospitalSelected, const std::string& defaultHospitalId,
                                     const std::vector<std::string>& excluded) {
  _onHospitalSelected = onHospitalSelected;
  const std::string selectedId = defaultHospitalId.empty() ? HospitalHelper::GetDefaultHospitalId() : defaultHospitalId;
  // The old toggles stay in the group until the end of the frame.
  for (const auto& [id, logo] : _hospitalLogoInstances) logo->ToggleComponent->SetIsOnWithoutNotify(false);
  _logoGridContainer->DestroyChildren();
  _hospitalLogoInstances.Clear();

  _building = true;
  for (const auto& hospital : HospitalHelper::GetAllHospitals(false)) {
    const std::string& id = hospital->hospitalid;
    if (HospitalHelper::IsHospitalLocked(id) || Holds(excluded, id)) continue;
    const auto logo = Instantiate<HospitalLogoSlotController>(_logoPrefab, _logoGridContainer);
    logo->object->name = id;
    logo->Init(HospitalHelper::GetLogoId(id), id == selectedId, _logosToggleGroup,
               {this, &HospitalSelectorBehaviour::OnSelectionChanged}, id);
    _hospitalLogoInstances.Set(id, logo);
  }
  _building = false;
}

Ref<Toggle> HospitalSelectorBehaviour::GetActiveToggle() const { return Extensions::GetActive(_logosToggleGroup); }

std::string HospitalSelectorBehaviour::GetSelectedHospitalId() const {
  for (const auto& [id, logo] : _hospitalLogoInstances) {
    if (logo->ToggleComponent->IsOn()) return id;
  }
  GameLog::LogWarning("No default active toggle in hospital selector? Check its settings in editor.");
  return ActiveHospitalId();
}

void HospitalSelectorBehaviour::OnSelectionChanged() {
  if (_building) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  if (_onHospitalSelected) _onHospitalSelected(GetSelectedHospitalId());
}

void HospitalSelectorBehaviour::SelectHospital(const std::string& hospitalId) {
  const auto logo = _hospitalLogoInstances.Get(hospitalId);
  if (!logo)
    return GameLog::LogErrorFormat("Could not select hospital logo with id {0} as it couldn't be found.", hospitalId);
  // A toggle that goes on reports by itself.
  if (logo->ToggleComponent->IsOn()) return OnSelectionChanged();
  logo->ToggleComponent->SetIsOn(true);
}

void HospitalSelectorBehaviour::EnableOnly(const std::vector<std::string>& hospitalIds) {
  if (hospitalIds.empty()) return;
  for (const auto& [id, logo] : _hospitalLogoInstances) logo->SetEnabled(Holds(hospitalIds, id));
}

void HospitalSelectorBehaviour::HighlightOnly(bool highlight, const std::vector<std::string>& hospitalIds) {
  for (const std::string& id : hospitalIds) {
    if (const auto logo = _hospitalLogoInstances.Get(id)) logo->ToggleHighlight(highlight);
  }
}

void HospitalSelectorForStaffBehaviour::Describe(Fields& fields) {
  HospitalSelectorBehaviour::Describe(fields);
  METHODS(fields, OnHireButtonPressed);
}

void HospitalSelectorForStaffBehaviour::Init(const std::string& staffConfigurationId, Action onFinish,
                                             Action onSelectionChange, const std::string& defaultHospitalId) {
  Init(StaffHelper::GetStaffData(staffConfigurationId), onFinish, onSelectionChange, defaultHospitalId);
}

void HospitalSelectorForStaffBehaviour::Init(RowPtr<StaffDataEntry> staffDataEntry, Action onFinish,
                                             Action onSelectionChange, const std::string& defaultHospitalId) {
  _staffDataEntry = std::move(staffDataEntry);
  _onFinish = onFinish;
  _onSelectionChange = onSelectionChange;
  HospitalSelectorBehaviour::Init({this, &HospitalSelectorForStaffBehaviour::HireStaffInHospital}, defaultHospitalId);
}

void HospitalSelectorForStaffBehaviour::HireStaffInHospital(const std::string& hospitalId) {
  const auto staff = _staffDataEntry ? StaffHelper::GetProfileStaffData(_staffDataEntry->stafftypeid) : nullptr;
  if (hospitalId.empty() || !staff) return;
  staff->InHospitalId = hospitalId;
  _onSelectionChange();
}

void HospitalSelectorForStaffBehaviour::OnHireButtonPressed() {
  if (!GetActiveToggle()) return;
  HireStaffInHospital(GetSelectedHospitalId());
  _onFinish();
}

}  // namespace game
