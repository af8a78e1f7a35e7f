/*
 * Carries out the steps of the nursery's lessons: messages, recipe cards, taps on stations, waits
 * for machines, and the booster pop-up. A step that waits subscribes to a game event in execute(),
 * and that event ends it through notifySuccess or notifyFail. preNotifyClean drops the
 * subscription and withdraws a pause still in force, so what execute() turns on needs its
 * counterpart there. Steps do not pause the level themselves but raise onPause, which a group
 * passes on from its parts.
 */
#include "game/time_management/tutorial/tutorial_commands.h"

#include "game/app_core/util/game_log.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/time_management/boosters/booster_popups.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/time_management_scene_controller.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/pop_ups/recipe_popup.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/message_box.h"

namespace game::nursery {

namespace {

using enum TutorialArrowDirection;

void Fail(BaseCommand& step, std::string_view why) {
  GameLog::LogError(why);
  step.notifyFail();
}

}  // namespace

// A step that fails sends no milestone. The scripts put the tracking on a group and not on its
// parts, so a group reports once, after its last part.
void TutorialBaseCommand::notifySuccess() {
  if (trackingData)
    AnalyticsManager::MilestoneAchievedEvent(trackingData->trackId, {}, -1, {}, trackingData->iteration);
  BaseCommand::notifySuccess();
}

TutorialMultiCommand::TutorialMultiCommand(std::vector<TutorialStep> parts) : commands(std::move(parts)) {
  for (const TutorialStep& part : commands) {
    part->onHideAllMessages.Add(this, [this] { onHideAllMessages(); });
    part->onShowOverlay.Add(this, [this](bool value) { onShowOverlay(value); });
    part->onPause.Add(this, [this](bool value) { onPause(value); });
    part->onSuccess.Add(this, [this](BaseCommand& ended) {
      // Of two parts, the first success leaves one in the list and the second ends the group. The
      // erase count ignores a success from a part that is no longer listed.
      const bool wasRunning = std::erase(commands, ended.shared_from_this()) > 0;
      if (wasRunning && commands.empty()) notifySuccess();
    });
  }
}

void TutorialMultiCommand::execute() {
  // Loops over a copy because a part can succeed inside execute(), as some messages do, and is
  // then erased from commands in the middle of the loop.
  for (const TutorialStep& part : std::vector(commands)) part->execute();
}

void TutorialMultiCommand::Update() {
  for (const TutorialStep& part : std::vector(commands)) UpdateCommand(part);
}

void TutorialMultiCommand::preNotifyClean() {
  // The list is emptied before the parts are aborted, so a success raised during abort() finds
  // nothing to erase and cannot end the group again.
  for (const TutorialStep& part : std::exchange(commands, {})) part->abort();
}

// Null for a station that is neither kind of machine. isValid turns that into a refusal, and
// execute and preNotifyClean use the pointer untested, so the check has to come first.
Event<Machine&>* WaitForMachineEnd::EndOfWork() const {
  if (const auto active = station.As<ActiveMachine>()) return &active->onWorkCompleted;
  const auto passive = station.As<PassiveMachine>();
  return passive ? &passive->onAnimationFinished : nullptr;
}

void WaitForMachineEnd::execute() {
  EndOfWork()->Add(this, [this] {
    onHideAllMessages();
    notifySuccess();
  });
}

void UnpauseAfterTimeTutorialCommand::Update() {
  timeLeft -= Time().delta;
  if (timeLeft > 0) return;
  onPause(false);
  notifySuccess();
}

void InteractWithStationTutorialCommand::execute() {
  if (useHighlight) highlightManager->HighlightStation(stationName);
  // Read before the station is switched on, because preNotifyClean puts this state back. A lesson
  // may have disabled the machines earlier.
  disabledCache = touchManager->IsDisabled(stationName);
  touchManager->SetDisable(stationName, false);
  AskForTap();
}

// Runs again when a walk is cancelled, so it has to restore what OnStationTouched took down: the
// pause, the arrow and the touch subscription.
void InteractWithStationTutorialCommand::AskForTap() {
  onPause(true);
  ShowArrow();
  touchManager->onStationTouched.Add(this, &InteractWithStationTutorialCommand::OnStationTouched);
}

void InteractWithStationTutorialCommand::ShowArrow() {
  if (arrow != NONE) highlightManager->ShowArrowOnStation(stationName, arrow);
}

void InteractWithStationTutorialCommand::OnStationTouched(Ref<Station> station) {
  if (station->stationName != stationName) return;
  highlightManager->HideArrow();
  touchManager->onStationTouched.RemoveAll(this);
  onPause(false);
  touched = station;
  // Subscribed before the character manager handles the touch, so that a use reported during that
  // call is not missed.
  WaitForUse(*station);
  touchManager->onStationSwiped.Add(this, &InteractWithStationTutorialCommand::OnStationSwiped);
  characterManager->ProcessStationTouched(station);
  onHideAllMessages();
}

// Left running, the level could burn the lesson's item while every other station, the bin too, is switched off.
void InteractWithStationTutorialCommand::OnStationSwiped(Ref<Station> station) {
  // While the nurse still has visits to make, the walk is not over and the step keeps waiting for
  // the use.
  if (station != touched || characterManager->HasVisits()) return;
  touchManager->onStationSwiped.RemoveAll(this);
  // Clearing touched tells preNotifyClean that a tap is being asked for again, so it withdraws the
  // new arrow and pause.
  StopWaitingForUse(*std::exchange(touched, nullptr));
  AskForTap();
}

void InteractWithStationTutorialCommand::WaitForUse(Station& station) {
  if (auto* machine = dynamic_cast<Machine*>(&station))
    return machine->onInteractionSucceed.Add(this, &InteractWithStationTutorialCommand::notifySuccess);
  station.onStationInteraction.Add(this, &InteractWithStationTutorialCommand::notifySuccess);
}

void InteractWithStationTutorialCommand::StopWaitingForUse(Station& station) {
  if (auto* machine = dynamic_cast<Machine*>(&station)) machine->onInteractionSucceed.RemoveAll(this);
  station.onStationInteraction.RemoveAll(this);
}

void InteractWithStationTutorialCommand::preNotifyClean() {
  touchManager->onStationTouched.RemoveAll(this);
  touchManager->onStationSwiped.RemoveAll(this);
  // touched is set from the tap onwards, when arrow and pause are already gone and the use is
  // awaited. While it is null, the request for a tap is still up and must be withdrawn.
  if (touched) {
    StopWaitingForUse(*touched);
  } else {
    highlightManager->HideArrow();
    onPause(false);
  }
  if (useHighlight) highlightManager->EndHighlightStation(stationName);
  touchManager->SetDisable(stationName, disabledCache);
}

void FinishActionTutorialCommand::execute() {
  const auto found =
      std::ranges::find_if(incubators, [this](const auto& incubator) { return incubator->CanPutResource(resource); });
  // The target is set before the base class runs, because the base execute() calls ShowArrow,
  // which points at it.
  if (found != incubators.end()) target = *found;
  InteractWithStationTutorialCommand::execute();
  if (!target) return notifyFail();
  // OnStationTouched compares station names, which cannot tell one incubator from another.
  // Switching off the others leaves the target as the one to tap.
  for (const auto& incubator : incubators) touchManager->SetDisable(incubator, incubator != target);
  target->onRequestFinished.Add(this, [this] {
    // The steps that follow need empty hands, and the bin is switched off.
    characterManager->SetEquippedResource(Resource::NONE);
    notifyFail();
  });
}

void FinishActionTutorialCommand::ShowArrow() { highlightManager->ShowArrowOnIncubator(target); }

void FinishActionTutorialCommand::StopWaitingForUse(Station& station) {
  static_cast<Incubator&>(station).onInteractionSucceed.RemoveAll(this);
}

void FinishActionTutorialCommand::WaitForUse(Station& station) {
  // The cast relies on OnStationTouched, which lets through only stations named INCUBATOR.
  static_cast<Incubator&>(station).onInteractionSucceed.Add(this, &FinishActionTutorialCommand::notifySuccess);
}

void FinishActionTutorialCommand::preNotifyClean() {
  for (const auto& incubator : incubators) {
    incubator->onRequestFinished.RemoveAll(this);
    touchManager->SetDisable(incubator, false);
  }
  InteractWithStationTutorialCommand::preNotifyClean();
}

void ShowMessageTutorialCommand::execute() {
  if (pauseGame) onPause(true);
  if (msgData.showOverlay) onShowOverlay(true);
  tutorialMessage->Init(msgData.text, msgData.showContinue, msgData.hideOnEnd);
  tutorialMessage->Show();
  timePassed = 0;
  // With neither a continue button nor hideOnEnd there is nothing to wait for, so the step ends at
  // once and the message stays up. hideOnEnd waits for the box to be hidden, a continue button
  // alone for the skip event.
  if (!msgData.hideOnEnd && !msgData.showContinue) return notifySuccess();
  (msgData.hideOnEnd ? tutorialMessage->onHidden : tutorialMessage->onHiddenSkiped)
      .Add(this, &ShowMessageTutorialCommand::notifySuccess);
}

void ShowMessageTutorialCommand::Update() {
  // Zero or less turns automatic closing off. The step itself ends through the event subscribed in
  // execute(), not here.
  if (autoCloseTime <= 0 || !tutorialMessage->IsShown()) return;
  timePassed += Time().delta;
  if (timePassed >= autoCloseTime) tutorialMessage->Hide();
}

void ShowMessageTutorialCommand::preNotifyClean() {
  tutorialMessage->onHidden.RemoveAll(this);
  tutorialMessage->onHiddenSkiped.RemoveAll(this);
  if (pauseGame) onPause(false);
  if (msgData.showOverlay) onShowOverlay(false);
}

void ShowRecipeTutorialCommand::execute() {
  if (pause) onPause(true);
  TutorialHighlightManager::ShowHUDOverlay(true);
  popup->Init(EnumName(resource));
  popup->Show();
  popup->onClosed.Add(this, &ShowRecipeTutorialCommand::notifySuccess);
}

void ShowRecipeTutorialCommand::preNotifyClean() {
  if (pause) onPause(false);
  popup->onClosed.RemoveAll(this);
  onShowOverlay(false);
  TutorialHighlightManager::ShowHUDOverlay(false);
}

ClickUIBuyoffTutorialCommand::ClickUIBuyoffTutorialCommand(Ref<TutorialHighlightManager> highlights,
                                                           Ref<TMBuyoff> button, bool withArrow, bool pauseGame)
    : highlightManager(highlights), buyoff(button), showArrow(withArrow), pause(pauseGame) {
  // Set when the step is built, not when it runs, so the buy-off is marked while the script is
  // still being written.
  buyoff->waitingForBuyoff = true;
}

void ClickUIBuyoffTutorialCommand::execute() {
  if (pause) onPause(true);
  if (showArrow) highlightManager->ShowArrowOnUIElement(buyoff->object, FROM_LEFT);
  buyoff->SetFreeUse();
  buyoff->onBuyOff.Add(this, &ClickUIBuyoffTutorialCommand::notifySuccess);
}

void ClickUIBuyoffTutorialCommand::preNotifyClean() {
  if (pause) onPause(false);
  highlightManager->HideArrow();
  onHideAllMessages();
  buyoff->onBuyOff.RemoveAll(this);
}

void AddOneFreeBoosterCommand::execute() {
  const auto manager = TimeManagementBoosterManager::Instance();
  if (!manager) return Fail(*this, "Missing TM booster manager.");
  const TimeManagementBooster* held = manager->GetBooster(booster);
  if (!held) return Fail(*this, fmt::format("Missing booster object {}.", booster));
  if (held->GetCurrentAmount() <= 0) manager->AddBooster(booster, 1);
  notifySuccess();
}

void ShowBoosterPopupCommand::execute() {
  const auto scene = TimeManagementSceneController::Current();
  if (!scene || !scene->boosterPopup) return notifyFail();
  scene->ShowBoosterPopup({});
  notifySuccess();
}

// The pop-up is looked up when the step runs. It can still be null after a failure, so
// preNotifyClean in a derived step has to test it.
void BoosterPopupCommand::execute() {
  const auto scene = TimeManagementSceneController::Current();
  if (!scene) return Fail(*this, "Current scene is not the time management scene.");
  popup = scene->boosterPopup;
  if (!popup) return Fail(*this, "Missing booster popup.");
  ActOnPopup();
}

void SetBoosterPopupElementsInteractableCommand::ActOnPopup() {
  if (change.changeAccept) popup->SetAcceptButtonInteractable(change.acceptEnabled);
  if (change.changeBoosters) {
    // An empty enabledBooster equals no type, so every booster button is then disabled.
    for (const BoosterType type : EnumValues<BoosterType>())
      popup->SetBoosterButtonInteractable(type, type == change.enabledBooster);
  }
  notifySuccess();
}

void SelectUseBoosterOnBoosterPopupCommand::ActOnPopup() {
  const auto card = popup->GetBoosterButton(booster);
  if (!card) return Fail(*this, fmt::format("Missing booster button for {}.", booster));
  // The free booster never arrived, and the lesson must not hold the level back.
  if (card->State() == UIBoosterItem::ButtonState::GET_MORE) return notifyFail();
  card->onClick.Add(this, [this](UIBoosterItem& clicked) {
    // A click is not enough: the card must be ACTIVE when the event arrives, or the step goes on
    // waiting.
    if (clicked.State() == UIBoosterItem::ButtonState::ACTIVE) notifySuccess();
  });
  highlightManager->ShowArrowOnUIElement(card->object, FROM_BOTTOM, {1, 0});
}

void SelectUseBoosterOnBoosterPopupCommand::preNotifyClean() {
  highlightManager->HideArrow();
  if (const auto card = popup ? popup->GetBoosterButton(booster) : nullptr) card->onClick.RemoveAll(this);
}

void SelectStartOnBoosterPopupCommand::ActOnPopup() {
  highlightManager->ShowArrowOnUIElement(popup->GetAcceptButton(), FROM_LEFT, {0, 0.5f});
  popup->onAccept.Add(this, &SelectStartOnBoosterPopupCommand::notifySuccess);
}

void SelectStartOnBoosterPopupCommand::preNotifyClean() {
  if (popup) popup->onAccept.RemoveAll(this);
}

}  // namespace game::nursery
