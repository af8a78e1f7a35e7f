/*
 * Declares two static notifiers, one for the skin parts of whole hospitals and one for the skins
 * of single departments. Each pairs methods that fire an event with accessors that return the
 * event for subscribing. Nothing is stored in the classes, so they are used without an instance.
 */
#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/prelude.h"

namespace game {

// Declared only, since the record is just passed along in a shared pointer. Code that reads its
// fields needs the full definition.
struct ProfileDepartmentData;

// Tells the hospitals' skin parts which skin to show.
class SkinComponentsNotifier {
 public:
  static void TriggerSkinChanged(const std::string& hospitalId) { OnSkinChanged()(hospitalId); }
  // The skin comes first and the hospital second, the same order that ShowSkinComposite expects.
  static void TriggerSkinPreview(const std::string& skinIdToPreview, const std::string& hospitalId) {
    OnSkinPreview()(skinIdToPreview, hospitalId);
  }

  static Event<const std::string&>& OnSkinChanged();
  static Event<const std::string&, const std::string&>& OnSkinPreview();
};

// Tells the rooms which department skin to show or offer.
class SkinDepartmentsNotifier {
 public:
  static void TriggerSkinChanged(std::shared_ptr<ProfileDepartmentData> profileDepartmentData);
  static void TriggerSkinPreview(const std::string& departmentSkinIdToPreview);
  static void ToggleSkinPreview(bool toggle, const std::string& departmentSkinIdToPreview,
                                const std::string& hospitalId);
  // Starts a choice that TriggerCancelDepartmentSkinChooseMechanic can call off.
  static void TriggerChooseMechanic(DepartmentType departmentType, const std::string& departmentSkinIdToPreview);
  static void TriggerCancelDepartmentSkinChooseMechanic();
  static bool IsInPreviewMode();

  static Event<std::shared_ptr<ProfileDepartmentData>>& OnDepartmentSkinChanged();
  static Event<const std::string&>& OnDepartmentSkinPreview();
  static Event<bool, const std::string&, const std::string&>& OnDepartmentSkinPreviewToggle();
  static Event<DepartmentType, const std::string&>& OnDepartmentSkinChooseMechanic();
  static Event<>& OnCancelDepartmentSkinChooseMechanic();
};

}  // namespace game
