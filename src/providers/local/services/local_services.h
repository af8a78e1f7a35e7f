#pragma once

namespace providers {

// Provides the embedded consent, advert, games, social, analytics and attribution services. Each can be reached under
// its interface and under its own class.
void InstallLocalServices();

}  // namespace providers
