/*
 * Hands the component types of the staff screens to the engine's registry. The types go in as
 * template arguments, so no object is built here and nothing is kept between calls. They are
 * grouped by area: cards, slots, collection and details, hospital selection, transfers, and
 * hiring.
 */
#include "game/staff/components.h"

#include "game/staff/cards/staff_info_card.h"
#include "game/staff/cards/staff_info_config_manager.h"
#include "game/staff/cards/staff_training_value_getter_behaviour.h"
#include "game/staff/collection/staff_collection_controller.h"
#include "game/staff/details/staff_more_info_scene_controller.h"
#include "game/staff/details/training_canvas_logic.h"
#include "game/staff/hiring/hr_cvs_value_getter_behaviour.h"
#include "game/staff/hiring/hr_hiring_popup_controller.h"
#include "game/staff/hiring/hr_staff_collection_controller.h"
#include "game/staff/hiring/hr_staff_info_card.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"
#include "game/staff/selectors/reward_staff_confirm_hospital_pop_up_controller.h"
#include "game/staff/slots/base_staff_controller.h"
#include "game/staff/slots/not_enough_stamina_pop_up_controller.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/transfers/rush_staff_transfer_pop_up_controller.h"
#include "game/staff/transfers/staff_transfer_panel_controller.h"
#include "game/staff/transfers/staff_transfer_scene_controller.h"
#include "game/staff/transfers/world_map_transfer_pieces.h"
#include "game/staff/tray/staff_tray_manager.h"

namespace game {

// Defining a component class adds nothing to these lists, so a new staff component has to be named
// in one of them. Nothing is returned, so the caller learns nothing from here about how a type was
// received.
void RegisterStaffComponents(ComponentRegistry& registry) {
  registry.AddAll<StaffInfoConfigManager, StaffInfoCard, StaffTrainingValueGetterBehaviour>();
  registry.AddAll<StaffSlotController, StaffSlotRequirementsController, BaseStaffController, StaffBoostHUDHandler,
                  NotEnoughStaminaPopUpController, StaffTrayManager, StaffSlotEmptyController>();
  // TrainingCanvasLogic describes _statPanels and _energyPanels among its fields and fills the
  // labels and buttons of TrainingStatPanel and EnergyItemPanel, so these three types depend on
  // each other and stay together.
  registry.AddAll<StaffCollectionController, StaffCollectionSortingButtonLogic, StaffMoreInfoSceneController,
                  TrainingCanvasLogic, TrainingStatPanel, EnergyItemPanel>();
  registry.AddAll<HospitalSelectorBehaviour, HospitalSelectorForStaffBehaviour,
                  RewardStaffConfirmHospitalPopUpController>();
  registry.AddAll<StaffTransferSceneController, StaffTransferPanelController, StaffTransferInProgressItemController,
                  RushStaffTransferPopUpController, TransferStaffButtonBehaviour, StaffTransferNotificationBehaviour,
                  StaffTransferAirplaneController>();
  registry.AddAll<HRStaffCollectionController, HRGachasController, HRStaffInfoCard, HRHiringPopupController,
                  HRCVsValueGetterBehaviour>();
}

}  // namespace game
