/*
 * Relays the maker SDK's callbacks into the game: advert availability becomes a flag to poll, and
 * a request to show an advert becomes the Requested event.
 */
#include "game/backend_bridge/adverts/ad_relays.h"

#include "game/app_core/util/game_log.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

void AdHandler::OnAwake() {
  AdvertisementCallbacks& sdk = Nexaro::Instance()->AdvertisementCallbacks;
  sdk.OnAdAvailable.Add(this, [this] { AdAvailable = true; });
  sdk.OnAdNotAvailable.Add(this, [this] { AdAvailable = false; });
}

InterstitialRequestListener::InterstitialRequestListener() {
  // The SDK instance must exist before a listener is constructed.
  Nexaro::Instance()->OnNexaroEvent.Add(this, &InterstitialRequestListener::OnNexaroEvent);
}

void InterstitialRequestListener::OnNexaroEvent(const NexaroResponse& response) {
  if (!response.IsOfType("advertisement") || response.action != "show") return;
  GameLog::LogError("The SDK asks for an interstitial advert");
  Requested();
}

}  // namespace game
