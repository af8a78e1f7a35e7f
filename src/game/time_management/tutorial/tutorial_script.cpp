/*
 * Writes the nursery's lessons as lists of steps: five missions, a general lesson for a recipe,
 * and one for a booster. The Write methods build the steps with small helpers, and Add pushes them
 * onto the queue in the order they are to run. Changes to settings are steps too, so a lesson that
 * switches the machines off also adds a step that switches them on again. trackPrefix must be set
 * before numbered steps are added, since Add builds the milestone name from it at once.
 */
#include "game/time_management/tutorial/tutorial_script.h"

#include "engine/base/text.h"
#include "game/app_core/util/game_log.h"
#include "game/time_management/tutorial/level_commands.h"

namespace game::nursery {

namespace {

using enum StationNames;
using Arrow = TutorialArrowDirection;

// kHide makes a message last until its box is hidden, kContinue alone until it is skipped; without
// either it ends at once and stays up. The enum is unscoped, so flags combine into the int that
// Message takes.
enum MessageFlag { kContinue = 1, kOverlay = 2, kHide = 4, kPause = 8, kReadAndClose = kContinue | kHide | kPause };

// How long a machine takes while it is being taught.
constexpr float kLessonSeconds = 3;

TutorialStep Multi(std::vector<TutorialStep> parts) { return std::make_shared<TutorialMultiCommand>(std::move(parts)); }

TutorialStep WaitForMachine(const Ref<Station>& station) { return std::make_shared<WaitForMachineEnd>(station); }

// Buttons left out of the change are switched off, because by default it changes both kinds and
// enables none.
TutorialStep AllowOnly(SetBoosterPopupElementsInteractableCommand::Change buttons) {
  return std::make_shared<SetBoosterPopupElementsInteractableCommand>(buttons);
}

float ProcessingTimeOf(const Ref<Station>& station) {
  const auto machine = station.As<Machine>();
  return machine ? machine->processingTime : 0;
}

}  // namespace

// Tells whether the id names a mission, not whether steps were added: mission_3 after two
// completed playthroughs gives true and adds none, while mission_6 gives false.
bool TutorialScript::WriteMission(const std::string& tutorialId, int completedPlaythrough) {
  int mission = 1;
  while (mission <= 5 && tutorialId != fmt::format("mission_{}", mission)) ++mission;
  if (mission > 5) return false;
  trackPrefix = fmt::format("TB_tutorialStep_{}", mission);
  // The numbers 8 and 9 carry on from the 7 that WriteBuyoff ends with in the first playthrough.
  if (mission == 3 && completedPlaythrough == 1) {
    Add(Message("Tutorial/MT_M3.8TextBox", kContinue | kPause), 8);
    Add(Message("Tutorial/MT_M3.9TextBox", kReadAndClose), 9);
  }
  if (completedPlaythrough > 0) return true;
  if (mission == 1) WriteFirstBaby();
  if (mission == 2) WriteFormula();
  if (mission == 3) WriteBuyoff();
  if (mission == 4) WritePuttingAway(mission, TRASH_CAN, Arrow::FROM_RIGHT);
  if (mission == 5) WritePuttingAway(mission, STORAGE, Arrow::FROM_LEFT);
  return true;
}

void TutorialScript::WriteFirstBaby() {
  const Ref<Station> washer = level.stations.Get(WASHER);
  SetProcessingTime(washer, kLessonSeconds);
  DisableMachines(true);
  Add<WaitForActionShowedTutorialCommand>(level.requestsManager);
  Add(Message("Tutorial/MT_M1.1TextBox", kReadAndClose), 1);
  Add(std::make_shared<ShowRecipeTutorialCommand>(level.recipePopup, Resource::POWDERED_ONESIE), 2);
  // A message without flags ends at once, so the group lasts until the rack has been used. The tap
  // then asks for the message to be hidden.
  Add(Multi({Message("Tutorial/MT_M1.3TextBox"), InteractHighlighted(CLOTHER_RACK)}), 3);
  Add(Multi({Message("Tutorial/MT_M1.4TextBox"), InteractHighlighted(WASHER)}), 4);
  Add(Multi({Message("Tutorial/MT_M1.5TextBox"), WaitForMachine(washer)}), 5);
  Add(Multi({Message("Tutorial/MT_M1.6TextBox", kHide), InteractHighlighted(WASHER)}), 6);
  Add(Interact(BABY_POWDER), 7);
  Add(Deliver(Resource::POWDERED_ONESIE), 8);
  Add(Message("Tutorial/MT_M1.9TextBox", kContinue | kPause), 9);
  Add<HighlightTopBarTutorialCommand>(level.highlightManager, true);
  Add(Message("Tutorial/MT_M1.10TextBox", kReadAndClose), 10);
  Add<HighlightTopBarTutorialCommand>(level.highlightManager, false);
  Add<WaitForRequestTutorialCommand>(level.requestsManager);
  Add(Multi({Message("Tutorial/MT_M1.11TextBox", kHide), Interact(CLOTHER_RACK)}), 11);
  Add(Interact(WASHER));
  Add(WaitForMachine(washer));
  Add(Interact(WASHER), 12);
  Add(Interact(BABY_POWDER), 13);
  Add(Deliver(Resource::POWDERED_ONESIE), 14);
  // Has no continue button and does not pause, so it closes by itself after 3 seconds.
  Add(Message("Tutorial/MT_M1.15TextBox", kHide, 3), 15);
  // ProcessingTimeOf is called while the script is being written, not when this step runs. It
  // gives the usual time as long as the shortening step has not run yet.
  SetProcessingTime(washer, ProcessingTimeOf(washer));
  DisableMachines(false);
}

void TutorialScript::WriteFormula() {
  const Ref<Station> formula = level.stations.Get(FORMULA_STATION);
  const auto pointAtFormula = std::make_shared<HighlightStationTutorialCommand>(level.highlightManager, FORMULA_STATION,
                                                                                true, Arrow::FROM_LEFT);
  SetProcessingTime(formula, 4, 1);
  Add<StartPassiveMachineProcessingTutorialCommand>(formula);
  SetMaxRequests(1);
  DisableMachines(true);
  Add<WaitForActionShowedTutorialCommand>(level.requestsManager);
  Add(Message("Tutorial/MT_M2.2TextBox", kContinue | kPause), 2);
  // The message ends at once, having neither kContinue nor kHide. The group still needs the
  // formula's animation to finish and the 2 seconds to pass, whichever takes longer.
  Add(Multi({Message("Tutorial/MT_M2.3TextBox", kOverlay | kPause), pointAtFormula, WaitForMachine(formula),
             std::make_shared<UnpauseAfterTimeTutorialCommand>(2)}),
      3);
  Add<EndHighlightStationTutorialCommand>(level.highlightManager, FORMULA_STATION, true, Arrow::NONE);
  SetProcessingTime(formula, ProcessingTimeOf(formula));
  Add(Multi({Message("Tutorial/MT_M2.4TextBox", kHide), Interact(FORMULA_STATION)}), 4);
  Add(Deliver(Resource::FORMULA), 5);
  Add(Message("Tutorial/MT_M2.6TextBox", kReadAndClose | kOverlay), 6);
  SetMaxRequests(2);
  DisableMachines(false);
  Add(std::make_shared<WaitForLevelEndTutorialCommand>(level.requestsManager), 7);
  // A message does not count as waiting on play, so it is still shown once the level is over.
  Add(Message("Tutorial/MT_M2.8TextBox", kReadAndClose), 8);
}

void TutorialScript::WriteBuyoff() {
  SetMaxRequests(1, 1);
  DisableMachines(true);
  Add<LockBuyoffTutorialCommand>(level.buyoff);
  Add<WaitForActionShowedTutorialCommand>(level.requestsManager);
  Add(Interact(NAPPIES_BOX), 2);
  Add(Interact(BABY_POWDER), 3);
  Add(Deliver(Resource::POWDERED_NAPPY), 4);
  // The buy-off is taught with several babies waiting, so the limit rises from 1 to 3 before the
  // loop waits for three requests.
  Add<OnerwriteRequestWaitTimeTutorialCommand>(level.requestsManager, 0);
  SetMaxRequests(3);
  for (int baby = 0; baby < 3; ++baby) Add<WaitForRequestTutorialCommand>(level.requestsManager);
  Add(Message("Tutorial/MT_M3.5TextBox", kContinue | kOverlay | kPause), 5);
  // The buy-off step raises onHideAllMessages when it cleans up, which asks for the message beside
  // it to go too.
  Add(Multi({Message("Tutorial/MT_M3.6TextBox", kHide),
             std::make_shared<ClickUIBuyoffTutorialCommand>(level.highlightManager, level.buyoff)}),
      6);
  Add(Message("Tutorial/MT_M3.7TextBox", kReadAndClose), 7);
  DisableMachines(false);
}

// Missions 4 and 5 differ in station, arrow and texts. The keys follow the mission number: mission
// 4 shows MT_M4.1TextBox and MT_M4.4TextBox.
void TutorialScript::WritePuttingAway(int mission, StationNames where, Arrow arrow) {
  DisableMachines(true);
  LockSpawning(true);
  BlockBuyoff(true);
  Add<FinishPassiveMachineProcessingTutorialCommand>(level.stations.Get(FORMULA_STATION));
  Add(Message(fmt::format("Tutorial/MT_M{}.1TextBox", mission), kReadAndClose), 1);
  Add(Interact(FORMULA_STATION), 2);
  Add(Interact(where, arrow), 3);
  Add(Message(fmt::format("Tutorial/MT_M{}.4TextBox", mission), kReadAndClose), 4);
  DisableMachines(false);
  LockSpawning(false);
  BlockBuyoff(false);
}

void TutorialScript::WriteRecipe(const std::string& recipe) {
  const Resource result = EnumFromName<Resource>(recipe).value_or(Resource::NONE);
  const std::vector<Resource>* ingredients = level.resourcePath->GetPathToResource(result);
  if (!ingredients) return GameLog::LogError("No production path for recipe " + recipe);
  // Copied because the result is appended, and the stored path must stay as it is.
  std::vector<Resource> path = *ingredients;
  path.push_back(result);
  const std::string action = GetActionName(result);
  trackPrefix = "TB_recipe_" + Replace(action, " ", "");

  BlockBuyoff(true);
  DisableMachines(true);
  Add<SetGameTimerTutorialCommand>(level.gameTimer, false);
  Add<CreateRequestTutorialCommand>(level.requestsManager, action);
  Add<WaitForRequestTutorialCommand>(level.requestsManager);
  // Comes after the wait for the lesson's own request, so the lock cannot hold that one back.
  LockSpawning(true);
  int number = 1;
  // number counts the taps. A shelf item followed by the product of an active machine gives 1 for
  // the shelf, 2 for filling the machine, 3 for emptying it and 4 for the delivery.
  for (const Resource item : path) {
    const Ref<Station> station = level.GetStationForResource(item);
    // An item without a station uses up no number, so the milestones have no gaps.
    if (!station) continue;
    // Kept so that the usual time can be put back after the lesson's. Other stations count as 0
    // and need a single tap.
    const float usualTime = station.As<ActiveMachine>() ? ProcessingTimeOf(station) : 0;
    if (station.As<PassiveMachine>()) Add<FinishPassiveMachineProcessingTutorialCommand>(station);
    if (usualTime > 0) SetProcessingTime(station, kLessonSeconds);
    Add(Interact(station->stationName), number++);
    if (usualTime <= 0) continue;
    Add(WaitForMachine(station));
    Add(Interact(station->stationName), number++);
    SetProcessingTime(station, usualTime);
  }
  Add(Deliver(result), number);
  DisableMachines(false);
  LockSpawning(false);
  Add<SetGameTimerTutorialCommand>(level.gameTimer, true);
  BlockBuyoff(false);
}

void TutorialScript::WriteBooster(BoosterType booster) {
  trackPrefix = "TB_Booster_" + EnumName(booster);
  const std::string key = "Tutorial/MT_BOOSTER_" + EnumName(booster);
  Add(std::make_shared<AddOneFreeBoosterCommand>(booster));
  DisableMachines(true);
  Add(Message(key + ".TextBox1", kReadAndClose), 1);
  Add(std::make_shared<ShowBoosterPopupCommand>());
  // Accept stays off until the booster is equipped. The next AllowOnly swaps the two, so the
  // choice cannot be changed afterwards.
  Add(AllowOnly({.enabledBooster = booster}));
  Add(std::make_shared<SelectUseBoosterOnBoosterPopupCommand>(level.highlightManager, booster), 2);
  Add(AllowOnly({.acceptEnabled = true}));
  Add(std::make_shared<SelectStartOnBoosterPopupCommand>(level.highlightManager), 3);
  Add(Message(key + ".TextBox2", kReadAndClose), 4);
  DisableMachines(false);
}

// Prefix TB_tutorialStep_1 and number 3 give the milestone TB_tutorialStep_1.3. A number of 0 or
// less leaves the step untracked.
void TutorialScript::Add(TutorialStep step, int number) {
  if (number > 0) step->trackingData = {fmt::format("{}.{}", trackPrefix, number), iteration};
  steps.pushCommand(std::move(step));
}

void TutorialScript::DisableMachines(bool disable) {
  Add<SetMachinesDisableStatusTutorialCommand>(level.touchManager, disable);
}

void TutorialScript::LockSpawning(bool lock) { Add<SetRequestsSpawnLock>(level.requestsManager, lock); }

void TutorialScript::BlockBuyoff(bool block) { Add<BlockBuyoffTutorialCommand>(level.buyoff, block); }

void TutorialScript::SetMaxRequests(int maximum, int number) {
  Add(std::make_shared<OverrwriteMaxSimultaneousRequestsTutorialCommand>(level.requestsManager, maximum), number);
}

void TutorialScript::SetProcessingTime(const Ref<Station>& station, float seconds, int number) {
  Add(std::make_shared<OverwriteStationProcessingTimeTutorialCommand>(station, seconds), number);
}

TutorialStep TutorialScript::Message(const std::string& key, int flags, float autoCloseTime) const {
  const TutorialMessageData data{key, (flags & kContinue) != 0, (flags & kOverlay) != 0, (flags & kHide) != 0};
  return std::make_shared<ShowMessageTutorialCommand>(level.tutorialMessageBox, data, (flags & kPause) != 0,
                                                      autoCloseTime);
}

TutorialStep TutorialScript::Interact(StationNames name, Arrow arrow) const {
  // The manager inherits StationControls privately, and this class can cast to it as a friend.
  // make_shared could not convert it by itself. The step copies the controls, so they must be set
  // before the script is written.
  return std::make_shared<InteractWithStationTutorialCommand>(static_cast<StationControls&>(level), name, false, arrow);
}

TutorialStep TutorialScript::InteractHighlighted(StationNames name) const {
  return std::make_shared<InteractWithStationTutorialCommand>(static_cast<StationControls&>(level), name, true,
                                                              Arrow::NONE);
}

TutorialStep TutorialScript::Deliver(Resource item) const {
  // The incubator is chosen when the step runs, by what the babies want then. The list is copied
  // now, so incubators registered later are left out.
  return std::make_shared<FinishActionTutorialCommand>(static_cast<StationControls&>(level), level.incubators, item);
}

}  // namespace game::nursery
