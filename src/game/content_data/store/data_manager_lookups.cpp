/*
 * Answers questions about the loaded design tables: training levels, hospitals, perks, player
 * levels, video names, skins and general values. The tables must be filled before the answers mean
 * anything. The training queries share one path, in which the rank picks a table, the stat picks a
 * list of levels in it, and the callers count, add up or walk that list. Where nothing matches,
 * the answer is a neutral value such as null, zero or an empty string. The search for a hospital
 * to unlock also asks the mission, hospital and world map code, so its answer changes as the game
 * goes on.
 */
#include "game/content_data/localization/video_download_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/world_map/world_map_helper.h"
#include "game/missions/story/mission_manager.h"

namespace game {
namespace {

bool IsUnlockMissionDone(const std::string& missionId) {
  // "NONE" means that no mission is needed. Otherwise a killed mission counts as much as a
  // completed one.
  if (missionId == "NONE") return true;
  const auto missions = MissionManager::Instance();
  return missions->MissionHasBeenCompleted(missionId) || missions->MissionHasBeenKilled(missionId);
}

// The search starts from 0, so an empty map gives 0.
template <class Row>
int LargestKey(const RowMap<Row, int>& map) {
  int largest = 0;
  for (const auto& [key, row] : map) largest = std::max(largest, key);
  return largest;
}

}  // namespace

// The pointer leads to a member of this manager, so the caller must not free it or keep it longer
// than the manager. A rank outside the listed ones gives null.
const TrainingTable* DataManager::getTrainingDataForStaffRank(StaffRank staffRank) const {
  switch (staffRank) {
    case StaffRank::GOLD: return &StaffTrainingConfigGold;
    case StaffRank::SILVER: return &StaffTrainingConfigSilver;
    case StaffRank::NONE: return &StaffTrainingConfigNone;
    case StaffRank::DIAMOND: return &StaffTrainingConfigDiamond;
    case StaffRank::SEASONAL: return &StaffTrainingConfigSeasonal;
  }
  return nullptr;
}

// Returns a view into the table, not a copy, so it must not outlive a change to that table. An
// unknown rank or a stat without levels gives an empty view, which lets callers loop without a
// check.
std::span<const RowPtr<StaffTrainingConfigEntry>> DataManager::TrainingLevels(StaffRank rank,
                                                                              TrainingItemTypes stat) const {
  const TrainingTable* table = getTrainingDataForStaffRank(rank);
  if (const auto* levels = table ? table->Find(stat) : nullptr) return *levels;
  return {};
}

int DataManager::getMaxLevelForRankAndTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const {
  return static_cast<int>(TrainingLevels(staffRank, trainingStat).size());
}

// Spends the points on the levels in order. With costs of 10, 20 and 30, 35 points pay for two
// levels: the result is 2, with 5 points remaining and 30 as the price of the next level. That
// last output is the full price, not what is still lacking.
int DataManager::getCurrentTrainingStatLevelByStaffType(const StaffDataEntry& staffDataEntry,
                                                        TrainingItemTypes trainingStat, float currentStatPoints,
                                                        float& pointsRemainingForNextLevel,
                                                        float& pointsUntilNextLevel) const {
  pointsRemainingForNextLevel = currentStatPoints;
  pointsUntilNextLevel = 0;
  const auto levels = TrainingLevels(staffDataEntry.staffrank, trainingStat);
  size_t level = 0;
  // A level that is out of reach does not end the walk: a later, cheaper one can still be passed.
  for (const auto& row : levels) {
    const auto required = static_cast<float>(row->pointsrequired);
    if (pointsRemainingForNextLevel >= required) {
      pointsRemainingForNextLevel -= required;
      ++level;
    }
    // The check keeps the index inside the list once the last level is passed. The output then
    // keeps its earlier value: 60 points in the example give level 3 and still 30.
    if (level < levels.size()) pointsUntilNextLevel = static_cast<float>(levels[level]->pointsrequired);
  }
  return static_cast<int>(level);
}

// For callers that need only the level; the two other outputs are dropped.
int DataManager::getCurrentTrainingStatLevelByStaffType(const StaffDataEntry& staffDataEntry,
                                                        TrainingItemTypes trainingStat, float currentStatPoints) const {
  float remaining = 0;
  float untilNext = 0;
  return getCurrentTrainingStatLevelByStaffType(staffDataEntry, trainingStat, currentStatPoints, remaining, untilNext);
}

int DataManager::getTotalPointsForMaxStaffTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const {
  int total = 0;
  for (const auto& row : TrainingLevels(staffRank, trainingStat)) total += row->pointsrequired;
  return total;
}

float DataManager::getTrainingStatBoostForLevel(std::string_view staffTypeId, TrainingItemTypes trainingStat,
                                                int level) const {
  const auto staff = StaffConfigurationDataMap.Get(staffTypeId);
  return staff ? getTrainingStatBoostForLevel(*staff, trainingStat, level) : 0;
}

float DataManager::getTrainingStatBoostForLevel(const StaffDataEntry& staffConfigurationData,
                                                TrainingItemTypes trainingStat, int level) const {
  const auto levels = TrainingLevels(staffConfigurationData.staffrank, trainingStat);
  // Levels count from 1 while the list counts from 0, so level 1 reads the first row. Level 0 and
  // levels beyond the list give no boost.
  return level >= 1 && level <= std::ssize(levels) ? levels[level - 1]->boostgiven : 0;
}

std::vector<std::string> DataManager::getHospitalIds() const { return HospitalEntriesData.Keys(); }

std::string DataManager::getDefaultHospitalId() const {
  // The first hospital in the table's own order is the default.
  return HospitalEntriesData.empty() ? "" : HospitalEntriesData.begin()->second->hospitalid;
}

std::string DataManager::getEventHospitalId(std::string_view eventId) const {
  if (eventId.empty()) return "";  // A row without an event must not match.
  for (const auto& [id, row] : HospitalEntriesData) {
    if (row->eventid == eventId) return row->hospitalid;
  }
  return "";
}

// Returns the first locked hospital whose level and mission conditions are both met, or null if
// there is none or the world map is still locked. A negative leveltounlock turns the level
// condition off; a value of 12 passes at level 12 but not at 11.
RowPtr<HospitalDataEntry> DataManager::GetHospitalToUnlock(int currentLevel) const {
  for (const auto& [id, row] : HospitalEntriesData) {
    if (HospitalHelper::IsHospitalLocked(row->hospitalid) &&
        (row->leveltounlock < 0 || currentLevel >= row->leveltounlock) && IsUnlockMissionDone(row->missiontounlock) &&
        WorldMapHelper::IsWorldMapUnlocked()) {
      return row;
    }
  }
  return nullptr;
}

// If several perks belong to the type, the first in the table's order is returned.
GamePerks DataManager::GetPerkIDforDepartmentType(DepartmentType type) const {
  for (const auto& [perk, row] : PerkEntriesDataMap) {
    if (row->departmenttype == type) return perk;
  }
  return GamePerks::None;
}

// Takes the highest key and not the number of rows, so gaps do no harm: levels 1, 2 and 5 give 5.
PlayerRankAndLevel DataManager::GetMaxPlayerRankAndLevel() const {
  return {.Level = LargestKey(PlayerLevelDataMap), .Rank = LargestKey(PlayerRankDataMap)};
}

std::string DataManager::GetVideofilenameFromMovieEpisodeId(std::string_view movieEpisodeID) const {
  const auto row = MovieEpisodesDataMap.Get(movieEpisodeID);
  // The language code goes between the base and the end suffix. Snippets, below, have no end
  // suffix.
  return row ? row->filenamebase + VideoDownloadManager::GetLanguageFilenameCode() + row->filenameendsuffix + ".mp4"
             : "";
}

std::string DataManager::GetVideofilenameFromMovieEpisodeSnippetId(std::string_view movieEpisodeSnippetID) const {
  const auto row = MovieEpisodesSnippetsDataMap.Get(movieEpisodeSnippetID);
  return row ? row->filenamebase + VideoDownloadManager::GetLanguageFilenameCode() + ".mp4" : "";
}

RowPtr<SkinCompositionEntry> DataManager::GetSkinCompositeBySkinIdAndType(std::string_view skinId,
                                                                          SkinCompositeType compositeType) const {
  for (const auto& row : SkinCompositionBySkinIdDataMap.Get(skinId)) {
    if (row->skincompositetype == compositeType) return row;
  }
  return nullptr;
}

const GeneralDataEntry& DataManager::GeneralValue(GeneralDataEntriesId id) const {
  // One shared default row stands in for missing ids. It lives until the program ends, so callers
  // can hold the reference and need no null check.
  static const GeneralDataEntry kMissing;
  const auto* row = GeneralDataMap.Find(id);
  return row ? **row : kMissing;
}

}  // namespace game
