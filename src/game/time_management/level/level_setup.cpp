/*
 * Prepares one play of a nursery level and carries the player through the pop-ups that precede it.
 * InitSequence looks up the mission, InitCommon wires the scene's components to the data model and
 * the configuration, and TryShowRecipeTutorial then starts a chain of steps, in which a step calls
 * the next directly or leaves it waiting on a pop-up's event. The chain runs from the recipe card
 * through the booster tutorial, choice and summary to the countdown, and ends in StartLevel. The
 * unlocked recipes and boosters are worked out first, because the stations and the booster manager
 * are configured from them.
 */
#include "engine/animation/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/particle_system.h"
#include "engine/ui/text.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/time_management/boosters/booster_popups.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/time_management_scene_controller.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/pop_ups/level_complete_popup.h"
#include "game/time_management/pop_ups/pause_screen_logic.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/stations/furniture.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/time_management_tutorial_manager.h"
#include "game/time_management/widgets/level_widgets.h"

namespace game::nursery {

namespace {

// Runs a step the next time that the event is raised. The event loses the owner's other handlers.
void Once(Action& event, const Tracked* owner, const Action& step) {
  event.Add(owner, [&event, owner, step] {
    event.RemoveAll(owner);
    step();
  });
}

TimeManagementBoosterManager& Boosters() { return *TimeManagementBoosterManager::Instance(); }

}  // namespace

void TimeManagementSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, tmRequests, machineManager, actionDropMachine, stations, characterManager, tmVFXManager, shadowOverlay,
         tutorialHighlightManager, touchManager, tutorialManager, buyoffAnimationManager, boosterThrowAnimationManager,
         pauseScreen, gameTimer, countdownText, tmBuyoff, levelCompletePopup, notEnoughReuqtesPopup, boosterPopup,
         boosterShopPopup, boosterEquippedPopup, resourcesPaths, scoreText, hiddenSupplyAnimator, AudioAreasUsedInScene,
         music);
  METHODS(fields, SetPausePopupActive);
}

// A model of another type, or one without a configuration, leaves missionConfig null. The sequence
// still runs to its end then, and OnUpdate takes the player back to the hospital.
Routine TimeManagementSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = model;
  dataModel = std::dynamic_pointer_cast<TimeManagementDataModel>(model);
  config = dataModel ? dataModel->config : nullptr;
  missionConfig = config ? config->GetMission(dataModel->missionConfigId, dataModel->isEvent) : nullptr;
  if (const auto audio = AudioManager::Instance()) {
    co_await audio->LoadSFXForScene(AudioAreasUsedInScene);
    audio->PlayMusic(music, false, true, true);
  }
  if (const auto topBar = PlayerTopBarLogic::Instance()) topBar->ToggleTopBar(false);
  if (missionConfig) {
    InitCommon();
    SaveRequestOrder();
  } else {
    GameLog::LogError("Mission with given ID not found");
  }
  co_await SceneController::InitSequence(model);
}

void TimeManagementSceneController::InitCommon() {
  // What stands lower on the screen is in front.
  sortedCamera = Camera::Main();
  // The previous axis is kept in basicSortAxis so that GoToHospital can put it back on the camera.
  basicSortAxis = std::exchange(sortedCamera->sortAxis, {0, 1, 0.5f});
  levelCompletePopup->SetActive(false);
  score.initialLevelScore = dataModel->scoreInitial;
  score.levelGoalScore = dataModel->scoreNeeded;
  score.difficultyMultiplier = dataModel->difficulty;
  boosterThrowAnimationManager->Initialize(*config);
  tmBuyoff->onNotEnoughCurrency.Add(this, &Self::OnNotEnoughCurrency);
  tmBuyoff->Init(*config, missionConfig);
  tmRequests->Init(dataModel);
  // The orders must be prepared before the lines below take the request count and collect the
  // resources that the orders need.
  tmRequests->PreparetOrders();
  score.totalRequests = tmRequests->totalRequestsCount;
  UpdateUnlockedRecipes();
  UpdateUnlockedBoosters();
  // Needs the finished unlockedRecipes, and must come before InitStation, which hands
  // blockedResources to the active machines.
  UpdateBlockedResources();
  gameTimer->Init(missionConfig->levelTime);
  gameTimer->onTimeOut.Add(this, &Self::FinishLevel);
  for (const auto& station : stations) InitStation(*station);
  machineManager->Init(stations);
  InitCharacter();
  tmRequests->onRequestFinished.Add(this, &Self::OnRequestFinished);
  // Running out of time and finishing the requests both lead to FinishLevel, whose isLevelFinished
  // check lets just the first of them count.
  tmRequests->onAllRequestsFinished.Add(this, &Self::FinishLevel);
  pauseScreen->Init();
  pauseScreen->onExit.Add(this, &Self::OnExitMinigame);
  pauseScreen->onResume.Add(this, &Self::OnResumeMinigame);
  pauseScreen->onDebugWin.Add(this, &Self::OnDebugWinMinigame);
  shadowOverlay->Init();
  shadowOverlay->ShowImediate();
  ConnectTutorial();
  ConnectBuyoff();
  countdownText->SetActive(false);
  Boosters().Init(*config, unlockedBoosters);
  boosterPopup->Init();
  boosterShopPopup->onNotEnoughCurrency.Add(this, &Self::OnNotEnoughCurencyForBooster);
  // Comes last, because with no pop-up to show the chain runs straight through to the countdown
  // within this call.
  TryShowRecipeTutorial();
}

