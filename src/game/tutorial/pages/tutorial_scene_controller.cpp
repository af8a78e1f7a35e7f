#include "game/tutorial/pages/tutorial_scene_controller.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/ui/page_view.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {

void TutorialAnimationsHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _tutorialAnimators);
}

void TutorialAnimationsHandler::PlayPage(int page) const {
  for (int i = 0; i < std::ssize(_tutorialAnimators); ++i)
    _tutorialAnimators[i]->SetTrigger(i == page ? "Play" : "Stop");
}

void TutorialCommonItemHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _tutorialSlotsContainer, _tutorialCommonObject);
}

Ref<Animator> TutorialCommonItemHandler::CreateCommonItem() const {
  return Instantiate<Animator>(_tutorialCommonObject, _tutorialSlotsContainer);
}

void TutorialSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, progressSteps, _contentLoading, _tutorialTitleLabel, _buttonNext, _buttonPrevious, _buttonClose,
         _tutorialParent, _loader);
  METHODS(fields, onButtonPressed);
}

Routine TutorialSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = model;
  _screenId = std::static_pointer_cast<TutorialSceneModel>(model)->ScreenID;
  if (AnalyticsManager::canCheckForTutorialStepVorlu()) _tutorialStepStartTime = TimeManager::Now();
  _tutorialTitleLabel->SetText(Translate("Tutorial/Tutorial_Loading_Label"));
  co_await LoadPages();
  InitializationManager::Instance()->HideServerLoadingOverlay();
  IsInitialized = true;
}

Routine TutorialSceneController::LoadPages() {
  const RowPtr<TutorialDataEntry> row = Design().TutorialDataMap.Get(_screenId);
  if (!row) {
    GameLog::LogError("Couldn't find tutorial for Scene: " + EnumName(_screenId));
    co_return;
  }
  _loader->Init(row->tutorialpath, AssetLoaderAsyncOperation::NULL_AB_NAME, true, AssetType::Template);
  co_await WaitUntil([this] { return _loader->IsDone; });
  _tutorialTitleLabel->SetText(Translate(row->tutorialtitlekey));
  const auto source = _loader->LoadedObject.As<Template>();
  _tutorialScroll = source ? Instantiate<PageView>(*source, _tutorialParent) : nullptr;
  if (!_tutorialScroll) co_return;

  _contentLoading->SetActive(false);
  _tutorialAnimationsHandler = _tutorialScroll->GetComponent<TutorialAnimationsHandler>();
  const auto commonItem = _tutorialScroll->GetComponent<TutorialCommonItemHandler>();
  if (commonItem && !Profile().HasTutorialBeenSeen(EnumName(_screenId))) {
    const auto animator = commonItem->CreateCommonItem();
    if (animator && _tutorialAnimationsHandler) _tutorialAnimationsHandler->AddAnimator(animator);
  }
  _tutorialScroll->SetButtons(_buttonNext, _buttonPrevious);
  _tutorialScroll->onPageChange.Add(this, &TutorialSceneController::OnPageChange);
  ResetPageIndicator();
  _initialPages = _tutorialScroll->PageCount();
  OnPageChange(0);

  const auto topBar = PlayerTopBarLogic::Instance();
  if (ActiveHospital() && Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView) && topBar)
    topBar->onTutorialDisplayed();
}

Routine TutorialSceneController::OnPostLoading() {
  InputManager::Instance()->DeactivateInput(true);
  co_return;
}

void TutorialSceneController::ResetPageIndicator() {
  for (int i = 0; i < std::ssize(progressSteps); ++i) progressSteps[i]->SetActive(i < _tutorialScroll->PageCount());
  RefreshFinalButton(0);
}

void TutorialSceneController::RefreshFinalButton(int page) {
  const bool isLast = page + 1 == _tutorialScroll->PageCount();
  _buttonClose->SetActive(isLast);
  _buttonNext->SetActive(!isLast);
}

void TutorialSceneController::OnPageChange(int page) {
  if (_tutorialScroll->PageCount() != _initialPages) ResetPageIndicator();
  const int stepCount = static_cast<int>(progressSteps.size());
  if (page >= stepCount)
    return GameLog::LogErrorFormat("You have :{0} steps in the UI, and are trying to access: {1}!", stepCount, page);
  if (_tutorialAnimationsHandler) _tutorialAnimationsHandler->PlayPage(page);
  progressSteps[page]->SetIsOn(true);
  RefreshFinalButton(page);
}

void TutorialSceneController::onButtonPressed() { PlaySound(AudioEventsType::ButtonAccept_G); }

void TutorialSceneController::OnBackTransition() {
  if (PopUps().IsAnyActivePopUp()) return PopUps().CloseCurrentPopUp(true);
  PlaySound(AudioEventsType::ButtonSelectHospital);
  TutorialManager::FinishTutorial(_screenId);
  if (_tutorialScroll) _tutorialScroll->onPageChange.RemoveAll(this);
  // A surgery has put the bar away: it would cover the clock.
  if (ActiveHospital() && !Scenes().IsCurrentSceneIndex(SceneIndexEnum::OperationScene))
    PlayerTopBarLogic::Instance()->onTutorialFinished();
  Scenes().CloseAdditiveScene(this);
}

Routine TutorialSceneController::OnDispose() {
  if (AnalyticsManager::canCheckForTutorialStepVorlu()) {
    AnalyticsManager::GeneralTutorialStepVorlu("100", "BannerHospitalLife", "090", "SecondSurgery",
                                               TimeManager::Now() - _tutorialStepStartTime);
  }
  InputManager::Instance()->ActivateInput();
  co_return;
}

void TutorialListElement::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _tutorialTitleText, _picture, _pictures);
  METHODS(fields, OnClick);
}

void TutorialListElement::Initialize(RowPtr<TutorialDataEntry> data) {
  _data = std::move(data);
  _tutorialTitleText->SetText(Translate(_data->tutorialtitlekey));
  if (const auto picture = _pictures.Get(_data->tutorialid)) _picture->SetPicture(picture);
}

void TutorialListElement::OnClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  TutorialManager::DisplayTutorial(_data->tutorialid);
}

void TutorialListSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _tutorialElementParent, _tutorialListElement);
}

Routine TutorialListSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = std::move(model);
  for (const auto& row : Design().TutorialDataMap.Values()) {
    Instantiate<TutorialListElement>(_tutorialListElement, _tutorialElementParent)->Initialize(row);
  }
  IsInitialized = true;
  co_return;
}

void TutorialListSceneController::OnBackTransition() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  SceneController::OnBackTransition();
}

}  // namespace game
