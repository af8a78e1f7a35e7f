#pragma once

#include "game/time_management/tutorial/time_management_tutorial_manager.h"

namespace game::nursery {

// Writes the steps of one tutorial into a queue.
class TutorialScript {
 public:
  TutorialScript(TimeManagementTutorialManager& manager, CommandQueue& queue, int playthrough)
      : level(manager), steps(queue), iteration(playthrough) {}

  // Answers whether there is a tutorial of that name.
  bool WriteMission(const std::string& tutorialId, int completedPlaythrough);
  void WriteRecipe(const std::string& recipe);
  void WriteBooster(BoosterType booster);

 private:
  void WriteFirstBaby();
  void WriteFormula();
  void WriteBuyoff();
  void WritePuttingAway(int mission, StationNames where, TutorialArrowDirection arrow);

  // A step with a number sends a milestone.
  void Add(TutorialStep step, int number = 0);
  template <class Step, class... Arguments>
  void Add(Arguments&&... arguments) {
    Add(std::make_shared<Step>(std::forward<Arguments>(arguments)...));
  }
  void DisableMachines(bool disable);
  void LockSpawning(bool lock);
  void BlockBuyoff(bool block);
  void SetMaxRequests(int maximum, int number = 0);
  void SetProcessingTime(const Ref<Station>& station, float seconds, int number = 0);

  TutorialStep Message(const std::string& key, int flags = 0, float autoCloseTime = 0) const;
  TutorialStep Interact(StationNames name, TutorialArrowDirection arrow = TutorialArrowDirection::FROM_LEFT) const;
  TutorialStep InteractHighlighted(StationNames name) const;
  TutorialStep Deliver(Resource item) const;

  TimeManagementTutorialManager& level;
  CommandQueue& steps;
  int iteration;
  // What the milestones' names begin with.
  std::string trackPrefix;
};

}  // namespace game::nursery