// Finds the station's configuration row by the text of its enum name. Without a row the processing
// and burn times stay as they were, while the blocked resources and the locks are still set.
void TimeManagementSceneController::InitStation(Station& station) {
  const std::string name = EnumName(station.stationName);
  const auto times = std::ranges::find(config->machinesData, name, &MachineData::name);
  const bool hasTimes = times != config->machinesData.end();
  if (auto* machine = dynamic_cast<Machine*>(&station); machine && hasTimes)
    machine->processingTime = times->processingTime;
  if (auto* active = dynamic_cast<ActiveMachine*>(&station)) {
    if (hasTimes) active->burnTime = times->burnTime;
    active->blockedResources = blockedResources;
  }
  if (auto* incubator = dynamic_cast<Incubator*>(&station)) {
    const GlobalSettings& settings = config->globalSettings;
    incubator->Init(settings.showRecipeHoldTime, settings.failedRequestCloseDelay, settings.animalHappyThreshold);
    incubator->onShowRecipe.Add(this, &Self::ShowInGameRecipePopup);
  }
  // A station in unlockingMachines starts locked and is opened by UnlockMachines, while one that
  // is only in lockedMachines stays locked through StartLevel. A station in both lists is opened,
  // since toUnlockAtStart decides.
  station.toUnlockAtStart = Holds(missionConfig->unlockingMachines, name);
  station.SetLocked(station.toUnlockAtStart || Holds(missionConfig->lockedMachines, name));
}

// A speed whose animation has no row keeps its present value, and if a name occurs twice the later
// row wins.
void TimeManagementSceneController::InitCharacter() {
  for (const AnimationsData& animation : config->animationsData) {
    if (animation.name == "Walk") characterManager->walkAnimationSpeed = animation.playingSpeed;
    if (animation.name == "Action_not_possible")
      characterManager->actionNotPossibleAnimationSpeed = animation.playingSpeed;
    if (animation.name == "Action_possible") characterManager->actionPossibleAnimationSpeed = animation.playingSpeed;
  }
  characterManager->movement_speed = config->globalSettings.movementSpeed;
}

void TimeManagementSceneController::ConnectTutorial() {
  tutorialHighlightManager->Init(stations);
  touchManager->onStationTouched.Add(characterManager, &CharacterManager::ProcessStationTouched);
  touchManager->onStationSwiped.Add(characterManager, &CharacterManager::ProcessStationSwiped);
  tutorialManager->RegisterStations(stations);
  tutorialManager->gameTimer = gameTimer;
  tutorialManager->onPause.Add(this, &Self::PausedByTutorial);
}

void TimeManagementSceneController::ConnectBuyoff() {
  // The animation reports true when it starts and false when it ends, which sets and clears the
  // buyoff's pause reason. Once the level is finished the button is left alone, so that the end of
  // a late animation cannot undo the block set by FinishLevel.
  buyoffAnimationManager->onStartBuyoffRoutine.Add(this, [this](bool started) {
    PausedByBuyOff(started);
    if (!isLevelFinished) tmBuyoff->SetBlockClicks(started);
  });
  notEnoughReuqtesPopup->Init({config->globalSettings.buyOff_hcPackage});
  notEnoughReuqtesPopup->onClosed.Add(this, [this] {
    shadowOverlay->Hide();
    PausedByNotEnoughHC(false);
  });
  notEnoughReuqtesPopup->SetActive(false);
  // The button stays blocked through the pop-ups and the countdown until StartLevel releases it.
  tmBuyoff->SetBlockClicks(true);
}

