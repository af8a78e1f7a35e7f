/*
 * Declares the single advert machine, its states and the callbacks through which hospitals, boosts
 * and the popup reach it. OnStart launches the setup routine, and the rest runs from its loop,
 * events and clicks. _internalState and _currentBoost carry the result between them.
 */
#pragma once

#include "game/app_core/singleton.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class HospitalMainViewController;
struct GameBoostStatus;

// The machine that speeds up the break rooms for watching an advert. There is one, which moves to the active hospital.
class VendingMachineUiConfig : public Singleton<VendingMachineUiConfig> {
 public:
  // The order matters: UpdateVisualState uses a state's number less one as its index into _states.
  enum class State { NotAvailable, Idle, Active, InAdCooldown, NoAdAvailable };

  void Describe(Fields& fields) override;

  virtual bool IsAvailable() const { return true; }
  const std::shared_ptr<GameBoostStatus>& VideoGameBoost() const { return _currentBoost; }
  const std::string& VideoGameBoostId() const { return _gameBoostId; }

  void OnVendingMachineClick();
  void UpdateVisualState();
  void EnableInteractiveItems(bool enable);

 private:
  void OnStart() override { StartRoutine(Start()); }
  Routine Start();
  void MoveToActiveHospital();
  Routine UpdateTimer();
  void UpdateStateFromBoost();
  void FetchBoost();
  void GameBoostsManager_HandleOnGameBoostStart(std::shared_ptr<GameBoostStatus> boost);
  void OnAdStart();
  // The popup's callback is a plain call, so the waiting is left to a routine.
  void OnAdFinish() { StartRoutine(StartGameBoost()); }
  Routine StartGameBoost();
  void OnPreviewMode(bool active) { EnableInteractiveItems(!active); }
  void OnDepartmentSkinChooseMechanic() { EnableInteractiveItems(false); }
  void OnCancelDepartmentSkinChooseMechanic() { EnableInteractiveItems(true); }

  Ref<Object> _mainContainer;
  // One for each state after NotAvailable.
  std::vector<Ref<Object>> _states;
  Ref<Text> _activeLabel;
  Ref<Text> _notAvailableLabel;
  std::string _gameBoostId = "BRK01";
  int _gameBoostLevel = 1;
  Ref<Button> _button;
  State _internalState = State::NotAvailable;
  Ref<HospitalMainViewController> _hospitalController;
  // Null before the first fetch and after a completed boost is ended, until it is fetched again.
  std::shared_ptr<GameBoostStatus> _currentBoost;
};

}  // namespace game
