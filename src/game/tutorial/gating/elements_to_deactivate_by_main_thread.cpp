/*
 * Switches parts of a screen off or on according to how far the story has come. ApplyStoryGating
 * runs the deactivating rules below a screen; each rule first tests its mission or story step,
 * then asks a virtual hook for extra conditions, and only then touches its elements. Highlighting
 * rules follow the same path but switch elements on. The staff slot rules answer the hook from
 * edit mode and the last screen shown.
 */
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// The passive missions are asked only when the story missions say no. Both managers are used
// unchecked, so they must exist by then.
bool IsActiveMission(const std::string& id) {
  return MissionManager::Instance()->isMissionActive(id) || PassiveMissionManager::Instance()->isMissionActive(id);
}

}  // namespace

void ElementsToDeactivateByMainThread::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, missionIDToDeactivatetOn, mainThreadToDeactivateOn, elementsToDeactivate, buttonsToDisable);
}

void ElementsToDeactivateByMainThread::TryToDeactivate() {
  const bool hasStory = bool(MissionManager::Instance());
  const bool hasPassive = bool(PassiveMissionManager::Instance());
  const auto profiles = ProfileManager::Instance();
  if (!hasStory || !hasPassive || !profiles || !profiles->IsInitialized) {
    GameLog::LogError(
        "Unable to try to deactivate elements by main thread because MissionManager or PassiveMissionManager or "
        "ProfileManager is null");
    // Three true values here mean that the profile manager exists but is not initialized yet.
    return GameLog::LogErrorFormat("MissionManager: {0}, PassiveMissionManager: {1}, ProfileManager: {2}", hasStory,
                                   hasPassive, bool(profiles));
  }
  // A mission id takes precedence, and the story step is then ignored. Without one the step must
  // match exactly: a rule for step 3 does nothing at step 4.
  const bool isDue = missionIDToDeactivatetOn.empty()
                         ? ProfileManager::Instance()->GetMainNarrativeThread(Design().getDefaultHospitalId()) ==
                               mainThreadToDeactivateOn
                         : IsActiveMission(missionIDToDeactivatetOn);
  if (!isDue || !checkForContainerSpecificConditions()) return;
  for (const auto& element : elementsToDeactivate) ShowPart(element, false);
  for (const auto& button : buttonsToDisable) {
    if (button) button->interactable = false;
  }
}

void ElementsToHighlightByMainThread::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, missionIDToHighlightOn, mainThreadToHighlightOn, elementsToHighlight);
}

void ElementsToHighlightByMainThread::TryToHighlight() {
  if (!missionIDToHighlightOn.empty()) {
    if (!IsActiveMission(missionIDToHighlightOn)) return;
  } else if (ProfileManager::Instance() &&
             ProfileManager::Instance()->GetMainNarrativeThread(ActiveHospitalId()) != mainThreadToHighlightOn) {
    // Only a rule for step 0 puts its elements out once the story has moved on; one for step 2
    // leaves them as they are at step 3.
    if (mainThreadToHighlightOn == 0) ToggleHighlights(false);
    return;
  }
  if (checkForContainerSpecificConditions()) ToggleHighlights(true);
}

void ElementsToHighlightByMainThread::ToggleHighlights(bool value) {
  for (const auto& element : elementsToHighlight) ShowPart(element, value);
}

// The two flags work differently. Edit mode must equal its flag, so false demands that it is off,
// and having no active hospital counts as off. The mission flag only narrows: false accepts any
// screen.
bool StaffSlotElementsByMainThreadConditions::checkForSpecificConditions(bool applyToEditMode,
                                                                         bool applyToPassiveMission) {
  const auto hospital = ActiveHospital();
  if (applyToEditMode != (hospital && hospital->isInEditMode)) return false;
  return !applyToPassiveMission || Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::MissionMainScene;
}

void StaffSlotElementsToDeactivateByMainThread::Describe(Fields& fields) {
  ElementsToDeactivateByMainThread::Describe(fields);
  FIELDS(fields, deactivateInEditMode, deactivateInPassiveMission);
}

void StaffSlotElementsToHighlightByMainThread::Describe(Fields& fields) {
  ElementsToHighlightByMainThread::Describe(fields);
  FIELDS(fields, highlightInEditMode, highlightInPassiveMission);
}

// Inactive children are searched too, so that a closed panel's parts are already switched off when
// it opens.
void ApplyStoryGating(const Component& screen) {
  for (const auto& rule : screen.GetComponentsInChildren<ElementsToDeactivateByMainThread>(Search::IncludeInactive)) {
    rule->TryToDeactivate();
  }
}

}  // namespace game
