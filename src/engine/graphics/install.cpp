/*
 * Ties the graphics code to three shared objects: the component registry, the world's frame phases
 * and the content check. It draws nothing itself; the lambdas handed over here do their work when
 * those objects call them.
 */
#include "engine/graphics/install.h"

#include "engine/base/content.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/physics.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/svg_art.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/world.h"

namespace engine {

void InstallGraphics() {
  ComponentRegistry& registry = Slot<ComponentRegistry>();
  registry.AddAll<MeshFilter, SortingGroup, BoxCollider, MeshCollider, BoxCollider2D>();
  registry.Add<Camera>().AsElement();
  registry.Add<SpriteRenderer>("Sprite").AsElement();
  registry.Add<ShapeRenderer>("Shape").AsElement();
  // MeshRenderer takes its mesh from the MeshFilter on its own object and draws nothing without
  // one, hence the stated need.
  registry.Add<MeshRenderer>("Mesh").AsElement().Needs<MeshFilter>();
  registry.Add<LineRenderer>("Line").AsElement();
  registry.Add<ParticleSystem>("Particles").AsElement();
  registry.Add<PathEmitter>().AsElement();

  Slot<World>().On(Phase::Animation).Add(kNoOwner, [] { SimulateParticles(); });

  ContentCheck& check = Slot<ContentCheck>();
  // A null from Find means that the text could not be resolved, and becomes the false answer.
  check.AddKind("picture", [](std::string_view name) { return Picture::Find(name) != nullptr; });
  check.AddKind("material", [](std::string_view name) { return Material::Find(name) != nullptr; });
  check.AddKind("mesh", [](std::string_view name) { return Mesh::Find(name) != nullptr; });
  check.AddCheck([](ContentCheck& check) { SvgArt::CheckAll(check); });
}

}  // namespace engine
