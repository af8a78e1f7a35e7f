/*
 * Names the component types of the hospital view to the ComponentRegistry that the caller passes
 * in. The calls are grouped by topic, much as the folders are, and the function keeps no state and
 * creates no component itself. The includes supply the types named in the template lists, so a new
 * component needs its header here as well as a place in one of the lists.
 */
#include "game/hospital_view/components.h"

#include "engine/scene/component_registry.h"
#include "game/hospital_view/adverts/billboard_ui_config.h"
#include "game/hospital_view/adverts/vending_machine_ui_config.h"
#include "game/hospital_view/decorations/seasonal_decorations_manager.h"
#include "game/hospital_view/decorations/story_weather.h"
#include "game/hospital_view/main_view/building_layout.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/perks/perk_common_item_handler.h"
#include "game/hospital_view/perks/perk_scene_controller.h"
#include "game/hospital_view/pop_ups/confirmation_pop_ups.h"
#include "game/hospital_view/pop_ups/department_info_pop_up_controller.h"
#include "game/hospital_view/pop_ups/name_pop_ups.h"
#include "game/hospital_view/pop_ups/trouble_pop_ups.h"
#include "game/hospital_view/prerequisites/department_prerequisites_controller.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/hospital_floor_ui_config.h"
#include "game/hospital_view/skins/skin_loaders.h"

namespace game {

void RegisterHospitalViewComponents(ComponentRegistry& registry) {
  // FloorStack and Drift share building_layout.h, so one include serves both.
  registry.AddAll<HospitalPresenter, HospitalMainViewController, HospitalLogoController, HospitalLogoSlotController,
                  FloorStack, Drift, StoryWeather>();
  // SeasonalDecorationAnchors is listed but its nested MaterialChangeConfig is not, since that is
  // plain data reached through the fields of the anchors.
  registry.AddAll<SeasonalDecorationsManager, SeasonalDecorationAnchors, SkinCompositeLoader, SkinDepartmentLoader>();
  // VendingMachineUiConfig is a singleton, as is SeasonalDecorationsManager above, yet both are
  // registered like the other components.
  registry.AddAll<BillboardSkinManager, BillboardUiConfig, VendingMachineUiConfig>();
  registry.AddAll<DepartmentUiConfig, HospitalFloorUiConfig, DepartmentPassiveMissionUiLogic, DepartmentEfficiencyLogic,
                  DepartmentPopulationLogic, StaffPopulationConfig>();
  registry.AddAll<DepartmentGroupMenuLogic, DepartmentGroupMenuButtonLogic>();
  registry
      .AddAll<DepartmentInfoPopUpController, DepartmentInfoRegeneratorPopUpController, RushConfirmationPopUpController,
              UpgradeConfirmationPopUpController, DepartmentBedsPopUpController, DepartmentDiagnosticPopUpController>();
  registry.AddAll<PlayerNamePopUpController, HospitalNamePopUpController, ChooseHospitalSettingPopUpController,
                  ChooseHospitalSettingItem>();
  registry.AddAll<PerkSceneController, PerkCommonItemHandler>();
  registry.AddAll<DepartmentPrerequisitesController, HospitalFloorPrerequisitesController,
                  DepartmentPrerequisiteDataLogic>();
}

}  // namespace game
