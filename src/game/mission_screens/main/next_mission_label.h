#pragma once

#include "game/prelude.h"

namespace game {

// Makes the text on its object name the mission that carries the story on in the present hospital.
class NextMissionLabel : public Component {
 public:
  void Describe(Fields& fields) override;
  void ShowNextMission();
};

}  // namespace game
