#pragma once

#include "game/prelude.h"

namespace game {

// The player's level and rank, with the bar that fills as reputation is gained.
class PlayerRankView : public Component {
 public:
  void RefreshAppareance(int reputationGained, float delay);
  void InitializeBarValues();
  void CancelAnimation();
  void SetCurrentPlayerLevelAndRank(bool animate);
  void RequestRankUpPopUp(bool rankUp, bool fromTally);
  bool CheckForQueuedRankUpPopUp();
  bool IsRankUpPopupQueued();

  float animationLenght = 0;
  bool lastRequestDisplayedRankUp = false;
};

}  // namespace game
