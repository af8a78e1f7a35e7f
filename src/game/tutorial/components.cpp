/*
 * Hands the tutorial's component types to a component registry. A single function does it in
 * several calls, each naming a group of types as template arguments. The types come from the
 * headers included above, so a new component needs both its header here and an entry in one of the
 * lists. The calls pass nothing to one another, and no type is listed twice.
 */
#include "game/tutorial/components.h"

#include "game/tutorial/elements/screen_elements.h"
#include "game/tutorial/elements/staff_elements.h"
#include "game/tutorial/elements/store_elements.h"
#include "game/tutorial/gating/context_activation.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/pages/tutorial_scene_controller.h"
#include "game/tutorial/steps/button_vod_odo_controller.h"
#include "game/tutorial/steps/vod_odo_chained_behaviour.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/steps/vod_odo_pointer.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/text/text_typewrite_effect.h"

namespace game {

void RegisterTutorialComponents(ComponentRegistry& registry) {
  // VodOdoElement is registered in its own right, besides being the base of elements listed here
  // and further down. Its entry does not stand in for theirs: each derived type is named
  // separately.
  registry.AddAll<VodOdoManager, VodOdoSceneController, VodOdoDialog, VodOdoTapHint, VodOdoElement,
                  TapToContinueVodOdoElement, VodOdoPointer, VodOdoChainedBehaviour, ButtonVodOdoController,
                  MissionButtonVodOdoController>();
  registry.AddAll<AssignStaffToDeparmentClickStaffSlotVodOdoElement, StaffCardVodOdoElement, StaffMemberFinderForVodOdo,
                  StaffTraySlotVodOdoElement, VodOdoClickStaffInStaffScreenElement,
                  EnergyConsumableRemoveStaffFromSlotVodOdoElement, UseConsumableVodOdoElement,
                  HospitalSelectorForStaffVodOdoElement, CVVodOdoElement, HRStaffVodOdoElement>();
  registry.AddAll<VodOdoSingleStoreTabDisplay, VodOdoStoreEntryPresenterFinder, StoreVodOdoListener,
                  BuilderConsumableVodOdoController>();
  // The types of screen_elements.h. ShowByVododo is missing on purpose: it leaves ShouldShow pure
  // virtual, so no object of it can exist, and the two types derived from it are listed instead. A
  // further type derived from it would need its own entry.
  registry.AddAll<HospitalCameraPan, PerkVodOdoElement, UpgradeMissionVodOdoElement, WorldMapButtonVodOdoElement,
                  WorldMapSecondHospitalVodOdoElement, VodOdoDepartmentSkinTabController, ShowIfVododoIsSeen,
                  ShowIfVododoRequirementFullfilled, CopyMissionLockReasonText>();
  registry.AddAll<HighlightManager, ButtonHighlightController, ButtonHighlightAutomaticController,
                  AchievementsInGameHighlightAutomaticController, EventStoreHighlightAutomaticController,
                  PlasticSurgeryHighlightAutomaticController>();
  // TextTypewriteEffect needs its qualifier, as it is declared inside GameFactory and not directly
  // in the namespace around this function.
  registry.AddAll<GodVoiceControlerLogic, GodVoiceLogic, GameFactory::TextTypewriteEffect>();
  registry.AddAll<TutorialManager, TutorialButton, TutorialSceneController, TutorialAnimationsHandler,
                  TutorialCommonItemHandler, TutorialListSceneController, TutorialListElement>();
  registry.AddAll<ElementsToDeactivateByMainThread, ElementsToHighlightByMainThread,
                  StaffSlotElementsToDeactivateByMainThread, StaffSlotElementsToHighlightByMainThread>();
  registry
      .AddAll<ActivateObjectAtHospitalBehaviour, ActivateUIAtHospitalBehaviour, ActivateObjectAtSceneBehaviour,
              ActivateObjectExceptAtThisSceneBehaviour, ActivateUIAtSceneBehaviour, ActivateObjectAtStoreTabBehaviour,
              ActivateButtonAtStoreTabBehaviour, ActivateUIAtStoreTabsBehaviour, ActivateUIAtInfoCanvasBehaviour,
              ActivateAtEarnedCurrencyInLifetimeBehaviour, ActivateAtPlayedAnyEventBehaviour>();
}

}  // namespace game
