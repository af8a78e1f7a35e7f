#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Opens the list of tutorial pages.
struct TutorialListSceneModel : SceneModel {
  TutorialListSceneModel() : SceneModel(SceneIndexEnum::TutorialListScene) {}
};

// Opens each screen's tutorial pages on the first visit.
class TutorialManager : public Singleton<TutorialManager> {
 public:
  // True when the tutorial opens.
  bool RequestTutorialOnScreenLoad(TutorialId screenEnum);
  void RequestLatestRequestedTutorial();

  bool EnableDisplayTutorial = true;
};

}  // namespace game
