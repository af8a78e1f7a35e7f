#include "game/profile/components.h"

namespace game {

void RegisterProfileComponents(engine::ComponentRegistry& registry) {}

}  // namespace game
