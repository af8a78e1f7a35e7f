/*
 * Runs one sequence of highlight steps for a mission and tells the markers which step is current.
 * A sequence starts from a mission id, from a screen or pop-up, or from the place saved in the
 * profile; Start copies its step ids and then broadcasts. Taps advance the index, and each refresh
 * may also move it past steps that the hospital's state has made needless. The index is saved in
 * the profile as it moves on, and a finished sequence clears it and broadcasts an empty id, which
 * puts the markers out.
 */
#include "game/tutorial/highlights/highlight_manager.h"

#include "engine/base/text.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

constexpr std::string_view kNothing = "NONE";

struct Markers {
  Event<std::string, bool> refresh;
};

// Without a mission manager nothing counts as completed.
bool IsCompleted(const std::string& missionId) {
  const auto missions = MissionManager::Instance();
  return missions && missions->MissionHasBeenCompleted(missionId);
}

// These columns are indexed by step without further checks, so each needs one entry per step. The
// required statuses are left out because CheckHighlightConditions tests its own range.
bool HasEqualColumns(const MissionsHighlightDataEntry& row) {
  for (const auto* column : {&row.specialtarget, &row.waittarget, &row.specialhighlightcase}) {
    if (column->size() == row.highlightsequence.size()) continue;
    GameLog::LogError("The lists of this highlight sequence differ in length: " + row.missionid);
    return false;
  }
  return true;
}

bool CheckHighlightConditions(const MissionsHighlightDataEntry& row, int index) {
  // A step without a status entry is refused, not treated as "Any".
  if (index >= std::ssize(row.missionstatusrequired)) return false;
  const std::string& required = row.missionstatusrequired[index];
  return required == "Any" || tutorial::MissionStateName(row.missionid) == required;
}

// An unknown name, "NONE" or a room still under construction counts as not built. Rooms are looked
// up in the default hospital, not the active one.
bool IsBuilt(const std::string& departmentName) {
  const auto type = EnumFromName<DepartmentType>(departmentName);
  return type && departmentName != kNothing &&
         Profile().GetOwnedRoomAmountNotInConstruction(*type, Design().getDefaultHospitalId()) > 0;
}

bool WorksInDepartment(int staffId) {
  return std::ranges::any_of(Profile().DepartmentsOwned,
                             [staffId](const auto& room) { return Holds(room->StaffData, staffId); });
}

}  // namespace

Event<std::string, bool>& HighlightManager::onHighlightStatusRefresh() { return Slot<Markers>().refresh; }

void HighlightManager::Init() {
  const std::string mission = Profile().LatestHighlightMissionSelected.value_or("");
  if (!mission.empty()) RequestHighlightSequence(mission, std::max(Profile().LatestHighlightIndex, 0));
}

void HighlightManager::RequestHighlightSequence(const std::string& missionID, int initialIndex) {
  Start(missionID, Design().HighlightDataMap.Get(missionID), initialIndex);
}

void HighlightManager::RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex) {
  StartOnFocus(&Row::onscenefocus, &Row::sceneindexenum, EnumName(sceneIndex), initialIndex);
}

void HighlightManager::RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex) {
  StartOnFocus(&Row::onpopupfocus, &Row::popupsceneindex, EnumName(popUpSceneIndex), initialIndex);
}

// Only the first entry of each column is compared. The search ends at the first matching row even
// if Start then refuses it, so the order of the rows matters.
void HighlightManager::StartOnFocus(Column wanted, Column place, const std::string& placeName, int initialIndex) {
  const auto data = DataManager::Instance();
  if (!data) return;
  for (const RowPtr<Row>& row : data->HighlightDataMap.Values()) {
    const std::vector<std::string>& flags = (*row).*wanted;
    const std::vector<std::string>& places = (*row).*place;
    if (flags.empty() || places.empty() || ToLower(flags.front()) != "true" || places.front() != placeName) continue;
    return Start(row->missionid, row, initialIndex);
  }
}

void HighlightManager::Start(const std::string& missionID, RowPtr<Row> row, int initialIndex) {
  // A refused request leaves the running sequence and its saved progress untouched.
  if (IsCompleted(missionID) || (row && !HasEqualColumns(*row))) return;
  if (row) {
    // The status is tested only for a start from the first step; a sequence resumed at step 2 goes
    // on without it.
    if (initialIndex == 0 && !CheckHighlightConditions(*row, 0)) return;
    _latestHighlightSequence = row;
    // Asking again for the running mission keeps its progress, so returning to a screen does not
    // start it over.
    if (initialIndex == 0 && missionID == _latestMissionID) return;
  }

  _latestMissionID = row ? missionID : "";
  _latestHighlightSequenceData = row ? row->highlightsequence : std::vector<std::string>();
  // Without a row there are no steps, so the null row is not read here. With one, "Slot" and the
  // target "Nurse" become "SlotNurse", which only a marker whose id contains both can match.
  for (int i = 0; i < StepCount(); ++i) {
    if (row->specialtarget[i] != kNothing) _latestHighlightSequenceData[i] += row->specialtarget[i];
  }
  _currentHighlightIndex = initialIndex;
  Profile().LatestHighlightMissionSelected = missionID;
  Profile().LatestHighlightIndex = initialIndex;
  // The markers of a sequence that was dropped would stay on, and no tap could put them out.
  if (row) {
    RequestHighlightRefresh();
  } else {
    onHighlightStatusRefresh()("", false);
  }
}

