#pragma once

#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

// Opens the details of a research node.
struct ResearchDetailSceneModel : SceneModel {
  ResearchDetailSceneModel() { sceneIndex = SceneIndexEnum::MedicalResearchTreeDetailScene; }

  Ref<HospitalMainViewController> sceneController;
  std::string nodeId;
  bool RequestTutorialHighlightSequence = false;
};

// Opens the list of research topics.
struct ResearchTopicsWindowSceneModel : SceneModel {
  ResearchTopicsWindowSceneModel() { sceneIndex = SceneIndexEnum::MedicalResearchTopicsScene; }

  Ref<HospitalMainViewController> hospitalMainView;
};

}  // namespace game
