/*
 * Enters the component types of the time-management levels in the registry it is given, grouped by
 * area: level control, machines, characters, widgets, effects, pop-ups, boosters and tutorial.
 * Animator state behaviours go through StateBehaviours instead, which is not handed the registry.
 * The function only registers types and sets up no level itself. A new component of this part of
 * the game joins the matching group, with its header among the includes.
 */
#include "game/time_management/components.h"

#include "game/time_management/boosters/booster_popups.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/character/character_widgets.h"
#include "game/time_management/character/pathfinding.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/room_framing.h"
#include "game/time_management/level/time_management_scene_controller.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/pop_ups/level_complete_popup.h"
#include "game/time_management/pop_ups/pause_screen_logic.h"
#include "game/time_management/pop_ups/recipe_popup.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/requests/ui_request.h"
#include "game/time_management/stations/furniture.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/message_box.h"
#include "game/time_management/tutorial/time_management_tutorial_manager.h"
#include "game/time_management/widgets/level_widgets.h"
#include "game/time_management/widgets/machine_timers.h"

namespace game {

void RegisterTimeManagementComponents(engine::ComponentRegistry& registry) {
  registry.Add<TimeManagementNotEnoughCurrencyPopup>();
  using namespace nursery;
  // UpdateCommandManager has to run as a component of its own: its per-frame OnUpdate is what
  // advances the commands registered with it.
  registry.AddAll<TimeManagementSceneController, TimeManagementRequests, TimeManagementTouchManager, TMBuyoff,
                  GameTimer, ResourcesIcons, ResourcesPaths, UpdateCommandManager, RoomFraming>();
  registry.AddAll<PassiveMachine, ActiveMachine, ActionDropMachine, Incubator, nursery::Storage, TrashBin,
                  MachineManager>();
  registry.AddAll<CharacterManager, Pathfinding, LevelSector, UICheckmark, UIEquipedResource>();
  // Grid gets its name as a string, unlike the types around it, so renaming the class leaves this
  // name as it is.
  registry.Add<Grid>("WalkGrid");
  registry.AddAll<UIRequest, UIAction, ChildSkeletonAnimations, UITimerManager, UICircleTimer, UITimer, CountdownText,
                  UIShadowOverlay, EndlessRotate, TimeManagementLevelStartController>();
  registry.AddAll<TMVFXParticleManager, MachineAnimation, BoosterThrowAnimationManager, BuyoffAnimationManager>();
  registry.AddAll<TimeManagementLevelCompletePopup, TimeManagementRecipePopup, TimeManagementPauseScreenLogic,
                  TimeManagementNotEnoughCurrencyPopup, TimeManagementNotEnoughCurrencySlot>();
  registry.AddAll<TimeManagementBoosterManager, TimeManagementBoosterPopup, TimeManagementBoosterShopPopup,
                  BoostersEquippedPopup, BoosterIcons, UIBoosterItem, UIBoosterShopItem, UIBoosterEquippedItemCard,
                  UIGoldHearts>();
  registry.AddAll<TimeManagementTutorialManager, TutorialHighlightManager, TutorialHighlightElement,
                  UITutorialMessageBox>();
  StateBehaviours::Add<NotifyAnimationFinished>();
  // This behaviour looks for a MachineAnimation on the animator whose state ends, and does nothing
  // where there is none; that component is registered above.
  StateBehaviours::Add<destroyVFXOnExit>();
}

}  // namespace game
