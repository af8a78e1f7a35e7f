#include "game/hospital_view/components.h"

#include "game/hospital_view/decorations/seasonal_decorations_manager.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"

namespace game {

void RegisterHospitalViewComponents(ComponentRegistry& registry) {
  registry.AddAll<HospitalPresenter, HospitalMainViewController, HospitalLogoController, SeasonalDecorationsManager,
                  DepartmentGroupMenuLogic>();
}

}  // namespace game
