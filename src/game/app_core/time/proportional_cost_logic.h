#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

enum class CurrencyTypes;

// The price of rushing a timed process, which falls as its end nears.
class ProportionalCostLogic : public Component {
 public:
  // Reports the first price at once.
  void Init(float totalCycleTime, TimeSpan timeLeft, int costPerHour, CurrencyTypes costType);
  void Finish();
  void StopUpdating() { _isInitialized = false; }
  void RestartUpdating() { _isInitialized = true; }

  // Told each new price.
  Event<int, CurrencyTypes> UpdateCostAction;
  // Told the time left, every frame.
  Event<TimeSpan> UpdateSecondsAction;
  Action EndAction;

 protected:
  void OnUpdate() override;

 private:
  int CostOf(TimeSpan timeLeft) const;

  bool _isInitialized = false;
  int _costPerHour = 0;
  CurrencyTypes _costType{};
  int _currentCost = 0;
  DateTime _endTime;
};

}  // namespace game
