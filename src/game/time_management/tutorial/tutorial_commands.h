#pragma once

#include "game/time_management/boosters/booster_manager.h"
#include "game/time_management/commands/commands.h"
#include "game/time_management/tutorial/highlights.h"

namespace game::nursery {

class CharacterManager;
class TimeManagementBoosterPopup;
class TimeManagementRecipePopup;
class TimeManagementTouchManager;
class TMBuyoff;
class UITutorialMessageBox;

// The milestone that a step sends when it succeeds.
struct TimeManagementTutorialTracking {
  std::string trackId;
  int iteration = 0;
};

// One step of a tutorial.
class TutorialBaseCommand : public BaseCommand {
 public:
  void notifySuccess() override;
  // Whether it waits for something that cannot happen once the level is over.
  virtual bool WaitsOnPlay() const { return false; }

  Event<bool> onPause, onShowOverlay;
  Action onHideAllMessages;
  std::optional<TimeManagementTutorialTracking> trackingData;
};
using TutorialStep = std::shared_ptr<TutorialBaseCommand>;

// Runs several steps at once, and succeeds when each has.
class TutorialMultiCommand : public TutorialBaseCommand, public IUpdateCommand {
 public:
  explicit TutorialMultiCommand(std::vector<TutorialStep> parts);
  bool isValid() override { return std::ranges::all_of(commands, &BaseCommand::CheckValid); }
  void execute() override;
  void Update() override;
  void preNotifyClean() override;
  bool WaitsOnPlay() const override { return std::ranges::any_of(commands, &TutorialBaseCommand::WaitsOnPlay); }

 private:
  // Those that have not ended yet.
  std::vector<TutorialStep> commands;
};

// Waits for a machine to finish its work, or for a supply to finish its animation.
class WaitForMachineEnd : public TutorialBaseCommand {
 public:
  explicit WaitForMachineEnd(Ref<Station> machine) : station(machine) {}
  bool isValid() override { return EndOfWork() != nullptr; }
  void execute() override;
  void preNotifyClean() override { EndOfWork()->RemoveAll(this); }
  bool WaitsOnPlay() const override { return true; }

 private:
  Event<Machine&>* EndOfWork() const;

  Ref<Station> station;
};

class UnpauseAfterTimeTutorialCommand : public TutorialBaseCommand, public IUpdateCommand {
 public:
  explicit UnpauseAfterTimeTutorialCommand(float waitTime) : timeLeft(waitTime) {}
  void execute() override {}
  void Update() override;

 private:
  float timeLeft;
};

// What the steps that wait for a tap on a station work with.
struct StationControls {
  Ref<TutorialHighlightManager> highlightManager;
  Ref<TimeManagementTouchManager> touchManager;
  Ref<CharacterManager> characterManager;
};

// Pauses until a station is tapped, and succeeds when the nurse has used it. If her walk is cancelled it asks again.
class InteractWithStationTutorialCommand : public TutorialBaseCommand, protected StationControls {
 public:
  InteractWithStationTutorialCommand(const StationControls& controls, StationNames name, bool highlight,
                                     TutorialArrowDirection direction)
      : StationControls(controls), stationName(name), useHighlight(highlight), arrow(direction) {}
  void execute() override;
  void preNotifyClean() override;
  bool WaitsOnPlay() const override { return true; }

 protected:
  // Subscribes the step's success to the use of the tapped station.
  virtual void WaitForUse(Station& station);
  virtual void ShowArrow();

 private:
  void AskForTap();
  void OnStationTouched(Ref<Station> station);
  void OnStationSwiped(Ref<Station> station);
  virtual void StopWaitingForUse(Station& station);

  StationNames stationName;
  bool useHighlight;
  TutorialArrowDirection arrow;
  bool disabledCache = false;
  Ref<Station> touched;
};

// The same for the first incubator whose baby wants an item. It fails if there is none, or if that baby leaves.
class FinishActionTutorialCommand : public InteractWithStationTutorialCommand {
 public:
  FinishActionTutorialCommand(const StationControls& controls, std::vector<Ref<Incubator>> all, Resource item)
      : InteractWithStationTutorialCommand(controls, StationNames::INCUBATOR, false, TutorialArrowDirection::NONE),
        incubators(std::move(all)),
        resource(item) {}
  void execute() override;
  void preNotifyClean() override;

