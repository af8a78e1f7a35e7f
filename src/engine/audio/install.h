#pragma once

namespace engine {

// Registers the sound and video components, and keeps their time in the frame.
void InstallAudio();

}  // namespace engine
