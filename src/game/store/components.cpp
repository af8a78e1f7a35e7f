#include "game/store/components.h"

#include "game/store/gacha/gacha_information.h"
#include "game/store/offers/staff_tray_gacha_handler.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/adverts/remove_ads_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/scene/store_controller.h"
#include "game/store/spin/spin_manager.h"

namespace game {

void RegisterStoreComponents(ComponentRegistry& registry) {
  registry.Add<TooltipStaffPresenter>();
  registry.AddAll<StaffTrayGachaHandler, StoreOfferDisplay>();
  registry.AddAll<ConsumableManager, IAPManager, TopUpManager, SpinManager, RemoveAdsLogic, StoreController>();
}

}  // namespace game
