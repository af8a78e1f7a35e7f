/*
 * Adds the component types of the surgery scene to a registry in groups: flow and menus, screens,
 * HUD, quick-time events, actions and trays, with the wound components added by a function of
 * their own. A new type needs both its header included here and its name in one of the lists.
 */
#include "game/surgery/components.h"

#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/actions/operation_blend_cut.h"
#include "game/surgery/actions/operation_blend_deform.h"
#include "game/surgery/actions/operation_blend_stitch.h"
#include "game/surgery/actions/operation_paint.h"
#include "game/surgery/actions/operation_pick_objects_new.h"
#include "game/surgery/actions/operation_suction.h"
#include "game/surgery/actions/operation_tray_pick.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/patient_framing.h"
#include "game/surgery/free_play/surgery_menu_logic.h"
#include "game/surgery/hud/feedback_logic.h"
#include "game/surgery/hud/life_label_logic.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/operation_qte_hud_logic.h"
#include "game/surgery/hud/surgery_message_system_logic.h"
#include "game/surgery/hud/tool_in_hand.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/qte/qte_block.h"
#include "game/surgery/qte/qte_elements.h"
#include "game/surgery/screens/brief_screen_logic.h"
#include "game/surgery/screens/end_operation_screen_logic.h"
#include "game/surgery/screens/pause_screen_logic.h"
#include "game/surgery/screens/score_screen_logic.h"
#include "game/surgery/screens/unlock_reward_screen_logic.h"
#include "game/surgery/trays/new_tray_controller.h"
#include "game/surgery/trays/tray_controller.h"
#include "game/surgery/wounds/components.h"

namespace game {

void RegisterSurgeryComponents(ComponentRegistry& registry) {
  // SurgeryButtonLogic has no header of its own name here; it comes in with one of the others, as
  // do UnlockRewardItem, OperationHudButtonLogic and TrayConfiguration below.
  registry.AddAll<BriefSceneController, OperationStage, PatientFraming, SurgeryMenuLogic, SurgeryButtonLogic>();
  registry.AddAll<BriefScreenLogic, PauseScreenLogic, EndOperationScreenLogic, ScoreScreenLogic,
                  UnlockRewardScreenLogic, UnlockRewardItem>();
  registry.AddAll<OperationHudLogic, OperationHudButtonLogic, OperationQteHudLogic, LifeLabelLogic, FeedbackLogic,
                  SurgeryMessageSystemLogic, ToolInHand, WoundHelpersLogic>();
  registry.AddAll<QteBlock, QteButton, QteSlider>();
  // OperationPickObjectsNewBase is left out, being the base of other actions. OperationTrayPickNew
  // and OperationTrayPick are two separate types, and both have to be listed.
  registry.AddAll<OperationActionController, OperationAreaHelper, OperationBlendCut, OperationBlendDeform,
                  OperationBlendStitch, OperationPaint, OperationSuction, OperationPickObjectsNew, OperationTrayPickNew,
                  OperationTrayPick>();
  registry.AddAll<NewTrayController, TrayController, TrayConfiguration>();
  // The wound types keep their own list, so a new one of those does not belong here.
  RegisterWoundComponents(registry);
}

}  // namespace game
