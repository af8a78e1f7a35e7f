/*
 * Declares the window that lists research topics and the entries it is made of. The controller is
 * the table's own data source: the table asks it for the number, width and content of cells, and
 * each cell carries two topic entries. Both levels work from shared ResearchTopicStatus objects,
 * the controller holding the list and each entry holding one.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/table_view.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/research/screens/research_scene_models.h"
#include "game/research/topics/research_topic_status.h"

namespace game {

class CustomSFXController;

// One topic in the list: its title, level and progress.
class ResearchTopicListItem : public Component {
 public:
  static constexpr const char* RESEARCH_TOPIC_LEVEL_LOC_KEY = "Research/Topic_Level_Title";

  void Describe(Fields& fields) override;
  // Without a topic the entry is hidden.
  void Initialize(std::shared_ptr<ResearchTopicStatus> topic);
  void OnClick();

 private:
  bool IsFinishedForGood() const;
  void Show(bool visible);

  Ref<Text> title, level, completedPercent;
  Ref<Image> picture;
  Ref<CanvasGroup> availableCanvasGroup, lockedCanvasGroup, completedCanvasGroup;
  Ref<Animator> animator;
  Ref<Slider> progressBar;
  Ref<Button> button;
  std::shared_ptr<ResearchTopicStatus> _researchLiveData;
};

// A pair of topics.
class ResearchTopicListCellItem : public TableViewCell {
 public:
  void Describe(Fields& fields) override { FIELDS(fields, researchTopicListItems); }

  // This size and the divisor in CellCount must agree; changing only one would leave topics out or
  // ask for cells with nothing to show.
  std::array<Ref<ResearchTopicListItem>, 2> researchTopicListItems;
};

// The list of research topics, the available ones first.
class ResearchTopicsWindowSceneController : public SceneController, public TableViewDataSource {
 public:
  static bool HasFocus();
  static Event<>& OnResearchTopicWindowFocus();

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnFocus() override;
  void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) override;
  void OnBackTransition() override;
  Routine OnDispose() override;

  // Adding one before halving rounds up, so a last single topic still gets a cell: 5 topics give 6
  // / 2 = 3 cells, 4 give 5 / 2 = 2, and none give 0.
  int CellCount() override { return static_cast<int>(_topicsList.size() + 1) / 2; }
  float CellSize(int /*index*/) override { return _cellWidth; }
  Ref<TableViewCell> CellAt(TableView& table, int index) override;

 private:
  Ref<TableView> _tableView;
  Template _cellPrefab;
  float _cellWidth = 0;
  Ref<Animator> sceneIntroAnimator;
  Ref<CustomSFXController> backTransitionClickSfx;

  Ref<HospitalMainViewController> _hospitalMainView;
  std::vector<std::shared_ptr<ResearchTopicStatus>> _topicsList;
  int m_numInstancesCreated = 0;
};

}  // namespace game
