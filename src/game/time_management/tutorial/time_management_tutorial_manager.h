#pragma once

#include "game/time_management/tutorial/tutorial_commands.h"

namespace game::nursery {

class GameTimer;
class TimeManagementRequests;

// Runs the scripts that teach the nursery. A level's script plays until the level has been completed once.
class TimeManagementTutorialManager : public Component, private StationControls {
 public:
  void Describe(Fields& fields) override;
  void RegisterStations(const std::vector<Ref<Station>>& levelStations);
  // Runs the named script, or else one that teaches the recipe.
  void StartTutorial(const std::string& tutorialId, const std::string& recipe, int completedPlaythrough,
                     int playthrough);
  // Runs before the level starts.
  void StartBoosterTutorial(BoosterType booster, int completedPlaythrough, int playthrough, const Action& onComplete);
  void ShowRecipePopup(const std::string& resourceId);
  // From now on, steps that wait on play are skipped.
  void OnLevelEnded() { isLevelOver = true; }
  // The first station that supplies or makes the item, or null.
  Ref<Station> GetStationForResource(Resource resource) const;

  Event<bool> onPause;
  Action onTutorialCompleted, onRecipePopupClosed;
  Ref<GameTimer> gameTimer;
  bool isTutorialFinished = false;

 private:
  friend class TutorialScript;

  void OnUpdate() override;
  void RegisterForTutorialCommandsNotification();
  void OnRecipePopupClosed();
  void OnHideMessages();
  void OnTutorialCompleted();

  Ref<TimeManagementRequests> requestsManager;
  Ref<UITutorialMessageBox> tutorialMessageBox;
  Ref<TimeManagementRecipePopup> recipePopup;
  Ref<TMBuyoff> buyoff;
  Ref<ResourcesPaths> resourcePath;
  CommandQueue tutorialSteps, boosterSteps;
  OrderedMap<StationNames, Ref<Station>> stations;
  std::vector<Ref<Incubator>> incubators;
  bool isLevelOver = false;
};

}  // namespace game::nursery
