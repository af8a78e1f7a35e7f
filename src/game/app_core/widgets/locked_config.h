#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Image;
}  // namespace engine

namespace game {

// Gives an interface element its locked look. The animator has the flag "Locked" and the trigger "PlayUnlock".
class LockedConfig : public Component {
 public:
  void Describe(Fields& fields) override;
  // Unlocking only restores the colour; the unlock animation clears the rest.
  void SetLocked(bool isLocked);
  void PlayUnlock();

  bool IsLocked = false;
  Color colorOnLocked;
  Color colorOnNormal;
  std::vector<Ref<Image>> imagesToTint;

 private:
  Ref<Animator> _lockAnimator;
};

}  // namespace game
