#pragma once

namespace engine {

// Registers the widgets, and adds input, pointer events and layout to the frame.
void InstallUi();

}  // namespace engine
