/*
 * Lists the research topics and opens the tree of the one that is tapped. InitSequence updates and
 * sorts the topics, and the table then asks CellAt for cells whose entries draw themselves from
 * the shared topic status. Updates to a research tree reload the table. A focus flag, kept outside
 * the instance, tells the level-up animation when the window can be seen.
 */
#include "game/research/screens/research_topics_window_scene_controller.h"

#include "engine/assets/localization.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/content_data/rows/research_rows.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

constexpr const char* kTutorialTopicId = "008";
constexpr float kLevelUpSeconds = 1;

struct Focus {
  bool held = false;
};

// Visibility and taps are separate, so a group can be shown without taking input.
void ShowGroup(CanvasGroup& group, bool isOpaque, bool takesTaps) {
  group.alpha = isOpaque ? 1 : 0;
  group.interactable = group.blocksRaycasts = takesTaps;
}

// Runs on the topic manager, so that input comes back on even if the entry has gone.
Routine PlayLevelUp(Ref<Animator> animator) {
  co_await WaitUntil([animator] {
    return !animator || ResearchTopicsWindowSceneController::HasFocus() ||
           Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::MedicalResearchScene;
  });
  // The entry may have gone during the wait, so the reference is tested again before input is
  // switched off.
  if (!animator) co_return;
  InputManager::Instance()->DeactivateInput();
  animator->SetTrigger("LevelUp");
  co_await WaitSeconds(kLevelUpSeconds);
  InputManager::Instance()->ActivateInput();
}

}  // namespace

void ResearchTopicListItem::Describe(Fields& fields) {
  FIELDS(fields, title, level, completedPercent, availableCanvasGroup, lockedCanvasGroup, completedCanvasGroup,
         animator, progressBar, button, picture);
  METHODS(fields, OnClick);
}

// Holds when trees cannot be replayed and this one has already been reset. A null topic gives
// false, which lets Show run on an empty entry.
bool ResearchTopicListItem::IsFinishedForGood() const {
  return _researchLiveData && !ResearchTopicManager::Instance()->AreTreesReplayable &&
         _researchLiveData->HasBeenReset();
}

void ResearchTopicListItem::Initialize(std::shared_ptr<ResearchTopicStatus> topic) {
  _researchLiveData = topic;
  // Cells are reused, so an entry without a topic has to hide what it showed before.
  if (!topic) return Show(false);
  const auto topics = ResearchTopicManager::Instance();
  const auto [completed, total] = topics->GetTreeAbsoluteCompletion(topic->id);
  button->object->name = "Topic" + topic->id;
  title->SetText(Translate(topic->researchTopicData->title));
  picture->SetPicture(ResearchHelper::PictureOfTopic(topic->id));
  level->SetText(Format(Translate(RESEARCH_TOPIC_LEVEL_LOC_KEY), topic->treeLevel));
  completedPercent->SetText(Format("{0}/{1}", completed, total));
  // The percentage is scaled to the bar's range: 45 becomes 0.45.
  progressBar->SetValue(static_cast<float>(topics->GetTreeAbsoluteCompletionPercentage(topic->id)) * 0.01f);
  // Has to follow the texts and the bar, because for a finished topic Show clears the count and
  // fills the bar.
  Show(true);

  if (topic->id == kTutorialTopicId) {
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::ResearchTree, "",
                                                    {this, &ResearchTopicListItem::OnClick});
  }
  if (topics->HasTopicBeenRecentlyReset(topic->id)) {
    // The mark is removed before the animation starts, so a table reload in the meantime does not
    // play it a second time.
    topics->RemoveTopicAsRecentlyReset(topic->id);
    topics->StartRoutine(PlayLevelUp(animator));
  }
  button->interactable = !IsFinishedForGood();
}

void ResearchTopicListItem::Show(bool visible) {
  // The visible test comes first and guards the access to the topic, which is null when the entry
  // is hidden.
  const bool isLocked = visible && _researchLiveData->state == ResearchTopicStates::Dormant;
  // A locked topic keeps this group visible but hands the taps to the locked group. A finished one
  // gets the completed group on top, which takes none.
  ShowGroup(*availableCanvasGroup, visible, visible && !isLocked);
  ShowGroup(*lockedCanvasGroup, isLocked, isLocked);
  ShowGroup(*completedCanvasGroup, IsFinishedForGood(), false);
  animator->SetBool("Completed", IsFinishedForGood());
  if (!IsFinishedForGood()) return;
  completedPercent->SetText("");
  progressBar->SetValue(1);
}

void ResearchTopicListItem::OnClick() {
  if (!_researchLiveData || IsFinishedForGood()) return;
  const auto topics = ResearchTopicManager::Instance();
  // Runs on the topic manager, so opening the tree is not tied to this entry, which the table can
  // reuse.
  topics->StartRoutine(topics->OpenResearchTreeSceneByTopicId(_researchLiveData->id));
}

