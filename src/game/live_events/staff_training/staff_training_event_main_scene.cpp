/*
 * Shows the player's course through the staff training event: the current mission, its cooldown,
 * the step's progress and the staff member before and after the step. The event status holds the
 * data. Its notices lead to UpdateUI, which redraws the state and then the progress, while
 * OnUpdate refreshes the two countdowns. Progress updates that arrive while the bar is held are
 * merged into one redraw afterwards. The HUD button and the introduction pop-up read the running
 * event from the manager instead.
 */
#include "game/live_events/staff_training/staff_training_event_main_scene.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/live_events/event_support.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_scene.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {

using namespace live;

namespace {

using Screen = StaffTrainingEventMainSceneController;

// How long the bar is held after a completed mission, during which further progress updates are
// put off.
constexpr float kProgressAnimationSeconds = 0.6f;
constexpr float kSecondsBetweenHudRefreshes = 1;

// The ranks on the two cards when the screen was last open, which the next step's cards fade from.
struct ShownRanks {
  // Both are NONE until UpdateStaffInfo has shown a card of that kind.
  StaffRank _cachedCompletedStaffRank = StaffRank::NONE;
  StaffRank _cachedNextStaffRank = StaffRank::NONE;
};

// An empty term gives an empty text, not the fallback. The fallback is for a term that has no
// translation.
std::string TextOr(const std::string& term, const std::string& fallback) {
  return term.empty() ? term : TryTranslate(term).value_or(fallback);
}

std::string TimeText(const char* term, TimeSpan time) {
  // The fallback "{0}" leaves the bare time when the term is not translated.
  return Format(TextOr(term, "{0}"), Constants::formatTime(time, true));
}

// Sets the rank that the card's transition starts from, so it belongs before the card gets its new
// staff member.
void FadeFromRank(StaffInfoCard& card, StaffRank rank, bool withBump) {
  card.CachedStaffRank = rank;
  card.SetRarityTransition(withBump);
}

}  // namespace

void Screen::StaffStatus::Describe(Fields& fields) {
  FIELDS(fields, skillLevelValue, skillBoostValue, empathyLevelValue, empathyBoostValue, dedicationLevelValue,
         dedicationBoostValue);
}

void Screen::StaffStatus::UpdateStaffStatus(const StaffDataEntry& staff) const {
  using enum TrainingItemTypes;
  const auto level = [&](TrainingItemTypes stat) {
    return Constants::GetCultureLocalizedAmount(StaffHelper::BaseLevel(staff, stat));
  };
  const auto boost = [&](TrainingItemTypes stat) {
    // The stored boost is a fraction with up to one decimal shown: 0.125 becomes "12.5%" and 0.1
    // becomes "10%".
    return Format("{0:0.#}%", StaffHelper::BaseBoost(staff, stat) * 100);
  };
  skillLevelValue->SetText(level(Skill));
  empathyLevelValue->SetText(level(Empathy));
  dedicationLevelValue->SetText(level(Dedication));
  skillBoostValue->SetText(boost(Skill));
  empathyBoostValue->SetText(boost(Empathy));
  // Dedication has no percentage here; the row's energybase is shown as it stands.
  dedicationBoostValue->SetText(Format("{0}", staff.energybase));
}

void Screen::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _title, _eventRemainingTime, _eventStepProgressText, _missionCooldownTimer, _stateMissionReady,
         _stateMissionCooldown, _stateEventComplete, _eventStepProgress, _currentStaffInfoContainer,
         _currentStaffStatusContainer, _nextStaffInfoContainer, _nextStaffStatusContainer,
         _staffStatusUpgradeMarkerContainer, _currentStaffInfoCard, _nextStaffInfoCard, _currentStaffStatus,
         _nextStaffStatus, _missionButtonLogic, _missionLooks, _remainingTimeGroup);
  OPTIONAL_FIELDS(fields, _currentMissionTitle);
  METHODS(fields, OnCloseClick, OnClaimClick, OnMissionButtonClick);
}

