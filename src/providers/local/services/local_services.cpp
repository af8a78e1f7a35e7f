#include "providers/local/services/local_services.h"

#include "engine/base/slot.h"
#include "providers/local/services/local_adverts.h"
#include "providers/local/services/local_analytics.h"
#include "providers/local/services/local_consent.h"
#include "providers/local/services/local_games_service.h"
#include "providers/local/services/local_social_network.h"

namespace providers {

using namespace engine;

namespace {

struct Switches {
  OrderedMap<std::string, ServiceBehaviour*> byName;
};

template <class Interface, class Local>
void Install(std::string_view name) {
  const auto service = std::make_shared<Local>();
  Provide<Interface>(service);
  Provide<Local>(service);
  Slot<Switches>().byName.Set(name, &service->behaviour);
}

}  // namespace

void InstallLocalServices() {
  Install<ConsentPlatform, LocalConsent>("consent");
  Install<AdMediation, LocalAdverts>("adverts");
  Install<GamesService, LocalGamesService>("games");
  Install<SocialNetwork, LocalSocialNetwork>("social");
  Install<AnalyticsService, LocalAnalytics>("analytics");
  Install<AttributionService, LocalAttribution>("attribution");
}

bool SetLocalService(std::string_view name, std::string_view behaviour) {
  ServiceBehaviour* const target = Slot<Switches>().byName.Get(name);
  const auto wanted = EnumFromName<ServiceBehaviour>(behaviour);
  if (!target || !wanted) return false;
  *target = *wanted;
  return true;
}

}  // namespace providers
