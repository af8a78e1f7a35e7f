#pragma once

namespace providers {

// Provides the embedded consent, advert, games, social, analytics and attribution services. Each can be reached under
// its interface and under its own class.
void InstallLocalServices();

// Sets one of "consent", "adverts", "games", "social", "analytics" and "attribution" to "ok", "fail" or "silent".
// False if either word is unknown.
bool SetLocalService(std::string_view name, std::string_view behaviour);

}  // namespace providers
