#pragma once

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {
class HospitalMainViewController;
}

// What the mission kinds of this folder share. Not for other folders.
namespace game::mission_support {

using View = Ref<HospitalMainViewController>;

// The ids of a design list, which ends at "NONE".
std::span<const std::string> UpToNone(const std::vector<std::string>& ids);

// The first record of the mission, or null.
template <class Record>
std::shared_ptr<Record> FindRecord(const std::vector<std::shared_ptr<Record>>& records, std::string_view id) {
  return FindBy(records, &Record::id, id);
}

// The last record that has the member in a slot, or null.
template <class Record>
std::shared_ptr<Record> FindRecordOfStaff(const std::vector<std::shared_ptr<Record>>& records, int staffId) {
  for (const auto& record : Reversed(records)) {
    if (Holds(record->staffIds, staffId)) return record;
  }
  return nullptr;
}

// Drops the saved records whose row no longer exists, and saves if there were any.
template <class Record, class Rows>
void DropRecordsWithoutRow(std::vector<std::shared_ptr<Record>>& records, const Rows& rows) {
  if (std::erase_if(records, [&](const auto& record) { return !rows.Contains(record->id); }) > 0) SaveProfile();
}

// The rows of a list of ids; none if it starts with "NONE". An id without a row is logged and leaves a null.
template <class Row>
std::vector<RowPtr<Row>> ResolveRows(const std::vector<std::string>& ids, const RowMap<Row>& table,
                                     const std::string& messageIfMissing) {
  std::vector<RowPtr<Row>> rows;
  if (UpToNone(ids).empty()) return rows;
  for (const std::string& id : ids) {
    rows.push_back(table.Get(id));
    if (!rows.back()) GameLog::Log(messageIfMissing + id);
  }
  return rows;
}

// The value from which an objective counts: the present one if it is local, otherwise 0.
int Baseline(const ObjectiveFields& objective, const std::optional<std::string>& hospitalId);

// Runs the objective test on a running mission's record.
bool IsMet(const std::string& missionId, const std::optional<std::string>& hospitalId, const ObjectiveFields& objective,
           int& initialAmount, int& objectiveProgress, bool& forceSave);

// How far a mission has come, from 0 to 1; upgrades count from level 1.
float ObjectiveFraction(int progress, const ObjectiveFields& objective);
// "3/5"; a met objective shows in full.
std::string ProgressText(int progress, int amount, bool met);

// These two refresh the hospital's top bar, unless no hospital is shown.
void ShowMissionCount(const View& view);
void ShowReadyToClaim(const View& view);

void ReportAchievement(const std::string& missionId);

}  // namespace game::mission_support
