#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/vod_odo_id.h"

namespace game {

// Opens the pages of one tutorial.
struct TutorialSceneModel : SceneModel {
  TutorialSceneModel() : SceneModel(SceneIndexEnum::TutorialScene) {}

  TutorialId ScreenID = TutorialId::None;
};

// Opens the list of tutorial pages.
struct TutorialListSceneModel : SceneModel {
  TutorialListSceneModel() : SceneModel(SceneIndexEnum::TutorialListScene) {}
};

// Opens each screen's tutorial pages on the first visit.
class TutorialManager : public Singleton<TutorialManager> {
 public:
  static void DisplayTutorial(TutorialId viewEnum);
  static void FinishTutorial(TutorialId viewEnum);

  void Describe(Fields& fields) override;
  // True when the tutorial opens.
  bool RequestTutorialOnScreenLoad(TutorialId screenEnum);
  bool HasLatestRequestedTutorial() const { return _latestTutorialRequestedID != TutorialId::None; }
  void RequestLatestRequestedTutorial();
  // Asks whether tutorials should open by themselves.
  void displayTutorialConfirmationPopUp();

  bool EnableDisplayTutorial = true;

 private:
  static void OnTutorialDisplay(const std::string& viewEnum, std::shared_ptr<TutorialSceneModel> model);
  void OnConfirmation(bool accepted);

  TutorialId _latestTutorialRequestedID = TutorialId::None;
};

// A help button.
class TutorialButton : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnTutorialRequest() { TutorialManager::DisplayTutorial(TutorialID); }
  void OnLatestTutorialRequest() { TutorialManager::Instance()->RequestLatestRequestedTutorial(); }

  TutorialId TutorialID = TutorialId::None;

 private:
  void OnStart() override { SetActive(TutorialManager::Instance()->EnableDisplayTutorial); }
};

}  // namespace game
