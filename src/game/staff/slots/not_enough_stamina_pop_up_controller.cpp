#include "game/staff/slots/not_enough_stamina_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/staff/lookup/staff_display_config.h"
#include "game/staff/staff_support.h"

namespace game {

StaffCategory NotEnoughStaminaPopUpController::GetStaffCategoryForDepartmentType(DepartmentType departmentType) {
  if (const auto row = Design().RoomsTypeDataMap.Get(departmentType)) return row->staffcategory;
  GameLog::LogFormat("Unable to get a valid staff type for department {0}. Returning {1}", departmentType,
                     StaffCategory::NONE);
  return StaffCategory::NONE;
}

void NotEnoughStaminaPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _staffCategoryIcon);
}

void NotEnoughStaminaPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  const auto& request = dynamic_cast<const NotEnoughStaminaPopUpModel&>(*model);
  popUpIndex = request.popUpIndex;
  const auto row = Design().RoomsTypeDataMap.Get(request.DepartmentType);
  if (!row) return;

  const StaffCategory category = GetStaffCategoryForDepartmentType(request.DepartmentType);
  _staffCategoryIcon->SetPicture(StaffDisplayConfig::Common().GetStaffIcon(category));
  _descriptionText->SetText(Format(Translate(_descriptionText->Term()), Translate(row->namelocalizedkey),
                                   staff_ui::CategoryName(category), std::abs(request.StaminaRequired)));
  _onAcceptAction = request.onAcceptAction;
  _onCloseAction = request.onCloseAction;
}

}  // namespace game
