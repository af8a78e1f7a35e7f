#include "support/player.h"

namespace testing_support {

void ReachStartingPoint(Player& player, StartingPoint point) {
  if (point == StartingPoint::New) return;
  player.Until("HospitalMainView");
  engine::Pending("ReachStartingPoint");
}

}  // namespace testing_support