// Starts from a fixed set of resources, then adds the recipes known from other levels, the
// mission's own recipe and lastly whatever the orders call for. Unknown names in the data model
// are skipped silently, but an unknown mission recipe is logged.
void TimeManagementSceneController::UpdateUnlockedRecipes() {
  using enum Resource;
  unlockedRecipes = {NONE, BURNED_RESOURCE, TEDDY, ONESIE, POWDERED_ONESIE, CLEAN_ONESIE};
  for (const std::string& name : dataModel->unlockedRecipes) {
    if (const auto item = EnumFromName<Resource>(name)) UnlockRecipe(*item);
  }
  if (const auto item = EnumFromName<Resource>(missionConfig->recipe)) {
    UnlockRecipe(*item);
  } else if (!missionConfig->recipe.empty()) {
    GameLog::LogErrorFormat("Invalid recipe '{0}' in mission {1}.", missionConfig->recipe, missionConfig->id);
  }
  // The orders are checked last, so that a warning appears only for something the earlier steps
  // did not unlock. It is unlocked all the same, which keeps it out of blockedResources.
  for (const auto& request : tmRequests->GetAllRequests()) {
    for (const auto& action : request->actions) {
      const Resource item = action->getNeededResource();
      if (UnlockRecipe(item))
        GameLog::LogWarningFormat("In order occur locked recipe: {0}. Mission id {1}.", item, missionConfig->id);
    }
  }
}

// Compares the set's size before and after, so a known recipe with one new ingredient also answers
// true: 8 entries become 9. A resource without a path adds only itself.
bool TimeManagementSceneController::UnlockRecipe(Resource item) {
  const size_t before = unlockedRecipes.size();
  unlockedRecipes.insert(item);
  if (const auto* path = resourcesPaths->GetPathToResource(item)) unlockedRecipes.insert(path->begin(), path->end());
  return unlockedRecipes.size() > before;
}

// Names repeated between levels collapse in the set. An unknown name from the data model is
// logged, whereas an empty or unknown booster in the mission is passed over.
void TimeManagementSceneController::UpdateUnlockedBoosters() {
  for (const std::string& name : dataModel->unlockedBoosters) {
    if (const auto type = EnumFromName<BoosterType>(name)) {
      unlockedBoosters.insert(*type);
    } else {
      GameLog::LogError("Invalid booster name: " + name);
    }
  }
  if (const auto type = EnumFromName<BoosterType>(missionConfig->booster)) unlockedBoosters.insert(*type);
}

void TimeManagementSceneController::UpdateBlockedResources() {
  for (const Resource item : EnumValues<Resource>()) {
    if (!unlockedRecipes.contains(item)) blockedResources.push_back(item);
  }
}

// Stores the order under missionId, the key from which BeginPlay reads lastRequestOrder on a later
// play. It must follow InitCommon, where the orders are prepared.
void TimeManagementSceneController::SaveRequestOrder() {
  if (!ProfileManager::Instance()) return;
  Profile().AddTimeManagementRequestOrder(dataModel->missionId, tmRequests->randomOrderSerialized);
  SaveProfile();
}

// The card is shown only for a mission with a recipe that the player has not yet completed. The
// next step is attached before the card opens, so its closing cannot be missed.
void TimeManagementSceneController::TryShowRecipeTutorial() {
  if (missionConfig->recipe.empty() || dataModel->completedCount > 0) return TryShowBoosterTutorial();
  Once(tutorialManager->onRecipePopupClosed, this, {this, &Self::TryShowBoosterTutorial});
  tutorialManager->ShowRecipePopup(missionConfig->recipe);
}

// Notes in boosterTutorialShowed whether the mission names a valid booster, since
// TryShowBoosterPopup leaves out the choice of boosters after such a tutorial.
void TimeManagementSceneController::TryShowBoosterTutorial() {
  const auto booster = EnumFromName<BoosterType>(missionConfig->booster);
  boosterTutorialShowed = booster.has_value();
  if (!booster) return TryShowBoosterPopup();
  tutorialManager->StartBoosterTutorial(*booster, dataModel->completedCount, dataModel->playthroughs,
                                        {this, &Self::TryShowBoosterPopup});
}

