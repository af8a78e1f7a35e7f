#pragma once

#include "engine/scene/component_registry.h"

namespace engine {

// Registers the widgets, and adds input, pointer events and layout to the frame.
void InstallUi();

// Makes a component's element a widget: an object with a rectangle, which also takes a canvas group's attributes.
ComponentRegistry::Type& AsWidget(ComponentRegistry::Type& type);
// The same, also taking the attributes of a layout and of a background image, as a control does.
ComponentRegistry::Type& AsContainerWidget(ComponentRegistry::Type& type);

}  // namespace engine
