/*
 * Tints a set of images and drives an optional animator to show whether an element is locked.
 * PlayUnlock changes neither IsLocked nor the colours, so a full unlock takes SetLocked(false) as
 * well.
 */
#include "game/app_core/widgets/locked_config.h"

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "game/app_core/util/game_log.h"

namespace game {

void LockedConfig::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, colorOnLocked, colorOnNormal, imagesToTint);
  // Without an animator the tint still works, and only PlayUnlock reports its absence.
  OPTIONAL_FIELDS(fields, _lockAnimator);
}

void LockedConfig::SetLocked(bool isLocked) {
  IsLocked = isLocked;
  for (const Ref<Image>& image : imagesToTint) image->color = isLocked ? colorOnLocked : colorOnNormal;
  if (isLocked && _lockAnimator) _lockAnimator->SetBool("Locked", true);
}

void LockedConfig::PlayUnlock() {
  if (!_lockAnimator) return GameLog::LogError("No animator assigned to play unlock animation");
  _lockAnimator->SetTrigger("PlayUnlock");
}

}  // namespace game
