#pragma once

namespace engine {

// Serves the content folder, moves requests on in the frame, and adds the checks of texts and bundles.
void InstallAssets();

}  // namespace engine
