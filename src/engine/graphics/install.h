#pragma once

namespace engine {

// Registers the graphics components, joins the frame, and teaches the content check pictures, materials and meshes.
void InstallGraphics();

}  // namespace engine
