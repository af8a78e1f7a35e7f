/*
 * Declares the controller that ties a perk's data row to a scroll view of pages, a row of progress
 * toggles and a title. The row and the model are set once at the start, and the page callback
 * works from them and the lists below.
 */
#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Button;
class PageView;
class Text;
class Toggle;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class PerkCommonItemHandler;
struct PerkSceneModel;

// Shows a page for each level of a department's perk.
class PerkSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;
  void OnBackTransition() override;

  void onButtonPressed();

 private:
  // Must succeed before LoadPerks, which reads _perksData without a test.
  bool FindPerk();
  Routine CloseWhenPossible();
  Routine LoadPerks();
  void DisplayCurrentPerkLevel(int level);
  void OnPageChange(int page);
  void resetProgressSteps();
  void refreshFinalButton(int page);

  Ref<Object> _progressStepsParent;
  Ref<Text> _perkScreenTitleLabel;
  Ref<Button> _buttonNext;
  Ref<Button> _buttonPrevious;
  Ref<Object> _perkParent;
  Ref<AssetLoaderAsyncOperation> _loader;
  Template _perkDisplayPrefab;
  Ref<PageView> _perkScroll;
  std::vector<Ref<Toggle>> _progressSteps;
  // One entry for each value of the perk, in level order, added when that page has finished
  // loading.
  std::vector<Ref<PerkCommonItemHandler>> _instancedPerkViews;
  // Stays 0 until LoadPerks ends.
  int _initialPages = 0;
  std::shared_ptr<PerkSceneModel> _perksSceneModel;
  RowPtr<PerkEntry> _perksData;
  std::string _departmentName;
};

}  // namespace game
