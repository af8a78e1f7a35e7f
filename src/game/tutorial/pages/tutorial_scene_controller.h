#pragma once

#include "engine/base/date_time.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/vod_odo_id.h"

namespace engine {
class Animator;
class PageView;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;

// Plays the animator of the page in view, and stops the others.
class TutorialAnimationsHandler : public Component {
 public:
  void Describe(Fields& fields) override;
  void AddAnimator(Ref<Animator> animator) { _tutorialAnimators.push_back(animator); }
  void PlayPage(int page) const;

 private:
  // In the order of the pages.
  std::vector<Ref<Animator>> _tutorialAnimators;
};

// Adds a last page to a tutorial that is read for the first time.
class TutorialCommonItemHandler : public Component {
 public:
  void Describe(Fields& fields) override;
  // Answers the new page's animator, if it has one.
  Ref<Animator> CreateCommonItem() const;

 private:
  Ref<Object> _tutorialSlotsContainer;
  Template _tutorialCommonObject;
};

// Shows the pages of one tutorial. The close button is on the last.
class TutorialSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;
  void OnBackTransition() override;
  void onButtonPressed();

 private:
  Routine LoadPages();
  void ResetPageIndicator();
  void RefreshFinalButton(int page);
  void OnPageChange(int page);

  // One for each page that a tutorial may have.
  std::vector<Ref<Toggle>> progressSteps;
  Ref<Object> _contentLoading, _buttonClose, _tutorialParent;
  Ref<Text> _tutorialTitleLabel;
  Ref<Button> _buttonNext, _buttonPrevious;
  Ref<AssetLoaderAsyncOperation> _loader;

  TutorialId _screenId = TutorialId::None;
  Ref<PageView> _tutorialScroll;
  Ref<TutorialAnimationsHandler> _tutorialAnimationsHandler;
  int _initialPages = 0;
  DateTime _tutorialStepStartTime;
};

// One line of the list of tutorials.
class TutorialListElement : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(RowPtr<TutorialDataEntry> data);
  void OnClick();

 private:
  RowPtr<TutorialDataEntry> _data;
  Ref<Text> _tutorialTitleText;
  Ref<Image> _picture;
  OrderedMap<TutorialId, PicturePtr> _pictures;
};

// The list of all tutorials.
class TutorialListSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;

 private:
  Ref<Object> _tutorialElementParent;
  Template _tutorialListElement;
};

}  // namespace game
