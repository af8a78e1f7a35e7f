/*
 * Looks up the design row that matches a department's kind of logic. Each typed accessor hands its
 * own table to the shared Find, which uses the department's logicentryid as the key and logs a
 * miss. Staffed picks among those accessors by logic type and returns the result as the common
 * base row, so callers can read the shared fields without knowing the kind.
 */
#include "game/hospital_sim/departments/level_tables.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"

namespace game {
namespace {

template <class Entry>
RowPtr<Entry> Find(const RowMap<Entry>& table, const DepartmentDataEntry& row, std::string_view tableName) {
  // The key is the logic entry id, not the department type, so the same id can exist in several
  // tables and mean a different row in each.
  RowPtr<Entry> entry = table.Get(row.logicentryid);
  if (!entry) GameLog::LogErrorFormat("LogicId {0} doesn't exist in {1} data!!", row.logicentryid, tableName);
  return entry;
}

}  // namespace

RowPtr<PatientGeneratorEntry> LevelTables::PatientGenerator(const DepartmentDataEntry& row) {
  return Find(Design().PatientGeneratorDataMap, row, "PatientGenerator");
}

RowPtr<CashGeneratorEntry> LevelTables::CashGenerator(const DepartmentDataEntry& row) {
  return Find(Design().CashGeneratorDataMap, row, "CashGenerator");
}

RowPtr<CashLimiterEntry> LevelTables::CashLimiter(const DepartmentDataEntry& row) {
  return Find(Design().CashLimiterDataMap, row, "CashLimiter");
}

RowPtr<EnergyRegeneratorEntry> LevelTables::EnergyRegenerator(const DepartmentDataEntry& row) {
  return Find(Design().EnergyRegeneratorDataMap, row, "EnergyRegenerator");
}

RowPtr<ContentUnlockerEntry> LevelTables::ContentUnlocker(const DepartmentDataEntry& row) {
  return Find(Design().ContentUnlockerDataMap, row, "ContentUnlocker");
}

RowPtr<ResearchDepartmentEntry> LevelTables::Research(const DepartmentDataEntry& row) {
  return Find(Design().ResearchDepartmentDataMap, row, "ResearchDepartment");
}

RowPtr<DepartmentLogicFields> LevelTables::Staffed(const DepartmentDataEntry& row) {
  switch (row.departmentlogictype) {
    case DepartmentLogicType::PatientGenerator: return PatientGenerator(row);
    case DepartmentLogicType::CashGenerator:
    // Both cash kinds share one table.
    case DepartmentLogicType::SecondaryCashGenerator: return CashGenerator(row);
    case DepartmentLogicType::CashLimiter: return CashLimiter(row);
    case DepartmentLogicType::EnergyRegenerator: return EnergyRegenerator(row);
    case DepartmentLogicType::ContentUnlocker: return ContentUnlocker(row);
    // Research and other kinds end here quietly: null is a normal answer, so nothing is logged.
    default: return nullptr;
  }
}

// Being an ordinary function, it lets the EntryAt template report without its header including the
// log.
void LogIndexOutsideList(int index, size_t size) {
  GameLog::LogErrorFormat("Index {0} is outside a design list of {1} entries", index, static_cast<int>(size));
}

}  // namespace game
