/*
 * Hands the simulation's component types to a registry in three groups: the managers, the parts of
 * the grid and its departments, and the special rooms. The department loading code looks some of
 * them up on instantiated templates, such as DepartmentObjectLogic and ConstructionRoom.
 */
#include "game/hospital_sim/components.h"

#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/rooms/cash_generator_room.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_sim/rooms/construction_room.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_sim/rooms/energy_regenerator_room.h"
#include "game/hospital_sim/rooms/expansion_floor_room.h"
#include "game/hospital_sim/rooms/patient_generator_room.h"
#include "game/hospital_sim/rooms/research_department_room.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"

namespace game {

void RegisterHospitalSimComponents(ComponentRegistry& registry) {
  registry.AddAll<HospitalSimulationManager, HospitalFloorManager, GameBoostsManager, StaffEnergyRegeneratorManager>();
  // DepartmentConstructionSelection has no include under its own name; it is implemented next to
  // DepartmentContainerLogic.
  registry.AddAll<DepartmentGridLogic, HospitalFloor, DepartmentContainerLogic, DepartmentObjectLogic,
                  DepartmentConstructionSelection, DepartmentEditStaffLogic, ConstructionRoom>();
  // SecondaryCashGeneratorRoom likewise comes with one of the headers above, not with one named
  // after it.
  registry.AddAll<PatientGeneratorRoom, CashGeneratorRoom, SecondaryCashGeneratorRoom, CashLimiterRoom,
                  EnergyRegeneratorRoom, DailyGrindRoom, ResearchDepartmentRoom, ExpansionFloorRoom>();
}

}  // namespace game
