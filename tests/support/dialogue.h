#pragma once

#include "support/player.h"

namespace testing_support {

// Waits for the narrative scene, reads it to the end and presses its last button.
inline void ReadDialogue(Player& player) {
  player.Until("MissionNarrativeScene");
  while (!player.CanTap("EndDialogue")) player.Tap("NextLine");
  player.Tap("Dialogue");  // The last line may still be appearing.
  player.Tap("EndDialogue");
}

// Fills the first empty staff slot on the screen with this member, from the tray.
inline void AddStaff(Player& player, const std::string& type) {
  player.Tap("Add");
  player.Wait(0.6f);
  player.Tap(type + "/SlotButton");
  player.Wait(0.6f);
}

}  // namespace testing_support
