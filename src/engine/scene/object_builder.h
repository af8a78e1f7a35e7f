#pragma once

#include "engine/scene/world.h"

namespace engine {

struct Blueprint;

// Makes a blueprint's objects and sets their fields, logging what is wrong. No step has run; answers the topmost ones.
std::vector<Object*> BuildObjects(const Blueprint& blueprint, Object* parent, Scene& scene);

// Reads the theme, and adds scenes and templates to the content check.
void InstallScenes();

}  // namespace engine
