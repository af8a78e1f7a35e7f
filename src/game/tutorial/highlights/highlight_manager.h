#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

// Highlights, one after another, the buttons that a mission needs. One sequence runs at a time, and its progress is
// kept in the profile.
class HighlightManager : public Singleton<HighlightManager> {
 public:
  // Tells the markers the id of the current step, which is empty without one, and whether that step may show.
  static Event<std::string, bool>& onHighlightStatusRefresh();

  // Resumes the sequence saved in the profile.
  void Init();
  void RequestHighlightSequence(const std::string& missionID, int initialIndex = 0);
  // These start the first sequence that waits for this screen or pop-up.
  void RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex = 0);
  void RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex = 0);
  // Moves on if the tapped element is the current step's.
  void RequestHighlightInteraction(const std::string& highlightID);
  void RequestHighlightRefresh();

  // An element's id may be longer than the step's.
  bool IsCurrentHighlightStep(const std::string& highlightID) const;
  // Empty without a running sequence.
  std::string NextHighlightID() const;

 private:
  using Row = MissionsHighlightDataEntry;
  using Column = std::vector<std::string> Row::*;

  void StartOnFocus(Column wanted, Column place, const std::string& placeName, int initialIndex);
  void Start(const std::string& missionID, RowPtr<Row> row, int initialIndex);
  void CheckHiglightSequenceStatus();
  void CheckSpecialHighlightCases();
  // Jumps to the last step whose department stands, and answers whether the current step is not kept waiting.
  bool FollowWaitTargets();
  int StepCount() const { return static_cast<int>(_latestHighlightSequenceData.size()); }

  std::string _latestMissionID;
  // The ids of the running sequence's steps; empty when none runs.
  std::vector<std::string> _latestHighlightSequenceData;
  RowPtr<Row> _latestHighlightSequence;
  int _currentHighlightIndex = 0;
};

}  // namespace game
