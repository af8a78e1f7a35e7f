/*
 * Shows hospital logos in two ways: as a prefab placed within the hospital, and as an image in a
 * selectable slot. The placed logo registers itself by hospital id at its start, so that
 * RefreshLogoOf can find it later and redraw it. A slot is filled either by Init, from its caller,
 * or by OnStart, from the HospitalId it already holds. Both take names from HospitalHelper.
 */
#include "game/hospital_view/main_view/hospital_logo_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

struct HospitalsLogos : OrderedMap<std::string, Ref<HospitalLogoController>> {};

}  // namespace

void HospitalLogoController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, HospitalLogos);
  OPTIONAL_FIELDS(fields, _hospitalName);
}

Ref<HospitalLogoController> HospitalLogoController::GetLogo(const std::string& hospitalId) {
  return Slot<HospitalsLogos>().Get(hospitalId);
}

void HospitalLogoController::RefreshLogoOf(const std::string& hospitalId) {
  // A hospital whose logo has not started yet is passed over; its own OnStart will draw it.
  if (const auto logo = GetLogo(hospitalId)) logo->RefreshLogo();
}

void HospitalLogoController::OnStart() {
  _controller = GetComponentInParent<HospitalMainViewController>();
  // Outside a hospital there is no id to register under, so the logo stays undrawn.
  if (!_controller) return;
  Slot<HospitalsLogos>().Set(_controller->hospitalId, this);
  RefreshLogo();
}

void HospitalLogoController::RefreshLogo() {
  if (_hospitalName) _hospitalName->SetText(HospitalHelper::GetHospitalName(_controller->hospitalId));
  // The old logo goes before the lookups, and the field is emptied with it, so an early return
  // below leaves no reference to a destroyed object.
  Destroy(std::exchange(_currentLogo, nullptr));
  const auto row = HospitalHelper::GetOwnedHospitalLogoData(_controller->hospitalId);
  if (!row) return;
  const auto logo = std::ranges::find(HospitalLogos, row->logoid, &Logo::ID);
  if (logo == HospitalLogos.end()) return;
  _currentLogo = Instantiate(logo->HospitalLogoPrefab, object);
  _currentLogo->SetActive(true);
}

void HospitalLogoSlotController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _logoImage, _hospitalName, _logoLoader, HospitalId, LoadOnStart, _normalColor, _disabledColor);
  OPTIONAL_FIELDS(fields, _highlightObject);
  fields.Optional("_toggleComponent", ToggleComponent);
  METHODS(fields, OnSelectionChange);
}

void HospitalLogoSlotController::Init(const std::string& logoId, bool isSelected, Ref<ToggleGroup> toggleGroup,
                                      Action onSelected, const std::string& hospitalId) {
  // Stored before SetIsOn, because OnSelectionChange calls it once the toggle is on.
  _onSelected = onSelected;
  // An empty logoId ends the setup here, before the toggle, id and name are set.
  if (logoId.empty()) return GameLog::LogError("Can't load a logo with an empty logoId.");
  LoadLogo(logoId);
  if (ToggleComponent) {
    ToggleComponent->SetGroup(toggleGroup);
    ToggleComponent->SetIsOn(isSelected);
  }
  HospitalId = hospitalId;
  DisplayHospitalName(hospitalId);
}

void HospitalLogoSlotController::LoadLogo(const std::string& logoId) {
  // An unknown id leaves the image as it was.
  if (const auto row = Design().HospitalLogoDataMap.Get(logoId)) {
    _logoLoader->LoadAssetIntoImage(_logoImage, row->stringvalue, AssetLoaderAsyncOperation::NULL_AB_NAME);
  }
}

void HospitalLogoSlotController::DisplayHospitalName(const std::string& hospitalId) {
  _hospitalName->SetText(hospitalId.empty() ? "" : HospitalHelper::GetHospitalName(hospitalId));
}

void HospitalLogoSlotController::OnSelectionChange() {
  // A change to off is not a selection, so it ends here.
  if (!ToggleComponent || !ToggleComponent->IsOn()) return;
  ToggleHighlight(false);
  _onSelected();
}

void HospitalLogoSlotController::ToggleHighlight(bool highlighted) { ShowPart(_highlightObject, highlighted); }

void HospitalLogoSlotController::OnStart() {
  if (!LoadOnStart) return;
  if (HospitalId.empty()) {
    return GameLog::LogError(
        "Can't load logo for an empty hospital id. Make sure to set it by editor, or uncheck 'LoadOnStart'.");
  }
  // The name is still shown if the profile has no such hospital to give a logo.
  if (const auto hospital = Profile().GetProfileHospitalData(HospitalId)) LoadLogo(hospital->LogoId);
  DisplayHospitalName(HospitalId);
}

void HospitalLogoSlotController::ShowEnabled(bool enabled) {
  if (ToggleComponent) ToggleComponent->SetEnabled(enabled);
  _logoImage->color = enabled ? _normalColor : _disabledColor;
  // Read back from the image, so the name and the logo change colour together.
  _hospitalName->color = _logoImage->color;
}

}  // namespace game
