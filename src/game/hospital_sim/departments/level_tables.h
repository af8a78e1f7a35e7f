#pragma once

#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

// A department's row in the table of its logic kind; null, with an error logged, when the table lacks it.
struct LevelTables {
  static RowPtr<PatientGeneratorEntry> PatientGenerator(const DepartmentDataEntry& row);
  static RowPtr<CashGeneratorEntry> CashGenerator(const DepartmentDataEntry& row);
  static RowPtr<CashLimiterEntry> CashLimiter(const DepartmentDataEntry& row);
  static RowPtr<EnergyRegeneratorEntry> EnergyRegenerator(const DepartmentDataEntry& row);
  static RowPtr<ContentUnlockerEntry> ContentUnlocker(const DepartmentDataEntry& row);
  static RowPtr<ResearchDepartmentEntry> Research(const DepartmentDataEntry& row);
  // Whichever of the staffed kinds applies; null for the other kinds.
  static RowPtr<DepartmentLogicFields> Staffed(const DepartmentDataEntry& row);
};

void LogIndexOutsideList(int index, size_t size);

// An entry of a design list. An index outside it is logged, and gives the nearest entry.
template <class T>
T EntryAt(const std::vector<T>& values, int index) {
  if (index >= 0 && index < std::ssize(values)) return values[index];
  LogIndexOutsideList(index, values.size());
  return values.empty() ? T() : index < 0 ? values.front() : values.back();
}

// Levels count from 1.
template <class T>
T AtLevel(const std::vector<T>& values, int level) {
  return EntryAt(values, level - 1);
}

}  // namespace game
