/*
 * On each late update the step's target is looked up, measured in screen space and framed, with
 * one of two arrows beside it. A match by name is kept and searched for again only once it is no
 * longer seen, while a room is looked up afresh whenever there is no such match. Two timers drive
 * what shows: one counts how long the target has stood still, the other how long there has been no
 * frame.
 */
#include "game/tutorial/steps/vod_odo_pointer.h"

#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/rows/department_enums.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/tutorial/steps/scripted_actions.h"

namespace game {
namespace {

// The room that the arrow needs above the frame.
constexpr float kArrowHeight = 96;

bool IsSeen(const Ref<Object>& object) { return object && object->IsActiveInHierarchy() && object->IsShown(); }

// Matches the last name against the object itself and the others, from right to left, against its
// ancestors, skipping any that lie between. The search moves to the parent before it compares, so
// one object cannot stand for two names of the path.
bool IsAt(Ref<Object> object, const std::vector<std::string>& path) {
  if (object->name != path.back()) return false;
  for (auto outer = path.rbegin() + 1; outer != path.rend(); ++outer) {
    do {
      object = object->Parent();
    } while (object && object->name != *outer);
    if (!object) return false;
  }
  return true;
}

}  // namespace

void VodOdoPointer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _names, _room, _staffSlot, _buildingSlot, _padding, _settleTime, _patience, _frame, _arrowAbove,
         _arrowBelow);
  OPTIONAL_FIELDS(fields, _whenLost);
}

void VodOdoPointer::OnLateUpdate() {
  const float elapsed = Slot<World>().time.unscaledDelta;
  const Rect screen = RectOf(object)->ScreenRect();
  const Ref<Object> found = FindTarget();
  std::optional<Rect> target = found ? std::optional(RectOf(found)->ScreenRect()) : std::nullopt;
  // A target whose centre is off the screen counts as missing, so it uses up the patience too.
  if (target && !screen.Contains(target->Center())) target.reset();

  _stillFor = target && glm::distance(target->Center(), _lastRect.Center()) < 1.5f ? _stillFor + elapsed : 0;
  // Settling matters only while the frame is hidden. Once it shows, it follows a moving target
  // without a pause, and it goes only when the target does.
  const bool isFramed = target && (_frame->IsActiveSelf() || _stillFor >= _settleTime);
  _missingFor = isFramed ? 0 : _missingFor + elapsed;
  _frame->SetActive(isFramed);
  ShowPart(_whenLost, _missingFor > _patience);
  if (!target) return;

  _lastRect = *target;
  const auto frame = RectOf(_frame);
  frame->SetSize(target->Size() + 2 * _padding);
  frame->CenterOnScreenPoint(target->Center());
  // The arrow goes above only if it fits. With the screen's top at 1000, a target that ends at 903
  // has room (903 + 96 = 999), and one that ends at 904 gets the arrow below.
  const bool fitsAbove = target->Max().y + kArrowHeight < screen.Max().y;
  _arrowAbove->SetActive(fitsAbove);
  _arrowBelow->SetActive(!fitsAbove);
}

Ref<Object> VodOdoPointer::FindTarget() {
  if (!IsSeen(_found) && !_names.empty()) _found = FindByName();
  return IsSeen(_found) ? _found : FindRoom();
}

Ref<Object> VodOdoPointer::FindByName() const {
  const auto widgets = FindObjectsOfType<RectTransform>();
  const auto ownCanvas = GetComponentInParent<Canvas>();
  for (const std::string& name : _names) {
    const std::vector<std::string> path = Split(name, '/');
    for (const auto& widget : widgets) {
      // Names are tried in order, so an earlier name wins over a later one wherever their widgets
      // stand in the list. The step's own canvas is left out below, or the frame could settle on a
      // part of the step itself.
      if (!IsAt(widget->object, path) || !IsSeen(widget->object)) continue;
      const auto canvas = widget->GetComponentInParent<Canvas>();
      if (canvas && canvas != ownCanvas && canvas->IsEnabled()) return widget->object;
    }
  }
  return nullptr;
}

Ref<Object> VodOdoPointer::FindRoom() const {
  // A staff slot is never replaced by its room: if the slot is not seen, there is no target.
  if (_staffSlot >= 0) {
    const auto slot = tutorial::StaffSlotOf(_room, _staffSlot);
    return slot && IsSeen(slot->object) ? slot->object : nullptr;
  }
  Ref<DepartmentContainerLogic> place;
  const auto hospital = ActiveHospital();
  if (!hospital || !hospital->gridLogic) return nullptr;
  if (_buildingSlot) {
    place = hospital->IsInSelectionState() ? tutorial::GuidedBuildingSlot() : tutorial::GuidedSite();
  } else if (_room != DepartmentType::NONE) {
    place = hospital->gridLogic->GetFirstDepartmentOfType(_room, false);
  }
  if (!place || !place->currentDepartment || !place->currentDepartment->departmentImageButton) return nullptr;
  return place->currentDepartment->departmentImageButton->object;
}

}  // namespace game
