#pragma once

namespace engine {

// Commits the storage at the end of frames and on quitting.
void InstallStorage();

}  // namespace engine
