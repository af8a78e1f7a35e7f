/*
 * Prices the time left until a fixed end date, and in OnUpdate announces a price that differs from
 * the last one until the end is reached, when Finish runs EndAction.
 */
#include "game/app_core/time/proportional_cost_logic.h"

#include "game/app_core/time/time_manager.h"

namespace game {

void ProportionalCostLogic::Init(float /*totalCycleTime*/, TimeSpan timeLeft, int costPerHour, CurrencyTypes costType) {
  _costPerHour = costPerHour;
  _costType = costType;
  _endTime = TimeManager::Now() + timeLeft;
  _currentCost = CostOf(timeLeft);
  UpdateCostAction(_currentCost, _costType);
  _isInitialized = true;
}

void ProportionalCostLogic::Finish() {
  _isInitialized = false;
  EndAction();
}

void ProportionalCostLogic::OnUpdate() {
  if (!_isInitialized) return;
  const TimeSpan timeLeft = _endTime - TimeManager::Now();
  if (timeLeft <= TimeSpan::Zero()) return Finish();

  const int cost = CostOf(timeLeft);
  if (_currentCost != cost) {
    _currentCost = cost;
    UpdateCostAction(cost, _costType);
  }
  UpdateSecondsAction(timeLeft);
}

// Rounds up, so a started fraction counts in full: at 10 an hour, 90 minutes cost 15 and 91
// minutes cost 16.
int ProportionalCostLogic::CostOf(TimeSpan timeLeft) const {
  return CeilToInt(static_cast<float>(timeLeft.TotalHours()) * static_cast<float>(_costPerHour));
}

}  // namespace game
