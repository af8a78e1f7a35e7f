#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

struct ProfileDepartmentData;

// One skin in a room's skin menu.
class DepartmentSkinButtonController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(RowPtr<SkinDepartmentEntry> departmentSkinData, bool isSelected, Event<const std::string&> onSelected);
  void OnButtonClick();

 private:
  Ref<Text> _skinName;
  Ref<Image> _skinIcon;
  Ref<Object> _selectedGroup;
  Ref<Button> _selectButton;

  RowPtr<SkinDepartmentEntry> _departmentSkinData;
  Event<const std::string&> _onSelected;
  bool _isSelected = false;
};

// Leaves a room's skin menu.
class DepartmentSkinCancelButtonController : public Component {
 public:
  void Describe(Fields& fields) override;
  void TriggerDepartmentSkinMenuCancel() { OnDepartmentSkinMenuCancel(); }

  Action OnDepartmentSkinMenuCancel;
};

// The part of a room's menu that switches its skin among those available to it.
class DepartmentSkinsGroupMenuLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<ProfileDepartmentData> selectedProfileDepartmentData,
            RowPtr<DepartmentDataEntry> selectedDepartmentData, Action onCancel);
  void OnDepartmentSkinSelected(const std::string& selectedDepartmentSkinId);

 private:
  Ref<Text> _roomNameTitle;
  Ref<Object> _skinsButtonsContainer;
  Template _skinButtonPrefab;
  Template _cancelButtonPrefab;

  std::shared_ptr<ProfileDepartmentData> _selectedProfileDepartmentData;
  Action _onCancel;
};

}  // namespace game
