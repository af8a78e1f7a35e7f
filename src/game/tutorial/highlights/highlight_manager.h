#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"

namespace game {

// Highlights, one after another, the buttons that a mission needs.
class HighlightManager : public Singleton<HighlightManager> {
 public:
  // Resumes the sequence saved in the profile.
  void Init();
  void RequestHighlightSequence(const std::string& missionID, int initialIndex = 0);
  void RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex = 0);
  void RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex = 0);
  void RequestHighlightInteraction(const std::string& highlightID);
  void RequestHighlightRefresh();
};

}  // namespace game