Routine Screen::InitSequence(std::shared_ptr<SceneModel> model) {
  if (const auto request = std::dynamic_pointer_cast<StaffTrainingEventMainSceneModel>(model))
    _eventStatus = request->eventStatus;
  if (_eventStatus) {
    UpdateState();
    // Drawn without animation, so that the cards take the ranks to fade from while the screen is
    // still being set up. The animated pass follows in OnPostLoading.
    UpdateStepProgress(false);
    // AddUnique keeps a repeated InitSequence from causing two redraws for each notice.
    _eventStatus->onProgressUpdated.AddUnique(this, &Screen::UpdateUI);
  }
  co_await SceneController::InitSequence(model);
}

Routine Screen::OnPostLoading() {
  BlockGestures();
  if (_eventStatus) {
    UpdateUI();
  } else {
    // Without an event status there is nothing to draw, so the screen closes itself. OnUpdate
    // tests the status for the same reason.
    OnCloseClick();
  }
  co_await SceneController::OnPostLoading();
}

void Screen::OnUpdate() {
  SceneController::OnUpdate();
  if (_eventStatus) UpdateTimers();
}

void Screen::UpdateUI() {
  UpdateState();
  UpdateStepProgress(true);
}

void Screen::UpdateState() {
  // Comes first because it can end a cooldown, and the choice between ready and cooldown below
  // depends on that.
  UpdateTimers();
  UpdateTitles();
  // Once the event is over, neither mission state is shown, even if a mission is still set.
  const bool hasMission = !_eventStatus->IsOver() && _eventStatus->CurrentMissionData();
  _stateEventComplete->SetActive(_eventStatus->IsOver());
  _remainingTimeGroup->SetActive(!_eventStatus->IsOver());
  _stateMissionReady->SetActive(hasMission && _eventStatus->CanPlayCurrentMission());
  _stateMissionCooldown->SetActive(hasMission && _eventStatus->CurrentMissionRequireCooldown());

  const auto mission = StaffTrainingEventMissionManager::Instance()->GetCurrentMissionStatus(_eventStatus->EventId());
  // The button keeps its last setup when there is no mission to give it.
  if (!mission) return;
  _missionButtonLogic->Init(mission, _missionLooks, nullptr,
                            StaffTrainingEventMissionManager::GetHospitalViewController(*mission->missionData));
  const StaffTrainingEventProfileData& record = *_eventStatus->profileData;
  // Highlights the button only before the first mission of the step with index 1 is done.
  _missionButtonLogic->ToggleHighlight(record.currentStepIndex == 1 && record.currentStepMissionIndex == 0);
}

void Screen::UpdateTitles() {
  const std::string& title = _eventStatus->EventData->titleKey;
  // The key serves as its own fallback, so a missing translation shows the key and not a blank
  // title.
  _title->SetText(TextOr(title, title));
  if (const auto mission = _eventStatus->CurrentMissionData())
    WriteLabel(_currentMissionTitle, TextOr(mission->missionTitle, mission->missionTitle));
}

void Screen::UpdateTimers() {
  _eventStatus->UpdateTimers();
  _eventRemainingTime->SetText(
      TimeText(StaffTrainingEvent::Constants::EventRemainingTimeKey, _eventStatus->EventRemainingTime()));
  _missionCooldownTimer->SetText(TimeText(StaffTrainingEvent::Constants::CooldownRemainingTimeKey,
                                          _eventStatus->CurrentMissionRemainingCooldown()));
}

