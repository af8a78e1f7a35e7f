#pragma once

#include "game/prelude.h"

namespace game {

enum class SceneIndexEnum;

// A backend splash screen and the screen on which it may be requested.
struct SplashScreensEntry {
  std::string splashscreenid;
  SceneIndexEnum sceneindexenum{};
  bool enabled = false;

  void Describe(Fields& fields);
};

}  // namespace game
