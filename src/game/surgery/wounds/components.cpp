/*
 * Registers the wound classes of the game as components.
 */
#include "game/surgery/wounds/components.h"

#include "game/surgery/wounds/bone_fracture.h"
#include "game/surgery/wounds/glass_removal.h"
#include "game/surgery/wounds/operation_pick_objects_old_tumor.h"
#include "game/surgery/wounds/polyp_removal.h"
#include "game/surgery/wounds/tumor_removal.h"

namespace game {

void RegisterWoundComponents(ComponentRegistry& registry) {
  // A new wound type goes into this list, with its header included above.
  registry.AddAll<EnterWound, GlassRemoval, PolypRemoval, TumorRemoval, BoneFracture, OperationPickObjectsOldTumor>();
}

}  // namespace game
