/*
 * Creates the seven embedded services and registers them in the engine's slots, with a named
 * switch for the behaviour of each. The content slot must be filled before InstallLocalServices
 * runs, since LocalSocialNetwork reads its people from there when it is constructed.
 */
#include "providers/local/services/local_services.h"

#include "engine/base/slot.h"
#include "providers/local/local_providers.h"
#include "providers/local/services/local_adverts.h"
#include "providers/local/services/local_analytics.h"
#include "providers/local/services/local_consent.h"
#include "providers/local/services/local_games_service.h"
#include "providers/local/services/local_platform_store.h"
#include "providers/local/services/local_social_network.h"

namespace providers {

using namespace engine;

namespace {

// Both slots share one object, so a caller that asks for Local sees the same state that others
// change through Interface.
template <class Interface, class Local>
void Install(std::string_view name) {
  const auto service = std::make_shared<Local>();
  Provide<Interface>(service);
  Provide<Local>(service);
  AddServiceSwitch(name, service->behaviour);
}

}  // namespace

void InstallLocalServices() {
  Install<ConsentPlatform, LocalConsent>("consent");
  Install<AdMediation, LocalAdverts>("adverts");
  Install<GamesService, LocalGamesService>("games");
  Install<SocialNetwork, LocalSocialNetwork>("social");
  Install<PlatformStore, LocalPlatformStore>("store");
  Install<AnalyticsService, LocalAnalytics>("analytics");
  Install<AttributionService, LocalAttribution>("attribution");
}

}  // namespace providers
