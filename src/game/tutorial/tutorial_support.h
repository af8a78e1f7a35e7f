#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_transition_manager.h"

// Small steps that the parts of the tutorial share.
namespace game::tutorial {

// The staff member who guides the player.
inline constexpr const char* kGuideStaffType = "Nurse_Barry";

// The controller of a screen that is open, covered or not; otherwise null.
template <class Controller>
Ref<Controller> OnScreen(SceneIndexEnum index) {
  return SceneTransitionManager::Instance()->GetLastSceneControllerOnScreenOfType(index).template As<Controller>();
}

// Runs the action as soon as the condition holds, which may be at once.
Routine When(std::function<bool()> condition, std::function<void()> action);
// Runs the action at the end of the first frame in which no screen is loading or closing.
Routine AfterTransitions(std::function<void()> action);

// Whether the hospital is in front with nothing over it: no pop-up, no guided step, and nothing loading.
bool IsHospitalViewOnScreen();

// The name of the state of a story mission, or else of a passive one; none for any other id.
std::optional<std::string> MissionStateName(const std::string& missionId);

}  // namespace game::tutorial
