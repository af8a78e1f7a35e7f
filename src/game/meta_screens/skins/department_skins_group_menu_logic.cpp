/*
 * Lists the skins a room can wear and switches the room to the one tapped. The menu's Init builds
 * a button for each skin and gives it a callback; a tap passes the skin id back to the menu, which
 * writes it to the room's profile data, announces the change and closes. The cancel button and a
 * finished choice share one closing action, supplied by whoever opens the menu.
 */
#include "game/meta_screens/skins/department_skins_group_menu_logic.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {

void DepartmentSkinButtonController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _skinName, _skinIcon, _selectedGroup, _selectButton);
  METHODS(fields, OnButtonClick);
}

void DepartmentSkinButtonController::Init(RowPtr<SkinDepartmentEntry> departmentSkinData, bool isSelected,
                                          Event<const std::string&> onSelected) {
  _departmentSkinData = departmentSkinData;
  _isSelected = isSelected;
  _onSelected = onSelected;
  object->name = departmentSkinData->departmentskinid;
  _skinName->SetTerm(departmentSkinData->shortnamelocalizedkey);
  // The skin in use cannot be tapped, and OnButtonClick checks _isSelected as well, so choosing it
  // again neither sounds nor notifies.
  _selectButton->interactable = !isSelected;
  _selectedGroup->SetActive(isSelected);
  LoadPicture(_skinIcon, departmentSkinData->iconassetname, departmentSkinData->iconassetbundlename);
}

void DepartmentSkinButtonController::OnButtonClick() {
  if (_isSelected) return;
  PlaySound(AudioEventsType::ButtonAccept_D);
  _onSelected(_departmentSkinData->departmentskinid);
}

void DepartmentSkinCancelButtonController::Describe(Fields& fields) {
  Component::Describe(fields);
  METHODS(fields, TriggerDepartmentSkinMenuCancel);
}

void DepartmentSkinsGroupMenuLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _roomNameTitle, _skinsButtonsContainer, _skinButtonPrefab, _cancelButtonPrefab);
}

void DepartmentSkinsGroupMenuLogic::Init(std::shared_ptr<ProfileDepartmentData> selectedProfileDepartmentData,
                                         RowPtr<DepartmentDataEntry> selectedDepartmentData, Action onCancel) {
  _selectedProfileDepartmentData = selectedProfileDepartmentData;
  _onCancel = onCancel;
  _roomNameTitle->SetText(Format(Translate("DepartmentInfo/Department_Name_Skin_Menu_Title"),
                                 Translate(selectedDepartmentData->namelocalizedkey)));
  // Clears the buttons of an earlier Init, which would otherwise stay beside the new ones.
  _skinsButtonsContainer->DestroyChildren();
  const auto skinIds =
      ProfileManager::Instance()->GetAvailableDepartmentSkinIdsForThisDepartment(selectedProfileDepartmentData);
  // A single skin leaves nothing to choose, so only the cancel button is shown; with two skins
  // there are three buttons.
  if (skinIds.size() > 1) {
    for (const std::string& id : skinIds) {
      const auto button = Instantiate<DepartmentSkinButtonController>(_skinButtonPrefab, _skinsButtonsContainer);
      button->Init(Design().SkinDepartmentDataMap.At(id), id == selectedProfileDepartmentData->CurrentDepartmentSkinId,
                   {this, &DepartmentSkinsGroupMenuLogic::OnDepartmentSkinSelected});
    }
  }
  Instantiate<DepartmentSkinCancelButtonController>(_cancelButtonPrefab, _skinsButtonsContainer)
      ->OnDepartmentSkinMenuCancel = onCancel;
}

// The id is written before the notifier runs, so listeners that read the room's data find the new
// skin. _onCancel comes last and serves here to leave the menu, not to undo the choice.
void DepartmentSkinsGroupMenuLogic::OnDepartmentSkinSelected(const std::string& selectedDepartmentSkinId) {
  GameLog::Log("OnDepartmentSkinSelected with selectedDepartmentSkinId: " + selectedDepartmentSkinId);
  _selectedProfileDepartmentData->CurrentDepartmentSkinId = selectedDepartmentSkinId;
  SkinDepartmentsNotifier::TriggerSkinChanged(_selectedProfileDepartmentData);
  _onCancel();
}

}  // namespace game
