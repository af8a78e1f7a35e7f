/*
 * Hands the mission screens' component classes to the engine's registry in a single call: the main
 * screen with its mission rows, the description and reward parts, the further pop-ups, the
 * disaster panel and the narrative scene. The includes bring in the class definitions that the
 * type lists name. The code holds no state and builds no component itself. A new component class
 * of these screens has to be added to one of the lists, or this function won't register it.
 */
#include "game/mission_screens/components.h"

#include "game/mission_screens/buttons/mission_entry_button_logic.h"
#include "game/mission_screens/buttons/side_mission_buttons.h"
#include "game/mission_screens/disasters/disaster_panel.h"
#include "game/mission_screens/disasters/disaster_picture.h"
#include "game/mission_screens/disasters/disaster_pop_ups.h"
#include "game/mission_screens/disasters/disaster_progress.h"
#include "game/mission_screens/main/next_mission_label.h"
#include "game/mission_screens/narrative/narrative_scene.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/mission_screens/pop_ups/mission_pop_ups.h"
#include "game/mission_screens/rewards/mission_complete_screen_logic.h"

namespace game {

void RegisterMissionScreensComponents(ComponentRegistry& registry) {
  // DeadlineMissionEntryButton is absent because it is abstract; its two concrete rows, for grind
  // and progress missions, are listed instead.
  registry.AddAll<MissionMainSceneController, MissionMainCanvasLogic, MissionEntryButtonLogic,
                  PassiveMissionEntryButtonLogic, DailyMissionEntryButtonLogic, SecondaryMissionEntryButtonLogic,
                  GrindMissionEntryButtonLogic, ProgressMissionEntryButtonLogic, ProgressMissionRequirementPresenter,
                  NextMissionLabel>();
  registry.AddAll<MissionDescriptionLogic, MissionRequirementsController, MissionDonationLogic, MissionStaffController,
                  MissionCallToActionSpriteConfig, MissionCanvasBgColorsConfig, MissionRewardHelper,
                  MissionCompleteScreenLogic>();
  registry.AddAll<RushPassiveMissionPopUpController, MissionSeasonEndController, WeeklyChallengeRewardPopupController,
                  WeeklyChallengeRewardItem>();
  registry.AddAll<DisasterMainSceneController, DisasterMainCanvasLogic, DisasterCanvasToggle, PreDisasterCanvasLogic,
                  ReplayDisasterCanvasLogic, ReplayDisasterButtonLogic, DisasterInternalCanvasLogic,
                  DisasterMissionEntryButtonLogic, DisasterStartPopupSceneController,
                  DisasterEndFailPopUpSceneController, DisasterPicture>();
  registry.AddAll<MissionNarrrativeSceneController, NarrativeUiLogic, NarrativeObjectLogic>();
}

}  // namespace game
