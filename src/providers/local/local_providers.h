#pragma once

#include "providers/local/services/local_service.h"

namespace providers {

// Provides the embedded backend and the other embedded services. The engine must have been installed.
// The backend holds its offers and the daily bonus back until `isQuietMoment`.
void InstallLocalProviders(std::function<bool()> isQuietMoment);

// Delivers the backend's waiting replies now. Call it before quitting, so that the last frame's requests take effect.
void DeliverBackendReplies();

// Lets SetService reach a service's behaviour under a name. The service must last for the run.
void AddServiceSwitch(std::string_view name, ServiceBehaviour& behaviour);
// Sets a service, such as "backend" or "adverts", to "ok", "fail" or "silent". False if either word is unknown.
bool SetService(std::string_view name, std::string_view behaviour);

}  // namespace providers
