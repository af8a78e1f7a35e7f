/*
 * Makes the backend bridge known to the engine: it enters the bridge's component types in the
 * registry and adds the catalogue check to the shared ContentCheck slot.
 */
#include "game/backend_bridge/components.h"

#include "game/backend_bridge/adverts/ad_relays.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/consistency/mismatch_handler.h"
#include "game/backend_bridge/splash/sdk_relays.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/backend_bridge/store/catalogue_check.h"
#include "game/backend_bridge/store/game_store.h"

namespace game {

void RegisterBackendBridgeComponents(ComponentRegistry& registry) {
  registry.AddAll<AdHandler, DailyBonus, GameBundles, GameCurrencies, GameData, GameGachas, GameIAPPackages, GameItems,
                  GamePromotions, GameStore, MismatchHandler, NexaroInterstitialAdRequestListener, SplashScreen,
                  VorluEventsListener, VorluSDKInitializer>();
  // The check is handed over as a function and not called at this point.
  Slot<ContentCheck>().AddCheck(CheckCatalogue);
}

}  // namespace game
