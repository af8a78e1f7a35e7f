#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

// What a department does in its working cycles; one subclass for each logic kind.
class RoomBehaviourBase : public Component {
 public:
  float GetWorkingCycleTime();
  TimeSpan GetWorkingCycleTimeLeft();
  float GetTotalBonusPercent();
  bool CanBeRushed();
  void OnFinishedState(bool rushed);
  bool HasStaffEnoughEnergy(int staffId);
  bool canDoCollectClick();
  void ClearCollectedCash();

  Event<> OnResourceAmountUpdated;
};

}  // namespace game
