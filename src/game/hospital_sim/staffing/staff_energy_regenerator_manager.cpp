/*
 * Restores energy to staff who are neither in a department nor busy with a task. All managers work
 * on one shared list: init fills it from the owned staff, and the assignment events take members
 * out or put them back. doUpdateStaffEnergy has to be called from outside, as the clock handler
 * here only notes the time and whether a catch-up is running. Members leave the list once they are
 * full.
 */
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// Kept outside the component so that every manager and the static methods reach the same list.
struct IdleStaff {
  std::vector<std::shared_ptr<ProfileStaffData>> inRegeneration;
};

auto& StaffInRegeneration() { return Slot<IdleStaff>().inRegeneration; }

// Answers whether the member was added: one who is full or listed is not.
bool Enlist(const std::shared_ptr<ProfileStaffData>& staff) {
  if (staff->isAtFullEnergy() || Holds(StaffInRegeneration(), staff)) return false;
  StaffInRegeneration().push_back(staff);
  return true;
}

// A missing row counts as 0; for the cycle time that switches regeneration off, as Regenerate then
// returns at once.
float Setting(const char* id) {
  const auto row = Design().StaffEnergyManagerConfigDataMap.Get(id);
  return row ? row->energyconfigurationamount : 0;
}

}  // namespace

void StaffEnergyRegeneratorManager::ForgetStaff() { StaffInRegeneration().clear(); }

bool StaffEnergyRegeneratorManager::IsRegenerating(const std::shared_ptr<ProfileStaffData>& staff) {
  return Holds(StaffInRegeneration(), staff);
}

void StaffEnergyRegeneratorManager::init() {
  _onFastSimulation = false;
  HospitalSimulationManager::OnSimulationUpdateEvent().AddUnique(this,
                                                                 &StaffEnergyRegeneratorManager::simulationUpdate);
  HospitalSimulationManager::OnFastSimulationEndEvent().AddUnique(this,
                                                                  &StaffEnergyRegeneratorManager::onFastSimulationEnd);
  _currentTime = HospitalSimulationManager::Instance()->CurrentSimulationTime;
  // The amount is cut to whole points, so a setting of 2.9 restores 2 for each cycle.
  _energyRegeneratedPerCycle = TruncateToInt(Setting(c_configIDEnergyRestoredAmount));
  _lapseInSecsForEnergyRegeneration = Setting(c_configIDRestorationCycleTime);

  for (const auto& staff : Profile().StaffOwned) {
    const int id = staff->StaffID;
    if (ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(id) || UsedStaffManager::Instance()->IsBusy(id))
      continue;
    // Energy is brought up to date first, so that a member who becomes full by it is never listed.
    Regenerate(*staff, TimeManager::Now());
    Enlist(staff);
  }
}

void StaffEnergyRegeneratorManager::simulationUpdate(DateTime currentTime, bool isFastSimulation) {
  _currentTime = currentTime;
  _onFastSimulation = isFastSimulation;
}

// During a catch-up, energy must follow the simulated moment; the present time would grant the
// whole absence at the first step.
DateTime StaffEnergyRegeneratorManager::ReferenceTime() const {
  return _onFastSimulation ? _currentTime : TimeManager::Now();
}

void StaffEnergyRegeneratorManager::Regenerate(ProfileStaffData& staff, DateTime time) const {
  // A cycle of zero or negative length has no meaning as an interval, so nothing is restored.
  if (_lapseInSecsForEnergyRegeneration <= 0) return;
  staff.checkForEnergyRegenerationUpdate(time, _lapseInSecsForEnergyRegeneration,
                                         static_cast<float>(_energyRegeneratedPerCycle));
}

void StaffEnergyRegeneratorManager::doUpdateStaffEnergy() {
  const DateTime time = ReferenceTime();
  for (const auto& staff : StaffInRegeneration()) Regenerate(*staff, time);
  // Full members are dropped in a second pass, because erasing inside the loop above would
  // invalidate its iterators.
  std::erase_if(StaffInRegeneration(), [](const auto& staff) { return staff->isAtFullEnergy(); });
}

void StaffEnergyRegeneratorManager::onStaffAssignedToTask(std::shared_ptr<ProfileStaffData> staff) {
  std::erase(StaffInRegeneration(), staff);
}

void StaffEnergyRegeneratorManager::onStaffUnassignedFromTask(std::shared_ptr<ProfileStaffData> staff) {
  // Regeneration is started only for a member who was newly listed, so a repeated call does not
  // start it again for one who is already recovering.
  if (staff && Enlist(staff))
    Profile().startStaffEnergyRegeneration(staff, ReferenceTime().ToFileTimeUtc(), _onFastSimulation);
}

void StaffEnergyRegeneratorManager::onStaffMaxEnergyIncreased(std::shared_ptr<ProfileStaffData> staff) {
  // A higher maximum can leave a member who was full short of it, so the same path as for a freed
  // member applies.
  onStaffUnassignedFromTask(std::move(staff));
}

void StaffEnergyRegeneratorManager::onNewStaffAdded(std::shared_ptr<ProfileStaffData> staff) {
  onStaffUnassignedFromTask(std::move(staff));
}

void StaffEnergyRegeneratorManager::onStaffEnergyIncreased(std::shared_ptr<ProfileStaffData> staff) {
  // A partial gain keeps the member listed for the rest.
  if (staff && staff->isAtFullEnergy()) std::erase(StaffInRegeneration(), staff);
}

}  // namespace game
