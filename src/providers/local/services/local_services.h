#pragma once

namespace providers {

// Provides the embedded consent, advert, games, social, store, analytics and attribution services. Each can be reached
// under its interface and under its own class.
void InstallLocalServices();

}  // namespace providers
