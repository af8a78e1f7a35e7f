#pragma once

namespace game {

// How this run was started, reached as Slot<RunMode>(). The application sets it before the first scene loads.
struct RunMode {
  // The debug menu and the development tools are reachable.
  bool development = false;
  // GameLog and GameTrace write to the engine's log; otherwise they discard everything.
  bool logging = true;
};

}  // namespace game