std::string HighlightManager::NextHighlightID() const {
  return _currentHighlightIndex < StepCount() ? _latestHighlightSequenceData[_currentHighlightIndex] : "";
}

bool HighlightManager::IsCurrentHighlightStep(const std::string& highlightID) const {
  return _currentHighlightIndex < StepCount() && Contains(highlightID, NextHighlightID());
}

// The index moves first, then the status check saves it or ends the sequence, and then the markers
// are told. After the last of 3 steps the index is 3, the status check clears everything, and the
// refresh finds nothing to do.
void HighlightManager::RequestHighlightInteraction(const std::string& highlightID) {
  if (!IsCurrentHighlightStep(highlightID)) return;
  ++_currentHighlightIndex;
  CheckHiglightSequenceStatus();
  RequestHighlightRefresh();
}

void HighlightManager::CheckHiglightSequenceStatus() {
  if (StepCount() == 0 || !MissionManager::Instance()) return;
  if (_currentHighlightIndex < StepCount() && !IsCompleted(_latestMissionID)) {
    Profile().LatestHighlightIndex = _currentHighlightIndex;
    return;
  }
  _latestHighlightSequenceData.clear();
  _latestHighlightSequence = nullptr;
  _currentHighlightIndex = 0;
  // Forgetting the mission lets Start accept it again from the first step.
  _latestMissionID.clear();
  Profile().LatestHighlightMissionSelected = "";
  Profile().LatestHighlightIndex = 0;
  onHighlightStatusRefresh()("", false);
}

void HighlightManager::RequestHighlightRefresh() {
  if (!onHighlightStatusRefresh() || !_latestHighlightSequence || StepCount() == 0) return;
  // Special cases may push the index past the last step, so they come before the status check,
  // which then ends the sequence.
  CheckSpecialHighlightCases();
  CheckHiglightSequenceStatus();
  // Catches a sequence that has just been cleared, and an index past the end that was not cleared
  // for want of a mission manager.
  if (_currentHighlightIndex >= StepCount()) return;

  const std::vector<std::string>& targets = _latestHighlightSequence->waittarget;
  // The status belongs to the step before any jump: FollowWaitTargets may move the index below,
  // and the id sent is read after that.
  const bool isInRequiredState = CheckHighlightConditions(*_latestHighlightSequence, _currentHighlightIndex);
  const bool waitsForNothing = std::all_of(targets.begin() + _currentHighlightIndex, targets.end(),
                                           [](const std::string& target) { return target == kNothing; });
  // When no remaining step waits for a department, the step shows whatever the mission's status,
  // and no jump is tried.
  const bool shows = waitsForNothing || (FollowWaitTargets() && isInRequiredState);
  onHighlightStatusRefresh()(NextHighlightID(), shows);
}

// A member who is already out of every room need not be taken out of one.
void HighlightManager::CheckSpecialHighlightCases() {
  const auto missions = MissionManager::Instance();
  if (!missions || !missions->hospitalController) return;
  const Row& row = *_latestHighlightSequence;
  for (int i = _currentHighlightIndex; i < StepCount(); ++i) {
    if (EnumExtensions::GetParsedEnumValue<SpecialHighlightCase>(row.specialhighlightcase[i]) !=
        SpecialHighlightCase::StaffOut)
      continue;
    const auto member = Profile().GetStaffProfileDataByType(row.specialtarget[i]);
    if (!member) continue;
    // Skips this step and the one after it, along with any before it. With the index at 0 and the
    // staff step at 1, a member who is in no room moves it to 3.
    if (!WorksInDepartment(member->StaffID)) _currentHighlightIndex = i + 2;
    return;
  }
}

// Searches from the end, so the furthest finished department wins: with targets NONE, A, B and
// both built, step 0 becomes step 2. With neither built, step 0 stays and may show because it
// waits for nothing. The index must be within the sequence.
bool HighlightManager::FollowWaitTargets() {
  const std::vector<std::string>& targets = _latestHighlightSequence->waittarget;
  for (int i = StepCount() - 1; i >= _currentHighlightIndex; --i) {
    if (!IsBuilt(targets[i])) continue;
    _currentHighlightIndex = i;
    return true;
  }
  return targets[_currentHighlightIndex] == kNothing;
}

}  // namespace game