void TimeManagementSceneController::TryShowBoosterPopup() {
  if (boosterTutorialShowed || !Boosters().IsAnyBoosterUnlocked()) return TryShowBoosterEquippedPopup();
  ShowBoosterPopup({this, &Self::TryShowBoosterEquippedPopup});
}

// Can be called repeatedly: AddUnique keeps a single handler for the shop, and onComplete runs for
// one acceptance only. An empty onComplete leaves onAccept untouched.
Ref<TimeManagementBoosterPopup> TimeManagementSceneController::ShowBoosterPopup(const Action& onComplete) {
  shadowOverlay->Show();
  boosterPopup->UpdateBoosterEntries();
  boosterPopup->Show();
  boosterPopup->onGetMore.AddUnique(this, &Self::ShowBoosterShopPopup);
  if (onComplete) Once(boosterPopup->onAccept, this, onComplete);
  return boosterPopup;
}

// Swaps the two pop-ups through their closing events: the booster pop-up closes and the shop
// opens, then the shop closes and the booster pop-up returns with its entries refreshed. Both
// handlers are attached before Close, which sets the swap going.
void TimeManagementSceneController::ShowBoosterShopPopup(const std::vector<int>& bundlesID) {
  Once(boosterShopPopup->onClosed, this, {this, [this] {
                                            boosterPopup->UpdateBoosterEntries();
                                            boosterPopup->Show();
                                          }});
  Once(boosterPopup->onClosed, this, {this, [this, bundlesID] { boosterShopPopup->Show(bundlesID); }});
  boosterPopup->Close(false);
}

// Closes the shop first and shows the currency pop-up from the closing callback, so that the two
// do not overlap. The same bundles are passed on for when the shop reopens.
void TimeManagementSceneController::OnNotEnoughCurencyForBooster(const std::vector<int>& bundlesID) {
  const Action reopenShop(this, [this, bundlesID] { boosterShopPopup->Show(bundlesID); });
  boosterShopPopup->Close({this, [this, reopenShop] { notEnoughReuqtesPopup->Show(reopenShop, true); }});
}

void TimeManagementSceneController::TryShowBoosterEquippedPopup() {
  if (!Boosters().IsAnyBoosterUnlocked()) return ActivateBoosters();
  shadowOverlay->Show();
  Once(boosterEquippedPopup->onClosed, this, {this, &Self::ActivateBoosters});
  boosterEquippedPopup->Show();
}

// Burning is switched for the stations that support it before the equipped boosters are used. With
// BURN_REMOVAL equipped, burning is false and their resources no longer burn.
void TimeManagementSceneController::ActivateBoosters() {
  const bool burning = !Boosters().IsEquiped(BoosterType::BURN_REMOVAL);
  for (const auto& station : stations) {
    if (const auto machine = station.As<IResourceBurningMachine>()) machine->SetBurningResourcesEnabled(burning);
  }
  Boosters().UseEquipedBoosters();
  StartCountDown();
}

void TimeManagementSceneController::StartCountDown() {
  countdownText->SetActive(true);
  countdownText->Init();
  Once(countdownText->onCountDownComplete, this, {this, &Self::StartLevel});
}

// Releases what was held back during the pop-ups: the buyoff button, the timer, the character, the
// requests and the machines.
void TimeManagementSceneController::StartLevel() {
  tmBuyoff->SetBlockClicks(false);
  shadowOverlay->Hide();
  gameTimer->StartTime();
  characterManager->isActive = true;
  tmRequests->StartLevel();
  machineManager->SetLevelStarted();
  // With neither a tutorial nor a recipe nothing would mark the tutorial as finished, and
  // CanLevelFinish would hold back the result, so the flag is set here.
  if (missionConfig->tutorial.empty() && missionConfig->recipe.empty()) {
    tutorialManager->isTutorialFinished = true;
  } else {
    tutorialManager->StartTutorial(missionConfig->tutorial, missionConfig->recipe, dataModel->completedCount,
                                   dataModel->playthroughs);
  }
  UnlockMachines();
}

void TimeManagementSceneController::UnlockMachines() {
  for (const auto& station : stations) {
    if (!station->toUnlockAtStart) continue;
    station->SetLocked(false);
    tmVFXManager->SetParticleAtObjectPosition(tmVFXManager->unlockStationVFXPrefab, station->object, false, true);
  }
}

}  // namespace game::nursery