bool ResearchTopicsWindowSceneController::HasFocus() { return Slot<Focus>().held; }

Event<>& ResearchTopicsWindowSceneController::OnResearchTopicWindowFocus() {
  // The local type gives this event a slot of its own, apart from other uses of Event<>.
  struct Focused : Event<> {};
  return Slot<Focused>();
}

void ResearchTopicsWindowSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _tableView, _cellPrefab, _cellWidth, sceneIntroAnimator, backTransitionClickSfx);
}

Routine ResearchTopicsWindowSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A model of another type leaves the hospital as it was; if that is null, the bar setup logs an
  // error and the list still loads.
  if (const auto own = std::dynamic_pointer_cast<ResearchTopicsWindowSceneModel>(model))
    _hospitalMainView = own->hospitalMainView;
  Scenes().ToggleLastSceneCamera(this, false);
  ResearchHelper::SetUpTopBars(_hospitalMainView, "ResearchTopicWindow");

  const auto topics = ResearchTopicManager::Instance();
  topics->UpdateAllTopicStatesByUnlockStatus();
  _topicsList = topics->researchTopicStatus.Values();
  std::ranges::sort(_topicsList, {}, [&](const std::shared_ptr<ResearchTopicStatus>& topic) {
    // False sorts before true, so valid topics lead, then the lower unlock level, then the id.
    // Valid "008" at level 5, valid "010" at level 3 and invalid "002" at level 1 come out as 010,
    // 008, 002.
    return std::tuple(!topics->IsResearchTopicValid(topic->id), topic->researchTopicData->playerlevelunlock, topic->id);
  });
  co_await SceneController::InitSequence(model);

  if (_topicsList.empty()) {
    GameLog::LogWarning("Unable to initialize list. Final Research Topics list is empty");
    _tableView->SetActive(false);
  } else {
    _tableView->SetDataSource(Ref<TableViewDataSource>::From(this));
  }
  // A reload draws the current statuses through the shared pointers, but the list and its order
  // stay as sorted above. OnDispose removes this handler.
  ResearchNodeManager::Instance()->OnUpdatedResearchTree.Add(this, [this] { _tableView->ReloadData(); });
  sceneIntroAnimator->SetEnabled(true);
}

Ref<TableViewCell> ResearchTopicsWindowSceneController::CellAt(TableView& table, int index) {
  auto cell = table.ReusableCell().As<ResearchTopicListCellItem>();
  if (!cell) {
    cell = Instantiate<ResearchTopicListCellItem>(_cellPrefab);
    // The number counts the cells created, not the row, since a cell serves different rows as it
    // is reused.
    cell->object->name = fmt::format("ResearchTopicListItem_{}", ++m_numInstancesCreated);
  }
  // A row holds two topics, so row 3 starts at topic 6. With seven topics its first entry gets
  // topic 6 and its second gets null, which hides it.
  size_t topic = 2 * static_cast<size_t>(index);
  for (const auto& entry : cell->researchTopicListItems) {
    entry->Initialize(topic < _topicsList.size() ? _topicsList[topic++] : nullptr);
  }
  return cell;
}

void ResearchTopicsWindowSceneController::OnFocus() {
  SceneController::OnFocus();
  OnResearchTopicWindowFocus()();
  ResearchHelper::SetUpTopBars(_hospitalMainView, "ResearchTopicWindow");
  // Set last, so the bars are ready before a waiting level-up animation can see the focus.
  Slot<Focus>().held = true;
}

void ResearchTopicsWindowSceneController::ToggleCamerasOnOff(bool state,
                                                             const std::vector<Ref<Camera>>& camerasToIgnore) {
  SceneController::ToggleCamerasOnOff(state, camerasToIgnore);
  // Switching cameras off ends the focus, but switching them on does not restore it; that is left
  // to OnFocus.
  if (!state) Slot<Focus>().held = false;
}

void ResearchTopicsWindowSceneController::OnBackTransition() {
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  backTransitionClickSfx->PlaySFX();
  // An open pop-up takes the back press, and the scenes stay open until the next one.
  if (PopUps().IsAnyActivePopUp()) return PopUps().CloseCurrentPopUp(true);
  if (!Scenes().IsAnyAdditiveSceneActive()) return;
  // Over the hospital view the scenes close in the normal way; over any other scene the variant
  // without focus is used.
  if (Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) {
    Scenes().CloseAllAditiveScenes();
  } else {
    Scenes().CloseAllAditiveScenesNoFocus();
  }
}

Routine ResearchTopicsWindowSceneController::OnDispose() {
  // Comes before the await, so a tree update during disposal cannot reload the table. The focus
  // flag outlives the instance and has to be cleared here as well.
  ResearchNodeManager::Instance()->OnUpdatedResearchTree.RemoveAll(this);
  Slot<Focus>().held = false;
  co_await SceneController::OnDispose();
}

}  // namespace game