 private:
  void WaitForUse(Station& station) override;
  void StopWaitingForUse(Station& station) override;
  void ShowArrow() override;

  std::vector<Ref<Incubator>> incubators;
  Ref<Incubator> target;
  Resource resource;
};

struct TutorialMessageData {
  // A localization key.
  std::string text;
  bool showContinue = false;
  bool showOverlay = false;
  // Otherwise the message stays until the next one replaces it.
  bool hideOnEnd = false;
};

// Shows a message, and waits for it to be closed if it can be.
class ShowMessageTutorialCommand : public TutorialBaseCommand, public IUpdateCommand {
 public:
  ShowMessageTutorialCommand(Ref<UITutorialMessageBox> box, TutorialMessageData data, bool pause, float closeAfter)
      : tutorialMessage(box), msgData(std::move(data)), pauseGame(pause), autoCloseTime(closeAfter) {}
  bool isValid() override { return bool(tutorialMessage); }
  void execute() override;
  void Update() override;
  void preNotifyClean() override;

 private:
  Ref<UITutorialMessageBox> tutorialMessage;
  TutorialMessageData msgData;
  bool pauseGame;
  float autoCloseTime;
  float timePassed = 0;
};

// Shows a recipe card, and waits for it to be closed.
class ShowRecipeTutorialCommand : public TutorialBaseCommand {
 public:
  ShowRecipeTutorialCommand(Ref<TimeManagementRecipePopup> card, Resource item, bool pauseGame = true)
      : popup(card), resource(item), pause(pauseGame) {}
  bool isValid() override { return bool(popup); }
  void execute() override;
  void preNotifyClean() override;

 private:
  Ref<TimeManagementRecipePopup> popup;
  Resource resource;
  bool pause;
};

// Waits until the player has used a free buy-off.
class ClickUIBuyoffTutorialCommand : public TutorialBaseCommand {
 public:
  ClickUIBuyoffTutorialCommand(Ref<TutorialHighlightManager> highlights, Ref<TMBuyoff> button, bool withArrow = true,
                               bool pauseGame = true);
  void execute() override;
  void preNotifyClean() override;
  bool WaitsOnPlay() const override { return true; }

 private:
  Ref<TutorialHighlightManager> highlightManager;
  Ref<TMBuyoff> buyoff;
  bool showArrow;
  bool pause;
};

// Gives one of a booster to a player who has none.
class AddOneFreeBoosterCommand : public TutorialBaseCommand {
 public:
  explicit AddOneFreeBoosterCommand(BoosterType type) : booster(type) {}
  void execute() override;

 private:
  BoosterType booster;
};

class ShowBoosterPopupCommand : public TutorialBaseCommand {
 public:
  void execute() override;
};

// Base of the steps that act on the level's booster pop-up, and fail without it.
class BoosterPopupCommand : public TutorialBaseCommand {
 public:
  void execute() final;

 protected:
  virtual void ActOnPopup() = 0;

  Ref<TimeManagementBoosterPopup> popup;
};

// Says which of the pop-up's buttons can be tapped.
class SetBoosterPopupElementsInteractableCommand : public BoosterPopupCommand {
 public:
  struct Change {
    bool changeAccept = true;
    bool acceptEnabled = false;
    bool changeBoosters = true;
    std::optional<BoosterType> enabledBooster;
  };

  explicit SetBoosterPopupElementsInteractableCommand(Change wanted) : change(wanted) {}

 private:
  void ActOnPopup() override;

  Change change;
};

// Waits until a booster is equipped.
class SelectUseBoosterOnBoosterPopupCommand : public BoosterPopupCommand {
 public:
  SelectUseBoosterOnBoosterPopupCommand(Ref<TutorialHighlightManager> highlights, BoosterType type)
      : highlightManager(highlights), booster(type) {}
  void preNotifyClean() override;

 private:
  void ActOnPopup() override;

  Ref<TutorialHighlightManager> highlightManager;
  BoosterType booster;
};

// Waits until the boosters are accepted.
class SelectStartOnBoosterPopupCommand : public BoosterPopupCommand {
 public:
  explicit SelectStartOnBoosterPopupCommand(Ref<TutorialHighlightManager> highlights) : highlightManager(highlights) {}
  void preNotifyClean() override;

 private:
  void ActOnPopup() override;

  Ref<TutorialHighlightManager> highlightManager;
};

}  // namespace game::nursery
