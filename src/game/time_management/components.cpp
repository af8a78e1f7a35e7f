#include "game/time_management/components.h"

#include "game/time_management/pop_ups/time_management_not_enough_currency_popup.h"

namespace game {

void RegisterTimeManagementComponents(engine::ComponentRegistry& registry) {
  registry.Add<TimeManagementNotEnoughCurrencyPopup>();
}

}  // namespace game
