#include "game/live_events/components.h"

#include "game/live_events/departments/event_department_asset_logic.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/screens/event_time_and_progress_controller.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/live_events/world/hide_show_on_mission_event_state.h"

namespace game {

void RegisterLiveEventsComponents(ComponentRegistry& registry) {
  registry.Add<EventTimeAndProgressController>();
  registry.AddAll<MissionEventManager, HideShowOnMissionEventState, EventDepartmentAssetLogic,
                  MissionEventMissionManager, StaffTrainingEventManager, StaffTrainingEventMissionManager>();
}

}  // namespace game
