/*
 * Moves the story on by writing mission records straight into the profile. FinishStoryThrough
 * walks the main missions in the order of their table and hands each to FinishMission, which marks
 * it as killed, takes it off the lists and goes on to the missions it kills. Profile and design
 * tables must both be loaded.
 */
#include "support/story.h"

#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"

namespace testing_support {

using namespace game;

namespace {

bool IsFinished(const std::string& id) {
  // A mission without a record counts as unfinished.
  const auto saved = Profile().MissionStates.Get(id);
  return saved && saved->missionState == MissionStates::Killed;
}

// The passive missions of an episode that this mission leads to.
void FinishPassiveMissionsAfter(const std::string& storyId) {
  const DataManager& design = *DataManager::Instance();
  for (const auto& [id, row] : design.PassiveMissionDataMap) {
    const ConditionDataEntry& condition = *design.ConditionsDataMap.At(row->conditionid);
    // One match is enough: a passive mission that waits for several missions is finished as soon
    // as the first of them is.
    if (condition.containerepisode > 0 && std::ranges::count(condition.missionidssucceed, storyId) > 0)
      FinishMission(id);
  }
}

}  // namespace

void FinishMission(const std::string& id) {
  const auto isThis = [&](const auto& record) { return record->id == id; };
  // Passive missions have their own map and list, so the table that holds the id decides which are
  // edited.
  if (Design().PassiveMissionDataMap.Contains(id)) {
    Profile().PassiveMissionStates.Set(
        id, std::make_shared<ProfilePassiveMissionData>(ProfilePassiveMissionData{PassiveMissionStates::Killed}));
    std::erase_if(Profile().ListPassiveMissions, isThis);
    return;
  }
  // Keeps the narrative thread from stepping twice for one mission. It also ends the recursion
  // below when missions kill each other, since the record is set before the recursion starts.
  if (IsFinished(id)) return;
  const auto row = Design().MissionDataMap.At(id);
  if (row->grouptype == GroupType::Main) Profile().StepMainNarrativeThread(row->availableinhospitalid);
  Profile().MissionStates.Set(
      id, std::make_shared<ProfileMissionData>(ProfileMissionData{.missionState = MissionStates::Killed}));
  std::erase_if(Profile().ListMissions, isThis);
  std::erase_if(Profile().HiddenMissions, isThis);
  for (const std::string& killed : row->missionstokillonfinish) FinishMission(killed);
}

void FinishStoryThrough(const std::string& lastId) {
  for (const auto& [id, row] : Design().MissionDataMap) {
    if (row->grouptype != GroupType::Main) continue;
    FinishMission(id);
    // Returns before the passive missions of the last one, so those that only lastId leads to stay
    // open. An id that is not a main mission never matches, and the whole main story gets
    // finished.
    if (id == lastId) return;
    FinishPassiveMissionsAfter(id);
  }
}

std::vector<std::string> ListedStoryAssignments() {
  std::vector<std::string> ids;
  for (const auto& record : Profile().ListPassiveMissions) {
    const auto row = Design().PassiveMissionDataMap.At(record->id);
    if (Design().ConditionsDataMap.At(row->conditionid)->containerepisode > 0) ids.push_back(record->id);
  }
  return ids;
}

}  // namespace testing_support
