/*
 * Hands the component types of the game's core to a registry, from start-up, scenes and pop-ups to
 * time, input, widgets and debug tools. The types are template arguments, so their headers have to
 * be included here, and a type that is renamed or removed stops the build instead of going
 * unnoticed until it is needed. One state behaviour takes another path, through StateBehaviours.
 */
#include "game/app_core/components.h"

#include "game/app_core/debug/debug_menu_controller.h"
#include "game/app_core/debug/debug_tools.h"
#include "game/app_core/events/global_event_dispatcher.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/internet_not_detected_pop_up_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/popups/small_pop_up_controller.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_special_behaviours.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/game_initializer.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/intro_scenes.h"
#include "game/app_core/time/calendar_manager.h"
#include "game/app_core/time/proportional_cost_logic.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/widgets/animated_controls.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/app_core/widgets/locked_config.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/app_core/widgets/safe_area.h"
#include "game/app_core/widgets/text_options.h"
#include "game/app_core/widgets/touch_buttons.h"

namespace game {

void RegisterAppCoreComponents(ComponentRegistry& registry) {
  // A component that is written but left out of these lists still compiles, so a new one has to be
  // added by hand, along with its header.
  registry.AddAll<GameInitializer, SingletonManagerSceneLogic, InitializationManager, InitialConfigManager,
                  LoadingScreenLogic, IntroSceneController, IntroVideoSceneController, IdleSceneController>();
  // This call takes no registry, so it acts on state outside the one passed in, and a second call
  // of this function with another registry would repeat it.
  StateBehaviours::Add<IntroLogosBehaviour>();

  registry.AddAll<SceneController, SceneTransitionManager, SceneSpecialBehaviours, CoroutineRunner>();
  registry.AddAll<PopUpManager, PopUpController, PopUpNotCloseController, SmallPopUpController,
                  SmallPopUpNotCloseController, GameVersionErrorPopUpController, InternetNotDetectedPopUpController>();
  registry.AddAll<TimeManager, WebRequestManager, CalendarManager, TimeLabelLogic, GameTimeLabelLogic,
                  ProportionalCostLogic>();
  registry.AddAll<InputManager, InputCamera, GlobalEventDispatcher>();

  registry.AddAll<CustomTweenerManager, LockedConfig, ActivateUIAbleBehaviour, ToggleCanvasState, ToggleEnabledState,
                  UIReferenceSizeComponent, AnimationEvent, LanguageTextOptions, FontsKeeper>();
  registry.AddAll<OrientationManager, ApplySafeAreaToCamera, SafeAreaRect, ContainerSafeAreaUpdater,
                  AutoAspectRatioUpdater>();
  registry.AddAll<SingleTouchButton, SingleSlowTouchButton, AnimatedSlider, MultipleGraphicsToggle>();

  // No build switch surrounds the debug types: they are registered in the same way as the others
  // wherever this function is called.
  registry.AddAll<DebugMenuController, DestroyOnProduction, DebugScreenButtonLogic, DebugHudManager, Reporter,
                  ReporterToggle, QualityLevelToggle, DebugAnalyticTag, DebugAnalyticsList>();
}

}  // namespace game
