/*
 * Declares the controller that owns the course of a nursery level, from set-up through pauses to
 * the result. Its state falls into three groups: the configuration and unlock sets filled during
 * set-up, the pause reasons combined into isPaused, and the flags that mark the stages of the
 * ending. The set-up and pre-level methods are defined in level_setup.cpp, and those for play and
 * the end in time_management_scene_controller.cpp. Work on a pause should go through the PausedBy
 * methods, since changing a reason directly does not update the components.
 */
#pragma once

#include "engine/audio/audio_clip.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/time_management/boosters/booster_manager.h"
#include "game/time_management/level/score_data.h"
#include "game/time_management/level/time_management_data_model.h"
#include "game/time_management/pop_ups/time_management_not_enough_currency_popup.h"
#include "game/time_management/requests/order_request.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game::nursery {

class ActionDropMachine;
class BoostersEquippedPopup;
class BoosterThrowAnimationManager;
class BuyoffAnimationManager;
class CharacterManager;
class CountdownText;
class GameTimer;
class MachineManager;
class Station;
class TimeManagementBoosterPopup;
class TimeManagementBoosterShopPopup;
class TimeManagementLevelCompletePopup;
class TimeManagementPauseScreenLogic;
class TimeManagementRequests;
class TimeManagementTouchManager;
class TimeManagementTutorialManager;
class TMBuyoff;
class TMVFXParticleManager;
class TutorialHighlightManager;
class UIShadowOverlay;

// One play of a nursery level: its set-up, the pop-ups before it, its pauses, its score and its end.
class TimeManagementSceneController : public SceneController {
 public:
  // Null outside a level.
  static Ref<TimeManagementSceneController> Current() { return FindObjectOfType<TimeManagementSceneController>(); }

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  // Opens or closes the pause screen.
  void OnBackTransition() override;
  void SetPausePopupActive(bool value);
  // Returns the pop-up it has shown, so that the caller can work with it further. The onComplete
  // action may be empty.
  Ref<TimeManagementBoosterPopup> ShowBoosterPopup(const Action& onComplete);

  ScoreData score;
  // The combined result of the pause reasons. UpdatePause compares against it to notify the
  // components only on a change, so writing it elsewhere would put them out of step.
  bool isPaused = false;
  // Unlike the other reasons, this one leaves touch enabled.
  bool isPausedByTutorial = false;
  // Set at the start of FinishLevel, possibly well before the result appears; isResultShown marks
  // that later moment.
  bool isLevelFinished = false;
  std::vector<Ref<Station>> stations;
  Ref<TimeManagementRequests> tmRequests;
  Ref<CharacterManager> characterManager;
  Ref<TimeManagementTouchManager> touchManager;
  Ref<TimeManagementTutorialManager> tutorialManager;
  Ref<GameTimer> gameTimer;
  Ref<TMBuyoff> tmBuyoff;
  Ref<ResourcesPaths> resourcesPaths;
  Ref<TimeManagementBoosterPopup> boosterPopup;
  Ref<TimeManagementLevelCompletePopup> levelCompletePopup;

 private:
  using Self = TimeManagementSceneController;

  void OnUpdate() override;
  // Quitting during a level is tracked like leaving it from the pause screen.
  void OnAppQuit() override { TrackFailure(); }

  // Set-up.
  void InitCommon();
  void InitStation(Station& station);
  void InitCharacter();
  void ConnectTutorial();
  void ConnectBuyoff();
  void UpdateUnlockedRecipes();
  // Also unlocks its ingredients. Answers whether anything was new.
  bool UnlockRecipe(Resource item);
  void UpdateUnlockedBoosters();
  void UpdateBlockedResources();
  void SaveRequestOrder();

  // Before the level; each step calls the next.
  void TryShowRecipeTutorial();
  void TryShowBoosterTutorial();
  void TryShowBoosterPopup();
  void TryShowBoosterEquippedPopup();
  void ActivateBoosters();
  void StartCountDown();
  void StartLevel();
  void UnlockMachines();
  void ShowBoosterShopPopup(const std::vector<int>& bundlesID);
  void OnNotEnoughCurencyForBooster(const std::vector<int>& bundlesID);

