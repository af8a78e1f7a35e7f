#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;

// Opens the details of a research node.
struct ResearchDetailSceneModel : SceneModel {
  ResearchDetailSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchTreeDetailScene) {}

  Ref<HospitalMainViewController> sceneController;
  std::string nodeId;
  bool RequestTutorialHighlightSequence = false;
};

// Opens the list of research topics.
struct ResearchTopicsWindowSceneModel : SceneModel {
  ResearchTopicsWindowSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchScene) {}

  Ref<HospitalMainViewController> hospitalMainView;
};

}  // namespace game
