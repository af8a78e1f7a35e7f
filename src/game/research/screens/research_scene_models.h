#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;
struct ResearchTopicStatus;

// Opens the details of a research node.
struct ResearchDetailSceneModel : SceneModel {
  ResearchDetailSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchTreeDetailScene) {}

  Ref<HospitalMainViewController> sceneController;
  std::string nodeId;
  bool RequestTutorialHighlightSequence = false;
};

// Opens the tree of one topic.
struct ResearchTreeWindowSceneModel : SceneModel {
  ResearchTreeWindowSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchTreeScene) {}

  Ref<HospitalMainViewController> hospitalMainView;
  std::shared_ptr<ResearchTopicStatus> researchTopicStatus;
};

// Opens the list of research topics.
struct ResearchTopicsWindowSceneModel : SceneModel {
  ResearchTopicsWindowSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchScene) {}

  Ref<HospitalMainViewController> hospitalMainView;
};

}  // namespace game
