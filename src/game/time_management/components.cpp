#include "game/time_management/components.h"

namespace game {

void RegisterTimeManagementComponents(engine::ComponentRegistry& registry) {  registry.Add<TimeManagementNotEnoughCurrencyPopup>();
}

}  // namespace game
