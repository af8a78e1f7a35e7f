/*
 * Steps a title through the hospitals that are not event hospitals and reports the one shown. Both
 * arrows work out a neighbour in a freshly fetched list and hand its id to UpdateHospitalInfo,
 * which sets the title, the public id and the index before it raises the callback. Both arrows
 * need at least one such hospital.
 */
#include "game/meta_screens/hospitals/hospital_navigator_controller.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/widgets.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"

namespace game {

void HospitalNavigatorController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _titleText, _titleKey);
  METHODS(fields, OnNextPressed, OnPreviousPressed);
}

void HospitalNavigatorController::Init(const std::string& hospitalId,
                                       Event<const std::string&> onHospitalSelectionChange) {
  // Comes before the callback is stored, so the new callback does not hear of this first display.
  UpdateHospitalInfo(hospitalId);
  _onHospitalSelectionChange = onHospitalSelectionChange;
}

void HospitalNavigatorController::UpdateHospitalInfo(const std::string& hospitalId) {
  const std::string id = hospitalId.empty() ? ActiveHospitalId() : hospitalId;
  _titleText->SetText(Format(Translate(_titleKey), HospitalHelper::GetHospitalName(id, true)));
  CurrentHospitalIdDisplayed = id;
  const auto all = HospitalHelper::GetAllHospitals(false);
  const auto found = std::ranges::find(all, HospitalHelper::GetHospitalData(id));
  // An id outside the list, such as that of an event hospital, leaves -1. From there Next goes to
  // the first hospital and Previous to the last.
  _currentHospitalIndex = found == all.end() ? -1 : static_cast<int>(found - all.begin());
  _onHospitalSelectionChange(id);
}

void HospitalNavigatorController::OnNextPressed() {
  const auto all = HospitalHelper::GetAllHospitals(false);
  // Wraps at the end: with three hospitals and index 2, 3 is not below 3, so it goes to 0.
  UpdateHospitalInfo(all.at(_currentHospitalIndex + 1 < std::ssize(all) ? _currentHospitalIndex + 1 : 0)->hospitalid);
}

void HospitalNavigatorController::OnPreviousPressed() {
  const auto all = HospitalHelper::GetAllHospitals(false);
  // Index 0 wraps to the last hospital.
  UpdateHospitalInfo((_currentHospitalIndex > 0 ? all.at(_currentHospitalIndex - 1) : all.back())->hospitalid);
}

}  // namespace game
