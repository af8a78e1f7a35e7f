#include "game/hospital_sim/components.h"

#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"

namespace game {

void RegisterHospitalSimComponents(ComponentRegistry& registry) {
  registry.AddAll<HospitalSimulationManager, RoomBehaviourBase, CashLimiterRoom, DailyGrindRoom, DepartmentObjectLogic,
                  DepartmentContainerLogic, DepartmentGridLogic, HospitalFloorManager, GameBoostsManager,
                  StaffEnergyRegeneratorManager>();
}

}  // namespace game
