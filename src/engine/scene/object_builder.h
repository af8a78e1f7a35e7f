#pragma once

#include "engine/scene/world.h"

namespace engine {

struct Blueprint;

// Makes a blueprint's objects and sets their fields, logging what is wrong. No step has run; answers the topmost ones.
std::vector<Object*> BuildObjects(const Blueprint& blueprint, Object* parent, Scene& scene);

// What the content check asks of each component of a scene: the answer is what is wrong with it, if anything.
struct ComponentRules {
  // `given` holds the values that the scene sets.
  using Rule = std::function<std::string(const Component& component, const Json& given)>;

  std::vector<Rule> rules;
};

// Reads the theme, and adds scenes and templates to the content check.
void InstallScenes();

}  // namespace engine
