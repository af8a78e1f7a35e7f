#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

struct NotEnoughStaminaPopUpModel : PopUpModel {
  NotEnoughStaminaPopUpModel(game::DepartmentType departmentType, int16_t staminaRequired)
      : PopUpModel(PopUpSceneIndex::NotEnoughStaminaPopUpScene),
        DepartmentType(departmentType),
        StaminaRequired(staminaRequired) {}

  game::DepartmentType DepartmentType;
  int16_t StaminaRequired;
};

// Says that the chosen member lacks the energy that a department uses in a cycle.
class NotEnoughStaminaPopUpController : public PopUpController {
 public:
  static StaffCategory GetStaffCategoryForDepartmentType(DepartmentType departmentType);

  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  Ref<Image> _staffCategoryIcon;
};

}  // namespace game