void Screen::UpdateStaffInfo() {
  const auto staffOf = [](const StepStatus* step) { return step ? step->staffData : nullptr; };
  const auto completed = staffOf(_eventStatus->CompletedStepStatus());
  const auto next = staffOf(_eventStatus->CurrentStepStatus());
  _currentStaffInfoContainer->SetActive(completed != nullptr);
  _currentStaffStatusContainer->SetActive(completed != nullptr);
  // Stays visible when the last step is done. With no next staff member, this card shows the
  // completed one, while the status next to it and the upgrade marker are hidden.
  _nextStaffInfoContainer->SetActive(completed || next);
  _nextStaffStatusContainer->SetActive(next != nullptr);
  _staffStatusUpgradeMarkerContainer->SetActive(completed && next);
  if (completed) {
    _currentStaffInfoCard->SetStaffInfo(-1, completed, true);
    _currentStaffStatus.UpdateStaffStatus(*completed);
    // Remembered for the next opening. UpdateStepProgress reads the old value before it calls this
    // method, so the order there matters.
    Slot<ShownRanks>()._cachedCompletedStaffRank = completed->staffrank;
  }
  if (completed || next) _nextStaffInfoCard->SetStaffInfo(-1, next ? next : completed, true);
  if (next) {
    _nextStaffStatus.UpdateStaffStatus(*next);
    Slot<ShownRanks>()._cachedNextStaffRank = next->staffrank;
  }
}

void Screen::UpdateStepProgress(bool animationEnabled) {
  // A call during the hold only leaves a note for AnimateStepProgress, however many arrive. A call
  // outside it clears the note.
  _updateProgressOnRoutineEnd = _isAnimatingProgress;
  if (_isAnimatingProgress) return;
  const bool hasStep = _eventStatus->CurrentStepStatus() != nullptr;
  const int total = hasStep ? _eventStatus->CurrentStepTotalMissions() : _eventStatus->CompletedStepTotalMissions();
  // With no current step the last completed one is shown as full, for instance 5/5. Otherwise the
  // mission index is the number done: index 2 of 5 reads 2/5.
  const int completed = hasStep ? _eventStatus->profileData->currentStepMissionIndex : total;
  SetStepProgress(hasStep ? _eventStatus->CurrentStepProgress() : _eventStatus->CompletedStepProgress(), completed,
                  total);

  if (_eventStatus->profileData->animateMissionComplete) {
    if (animationEnabled) {
      _eventStatus->MissionAnimationComplete();
      _progressUpdateRoutine = StartRoutine(AnimateStepProgress());
    } else {
      // A count of 0 means a new step has just begun, so both cards change and both fade from
      // their old ranks. At the full count there is no next step, and only the completed card
      // fades. In between, the staff members stay the same and no fade is set.
      if (completed == 0) FadeFromRank(*_nextStaffInfoCard, Slot<ShownRanks>()._cachedNextStaffRank, false);
      if (completed == 0 || completed == total)
        FadeFromRank(*_currentStaffInfoCard, Slot<ShownRanks>()._cachedCompletedStaffRank, true);
    }
  }
  // While the bar is held the cards are left alone; an update put off until the end of the hold
  // redraws them.
  if (!_isAnimatingProgress) UpdateStaffInfo();
}

// The bar holds the new count for a moment, and later notices wait for that.
Routine Screen::AnimateStepProgress() {
  _isAnimatingProgress = true;
  co_await WaitSeconds(kProgressAnimationSeconds);
  // Lowered before the call below, which would otherwise be put off again and never drawn.
  _isAnimatingProgress = false;
  if (_updateProgressOnRoutineEnd) UpdateStepProgress(true);
}

void Screen::CancelStepProgressUpdate() {
  _progressUpdateRoutine.Stop();
  // A stopped routine no longer lowers the flag itself. If it stayed up, UpdateStepProgress would
  // return early from then on.
  _isAnimatingProgress = _updateProgressOnRoutineEnd = false;
}

void Screen::SetStepProgress(float progress, int completedMissionsCount, int missionsCount) {
  _eventStepProgress->fillAmount = progress;
  _eventStepProgressText->SetText(
      fmt::format("{}/{} {}", Constants::GetCultureLocalizedAmount(completedMissionsCount),
                  Constants::GetCultureLocalizedAmount(missionsCount),
                  TextOr("StaffTrainingEvent_ProgressExplanationText", "missions completed")));
}

void Screen::OnMissionButtonClick() {
  // The state may have changed since the button was drawn, so a press that cannot start a mission
  // redraws the screen instead.
  if (!_eventStatus->CanPlayCurrentMission()) return UpdateState();
  Scenes().AddSceneAsync(
      std::make_shared<StaffTrainingEventMissionSceneModel>(_eventStatus, _eventStatus->CurrentMissionData()->id),
      {.closeLastAdditiveScene = true});
}

