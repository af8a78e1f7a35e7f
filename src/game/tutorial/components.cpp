#include "game/tutorial/components.h"

#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"
#include "game/tutorial/steps/vod_odo_chained_behaviour.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"

namespace game {

void RegisterTutorialComponents(ComponentRegistry& registry) {
  registry.AddAll<VodOdoChainedBehaviour, ButtonVodOdoController, MissionButtonVodOdoController>();
  registry.AddAll<VodOdoManager, VodOdoSceneController, VodOdoElement, HighlightManager, ButtonHighlightController,
                  GodVoiceControlerLogic, TutorialManager, ElementsToDeactivateByMainThread>();
}

}  // namespace game
