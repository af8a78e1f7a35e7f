/*
 * Keeps the events through which skin changes, previews and choices travel, together with the flag
 * for preview mode. Both notifier classes are static fronts for one shared SkinEvents, reached
 * through Events(). Code that causes a change fires an event, and loaders and rooms that
 * subscribed to it respond, so neither side needs to know the other.
 */
#include "game/hospital_view/skins/skin_notifiers.h"

namespace game {
namespace {

struct SkinEvents {
  // Carries the hospital's id. The listener finds the skin itself.
  Event<const std::string&> skinChanged;
  // Carries the skin's id, then the hospital's. Both are strings, so the compiler won't notice if
  // they are swapped.
  Event<const std::string&, const std::string&> skinPreview;
  Event<std::shared_ptr<ProfileDepartmentData>> departmentSkinChanged;
  Event<const std::string&> departmentSkinPreview;
  Event<bool, const std::string&, const std::string&> departmentSkinPreviewToggle;
  Event<DepartmentType, const std::string&> choose;
  Event<> cancelChoose;
  // Events are not remembered, so this flag lets code that subscribed late still ask for the mode.
  bool isInPreviewMode = false;
};

SkinEvents& Events() { return Slot<SkinEvents>(); }

}  // namespace

// The accessors return references, so that subscribing and firing act on the same event. A copy
// would have its own listeners.
Event<const std::string&>& SkinComponentsNotifier::OnSkinChanged() { return Events().skinChanged; }

Event<const std::string&, const std::string&>& SkinComponentsNotifier::OnSkinPreview() { return Events().skinPreview; }

void SkinDepartmentsNotifier::TriggerSkinChanged(std::shared_ptr<ProfileDepartmentData> profileDepartmentData) {
  Events().departmentSkinChanged(profileDepartmentData);
}

void SkinDepartmentsNotifier::TriggerSkinPreview(const std::string& departmentSkinIdToPreview) {
  Events().departmentSkinPreview(departmentSkinIdToPreview);
}

void SkinDepartmentsNotifier::ToggleSkinPreview(bool toggle, const std::string& departmentSkinIdToPreview,
                                                const std::string& hospitalId) {
  // Set before the event fires, so a listener that calls IsInPreviewMode already gets the new
  // value. TriggerSkinPreview leaves the flag alone.
  Events().isInPreviewMode = toggle;
  Events().departmentSkinPreviewToggle(toggle, departmentSkinIdToPreview, hospitalId);
}

void SkinDepartmentsNotifier::TriggerChooseMechanic(DepartmentType departmentType,
                                                    const std::string& departmentSkinIdToPreview) {
  Events().choose(departmentType, departmentSkinIdToPreview);
}

// Passes no details, so listeners must remember which choice was open.
void SkinDepartmentsNotifier::TriggerCancelDepartmentSkinChooseMechanic() { Events().cancelChoose(); }

bool SkinDepartmentsNotifier::IsInPreviewMode() { return Events().isInPreviewMode; }

Event<std::shared_ptr<ProfileDepartmentData>>& SkinDepartmentsNotifier::OnDepartmentSkinChanged() {
  return Events().departmentSkinChanged;
}

Event<const std::string&>& SkinDepartmentsNotifier::OnDepartmentSkinPreview() { return Events().departmentSkinPreview; }

Event<bool, const std::string&, const std::string&>& SkinDepartmentsNotifier::OnDepartmentSkinPreviewToggle() {
  return Events().departmentSkinPreviewToggle;
}

Event<DepartmentType, const std::string&>& SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic() {
  return Events().choose;
}

Event<>& SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic() { return Events().cancelChoose; }

}  // namespace game
