/*
 * Shows the panels that follow the selection of a hospital on the world map. The notifier
 * broadcasts a selection with the hospital's id and icon; the group canvas fills its buttons from
 * it, and the contextual panels move themselves onto the icon. Each kind of panel first filters by
 * locked, open or event hospital, then lets HospitalContextualInfo do the displaying. A second
 * selection of the same hospital ends in an unselection. The information pop-up stands apart and
 * takes its hospital from its model.
 */
#include "game/meta_screens/world_map/hospital_panels.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/screens/event_time_and_progress_controller.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/world_map/hospital_actions.h"
#include "game/meta_screens/world_map/hospital_value_labels.h"
#include "game/meta_screens/world_map/world_map_hospitals_notifier.h"
#include "game/meta_screens/world_map/world_map_scene_controller.h"
#include "game/profile/local_profile_data.h"

namespace game {

namespace {

using Notifier = WorldMapHospitalsNotifier;

// Names one obstacle at a time, the level before the mission. If level 5 is needed, a player at
// level 3 reads about the level; from level 5 on, the text names the mission instead. Without a
// row for the mission, only the general locked text is left.
std::string RequirementOf(const HospitalDataEntry& hospital) {
  const auto& keys = Localization::Constants();
  if (PlayerLevel() < hospital.leveltounlock)
    return Format(Translate(keys.LockedRequirementDescKey), hospital.leveltounlock);
  if (const auto mission = Design().MissionDataMap.Get(hospital.missiontounlock)) {
    return Format(Translate(keys.CompleteKey) + " {0}", Translate(mission->missiontitle));
  }
  GameLog::LogWarningFormat("Hospital {0} is locked, but its unlock mission {1} has no row.", hospital.hospitalid,
                            hospital.missiontounlock);
  return Translate(keys.LockedKey);
}

}  // namespace

void HospitalGroupCanvasController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _hospitalGroupCanvasGO, _hospitalName, _buttonsBehaviours, _hospitalButtonHighlight);
}

void HospitalGroupCanvasController::OnStart() {
  ToggleHospitalButtonHighlight(false);
  Notifier::OnHospitalSelected().Add(this, &HospitalGroupCanvasController::OnHospitalSelected);
  Notifier::OnHospitalsUnselected().Add(this, &HospitalGroupCanvasController::OnHospitalsUnselected);
  HospitalHelper::OnHospitalInfoChanged().Add(this, &HospitalGroupCanvasController::ShowName);
}

void HospitalGroupCanvasController::OnHospitalSelected(const std::string& hospitalId, Ref<Object> icon) {
  // Selecting the same hospital twice works as a toggle.
  if (hospitalId == selectedHospitalId) return OnHospitalsUnselected();
  // Stored before the check for a lock, so that a second tap on a locked hospital is also
  // recognised as a repeat.
  selectedHospitalId = hospitalId;
  if (HospitalHelper::IsHospitalLocked(hospitalId)) return;
  ShowName(hospitalId);
  for (const auto& button : _buttonsBehaviours) {
    // The buttons act on whatever was last put here, so this must be done before they are shown.
    button->HospitalData = HospitalHelper::GetHospitalData(hospitalId);
    button->WorldMapHospitalTransform = icon;
  }
  _hospitalGroupCanvasGO->SetActive(true);
}

void HospitalGroupCanvasController::OnHospitalsUnselected() {
  _hospitalGroupCanvasGO->SetActive(false);
  selectedHospitalId.clear();
}

void HospitalGroupCanvasController::ShowName(const std::string& hospitalId) {
  _hospitalName->SetText(HospitalHelper::GetHospitalName(hospitalId, true));
}

void HospitalContextualInfo::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _infoCanvas, _animator, _hideOnAwake, _toggleBehaviour, _subscribeToHospitalSelectEvents);
}

void HospitalContextualInfo::OnCreate() {
  Display(!_hideOnAwake);
  if (!_subscribeToHospitalSelectEvents) return;
  // Both handlers are virtual, so the overrides of the derived panels run even though the base
  // class subscribes.
  Notifier::OnHospitalSelected().Add(this, &HospitalContextualInfo::ToggleDisplay);
  Notifier::OnHospitalsUnselected().Add(this, &HospitalContextualInfo::Hide);
}

