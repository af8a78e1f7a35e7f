/*
 * Runs a level's tutorial as a queue of steps that TutorialScript writes, with a separate queue
 * for booster tutorials. What the steps ask for is passed on: pauses to onPause, dimming to the
 * highlight manager, and hiding to the message box. Stations should be registered before a script
 * looks them up.
 */
#include "game/time_management/tutorial/time_management_tutorial_manager.h"

#include "game/app_core/util/game_log.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/pop_ups/recipe_popup.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/message_box.h"
#include "game/time_management/tutorial/tutorial_script.h"

namespace game::nursery {

void TimeManagementTutorialManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, requestsManager, highlightManager, tutorialMessageBox, touchManager, characterManager, recipePopup,
         buyoff, resourcePath);
}

void TimeManagementTutorialManager::RegisterStations(const std::vector<Ref<Station>>& levelStations) {
  for (const auto& station : levelStations) {
    // Incubators are kept in a list of their own, so lookups in stations never find one.
    if (const auto incubator = station.As<Incubator>()) {
      incubators.push_back(incubator);
    } else {
      stations.Set(station->stationName, station);
    }
  }
}

void TimeManagementTutorialManager::StartTutorial(const std::string& tutorialId, const std::string& recipe,
                                                  int completedPlaythrough, int playthrough) {
  TutorialScript script(*this, tutorialSteps, playthrough);
  // A tutorial id takes precedence over a recipe. A recipe is explained only while no playthrough
  // is completed; for a mission that number is handed to the script.
  if (!tutorialId.empty()) {
    if (!script.WriteMission(tutorialId, completedPlaythrough)) GameLog::LogError("Unknown tutorial " + tutorialId);
  } else if (!recipe.empty() && completedPlaythrough <= 0) {
    script.WriteRecipe(recipe);
  }
  // Has to follow the writing, since it visits the steps already in the queue, and precede the
  // start, since the first step may raise its events at once.
  RegisterForTutorialCommandsNotification();
  tutorialSteps.onComplete.Add(this, &TimeManagementTutorialManager::OnTutorialCompleted);
  tutorialSteps.startProccessing();
}

void TimeManagementTutorialManager::StartBoosterTutorial(BoosterType booster, int completedPlaythrough, int playthrough,
                                                         const Action& onComplete) {
  // After a completed playthrough no steps are added, but the queue still gets its handler and is
  // started.
  if (completedPlaythrough <= 0) TutorialScript(*this, boosterSteps, playthrough).WriteBooster(booster);
  boosterSteps.onComplete = onComplete;
  boosterSteps.startProccessing();
}

void TimeManagementTutorialManager::RegisterForTutorialCommandsNotification() {
  for (const CommandPtr& command : tutorialSteps.commandList) {
    // The cast is unchecked, so every command put into tutorialSteps must derive from
    // TutorialBaseCommand.
    auto& step = static_cast<TutorialBaseCommand&>(*command);
    step.onPause.Add(this, [this](bool value) { onPause(value); });
    step.onShowOverlay.Add(this, &TutorialHighlightManager::ShowHUDOverlay);
    step.onHideAllMessages.Add(this, &TimeManagementTutorialManager::OnHideMessages);
  }
}

void TimeManagementTutorialManager::OnHideMessages() {
  // This respects a message that may not hide: the box then raises onHiddenSkiped and stays.
  if (tutorialMessageBox->IsShown()) tutorialMessageBox->Hide();
}

void TimeManagementTutorialManager::OnUpdate() {
  tutorialSteps.Update();
  // Read after the update, which may have moved the queue to another step.
  const auto step = std::static_pointer_cast<TutorialBaseCommand>(tutorialSteps.currentCommand());
  if (!isLevelOver || !step || !step->WaitsOnPlay()) return;
  // Dismiss closes even a message that may not hide, as nothing in play will end the wait any
  // more.
  tutorialMessageBox->Dismiss();
  step->abort();
}

void TimeManagementTutorialManager::OnTutorialCompleted() {
  // Set before the event, so listeners already see the tutorial as finished.
  isTutorialFinished = true;
  onTutorialCompleted();
}

void TimeManagementTutorialManager::ShowRecipePopup(const std::string& resourceId) {
  recipePopup->Init(resourceId);
  recipePopup->Show();
  // Showing the popup again before it closes does not add a second subscription.
  recipePopup->onClosed.AddUnique(this, &TimeManagementTutorialManager::OnRecipePopupClosed);
}

void TimeManagementTutorialManager::OnRecipePopupClosed() {
  // Unsubscribing first keeps a subscription that a listener makes by showing another recipe.
  // Removing it afterwards would drop that one.
  recipePopup->onClosed.RemoveAll(this);
  onRecipePopupClosed();
}

// Returns the first match in the map's order, either a supply with that single product or a
// machine that lists it, and null if there is none.
Ref<Station> TimeManagementTutorialManager::GetStationForResource(Resource resource) const {
  for (const auto& [name, station] : stations) {
    const auto supply = station.As<PassiveMachine>();
    const auto machine = station.As<ActiveMachine>();
    if ((supply && supply->producedResource == resource) || (machine && machine->IsOnProducedResourcesList(resource)))
      return station;
  }
  return nullptr;
}

}  // namespace game::nursery
