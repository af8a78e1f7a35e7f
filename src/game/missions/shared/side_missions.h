#pragma once

#include "game/content_data/rows/vod_odo_id.h"
#include "game/services/analytics/analytics_manager.h"

// What the side tasks, the daily missions and the grind missions share. Not for other folders.
namespace game::mission_support {

// The surgery that one of these missions opens.
struct SideSurgery {
  std::string missionId;
  AnalyticsManager::MissionTypeIdentifier kind{};
  std::string operationType;
  int difficulty = 0;
  int reputation = 0;
  std::vector<std::string> operations;
  std::vector<std::string> descriptions;
  bool needsStaffEnergy = false;
};

void OpenSurgery(const SideSurgery& surgery, bool fromNarrative);

// An index below the size; 0 for a size of 0.
int RandomIndex(size_t size);

// Draws which operations a new record uses.
template <class Record, class Row>
void DrawOperations(Record& record, const Row& row) {
  record.operation1Number = RandomIndex(row.operationid1st.size());
  record.operation2Number = RandomIndex(row.operationid2nd.size());
  record.operation3Number = RandomIndex(row.operationid3rd.size());
}

// The one to three operations that were drawn; "None" ends them.
template <class Record, class Row>
std::vector<std::string> DrawnOperations(const Record& record, const Row& row) {
  std::vector<std::string> operations;
  const auto take = [&](const std::vector<std::string>& choices, int drawn) {
    if (drawn < 0 || drawn >= std::ssize(choices) || (!operations.empty() && choices[drawn] == "None")) return false;
    operations.push_back(choices[drawn]);
    return true;
  };
  if (take(row.operationid1st, record.operation1Number) && take(row.operationid2nd, record.operation2Number)) {
    take(row.operationid3rd, record.operation3Number);
  }
  return operations;
}

// Whether the story has come far enough for side tasks and daily missions.
bool IsUnlockMissionDone();

// The general value for the minutes between two surgery tasks; logged if it is missing.
std::optional<float> MinutesBetweenOperations();

// Whether the hospital's story asks for this type of surgery, or the last side task did.
bool IsSurgeryTypeTaken(const std::string& operationType, const std::string& hospitalId);

bool IsSocialLoginCandidate(VodOdoID step, const std::string& missionId);
// Shows the way to the social login if this mission is the one that teaches it, and answers whether it did.
bool TryShowSocialLoginTutorial(const std::string& missionId);

}  // namespace game::mission_support