void HospitalContextualInfo::ToggleDisplay(const std::string& /*hospitalId*/, Ref<Object> icon) {
  // A panel that is already shown never moves to another icon directly. It either asks for a
  // general unselection, which hides it through Hide, or stays as it is.
  if (IsDisplaying) {
    if (_toggleBehaviour) Notifier::TriggerAllHospitalsUnselect();
    return;
  }
  if (object->Parent() != icon) object->SetParent(icon);
  // Puts the panel back on its anchor, since it may have come from another icon.
  RectOf(object)->SetAnchoredPosition(Vec2(0));
  Display(true);
  Extensions::RestartCurrentAnimation(_animator);
}

void HospitalContextualInfo::Display(bool shown) {
  _infoCanvas->SetEnabled(shown);
  _animator->SetEnabled(shown);
  // Changed only here, together with the canvas and the animator, so the flag matches what is on
  // screen.
  IsDisplaying = shown;
}

void HospitalSummaryInfoController::Describe(Fields& fields) {
  HospitalContextualInfo::Describe(fields);
  FIELDS(fields, bedsValueGetter, patientsGetter);
}

void HospitalSummaryInfoController::ToggleDisplay(const std::string& hospitalId, Ref<Object> icon) {
  // The filter comes before the base call, which would otherwise attach this panel to any selected
  // hospital.
  if (HospitalHelper::IsHospitalLocked(hospitalId) || HospitalHelper::IsEventHospital(hospitalId)) return;
  bedsValueGetter->Init(hospitalId);
  patientsGetter->Init(hospitalId);
  HospitalContextualInfo::ToggleDisplay(hospitalId, icon);
}

void HospitalEventSummaryInfoController::Describe(Fields& fields) {
  HospitalContextualInfo::Describe(fields);
  FIELDS(fields, _eventProgressController);
}

void HospitalEventSummaryInfoController::ToggleDisplay(const std::string& hospitalId, Ref<Object> icon) {
  if (!HospitalHelper::IsEventHospital(hospitalId)) return;
  _eventProgressController->Initialize();
  HospitalContextualInfo::ToggleDisplay(hospitalId, icon);
}

void HospitalRequirementsController::Describe(Fields& fields) {
  HospitalContextualInfo::Describe(fields);
  FIELDS(fields, _requiredAmount);
  OPTIONAL_FIELDS(fields, _hospitalIconTransform);
}

void HospitalRequirementsController::OnCreate() {
  HospitalContextualInfo::OnCreate();
  // With a fixed icon the panel appears at once, without waiting for a selection.
  if (_hospitalIconTransform) ToggleDisplay(_hospitalIconTransform->HospitalId, _hospitalIconTransform->object);
}

void HospitalRequirementsController::ToggleDisplay(const std::string& hospitalId, Ref<Object> icon) {
  const auto hospital = HospitalHelper::GetHospitalData(hospitalId);
  // Calls the base version by name, because this class overrides Hide to do nothing. Once the
  // hospital is unlocked, this is the way the panel disappears.
  if (!hospital || !HospitalHelper::IsHospitalLocked(hospitalId)) return HospitalContextualInfo::Hide();
  _requiredAmount->SetText(RequirementOf(*hospital));
  HospitalContextualInfo::ToggleDisplay(hospitalId, icon);
}

void HospitalInfoPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _hospitalNameTitle, _staffGetter, _patientsGetter, _bedsGetter, _perkGetter);
  METHODS(fields, OnChangeRequest);
}

void HospitalInfoPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // The cast to a reference throws std::bad_cast for any other model. The row must be set too, as
  // it is read without a check.
  _hospitalId = dynamic_cast<HospitalInfoPopUpModel&>(*model).hospitalData->hospitalid;
  ShowName();
  PopUpController::Init(model);
  for (const auto& label : {_staffGetter, _patientsGetter, _bedsGetter, _perkGetter}) label->Init(_hospitalId);
  // Keeps the title current while the pop-up is open, for instance after a rename through
  // OnChangeRequest.
  HospitalHelper::OnHospitalInfoChanged().Add(this, &HospitalInfoPopUpController::ShowName);
}

void HospitalInfoPopUpController::OnChangeRequest() { HospitalHelper::DisplayHospitalNameChange(_hospitalId, {}); }

void HospitalInfoPopUpController::ShowName() {
  _hospitalNameTitle->SetText(HospitalHelper::GetHospitalName(_hospitalId, true));
}

}  // namespace game