  // Play.
  void PausedByTutorial(bool value) { SetPauseReason(isPausedByTutorial, value); }
  void PausedByBuyOff(bool value) { SetPauseReason(isPausedByBuyOff, value); }
  void PausedByPausePopup(bool value) { SetPauseReason(isPausedByPausePopup, value); }
  void PausedByRecipePopup(bool value) { SetPauseReason(isPausedByRecipePopup, value); }
  void PausedByNotEnoughHC(bool value) { SetPauseReason(isPausedByNotEnoughHCPopup, value); }
  // When the pop-up has gone, the pause screen takes its place.
  void PausedByExternalPopup(bool value);
  // The reference must be to one of the isPausedBy fields that UpdatePause reads. Setting a reason
  // to the value it already has does nothing.
  void SetPauseReason(bool& reason, bool value);
  // Clears only the pause screen's reason, so a tutorial or a buyoff can still hold the level.
  void OnResumeMinigame() { PausedByPausePopup(false); }
  void UpdatePause();
  void CheckForExternalPopups();
  void ShowInGameRecipePopup(const std::string& recipe);
  void OnInGameRecipePopupClosed();
  void OnIngameRecipePopupUnpause();
  void OnNotEnoughCurrency();
  void OnRequestFinished(OrderRequest& request);

  // The end.
  void FinishLevel();
  void SaveScore();
  // True once the tutorial is finished, no buyoff animation is active and the character is not
  // fading.
  bool CanLevelFinish() const;
  void FinishLevelUpdate();
  void ShowLevelCompletePopup();
  void OnExitMinigame();
  void OnDebugWinMinigame();
  void TrackFailure() const;
  void GoToHospital();

  Ref<MachineManager> machineManager;
  Ref<ActionDropMachine> actionDropMachine;
  Ref<TMVFXParticleManager> tmVFXManager;
  Ref<UIShadowOverlay> shadowOverlay;
  Ref<TutorialHighlightManager> tutorialHighlightManager;
  Ref<BuyoffAnimationManager> buyoffAnimationManager;
  Ref<BoosterThrowAnimationManager> boosterThrowAnimationManager;
  Ref<TimeManagementPauseScreenLogic> pauseScreen;
  Ref<CountdownText> countdownText;
  Ref<TimeManagementNotEnoughCurrencyPopup> notEnoughReuqtesPopup;
  Ref<TimeManagementBoosterShopPopup> boosterShopPopup;
  Ref<BoostersEquippedPopup> boosterEquippedPopup;
  Ref<Text> scoreText;
  Ref<Animator> hiddenSupplyAnimator;
  std::vector<AudioEventAreaType> AudioAreasUsedInScene;
  AudioClipPtr music;

  std::shared_ptr<TimeManagementDataModel> dataModel;
  std::shared_ptr<const TimeManagementConfig> config;
  // Null when the mission was not found. InitCommon is skipped then, so the set-up that depends on
  // it has not happened.
  std::shared_ptr<const MissionData> missionConfig;
  std::set<Resource> unlockedRecipes;
  // The resources missing from unlockedRecipes, worked out once during set-up. A recipe unlocked
  // afterwards would not be removed from here.
  std::vector<Resource> blockedResources;
  std::set<BoosterType> unlockedBoosters;
  // Remembered with its former axis in basicSortAxis, because InitCommon changes a camera that
  // this class does not own.
  Ref<Camera> sortedCamera;
  Vec3 basicSortAxis{0};
  // True when the mission introduces a booster, in which case the booster choice is skipped before
  // the level.
  bool boosterTutorialShowed = false;
  // Reasons are kept apart so that lifting one cannot end a pause that another still needs. If the
  // buyoff and the pause screen both hold the level, closing the screen leaves it paused.
  bool isPausedByBuyOff = false, isPausedByNotEnoughHCPopup = false, isPausedByPausePopup = false;
  bool isPausedByRecipePopup = false, isPausedByExternalPopup = false;
  bool isResultShown = false;
  // Set by GoToHospital, after which FinishLevel and the back button do nothing.
  bool isLeaving = false;
};

}  // namespace game::nursery
