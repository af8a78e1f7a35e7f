/*
 * Hands the component classes of the live events to the registry, grouped by their part in the
 * event: managers, hospital scene, departments and missions, rewards, event screens and staff
 * training. The classes are template arguments, not names in strings, so a class that is renamed
 * or removed stops the build here until its entry is changed too.
 */
#include "game/live_events/components.h"

#include "game/live_events/departments/event_department_asset_logic.h"
#include "game/live_events/departments/event_department_logic.h"
#include "game/live_events/missions/event_mission_scene.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/rewards/event_milestone_rewards.h"
#include "game/live_events/rewards/event_rewards_pop_up.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/screens/event_icon_indicator_controller.h"
#include "game/live_events/screens/event_start_and_end.h"
#include "game/live_events/screens/event_time_and_progress_controller.h"
#include "game/live_events/staff_training/staff_training_event_main_scene.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_scene.h"
#include "game/live_events/world/event_hospital.h"
#include "game/live_events/world/hide_show_on_mission_event_state.h"

namespace game {

void RegisterLiveEventsComponents(ComponentRegistry& registry) {
  // The departments reach MissionEventMissionManager through its Instance(), and work out their
  // states from its missions.
  registry.AddAll<MissionEventManager, MissionEventMissionManager, StaffTrainingEventManager,
                  StaffTrainingEventMissionManager>();
  registry.AddAll<EventHospitalMainViewController, EventHospitalHUDController, EventAutoTranslateBehaviour,
                  EventThemeSwitch, HideShowOnMissionEventState, ShowOnMissionEventStateFirstTime,
                  EventPendingRewardsChecker, EventStaffPopulationAnimator>();
  // EventDepartmentLogic and EventDepartmentGridLogic belong together: a department enters itself
  // in the grid each time its Init() runs, and calls the grid when it is clicked.
  registry.AddAll<EventDepartmentLogic, EventDepartmentGridLogic, EventDepartmentAssetLogic,
                  EventMissionSceneController, EventMissionEntryButtonLogic>();
  registry.AddAll<EventMilestoneRewardItem, EventMilestoneRewardsController, EventRewardBarItemPrefabController,
                  EventRewardsPopUpController, EventDepartmentUnlockReward>();
  registry.AddAll<EventTimeAndProgressController, EventIconIndicatorController, EventStartSceneController,
                  EventStartFirstTimeController, EventStartCurrentStatusController, EventEndSceneController>();
  registry.AddAll<StaffTrainingEventMainSceneController, StaffTrainingEventMissionSceneController,
                  StaffTrainingEventMissionEntryButtonLogic, StaffTrainingEventHudButton,
                  StaffTrainingEventIntroductionPopUpController>();
}

}  // namespace game
