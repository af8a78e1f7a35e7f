#pragma once

namespace engine {

// Registers the animation components, and runs tweens and animators in the frame.
void InstallAnimation();

}  // namespace engine
