/*
 * Two coroutines hold an action back until its moment has come, and two queries tell what is on
 * screen and how a mission stands.
 */
#include "game/tutorial/tutorial_support.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"

namespace game::tutorial {

// Both arguments are taken by value, so they live in the coroutine while it waits, after the
// caller's own copies have gone.
Routine When(std::function<bool()> condition, std::function<void()> action) {
  co_await WaitUntil(condition);
  action();
}

Routine AfterTransitions(std::function<void()> action) {
  // The wait comes before the test, so the action is put off to the end of the frame even when no
  // transition is running.
  do {
    co_await EndOfFrame();
  } while (!Scenes().IsAvailableForTransition());
  action();
}

bool IsHospitalViewOnScreen() {
  // Requests are tested first, because a pop-up or step that has been asked for counts before it
  // is on screen.
  if (HospitalMainViewController::IsAnyPopUpRequestedForLoadingNow() ||
      HospitalMainViewController::IsThereAVododoRequested())
    return false;
  const auto hospital = ActiveHospital();
  return Scenes().IsAvailableForTransition() && hospital && hospital->IsInFront() && hospital->IsHospitalView;
}

std::optional<std::string> MissionStateName(const std::string& missionId) {
  if (const auto story = MissionManager::Instance()->missionStatus.Get(missionId)) return EnumName(story->missionState);
  if (const auto passive = PassiveMissionManager::Instance()->passiveMissionStatus.Get(missionId))
    return EnumName(passive->passiveMissionState);
  return std::nullopt;
}

}  // namespace game::tutorial
