#include "game/hospital_sim/departments/department_object_logic.h"

#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/profile/local_profile_data.h"
#include "game/store/consumables/consumable_manager.h"

namespace game {
namespace {

// The value of a level in one column of a logic row, or 0 without the row.
template <class Entry, class Owner, class T>
T ValueAt(const RowPtr<Entry>& entry, std::vector<T> Owner::* column, int level) {
  return entry ? AtLevel(*entry.*column, level) : T();
}

RowPtr<PerkEntry> PerkOf(const DepartmentDataEntry& row) {
  return Design().PerkEntriesDataMap.Get(Design().GetPerkIDforDepartmentType(row.departmenttype));
}

float BuilderFactor() {
  const auto consumables = ConsumableManager::Instance();
  return consumables->IsBuilderEffectActive() ? 1 - consumables->GetBuilderConsumableDescriptor()->effectAmountFloat
                                              : 1;
}

float PerkFactor(const std::string& hospitalId) {
  return 1 - PerksHelper::GetPerkBonus(GamePerks::LowerDepartmentBuildTime, hospitalId);
}

}  // namespace

int DepartmentObjectLogic::getStaffSlots(const DepartmentDataEntry& row, int level) {
  if (row.departmentlogictype == DepartmentLogicType::Research) return DepartmentsHelper::GetResearchStaffSlots();
  return ValueAt(LevelTables::Staffed(row), &DepartmentLogicFields::staffslots, level);
}

float DepartmentObjectLogic::getCycleTime(const DepartmentDataEntry& row, int level) {
  switch (row.departmentlogictype) {
    using enum DepartmentLogicType;
    case PatientGenerator:
      return ValueAt(LevelTables::PatientGenerator(row), &PatientGeneratorEntry::patientlapsesecs, level);
    case CashGenerator:
    case SecondaryCashGenerator:
      return ValueAt(LevelTables::CashGenerator(row), &CashGeneratorEntry::patientlapsesecs, level);
    case CashLimiter: return ValueAt(LevelTables::CashLimiter(row), &CashLimiterEntry::patientlapsesecs, level);
    case EnergyRegenerator:
      return ValueAt(LevelTables::EnergyRegenerator(row), &EnergyRegeneratorEntry::stafflapsesecs, level);
    case ContentUnlocker:
      return ValueAt(LevelTables::ContentUnlocker(row), &ContentUnlockerEntry::alertgenerationlapsesecs, level);
    default: return 0;
  }
}

int DepartmentObjectLogic::getPoolCapacity(const DepartmentDataEntry& row, int level) {
  switch (row.departmentlogictype) {
    using enum DepartmentLogicType;
    case PatientGenerator:
      return ValueAt(LevelTables::PatientGenerator(row), &PatientGeneratorEntry::patientcapacity, level);
    case CashGenerator:
    case SecondaryCashGenerator:
      return ValueAt(LevelTables::CashGenerator(row), &CashGeneratorEntry::accumulationcycles, level);
    case CashLimiter: return ValueAt(LevelTables::CashLimiter(row), &CashLimiterEntry::bedsamount, level);
    default: return 0;
  }
}

std::string DepartmentObjectLogic::getPoolCapacityName(const DepartmentDataEntry& row) {
  switch (row.departmentlogictype) {
    using enum DepartmentLogicType;
    case PatientGenerator: return "DepartmentMenus/PopUp_DoUpgrade_Patients";
    case CashGenerator:
    case SecondaryCashGenerator: return "DepartmentMenus/PopUp_DoUpgrade_CashPool";
    case CashLimiter: return "DepartmentMenus/PopUp_DoUpgrade_Beds";
    default: return {};
  }
}

int DepartmentObjectLogic::getMaxLevel(const DepartmentDataEntry& row) {
  const auto maxLevelOf = [](const auto& entry) { return entry ? entry->maxlevel : 0; };
  return row.departmentlogictype == DepartmentLogicType::Research ? maxLevelOf(LevelTables::Research(row))
                                                                  : maxLevelOf(LevelTables::Staffed(row));
}

int DepartmentObjectLogic::getMaxPerkLevel(const DepartmentDataEntry& row) {
  const auto perk = PerkOf(row);
  return perk ? static_cast<int>(perk->perkvalues.size()) : 0;
}

float DepartmentObjectLogic::getConstructionDelay(const DepartmentDataEntry& row,
                                                  const std::shared_ptr<ProfileDepartmentData>& room) {
  const int instance = DepartmentsHelper::GetInstanceUnderWorks(room);
  const float base = EntryAt(row.buildingdelay, std::min(instance, static_cast<int>(row.buildingdelay.size()) - 1));
  return base * PerkFactor(room->HospitalId) * BuilderFactor();
}

float DepartmentObjectLogic::getUpgradeDelay(const DepartmentDataEntry& row, int level, const std::string& hospitalId) {
  const float base =
      row.departmentlogictype == DepartmentLogicType::Research
          ? static_cast<float>(ValueAt(LevelTables::Research(row), &ResearchDepartmentEntry::upgradedelayssecs, level))
          : ValueAt(LevelTables::Staffed(row), &DepartmentLogicFields::upgradedelayssecs, level);
  return base * BuilderFactor() * PerkFactor(hospitalId);
}

float DepartmentObjectLogic::getPerkUpgradeDelay(const DepartmentDataEntry& row, int perkLevel,
                                                 const std::string& hospitalId) {
  const auto perk = PerkOf(row);
  if (!perk) return 0;
  return static_cast<float>(EntryAt(perk->upgradingtime, perkLevel)) * BuilderFactor() * PerkFactor(hospitalId);
}

}  // namespace game