void Screen::OnClaimClick() {
  // The backend may answer after this screen has gone.
  _eventStatus->CompleteEvent({kNoOwner, [screen = Ref<Screen>(this)] {
                                 // Only the closing depends on the screen. The reward scene is
                                 // requested even if the screen has gone.
                                 if (screen) screen->OnCloseClick();
                                 if (!StaffTrainingEventManager::Instance()->TryShowQueuedEventRewardScene(true))
                                   GameLog::Log("[StaffTrainingEvent] Popup missing, or duplicate reward added");
                               }});
}

void Screen::OnCloseClick() { Scenes().CloseAdditiveScene(this); }

void StaffTrainingEventHudButton::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _button);
}

void StaffTrainingEventHudButton::OnStart() {
  // Stays hidden if a manager is missing, because the returns below skip the subscription and the
  // timed refresh.
  _button->SetActive(false);
  if (!StaffTrainingEventManager::Instance()) return GameLog::LogError("Missing Staff Training Event manager!");
  if (!StaffTrainingEventMissionManager::Instance())
    return GameLog::LogError("Missing Staff Training Event Mission manager!");
  StaffTrainingEventManager::Instance()->onEventChange.Add(this, &StaffTrainingEventHudButton::Refresh);
  // The timer also catches an event that starts or runs out without a notice, within about a
  // second.
  CallLater(0, [this] { Refresh(); }, kSecondsBetweenHudRefreshes);
}

void StaffTrainingEventHudButton::Refresh() {
  const auto manager = StaffTrainingEventManager::Instance();
  const bool isRunning = manager && manager->IsAnyEventActive();
  _button->SetActive(isRunning);
  // The top bar may be absent from a scene, so it is looked up at each refresh.
  if (isRunning && HospitalTopBarLogic::Instance()) HospitalTopBarLogic::Instance()->SetStaffTrainingHUDInfo();
}

// The saved flag stays set until this notices that the cooldown is over.
void StaffTrainingEventHudButton::OnUpdate() {
  const auto manager = StaffTrainingEventManager::Instance();
  const auto event = manager ? manager->currentEvent : nullptr;
  if (event && event->profileData->requireCooldown) event->UpdateTimers();
}

void StaffTrainingEventIntroductionPopUpController::Describe(Fields& fields) {
  SmallPopUpController::Describe(fields);
  FIELDS(fields, _steps, _portraits);
}

void StaffTrainingEventIntroductionPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  popUpIndex = model->popUpIndex;
  _titleText->SetText(TextOr("StaffTrainingEvent_IntroductionPopUp_Title", "Train your very own staff member!"));
  _descriptionText->SetText(TextOr("StaffTrainingEvent_IntroductionPopUp_Description",
                                   "The more missions you complete the better they become!"));
  SetButtonLabel(PopUpButtonIndexes::ACCEPT, TextOr("StaffTrainingEvent_IntroductionPopUp_AcceptText", "OK"));
  _onAcceptAction = model->onAcceptAction;
  _onCloseAction = model->onCloseAction;
  ShowGraduates();
}

void StaffTrainingEventIntroductionPopUpController::ShowGraduates() const {
  const auto course = StaffTrainingEventManager::Instance()->currentEvent;
  for (int i = 0; i < std::ssize(_steps); ++i) {
    // Without a running course each step is null, so all the slots are hidden.
    const StepStatus* step = course ? course->GetStepStatus(i) : nullptr;
    _steps[i]->SetActive(step != nullptr);
    if (!step) continue;
    // Reuses the loader already on the slot, so showing the pop-up again does not add a second
    // one. There must be a portrait for each shown step, as at() throws when the index is out of
    // range.
    _steps[i]->GetOrAddComponent<AssetLoaderAsyncOperation>()->LoadAssetIntoImage(
        _portraits.at(i), step->staffData->photoassetname, step->staffData->photoassetabpackage);
  }
}

}  // namespace game
